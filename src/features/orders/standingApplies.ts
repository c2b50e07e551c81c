import { cancelServiceOrderApply, listServiceOrderApplies, type ServiceOrderApply } from '@/common/api/order'
import { cannotTell } from '@/mixins/saving/attempts'

/** Loads the user's latest applications to serve, without refused and withdrawn ones. */
export const listStandingApplies = async () =>
  (await listServiceOrderApplies({ applyStatus: [1, 2, 3], search: '', pageNo: 1, pageSize: 20 })).data?.data

/**
 * Withdraws an application, so that a corrected application can replace it. Rejects with `cannotTell` if a colleague has already
 * reviewed the application.
 */
export async function takeBackApply({ code, applyStatus }: ServiceOrderApply): Promise<void> {
  if (applyStatus !== 1) throw cannotTell
  await cancelServiceOrderApply(code)
}

import { cancelServiceOrderApply, listServiceOrderApplies, type ServiceOrderApply } from '@/common/api/order'
import { cannotTell } from '@/mixins/saving/attempts'

/** Loads the user's latest applications to serve, without refused and withdrawn ones. */
export const listStandingApplies = async () =>
  (await listServiceOrderApplies({ applyStatus: [1, 2, 3], search: '', pageNo: 1, pageSize: 20 })).data.data

/**
 * Withdraws an application. For the `replaces` of a change: an application can't be corrected, and can only be withdrawn before a
 * colleague has reviewed it.
 */
export async function takeBackApply({ code, applyStatus }: ServiceOrderApply): Promise<void> {
  if (applyStatus !== 1) throw cannotTell
  await cancelServiceOrderApply(code)
}

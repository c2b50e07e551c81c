import { cancelServiceOrderApply, listServiceOrderApplies, type ServiceOrderApply } from '@/common/api/order'
import { cannotTell } from '@/mixins/saving/attempts'

/** The user's latest applications to serve, without those that were refused or taken back. */
export const listStandingApplies = async () =>
  (await listServiceOrderApplies({ applyStatus: [1, 2, 3], search: '', pageNo: 1, pageSize: 20 })).data.data

/** For the `replaces` of a change: an application can't be corrected, and only as long as nobody has reviewed it be taken back. */
export async function takeBackApply({ code, applyStatus }: ServiceOrderApply): Promise<void> {
  if (applyStatus !== 1) throw cannotTell
  await cancelServiceOrderApply(code)
}

import { listServiceOrderApplies, type ServiceOrderApply } from '@/common/api/order'
import { orderTabs } from '../applyStates'

export const listOwnApplies = async (): Promise<ServiceOrderApply[]> =>
  (await listServiceOrderApplies({ applyStatus: orderTabs[0]!.applyStatus, search: '', pageNo: 1, pageSize: 999 })).data.data

/** One of the user's applications, as it stands now. */
export const findOwnApply = async (wanted: Partial<Pick<ServiceOrderApply, 'code' | 'orderCode'>>) =>
  (await listOwnApplies()).find(({ code, orderCode }) => (wanted.code ? code === wanted.code : orderCode === wanted.orderCode))

import { listServiceOrderApplies, type ServiceOrderApply } from '@/common/api/order'
import { alike } from '@/common/utils/copy'
import { orderTabs } from '../applyStates'

/** Loads one of the user's latest 20 applications, found by its own code or by the code of its order. */
export async function findOwnApply(field: 'code' | 'orderCode', wanted: string): Promise<ServiceOrderApply | undefined> {
  const { data } = await listServiceOrderApplies({ applyStatus: orderTabs[0].applyStatus, search: '', pageNo: 1, pageSize: 20 })
  return data?.data?.find((apply) => alike(apply[field], wanted))
}

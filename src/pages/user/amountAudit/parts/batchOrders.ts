import { getStorage, removeStorage, setStorage } from '@/runtime'

const key = 'BatchAuditPayNos'

/** Passes the order numbers of a batch to the page that decides them. The page can read them only once. */
export const putBatchOrders = (payOrderNos: string[]) => setStorage(key, payOrderNos)

export function takeBatchOrders(): string[] {
  const payOrderNos = getStorage<string[]>(key) || []
  removeStorage(key)
  return payOrderNos
}

import { getStorage, removeStorage, setStorage } from '@/runtime'

const key = 'BatchAuditPayNos'

/** Hands the numbers of several orders to the page that decides them, which takes them once. */
export const putBatchOrders = (payOrderNos: string[]) => setStorage(key, payOrderNos)

export function takeBatchOrders(): string[] {
  const payOrderNos = getStorage<string[]>(key) || []
  removeStorage(key)
  return payOrderNos
}

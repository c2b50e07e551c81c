import { getOperatorCallers } from '@/common/api/calls'
import { getStorage, setStorage } from '@/runtime'

const key = 'voice_syh_caller'

/** The number from which the operator calls owners, as chosen on this device; '' before the first choice. */
export const getChosenCaller = () => getStorage<string>(key)
export const chooseCaller = (number: string) => setStorage(key, number)

/** Loads the operator's numbers. If the operator has chosen none yet, the first number becomes the chosen one. */
export async function loadCallers(): Promise<{ data: string[] }> {
  const numbers = (await getOperatorCallers()).data ?? []
  if (numbers.length && !getChosenCaller()) chooseCaller(numbers[0])
  return { data: numbers }
}

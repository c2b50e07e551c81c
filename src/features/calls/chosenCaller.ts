import { getOperatorCallers } from '@/common/api/calls'
import { getStorage, setStorage } from '@/runtime'

const key = 'voice_syh_caller'

/** Returns the number from which the user calls owners, as chosen on this device; '' before the first choice. */
export const getChosenCaller = () => getStorage<string>(key)
export const chooseCaller = (number: string) => setStorage(key, number)

/** Loads the user's numbers. If the user has chosen none yet, the first number becomes the chosen one. */
export async function loadCallers(): Promise<{ data: string[] }> {
  const numbers = (await getOperatorCallers()).data ?? []
  if (numbers.length && !getChosenCaller()) chooseCaller(numbers[0])
  return { data: numbers }
}

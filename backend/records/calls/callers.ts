import { collection } from '../../collection'

/** Numbers from which an operator may call owners. The server rings the operator's number first. */
export const callers = collection<{ opId: number; phoneNum: string }>(() => [
  { opId: 1001, phoneNum: '13800000001' },
  { opId: 1001, phoneNum: '0571-88003131' },
])

export const callersOf = ({ opId }: { opId: number }) => callers.filter((caller) => caller.opId === opId).map(({ phoneNum }) => phoneNum)

import { collection } from '../../collection'
import { users } from '../account/users'
import { accounts } from './volunteers'

/** Work on a channel that a manager has given to somebody. */
interface Dispatch {
  /** The manager. */
  opId: number
  channel: number
  userCode: string
}

/** Newest first; who was given work twice is named twice. */
export const dispatches = collection<Dispatch>(() =>
  users
    .filter(({ role }) => role === 'all')
    .flatMap(({ opId }) =>
      [1, 4, 1, 2, 1, 1, 4, 2, 1, 1, 2].map((channel, index) => ({
        opId,
        channel,
        userCode: accounts()[users.length + (index === 5 ? 2 : index) * 2].opCode,
      })),
    ),
)

export function noteDispatch(opId: number, channel: number, userCode: string): void {
  dispatches.unshift({ opId, channel, userCode })
}

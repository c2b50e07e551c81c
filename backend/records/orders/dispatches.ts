import { collection, remove } from '../../collection'
import { users } from '../account/users'
import { accounts } from './volunteers'

/** Work on a channel that a manager has given to somebody. */
interface Dispatch {
  /** The manager. */
  opId: number
  channel: number
  userCode: string
}

/** Newest first; nobody is named twice for a channel. */
export const dispatches = collection<Dispatch>(() =>
  users
    .filter(({ role }) => role === 'all')
    .flatMap(({ opId }) =>
      [1, 4, 1, 2, 1, 1, 4, 2, 1, 1, 2].map((channel, index) => ({
        opId,
        channel,
        userCode: accounts()[users.length + index * 2]!.opCode,
      })),
    ),
)

export function noteDispatch(opId: number, channel: number, userCode: string): void {
  remove(dispatches, (known) => known.opId === opId && known.channel === channel && known.userCode === userCode)
  dispatches.unshift({ opId, channel, userCode })
}

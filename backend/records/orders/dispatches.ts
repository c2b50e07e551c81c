import { collection } from '../../collection'
import { users } from '../account/users'
import { accounts } from './volunteers'

/** Work on a channel that a manager has given to a person. */
interface Dispatch {
  /** `opId` of the manager. */
  opId: number
  channel: number
  userCode: string
}

/** Dispatches, the newest first. A person who was given work twice is listed twice. */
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

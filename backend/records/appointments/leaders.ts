import { users } from '../account/users'
import { isRunning } from '../meetings/meeting'
import { meetings } from '../meetings/activities'

const atTheDoor = ['13800000001', '13800000006']
const onThePhone = ['13800000005']

/**
 * Returns the staff who look after the return visits of an owners' meeting: different people for visits at the door and for calls. If
 * the meeting isn't running, the list is empty.
 */
export function leadersOf(activityCode: string, type: number) {
  const meeting = meetings.find(({ code }) => code === activityCode)
  if (!meeting || !isRunning(meeting)) return []
  const logins = type === 1 ? onThePhone : atTheDoor
  return users.filter(({ login }) => logins.includes(login)).map(({ name, phone }) => ({ name, phone }))
}

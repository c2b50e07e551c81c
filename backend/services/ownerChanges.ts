/*
 * Counts the owner changes at `checkStatus` 1 for users whose role includes the `ownerChangeCheck`
 * app, and answers 0 to others rather than failing.
 */
import { ownerChanges } from '../records/ownerChanges'
import { roleOf } from '../records/roles'
import { service } from '../service'

export default service({
  'GET /crm/dm/cust/change/count': ({ user }) =>
    roleOf(user).apps.some(({ code }) => code === 'ownerChangeCheck')
      ? ownerChanges.filter(({ checkStatus }) => checkStatus === 1).length
      : 0,
})

/*
 * Answers each balance request with one value from the calling user's points record.
 */
import { service } from '../../service'

export default service({
  'GET /ams/balance/user/all': ({ user }) => user.points.all,
  'GET /ams/balance/user/cashOut/ing': ({ user }) => user.points.paying,
  'GET /ams/balance/user/cashOut/finish': ({ user }) => user.points.paid,
})

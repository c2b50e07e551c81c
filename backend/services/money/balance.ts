/*
 * Answers with the three point totals of the calling user, each one field of what `pointsOf`
 * returns for the user's `opCode`.
 */
import { pointsOf } from '../../records/money/points'
import { service } from '../../service'

export default service({
  'GET /ams/balance/user/all': ({ user }) => pointsOf(user.opCode).all,
  'GET /ams/balance/user/cashOut/ing': ({ user }) => pointsOf(user.opCode).paying,
  'GET /ams/balance/user/cashOut/finish': ({ user }) => pointsOf(user.opCode).paid,
})

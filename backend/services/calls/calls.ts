/*
 * Handles the call itself and what an operator does during it: script, dialling, result, SMS and
 * owner change. Dialling stores a visit with a provisional result, and saving the form later finds
 * that visit and completes it, so the two requests share the `visits` records. A vote code given
 * out earlier leads the form to its meeting, and a ballot in the form is cast before the visit is
 * completed. SMS and owner changes leave visits of their own, which puts them in the voter's
 * history as well.
 */
import type { CalledOwnerChange, CalledSmsTemplate, CallVisitForm, OwnerSms, PlacedCall } from '@/common/api/calls'
import { noteSms } from '../../control'
import { calleeByCode } from '../../records/calls/callees'
import { callersOf } from '../../records/calls/callers'
import { limitReached } from '../../records/calls/callLimits'
import { ballotFrom, givenCodes } from '../../records/calls/phoneBallots'
import { wordsOf } from '../../records/orders/serviceWords'
import { householdByCode, householdByHouse } from '../../records/communities/households'
import { askForChange } from '../../records/communities/ownerChanges'
import { electorOfHouse, electors } from '../../records/electors/electors'
import { checkBallot } from '../../records/electors/staffVotes'
import { addVisit, visits } from '../../records/electors/visits'
import { castVote } from '../../records/electors/votes'
import { meetingByCode } from '../../records/meetings/activities'
import { isRunning } from '../../records/meetings/meeting'
import { smsTemplates } from '../../records/messages/smsTemplates'
import { fail, service, type Call } from '../../service'
import { minutesBetween, now } from '../../time'

const byPhone = 1
const bySms = 4
/**
 * `justCalled` marks a call whose result is still open; saving the form looks for exactly this
 * value.
 */
const [notReached, justCalled, notified, ownerChanged] = [303, 317, 318, 902]

export default service({
  'GET /ballot/call/script/get': ({ query }) => wordsOf(query.projectKey, query.type)?.text ?? '',

  'POST /ballot/visit/call/syh': ({ body, user }: Call<PlacedCall>) => {
    const { addrId, calledPhone, callerPhone, voterId } = body
    // Comes before any record is written, so a refused call counts neither as a visit nor towards
    // the limit.
    if (!callersOf(user).includes(callerPhone)) fail('外呼号码未绑定，请先绑定后再拨打')
    const { houses } = calleeByCode(voterId)
    // Searches only the houses of this callee, so the address of somebody else's house is refused.
    const house = houses.find(({ elector }) => elector.household.houseId === Number(addrId)) ?? fail('房屋不存在')
    // The limit depends on the house's elector and the dialled number together. The returned text
    // serves as the message of the refusal.
    const refusal = limitReached(house.elector, calledPhone)
    if (refusal) fail(refusal)
    addVisit(house.elector, user, { visitType: byPhone, result: justCalled, calledPhone, callChannel: callerPhone })
  },

  // Records the result of the operator's last call to the house. The vote code leads to the meeting.
  'POST /vote/party/modifyCallVisitInfo.do': ({ body, user }: Call<CallVisitForm>) => {
    const { addrId, visitResult: result, voteCode, userVoteInfos, express } = body
    // Only codes that were given out are listed here, each with its meeting, so the code must have
    // been requested before the form is saved.
    const { subjectCode } = givenCodes.find((given) => given.voteCode === voteCode) ?? fail('投票码无效，请重新提交')
    const elector = electorOfHouse(subjectCode, householdByHouse(addrId).custCode)
    if (userVoteInfos) {
      const ballot = ballotFrom(userVoteInfos)
      // Comes before the vote and the visit are stored, so a ballot that is rejected here leaves
      // neither behind.
      checkBallot(elector, ballot)
      castVote(elector, { status: 3, voteType: 3, joinCode: voteCode, ballot })
    }
    const address = express && [express.contactName, express.contactPhone, express.contactAddress].filter(Boolean).join(' ')
    // Empty parts are dropped together with their separator. A remark `A` with an address `B`
    // becomes `A；邮寄：B`; with neither, the remark is an empty text.
    const remark = [body.remark, address && `邮寄：${address}`].filter(Boolean).join('；')
    const outcome = { result, remark, joinCode: userVoteInfos ? voteCode : '' }
    // Takes the latest open call of this operator to this house. Calls that already have another
    // result are passed over, so earlier outcomes aren't overwritten.
    const call = visits.findLast(
      (visit) => visit.electorCode === elector.code && visit.opCode === user.opCode && visit.result === justCalled,
    )
    // Completes the stored visit in place. The minutes run from dialling to saving the form, so
    // 14:00 to 14:05 gives 5, and a call that reached nobody gets 0. Without an open call the
    // outcome becomes a new visit, which has no `calledPhone`.
    if (call) Object.assign(call, outcome, { minutes: result === notReached ? 0 : minutesBetween(call.visitDate, now()) })
    else addVisit(elector, user, { visitType: byPhone, ...outcome })
  },

  'POST /sms/template/called': (): CalledSmsTemplate[] =>
    smsTemplates.filter(({ checkStatus }) => checkStatus === 2).map(({ templateId, text: yunSmsTemp }) => ({ templateId, yunSmsTemp })),

  'POST /advice/notice/message/sms': ({ body, user }: Call<OwnerSms>) => {
    const { text } = smsTemplates.find(({ templateId }) => templateId === Number(body.templateId)) ?? fail('请选择短信模板')
    noteSms(body.billId, text)
    // The message goes to the voter and not to a particular house, so the visit is noted at the
    // first one.
    addVisit(calleeByCode(body.voterId).houses[0].elector, user, { visitType: bySms, result: notified, calledPhone: body.billId })
  },

  'POST /crm/dm/cs/owner/change': ({ body, user }: Call<CalledOwnerChange>) => {
    const { custCodes, ownerNames, phoneNums, certCodes, checkReason } = body
    const remark = checkReason ?? ''
    const applicant = { applySource: '电话客服', applicantName: user.name, applyPhoneNum: user.phone, applyCertCode: '' }
    const wish = { totalName: ownerNames.join('/'), totalPhone: phoneNums.join('/'), totalCertCode: certCodes.join('/') }
    for (const household of custCodes.map(householdByCode)) {
      // Each household gets its own request, all with the same wished names, phones and
      // certificates.
      askForChange(household, { ...wish, ...applicant, remark })
      // Compares the household objects themselves, so both sides must come from the same records.
      // Only electors of running meetings get the visit.
      const concerned = electors.filter(({ household: house, subjectCode }) => house === household && isRunning(meetingByCode(subjectCode)))
      for (const elector of concerned) addVisit(elector, user, { visitType: 6, result: ownerChanged, remark })
    }
  },
})

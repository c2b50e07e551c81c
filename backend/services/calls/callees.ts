/*
 * Answers what an operator needs before and between calls: the progress of a meeting, the
 * searchable list of voters, the details of one voter and the earlier visits. A callee may own
 * several houses, so names, houses, phones and status are drawn together for the callee and not
 * shown per house. The list filters on the callees first and builds rows only for the requested
 * page. Visits come from `visitsTo` with the latest last; the search reads its final entry, and
 * the visit list reverses the order to show the latest first.
 */
import type { CallVisitRecord, CallVoter, CallVoterInfo, CallVoterQuery } from '@/common/api/calls'
import type { PageOfRows } from '@/common/utils/request'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { maskPhone } from '../../records/account/users'
import {
  calleeByCode,
  calleesOf,
  householdsOf,
  namesOf,
  phonesOf,
  statusOf,
  visitsTo,
  wasCalled,
  type Callee,
} from '../../records/calls/callees'
import { encodedNumber } from '../../records/calls/realNumber'
import { ownerCertCodes } from '../../records/communities/households'
import { visitTypes } from '../../records/electors/visits'
import { meetingByCode } from '../../records/meetings/activities'
import { pageOf, service, type Call } from '../../service'

/**
 * Indexed by `statusOf`, so the order counts. This list has a fifth entry, for a vote that is cast
 * but not yet counted.
 */
const statusTexts = ['', '未参会', '已参会未表决', '已投票', '已投待唱票']
/**
 * Any other `callStatus`, such as -1, sets no condition.
 */
const [notCalled, called] = [20, 99]

const houseNames = (callee: Callee) =>
  householdsOf(callee)
    .map(({ houseName }) => houseName)
    .join('、')

/**
 * With 20 the callee must not have been called, with 99 it must have been; for -1 the test
 * `callStatus !== called` is already true. A chosen result is compared with the last visit only,
 * and a callee without visits counts as result 0. The text may be part of the names or of a single
 * phone, and an empty one matches everybody.
 */
const matches = (callee: Callee, { param, callStatus, visitResults: results }: CallVoterQuery) =>
  (callStatus === notCalled ? !wasCalled(callee) : callStatus !== called || wasCalled(callee)) &&
  (!results?.length || results.includes(visitsTo(callee).at(-1)?.result ?? 0)) &&
  [namesOf(callee), ...phonesOf(callee)].some((text) => text.includes((param ?? '').trim()))

const rowOf = (callee: Callee): CallVoter => ({
  voterCode: callee.code,
  voterName: namesOf(callee),
  totalHouseName: houseNames(callee),
  voterStatus: statusOf(callee),
  voterStatusText: statusTexts[statusOf(callee)],
})

export default service({
  'GET /ballot/call/progress/get': ({ query }) => {
    const callees = calleesOf(query.projectKey)
    // Counts callees, not calls: a second call to the same owner leaves the progress as it is.
    return { called: callees.filter(wasCalled).length, total: callees.length }
  },

  'POST /ballot/call/voter/list': ({ body }: Call<CallVoterQuery>): PageOfRows<CallVoter> => {
    const page = pageOf(
      calleesOf(body.projectKey).filter((callee) => matches(callee, body)),
      body,
    )
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /ballot/call/voter/info/get': ({ query }): CallVoterInfo => {
    const callee = calleeByCode(query.voterCode)
    // The first house stands for the callee here, so the meeting, the community and the
    // certificate codes are taken from it. A callee therefore needs at least one house.
    const { subjectCode, household } = callee.houses[0].elector
    // `subjectInsId` is the meeting's code without its non-digits: `VS1201` gives 1201. Each phone
    // is masked for display, and `ecData` carries the encoded number beside it.
    return {
      voterId: callee.code,
      voterName: namesOf(callee),
      totalHouseName: houseNames(callee),
      subjectInsId: Number(meetingByCode(subjectCode).code.replace(/\D/g, '')),
      communityId: household.communityId,
      certCode: ownerCertCodes(household),
      houseList: householdsOf(callee).map(({ houseId, houseName, custCode }) => ({ houseId, houseName, custCode })),
      phoneNumList: phonesOf(callee).map((phoneNum) => ({ phoneNum: maskPhone(phoneNum), ecData: encodedNumber(phoneNum) })),
    }
  },

  'GET /ballot/call/voter/visit/list': ({ query }): CallVisitRecord[] =>
    visitsTo(calleeByCode(query.voterCode))
      .map(({ visitDate, opName = '', visitType, calledPhone = '', result, remark = '' }) => ({
        visitTime: visitDate,
        opName,
        visitType: visitTypes[visitType],
        calledPhone: maskPhone(calledPhone),
        visitResult: outcomeTexts[result],
        remarks: remark,
      }))
      .reverse(),
})

/*
 * Lists voters with their tickets, shows what a ballot chose, and lets staff enter or delete
 * tickets. Searches take voters, filter them, cut a page and only then build rows. Statuses are
 * worked out from the tickets on each request, so entering or deleting one changes later answers
 * without further steps. A deleted ticket moves from the live tickets to a separate list, along
 * with the reason.
 */
import type {
  BallotTopicResult,
  ElectorInfo,
  ElectorVoteRecord,
  TicketBinding,
  TicketDeletion,
  VoteCodeRecord,
  VoteRecordFilter,
  VoteResults,
} from '@/common/api/pollTickets'
import type { PageOfRows } from '@/common/utils/request'
import { resultLook } from '@/features/ballot/choiceLooks'
import { remove } from '../../collection'
import { allPhones, ownerNames, ownerPhones } from '../../records/communities/households'
import { electorByCode } from '../../records/electors/electors'
import { rightsTexts } from '../../records/electors/houseViews'
import { deletedTickets, tickets, ticketsOf, type Ticket } from '../../records/electors/tickets'
import { addVisit } from '../../records/electors/visits'
import { joinStatusOf } from '../../records/electors/voteCounts'
import { joinCodes, voterOf, votersIn, wrongPhones, type Voter } from '../../records/electors/voters'
import { castVote, changeTickets, typedCode } from '../../records/electors/votes'
import { ballotTopic } from '../../records/meetings/topicViews'
import { topicByCode } from '../../records/meetings/topics'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Indexed by the join status of an elector, while the next list is indexed by the status of a
 * ticket. The two scales agree on 3, voted, and 4, waiting for the counting; 1 exists for electors
 * without a ticket.
 */
const electorTexts = ['', '未参会', '已参会未表决', '已投票', '待唱票']
const ticketTexts = ['', '', '参会票', '已投票', '已投待唱票']
const channelTexts = ['', '网络', '上门', '电话', '短信', '政府平台']

/**
 * All filters must hold at once, and a filter that was not given lets the voter pass.
 */
function matches(voter: Voter, asked: VoteRecordFilter): boolean {
  const { household } = voter.elector
  const { search = '', status, voteChannel, joinCode = '', startDate, endDate, repeatVote } = asked
  // Status 2 is a ticket that has joined without a vote, so only 3 and 4 count as votes, both for
  // the channel and date filters and for repeatVote.
  const votes = voter.tickets.filter((ticket) => ticket.status > 2)
  // Channel and dates must fit the same ticket: a vote by phone last week and one online today do
  // not add up to a vote by phone today. Both dates are inclusive and compared as they come, so
  // they need the same sortable format as joinDate.
  const cameSo = ({ voteType, joinDate }: Ticket) =>
    (!voteChannel || voteType === Number(voteChannel)) && (!startDate || joinDate >= startDate) && (!endDate || joinDate <= endDate)
  // The check in front of votes.some matters: some is false for an empty array, so without it
  // voters who have not voted would vanish from an unfiltered list.
  return (
    [household.houseName, ownerNames(household), allPhones(household)].some((text) => text.includes(search.trim())) &&
    (!status || joinStatusOf(voter.tickets) === Number(status)) &&
    (!(voteChannel || startDate || endDate) || votes.some(cameSo)) &&
    joinCodes(voter).includes(typedCode(joinCode)) &&
    (!repeatVote || votes.length > 1)
  )
}

function rowOf(voter: Voter): ElectorVoteRecord {
  const { code, household, rightsStatus } = voter.elector
  const status = joinStatusOf(voter.tickets)
  return {
    code,
    name: ownerNames(household),
    status,
    statusText: electorTexts[status],
    rightStatus: rightsStatus,
    rightStatusText: rightsTexts[rightsStatus],
    totalHouseName: household.houseName,
    totalBuildArea: household.buildArea,
    joinCodes: joinCodes(voter),
  }
}

/**
 * Leaves the ballot out of the listed ticket; its choices are served by the vote detail handler.
 */
const ticketView = ({ ballot, ...ticket }: Ticket): VoteCodeRecord => ({
  ...ticket,
  statusText: ticketTexts[ticket.status],
  voteTypeText: channelTexts[ticket.voteType],
})

/** Returns the choices of a ballot on a topic, in the words and colours of its buttons. */
function topicResult({ code, corporalWish, optionLst }: VoteResults[number], origin: string): BallotTopicResult {
  const topic = { ...ballotTopic(topicByCode(code), origin), corporalWish }
  // Choices are matched to options by code, not by position. An option the ballot does not mention
  // gets an undefined result but stays in the list.
  const looks = (topic.optionList ?? []).map((option) => ({
    option,
    look: resultLook(topic, { ...option, result: optionLst.find((chosen) => chosen.code === option.code)?.result }),
  }))
  // The text and colour for the whole topic come from its first option, and are blank for a topic
  // without options.
  return {
    topicCode: code,
    topicTitle: topic.title,
    topicType: topic.topicType,
    resultType: corporalWish,
    resultTypeText: looks[0]?.look.text ?? '',
    resultTypeColor: looks[0]?.look.color ?? '',
    optionsResult: looks.map(({ option, look }) => ({
      optionCode: option.code,
      optionTitle: option.title,
      showImgFlag: option.showImgFlag,
      image: option.image,
      partyFlag: option.partyFlag,
      btnStr: look.text,
      btnColor: look.color ?? '',
    })),
  }
}

/**
 * A ticket must fit both lists, so an empty list finds nothing.
 */
interface AskedTickets {
  electorCode: string
  statusList: number[]
  voteTypeList: number[]
}

export default service({
  'POST /poll/vote/record/page': ({ body }: Call<VoteRecordFilter>): PageOfRows<ElectorVoteRecord> => {
    const page = pageOf(
      votersIn(body.subjectCode).filter((voter) => matches(voter, body)),
      body,
    )
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /poll/elector/info/get': ({ query }): ElectorInfo => {
    const voter = voterOf(electorByCode(query.electorCode))
    const { household } = voter.elector
    // Numbers known to be wrong are left out of phoneList, as are the empty pieces that splitting
    // can produce. The phone field is not filtered by them here.
    const wrong = wrongPhones(voter)
    return {
      name: ownerNames(household),
      houseName: household.houseName,
      buildArea: household.buildArea,
      phone: ownerPhones(household),
      joinCode: joinCodes(voter),
      phoneList: allPhones(household)
        .split('/')
        .filter((phone) => phone && !wrong.includes(phone)),
    }
  },

  'POST /poll/elector/join/record/list': ({ body }: Call<AskedTickets>): VoteCodeRecord[] =>
    ticketsOf(electorByCode(body.electorCode))
      .filter(({ status, voteType }) => body.statusList.includes(status) && body.voteTypeList.includes(voteType))
      .map(ticketView)
      .reverse(),

  'POST /poll/subject/vote/detail': ({ body, origin }) => {
    // An unknown code fails, whereas a ticket without a ballot gives an empty result.
    const { ballot = [] } = tickets.find(({ code }) => code === body.voteCode) ?? fail('表决票不存在')
    return { topicResult: ballot.map((topic) => topicResult(topic, origin)) }
  },

  'GET /poll/vote/joincode/invalid/type/list': () => [
    { id: 2, name: '清除重复投票' },
    { id: 1, name: '表决票录入错误' },
    { id: 0, name: '其他' },
  ],

  'POST /poll/elector/join/code/bind': ({ body, user }: Call<TicketBinding & { visitRemark: string }>) => {
    const elector = electorByCode(body.electorCode)
    const { status, voteType, basisFlag: useThisVote, visitRemark: remark } = body
    // The vote comes first, so that a refused code leaves no visit behind. The visit takes the
    // code from castVote, which can differ from what was typed. Its result is 101 for a joined
    // ticket and 100 otherwise.
    const { joinCode } = castVote(elector, { status, voteType, useThisVote, joinCode: typedCode(body.joinCode) })
    addVisit(elector, user, { visitType: 6, result: status === 2 ? 101 : 100, joinCode, remark })
  },

  'POST /poll/vote/record/clear': ({ body }: Call<TicketDeletion>) => {
    // Whatever remains after taking out the two codes is the reason with its proofs.
    const { electorCode, voteCode, ...reason } = body
    const elector = electorByCode(electorCode)
    // Searches only this elector's tickets, so a code from another household is not found.
    const ticket = ticketsOf(elector).find(({ code }) => code === voteCode) ?? fail('表决票不存在')
    // Compares by identity, so exactly the ticket found above is removed.
    changeTickets(elector, () => remove(tickets, (other) => other === ticket))
    deletedTickets.push({ ...ticket, ...reason })
  },
})

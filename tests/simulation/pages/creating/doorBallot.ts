/*
 * Casts the ballot of one elector at the door. Elector and ballot options reach the confirmation
 * page through two stored values, and the text is the wish chosen for the first topic.
 */
import { tickets } from '../../../../backend/records/electors/tickets'
import { topicsOf } from '../../../../backend/records/meetings/topics'
import { type DoorBallot, offlineVoteSelectInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import ConfirmPage from '@/pages/workspace/vote/offline/vote/confirmVote.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const [topic] = topicsOf('VS1201')
const electorCode = 'VS1201-C303100006'
/**
 * Joins the codes of all tickets this elector holds, as in 'A、B', once when the module loads.
 */
const joinCode = tickets
  .filter((ticket) => ticket.electorCode === electorCode)
  .map((ticket) => ticket.joinCode)
  .join('、')
const page = realPage(ConfirmPage, { changes: /exec\/offline$/, query: { subjectCode: 'VS1201' } })

export default creates({
  ...page,
  setup() {
    // Both values have to be put before `page.setup()`, which runs with them in place.
    voterBaseInfo.put({ electorCode, custCode: 'C303100006', joinCode })
    offlineVoteSelectInfo.put({ title: '', isSendSms: false, basisFlag: false } as DoorBallot)
    return page.setup()
  },
  records: tickets,
  // A ticket without a ballot, or with an empty one, gives undefined.
  textOf: ({ ballot }) => ballot?.[0]?.corporalWish,
  type: ({ ballot }, wish) => (ballot.voteResults = [{ code: topic!.code, corporalWish: Number(wish), optionLst: [] }]),
  send: ({ submit }) => submit(),
  latestCounts: true,
  remembers: true,
})

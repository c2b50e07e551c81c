/*
 * Enters the ballot of one elector by hand, with the wish for the first topic of `VS1202` as the
 * text.
 */
import { tickets } from '../../../../backend/records/electors/tickets'
import { topicsOf } from '../../../../backend/records/meetings/topics'
import BallotEntry from '@/pages/workspace/vote/result/voteCode/inputResult.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const [topic] = topicsOf('VS1202')

export default creates({
  ...realPage(BallotEntry, { changes: /exec\/custom$/, query: { sCode: 'VS1202', eCode: 'VS1202-C303100005' } }),
  records: tickets,
  textOf: ({ ballot }) => ballot?.[0]?.corporalWish,
  // The form takes the wish as a number: the text '2' is entered as 2.
  type: ({ voteResults }, wish) => (voteResults.value = [{ code: topic!.code, corporalWish: Number(wish), optionLst: [] }]),
  send: ({ submit }) => submit(),
  latestCounts: true,
})

/*
 * Saves the summary of a phone call and checks two stores: the remark among the visits and the
 * number of ballots among the tickets. The last character of the text decides whether the summary
 * carries a ballot. `setup` counts the ballots first, and `send` compares the count after a
 * successful save.
 */
import { calleesOf } from '../../../../backend/records/calls/callees'
import { givenCodes } from '../../../../backend/records/calls/phoneBallots'
import { tickets } from '../../../../backend/records/electors/tickets'
import { visits } from '../../../../backend/records/electors/visits'
import { topicsOf } from '../../../../backend/records/meetings/topics'
import { chooseCaller } from '@/features/calls/chosenCaller'
import CallPage from '@/pages/workspace/voice/call/index.vue'
import { chooseResult, takeBallot } from '@/pages/workspace/voice/call/parts/callSummary'
import { creates } from '../../creates'
import { fault, world } from '../../line'
import { realPage } from '../../realPage'

const projectKey = 'VS1201'
const query = { voterCode: calleesOf(projectKey)[0].code, projectKey }
const page = realPage(CallPage, { changes: /modifyCallVisitInfo/, query })
const ballot = [{ voteId: topicsOf(projectKey)[0].code, corporalWish: 4, chioceLst: [] }]
/**
 * '21' gives a summary with a ballot, '22' one with the plain result 303.
 */
const votes = (text: string) => text.endsWith('1')
const ballots = () => tickets.filter(({ joinCode }) => givenCodes.some(({ voteCode }) => voteCode === joinCode)).length
/** Number of ballots when the page opened. Undefined: an earlier summary may still be on its way. */
let before: number | undefined

export default creates({
  ...page,
  setup() {
    chooseCaller('13800000001')
    // With a request still under way, a ballot of an earlier summary could arrive later and be
    // blamed on this page, so there is no count to start from.
    before = world.underWay ? undefined : ballots()
    const parts = page.setup()
    return { ...parts, load: parts.loadOwner }
  },
  records: visits,
  textOf: ({ remark }) => remark,
  fill: ({ called, owner }) => (called.value = owner.value.phoneNumList[0]),
  type({ summary }, text) {
    if (votes(text)) takeBallot(summary.value, ballot)
    else chooseResult(summary.value, 303)
    summary.value.remark = text
  },
  async send({ summary, save }) {
    const { remark } = summary.value
    const isDone = await save()
    // With 3 ballots before and 4 after, the text '21' gives 4 - 3 - 1 = 0. With 5 after, one is
    // too many. For '22' nothing is subtracted, so a single new ballot already counts as too many.
    const more = before === undefined ? 0 : ballots() - before - Number(votes(remark))
    if (isDone && more) fault(`${more} ballots too many`)
    return isDone
  },
  latestCounts: true,
})

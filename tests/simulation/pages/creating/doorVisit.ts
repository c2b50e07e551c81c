/*
 * Records a visit to the first elector of `VS1201`, with the typed text as remark and a fixed
 * visit result.
 */
import { electors } from '../../../../backend/records/electors/electors'
import { visits } from '../../../../backend/records/electors/visits'
import { voterBaseInfo } from '@/features/canvass/houseHandOvers'
import VisitForm from '@/pages/workspace/vote/offline/visit/update.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

/**
 * The records need at least one elector of this project, or else the destructuring throws on load.
 */
const { code: electorCode, household } = electors.find(({ subjectCode }) => subjectCode === 'VS1201')!
const page = realPage(VisitForm, { changes: /goHouse\/save$/, query: { subjectCode: 'VS1201' } })

export default creates({
  ...page,
  setup() {
    // `electorCode` comes after the spread, so it wins over a field of that name in the household.
    voterBaseInfo.put({ ...household, electorCode })
    return page.setup()
  },
  records: visits,
  textOf: ({ remark }) => remark,
  fill: ({ form }) => (form.visitResult = 105),
  type: ({ form }, text) => (form.remark = text),
  send: ({ handleSubmit }) => handleSubmit(),
  latestCounts: true,
})

/*
 * Simulates a staff member who fills in a survey for a participant, using the answer to one
 * question as the text that is typed and later looked up in the stored answers.
 */
import { toRef } from 'vue'
import { answers } from '../../../../backend/records/surveys/answers'
import AnswerForm from '@/pages/workspace/survey/answer/ticketRecord.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const query = { surveyCode: 'WJ2001', participantCode: 'WJ2001-C303100005', joinType: '3' }
const page = realPage(AnswerForm, { changes: /custom\/submit$/, query })
const yourName = 'S17'

export default creates({
  ...page,
  setup() {
    const parts = page.setup()
    // `state` and `load` live on the sheet, so they are lifted to the top level; `toRef` keeps
    // `state` linked to the sheet instead of copying its current value.
    return { ...parts, state: toRef(parts.sheet, 'state'), load: parts.sheet.load }
  },
  records: answers,
  textOf: ({ results }) => results?.find(({ questionCode }) => questionCode === yourName)?.values[0],
  type: ({ sheet }, text) => sheet.setAnswer({ code: yourName }, text),
  send: ({ submit }) => submit(),
  latestCounts: true,
})

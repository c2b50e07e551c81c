/*
 * Answers a questionnaire and recognizes the result by the value of one form item, the
 * suggestions.
 */
import { toRef } from 'vue'
import { results } from '../../../../backend/records/questionnaires/results'
import AnswerForm from '@/pages/workspace/wj/write/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const page = realPage(AnswerForm, { changes: /project\/recording$|result\/add$/, query: { key: 'WQ2001', id: '70002', type: '1' } })
const suggestions = 512
/**
 * Counts up across all pages, so each fill types a new code: first WA10001, then WA10002.
 */
let codes = 10_000

export default creates({
  ...page,
  setup() {
    const parts = page.setup()
    // `toRef` keeps `state` tied to the panel; a plain copy would miss later changes.
    return { ...parts, state: toRef(parts.panel, 'state'), load: parts.panel.init }
  },
  records: results,
  textOf: ({ answers }) => answers.find(({ formItemId }) => formItemId === suggestions)?.formItemValue,
  fill: ({ code }) => code.type(`WA${++codes}`),
  type: ({ panel }, text) => (panel.items.find(({ formItemId }: { formItemId: number }) => formItemId === suggestions).value = text),
  async send({ confirm, submit }) {
    // The confirmation has to finish before the answers are submitted.
    await confirm()
    return submit()
  },
})

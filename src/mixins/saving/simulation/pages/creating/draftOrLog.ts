import { nodeContents } from '../../../../../../backend/records/teamwork/nodeContents'
import LogForm from '@/pages/workspace/teamwork/worklog/modules/LogEdit.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

/** Drafts and logs in turn: who has heard nothing of the one may go on with the other. */
let taps = 0

export default creates({
  ...realPage(LogForm, { changes: /(content|draft)\/(create|modify|release)$/ }),
  records: nodeContents,
  textOf: ({ describe }) => describe,
  fill: ({ form }) =>
    Object.assign(form, { memberList: [{ phone: '13800000001', name: '沈嘉宁' }], place: '东门', startDate: '2027-06-16 09:00' }),
  type: ({ form }, text) => (form.describe = text),
  send: ({ saveDraft, publish }) => (++taps % 2 ? saveDraft() : publish()),
})

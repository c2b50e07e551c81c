/*
 * Hands `creates` the real worklog form and the backend's `nodeContents`, and tells how a user
 * fills in, words and publishes a log.
 */
import { nodeContents } from '../../../../../../backend/records/teamwork/nodeContents'
import LogForm from '@/pages/workspace/teamwork/worklog/modules/LogEdit.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(LogForm, { changes: /(content|draft)\/(create|modify|release)$/ }),
  records: nodeContents,
  // A draft gives false here, even one with the same text.
  textOf: ({ describe, isDraft }) => !isDraft && describe,
  shared: (record) => (record.place = '东门见'),
  fill: ({ form }) =>
    Object.assign(form, { memberList: [{ phone: '13800000001', name: '沈嘉宁' }], place: '东门', startDate: '2027-06-16 09:00' }),
  type: ({ form }, text) => (form.describe = text),
  send: ({ publish }) => publish(),
})

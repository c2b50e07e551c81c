import { nodeContents } from '../../../backend/records/teamwork/nodeContents'
import LogForm from '@/pages/workspace/teamwork/worklog/modules/LogEdit.vue'
import { type Parts, realPage } from '../realPage'

/** The form of a work log, which is kept as a draft or published. */
export const logForm = {
  ...realPage(LogForm, { changes: /(content|draft)\/(create|modify|release)$/ }),
  records: nodeContents,
  fill: ({ form }: Parts) =>
    Object.assign(form, { memberList: [{ phone: '13800000001', name: '沈嘉宁' }], place: '东门', startDate: '2027-06-16 09:00' }),
  type: ({ form }: Parts, text: string) => (form.describe = text),
}

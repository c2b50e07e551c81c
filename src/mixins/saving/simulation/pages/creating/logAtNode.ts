import { nodeContents } from '../../../../../../backend/records/teamwork/nodeContents'
import LogForm from '@/pages/workspace/teamwork/worklog/modules/LogEdit.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const nodeOf = (text: string) => (Number(text) % 2 ? 'XM2001-1-1' : 'XM2001-2-1')

/** Each text at a node of its own, which a published log can't leave. */
export default creates({
  ...realPage(LogForm, { changes: /(content|draft)\/(create|modify|release)$/ }),
  records: nodeContents,
  textOf: ({ describe, nodeCode }) => (nodeCode === nodeOf(describe) ? describe : `${describe} at another node`),
  type: ({ form }, text) => (form.describe = text),
  send: ({ publish, form }) => publish({ project: { communityName: '锦绣江南' }, node: { code: nodeOf(form.describe) } }),
})

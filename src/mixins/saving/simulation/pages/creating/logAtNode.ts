import { creates } from '../../creates'
import { logForm } from '../logForm'

const nodeOf = (text: string) => (Number(text) % 2 ? 'XM2001-1-1' : 'XM2001-2-1')

/** Each text at a node of its own, which a published log can't leave. */
export default creates({
  ...logForm,
  textOf: ({ describe, nodeCode }) => (nodeCode === nodeOf(describe) ? describe : `${describe} at another node`),
  send: ({ publish, form }) => publish({ project: { communityName: '锦绣江南' }, node: { code: nodeOf(form.describe) } }),
})

import { creates } from '../../creates'
import { logForm } from '../logForm'

const nodeOf = (text: string) => (Number(text) % 2 ? 'XM2001-1-1' : 'XM2001-2-1')

/** Publishes each text at a node of its own: a published log can't be moved to another node. */
export default creates({
  ...logForm,
  textOf: ({ describe, nodeCode }) => (nodeCode === nodeOf(describe) ? describe : `${describe} at another node`),
  send: ({ publish, form }) => publish({ project: { communityName: '锦绣江南' }, node: { code: nodeOf(form.describe) } }),
})

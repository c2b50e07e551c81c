import { creates } from '../../creates'
import { logForm } from '../logForm'

const nodeOf = (text: string) => (Number(text) % 2 ? 'XM2001-1-1' : 'XM2001-2-1')

/**
 * Publishes logs. If the user changes the text, the node changes, too. After a lost response, the app doesn't move the stored log to
 * the new node.
 */
export default creates({
  ...logForm,
  textOf: ({ describe, nodeCode }) => (nodeCode === nodeOf(describe) ? describe : `${describe} at another node`),
  send: ({ publish, form }) => publish({ project: { communityName: '锦绣江南' }, node: { code: nodeOf(form.describe) } }),
})

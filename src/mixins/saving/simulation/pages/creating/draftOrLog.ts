import { creates } from '../../creates'
import { logForm } from '../logForm'

/** Drafts and logs in turn: who has heard nothing of the one may go on with the other. */
let taps = 0

export default creates({
  ...logForm,
  textOf: ({ describe }) => describe,
  send: ({ saveDraft, publish }) => (++taps % 2 ? saveDraft() : publish()),
})

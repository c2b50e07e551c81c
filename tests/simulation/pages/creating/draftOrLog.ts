import { creates } from '../../creates'
import { logForm } from '../logForm'

/** Number of taps. They save a draft and publish a log in turn: after a lost response to the draft, a user may go on with the log. */
let taps = 0

export default creates({
  ...logForm,
  textOf: ({ describe }) => describe,
  send: ({ saveDraft, publish }) => (++taps % 2 ? saveDraft() : publish()),
})

/*
 * Saves the log form as a draft, without publishing it.
 */
import { creates } from '../../creates'
import { logForm } from '../logForm'

export default creates({
  ...logForm,
  textOf: ({ describe }) => describe,
  send: ({ saveDraft }) => saveDraft(),
})

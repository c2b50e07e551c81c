/*
 * Publishes the log form; a stored draft gives false instead of its text.
 */
import { creates } from '../../creates'
import { logForm } from '../logForm'

export default creates({
  ...logForm,
  textOf: ({ describe, isDraft }) => !isDraft && describe,
  shared: (record) => (record.place = '东门见'),
  send: ({ publish }) => publish(),
})

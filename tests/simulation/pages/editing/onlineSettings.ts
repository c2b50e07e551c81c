/*
 * Simulates editing the online settings of the first meeting on record. Two text fields are the
 * parts, and every read or change is redirected to wherever the settings are kept.
 */
import { meetings } from '../../../../backend/records/meetings/activities'
import { onlineSettingsOf } from '../../../../backend/records/meetings/onlineSettings'
import OnlineSettings from '@/pages/workspace/vote/setting/parts/online-setting-comp.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const [meeting] = meetings
const code = meeting!.code

/** Returns a part for one setting. The server keeps the settings of a meeting apart from the meeting itself. */
function setting(field: string) {
  const { read, change } = text(field)
  // An object with `turnout` is taken for the meeting itself, so its settings are looked up by
  // code; any other object is used directly.
  const settingsOf = (fields: object) => ('turnout' in fields ? onlineSettingsOf(code) : fields)
  return {
    read: (fields: object) => read(settingsOf(fields)),
    change: (fields: object, by: 'me' | 'colleague') => change(settingsOf(fields), by),
  }
}

export default edits({
  ...realPage(OnlineSettings, { changes: /config\/modify$/, props: { code } }),
  records: meetings,
  code,
  parts: { start: setting('startDate'), limit: setting('phoneDayVoteTime') },
  send: ({ handleSaveSetting }) => handleSaveSetting(),
})

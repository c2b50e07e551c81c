/*
 * Lets a user and a colleague edit two places of one meeting's schedule, in the groups `notice`
 * and `sealBox`.
 */
import type { SubjectSchedule } from '@/common/api/poll'
import { meetings } from '../../../../../../backend/records/meetings/activities'
import SchedulePage from '@/pages/workspace/vote/detail/modules/subjectSchedule.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

type Schedule = { [Group in keyof SubjectSchedule]: SubjectSchedule[Group] }

/** A text of one group, on the form and in the meeting alike. */
const inGroup = (group: keyof Schedule, field: string) => {
  const { read, change } = text(field)
  // The meeting keeps its groups under `schedule`, the form has them at the top: both lead to the
  // same text. A group that is missing reads as undefined, and a change to it goes into a
  // throwaway object.
  const groupOf = (fields: { schedule?: object | null }) => ((fields.schedule ?? fields) as Record<string, object>)[group] ?? {}
  return {
    read: (fields: object) => read(groupOf(fields)),
    change: (fields: object, by: 'me' | 'colleague') => change(groupOf(fields), by),
  }
}

export default edits({
  ...realPage(SchedulePage, { changes: /schedule\/modify$/, query: { subjectCode: 'VS1001' } }),
  records: meetings,
  code: 'VS1001',
  parts: { place: inGroup('notice', 'place'), box: inGroup('sealBox', 'place') },
  send: ({ handleSave }) => handleSave('save'),
})

/*
 * Simulates editing the schedule of a meeting, where each part sits in its own group. `within`
 * wraps an ordinary part so that it reads and changes the right group, in the stored meeting as
 * well as in the page's form.
 */
import type { SubjectSchedule } from '@/common/api/poll'
import { meetings } from '../../../../backend/records/meetings/activities'
import SchedulePage from '@/pages/workspace/vote/detail/modules/subjectSchedule.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

type Schedule = { [Group in keyof SubjectSchedule]: SubjectSchedule[Group] }

/** Adapts a part to the schedule, which has its fields in groups. Without `group`, the field belongs to the schedule itself. */
const within = ({ read, change, ...part }: ReturnType<typeof text>, group?: keyof Schedule) => {
  const groupOf = (fields: { schedule?: object | null }) => {
    // A stored meeting keeps its groups under `schedule`; the form is the schedule itself and
    // falls through to `fields`.
    const schedule = (fields.schedule ?? fields) as Record<string, object>
    // A missing group reads as an empty object, so `read` does not fail on it.
    return group ? (schedule[group] ?? {}) : schedule
  }
  return {
    ...part,
    read: (fields: object) => read(groupOf(fields)),
    change: (fields: object, by: 'me' | 'colleague') => change(groupOf(fields), by),
  }
}
/**
 * The lines of `scheduleText` lie directly in the schedule, so they are wrapped without a group.
 */
const words = Object.entries(lines('scheduleText')).map(([name, part]) => [name, within(part)] as const)

export default edits({
  ...realPage(SchedulePage, { changes: /schedule\/modify$/, query: { subjectCode: 'VS1001' } }),
  records: meetings,
  code: 'VS1001',
  parts: { place: within(text('place'), 'notice'), box: within(text('date'), 'sealBox'), ...Object.fromEntries(words) },
  send: ({ handleSave }) => handleSave('save'),
})

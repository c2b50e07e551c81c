// The backend uses this module, too, so the module must not import other code of the app.
import type { ScheduledTime, ScheduledVisits, SubjectSchedule } from '@/common/api/poll'

type Text = string | null | undefined

/** Returns whether a value has no content: no value, white space, or a group or list of empty values. */
export function isEmpty(value: unknown): boolean {
  if (typeof value === 'string') return !value.trim()
  return value == null || (typeof value === 'object' && Object.values(value).every(isEmpty))
}

/** Returns the schedule of a meeting as a text, with line feeds or, for a page that shows HTML, "<br>". */
export function getSubjectScheduleText(schedule: SubjectSchedule | null | undefined, lineBreak: '\n' | '<br>' = '\n'): string {
  if (!schedule?.scheduleSwitch) return ''
  const text = schedule.modeType === 2 ? schedule.scheduleText || '' : textOfGroups(schedule)
  return text.split('\n').join(lineBreak)
}

function textOfGroups({ notice, sealBox, onlineVote, callVote, offlineVote, site, vocalingTicket, otherList }: SubjectSchedule): string {
  return [
    worded(notice, (group) => `公告\n${period(group, '；')}${part('地点：', group.place)}\n\n`),
    worded(sealBox, ({ date, place }) => `封箱\n${part('时间：', date)}${part('地点：', place)}\n\n`),
    worded(onlineVote, (group) => `网络投票\n${period(group, '\n')}${part('', group.desc, '；\n')}\n`),
    worded(callVote, (group) => `电话投票\n${period(group, '\n')}${part('', group.desc, '；\n')}\n`),
    worded(offlineVote, (group) => visits('上门投票', group)),
    worded(site, (group) => visits('固定点', group)),
    worded(vocalingTicket, ({ dateTime, place }) => `唱票\n${part('时间：', dateTime)}${part('地点：', place, '；\n')}`),
    otherList?.length ? '\n' : '',
    ...(otherList ?? []).map(({ title, content }) => (isEmpty([title, content]) ? '' : `${title ?? ''}\n${content ?? ''}\n`)),
  ].join('')
}

const worded = <Group>(group: Group | null | undefined, words: (group: Group) => string) => (group && !isEmpty(group) ? words(group) : '')

const part = (label: string, text: Text, end = '；') => (isEmpty(text) ? '' : `${label}${text}${end}`)

const period = ({ startDate, endDate }: { startDate?: Text; endDate?: Text }, end: string) =>
  part('时间：', startDate, `～${endDate ?? ''}${end}`)

/** Returns the text about visits: heading, times and description. If no times are set, the heading is left out, too. */
function visits(heading: string, { dataTimeList, desc }: ScheduledVisits): string {
  const times = isEmpty(dataTimeList) ? '' : `${heading}\n时间：${dataTimeList!.map(timeText).join('')}\n`
  return `${times}${part('', desc, '；\n')}\n`
}

function timeText({ startDate, endDate, startTime, endTime }: ScheduledTime): string {
  const first = startDate ?? ''
  const last = endDate ?? ''
  const times = isEmpty(startTime) || isEmpty(endTime) ? '' : `的${startTime}到${endTime}`
  if (first === last) return `${first}${times || '整天'}；`
  return `${first}～${last}${times && `每天${times}`}；`
}

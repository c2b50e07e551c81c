/*
 * Turns a stored content into a row of the work log: times as words, the place in its project, the
 * schedules that this user may see, and the recorded content itself through `recordOf`. The node
 * is looked up once; if there is none, the fields about node and project stay undefined.
 */
import dayjs from 'dayjs'
import type { ContentLogRow } from '@/common/api/nodeContents'
import type { User } from '../account/users'
import { recordOf, type StoredContent } from './nodeContents'
import { findNode, mayChange, stateOf } from './projects'
import { isSeenBy, schedules } from './schedules'

/** Returns a time as text: "今天 17:42", "03-06 14:00", or with the year if the time isn't in this year. */
export function wordedTime(time: string): string {
  // Without this test an empty time would be worded as an invalid date.
  if (!time) return ''
  const day = dayjs(time)
  return day.isSame(dayjs(), 'day')
    ? `今天 ${day.format('HH:mm')}`
    : day.format(day.isSame(dayjs(), 'year') ? 'MM-DD HH:mm' : 'YYYY-MM-DD HH:mm')
}

/** Returns the schedules that a content names, if they still exist and this user may see them. */
export const schedulesOf = ({ scheduleCodes }: StoredContent, user: User) =>
  schedules
    .filter((schedule) => scheduleCodes.includes(schedule.code) && isSeenBy(schedule, user))
    .map(({ code, title }) => ({ code, title }))

/**
 * `processIndex` counts among the processes with `showFlag`: the second visible one gives 2, and a
 * hidden one gives -1 + 1 = 0. `visibilityFlag` needs the author; if the log's node is found, the
 * author must also be allowed to change it.
 */
export function logRow(log: StoredContent, user: User): ContentLogRow {
  const { code, nodeCode, memberList, startDate, endDate, authorName, authorCode, doneDate } = log
  const found = nodeCode ? findNode(nodeCode) : undefined
  return {
    code,
    nodeCode,
    memberList,
    doneUserName: authorName,
    doneDateMsg: wordedTime(doneDate),
    startDateMsg: wordedTime(startDate),
    endDateMsg: wordedTime(endDate),
    type: found?.node.type,
    leafFlag: found && !!found.node.leafFlag,
    nodeTitle: found?.node.title,
    title: found?.node.title,
    processTitle: found?.process.title,
    processIndex: found && found.project.processes.filter(({ showFlag }) => showFlag).indexOf(found.process) + 1,
    projectCode: found?.project.code,
    projectTitle: found?.project.title,
    projectStatus: found && stateOf(found.project),
    communityId: found?.project.communityId,
    visibilityFlag: authorCode === user.opCode && (!found || mayChange(found.project, user, found.node)),
    scheduleList: schedulesOf(log, user),
    content: recordOf(log, found?.node.type),
  }
}

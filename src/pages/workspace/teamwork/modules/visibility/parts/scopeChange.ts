/*
 * Changes the visibility of a stored log or schedule by loading its detail, rebuilding the full
 * request from it with the new scope and sending that to the modify call. If the detail is
 * missing, an object with a `msg` is thrown before anything is written.
 */
import { fetchUserContentDetail, type LogDetail, modifyNodeContent } from '@/common/api/nodeContents'
import { fetchWorkScheduleDetail, modifyWorkSchedule, type WorkSchedule, type WorkScheduleDetail } from '@/common/api/schedules'
import { contentOfLog, contentToSend } from '@/features/teamwork/contentForm'
import { sentTime } from '@/features/teamwork/contentRecord'
import { type ChosenScope, scopeRequest } from '@/features/teamwork/visibility'

// Records are saved as a whole: all fields except the visibility are sent back unchanged.

const logWithScope = (code: string, log: LogDetail, scope: ChosenScope) => ({
  ...contentToSend(contentOfLog(log)),
  code,
  type: 1,
  visibilityRequest: scopeRequest(scope),
})

/**
 * Members change their keys from `userPhone` and `userName` to `phone` and `name`, and a null
 * `desc` becomes an empty string.
 */
function scheduleWithScope(code: string, detail: WorkScheduleDetail, scope: ChosenScope): WorkSchedule {
  const { title, place, type, desc, memberList, startDate, endDate, carUseRequest } = detail
  return {
    code,
    title,
    place,
    type,
    desc: desc ?? '',
    startDate: sentTime(startDate),
    endDate: sentTime(endDate),
    memberList: (memberList ?? []).map(({ userPhone, userName }) => ({ phone: userPhone, name: userName })),
    carUseRequest: carUseRequest || undefined,
    visibilityRequest: scopeRequest(scope),
  }
}

export async function changeLogScope(code: string, scope: ChosenScope) {
  const { data: log } = await fetchUserContentDetail({ code })
  if (!log) throw { msg: '日志不存在或已删除' }
  return modifyNodeContent(logWithScope(code, log, scope))
}

export async function changeScheduleScope(code: string, scope: ChosenScope) {
  const { data: detail, msg } = await fetchWorkScheduleDetail({ code })
  if (!detail) throw { msg: msg || '获取日程详情失败' }
  // Checked on the freshly loaded detail, so a missing flag stops the change just as false does.
  if (!detail.modifyVisibilityFlag) throw { msg: '当前日程不允许编辑公开范围' }
  return modifyWorkSchedule(scheduleWithScope(code, detail, scope))
}

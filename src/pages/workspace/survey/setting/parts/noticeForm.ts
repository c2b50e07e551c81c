import type { SavedPerson, SurveyNoticeConfig, SurveyNoticeConfigModify } from '@/common/api/wjSurvey'
import { personsOf } from './persons'

export interface NoticeForm {
  endNoticeFlag: boolean
  /** Times at which the reminders of the survey's end are sent. */
  noticeDateList: string[]
  userList: SavedPerson[]
  addNewAnswerNoticeFlag: boolean
  addNewAnswerNoticeUserList: SavedPerson[]
}

export function readNotices({
  surveyEndNoticeConfigResponse: end,
  addNewAnswerNoticeConfigResponse: answer,
}: SurveyNoticeConfig): NoticeForm {
  return {
    endNoticeFlag: Boolean(end?.endNoticeFlag),
    noticeDateList: end?.noticeDateList ?? [],
    userList: personsOf(end?.userList),
    addNewAnswerNoticeFlag: Boolean(answer?.addNewAnswerNoticeFlag),
    addNewAnswerNoticeUserList: personsOf(answer?.addNewAnswerNoticeUserList),
  }
}

/** Returns the reason why the settings can't be saved yet, or undefined. */
export function whatNoticesLack(form: NoticeForm): string | undefined {
  if (form.endNoticeFlag && !form.noticeDateList.length) return '请先选择问卷到期提醒时间'
  if (form.endNoticeFlag && !form.userList.length) return '请先选择问卷到期提醒人'
  if (form.addNewAnswerNoticeFlag && !form.addNewAnswerNoticeUserList.length) return '请先选择新增填写提醒人'
}

/** Returns a time without seconds, as the server stores it. Older times on the server may still have seconds. */
export const toTheMinute = (date: string) => date.slice(0, 'YYYY-MM-DD HH:mm'.length)

/** Returns the data to save. Times and people of a reminder that is off are kept for later. */
export function noticesToSave(form: NoticeForm, surveyCode: string): SurveyNoticeConfigModify {
  const { endNoticeFlag, noticeDateList, userList: noticeUserList, ...addNewAnswerNoticeRequest } = form
  return {
    surveyCode,
    surveyEndNoticeConfigRequest: { endNoticeFlag, noticeDateList: noticeDateList.map(toTheMinute).filter(Boolean), noticeUserList },
    addNewAnswerNoticeRequest,
  }
}

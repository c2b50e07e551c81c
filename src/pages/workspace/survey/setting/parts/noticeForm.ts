import type { SavedPerson, SurveyNoticeConfig, SurveyNoticeConfigModify } from '@/common/api/wjSurvey'
import { personsOf } from './persons'

export interface NoticeForm {
  endNoticeFlag: boolean
  /** When the end of the survey is announced. */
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

/** Why the settings can't be saved yet. */
export function whatNoticesLack(form: NoticeForm): string | undefined {
  if (form.endNoticeFlag && !form.noticeDateList.length) return '请先选择问卷到期提醒时间'
  if (form.endNoticeFlag && !form.userList.length) return '请先选择问卷到期提醒人'
  if (form.addNewAnswerNoticeFlag && !form.addNewAnswerNoticeUserList.length) return '请先选择新增填写提醒人'
}

/** A time as the server will have it; it may still hold one with its seconds. */
export const toTheMinute = (date: string) => date.slice(0, 'YYYY-MM-DD HH:mm'.length)

/** What belongs to a reminder that is off is kept for later. */
export function noticesToSave(form: NoticeForm, surveyCode: string): SurveyNoticeConfigModify {
  const { endNoticeFlag, noticeDateList, userList: noticeUserList, ...addNewAnswerNoticeRequest } = form
  return {
    surveyCode,
    surveyEndNoticeConfigRequest: { endNoticeFlag, noticeDateList: noticeDateList.map(toTheMinute).filter(Boolean), noticeUserList },
    addNewAnswerNoticeRequest,
  }
}

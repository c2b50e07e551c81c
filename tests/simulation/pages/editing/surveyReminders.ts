/*
 * Simulates adding and deleting reminder times in the notice settings of survey WJ2001. Form and
 * record nest their dates differently, but `datesOf` returns the list itself and not a copy, so
 * changing it in place works for both.
 */
import { surveySettings, type SurveySettings } from '../../../../backend/records/surveys/surveySettings'
import NoticeSettings from '@/pages/workspace/survey/setting/parts/notice-settings.vue'
import type { NoticeForm } from '@/pages/workspace/survey/setting/parts/noticeForm'
import { edits } from '../../edits'
import { realPage } from '../../realPage'

const code = 'WJ2001'
const [stored] = surveySettings.find(({ surveyCode }) => surveyCode === code)!.notice.surveyEndNoticeConfigResponse!.noticeDateList!

/** Returns the reminder times of the stored settings, or of the form. */
const datesOf = ({ notice, noticeDateList = [] }: Partial<SurveySettings & NoticeForm>) =>
  notice?.surveyEndNoticeConfigResponse?.noticeDateList ?? noticeDateList
/** A part for one reminder time, which is added or deleted. */
const reminder = (time: string) => {
  // Compares only the beginning, so a date with seconds, 2027-01-01 09:00:00, is found by
  // 2027-01-01 09:00.
  const placeIn = (fields: SurveySettings) => datesOf(fields).findIndex((date) => date.startsWith(time))
  return {
    read: (fields: SurveySettings) => placeIn(fields) >= 0,
    change(fields: SurveySettings) {
      // The check must come first: with a place of -1, `splice` would delete the last date.
      if (placeIn(fields) >= 0) datesOf(fields).splice(placeIn(fields), 1)
      else datesOf(fields).push(time)
    },
  }
}

export default edits({
  ...realPage(NoticeSettings, { changes: /notice\/config\/modify$/, props: { survey: { code } } }),
  records: surveySettings,
  code,
  parts: { 'the first reminder': reminder(stored!.slice(0, 16)), 'another reminder': reminder('2027-01-01 09:00') },
  send: ({ handleSave }) => handleSave(),
})

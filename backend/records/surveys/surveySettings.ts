/*
 * Derives one record of settings per survey, in three groups: answering online, notices and the
 * satisfaction rate. Several defaults depend on whether the survey has a list of participants;
 * `known` then replaces single fields where a survey needs other values. `surveySettingsOf`
 * returns the record for a code and fails if there is none.
 */
import type { SurveyNoticeConfig, SurveyOnlineConfig, SurveySatisfactionConfig } from '@/common/api/wjSurvey'
import { collection } from '../../collection'
import { fail } from '../../service'
import { day } from '../../time'
import { contacts } from '../communities/communityRights'
import { surveys } from './surveys'

/** Settings of a survey, as the app reads them. */
export interface SurveySettings {
  surveyCode: string
  online: SurveyOnlineConfig & { twcConfig: { openSwitch: boolean; chainChannel: number | '' } }
  notice: SurveyNoticeConfig
  satisfaction: SurveySatisfactionConfig
}

/**
 * The spread of `known` closes each group and is shallow, so it replaces a field as a whole. For
 * `WJ2001` the end notice is swapped with all its parts, while the notice of new answers and
 * `twcConfig` keep their defaults.
 */
export const surveySettings = collection<SurveySettings>(() =>
  surveys.map(({ code, useParticipantFlag }) => ({
    surveyCode: code,
    online: {
      displayOnWechatMini: true,
      startDate: '',
      endDate: '',
      showJoinNumSwitch: true,
      showAnswerSwitch: false,
      ownerModifyNotices: useParticipantFlag ? contacts.slice(0, 1) : [],
      twcConfig: { openSwitch: useParticipantFlag, chainChannel: useParticipantFlag ? 2 : '' },
      authType: [1],
      inputPhoneNumSwitch: true,
      phoneDayVoteTime: 3,
      wechatDayVoteTime: 3,
      ipDayVoteTime: 5,
      questionPageType: useParticipantFlag ? 0 : 1,
      signSwitch: useParticipantFlag,
      surveyRelateSubjectConfigList: [],
      ...known[code]?.().online,
    },
    notice: {
      surveyEndNoticeConfigResponse: { endNoticeFlag: false, noticeDateList: [], userList: [] },
      addNewAnswerNoticeConfigResponse: { addNewAnswerNoticeFlag: false, addNewAnswerNoticeUserList: [] },
      ...known[code]?.().notice,
    },
    satisfaction: { denominatorType: 1, numeratorConfigList: [], ...known[code]?.().satisfaction },
  })),
)

export const surveySettingsOf = (surveyCode: unknown) =>
  surveySettings.find((settings) => settings.surveyCode === surveyCode) ?? fail('问卷不存在')

/** A contact who was chosen once, and has left the organisation's contacts since. */
const formerContact = { code: 'CT0998', name: '陆文澜', phone: '13800006098' }

/**
 * Functions, so that dates and contacts are read while the settings are built and not when the
 * module loads.
 */
const known: Record<string, () => { [Group in 'online' | 'notice' | 'satisfaction']?: Partial<SurveySettings[Group]> }> = {
  // The end notices fall on days 42 and 45 at 09:00. The survey ends on day 45 at 20:00, so the
  // second is due 11 hours before the end. The numerator takes two options of S01 and the scores 4
  // to 5 of S05; `denominatorType` stays 1.
  WJ2001: () => ({
    online: {
      startDate: day(-9),
      ownerModifyNotices: [...contacts.slice(0, 1), formerContact],
      surveyRelateSubjectConfigList: [{ code: 'VS1201', title: '翠湖雅集第二次业主大会' }],
    },
    notice: {
      surveyEndNoticeConfigResponse: {
        endNoticeFlag: true,
        noticeDateList: [day(42, '09:00'), day(45, '09:00')],
        userList: [...contacts.slice(1, 2), formerContact],
      },
    },
    satisfaction: {
      numeratorConfigList: [
        { questionCode: 'S01', questionType: 5, valueList: ['S01-1', 'S01-2'] },
        { questionCode: 'S05', questionType: 16, minValue: 4, maxValue: 5 },
      ],
    },
  }),
}

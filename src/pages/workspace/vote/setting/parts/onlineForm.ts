import type {
  OpinionCollectConfig,
  RelatedQuestionnaire,
  SavedOnlineConfig,
  SubjectOnlineConfig,
  TopicOnlineConfig,
} from '@/common/api/pollSettings'
import { endBeforeStart } from '@/common/utils/canGoOn'

/** Settings for online votes in the form. */
export interface OnlineSettings extends Partial<Omit<SubjectOnlineConfig, 'relateWjs'>> {
  chainChannel: string
  opinionCollectShowPage: number[]
  opinionCollectConfig: OpinionCollectConfig
  /** Keys of the linked questionnaires. */
  relateWjs: string[]
}

const usualWarning = '您还未选满3个赞同，为了保证本次业主大会能顺利完成，我们建议您选满3个'
const usualTexts: Record<number, string> = { 1: '赞同', 2: '反对', 3: '弃权', 4: '从多', 5: '不从多', 9: '废除' }
const noOpinion = (): OpinionCollectConfig => ({ required: false, title: '意见征询', desc: '' })

/** Turns the server's settings into the form, with defaults for some missing settings. Fields that the app doesn't know are kept. */
export function readSettings(stored: Partial<SubjectOnlineConfig>): OnlineSettings {
  return {
    ...stored,
    displayOnWechatMini: stored.displayOnWechatMini ?? true,
    chainChannel: String(stored.chainChannel ?? ''),
    opinionCollectShowPage: stored.opinionCollectShowPage ?? [],
    opinionCollectConfig: readOpinion(stored.opinionCollectConfig),
    topicOnlineConfigs: stored.topicOnlineConfigs?.map(withUsualTexts),
    relateWjs: stored.relateWjs?.map(keyOf) ?? [],
  }
}

function readOpinion(stored: SubjectOnlineConfig['opinionCollectConfig']): OpinionCollectConfig {
  const { required, title, desc } = noOpinion()
  return { ...stored, required: stored?.required ?? required, title: stored?.title ?? title, desc: stored?.desc ?? desc }
}

/** Returns the key of a questionnaire. Some servers send only the key instead of the questionnaire. */
const keyOf = (questionnaire: RelatedQuestionnaire | string) =>
  typeof questionnaire === 'object' ? (questionnaire.projectKey ?? questionnaire.code ?? '') : questionnaire

const withUsualTexts = (topic: TopicOnlineConfig): TopicOnlineConfig => ({
  ...topic,
  notEnoughWarnText: topic.notEnoughWarnText || usualWarning,
  buttonList: topic.buttonList?.map((button) => ({ ...button, defaultText: usualTexts[button.type] ?? '' })),
})

/** Returns the reason why the settings can't be saved yet, or undefined. */
export function whatIsMissing(settings: OnlineSettings): string | undefined {
  const topics = settings.topicOnlineConfigs ?? []
  if (topics.some(({ notEnoughWarn, notEnoughWarnText }) => notEnoughWarn && !notEnoughWarnText))
    return '请完善 投票按钮设置/未选满温馨提示文案'
  if (topics.some(({ buttonList }) => buttonList?.some(({ text }) => !text))) return '请完善 投票按钮设置/议题按钮自定义文案'
  if (settings.opinionCollectSwitch) {
    if (settings.opinionCollectConfig.title.trim().length !== 4) return '请填写完善意见征询展示文案（需要4个字）'
    if (!settings.opinionCollectShowPage.length) return '请选择意见征询展示页面'
  }
  if (settings.twcSwitch && !settings.chainChannel) return '请选择存证单位'
  return endBeforeStart(settings.startDate, settings.endDate)
}

/** Returns the data to save. Texts of a switch that is off are reset, while the form keeps them. */
export function settingsToSave(settings: OnlineSettings, subjectCode: string): SavedOnlineConfig {
  const { code, previewSwitch, phoneSubjectVoteTime, wechatSubjectVoteTime, ipSubjectVoteTime, ...kept } = settings
  const opinion = settings.opinionCollectConfig
  return {
    ...kept,
    subjectCode,
    topicOnlineConfigs: settings.topicOnlineConfigs?.map((topic) => ({
      ...topic,
      notEnoughWarnText: topic.notEnoughWarn ? topic.notEnoughWarnText : '',
    })),
    opinionCollectConfig: settings.opinionCollectSwitch
      ? { ...opinion, title: opinion.title.trim(), desc: opinion.desc.trim() }
      : noOpinion(),
  }
}

import { computed } from 'vue'
import { getPollSubjectConfig, reChainEvidence, saveOnlineConfig } from '@/common/api/pollSettings'
import { listOpenQuestionnaires } from '@/common/api/questionnaires'
import { canGoOn } from '@/common/utils/canGoOn'
import { useEvidenceUnits } from '@/features/onlineSettings/useEvidenceUnits'
import { agrees } from '@/mixins/useLookUp'
import { useRecord } from '@/mixins/useRecord'
import { useRecordForm } from '@/mixins/useRecordForm'
import { onReturn, toast, withBusy } from '@/runtime'
import { changeRight } from './changeRight'
import { type OnlineSettings, readSettings, settingsToSave, whatIsMissing } from './onlineForm'
import { topicButtons } from './topicButtons'

const codeOf = ({ code }: { code: string }) => code

/** The settings of online votes: loaded, edited and saved as a whole. */
export function useOnlineSettings(subjectCode: string) {
  topicButtons.put(undefined)
  const askServer = async () => (await getPollSubjectConfig({ subjectCode, type: 1 })).data ?? {}
  const questionnaires = useRecord(() => listOpenQuestionnaires())
  const { form, state, load, save } = useRecordForm({
    blank: () => readSettings({}),
    load: async () => ({ data: readSettings(await askServer()) }),
    lists: {
      topicOnlineConfigs: { keyOf: codeOf, fields: { buttonList: { keyOf: ({ type }) => type, fields: {}, given: true } }, given: true },
      ownerModifyNotices: codeOf,
      relateWjs: (key) => key,
      opinionCollectShowPage: (page) => page,
      opinionCollectConfig: 'fields',
    },
  })

  onReturn(() => {
    form.topicOnlineConfigs = topicButtons.read() ?? form.topicOnlineConfigs
    topicButtons.put(undefined)
    void questionnaires.load()
    return load()
  })

  const units = useEvidenceUnits(1)
  /** Until one is chosen it is the first. */
  const unitOf = (settings: OnlineSettings) => settings.chainChannel || units.value[0]?.value || ''
  const chainChannel = computed({ get: () => unitOf(form), set: (unit) => (form.chainChannel = unit) })
  const withUnit = (settings: OnlineSettings): OnlineSettings => ({ ...settings, chainChannel: unitOf(settings) })

  const toSend = (settings: OnlineSettings) => settingsToSave(withUnit(settings), subjectCode)

  const saving = {
    right: changeRight,
    check: (settings: OnlineSettings) => whatIsMissing(withUnit(settings)),
    call: (settings: OnlineSettings) => saveOnlineConfig(toSend(settings)),
  }

  const handleSaveSetting = () => save({ ...saving, done: '保存成功' })

  const stopEvidence = () => save({ ...saving, ask: { title: '操作确认', content: '确定要关闭存证吗？' }, done: '保存成功' })

  /** Older votes get their evidence too. Where that fails, the settings are saved all the same. */
  async function keepOlderVotes() {
    const isKept = await withBusy('', () => reChainEvidence(subjectCode)).then(
      () => true,
      () => false,
    )
    if (isKept) void toast('存证已开启', { icon: 'success' })
    else void toast('配置保存成功，重新存证失败，请前往存证记录页面重新存证', { duration: 3000 })
  }

  async function startEvidence(): Promise<boolean> {
    if (!canGoOn(!chainChannel.value && '请选择存证单位')) return false
    form.chainChannel = chainChannel.value
    return save({
      ...saving,
      ask: { title: '操作确认', content: '开启存证后，系统会自动将未存证的证据进行存证，点击确定后立即保存生效，确定要开启吗？' },
      // Where only the answer got lost, the older votes are still to come.
      creates: async (settings) => agrees(toSend(readSettings(await askServer())), toSend(settings)),
      changed: () => void keepOlderVotes(),
    })
  }

  /** Saves everything at once. The switch goes back when that didn't succeed, for whatever reason. */
  async function handleChangeTwcSwitchConfirm(isOn: boolean) {
    form.twcSwitch = isOn
    const saved = await (isOn ? startEvidence() : stopEvidence())
    if (!saved) form.twcSwitch = !isOn
  }

  return { form, state, load, questionnaires, units, chainChannel, handleSaveSetting, handleChangeTwcSwitchConfirm }
}

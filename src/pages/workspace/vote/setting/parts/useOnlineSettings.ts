import { computed } from 'vue'
import { getPollSubjectConfig, reChainEvidence, saveOnlineConfig } from '@/common/api/pollSettings'
import { listOpenQuestionnaires } from '@/common/api/questionnaires'
import { canGoOn } from '@/common/utils/canGoOn'
import { useEvidenceUnits } from '@/features/onlineSettings/useEvidenceUnits'
import { useRecord } from '@/mixins/useRecord'
import { useRecordForm } from '@/mixins/useRecordForm'
import { ask, onReturn, toast } from '@/runtime'
import { changeRight } from './changeRight'
import { type OnlineSettings, readSettings, settingsToSave, whatIsMissing } from './onlineForm'
import { topicButtons } from './topicButtons'

/** The settings of online votes: loaded, edited and saved as a whole. */
export function useOnlineSettings(subjectCode: string) {
  topicButtons.put(undefined)
  const askServer = () => getPollSubjectConfig({ subjectCode, type: 1 })
  const questionnaires = useRecord(() => listOpenQuestionnaires(), { immediate: false })
  const { form, state, load, save } = useRecordForm({ blank: () => readSettings({}), load: handleQuerySubjectSetting })
  onReturn(load)

  async function handleQuerySubjectSetting(): Promise<{ data: Partial<OnlineSettings> }> {
    const worded = topicButtons.read()
    if (worded?.length) return { data: { topicOnlineConfigs: worded } }
    const { data } = await askServer()
    void questionnaires.load()
    return { data: readSettings(data ?? {}) }
  }

  const units = useEvidenceUnits(1)
  /** Until one is chosen it is the first. */
  const chainChannel = computed({
    get: () => form.chainChannel || units.value[0]?.value || '',
    set: (unit) => (form.chainChannel = unit),
  })

  const canBeSaved = async (settings: OnlineSettings) => canGoOn(whatIsMissing({ ...settings, chainChannel: chainChannel.value }))

  const send = (settings: OnlineSettings) => saveOnlineConfig(settingsToSave({ ...settings, chainChannel: chainChannel.value }, subjectCode))

  const handleSaveSetting = () => save({ right: changeRight, ask: canBeSaved, call: send, done: '保存成功' })

  const agreedAndComplete = (content: string) => async (settings: OnlineSettings) =>
    (await ask({ title: '操作确认', content })) === 'confirm' && canBeSaved(settings)

  const stopEvidence = () => save({ right: changeRight, ask: agreedAndComplete('确定要关闭存证吗？'), call: send, done: '保存成功' })

  /** Older votes get their evidence too. Where that fails, the settings are saved all the same. */
  async function startEvidence(): Promise<boolean> {
    if (!chainChannel.value) {
      void toast('请选择存证单位')
      return false
    }
    return save({
      right: changeRight,
      ask: agreedAndComplete('开启存证后，系统会自动将未存证的证据进行存证，点击确定后立即保存生效，确定要开启吗？'),
      async call(settings) {
        await send(settings)
        return reChainEvidence(subjectCode).then(() => true, () => false)
      },
      // Where the line was cut after the save, the older votes are still to come.
      creates: async () => (await askServer()).data?.twcSwitch === true,
      changed(isKept) {
        if (isKept) void toast('存证已开启', { icon: 'success' })
        else void toast('配置保存成功，重新存证失败，请前往存证记录页面重新存证', { duration: 3000 })
      },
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

import { computed, ref } from 'vue'
import { getPollSubjectConfig, reChainEvidence, saveOnlineConfig } from '@/common/api/pollSettings'
import { listOpenQuestionnaires } from '@/common/api/questionnaires'
import { canGoOn } from '@/common/utils/canGoOn'
import { personalToast } from '@/common/utils/session'
import { useEvidenceUnits } from '@/features/onlineSettings/useEvidenceUnits'
import { createAttempts } from '@/mixins/saving/attempts'
import { agrees } from '@/mixins/saving/useLookUp'
import { useRecord } from '@/mixins/loading/useRecord'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { onReturn, withBusy } from '@/runtime'
import { changeRight } from './changeRight'
import { type OnlineSettings, readSettings, settingsToSave, whatIsMissing } from './onlineForm'
import { topicButtons } from './topicButtons'

const codeOf = ({ code }: { code: string }) => code

/** Loads, edits and saves the settings for online votes. All settings are saved together. */
export function useOnlineSettings(subjectCode: string) {
  topicButtons.put(undefined)
  const askServer = async () => (await getPollSubjectConfig({ subjectCode, type: 1 })).data ?? {}
  /**
   * Notes the attempts to switch on the evidence. If a response got lost, but the settings load with the switch on, the attempt has
   * succeeded, and the page still has to create the evidence for older votes.
   */
  let starts = createAttempts<OnlineSettings>()
  const questionnaires = useRecord(() => listOpenQuestionnaires())
  const { form, state, load, save, isChanged, saved } = useRecordForm({
    blank: () => readSettings({}),
    async load() {
      const settings = readSettings(await askServer())
      return { data: settings, show: () => void (settings.twcSwitch && starts.pending().length && keepOlderVotes()) }
    },
    mergeRules: {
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

  const { units } = useEvidenceUnits(1)
  /** Returns the chosen unit for the evidence. Until a unit is chosen, the first unit counts. */
  const unitOf = (settings: OnlineSettings) => settings.chainChannel || units.value[0]?.value || ''
  const chainChannel = computed({ get: () => unitOf(form), set: (unit) => (form.chainChannel = unit) })

  /** New position of the evidence switch during its save. The form keeps the old value until the save succeeds. */
  const turned = ref<boolean>()
  const twcSwitch = computed(() => turned.value ?? form.twcSwitch)

  const whole = (settings: OnlineSettings): OnlineSettings => ({
    ...settings,
    twcSwitch: turned.value ?? settings.twcSwitch,
    chainChannel: unitOf(settings),
  })
  const toSend = (settings: OnlineSettings) => settingsToSave(whole(settings), subjectCode)

  const saving = {
    right: changeRight,
    check: (settings: OnlineSettings) => whatIsMissing(whole(settings)),
    call: (settings: OnlineSettings) => saveOnlineConfig(toSend(settings)),
  }

  const handleSaveSetting = () => save({ ...saving, done: '保存成功' })

  const stopEvidence = () => save({ ...saving, ask: { title: '操作确认', content: '确定要关闭存证吗？' }, done: '保存成功' })

  /** Creates the evidence for older votes, after the settings have been saved. If this fails, the saved settings stay. */
  async function keepOlderVotes() {
    starts = createAttempts()
    const say = personalToast()
    const isKept = await withBusy('', () => reChainEvidence(subjectCode)).then(
      () => true,
      () => false,
    )
    if (isKept) void say('存证已开启', { icon: 'success' })
    else void say('配置保存成功，重新存证失败，请前往存证记录页面重新存证', { duration: 3000 })
  }

  async function startEvidence(): Promise<boolean> {
    if (!canGoOn(!chainChannel.value && '请选择存证单位')) return false
    return save({
      ...saving,
      ask: { title: '操作确认', content: '开启存证后，系统会自动将未存证的证据进行存证，点击确定后立即保存生效，确定要开启吗？' },
      attempts: starts,
      // After a lost response: if the server has the settings, only the evidence for older votes is missing.
      findOutcome: async (settings) => agrees(settingsToSave(readSettings(await askServer()), subjectCode), toSend(settings)),
      changed: () => void keepOlderVotes(),
    })
  }

  /** Saves all settings together with the switch. If the save doesn't succeed, the switch returns to its old position. */
  async function handleChangeTwcSwitchConfirm(isOn: boolean) {
    turned.value = isOn
    if (await (isOn ? startEvidence() : stopEvidence())) {
      form.twcSwitch = isOn
      saved({ twcSwitch: isOn })
    }
    turned.value = undefined
  }

  return { form, state, load, isChanged, questionnaires, units, chainChannel, twcSwitch, handleSaveSetting, handleChangeTwcSwitchConfirm }
}

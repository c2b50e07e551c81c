import { type ShallowRef, ref, shallowRef } from 'vue'
import type { ReportApply } from '@/common/api/reportApplies'
import { getReportConfig, listReportedMeetings, listReportedMembers, setReportConfig } from '@/common/api/projectReports'
import type { ReplyEnvelope } from '@/common/utils/request'
import { unlessRefused } from '@/mixins/loading/unlessRefused'
import { usePartData } from '@/mixins/loading/usePartData'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { readersAfter } from './readers'
import { newSettings, readSettings, type ReportSettings, settingRules, settingsToSend } from './reportSettings'

/** Loads the meetings or the members for the settings. `rows` is undefined until they have loaded. */
function useReported<Row>(fetchRows: () => Promise<ReplyEnvelope<Row[] | null>>) {
  const rows: ShallowRef<Row[] | undefined> = shallowRef()
  return { rows, ...usePartData(fetchRows, (loaded) => (rows.value = Array.isArray(loaded) ? loaded : []), { immediate: false }) }
}

/**
 * Loads, edits and saves the settings of a project's work report: its content and its readers. `loadOthers` loads further parts of the
 * page.
 */
export function useReportSettings(projectCode: string, loadOthers: () => void) {
  const meetings = useReported(() => listReportedMeetings({ projectCode }))
  const members = useReported(() => listReportedMembers({ projectCode }))
  /** Settings as they were last loaded or saved. */
  const stored = shallowRef(newSettings())
  const hasSettings = ref(false)

  /** Loads the stored settings. A new project has none. */
  async function fetchSettings() {
    const { data } = await getReportConfig({ projectCode })
    return data && readSettings(data)
  }

  const { form, state, load, save, merge } = useRecordForm<ReportSettings>({
    blank: newSettings,
    async load() {
      const settings = await fetchSettings()
      if (!settings) return { data: settings }
      return {
        data: settings,
        show() {
          hasSettings.value = true
          void meetings.load()
          void members.load()
          loadOthers()
          stored.value = { ...stored.value, ...settings }
        },
      }
    },
    mergeRules: settingRules,
  })

  const saving = {
    call: (settings: ReportSettings) => setReportConfig(settingsToSend(projectCode, settings, meetings.rows.value, members.rows.value)),
    changed: (_answer: unknown, settings: ReportSettings) => void (stored.value = settings),
  }
  const saveConfig = () => save({ ...saving, busy: '保存中...', done: '保存成功' })
  /** Saves the settings before another action, without a success message and without a reload. */
  const saveQuietly = () => save({ ...saving, busy: false, reload: false })

  /**
   * Stores the readers after a decision about some applications. The other settings stay as the server has them now, and the user's
   * edits stay unsaved. If the server refuses to show its settings, the last known settings are sent, as in a save of the page.
   */
  async function storeReaders(applies: ReportApply[], decision: number) {
    const now = { ...stored.value, ...(await unlessRefused(fetchSettings)) }
    const settings = { ...now, manualReportTo: readersAfter(now.manualReportTo, applies, decision) }
    if (settings.manualReportTo !== now.manualReportTo) await setReportConfig(settingsToSend(projectCode, settings))
    stored.value = settings
    // The form may hold a typed number that isn't stored yet: a refusal removes this number, too.
    form.manualReportTo = readersAfter(form.manualReportTo, applies, decision)
    merge(settings)
  }

  return { form, state, load, saveConfig, saveQuietly, storeReaders, stored, hasSettings, meetings, members }
}

import { type ShallowRef, ref, shallowRef } from 'vue'
import { getReportConfig, listReportedMeetings, listReportedMembers, setReportConfig } from '@/common/api/projectReports'
import type { ReplyEnvelope } from '@/common/utils/request'
import { usePartData } from '@/mixins/loading/usePartData'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { newSettings, readSettings, type ReportSettings, settingLists, settingsToSend } from './reportSettings'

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
  /** Stored list of the readers. */
  const reportTo = ref('')
  const hasSettings = ref(false)

  const { form, state, load, save } = useRecordForm<ReportSettings>({
    blank: newSettings,
    async load() {
      const { data } = await getReportConfig({ projectCode })
      // New projects have no settings yet.
      if (!data) return { data }
      const settings = readSettings(data)
      return {
        data: settings,
        show() {
          hasSettings.value = true
          void meetings.load()
          void members.load()
          loadOthers()
          reportTo.value = settings.manualReportTo!
        },
      }
    },
    lists: settingLists,
  })

  const saving = {
    call: (settings: ReportSettings) => setReportConfig(settingsToSend(projectCode, settings, meetings.rows.value, members.rows.value)),
    changed: (_answer: unknown, { manualReportTo }: ReportSettings) => void (reportTo.value = manualReportTo),
  }
  const saveConfig = () => save({ ...saving, busy: '保存中...', done: '保存成功' })
  /** Saves the settings before another action, without a success message and without a reload. */
  const saveQuietly = () => save({ ...saving, busy: false, reload: false })

  return { form, state, load, saveConfig, saveQuietly, reportTo, hasSettings, meetings, members }
}

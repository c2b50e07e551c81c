import { type ShallowRef, ref, shallowRef } from 'vue'
import { getReportConfig, listReportedMeetings, listReportedMembers, setReportConfig } from '@/common/api/projectReports'
import type { ReplyEnvelope } from '@/common/utils/request'
import { usePartData } from '@/mixins/loading/usePartData'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { newSettings, readSettings, type ReportSettings, settingLists, settingsToSend } from './reportSettings'

/** A list that the settings speak of. As long as it has not come, `rows` is undefined. */
function useReported<Row>(fetchRows: () => Promise<ReplyEnvelope<Row[] | null>>) {
  const rows: ShallowRef<Row[] | undefined> = shallowRef()
  return { rows, ...usePartData(fetchRows, (loaded) => (rows.value = Array.isArray(loaded) ? loaded : []), { immediate: false }) }
}

/** What the work report of a project shows, and to whom. `loadOthers`: what else the page shows is loaded along with it. */
export function useReportSettings(projectCode: string, loadOthers: () => void) {
  const meetings = useReported(() => listReportedMeetings({ projectCode }))
  const members = useReported(() => listReportedMembers({ projectCode }))
  /** The list of readers as it is stored. */
  const reportTo = ref('')
  const hasSettings = ref(false)

  const { form, state, load, save } = useRecordForm<ReportSettings>({
    blank: newSettings,
    async load() {
      const { data } = await getReportConfig({ projectCode })
      // A new project has no settings yet.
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
  /** For what goes on from here: without a word, and nothing loads again. */
  const saveQuietly = () => save({ ...saving, busy: false, reload: false })

  return { form, state, load, saveConfig, saveQuietly, reportTo, hasSettings, meetings, members }
}

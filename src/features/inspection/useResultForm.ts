import { computed, type MaybeRefOrGetter, reactive, toRaw } from 'vue'
import type { EvalDegreeLevel, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultButton, ResultIssue } from '@/common/api/evalResults'
import type { WatermarkPointInfo } from '@/common/photos/cameraSession'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { canGoOn } from '@/common/utils/canGoOn'
import type { PhotoMark } from '@/common/utils/imageTools'
import { type Change, useChange } from '@/mixins/useChange'
import { bodyOf, isBare, namedIssues, type ResultEntry } from './resultRules'

type Saving = Change<EvalLayerResult, unknown>

export interface ResultFormSettings {
  /** What the form begins with: `blankEntry` or `entryOf` a stored result. */
  entry: ResultEntry
  /** Read anew with each save and photo, as the place may be chosen in the form. */
  target: () => Pick<EvalLayerResult, 'assignCode' | 'assignDataCode' | 'pointCode'>
  /** A result is one of the project's buttons; otherwise it is a score, and whichever button is tapped saves it. */
  byButton: boolean
  /** Undefined: not known yet. */
  buttons: () => EvalResultButton[] | undefined
  /** The most points. */
  scoreLimit?: MaybeRefOrGetter<number | undefined>
  /** Undefined: results of this form name no issues. */
  issues?: () => EvalIssueNode[]
  /** Those of the stored result, whose names are known before the library has come. */
  storedIssues?: ResultIssue[]
  /** Given where the form asks how bad a finding is. */
  degrees?: EvalDegreeLevel[]
  /** Given where documents go with the result: their folder, inside that of the month. */
  filesPath?: string
  /** Undefined: no photo can be taken yet, and the page has said why. */
  watermark: () => WatermarkPointInfo | undefined
  /** What else speaks against saving, asked after the limits of photos and files. */
  fault?: () => string | false | undefined
  /** On photos that are added here. */
  photoMark?: PhotoMark
  /** False: photos stay on this phone until there is a network. */
  online?: () => boolean
  /** Given where a stored result is edited: hands what is sent to the page as the browser would load it anew. */
  noteSent?: (result: EvalLayerResult) => void
  /** Asked at each tap: how the result is saved, and what differs from "提交成功" and the way back a second later. */
  saving: () => Pick<Saving, 'call'> & Partial<Saving>
  /** Empty: a result may do without. */
  noVerdictText?: string
  /** Empty: there may be more, where they were stored before. */
  tooManyPhotosText?: string
}

export type ResultForm = ReturnType<typeof useResultForm>

/** The form in which inspectors record what they found; `result-form` draws it, `result-buttons` its footer. */
export function useResultForm(settings: ResultFormSettings) {
  const entry = reactive(settings.entry)
  const photos = useFormPhotos()
  const { change } = useChange()
  const { byButton, noVerdictText = '请先选择查验结果', tooManyPhotosText = '图片至多6张，请删减' } = settings

  /** Each saves at once; with none, or too many for the footer, there is one button for all. */
  const savingButtons = computed(() => {
    const buttons = settings.buttons() ?? []
    return buttons.length > 3 ? [] : buttons
  })

  const chosenIssues = computed(() => namedIssues(entry.issueIds, settings.issues?.() ?? [], settings.storedIssues))

  async function submit(button?: EvalResultButton): Promise<boolean> {
    if (byButton && button) entry.buttonValue = button.value
    const fault = (photos.uploading(entry.photos) && '请先等待图片处理完成')
      || (entry.photos.length > 6 && tooManyPhotosText)
      || (settings.filesPath && entry.files.length > 6 && '文件至多6份，请删减')
      || settings.fault?.()
      || (byButton && !entry.buttonValue && noVerdictText)
    if (!canGoOn(fault)) return false
    const { call, ...saving } = settings.saving()
    return change({
      send: bodyOf(toRaw(entry), settings.target(), Boolean(settings.degrees), Boolean(settings.filesPath)),
      ask: isBare(entry) ? { title: '提交确认', content: '您尚未提交图片/填写问题描述，是否确认提交？', closeOnClickOutside: true } : undefined,
      done: entry.handleCode ? '修改成功' : '提交成功',
      doneToast: { icon: 'none' },
      leave: true,
      leaveIn: 1000,
      onPhone: !(settings.online?.() ?? true),
      ...saving,
      call(result) {
        if (settings.online?.() ?? true) settings.noteSent?.(result)
        return call(result)
      },
    })
  }

  return { ...settings, entry, savingButtons, chosenIssues, submit }
}

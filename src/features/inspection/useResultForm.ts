import { computed, type MaybeRef, type MaybeRefOrGetter, reactive, type Ref, ref, toRaw, unref } from 'vue'
import type { EvalDegreeLevel, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultButton, ResultIssue } from '@/common/api/evalResults'
import type { WatermarkPointInfo } from '@/common/photos/cameraSession'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { canGoOn } from '@/common/utils/canGoOn'
import type { PhotoMark } from '@/common/utils/imageTools'
import type { Doubt } from '@/mixins/saving/attempts'
import { alike, copy } from '@/mixins/saving/copy'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { toast } from '@/runtime'
import { toldIssuesOf } from './loadVerdicts'
import { bodyOf, isBare, issuesOfItem, knownIssues, namedIssues, type ResultEntry, sentIssueIds } from './resultRules'
import { asUploaded } from './uploadedPhotos'

type Saving = Change<EvalLayerResult, unknown>

export interface ResultFormSettings {
  /** What the form begins with: `blankEntry` or `entryOf` a stored result. */
  entry: ResultEntry
  /** The stored result as the user first saw it, where the form begins with what was sent since. */
  seen?: ResultEntry
  /** Asked right before it is sent: the result that the server has there by now. */
  stored?: (sent: EvalLayerResult) => Promise<Partial<ResultEntry> | undefined>
  /** Whether a result that was stored already has joined this one, which the form says. */
  wasJoined?: Ref<boolean>
  /** Read anew with each save and photo, as the place may be chosen in the form. */
  target: () => Pick<EvalLayerResult, 'assignCode' | 'assignDataCode' | 'pointCode'>
  /** A result is one of the project's buttons; otherwise it is a score, and whichever button is tapped saves it. */
  byButton: boolean
  /** Undefined: not known yet. */
  buttons: () => EvalResultButton[] | undefined
  /** The most points. */
  scoreLimit?: MaybeRefOrGetter<number | undefined>
  /** Those to choose from. Undefined: results of this form name no issues. */
  issues?: () => EvalIssueNode[] | undefined
  /** Those of the stored result, whose names are known before the library has come. */
  storedIssues?: ResultIssue[]
  /** Given where the form asks how bad a finding is. */
  degrees?: MaybeRef<EvalDegreeLevel[] | undefined>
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

const addressOf = (file: { url: string }) => ({ url: asUploaded(file).url })

/** Said where a stored result joins what is being entered. */
export const joinedText = '查验图片/问题描述已补充,请注意查看!'

export type ResultForm = ReturnType<typeof useResultForm>

/** The form in which inspectors record what they found; `result-form` draws it, `result-buttons` its footer. */
export function useResultForm(settings: ResultFormSettings) {
  const entry = reactive(settings.entry)
  const photos = useFormPhotos()
  const { change } = useChange()
  const wasJoined = settings.wasJoined ?? ref(false)
  const own = createOwnWork<ResultEntry>(settings.seen ?? settings.entry, {
    lists: { content: 'lines', photos: ({ url }) => url, files: ({ url }) => url, issueIds: (id) => id },
    together: [['degreeCode', 'degreeCount']],
    known: {
      photos: addressOf,
      files: addressOf,
      point: ({ code }) => ({ code: code || settings.target().assignDataCode, fullName: '' }),
    },
  })
  // Text that was sent right before the browser loaded the page anew is this user's own, should the server show it.
  if (settings.seen) own.note({ isInDoubt: true }, settings.entry)
  const { byButton, noVerdictText = '请先选择查验结果', tooManyPhotosText = '图片至多6张，请删减' } = settings

  /** Each saves at once; with none, or too many for the footer, there is one button for all. */
  const savingButtons = computed(() => {
    const buttons = settings.buttons() ?? []
    return buttons.length > 3 ? [] : buttons
  })

  const isOnline = () => settings.online?.() ?? true
  const issueIds = computed(() => {
    const { assignCode, assignDataCode } = settings.target()
    return knownIssues(entry.issueIds, settings.issues && isOnline() ? issuesOfItem(toldIssuesOf(assignCode), assignDataCode) : undefined)
  })
  const chosenIssues = computed(() => namedIssues(issueIds.value, settings.issues?.(), settings.storedIssues))
  /** What goes out of it. */
  const entered = (): ResultEntry => ({
    ...toRaw(entry),
    issueIds: sentIssueIds(issueIds.value, settings.issues?.(), settings.storedIssues),
  })

  const body = () => bodyOf(entered(), settings.target(), Boolean(unref(settings.degrees)), Boolean(settings.filesPath))

  /** Takes in what the server has. What was entered since stays. */
  const take = (stored: Partial<ResultEntry>) => own.take(entry, stored)

  /** A colleague has recorded a result here: it joins this one, which will replace it. Answers whether there is something to look at. */
  function join({ handleCode = '', content = '', photos = [] }: Partial<ResultEntry>): boolean {
    const before = copy(entry)
    // Nobody here has seen anything of it, whatever was there before it.
    if (entry.handleCode) Object.assign(own.base, { content: '', photos: [] })
    own.take(entry, { handleCode, content, photos }, true)
    wasJoined.value = entry.content !== before.content || entry.photos.length > before.photos.length
    if (wasJoined.value) void toast(joinedText, { duration: 1500 })
    return wasJoined.value
  }

  async function renew(sent: EvalLayerResult, attempt: Doubt, button?: EvalResultButton): Promise<EvalLayerResult | false> {
    own.note(attempt, entry)
    const stored = await settings.stored!(sent)
    if (!stored) return sent
    if (stored.handleCode && !alike(stored.handleCode, entry.handleCode)) {
      if (join(stored)) return false
    } else {
      own.take(entry, stored, true)
      if (byButton && button) entry.buttonValue = button.value
    }
    return body()
  }

  const fault = () =>
    (photos.uploading(entry.photos) && '请先等待图片处理完成') ||
    (entry.photos.length > 6 && tooManyPhotosText) ||
    (settings.filesPath && entry.files.length > 6 && '文件至多6份，请删减') ||
    settings.fault?.() ||
    (byButton && !entry.buttonValue && noVerdictText)

  /** Whether the user has entered anything that isn't stored yet. */
  const isChanged = () => photos.uploading() || (Object.keys(entry) as (keyof ResultEntry)[]).some((field) => own.isTouched(entry, field))

  async function submit(button?: EvalResultButton): Promise<boolean> {
    if (byButton && button) entry.buttonValue = button.value
    if (!canGoOn(fault())) return false
    const { call, ...saving } = settings.saving()
    return change({
      send: body(),
      // Photos of a colleague may have come to it.
      check: fault,
      ask: isBare(entered())
        ? { title: '提交确认', content: '您尚未提交图片/填写问题描述，是否确认提交？', closeOnClickOutside: true }
        : undefined,
      done: entry.handleCode ? '修改成功' : '提交成功',
      doneToast: { icon: 'none' },
      leave: true,
      leaveIn: 1000,
      onPhone: !isOnline(),
      renew: settings.stored && isOnline() ? (sent, attempt) => renew(sent, attempt, button) : undefined,
      ...saving,
      call(result) {
        if (isOnline()) settings.noteSent?.(result)
        return call(result)
      },
    })
  }

  return { ...settings, entry, wasJoined, savingButtons, chosenIssues, body, take, isChanged, submit }
}

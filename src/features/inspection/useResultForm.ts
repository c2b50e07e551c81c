import { computed, type MaybeRef, type MaybeRefOrGetter, reactive, type Ref, ref, toRaw, unref } from 'vue'
import type { EvalDegreeLevel, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultButton, ResultIssue } from '@/common/api/evalResults'
import type { WatermarkPointInfo } from '@/common/photos/cameraSession'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { canGoOn } from '@/common/utils/canGoOn'
import { alike, copy, same } from '@/common/utils/copy'
import type { PhotoMark } from '@/common/utils/imageTools'
import type { Pending } from '@/mixins/saving/attempts'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { useBackQuestion } from '@/mixins/saving/useBackQuestion'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { ask, toast } from '@/runtime'
import { returnedIssuesOf } from './loadVerdicts'
import { bodyOf, isBare, issuesOfItem, knownIssues, namedIssues, type ResultEntry, sentIssueIds } from './resultRules'
import { afterSave, asUploaded } from './uploadedPhotos'

type Saving = Change<EvalLayerResult, unknown>

export interface ResultFormSettings {
  /** First entries of the form, such as `blankEntry` or `entryOf` a stored result. */
  entry: ResultEntry
  /** The stored result on which `entry` is based. Needed if `entry` already holds changes of this result. */
  seen?: ResultEntry
  /** Loads the server's present result right before the form is sent. */
  stored?: (sent: EvalLayerResult) => Promise<Partial<ResultEntry> | undefined>
  /** True: the form shows the notice that a stored result was merged into the entries. */
  wasJoined?: Ref<boolean>
  /** Returns project, check item and place. Called for each save and photo, because the user may choose the place in the form. */
  target: () => Pick<EvalLayerResult, 'assignCode' | 'assignDataCode' | 'pointCode'>
  /**
   * True: the inspector judges by one of the project's buttons. False: the inspector enters a score, and the buttons only save the
   * form.
   */
  byButton: boolean
  /** Buttons of the project. Undefined: not known yet. */
  buttons: () => EvalResultButton[] | undefined
  /** Highest possible score. */
  scoreLimit?: MaybeRefOrGetter<number | undefined>
  /** Issues to choose from. Without this function, the form offers no issues. */
  issues?: () => EvalIssueNode[] | undefined
  /** Issues of the stored result. Their names are known before the library is loaded. */
  storedIssues?: ResultIssue[]
  /** Degrees to choose from, if the form asks how severe a finding is. */
  degrees?: MaybeRef<EvalDegreeLevel[] | undefined>
  /**
   * Called only for a new result. Returns true if the server already has a result of this item at this place, with a degree: the save
   * will change that result, and can't remove its degree.
   */
  hasStoredDegree?: () => boolean
  /**
   * Folder of the documents. Uploads put it below a folder for the month: "date/202612/…". Without `filesPath` the form takes no
   * documents.
   */
  filesPath?: string
  /** Returns the texts that the camera prints on a photo. Undefined: no photo can be taken yet, and the page has told the user why. */
  watermark: () => WatermarkPointInfo | undefined
  /** Returns another reason not to save, checked after the limits of photos and files. */
  fault?: () => string | false | undefined
  /** Small icon that all photos of the form get in their corner as soon as the user adds or removes one. */
  photoMark?: PhotoMark
  /** Returns false if the form saves to this phone: new photos are kept there, too, and uploaded later. */
  online?: () => boolean
  /**
   * Stores the sent entries with the edited result, so that the form opens with them if the browser reloads the page. Not needed on
   * pages that lose the edited result in a reload.
   */
  noteSent?: (result: EvalLayerResult) => void
  /**
   * Returns `call`, which saves the result, and options of the change. Runs at each tap. By default the app asks before it sends a bare
   * result (`isBare`), says "提交成功", or "修改成功" for a stored result, and closes the page after a second.
   */
  saving: () => Pick<Saving, 'call'> & Partial<Saving>
  /** Toast if the user has chosen no button; by default "请先选择查验结果". With '' the user needn't choose a button. */
  noVerdictText?: string
  /**
   * Toast if there are more than 6 photos; by default "图片至多6张，请删减". With '' the form can be saved with more, because a stored
   * result may have brought some.
   */
  tooManyPhotosText?: string
}

const addressOf = (file: { url: string }) => ({ url: asUploaded(file).url })

/** Toast after a stored result was merged into the entries of a form. */
export const joinedText = '查验图片/问题描述已补充,请注意查看!'

const bareQuestion = { title: '提交确认', content: '您尚未提交图片/填写问题描述，是否确认提交？', closeOnClickOutside: true }

export type ResultForm = ReturnType<typeof useResultForm>

/** Holds the form in which inspectors record a result. `result-form` draws the form, `result-buttons` its footer. */
export function useResultForm(settings: ResultFormSettings) {
  const entry = reactive(settings.entry)
  const photos = useFormPhotos()
  const { change } = useChange()
  const wasJoined = settings.wasJoined ?? ref(false)
  const own = createOwnWork<ResultEntry>(settings.seen ?? settings.entry, {
    mergeRules: { content: 'lines', photos: ({ url }) => url, files: ({ url }) => url, issueIds: (id) => id },
    together: [['degreeCode', 'degreeCount']],
    storedParts: {
      photos: addressOf,
      files: addressOf,
      point: ({ code }) => ({ code: code || settings.target().assignDataCode, fullName: '' }),
    },
  })
  const entryAtFirst = copy(toRaw(entry))
  // Entries that were sent right before the browser reloaded the page count as the user's own when the server shows them.
  if (settings.seen) own.note({ isPending: true }, settings.entry)
  const { byButton, noVerdictText = '请先选择查验结果', tooManyPhotosText = '图片至多6张，请删减' } = settings

  /**
   * Buttons that each save the form at once. Empty: the project has no buttons, or more than three, for which the footer has no room.
   * The footer then has "提交" instead.
   */
  const savingButtons = computed(() => {
    const buttons = settings.buttons() ?? []
    return buttons.length > 3 ? [] : buttons
  })

  const isOnline = () => settings.online?.() ?? true
  const issueIds = computed(() => {
    const { assignCode, assignDataCode } = settings.target()
    return knownIssues(
      entry.issueIds,
      settings.issues && isOnline() ? issuesOfItem(returnedIssuesOf(assignCode), assignDataCode) : undefined,
    )
  })
  const chosenIssues = computed(() => namedIssues(issueIds.value, settings.issues?.(), settings.storedIssues))
  /** Returns the entries to send. The form has the issue ids as texts: they are converted to the ids that the server uses. */
  const entered = (): ResultEntry => ({
    ...toRaw(entry),
    issueIds: sentIssueIds(issueIds.value, settings.issues?.(), settings.storedIssues),
  })

  const body = () => bodyOf(entered(), settings.target(), Boolean(unref(settings.degrees)), Boolean(settings.filesPath))

  /** Merges the server's result into the form. The user's edits stay. */
  const take = (stored: Partial<ResultEntry>) => own.take(entry, stored)

  /**
   * Merges a colleague's result into the form, because the save will replace this result. Returns whether the text has changed or
   * photos were added, so that the user should look at the form.
   */
  function join({ handleCode = '', content = '', photos = [] }: Partial<ResultEntry>): boolean {
    const before = copy(entry)
    // The text and photos of the earlier result are no base for this merge: the colleague would seem to have deleted them.
    if (entry.handleCode) Object.assign(own.base, { content: '', photos: [] })
    own.take(entry, { handleCode, content, photos }, true)
    wasJoined.value = entry.content !== before.content || entry.photos.length > before.photos.length
    if (wasJoined.value) void toast(joinedText, { duration: 1500 })
    return wasJoined.value
  }

  async function renew(sent: EvalLayerResult, attempt: Pending, button?: EvalResultButton): Promise<EvalLayerResult | false> {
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

  /** Tells whether the server has a degree for the result. The server keeps this degree if the form sends none. */
  const hasStoredDegree = () => Boolean(entry.handleCode ? own.base.degreeCode : settings.hasStoredDegree?.())

  const fault = () =>
    (photos.uploading(entry.photos) && '请先等待图片处理完成') ||
    (entry.photos.length > 6 && tooManyPhotosText) ||
    (settings.filesPath && entry.files.length > 6 && '文件至多6份，请删减') ||
    settings.fault?.() ||
    (byButton && !entry.buttonValue && noVerdictText)

  const changedFields = () => (Object.keys(entry) as (keyof ResultEntry)[]).filter((field) => own.isTouched(entry, field))
  /** Tells whether the user has entered anything that the server doesn't have yet. */
  const isChanged = () => photos.uploading() || changedFields().length > 0
  // Asks only about changes since the form was opened: earlier changes of a result that waits on this phone are already stored.
  useBackQuestion(() => changedFields().some((field) => !same(entry[field], entryAtFirst[field])))

  async function submit(button?: EvalResultButton): Promise<boolean> {
    const { buttonValue } = entry
    if (byButton && button) entry.buttonValue = button.value
    /** Takes back the verdict if the tap sends nothing. Otherwise the app would ask about unsaved entries when the user goes back. */
    function goesOn(isAgreed: boolean) {
      if (!isAgreed) entry.buttonValue = buttonValue
      return isAgreed
    }
    if (!goesOn(canGoOn(fault()))) return false
    const { call, ...saving } = settings.saving()
    return change({
      send: body(),
      // The change checks again after `renew`: a colleague's photos may exceed the limit.
      check: fault,
      ask: isBare(entered()) ? async () => goesOn((await ask(bareQuestion)) === 'confirm') : undefined,
      done: entry.handleCode ? '修改成功' : '提交成功',
      doneToast: { icon: 'none' },
      leave: true,
      leaveIn: 1000,
      onPhone: !isOnline(),
      renew: settings.stored && isOnline() ? (sent, attempt) => renew(sent, attempt, button) : undefined,
      ...saving,
      async call(result) {
        if (isOnline()) settings.noteSent?.(result)
        try {
          return await call(result)
        } finally {
          // The save may have uploaded photos. If its response got lost, the form recognises its own result on the server by the new
          // addresses of the photos.
          entry.photos = afterSave(entry.photos)
        }
      },
    })
  }

  return { ...settings, entry, wasJoined, savingButtons, chosenIssues, body, take, hasStoredDegree, isChanged, submit }
}

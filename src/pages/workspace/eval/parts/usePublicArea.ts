import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { createPublicAreaItem, listPublicAreaItems } from '@/common/api/evalItems'
import { type BasicAddress, createPublicAreaPoint, getBasicAddressTree } from '@/common/api/evalPlaces'
import { listEvalButtons } from '@/common/api/evalProjects'
import { type EvalResultButton, getPointItemResult } from '@/common/api/evalResults'
import { canGoOn } from '@/common/utils/canGoOn'
import { alike } from '@/common/utils/copy'
import { silentRequestConfig } from '@/common/utils/request'
import { isRefusedLook } from '@/common/utils/requestFailures'
import { aboveTyped, addStored, blankEntry, storedEntry, storedMark } from '@/features/inspection/resultRules'
import { saveReplacingResult } from '@/features/inspection/resultSaver'
import { uploadPhotos } from '@/features/inspection/uploadedPhotos'
import { joinedText, useResultForm } from '@/features/inspection/useResultForm'
import { createReopenedForm } from '@/mixins/saving/createReopenedForm'
import { mergeLines } from '@/mixins/saving/mergeLines'
import { useBackQuestion } from '@/mixins/saving/useBackQuestion'
import { useChange } from '@/mixins/saving/useChange'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { useRecord } from '@/mixins/loading/useRecord'
import { pageQuery, toast, useBusy } from '@/runtime'
import { useBrought } from './storedMerge'

/** Form for the check of a public place. The user names the place by the nearest unit and a few words. */
export function usePublicArea() {
  const { assignCode = '', communityId = '', editMode, ...stored } = pageQuery()
  const isEdit = editMode === 'true'

  const items = shallowRef<{ code: string; name: string }[]>([])
  const buttons = shallowRef<EvalResultButton[]>([])
  const units = shallowRef<BasicAddress[]>([])
  const itemCode = ref(stored.assignDataCode ?? '')
  const itemName = computed(() => items.value.find(({ code }) => alike(code, itemCode.value))?.name ?? '')

  const place = reactive({ unitId: '', address: '', suffix: '' })
  /** Codes that the server has returned for the places named here, by `placeKey`. */
  const named = reactive(new Map<string, string>())
  const placeKey = () => `${place.unitId}/${place.suffix}`
  const pointCode = computed(() => (isEdit ? stored.pointCode! : named.get(placeKey())))

  function takePlaceName(name = '') {
    const parts = name.split('/')
    place.suffix = parts.pop()!
    place.address = parts.join('/')
  }

  const askForStored = () => getPointItemResult({ assignCode, pointCode: pointCode.value!, assignDataCode: itemCode.value })

  const { state, load } = useRecord(
    async () => {
      const [known, offered, addresses, result] = await Promise.all([
        listEvalButtons(assignCode),
        listPublicAreaItems(assignCode),
        isEdit ? undefined : getBasicAddressTree(communityId),
        isEdit ? askForStored() : undefined,
      ])
      return { data: { buttons: known.data ?? [], items: offered.data ?? [], units: addresses?.data ?? [], result: result?.data } }
    },
    {
      take(loaded) {
        if (!loaded) return
        buttons.value = loaded.buttons
        items.value = loaded.items
        units.value = loaded.units
        form.take(loaded.result ? storedEntry(loaded.result) : { buttonValue: isEdit ? 0 : (loaded.buttons[0]?.value ?? 0) })
        if (loaded.result?.pointName) takePlaceName(loaded.result.pointName)
      },
    },
  )

  // --- The result that is already stored

  const busy = useBusy()
  /** Results that this form has already merged or has sent itself, each as a text made by `markOf`. */
  const known = new Set<string>()
  const markOf = (content?: string | null, photos?: { url: string }[] | null) =>
    JSON.stringify([pointCode.value, itemCode.value, content ?? '', (photos ?? []).map(({ url }) => url)])

  /** Place and item of the merged result, and the entries of `known` to remove when the user changes the place or the item. */
  let joined = { at: '', marks: [] as string[] }

  /** Places and items for which the server refuses to return the stored result. The next tap saves without a merge. */
  const refused = new Set<string>()

  /**
   * Merges the stored result into the form, in place of a result merged earlier, and shows a toast. Returns false if nothing was
   * merged or removed.
   */
  async function addWhatIsStored(): Promise<boolean> {
    const at = markOf()
    if (refused.has(at)) return false
    const { data: result } = await askForStored().catch((failure) => {
      if (isRefusedLook(failure)) refused.add(at)
      throw failure
    })
    const mark = markOf(result?.content, result?.imageLst)
    if (!result || known.has(mark)) return false
    known.add(mark)
    const before = knownText(at, result.content ?? '')
    const hadOther = takeBack()
    const { content, photos, buttonValue } = form.entry
    const join = before === undefined ? aboveTyped : (text: string, typed: string) => mergeLines(typed, before, text)
    if (!addStored(form.entry, result, join) && !hadOther) return false
    form.entry.buttonValue = storedEntry(result).buttonValue
    brought.value = {
      text: before === undefined ? [0, form.entry.content.length - content.length] : undefined,
      photos: form.entry.photos.slice(photos.length).map(({ url }) => url),
      files: [],
      issueIds: [],
      values: { buttonValue: form.entry.buttonValue },
      earlier: { buttonValue },
    }
    joined = { at, marks: [mark] }
    if (result.pointName) {
      const code = pointCode.value!
      takePlaceName(result.pointName)
      named.set(placeKey(), code)
    }
    form.wasJoined.value = true
    void toast(joinedText, { duration: 1500 })
    return true
  }

  async function chooseItem(code: string) {
    itemCode.value = code
    if (!pointCode.value) return
    const overlay = busy()
    // A lost response doesn't matter here: the stored result is requested again before the save.
    await addWhatIsStored()
      .catch(() => undefined)
      .finally(overlay.end)
  }

  /**
   * Requests the code of the named place, unless the code is known. The server creates the place if necessary. Returns false if a
   * stored result was merged: the user sees the merged result first, and the next tap saves it.
   */
  async function preparePlace(): Promise<boolean> {
    const overlay = busy()
    try {
      if (!pointCode.value)
        named.set(placeKey(), (await createPublicAreaPoint({ assignCode, communityId, unitId: place.unitId, suffix: place.suffix })).data)
      return !(await addWhatIsStored())
    } finally {
      overlay.end()
    }
  }

  // --- The form

  const form = useResultForm({
    entry: blankEntry(),
    stored: isEdit
      ? async () => {
          const { data } = await askForStored()
          return data ? storedEntry(data) : undefined
        }
      : undefined,
    target: () => ({ assignCode, assignDataCode: itemCode.value, pointCode: pointCode.value ?? null }),
    byButton: true,
    buttons: () => buttons.value,
    photoMark: storedMark,
    watermark() {
      const isKnown = canGoOn((!itemCode.value && '请先选择检查项') || (!place.suffix && '请先选择检查点'))
      return isKnown ? { pointName: `${place.address}/${place.suffix}`, itemName: itemName.value } : undefined
    },
    fault: () =>
      !isEdit &&
      ((!itemCode.value && '请先选择检查项') ||
        (!place.unitId && '请先选择检查点位置') ||
        (!place.suffix && '请先输入检查点描述') ||
        (!form.entry.buttonValue && '请选择查验结果') ||
        (!form.entry.photos.length && '请上传查验图片')),
    noVerdictText: '',
    tooManyPhotosText: '',
    saving: () => ({
      ask: isEdit ? undefined : preparePlace,
      async call({ images: photos = [], ...body }) {
        const marked = photos.map((photo) => ({
          ...photo,
          leftTopIcon: form.entry.photos.find(({ url }) => url === photo.url)?.leftTopIcon,
        }))
        // Uploads the photos first: the form will recognise its own result on the server by the photos' new addresses.
        const images = await uploadPhotos(marked, assignCode)
        const mark = markOf(body.content, images)
        known.add(mark)
        joined.marks.push(mark)
        noteSent(markOf(), body.content)
        return saveReplacingResult({ ...body, pointCode: pointCode.value!, images })
      },
      done: '提交成功',
      doneToast: undefined,
      leaveIn: 1500,
    }),
  })

  useBackQuestion(() => !isEdit && Boolean(itemCode.value || place.unitId))

  const { brought, takeBack, knownText, noteSent, leave } = useBrought(form.entry)
  // Removes the merged result when the user changes the place or the item. If the user returns to the place and item of the result,
  // the result can be merged again.
  watch(
    () => markOf(),
    (at) => {
      if (at === joined.at || !leave(joined.at)) return
      joined.marks.forEach((mark) => known.delete(mark))
      form.wasJoined.value = false
    },
  )

  const reopenedForm = createReopenedForm<Parameters<typeof createPublicAreaItem>[0], { code: string; name: string }>(useChange().change)
  /** Call when the dialog for a new item opens. Returns the function that creates the item. */
  function createItem() {
    const listItems = async () => (await listPublicAreaItems(assignCode, silentRequestConfig)).data ?? []
    const wasCreated = useLookUp(
      listItems,
      ({ code }) => code,
      ({ name }, sent: { title: string }) => name === sent.title,
    )
    reopenedForm.begin({ findOutcome: wasCreated }, items.value)
    return (title: string) =>
      reopenedForm.send({
        send: { assignCode, title },
        call: createPublicAreaItem,
        done: '添加成功',
        reload: load,
      })
  }

  return { isEdit, state, load, items, itemCode, itemName, chooseItem, createItem, units, place, buttons, form }
}

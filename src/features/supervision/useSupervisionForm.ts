import { computed, onScopeDispose, shallowRef } from 'vue'
import { type DimensionFormData, type FormLogicRule, listSupervisionFormLogic, type SupervisionFormTicket } from '@/common/api/supervision'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { copy, same } from '@/common/utils/copy'
import { repeatIfLost } from '@/common/utils/requestFailures'
import { onNetworkChange } from '@/device/network'
import type { Pending } from '@/mixins/saving/attempts'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { useRecord } from '@/mixins/loading/useRecord'
import { useReads } from '@/runtime'
import { normalizeTicketDimensions, type ReadStored } from './formFields'
import {
  createFormLogic,
  isLogicVisible,
  isSameVisibility,
  type LogicItemMeta,
  type LogicVisibility,
  warnOfUnknownCodes,
} from './formLogic'
import type { FormDimension, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { buildFormItemDataList, type FilledForm, missingValue, needsRectify, untouchedFindings, withNewFindings } from './formValues'
import { createHeldAnswers, valuesOf } from './heldAnswers'
import { getRelateStandardList } from './standards'
import { flatten, listOf, textOf } from './storedText'
import { type FolderOf, useFormAttachments } from './useFormAttachments'
import { useFormEntries } from './useFormEntries'
import { tellSaved } from './useFreshAnswers'

interface FormSettings {
  profile: FormProfile
  /** Loads the form. Leave this out if a code is missing: the form then stays empty. */
  fetchTicket?: () => Promise<{ data?: SupervisionFormTicket | null }>
  /** Returns the code of the form, for a form that doesn't contain its code. */
  formCode: () => string
  folderOf: FolderOf
  /** Returns stored values that don't come with the form. */
  readStored?: ReadStored
  /** Code of the only dimension to fill in. Ignored if the form lacks this dimension. */
  onlyDimension?: string
}

export type SupervisionForm = ReturnType<typeof useSupervisionForm>

/**
 * Manages a supervision form while the user fills it in: visible fields, values, and the data to send. `supervision-field` draws the
 * fields.
 */
export function useSupervisionForm({ profile, fetchTicket, formCode, folderOf, readStored, onlyDimension }: FormSettings) {
  const dimensions = shallowRef<FormDimension[]>([])
  const rules = shallowRef<FormLogicRule[]>([])
  const entries = useFormEntries(profile)
  const attachments = useFormAttachments(entries, profile, folderOf)
  const photos = useFormPhotos()
  const held = createHeldAnswers(profile)
  const { values, switches } = entries

  const read = useReads()
  /** Loads the display rules, with up to three tries: without the rules, the form would ask for fields that should be hidden. */
  const fetchRules = (code: string) => repeatIfLost(() => read(() => listSupervisionFormLogic(code)), 3)
  /** Code of the form whose display rules are still missing; empty once the rules have loaded. */
  let withoutRules = ''
  const loadRules = useQuietLoad(fetchRules, (sent) => {
    withoutRules = ''
    rules.value = listOf(sent)
    warnOfUnknownCodes(rules.value)
  })
  onScopeDispose(onNetworkChange(({ isConnected }) => void (isConnected && withoutRules && loadRules(withoutRules))))

  const { record: ticket, state, load } = useRecord(async () => fetchTicket!(), { immediate: Boolean(fetchTicket), take: begin })

  /** Returns the code under which the form is sent. */
  const codeOf = (sent = ticket.value) => sent?.code || formCode()

  function dimensionsIn(sent: SupervisionFormTicket | undefined): FormDimension[] {
    const all = normalizeTicketDimensions(sent, profile, readStored)
    const only = all.filter(({ dimensionCode }) => dimensionCode === onlyDimension)
    return only.length ? only : all
  }

  function begin(sent: SupervisionFormTicket | undefined) {
    rules.value = []
    dimensions.value = dimensionsIn(sent)
    entries.fill(dimensions.value)
    held.begin(dimensions.value)
    withoutRules = textOf(codeOf(sent)).trim()
    if (withoutRules) void loadRules(withoutRules)
  }

  // --- Visible fields

  const logic = computed(() => {
    const itemMetaMap: Record<string, LogicItemMeta> = {}
    for (const { fields } of dimensions.value) for (const { id, meta } of fields) itemMetaMap[id] = meta
    return createFormLogic({
      logicList: rules.value,
      dimensionCodes: dimensions.value.map(({ dimensionCode }) => dimensionCode),
      itemMetaMap,
    })
  })

  /**
   * Visible dimensions and items. The object stays the same until a field appears or disappears, so that pages aren't drawn again for
   * each typed character.
   */
  const visibility = computed<LogicVisibility>((before) => {
    const now = logic.value(values)
    return before && isSameVisibility(before, now) ? before : now
  })

  /** Returns the visible dimensions with their visible fields. */
  const shownOf = ({ visibleDimensionMap, visibleItemMap }: LogicVisibility) =>
    dimensions.value
      .filter(({ dimensionCode }) => isLogicVisible(visibleDimensionMap, dimensionCode))
      .map((dimension) => ({ ...dimension, fields: dimension.fields.filter(({ id }) => isLogicVisible(visibleItemMap, id)) }))
  const visibleDimensions = computed(() => shownOf(visibility.value))

  const needsRectification = (field: SupervisionFormField) => needsRectify(field, { values, switches }, profile)
  const relatedStandards = ({ dimensionCode }: SupervisionFormField) =>
    getRelateStandardList(ticket.value?.relateStandardList, dimensionCode)

  // --- Data to send

  const isUploading = ({ fields }: FormDimension, form: Pick<FilledForm, 'values'> = entries) =>
    photos.uploading(fields.map(({ id }) => form.values[id]))

  /** Returns the reason why a form, or some of its dimensions, can't be sent: an upload is running, or a required value is missing. */
  function faultIn(form: FilledForm, codes?: string[]): string | undefined {
    const shown = shownOf(form.visibility).filter(({ dimensionCode }) => !codes || codes.includes(dimensionCode))
    return shown.some((dimension) => isUploading(dimension, form))
      ? profile.uploadingText
      : missingValue(flatten(shown.map(({ fields }) => fields)), form.values, profile)
  }

  /** Returns the names of the `untouchedFindings` in the whole form, or in some of its dimensions. */
  function findingsTakenBack(form: FilledForm, codes?: string[]): string[] {
    const toSend = dimensions.value.filter(({ dimensionCode }) => !codes || codes.includes(dimensionCode))
    const fields = flatten(toSend.map((dimension) => dimension.fields))
    return untouchedFindings(fields, form, held.wasSent).map((field) => profile.missingName(field))
  }

  const now = (): FilledForm => ({ values, switches, visibility: visibility.value })

  /** Returns a copy of the present contents of the form, to send. */
  function filled(): FilledForm {
    entries.settleNumbers()
    return copy(now())
  }

  /** Tells whether the user has entered nothing since the form was sent. */
  const isStill = (sent: FilledForm) => same([values, switches], [sent.values, sent.switches])

  /** Tells whether there are changes that haven't been sent, in one dimension or in the whole form. */
  const isChanged = (code?: string) =>
    dimensions.value.some((dimension) => (code ?? dimension.dimensionCode) === dimension.dimensionCode && held.differs(dimension, now()))

  /**
   * Merges the edits of colleagues into the form and into the data to send; the edits of this user stay. Nothing is merged if the form
   * on the server has other fields by now, or if this page has already sent data that the server may not return (`tellsSent`).
   */
  async function renew(sent: FilledForm, attempt: Pending): Promise<FilledForm> {
    const loadFresh = async () => {
      if (held.wasSent() && !profile.tellsSent) return undefined
      const fresh = dimensionsIn((await fetchTicket!()).data ?? undefined)
      const loaded = valuesOf(fresh)
      if (!same(Object.keys(loaded), Object.keys(valuesOf(dimensions.value)))) return undefined
      dimensions.value = withNewFindings(fresh, dimensions.value)
      return loaded
    }
    await held.renew(loadFresh, values, sent.values, attempt)
    return { ...sent, visibility: logic.value(sent.values) }
  }

  /** Notes that the server has stored the form, or some of its dimensions, and tells other pages. */
  function noteSent(sent: FilledForm, some = dimensions.value): void {
    some.forEach((dimension) => held.noteSent(dimension, sent))
    tellSaved()
  }

  async function formDataOf({ dimensionCode, fields }: FormDimension, form: FilledForm): Promise<DimensionFormData> {
    const isShown = ({ id }: SupervisionFormField) => isLogicVisible(form.visibility.visibleItemMap, id)
    const uploaded = await attachments.withPhotosUploaded(fields.filter(isShown), form.values)
    return { dimensionCode, formItemDataList: buildFormItemDataList(fields, { ...form, values: uploaded }, profile) }
  }

  /**
   * Returns the data of all dimensions. Hidden fields are sent empty. Dimensions without data are left out, unless the profile sends
   * empty fields.
   */
  async function wholeFormData(form: FilledForm): Promise<DimensionFormData[]> {
    const data: DimensionFormData[] = []
    for (const dimension of dimensions.value) data.push(await formDataOf(dimension, form))
    return data.filter(({ formItemDataList }) => profile.sendsEmpty || formItemDataList.length)
  }

  return {
    ...entries,
    ...attachments,
    profile,
    ticket,
    state,
    load,
    codeOf,
    dimensions,
    visibility,
    visibleDimensions,
    needsRectification,
    relatedStandards,
    isUploading,
    faultIn,
    findingsTakenBack,
    filled,
    isStill,
    isChanged,
    renew,
    noteSent,
    formDataOf,
    wholeFormData,
  }
}

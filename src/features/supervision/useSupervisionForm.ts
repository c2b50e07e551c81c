import { computed, onScopeDispose, shallowRef } from 'vue'
import { type DimensionFormData, type FormLogicRule, listSupervisionFormLogic, type SupervisionFormTicket } from '@/common/api/supervision'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { outcomeOf } from '@/common/utils/requestFailures'
import { onNetworkChange } from '@/device/network'
import { copy, same } from '@/mixins/saving/copy'
import type { Doubt } from '@/mixins/saving/attempts'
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

export interface FormSettings {
  profile: FormProfile
  /** Asks for the form; left out while a code is missing: the form then stays empty. */
  fetchTicket?: () => Promise<{ data?: SupervisionFormTicket | null }>
  /** The form's code, unless it brings one itself. */
  formCode: () => string
  folderOf: FolderOf
  /** Where stored values don't come with the form. */
  readStored?: ReadStored
  /** Only this dimension is filled in, if the form has it. */
  onlyDimension?: string
}

export type SupervisionForm = ReturnType<typeof useSupervisionForm>

/** A supervision form while it is filled in: what is shown of it, what it holds, and what is sent. `supervision-field` draws its fields. */
export function useSupervisionForm({ profile, fetchTicket, formCode, folderOf, readStored, onlyDimension }: FormSettings) {
  const dimensions = shallowRef<FormDimension[]>([])
  const rules = shallowRef<FormLogicRule[]>([])
  const entries = useFormEntries(profile)
  const attachments = useFormAttachments(entries, profile, folderOf)
  const photos = useFormPhotos()
  const held = createHeldAnswers(profile)
  const { values, switches } = entries

  const read = useReads()
  /** Without them, what they hide would be asked for: they are worth three tries. */
  const fetchRules = (code: string, tries = 3): ReturnType<typeof listSupervisionFormLogic> =>
    read(() => listSupervisionFormLogic(code)).catch((failure) => {
      if (tries > 1 && outcomeOf(failure) === 'unknown') return fetchRules(code, tries - 1)
      throw failure
    })
  /** The code of the form as long as its rules haven't come. */
  let withoutRules = ''
  const loadRules = useQuietLoad(fetchRules, (sent) => {
    withoutRules = ''
    rules.value = listOf(sent)
    warnOfUnknownCodes(rules.value)
  })
  onScopeDispose(onNetworkChange(({ isConnected }) => void (isConnected && withoutRules && loadRules(withoutRules))))

  const { record: ticket, state, load } = useRecord(async () => fetchTicket!(), { immediate: Boolean(fetchTicket), take: begin })

  /** The code under which the form is sent. */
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

  // --- What is shown

  const logic = computed(() => {
    const itemMetaMap: Record<string, LogicItemMeta> = {}
    for (const { fields } of dimensions.value) for (const { id, meta } of fields) itemMetaMap[id] = meta
    return createFormLogic({
      logicList: rules.value,
      dimensionCodes: dimensions.value.map(({ dimensionCode }) => dimensionCode),
      itemMetaMap,
    })
  })

  /** The same one as long as nothing comes or goes: pages aren't drawn again for each character. */
  const visibility = computed<LogicVisibility>((before) => {
    const now = logic.value(values)
    return before && isSameVisibility(before, now) ? before : now
  })

  /** Each with the fields that are shown of it. */
  const shownOf = ({ visibleDimensionMap, visibleItemMap }: LogicVisibility) =>
    dimensions.value
      .filter(({ dimensionCode }) => isLogicVisible(visibleDimensionMap, dimensionCode))
      .map((dimension) => ({ ...dimension, fields: dimension.fields.filter(({ id }) => isLogicVisible(visibleItemMap, id)) }))
  const visibleDimensions = computed(() => shownOf(visibility.value))

  const isRectified = (field: SupervisionFormField) => needsRectify(field, { values, switches }, profile)
  const relatedStandards = ({ dimensionCode }: SupervisionFormField) =>
    getRelateStandardList(ticket.value?.relateStandardList, dimensionCode)

  // --- What is sent

  const isUploading = ({ fields }: FormDimension, form: Pick<FilledForm, 'values'> = entries) =>
    photos.uploading(fields.map(({ id }) => form.values[id]))

  /** What speaks against sending a form, or some of its dimensions, as they are shown. */
  function faultIn(form: FilledForm, codes?: string[]): string | undefined {
    const shown = shownOf(form.visibility).filter(({ dimensionCode }) => !codes || codes.includes(dimensionCode))
    return shown.some((dimension) => isUploading(dimension, form))
      ? profile.uploadingText
      : missingValue(flatten(shown.map(({ fields }) => fields)), form.values, profile)
  }

  /** The names of what would go out as put right, though nobody here has said so. */
  const findingsTakenBack = (form: FilledForm): string[] =>
    untouchedFindings(flatten(dimensions.value.map(({ fields }) => fields)), form).map((field) => profile.missingName(field))

  const now = (): FilledForm => ({ values, switches, visibility: visibility.value })

  /** All that the form holds now, to be sent. */
  function filled(): FilledForm {
    entries.settleNumbers()
    return copy(now())
  }

  /** Nothing was entered since. */
  const isStill = (sent: FilledForm) => same([values, switches], [sent.values, sent.switches])

  /** Whether something hasn't been sent yet, in one dimension or anywhere. */
  const isChanged = (code?: string) =>
    dimensions.value.some((dimension) => (code ?? dimension.dimensionCode) === dimension.dimensionCode && held.differs(dimension, now()))

  /** What others have entered since counts where this user hasn't touched it. A form that asks something else by now stays as it was opened. */
  async function renew(sent: FilledForm, attempt: Doubt): Promise<FilledForm> {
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

  /** To be called once the server has it. */
  function noteSent(sent: FilledForm, some = dimensions.value): void {
    some.forEach((dimension) => held.noteSent(dimension, sent))
    tellSaved()
  }

  async function formDataOf({ dimensionCode, fields }: FormDimension, form: FilledForm): Promise<DimensionFormData> {
    const isShown = ({ id }: SupervisionFormField) => isLogicVisible(form.visibility.visibleItemMap, id)
    const uploaded = await attachments.withPhotosUploaded(fields.filter(isShown), form.values)
    return { dimensionCode, formItemDataList: buildFormItemDataList(fields, { ...form, values: uploaded }, profile) }
  }

  /** Of all dimensions that have anything to send, or of all; hidden ones go emptied. */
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
    isRectified,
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

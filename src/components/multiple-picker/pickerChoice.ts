import { computed, ref } from 'vue'
import { matchesSearch } from '@/common/utils/matchesSearch'

export type PickerValue = string | number | boolean | null | undefined

/** Option of the page. `labelKey` names its fields if they aren't called `label`, `value` and `desc`. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type PickerOption = Record<string, any>

export interface PickerEntry {
  label: string
  value: PickerValue
  desc: string
  /** Reason against the option, in red before the description. */
  warning: string
  disabled: boolean
  /** Option from which the entry was made. */
  item: PickerOption
}

export interface PickerProps {
  title?: string
  columns: PickerOption[]
  labelKey?: { label?: string; value?: string; desc?: string }
  isSingle?: boolean
  showSelectAll?: boolean
  showItemDesc?: boolean
  showSearch?: boolean
  showConfirm?: boolean
  needValid?: boolean
  /** The search is open from the start. */
  showSearchInput?: boolean
}

export type PickerChoice = PickerValue | PickerValue[]

interface PickerEvents {
  change: (choice: PickerChoice) => void
  ok: (choice: PickerChoice) => void
  cancelSelect: (values: PickerValue[]) => void
}

/** Creates the state of a picker: ticked entries, visible entries, and events. `before` is the earlier choice. */
export function createPickerChoice(props: PickerProps, before: PickerChoice, tell: PickerEvents, say: (text: string) => void) {
  const searchValue = ref('')
  const list = Array.isArray(before) ? before : []
  const ticked = ref<PickerValue[]>(props.isSingle ? [before as PickerValue] : [...list])
  const checkValue = ref<PickerChoice>(props.isSingle ? before : [...list])

  const entries = computed(() =>
    props.columns.map((item): PickerEntry => ({
      label: String(item[props.labelKey?.label ?? 'label'] ?? ''),
      value: item[props.labelKey?.value ?? 'value'],
      desc: String(item[props.labelKey?.desc ?? 'desc'] ?? ''),
      warning: String(item.warning ?? ''),
      disabled: Boolean(item.disabled),
      item,
    })),
  )
  const shown = computed(() =>
    entries.value.filter(({ label, desc }) => matchesSearch(searchValue.value, label, props.showItemDesc ? desc : '')),
  )

  // A set, as lists of staff hold thousands of entries.
  const tickedSet = computed(() => new Set(ticked.value))
  const isTicked = (entry: PickerEntry) => tickedSet.value.has(entry.value)
  const isSelectAll = computed(() => shown.value.length > 0 && shown.value.every(isTicked))

  /** Updates the choice: visible entries first, in their order, then ticked entries that the search hides. */
  function collect() {
    ticked.value = [...new Set([...shown.value, ...entries.value].filter(isTicked).map((entry) => entry.value))]
    checkValue.value = [...ticked.value]
  }

  function tapEntry(entry: PickerEntry) {
    if (entry.disabled) return
    if (props.isSingle) {
      ticked.value = [entry.value]
      checkValue.value = entry.value
      if (!props.showConfirm) tell.ok(entry.value)
      tell.change(entry.value)
      return
    }
    const wasTicked = isTicked(entry)
    ticked.value = wasTicked ? ticked.value.filter((value) => value !== entry.value) : [...ticked.value, entry.value]
    if (wasTicked) tell.cancelSelect([entry.value])
    collect()
    tell.change(checkValue.value)
  }

  function tapSelectAll() {
    const values = new Set(shown.value.map((entry) => entry.value))
    if (isSelectAll.value) {
      ticked.value = ticked.value.filter((value) => !values.has(value))
      tell.cancelSelect([...values])
    } else {
      // Ticked entries that the search hides stay ticked.
      ticked.value = [...ticked.value, ...values]
    }
    collect()
    tell.change(checkValue.value)
  }

  function confirm() {
    // A single chosen entry can't be confirmed while the search hides it: the user may have tapped it by mistake.
    const isHidden = props.isSingle && searchValue.value && !shown.value.some(isTicked)
    const isMissing = props.needValid && !props.isSingle && !ticked.value.length
    if (isHidden || isMissing) return say(`请先${props.title ?? ''}`)
    tell.ok(checkValue.value)
  }

  /** Number of ticked entries, including entries that the search hides. */
  const tickedCount = computed(() => entries.value.filter(isTicked).length)

  return { searchValue, entries, shown, isTicked, tickedCount, isSelectAll, tapEntry, tapSelectAll, confirm }
}

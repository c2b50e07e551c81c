/** Entry of a page's own filter, with its tick. */
export type FilterEntry<Entry extends object = object> = Entry & { check?: boolean }

/** A further filter of the page beside the community. */
export interface FilterTab<Entry extends object = object> {
  name: string
  data: FilterEntry<Entry>[]
  /** Field that is shown and searched. */
  labelName: string
  /** Field that tells entries apart. */
  valueName: string
  /** Several entries may be ticked. */
  multiple?: boolean
  /** A tap on a ticked entry doesn't remove the tick. Without `multiple`, this is always so. */
  mustCheck?: boolean
  showSearch?: boolean
}

const fieldOf = (entry: object, name: string) => (entry as Record<string, unknown>)[name]

export const labelOf = (tab: FilterTab, entry: object) => String(fieldOf(entry, tab.labelName) ?? '')

export function tapEntry(tab: FilterTab, tapped: FilterEntry): void {
  const { data, valueName, multiple, mustCheck } = tab
  if (!multiple) untick(tab)
  for (const entry of data) {
    if (fieldOf(entry, valueName) === fieldOf(tapped, valueName)) entry.check = mustCheck || !entry.check
  }
}

/** Removes all ticks. */
export const untick = ({ data }: FilterTab): void => data.forEach((entry) => (entry.check = false))

/** Puts loaded entries into a tab. Entries that were ticked before stay ticked. */
export function fillTab<Entry extends object>(tab: FilterTab<Entry>, entries: Entry[] | null | undefined): void {
  const ticked = tickedOf(tab).map((entry) => fieldOf(entry, tab.valueName))
  tab.data = (entries ?? []).map((entry) => ({ ...entry, check: ticked.includes(fieldOf(entry, tab.valueName)) }))
}

export const tickedOf = <Entry extends object>({ data }: FilterTab<Entry>) => data.filter(({ check }) => check)

/** Entries of the page's own, which bear their ticks. */
export type FilterEntry<Entry extends object = object> = Entry & { check?: boolean }

/** A further filter of the page beside the community. */
export interface FilterTab<Entry extends object = object> {
  name: string
  data: FilterEntry<Entry>[]
  /** The field that is shown and searched. */
  labelName: string
  /** The field that tells entries apart. */
  valueName: string
  /** Several entries may be ticked. */
  multiple?: boolean
  /** A tap never takes a tick away. */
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

/** Takes all ticks off. */
export const untick = ({ data }: FilterTab): void => data.forEach((entry) => (entry.check = false))

/** Puts what the server gave into a tab. What was ticked while it was on its way stays so. */
export function fillTab<Entry extends object>(tab: FilterTab<Entry>, entries: Entry[] | null | undefined): void {
  const ticked = tickedOf(tab).map((entry) => fieldOf(entry, tab.valueName))
  tab.data = (entries ?? []).map((entry) => ({ ...entry, check: ticked.includes(fieldOf(entry, tab.valueName)) }))
}

export const tickedOf = <Entry extends object>({ data }: FilterTab<Entry>) => data.filter(({ check }) => check)

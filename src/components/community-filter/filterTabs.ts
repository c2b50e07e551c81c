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

export function tapEntry({ data, valueName, multiple, mustCheck }: FilterTab, tapped: FilterEntry): void {
  if (!multiple) data.forEach((entry) => (entry.check = false))
  for (const entry of data) {
    if (fieldOf(entry, valueName) === fieldOf(tapped, valueName)) entry.check = mustCheck || !entry.check
  }
}

/** The entries of a tab as the server gave them, none ticked. */
export const unticked = <Entry extends object>(entries: Entry[] | null | undefined): FilterEntry<Entry>[] =>
  (entries ?? []).map((entry) => ({ ...entry, check: false }))

export const tickedOf = <Entry extends object>({ data }: FilterTab<Entry>) => data.filter(({ check }) => check)

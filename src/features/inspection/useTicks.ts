import { computed, shallowRef } from 'vue'

type Tick = boolean | 'some'
export type Ticks<Row> = ReturnType<typeof useTicks<Row>>

/**
 * Remembers which rows of a list the user has ticked. With `below` the rows form a tree: a tick covers all rows below, and a row is
 * ticked if all rows below it are. Ticks are stored by code, so they survive a reload if their rows do.
 */
export function useTicks<Row>({
  rows,
  code,
  below = () => undefined,
}: {
  /** Rows of the top level. */
  rows: () => Row[]
  code: (row: Row) => string
  below?: (row: Row) => Row[] | null | undefined
}) {
  const codes = shallowRef(new Set<string>())

  const endsOf = (row: Row): Row[] => {
    const rowsBelow = below(row)
    return rowsBelow?.length ? endsOfAll(rowsBelow) : [row]
  }
  const endsOfAll = (all: Row[]) => all.reduce<Row[]>((ends, row) => ends.concat(endsOf(row)), [])

  function stateOf(ends: Row[]): Tick {
    const count = ends.filter((row) => codes.value.has(code(row))).length
    return count === ends.length ? count > 0 : count > 0 && 'some'
  }
  function turn(ends: Row[]) {
    const next = new Set(codes.value)
    const on = stateOf(ends) !== true
    for (const row of ends) {
      if (on) next.add(code(row))
      else next.delete(code(row))
    }
    codes.value = next
  }

  const all = computed(() => endsOfAll(rows()))
  return {
    /** Ticked rows that have no rows below them, in the order of the list. */
    ticked: computed(() => all.value.filter((row) => codes.value.has(code(row)))),
    stateOf: (row: Row) => stateOf(endsOf(row)),
    toggle: (row: Row) => turn(endsOf(row)),
    allTicked: computed(() => stateOf(all.value) === true),
    toggleAll: () => turn(all.value),
    clear: () => void (codes.value = new Set()),
  }
}

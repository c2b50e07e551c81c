/*
 * Drives the picker's state without its component. `open` sends the events and toasts to one list,
 * so a test can check their exact order across both kinds. `tap` finds its entry among all
 * options, not just those the search shows.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { createPickerChoice, type PickerProps } from './pickerChoice'

/**
 * A and B are in 东, C and D in 西, so a search for either word hides half of the list.
 */
const people = ['A', 'B', 'C', 'D'].map((name) => ({ label: `${name} ${name < 'C' ? '东' : '西'}`, value: name }))

/** Opens a picker that records its events and toasts in `told`. */
function open(props: Partial<PickerProps>, values?: unknown) {
  const told: string[] = []
  const write = (event: string) => (value: unknown) => void told.push(`${event} ${JSON.stringify(value)}`)
  // Must be reactive: the entries are computed from `columns`, and a test replaces these after
  // opening.
  const all = reactive({ columns: people, ...props }) as PickerProps
  const picker = createPickerChoice(
    all,
    values as string,
    { change: write('change'), ok: write('ok'), cancelSelect: write('cancelSelect') },
    (text) => void told.push(text),
  )
  const tap = (value: unknown) => picker.tapEntry(picker.entries.value.find((entry) => entry.value === value)!)
  return { picker, told, tap, props: all }
}

const states = [
  { label: '全部', value: 0 },
  { label: '未分配', value: 2 },
  { label: '已分配', value: 1 },
]

test('a single choice is made by the tap: "ok" comes before "change"', () => {
  const { picker, told, tap } = open({ isSingle: true, columns: states }, 2)
  expect(picker.entries.value.filter(picker.isTicked).map((entry) => entry.label)).toEqual(['未分配'])
  tap(1)
  expect(told).toEqual(['ok 1', 'change 1'])
})

test('a number is not ticked for a choice with the same digits as text', () => {
  // The ticked values are held in a Set, which compares without conversion, so '2' doesn't match
  // 2.
  const { picker } = open({ isSingle: true, columns: states }, '2')
  expect(picker.entries.value.some(picker.isTicked)).toBe(false)
})

test('the choice lists visible entries first, then entries that the search hides', () => {
  // The search for 西 hides A. The tap on C therefore gives C, A, though A was ticked first.
  const { picker, told, tap } = open({ showSearch: true }, ['A'])
  picker.searchValue.value = '西'
  tap('C')
  expect(picker.tickedCount.value).toBe(2)
  tap('C')
  expect(told).toEqual(['change ["C","A"]', 'cancelSelect ["C"]', 'change ["A"]'])
})

test('"全选" adds the visible entries to the choice, and a second tap removes only these entries', () => {
  const { picker, told } = open({ showSearch: true, showSelectAll: true }, ['A', 'B'])
  picker.searchValue.value = '西'
  picker.tapSelectAll()
  expect(picker.isSelectAll.value).toBe(true)
  picker.tapSelectAll()
  expect(told).toEqual(['change ["C","D","A","B"]', 'cancelSelect ["C","D"]', 'change ["A","B"]'])
})

test('an empty choice is refused if a choice is required', () => {
  const { picker, told, tap } = open({ title: '选择员工', showConfirm: true, needValid: true })
  picker.confirm()
  tap('B')
  picker.confirm()
  expect(told).toEqual(['请先选择员工', 'change ["B"]', 'ok ["B"]'])
})

test('a single choice that the search hides is not confirmed', () => {
  // With `showConfirm` a tap tells "change" but not "ok". The search for 西 hides A, so it is
  // refused; C is confirmed, refused while 东 hides it, and confirmed again once the search is
  // empty.
  const { picker, told, tap } = open({ title: '选择员工', isSingle: true, showSearch: true, showConfirm: true }, 'A')
  picker.searchValue.value = '西'
  picker.confirm()
  tap('C')
  picker.confirm()
  picker.searchValue.value = '东'
  picker.confirm()
  picker.searchValue.value = ''
  picker.confirm()
  expect(told).toEqual(['请先选择员工', 'change "C"', 'ok "C"', '请先选择员工', 'ok "C"'])
})

test('options that load after the picker has opened are ticked, too', () => {
  // Ticks are kept as values, not as entries, so 'B' can wait for its option.
  const { picker, props } = open({ columns: [] }, ['B'])
  props.columns = people
  expect(picker.shown.value.filter(picker.isTicked)).toHaveLength(1)
})

/*
 * Runs one tick store through a chain of toggles on a small tree and reads the ticked end rows
 * back as a string of codes. Each step starts from the ticks that the previous one left, so the
 * order of the calls matters.
 */
import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { useTicks } from './useTicks'

interface Node {
  code: string
  below?: Node[]
}
const tree: Node[] = [{ code: 'a', below: [{ code: 'b', below: [{ code: 'c' }, { code: 'd' }] }, { code: 'e' }] }, { code: 'f' }]
const [a, f] = tree as [Node, Node]
const [b, e] = a.below as [Node, Node]

it('a tick covers all rows below, and a row is ticked if all rows below it are', () => {
  const rows = shallowRef(tree)
  const ticks = useTicks<Node>({ rows: () => rows.value, code: ({ code }) => code, below: ({ below }) => below })
  const codes = () => ticks.ticked.value.map(({ code }) => code).join('')

  ticks.toggle(b)
  expect([codes(), ticks.stateOf(a), ticks.stateOf(b), ticks.stateOf(f)]).toEqual(['cd', 'some', true, false])
  ticks.toggle(e)
  expect([ticks.stateOf(a), ticks.allTicked.value]).toEqual([true, false])
  ticks.toggleAll()
  expect([codes(), ticks.allTicked.value]).toEqual(['cdef', true])

  // Rows that have left the list don't count as ticked. Their ticks are back if the rows return.
  rows.value = [f]
  expect(codes()).toBe('f')
  rows.value = []
  // Zero ticks out of zero rows must not pass for "all ticked".
  expect(ticks.allTicked.value).toBe(false)
  rows.value = tree
  // The ticks of c, d and e outlasted both shorter lists, so a is fully ticked and this toggle
  // takes them off. Had they been lost, it would add them and give "cde".
  ticks.toggle(a)
  expect(codes()).toBe('f')
  ticks.toggleAll()
  ticks.toggleAll()
  expect(codes()).toBe('')
})

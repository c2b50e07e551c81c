/*
 * Checks how the choice of processes and nodes is read, tapped, carried over to a newly loaded
 * list, merged with colleagues' choices and sent. The tests build their lists from one template
 * and compare them as short texts. Taps change a list in place, so the order of the steps within a
 * test matters.
 */
import { expect, test } from 'vitest'
import type { TeamworkProcess } from '@/common/api/teamworkProjects'
import { copy } from '@/common/utils/copy'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import {
  applyChoice,
  changedProcesses,
  chosenSteps,
  formProcesses,
  type KeptProcess,
  readProcesses,
  tapNode,
  tapProcess,
} from './processChoice'

const template: TeamworkProcess[] = [
  {
    code: 'A',
    title: '准备',
    nodeList: [
      { code: 'A1', title: '名册', desc: '逐幢核对' },
      { code: 'A2', title: '公告' },
    ],
  },
  { code: 'B', title: '归档' },
]
/**
 * Builds new steps on each call, so taps in one list touch neither the template nor another list.
 * Without `flag`, every step counts as chosen.
 */
const read = (flag?: boolean) =>
  readProcesses(
    template.map((process) => ({ ...process, showFlag: flag })),
    { unsaid: true, templateCode: () => 'MB01' },
  )
/**
 * Writes `+` for chosen and `-` for not chosen: 'A+ open A1- A2+' is an expanded process with only
 * its second node chosen.
 */
const shown = (list: KeptProcess[]) =>
  list.map(
    ({ code, showFlag, isExpand, nodeList }) =>
      `${code}${showFlag ? '+' : '-'}${isExpand ? ' open' : ''}${nodeList.map((node) => ` ${node.code}${node.showFlag ? '+' : '-'}`).join('')}`,
  )

test('steps without a choice in the template count as chosen or as not chosen, as the caller decides', () => {
  expect(shown(read())).toEqual(['A+ open A1+ A2+', 'B+ open'])
  expect(shown(readProcesses(template, { unsaid: false }))).toEqual(['A- A1- A2-', 'B-'])
})

test('a tap on a process changes its nodes, and the other way round', () => {
  const [process] = read() as [KeptProcess]
  const [first, second] = process.nodeList as [KeptProcess['nodeList'][0], KeptProcess['nodeList'][0]]
  // The taps add up: each expectation starts from the state that the previous one left.
  const after = (tap: () => void) => (tap(), shown([process])[0])
  expect(after(() => tapNode(process, first))).toBe('A+ open A1- A2+')
  expect(after(() => tapNode(process, second))).toBe('A- open A1- A2-')
  expect(after(() => tapNode(process, first))).toBe('A+ open A1+ A2-')
  expect(after(() => tapProcess(process))).toBe('A- open A1- A2-')
  // Choosing a process opens it again, while the tap before this left it open although it was no
  // longer chosen.
  process.isExpand = false
  expect(after(() => tapProcess(process))).toBe('A+ open A1+ A2+')
})

test('an earlier choice is applied to the steps that the list still has', () => {
  const before = read()
  tapProcess(before[1])
  tapNode(before[0], before[0].nodeList[0])
  const now = readProcesses([...template, { code: 'C', title: '新流程' }], { unsaid: true })
  // X isn't in the new list and is ignored. C is unknown to the earlier choice and stays as
  // loaded.
  applyChoice(now, [...before, { ...before[0], code: 'X' }])
  expect(shown(now)).toEqual(['A+ open A1- A2+', 'B-', 'C+ open'])
})

test('an earlier choice is found even if its codes came as numbers', () => {
  const steps = (code: unknown, node: unknown, showFlag?: boolean) =>
    readProcesses([{ code, showFlag, nodeList: [{ code: node, showFlag }] }] as TeamworkProcess[], { unsaid: true })
  const now = steps('7', '71')
  applyChoice(now, steps(7, 71, false))
  expect(shown(now)).toEqual(['7- 71-'])
})

test('choices of colleagues and of this user are both kept', () => {
  const [before, mine, now] = [read(), read(), read()]
  const tap = (list: KeptProcess[], node: number) => tapNode(list[0], list[0].nodeList[node])
  const merged = () => {
    // `mine` and `before` are copied, so each call merges the full set of taps again.
    const form = { steps: copy(mine) }
    mergeLoaded(form, { steps: copy(before) }, { steps: now }, { mergeRules: { steps: chosenSteps } })
    return shown(form.steps)
  }
  tap(mine, 0)
  tapProcess(now[1])
  expect(merged()).toEqual(['A+ open A1- A2+', 'B- open'])
  // Both sides still have A chosen, one for A1 and the other for A2. The merge leaves neither
  // node, so `settle` has to turn A off.
  tap(now, 1)
  expect(merged(), 'no node is left').toEqual(['A- open A1- A2-', 'B- open'])
  tapProcess(mine[1])
  // This second tap chooses B again for the colleague, but the user's own change to B wins. B has
  // no nodes, so `settle` leaves its flag alone.
  tapProcess(now[1])
  expect(merged()[1]).toBe('B- open')
})

test('descriptions are kept in each request', () => {
  // Reading a list that was already read must not lose `desc`, from which the sent `description`
  // is made.
  const twice = readProcesses(read(), { unsaid: true })
  for (const send of [changedProcesses, formProcesses])
    expect(send(twice)[0].nodeList.map(({ description }) => description)).toEqual(['逐幢核对', ''])
  // B has no nodes: it is left out when only the choice is saved, but sent with the whole form.
  expect(changedProcesses(twice)).toHaveLength(1)
  expect(formProcesses(twice)).toHaveLength(2)
})

/*
 * Checks the period text for each combination of dates, and which processes and nodes are left
 * after filtering. Both builders make an entry that is kept, so a test names just the fields it
 * changes.
 */
import { expect, test, vi } from 'vitest'
import type { TeamworkProcess } from '@/common/api/teamworkProjects'
import { processViews } from './processViews'

const node = (given = {}) => ({ code: 'N1', title: '张贴公告', showFlag: true, ...given })
const process = (given = {}): TeamworkProcess => ({ code: 'P1', title: '宣传', showFlag: true, nodeList: [node()], ...given })

test.each([
  ['both dates', { startDate: '2026-07-01', endDate: '2026-07-05' }, '2026-07-01 ~ 2026-07-05'],
  ['a start', { startDate: '2026-07-01', endDate: null }, '开始时间：2026-07-01'],
  ['an end', { endDate: '2026-07-05' }, '结束时间：2026-07-05'],
  ['no date', {}, ''],
])('a process with %s', (_name, dates, period) => {
  expect(processViews([process(dates)])[0].period).toBe(period)
})

test('only kept steps are shown, and a broken record does not hide the others', () => {
  // Reading `showFlag` of the two null entries throws. The error is caught and logged, and this
  // mock keeps it out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const shown = processViews([
    process({ code: 'hidden', showFlag: undefined }),
    process({ code: 'without nodes', nodeList: [node({ showFlag: false }), node({ showFlag: undefined })] }),
    null as unknown as TeamworkProcess,
    process({ nodeList: [null, node({ status: 2 })] }),
  ])
  // A missing flag hides an entry just as false does, so the second process loses both nodes and
  // drops out.
  expect(shown.map(({ code, nodes }) => [code, nodes.map(({ isCompleted }) => isCompleted)])).toEqual([['P1', [true]]])
})

import { expect, test } from 'vitest'
import { monthsOf, periodOf, plansIn, yearsOf } from './planYears'

test('years, months and plans keep the order of the server; entries without a name are left out', () => {
  const june = { code: 'JH1', title: '六月', startTime: '2024-06-01' }
  const years = [
    { year: 2024, groups: [{ monthTitle: '6月', month: 6, cycles: [june, { title: '无编码' }] }, { month: 5 }, {}] },
    { year: null, groups: [{ cycles: [{ code: 'JH2' }] }] },
    { year: '2023' },
  ]
  expect(yearsOf(years)).toEqual(['2024', '2023'])
  expect(monthsOf(years, '2024').map(({ id, label, plans }) => [id, label, plans.length])).toEqual([
    ['2024-6月', '6月', 1],
    ['2024-5', '5', 0],
    ['2024-3月', '3月', 0],
  ])
  expect([monthsOf(years, '2023'), monthsOf(null, undefined), plansIn(years)]).toEqual([[], [], [june]])
  expect(periodOf(june)).toBe('2024-06-01')
})

/*
 * Checks the counts and filters in the lists of supervised items, and the points that come and go
 * with a plan. `list` asks without filters unless a test passes some. An empty parent gives the
 * groups, or the points of a plan if a plan's code is passed.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { SupervisionItem, SupervisionStatusFilter } from '@/common/api/supervision'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const list = (parentCode: string, asked = {}) =>
  post('/eval/supervision/item/list', {
    projectCode: 'JL3001',
    parentCode,
    categoryCode: '',
    statusList: [],
    title: '',
    cycleCode: '',
    ...asked,
  })
/**
 * The order is fixed for all comparisons below: not checked, normal, to rectify, to check again.
 */
const countsOf = async (parentCode: string, asked: string) => {
  const { itemList } = await list(parentCode)
  const { notResultNum, normallyNum, needRectifyNum, recheckNum } = itemList.find(({ code }: SupervisionItem) => code === asked)
  return [notResultNum, normallyNum, needRectifyNum, recheckNum]
}

it('findings at an asset count there, in its group and in the filters, whatever is filtered', async () => {
  // The two rows count different things: the group counts its 6 assets, WLM01 the 15 items of its
  // form.
  expect([await countsOf('', 'WLM'), await countsOf('WLM', 'WLM01')]).toEqual([
    [3, 1, 1, 1],
    [15, 0, 0, 0],
  ])
  await post('/eval/supervision/form/submit', {
    itemCode: 'WLM01',
    projectCode: 'JL3001',
    formCode: 'JLB01',
    cycleCode: '',
    dimensionCode: 'MC-WLM01',
    formItemDataList: [
      { formItemCode: 'MC01', fieldValue: 'leak', status: 3 },
      { formItemCode: 'MC03', fieldValue: '渗水', status: 2 },
    ],
  })
  // One asset moved from not checked to rectify, so 3 and 1 became 2 and 2. A single finding
  // decides the state of the asset, though its other answer is normal. `slice(1)` leaves out the
  // number of items not yet checked.
  expect([await countsOf('', 'WLM'), (await countsOf('WLM', 'WLM01')).slice(1)]).toEqual([
    [2, 1, 2, 1],
    [1, 1, 0],
  ])
  // The filters leave one asset in the list, but the states still add up to all 6 of the group.
  const { itemList, statusList } = await list('WLM', { statusList: [3], title: '南立面' })
  expect(itemList.map(({ code }: SupervisionItem) => code)).toEqual(['WLM01'])
  expect(statusList.map(({ statusName, count }: SupervisionStatusFilter) => `${statusName}${count}`)).toEqual([
    '未检查2',
    '正常1',
    '需整改2',
    '待复查1',
  ])
})

it('a new plan has the points of its project, and a deleted plan removes its points', async () => {
  // Flattens years, months and plans into one list. The month has no leading zero, as in `2031-5`.
  const plans = async () =>
    (await get('/eval/supervision/time/cycle/list', { projectCode: 'JL3002' })).flatMap(
      ({ year, groups }: { year: string; groups: { month: number; cycles: { code: string; title: string }[] }[] }) =>
        groups.flatMap(({ month, cycles }) => cycles.map(({ code, title }) => ({ code, title, month: `${year}-${month}` }))),
    )
  await post('/eval/supervision/time/cycle/create', {
    projectCode: 'JL3002',
    title: '防汛',
    startTime: '2031-05-01 00:00',
    endTime: '2031-05-31 23:59',
    type: 99,
  })
  // The new plan is expected at the front of the list.
  const [{ code, ...plan }] = await plans()
  expect(plan).toEqual({ title: '防汛', month: '2031-5' })
  const points = async () => (await list('', { projectCode: 'JL3002', cycleCode: code })).itemList.length
  expect(await points()).toBe(10)
  await post('/eval/supervision/time/cycle/delete', { code })
  // The points go with their plan, and the five other plans of the project remain.
  expect([await points(), (await plans()).length]).toEqual([0, 5])
})

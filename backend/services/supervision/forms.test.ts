/*
 * Checks the supervision forms from the outside: visits, progress, display rules and the entry of
 * assets. Most calls concern the asset WLM01, whose dimensions carry its code, as in `MC-WLM01`,
 * while the items in them keep plain codes such as `MC01`. The batch code from a first submit ties
 * later submits to the same visit.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { FormItemData, SupervisionDimension } from '@/common/api/supervision'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const asset = { itemCode: 'WLM01', projectCode: 'JL3001', formCode: 'JLB01', cycleCode: '' }
/**
 * Status 2 is the default for an ordinary answer; 3 makes the dimension count as one to rectify.
 */
const answer = (formItemCode: string, fieldValue: string, status = 2) => ({ formItemCode, fieldValue, status })
/**
 * Without a batch code, a submit begins a new visit.
 */
const submit = (dimensionCode: string, formItemDataList: object[], batchCode?: string) =>
  post('/eval/supervision/form/submit', { ...asset, dimensionCode, formItemDataList, batchCode })

/**
 * Reads the values back from the ticket of the asset. Items without an answer have no value and
 * are dropped, so the lists show exactly what is stored.
 */
const valuesIn = async (dimension: string) => {
  const { dimensionFormItemList } = await post('/eval/supervision/form/ticket', { ...asset, type: 1 })
  const { formItemList } = dimensionFormItemList.find(({ dimensionCode }: SupervisionDimension) => dimensionCode === `${dimension}-WLM01`)
  return formItemList.map(({ value }: { value?: string }) => value).filter(Boolean)
}

it('a visit grows dimension by dimension, and each submit replaces the answers of its dimension', async () => {
  const { batchCode } = await submit('MC-WLM01', [answer('MC01', 'leak', 3), answer('MC03', '渗水')])
  // The form of WLM01 has no dimension ZM, so the call is refused and gives null instead of a
  // batch code. The visit must remain usable for the submits that follow.
  expect(await submit('ZM-WLM01', [], batchCode)).toBeNull()
  expect(await submit('MC-WLM01', [answer('MC01', 'good')], batchCode)).toEqual({ batchCode })
  expect(await submit('GK-WLM01', [answer('GK02', '山墙')], batchCode)).toEqual({ batchCode })
  // `MC03` is gone, because the second submit for MC left it out. MC itself survives the submit
  // for GK.
  expect([await valuesIn('MC'), await valuesIn('GK')]).toEqual([['good'], ['山墙']])
})

it('progress counts the dimensions that are still open, without those that the form hides', async () => {
  const process = () => get('/eval/supervision/item/process', { itemCode: 'WLM01' })
  expect(await process()).toEqual({ totalCount: 5, unhandledCount: 5, needRectifyCount: 0, recheckCount: 0 })
  const { batchCode } = await submit('MC-WLM01', [answer('MC01', 'leak', 3)])
  await submit('TZ-WLM01', [answer('TZ01', '[]'), answer('TZ02', '')], batchCode)
  // TZ has just empty values, so it leaves the total: 5 - 1 = 4. MC is the one to rectify, which
  // leaves 3 open.
  expect(await process()).toEqual({ totalCount: 4, unhandledCount: 3, needRectifyCount: 1, recheckCount: 0 })
})

it('rules use the same names for the dimensions as the form', async () => {
  const { code, dimensionFormItemList } = await post('/eval/supervision/form/ticket', { ...asset, type: 1 })
  const rules = await get('/eval/supervision/form/logic/list', { formCode: code })
  // Collects every code that a rule may aim at: the dimensions with the ending of the asset, and
  // their items.
  const known = dimensionFormItemList.flatMap(({ dimensionCode, formItemList }: SupervisionDimension) => [
    dimensionCode,
    ...formItemList!.map((item) => item.code),
  ])
  // Without this line, the next check would also pass for a form that has no rules at all.
  expect(rules).not.toEqual([])
  expect(rules.filter(({ targetCode }: { targetCode: string }) => !known.includes(targetCode))).toEqual([])
})

it('a new asset belongs to the group of its form, and can be changed', async () => {
  // `itemCode` stands after the spread, so leaving it out overwrites WLM01 with undefined, and the
  // service adds a new asset.
  const send = (name: string, itemCode?: string) =>
    post('/eval/supervision/item/form/submit', {
      ...asset,
      itemCode,
      formCode: 'ZCBZM',
      supervisionFormCode: 'JLB03',
      dimensionFormDataList: [{ dimensionCode: 'ZC', formItemDataList: [answer('ZC01', name)] }],
    })
  const stored = async (itemCode: string) => {
    const { formCode, supervisionFormCode, formResultList } = await get('/eval/supervision/item/results', { itemCode, type: 2 })
    return [formCode, supervisionFormCode, ...formResultList[0].formItemResults.map(({ fieldValue }: FormItemData) => fieldValue)]
  }
  await send('西门路灯')
  // This call names a code and so changes that asset. The name expected below is the one sent
  // here.
  await send('主干道路灯（北段）', 'ZM01')
  expect(await stored('ZM01')).toEqual(['ZCBZM', 'JLB03', '主干道路灯（北段）'])
})

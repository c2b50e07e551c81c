/*
 * Tests the supervision routes from form submission to results and records, logged in once and
 * with the data reset before each test. Forms go in through one route and are read back through
 * several others, which shows that results per dimension and records per visit come from the same
 * submissions. The helpers fix one item and one form, so a test names just the dimension, the
 * answers and, if wanted, the batch to add to.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { FormItemResult, SupervisionDimensionResult, SupervisionRecord } from '@/common/api/supervision'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const itemCode = 'WLM01'
/**
 * Returns the batch code of the visit. Passing that code to a later submit adds a further
 * dimension to the same visit, while leaving it out starts a new one.
 */
const submit = async (dimension: string, formItemDataList: object[], batchCode?: string): Promise<string> =>
  (
    await post('/eval/supervision/form/submit', {
      itemCode,
      projectCode: 'JL3001',
      formCode: 'JLB01',
      cycleCode: '',
      dimensionCode: `${dimension}-${itemCode}`,
      formItemDataList,
      batchCode,
    })
  ).batchCode
/**
 * The status defaults to 2, so a test spells out a status just for a defect.
 */
const answer = (formItemCode: string, fieldValue: string, status = 2) => ({ formItemCode, fieldValue, status })
const results = async () =>
  (await post('/eval/supervision/dimension/result/list', { itemCode })).map(
    ({ dimensionCode, isSupervision, fieldValueDisplay, totalStatus }: SupervisionDimensionResult) => [
      dimensionCode,
      isSupervision,
      fieldValueDisplay,
      totalStatus,
    ],
  )

it('a submitted form is a result and a record at once, and a later visit changes only the result', async () => {
  expect((await results())[1]).toEqual(['MC-WLM01', false, null, []])
  const batchCode = await submit('MC', [answer('MC01', 'leak', 3), answer('MC03', '渗水')])
  // Belongs to the visit of the first submit through its batch code. These answers leave no entry
  // for TZ in the results or the records expected below.
  await submit('TZ', [answer('TZ01', '[]'), answer('TZ02', '')], batchCode)
  expect((await results()).slice(1)).toEqual([
    ['MC-WLM01', true, '开裂渗水', [2, 3]],
    ['KG-WLM01', false, null, []],
    ['ZG-WLM01', false, null, []],
  ])

  // Without a batch code this is a second visit. It answers MC again with no defect, so the states
  // shrink from [2, 3] to [2] and the summary goes away.
  const later = await submit('MC', [answer('MC01', 'good')])
  expect((await results())[1]).toEqual(['MC-WLM01', true, null, [2]])
  const { formItemResults } = await get('/eval/supervision/dimension/detail', { dimensionCode: 'MC-WLM01' })
  expect(formItemResults.map(({ formItemTitle, fieldValueDisplay }: FormItemResult) => [formItemTitle, fieldValueDisplay])).toEqual([
    ['外墙面层状况', '面层完好'],
  ])

  // The newest visit comes first, and the older one keeps its states [2, 3] although the result
  // has moved on.
  const records: SupervisionRecord[] = await post('/eval/supervision/records', { itemCode })
  expect(records.map((record) => [record.batchCode, record.dimensionRecords!.map(({ statusList }) => statusList)])).toEqual([
    [later, [[2]]],
    [batchCode, [[2, 3]]],
  ])
  const { dimensionDetails } = await get('/eval/supervision/detail/date', { itemCode, batchCode })
  expect(dimensionDetails[0].formItemResults.map(({ fieldValue }: FormItemResult) => fieldValue)).toEqual(['leak', '渗水'])
})

// GK-WLM01 and GK-WLM05 share the dimension GK but belong to different items, so an answer for one
// must not show up at the other. A bare GK names no item and yields null.
it('each asset and point has its own results', async () => {
  const detailOf = (dimensionCode: string) => get('/eval/supervision/dimension/detail', { dimensionCode })
  await submit('GK', [answer('GK02', '山墙')])
  expect((await detailOf('GK-WLM01')).formItemResults).toHaveLength(1)
  expect((await detailOf('GK-WLM05')).formItemResults).toEqual([])
  expect(await detailOf('GK')).toBeNull()
})

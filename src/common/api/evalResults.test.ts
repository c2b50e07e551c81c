// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { getPointItemTree } from './evalResults'

test('a group of a lift has its code, its name and a list, whatever the server leaves out', async () => {
  const items = [{ code: 'DT0101', name: '控制柜' }]
  // `getPointItemTree` calls `get` on this same object, so the spy answers in place of the server,
  // whatever the query.
  vi.spyOn(requestClient, 'get').mockResolvedValue({
    code: '0000',
    msg: '',
    data: [
      { assignDataCode: 'DT01', assignDataName: '机房', subList: items },
      { code: 'DT02', name: '轿厢', subList: null },
    ],
  })
  const { data } = await getPointItemTree({ assignCode: '', topAssignDataCode: '', pointCode: '' })
  // The second group keeps its `code` and `name` beside the filled-in fields, because the group is
  // spread first; `toMatchObject` tolerates such extra keys.
  expect(data).toMatchObject([
    { assignDataCode: 'DT01', assignDataName: '机房', subList: items },
    { assignDataCode: 'DT02', assignDataName: '轿厢', subList: [] },
  ])
})

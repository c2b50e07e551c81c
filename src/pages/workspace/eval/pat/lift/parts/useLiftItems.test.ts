// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { getPointItemTree, type LiftGroup } from '@/common/api/evalResults'
import { changeLiftItem } from '@/features/inspection/liftRecords'
import { uploadProgress } from '@/features/inspection/uploadQueue'
import { openPage } from '@/runtime/testing/openPage'
import { useLiftItems } from './useLiftItems'

vi.mock('@/common/api/evalResults')

test('while an upload goes on the list shows what has come, though each step changes the lift', async () => {
  uploadProgress.value = { number: 1, total: 2 }
  const groups: LiftGroup[] = [{ assignDataCode: 'G1', assignDataName: '机房', subList: [] }]
  vi.mocked(getPointItemTree).mockImplementation(async () => {
    changeLiftItem({ assignCode: 'P1', pointCode: 'L1' }, 'I1', (item) => item).catch(() => undefined)
    await new Promise((resolve) => setTimeout(resolve))
    return { code: '0000', msg: '', data: groups }
  })
  const items = await openPage(useLiftItems)
  await vi.waitFor(() => expect([items.state.value, items.groups.value]).toEqual(['ready', groups]))
  expect(getPointItemTree).toHaveBeenCalledOnce()
})

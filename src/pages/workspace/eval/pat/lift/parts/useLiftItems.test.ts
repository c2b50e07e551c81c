// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { getPointItemTree, type LiftGroup } from '@/common/api/evalResults'
import { countOfChanges, keepLiftTree, readLiftTrees } from '@/features/inspection/liftRecords'
import { uploadProgress } from '@/features/inspection/uploadQueue'
import { openPage } from '@/runtime/testing/openPage'
import { useLiftItems } from './useLiftItems'

vi.mock('@/common/api/evalResults')
vi.mock('@/features/inspection/liftRecords')
vi.mock('@/features/inspection/localStore', () => ({ waitBriefly: (work: unknown) => work, countHere: async () => undefined }))

const groups: LiftGroup[] = [{ assignDataCode: 'G1', assignDataName: '机房', subList: [] }]

// The stored copy in the first case has an extra `topAssignDataCode`, so `toEqual` can tell it
// from the response.
test.each([
  ['does not replace the copy on the phone', [{ ...groups[0], topAssignDataCode: '' }], 0],
  ['is stored if the phone has no copy yet', [], 1],
])('during an upload the list shows the response, which %s', async (_what, online, kept) => {
  vi.clearAllMocks()
  uploadProgress.value = { number: 1, total: 2 }
  let changes = 0
  // Each call returns a higher number, so the count before a request never equals the count after
  // it. Without an upload in progress, `loadOnline` would ask again endlessly.
  vi.mocked(countOfChanges).mockImplementation(() => changes++)
  vi.mocked(readLiftTrees).mockResolvedValue({ online, offline: undefined })
  vi.mocked(getPointItemTree).mockImplementation(async () => {
    // The timer lets the stored copy appear before the response does.
    await new Promise((resolve) => setTimeout(resolve))
    return { code: '0000', msg: '', data: groups }
  })
  const items = await openPage(useLiftItems)
  await vi.waitFor(() => expect(items.state.value).toBe('ready'))
  // The stored copy alone can already make the state `ready`, so the groups need their own wait.
  await vi.waitFor(() => expect(items.groups.value).toEqual(groups))
  expect([vi.mocked(getPointItemTree).mock.calls.length, vi.mocked(keepLiftTree).mock.calls.length]).toEqual([1, kept])
})

// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { chooseFromAlbumFiles } from '@/device/album'
import { toast } from '@/runtime'
import { chooseFromAlbum } from './pickPhotos'

// Replaces only `toast`; the rest of the runtime stays real.
vi.mock('@/runtime', async (original) => ({ ...(await original<object>()), toast: vi.fn() }))
vi.mock('@/device/album', () => ({ chooseFromAlbumFiles: vi.fn() }))

const photo = (path: string) => ({ path, name: path, size: 3, type: 'image/jpeg' })

// With room for one, 2 > 1 brings the toast and only "a" is kept; with room for two, nothing is
// told.
it.each([
  [2, ['a', 'b'], []],
  [1, ['a'], [['已达到照片数量上限']]],
])('with room for %i of two chosen photos', async (count, taken, told) => {
  // Both rows share this mock, so earlier calls must be forgotten.
  vi.mocked(toast).mockClear()
  vi.mocked(chooseFromAlbumFiles).mockResolvedValue([photo('a'), photo('b')])
  const { file } = await chooseFromAlbum({ count })
  expect(file.map(({ path }) => path)).toEqual(taken)
  expect(vi.mocked(toast).mock.calls).toEqual(told)
})

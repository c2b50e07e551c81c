// @vitest-environment jsdom
import { describe, expect, it, vi } from 'vitest'
import { resolveUploadExtension } from '@/common/upload/oss/extension'
import {
  assertImagesUploaded,
  isLocalFilePath,
  isRemoteUrl,
  normalizeImageList,
  thumbnailUrl,
  toMediaItems,
  uploadThumbSize,
} from './imageTools'

vi.mock('@/config/settings', () => ({ settings: { uploadHost: 'https://files.example.com', imageHost: '' } }))

// Base64 texts may contain any word, here "http" and "oss".
const base64 = 'data:image/jpeg;base64,httpossAAAA'

it.each([
  [' HTTPS://files.example.com/oss/group1/a.jpg ', 'uploaded'],
  ['https://localhost/_capacitor_file_/data/a.jpg', 'on this phone'],
  ['blob:https://files.example.com/1', 'on this phone'],
  ['file:///a/http://x.jpg', 'on this phone'],
  ['/storage/emulated/0/DCIM/a.jpg', 'on this phone'],
  [base64, 'neither'],
  [undefined, 'neither'],
])('%s is %s', (address, kind) => {
  expect(isRemoteUrl(address) ? 'uploaded' : isLocalFilePath(address) ? 'on this phone' : 'neither').toBe(kind)
})

it.each([
  ['https://files.example.com/a.jpg', 400, 'https://files.example.com/a.jpg!400!400'],
  ['https://files.example.com/a.jpg!400!400', 400, 'https://files.example.com/a.jpg!400!400'],
  ['https://files.example.com/a.jpg!400!400', 100, 'https://files.example.com/a.jpg!400!400!100!100'],
  ['https://elsewhere.com/a.jpg', 400, 'https://elsewhere.com/a.jpg'],
  ['blob:https://files.example.com/1', 400, 'blob:https://files.example.com/1'],
  [undefined, 400, undefined],
])('the reduced copy of %s at %i is %s', (url, size, copy) => expect(thumbnailUrl(url, size)).toBe(copy))

describe('lists that may hold photos not yet uploaded', () => {
  const list = [{ url: ' https://a/b.jpg ', size: 5 }, { url: base64, base64Url: 'blob:1' }, { url: 'file:///c.jpg' }, null, { url: 7 }]

  it('keep the uploaded photos online, and offline also the waiting photos', () => {
    expect(normalizeImageList(list)).toEqual([{ url: 'https://a/b.jpg', size: 5, status: 'success', needUpload: false, needUplaod: false }])
    expect(normalizeImageList(list, 'offline')[1]).toMatchObject({ url: base64, previewUrl: 'blob:1', needUpload: true, needUplaod: true })
    expect(normalizeImageList('nothing')).toEqual([])
  })

  it('lack files of the phone that the app has never kept, even if a record names them', () => {
    const kept = `kept:${'0'.repeat(32)}.jpg`
    expect(normalizeImageList([{ url: 'kept:../../databases/a.db' }, { url: kept }], 'offline').map(({ url }) => url)).toEqual([kept])
  })

  it('become media items with the fields that the caller adds', () => {
    expect(toMediaItems(list, 'online', { size: 8, from: 'me' })).toEqual([
      { url: 'https://a/b.jpg', type: 0, size: 8, duration: 0, isPlay: false, progress: 0, isPause: false, from: 'me' },
    ])
  })

  it('stop a record from being saved', () => {
    expect(assertImagesUploaded({ images: [{ url: '' }, { url: 'https://a/b.jpg' }] })).toBe(true)
    expect(() => assertImagesUploaded({ images: [{ url: base64 }] }, 'saveEvalResult')).toThrow(
      expect.objectContaining({
        message: '图片未上传完成，请重新上传',
        code: 'EVAL_IMAGE_NOT_UPLOADED',
        source: 'saveEvalResult',
        url: base64,
      }),
    )
  })
})

it.each([
  [375, {}, 102],
  [414, {}, 113],
  [320, {}, 85],
  [276, {}, 72],
  [375, { columns: 0 }, 102],
])('a photo on a screen of %i px with %o is %i px wide', (windowWidth, options, size) =>
  expect(uploadThumbSize({ windowWidth }, options)).toBe(size),
)

it.each([
  [{ url: 'blob:1', name: 'IMG.1.JPG' }, '.jpg'],
  [{ url: 'blob:1', originName: '公告.pdf' }, '.pdf'],
  [{ url: 'blob:1', name: 'record', type: 'audio/x-m4a' }, '.m4a'],
  [{ url: 'data:image/jpeg;base64,AA', type: 'image' }, '.jpeg'],
  [{ url: 'data:image/svg+xml;base64,AA' }, '.svg'],
  [{ url: 'blob:https://a.b/1', type: 'image/heic' }, '.heic'],
  [{ url: 'blob:https://a.b/1', type: 'image' }, '.png'],
  [{ url: '/DCIM/IMG_1.JPG?x=1.gif' }, '.jpg'],
  [{ url: '/DCIM.old/IMG_1' }, '.png'],
])('%o is stored as "%s"', (file, ending) => expect(resolveUploadExtension(file)).toBe(ending))

// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { UploadItem } from '@/common/utils/imageTools'
import { uploadKeptPhotos } from './formPhotos'
import { uploadToOss, type UploadableFile } from './oss/oss'
import { createPhotoQueue } from './photoQueue'

/**
 * Vitest moves `vi.mock` calls above the imports. Values that their factories use must be hoisted
 * too, or they wouldn't exist yet when a factory runs.
 */
const toasts = vi.hoisted(() => [] as string[])
vi.mock('./oss/oss', () => ({ uploadToOss: vi.fn() }))
vi.mock('@/common/utils/session', () => ({ samePerson: () => () => true }))
// `formPhotos` calls `onePerPage` while it loads, so the mock must supply it. The set of the page
// is undefined here, which `joinForm` skips.
vi.mock('@/runtime', () => ({ toast: (text: string) => toasts.push(text), onePerPage: () => () => undefined }))
// The content carries its path, from which the mock of `keepFile` below derives an address. The
// image type is needed as well: `keepPhoto` refuses content of another type.
vi.mock('@/device/files', () => ({
  readFile: async (path: string) => ({ type: 'image/jpeg', path }),
  reduceImage: async (path: string) => ({ type: 'image/jpeg', path }),
  writeTempFile: async (_image: string, name: string) => `blob:${name}`,
}))
const phone = vi.hoisted(() => ({ isFull: false }))
vi.mock('@/device/keptFiles', () => ({
  // Turns "blob:a#1" with the ending "jpg" into "kept:a.jpg". On a full phone the error makes
  // `keepPhoto` return "offline-convert-failed".
  async keepFile({ path }: { path: string }, ending: string) {
    if (phone.isFull) throw new Error('no space')
    return path.replace(/^blob:(.*)#.*$/, `kept:$1.${ending}`)
  },
  isKeptFile: (url: string) => url.startsWith('kept:'),
}))

/** All uploads that have begun, in their order. The test ends each upload. */
const uploads: {
  file: UploadableFile
  folder: string
  end(): Promise<void>
  fail(isLost?: boolean, isTimeout?: boolean): Promise<void>
}[] = []
/**
 * A timer fires after the promise callbacks that are already queued, so the queue has reacted to
 * the end of one upload, and may have begun the next, before the test goes on.
 */
const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
const remote = (name: string) => `https://files/oss/group1/${name}`
/**
 * The encoded content is itself a short address, such as "blob:y". The mock of `uploadToOss`
 * decodes it to find the photo's name again.
 */
const kept = (name: string) => `data:image/jpeg;base64,${btoa(`blob:${name}`)}`

/**
 * Jobs are stored by address in a map that outlives a single test. Without the counter, a photo
 * "a" would meet the job of an earlier "a".
 */
let picks = 0
/** Returns photos like those of the album. Each pick has new addresses. */
const photos = (...names: string[]) => names.map((name) => ({ url: `blob:${name}#${++picks}`, name: `${name}.jpg`, type: 'image' }))
/**
 * Drops all up to the last slash or colon, and the pick number: "blob:a#1" and an uploaded "a"
 * both become "a", while a kept photo becomes "a.jpg". The expected lists thus show which photos
 * were kept on the phone.
 */
const names = (list: UploadItem[] = []) => list.map(({ url }) => url.replace(/^.*[/:]|#.*$/g, ''))

function uploader({ limit = 5, online = true, keepsLost = false } = {}) {
  const events: [string, UploadItem[]][] = []
  const refused: string[] = []
  // The queue asks for `online` through a function, so a test can change the network after the
  // queue has been created.
  const state = { online }
  const queue = createPhotoQueue(
    { limit: () => limit, online: () => state.online, keepsLost: () => keepsLost, folder: () => 'a/b' },
    {
      uploading: (list) => events.push(['uploading', list]),
      ok: (list) => events.push(['ok', list]),
      error: ({ reason }) => refused.push(reason),
    },
  )
  return { queue, events, refused, state, last: () => events[events.length - 1] }
}

beforeEach(() => {
  // Emptied in place, because the mocks hold on to these same arrays.
  uploads.length = 0
  toasts.length = 0
  phone.isFull = false
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(uploadToOss).mockImplementation(
    (file, folder = '') =>
      new Promise((resolve, reject) => {
        const name = /^data:/.test(file.url) ? atob(file.url.split(',')[1]).replace('blob:', '') : file.url.replace(/^blob:|#.*$/g, '')
        const { name: originName, type } = file
        uploads.push({
          file,
          folder,
          end: () => (resolve({ url: remote(name), size: 9, md5: '', path: '', filename: 'f.jpg', originName, type }), settled()),
          // The two flags are what `uploadPhoto` reads from a failure. By default it is a refusal,
          // which no form keeps on the phone.
          fail: (isLost = false, isTimeout = false) => (reject(Object.assign(new Error('no line'), { isLost, isTimeout })), settled()),
        })
      }),
  )
})

describe('photos of a form field', () => {
  it('takes the photos that fit, uploads them one after the other, and reports "ok" once at the end', async () => {
    const { queue, events, refused } = uploader({ limit: 4 })
    queue.follow([{ url: remote('old') }])
    queue.add(photos('a', 'b'))
    // The old photo, a and b fill three of four places, so c fits, while d and e are refused.
    queue.add(photos('c', 'd', 'e'))
    // Checked without waiting: the first upload begins within `add`, and the others wait for their
    // turn.
    expect(uploads).toHaveLength(1)
    await uploads[0].end()
    await uploads[1].fail()
    await uploads[2].end()
    expect(events.map(([name, list]) => [name, names(list)])).toEqual([
      ['uploading', ['old', 'a', 'b']],
      ['uploading', ['old', 'a', 'b', 'c']],
      ['ok', ['old', 'a', 'c']],
    ])
    expect(refused).toEqual(['over-limit', 'over-limit', 'upload-failed'])
    // One toast is expected although three photos were refused, two for the limit and one for its
    // failed upload.
    expect(toasts).toEqual(['已达到照片数量上限'])
    expect(events[2][1][1]).toMatchObject({
      status: 'success',
      name: 'a.jpg',
      size: 9,
      type: 'image',
      needUpload: false,
      needUplaod: false,
    })
  })

  it('refuses a pick for a full list without an "ok"', () => {
    const { queue, events, refused } = uploader({ limit: 1 })
    queue.follow([{ url: remote('old') }])
    queue.add(photos('a'))
    expect([events, refused, toasts]).toEqual([[], ['over-limit'], ['已达到照片数量上限']])
  })

  it.each<[string, (field: ReturnType<typeof uploader>) => void, string[]]>([
    ['the user', ({ queue }) => queue.remove(1), ['old', 'b']],
    ['deleteFile', ({ queue }) => queue.deleteFile(queue.list.value[1].url), ['old', 'b']],
    ['clearFiles', ({ queue }) => queue.clearFiles(), []],
  ])('a photo removed by %s during its upload stays removed', async (_who, remove, left) => {
    const field = uploader()
    field.queue.follow([{ url: remote('old') }])
    field.queue.add(photos('a', 'b'))
    // The list from before the removal, in which photo a still has its local address.
    const reported = field.last()[1]
    remove(field)
    expect(field.last()[0]).toBe('uploading')
    await uploads[0].end()
    // After `clearFiles` photo b never begins its upload, so there may be no second entry.
    await uploads[1]?.end()
    expect(field.events.filter(([name]) => name === 'ok').map(([, list]) => names(list))).toEqual([left])
    // A page may hand back an older list that still contains the removed photo. The queue must
    // recognise its address and leave it out.
    field.queue.follow(reported.slice(1, 2))
    expect(field.queue.list.value.map(({ url }) => url)).not.toContain(reported[1].url)
  })

  it('a photo removed while another photo uploads stays removed, even if the page receives further photos meanwhile', async () => {
    const { queue, last } = uploader()
    const [stored, colleagues] = ['甲', '乙'].map((name) => ({ url: remote(name) }))
    queue.follow([stored])
    queue.add(photos('丙'))
    queue.remove(0)
    // The page's list still contains the removed photo and adds a new one. The queue has to tell
    // these apart: it takes the new photo, keeps the uploading one at the end, and leaves the
    // removed one out.
    queue.follow([stored, colleagues])
    expect(names(queue.list.value)).toEqual(['乙', '丙'])
    await uploads[0].end()
    expect(names(last()[1])).toEqual(['乙', '丙'])
    // After the upload, the page may put the removed photo back.
    queue.follow([stored])
    expect(names(queue.list.value)).toEqual(['甲'])
  })

  it('reports a removal while photos upload as "uploading", afterwards as "ok"', async () => {
    const { queue, last } = uploader()
    queue.follow([{ url: remote('old') }])
    queue.add(photos('a'))
    queue.remove(0)
    expect([last()[0], names(last()[1])]).toEqual(['uploading', ['a']])
    await uploads[0].end()
    queue.remove(0)
    expect(last()).toEqual(['ok', []])
  })

  it('changes nothing when the page hands a reported list back, early or late', async () => {
    const { queue, events, last } = uploader()
    queue.add(photos('a', 'b'))
    const early = last()[1]
    // Copies show that entries are recognised by their content and not by their identity.
    queue.follow(early.map((item) => ({ ...item })))
    await uploads[0].end()
    // The list is out of date by now: photo a has a public address, but comes back with its local
    // one and nothing else. The address alone must lead to the finished entry, without a return to
    // "uploading".
    queue.follow(early.map(({ url }) => ({ url })))
    expect(queue.list.value.map(({ url, status }) => [names([{ url }])[0], status])).toEqual([
      ['a', 'success'],
      ['b', 'uploading'],
    ])
    await uploads[1].end()
    queue.follow(last()[1])
    queue.follow(early)
    expect(names(queue.list.value)).toEqual(['a', 'b'])
    expect(queue.list.value.every(({ url }) => url.startsWith('https:'))).toBe(true)
    expect(events.map(([name]) => name)).toEqual(['uploading', 'ok'])
  })

  it('keeps an uploading photo when the page sets another list, unless the new list differs only by lacking this photo', async () => {
    const { queue, last } = uploader()
    queue.add(photos('a', 'b'))
    queue.follow(last()[1])
    // The new list is "loaded" and a. It lacks b but also brings a new entry, so it counts as
    // another list and b stays.
    queue.follow([{ url: remote('loaded') }, ...last()[1]].slice(0, 2))
    expect(names(queue.list.value)).toEqual(['loaded', 'a', 'b'])
    // This time the lack of b is the sole difference, which counts as its removal. Its upload then
    // never begins, and the run ends with photo a.
    queue.follow(queue.list.value.slice(0, 2))
    await uploads[0].end()
    expect([last()[0], names(last()[1])]).toEqual(['ok', ['loaded', 'a']])
  })

  it('keeps photos taken without a network, and leaves their upload to the save', async () => {
    const { queue, last, state } = uploader({ online: false })
    queue.add(photos('a', 'b'))
    await settled()
    expect(last()).toEqual(['ok', [expect.objectContaining({ url: 'kept:a.jpg', needUpload: true, needUplaod: true }), expect.anything()]])
    queue.follow(last()[1])

    state.online = true
    queue.add(photos('c'))
    await uploads[0].end()
    expect(last()[1].map(({ url, needUpload }) => [url.slice(0, 5), needUpload])).toEqual([
      ['kept:', true],
      ['kept:', true],
      ['https', false],
    ])
    // Just c was sent. The two kept photos stay marked with `needUpload`, even with the network
    // back, until `uploadKeptPhotos` sends them with the save.
    expect(uploads).toHaveLength(1)
  })

  // The columns after the texts are `keepsLost`, `isLost`, the names left and the toasts. A photo
  // is kept only if both flags are true: "a.jpg" is then the kept photo, and "b" the uploaded one.
  it.each([
    ['gets lost', 'stays without a toast if the form uploads it with its save', true, true, ['a.jpg', 'b'], []],
    ['gets lost', 'is removed in other forms', false, true, ['b'], ['图片上传错误，请重新上传']],
    ['is refused', 'is removed', true, false, ['b'], ['图片上传错误，请重新上传']],
  ])('a photo whose upload %s %s', async (_fate, _what, keepsLost, isLost, left, told) => {
    const { queue, last } = uploader({ keepsLost })
    queue.add(photos('a', 'b'))
    await uploads[0].fail(isLost)
    await uploads[1].end()
    expect([last()[0], names(last()[1]), toasts]).toEqual(['ok', left, told])
  })

  it('after one timeout, the other photos of the run are kept on the phone at once, and later photos are uploaded again', async () => {
    const { queue, last } = uploader({ keepsLost: true })
    queue.add(photos('a', 'b', 'c'))
    await uploads[0].fail(true, true)
    // The number of uploads is still one: b and c went straight to the phone, so the user doesn't
    // wait for a timeout per photo.
    expect([last()[0], names(last()[1]), uploads.length]).toEqual(['ok', ['a.jpg', 'b.jpg', 'c.jpg'], 1])
    queue.add(photos('d'))
    await uploads[1].end()
    expect(names(last()[1])).toEqual(['a.jpg', 'b.jpg', 'c.jpg', 'd'])
  })

  it('after one timeout, the other photos are uploaded all the same if the phone has no space for them', async () => {
    phone.isFull = true
    const { queue, last } = uploader({ keepsLost: true })
    queue.add(photos('a', 'b'))
    await uploads[0].fail(true, true)
    await uploads[1].end()
    // Photo a is lost, as neither its upload nor its keeping worked. Photo b couldn't be kept
    // either, so its upload was tried after all.
    expect([last()[0], names(last()[1])]).toEqual(['ok', ['b']])
  })

  it('finishes the uploads of a list that is no longer shown, and reports them to the next list of the form', async () => {
    const first = uploader()
    first.queue.add(photos('a', 'b'))
    const reported = first.last()[1]
    first.queue.leave()
    await uploads[0].end()
    const second = uploader()
    // The new list receives local addresses and finds the running jobs through them, since jobs
    // don't belong to the list that began them.
    second.queue.follow(reported)
    expect(second.queue.list.value.map(({ status }) => status)).toEqual(['success', 'uploading'])
    await uploads[1].end()
    // The first list reported just the start. After `leave` the end of the uploads goes to the
    // second list.
    expect(first.events).toHaveLength(1)
    expect([second.last()[0], names(second.last()[1])]).toEqual(['ok', ['a', 'b']])
  })

  it('reports uploads that ended while no list was shown to the next list, so that the form gets the public addresses', async () => {
    const first = uploader()
    first.queue.add(photos('a', 'b'))
    const reported = first.last()[1]
    first.queue.leave()
    await uploads[0].end()
    await uploads[1].fail()
    const second = uploader()
    second.queue.follow(reported)
    // No upload is left whose end could trigger a report, so the second list has to report by
    // itself. It replaces the address of a and drops the failed b.
    await settled()
    expect(second.events).toEqual([['ok', [expect.objectContaining({ url: remote('a') })]]])
    expect(toasts).toEqual(['图片上传错误，请重新上传'])
  })
})

describe('photos still kept on the phone', () => {
  it('are uploaded by their address, even if the list has lost their other fields', async () => {
    const list = uploadKeptPhotos([{ url: remote('x') }, { url: kept('y'), size: 1 }, { url: '' }], 'date/202503/a')
    // `uploadKeptPhotos` awaits the job lookup before each photo, even where there is no job, so
    // the upload hasn't begun when the call returns.
    await settled()
    await uploads[0].end()
    expect(await list).toEqual([{ url: remote('x') }, { url: remote('y'), size: 9 }, { url: '' }])
    expect(uploads.map(({ folder }) => folder)).toEqual(['date/202503/a'])
  })

  it.each(['https://localhost/_capacitor_file_/data/databases/a.db', 'file:///data/a.db'])(
    'an address from a record that the app has never given out stays as it came: %s',
    async (url) => {
      const list = uploadKeptPhotos([{ url }, { url: 'blob:y' }], 'a')
      await settled()
      await uploads[0].end()
      // The single upload was that of "blob:y". A path that merely looks local must not make the
      // app send a file of its own.
      expect(await list).toEqual([{ url }, { url: remote('y'), size: 9 }])
    },
  )

  it('are rejected together if one photo fails', async () => {
    const list = uploadKeptPhotos([{ url: kept('y') }, { url: kept('z') }], 'a').catch(() => 'refused')
    await settled()
    await uploads[0].end()
    await uploads[1].fail()
    // The first photo had already been uploaded, yet no partial list comes back, so a record can't
    // be saved with a photo missing.
    expect(await list).toBe('refused')
  })

  it('wait for a running upload', async () => {
    const { queue, last } = uploader()
    queue.add(photos('a'))
    // The list still holds the local address. Its job is found and awaited, and its result
    // supplies the public address, so the photo isn't sent twice.
    const list = uploadKeptPhotos(last()[1], 'a')
    await uploads[0].end()
    expect(names(await list)).toEqual(['a'])
    expect(uploads).toHaveLength(1)
  })
})

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import type { EvalLayerResult, ResultListQuery } from '@/common/api/evalResults'
import { requestClient } from '@/common/utils/request'
import { openPage, settle } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { resultNow } from './askServer'
import { copiedVerdicts, loadVerdicts } from './loadVerdicts'
import { blankEntry, type ResultEntry } from './resultRules'
import { uploadPhotos } from './uploadedPhotos'
import { type ResultFormSettings, useResultForm } from './useResultForm'

/**
 * These photos have the address of an uploaded file. Photos that are still kept on this phone
 * appear in the tests as data URLs instead.
 */
const photo = (name: string) => ({ url: `https://a/${name}.png` })

vi.mock('@/common/upload/formPhotos', async (load) => ({
  ...(await load<object>()),
  uploadKeptPhotos: async (photos: { url: string }[]) =>
    photos.map(({ url }) => ({ url: url.replace('data:image/png;base64,', 'https://a/') })),
}))
vi.mock('@/common/api/evalResults', async (load) => ({
  ...(await load<object>()),
  // A query without `pointCode` falls back to 'NEW' and gets `server.listed`, read at each call. A
  // query for 'OLD' gets an empty list, as if the results had left that place.
  listPointItemResults: async ({ pointCode = 'NEW' }: ResultListQuery) => ({
    code: '0000',
    data: { data: pointCode === 'NEW' ? server.listed : [], totalPage: 1 },
  }),
}))

/** Results that the list shows. All of them were moved to another place. */
const server = vi.hoisted(() => ({ listed: [] as object[] }))

/** Opens the form of a stored result with these photos. `now` returns the server's photos at each save. */
const openForm = (
  photos: ResultEntry['photos'],
  now: () => ResultEntry['photos'],
  call: (result: EvalLayerResult) => Promise<unknown>,
  settings: Partial<ResultFormSettings> = {},
) =>
  openPage(() =>
    useResultForm({
      entry: { ...blankEntry(), handleCode: 'CY1', content: '漏水', photos, issueIds: ['1', '9'] },
      // Has the same `handleCode` as the entry, so `renew` merges it as the form's own result. A
      // different code would lead to `join`, which can stop the save.
      stored: async () => ({ handleCode: 'CY1', photos: now() }),
      target: () => ({ assignCode: 'XC1', assignDataCode: 'DT1', pointCode: null }),
      byButton: false,
      buttons: () => [],
      watermark: () => undefined,
      saving: () => ({ call }),
      ...settings,
    }),
  )

// The form holds 5 + 1 = 6 photos, which passes the first check. `renew` then adds the colleague's
// photo, and the second check refuses 7, before `call` runs.
test('photos that a colleague has added count for the limit, too', async () => {
  const stored = ['1', '2', '3', '4', '5'].map(photo)
  const call = vi.fn(async () => undefined)
  const { entry, submit } = await openForm(stored, () => [...stored, photo('6')], call)
  entry.photos = [...entry.photos, photo('7')]
  expect(await submit()).toBe(false)
  expect(shownToast.value?.text).toBe('图片至多6张，请删减')
  expect(call).not.toHaveBeenCalled()
})

test.each([
  ['is stored once', 'AAAA', (photos: ResultEntry['photos']) => photos, ['https://a/AAAA']],
  ['is gone if the user has removed it', 'BBBB', () => [], []],
])('after a lost response, a photo that was kept on this phone %s', async (_what, name, change, after) => {
  const sent: string[][] = []
  // Until the first save the server has no photos. After it, the server shows what that save
  // uploaded, although the form never got a response.
  const { entry, submit } = await openForm(
    [],
    () => (sent[0] ?? []).map((url) => ({ url })),
    async ({ images = [] }) => {
      sent.push((await uploadPhotos(images, 'XC1')).map(({ url }) => url))
      // Thrown only after the upload was recorded: the server has the photo, and just the response
      // is lost.
      if (sent.length === 1) throw { __isNetworkError: true }
    },
  )
  entry.photos = [{ url: `data:image/png;base64,${name}` }]
  await submit()
  entry.photos = change(entry.photos)
  expect(await submit()).toBe(true)
  expect(sent).toEqual([[`https://a/${name}`], after])
})

// The first `submit` meets a result with another `handleCode`, so `join` puts its text above the
// user's and stops the save. By the second `submit` the form has taken over 'R1'. The line '旧' and
// the photo, which the user removed, stay away, and only '更多' is added.
test("the user can shorten a colleague's text that has joined the form, and later lines still come in", async () => {
  const stored = { handleCode: 'R1', content: '旧\r\n同事的', photos: [photo('1')] }
  const call = vi.fn(async (_result: EvalLayerResult) => undefined)
  const form = await openForm([], () => [], call, { entry: blankEntry(), stored: async () => stored })
  form.entry.content = '我的'
  expect([await form.submit(), form.entry.content]).toEqual([false, '旧\n同事的\n我的'])
  form.entry.content = '同事的\n我的'
  form.entry.photos = []
  stored.content += '\r\n更多'
  expect(await form.submit()).toBe(true)
  expect(call.mock.calls[0][0]).toMatchObject({ handleCode: 'R1', content: '同事的\n更多\n我的', images: [] })
})

// '误写' was noted as sent before its response got lost. When the server shows it later, it counts
// as the user's own line, which the user has since replaced. Only '同事的' is new, and because it
// changes the text, `submit` returns false.
test("a colleague's line joins the form without the line above, which was sent without a response and corrected", async () => {
  const now: { stored?: Partial<ResultEntry> } = {}
  const call = vi.fn(async (_result: EvalLayerResult) => undefined).mockRejectedValueOnce({ __isNetworkError: true })
  const form = await openForm([], () => [], call, { entry: blankEntry(), stored: async () => now.stored })
  form.entry.content = '误写'
  await form.submit()
  form.entry.content = '我的'
  now.stored = { handleCode: 'R1', content: '误写\n同事的', photos: [] }
  expect([await form.submit(), form.entry.content]).toEqual([false, '我的\n同事的'])
})

// `seen` is the base and `entry` adds unconfirmed changes to it. The server shows these changes
// too, along with a colleague's line. Since they count as the user's own, replacing '误写' and
// clearing photo and suffix take effect, while '同事的' is kept.
test('entries that were sent without a response can be corrected and removed after the browser has reloaded the form', async () => {
  const seen = { ...blankEntry(), handleCode: 'CY1', content: '漏水' }
  const entry = { ...seen, content: '漏水\n误写', photos: [photo('1')], suffix: '东' }
  const call = vi.fn(async (_result: EvalLayerResult) => undefined)
  const stored = async () => ({ ...entry, content: '漏水\n误写\n同事的' })
  // The form edits the object that it gets as `entry`. It needs a copy here, because `stored`
  // reads `entry` at each call and would otherwise return the user's edits as the server's data.
  const form = await openForm([], () => [], call, { entry: { ...entry }, seen, stored })
  Object.assign(form.entry, { content: '漏水\n墙面发霉', photos: [], suffix: '' })
  expect(await form.submit()).toBe(true)
  expect(call.mock.calls[0][0]).toMatchObject({ content: '漏水\n墙面发霉\n同事的', images: [], suffix: '' })
})

/**
 * Lacks issue '9', which the entry of `openForm` has.
 */
const library = [{ assignDataCode: 'DT1', issues: [{ issueId: '1', name: '破损' }] }]
test.each([
  [
    "is sent if the server doesn't return its library: the phone's copy may be older",
    () => Promise.reject(new Error('503')),
    {},
    ['1', '9'],
  ],
  ['is sent by a form without a network', async () => library, { online: () => false }, ['1', '9']],
  ['is dropped once the library is loaded', async () => library, {}, ['1']],
])('an issue of the stored result that the library lacks %s', async (_what, answer, settings, sent) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(requestClient, 'get').mockImplementation((async () => ({ data: await answer() })) as never)
  // Runs before the form opens. The form drops unknown ids only by a library that the server has
  // returned. The `issues` setting, the same in all rows, isn't enough for that.
  await loadVerdicts('XC1', copiedVerdicts)
  const call = vi.fn(async (_result: EvalLayerResult) => undefined)
  const { submit } = await openForm([], () => [], call, { issues: () => library[0].issues, ...settings })
  expect(await submit()).toBe(true)
  expect(call.mock.calls[0][0].issueLst).toEqual(sent)
})

// The form holds the ids as texts, here '1'. `toContain` compares strictly, so the test passes
// only if the number 1 is sent.
test.each([
  ['the library', [{ issueId: 1, name: '破损' }], undefined],
  ['the stored result', undefined, [{ issueId: 1, issueFullTitle: '破损' }]],
])('ids of issues are sent as in %s', async (_what, issues, storedIssues) => {
  const call = vi.fn(async (_result: EvalLayerResult) => undefined)
  const settings = { issues: () => issues, storedIssues } as unknown as ResultFormSettings
  const { submit } = await openForm([], () => [], call, settings)
  expect(await submit()).toBe(true)
  expect(call.mock.calls[0][0].issueLst).toContain(1)
})

// The page asks for the place 'OLD', where the list is empty, so a result can only be found by a
// query without a place. Undefined makes `renew` send the entries as they are, whereas an empty
// `handleCode` reports a deleted result.
test.each([
  [
    "that was moved by a save without a response isn't taken for deleted",
    [],
    [{ code: '71', content: '漏水' }],
    { handleCode: '71', content: '漏水' },
  ],
  ['is also found by a number', [], [{ code: 71, scoreValue: 9, suffix: undefined }], { handleCode: '71', scoreValue: 9, suffix: '' }],
  ['that the list has never shown is still changed', [], [], undefined],
  ['that the list no longer shows was deleted', [{ code: '71' }], [], { handleCode: '' }],
])('a stored result %s', async (_what, before, now, entry) => {
  server.listed = before
  const fetchResult = await openPage(() =>
    resultNow({ assignCode: 'XC1', assignDataCode: 'DT1', communityId: '3001', pointCode: 'OLD' }, '71'),
  )
  // Lets the page finish reading the earlier list before the list is replaced. The last row
  // depends on it: '71' counts as deleted only if it was listed before.
  await settle()
  server.listed = now
  expect(await fetchResult({ handleCode: '71' } as EvalLayerResult)).toEqual(entry)
})

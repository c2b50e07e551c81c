/*
 * Sends calls to the demo backend and checks the reply codes, counts and lists that come back. One
 * login serves the whole file, while the records are reset before each test, so the fixed totals
 * below hold whatever an earlier test changed. Tests that change something read the state first,
 * make the call, then read again and compare.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { backend, call, codeOf, get, login, post, reset } from './testing/calls'

beforeAll(() => login())
beforeEach(reset)

// The path has no file ending, so the backend's last catch-all takes it for a call to a missing
// service, even when its first part isn't known to the API.
it('a path without a service gets a reply that says so', async () => {
  expect((await call('POST', '/new/service')).reply).toMatchObject({ code: '9999', msg: '演示服务未提供此接口' })
})

// The refused rows hold a local address directly, inside a list, and inside a JSON text. The
// accepted row shows that a local `previewUrl` or `path` does no harm beside a `url` that others
// can open.
it.each([
  [{ avatar: 'blob:http://localhost/1' }, false],
  [{ list: [{ url: 'data:image/png;base64,AA' }] }, false],
  [{ images: '["http://a/1.png","file:///storage/1.png"]' }, false],
  [{ nick: '新名字', list: [{ url: 'http://a/1.png', previewUrl: 'blob:1', path: 'file:///1' }] }, true],
])('refuses a photo that only its sender can read: %j is accepted: %s', async (body, accepted) => {
  expect((await codeOf('/sec/ma/user/info/update', body)) === '0000').toBe(accepted)
})

// Both ends of a range count: `bytes=4-7` is four bytes. A start beyond the end of the file gets
// the whole file with status 200.
it.each([
  ['bytes=4-7', 206, 'bytes 4-7/'],
  ['bytes=4-', 206, 'bytes 4-'],
  ['bytes=99999999-', 200, null],
])('lets a recording be heard from its middle: %s', async (asked, status, range) => {
  const path = '/oss/group1/demo/上门回访录音（陈慕华）.wav'
  const whole = Buffer.from(await (await backend.request(path)).arrayBuffer())
  const answer = await backend.request(path, { headers: { Range: asked } })
  // `subarray` leaves out its end, so the last byte 7 becomes 8. An undefined end reads to the end
  // of the file, and with status 200 both are undefined, which compares the whole file.
  const [from, to] = status === 206 ? [4, asked.endsWith('7') ? 8 : undefined] : []
  expect(answer.status).toBe(status)
  expect(Buffer.from(await answer.arrayBuffer())).toEqual(whole.subarray(from, to))
  if (range) expect(answer.headers.get('Content-Range')).toContain(range)
})

it('reading a message lowers the count and the count of its group', async () => {
  const counts = async () => [await get('/advice/event/user/noread/count'), (await get('/advice/event/user/noread/group/count'))[0].num]
  const [all, audit] = await counts()
  const { data } = await get('/advice/event/user/list', { groupCode: 'A0021000', pageNo: 1 })
  await post('/advice/event/read', { eventId: data[0].targetEventId })
  expect(await counts()).toEqual([all - 1, audit - 1])
})

it('an order moves on once, and the counts follow', async () => {
  const list = (status: number) => post('/order/user/apply/order/list', { applyStatus: [status], search: '', pageNo: 1, pageSize: 20 })
  const [waiting] = (await list(2)).data
  const accept = () => codeOf('/order/service/order/confirm', { applyCode: waiting.code, status: 3, feedback: '' })
  const passed = (await list(3)).totalCount
  // The elements are awaited in order, so the second attempt meets an order that has already moved
  // and is refused.
  expect([await accept(), await accept()]).toEqual(['0000', '9999'])
  expect([(await list(2)).totalCount, (await list(3)).totalCount]).toEqual([0, passed + 1])
})

it('deletes only the SIP account that is named', async () => {
  const accounts = async (): Promise<string[]> => {
    const { data } = await post('/cs/v2/sip/account/page', { callChannel: 8, search: '', telNick: '', pageNo: 1, pageSize: 20 })
    return data.map(({ account }: { account: string }) => account)
  }
  // Deleting the second account, not the first, leaves neighbours on both sides that have to
  // survive in their order.
  const [first, second, ...others] = await accounts()
  expect(await codeOf('/cs/v2/sip/account/del', { account: second })).toBe('0000')
  expect(await accounts()).toEqual([first, ...others])
})

it('pages the market by city and channel', async () => {
  const market = (query: Record<string, number>) => get('/order/good/market/list', { pageSize: 20, ...query })
  const first = await market({ pageNo: 1 })
  const last = await market({ pageNo: 3 })
  // 47 orders at 20 a page make 20 + 20 + 7, so the third page is the last and holds 7.
  expect([first.totalCount, first.totalPage, first.data.length, last.data.length]).toEqual([47, 3, 20, 7])
  expect((await market({ serviceChannel: 5 })).totalCount).toBe(4)
  const { cityId } = first.data[3]
  const there = await market({ cityCode: cityId })
  expect(new Set(there.data.map((order: { cityId: number }) => order.cityId))).toEqual(new Set([cityId]))
})

it("lists owners' meetings at risk, the most urgent first", async () => {
  const { data, totalCount } = await post('/poll/subject/warning/page', { pageNo: 1, pageSize: 3 })
  const left = data.map((row: { hours: number; days: number }) => [row.hours, row.days])
  expect([totalCount, left]).toEqual([
    22,
    [
      [18, 0],
      [0, 3],
      [0, 5],
    ],
  ])
})

it('pages signatures, and an audited signature moves to another list', async () => {
  const list = (checkStatus: number) => get('/sms/sign/manage/list', { communityName: '', checkStatus, page: 1, rows: 20 })
  const { rows, total } = await list(1)
  await post('/sms/sign/check/quick', { signId: rows[0].signId, checkStatus: 3, checkDesc: '' })
  expect([(await list(-1)).total, (await list(1)).total]).toEqual([12, total - 1])
})

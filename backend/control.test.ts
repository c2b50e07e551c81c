/*
 * Checks the control calls under /_backend by their effect on the ordinary calls that follow.
 * Several tests store an order with `next`, call the same path, and then read what is left through
 * a further call or the list of seen calls. Each test begins with a reset and a login, so orders
 * and counts don't carry over.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { backend, call, get, login, post, reset, sent } from './testing/calls'

const path = '/sec/ma/user/info'

beforeEach(async () => {
  await reset()
  await login()
})

it('refuses an expired token with 302 and no address to follow', async () => {
  await reset()
  expect((await call('GET', path)).status, 'a reset leaves the logins').toBe(200)
  await post('/_backend/expire')
  expect(await call('GET', path)).toMatchObject({ status: 302, location: null })
})

// The Origin is compared without its scheme but with its port, so localhost:3000 is refused at
// localhost:8080, and `null` equals no host. The last case sends no Origin and is refused for the
// name in its address.
it.each([
  ['a page of another origin', 'http://localhost/_backend/requests', { Origin: 'https://elsewhere.example' }],
  ['another server on this machine', 'http://localhost:8080/_backend/requests', { Origin: 'http://localhost:3000' }],
  ['an uploaded file, which is sandboxed', 'http://localhost/_backend/requests', { Origin: 'null' }],
  ['a page whose name was led to this machine', 'http://elsewhere.example/_backend/requests', {}],
])('tells %s nothing', async (_who, address, headers) => {
  expect(await backend.request(address, { headers })).toMatchObject({ status: 403 })
  expect(await backend.request('http://127.0.0.1/_backend/requests', { headers: { Origin: 'http://127.0.0.1' } })).toMatchObject({
    status: 200,
  })
})

it('gives the ordered responses in turn, then the usual response', async () => {
  await post('/_backend/next', { path, times: 2, code: '1234', msg: '坏了' })
  await post('/_backend/next', { path, status: 500, body: {} })
  const seen = []
  for (let index = 0; index < 4; index++) {
    const { status, reply } = await call('GET', path)
    seen.push([status, reply.code])
  }
  // `times: 2` keeps the first order for a second call; the other order counts once. Its body `{}`
  // has no code, hence undefined.
  expect(seen).toEqual([
    [200, '1234'],
    [200, '1234'],
    [500, undefined],
    [200, '0000'],
  ])
  expect(await sent(path)).toHaveLength(4)
})

it('carries a call out before it loses the response', async () => {
  await post('/_backend/next', { path: '/advice/event/user/all/read', drop: true })
  await expect(post('/advice/event/user/all/read')).rejects.toThrow()
  // The order holds no response of its own, so the call ran before its body broke off, and nothing
  // is unread.
  expect(await get('/advice/event/user/noread/count')).toBe(0)
})

it('holds a call until the release, and drops a call that is held during a reset', async () => {
  const read = () =>
    post('/advice/event/user/all/read').then(
      () => 'carried out',
      () => 'dropped',
    )
  const hold = () => post('/_backend/next', { path: '/advice/event/user/all/read', hold: true })
  await hold()
  const first = read()
  expect(await get('/advice/event/user/noread/count')).toBeGreaterThan(0)
  await post('/_backend/release')
  expect([await first, await get('/advice/event/user/noread/count')]).toEqual(['carried out', 0])
  await hold()
  // Clears `hold` on the order still stored, so the later call takes the order and passes.
  await post('/_backend/release')
  expect(await read(), 'the release came before the call').toBe('carried out')
  await hold()
  const second = read()
  // The third call must arrive before the reset. Otherwise the reset would remove its order first,
  // and the call would be carried out.
  await vi.waitFor(async () => expect(await sent('/advice/event/user/all/read')).toHaveLength(3))
  await post('/_backend/reset')
  expect([await second, (await get('/advice/event/user/noread/count')) > 0]).toEqual(['dropped', true])
})

it('lists the calls, an upload with its fields', async () => {
  const code = await get('/sec/oss/temp/code')
  const upload = async () => {
    const form = new FormData()
    for (const [key, value] of Object.entries({ code, path: '//app', filename: '门.txt' })) form.set(key, value)
    form.set('file', new File(['photo'], 'a.txt', { type: 'text/plain' }))
    return (await backend.request('/oss/upload', { method: 'POST', body: form })).json()
  }
  const answer = await upload()
  const file = await backend.request(`${answer.domain}${answer.path}!100!100`)
  // The second upload reuses the code and gets 1.
  expect([answer.retcode, await file.text(), (await upload()).retcode]).toEqual([0, 'photo', 1])
  expect((await sent('/oss/upload'))[0]).toMatchObject({ method: 'POST', body: { code, file: { name: 'a.txt', size: 5 } } })
})

import { beforeEach, describe, expect, it } from 'vitest'
import { createBackend } from './app'
import { digest } from './records/users'

const backend = createBackend()

async function call(method: 'GET' | 'POST', path: string, body?: unknown, token = '') {
  const response = await backend.request(path, {
    method,
    headers: { 'Content-Type': 'application/json', 'X-Token': token },
    body: body === undefined ? undefined : JSON.stringify(body),
  })
  return { status: response.status, location: response.headers.get('location'), reply: await response.json() }
}

const login = (phone: string, password = 'abc12345', clientCode = 'phone-1') =>
  call('POST', '/sec/login/direct/ma', { phone, password: digest(password), clientCode }).then(({ reply }) => reply)

const operator = () => login('13800000001').then(({ data }) => data as string)

/** Passes the slider and answers the id and digits of the SMS. */
async function smsFor(phone: string) {
  const check = await call('POST', '/api/sec/captcha/aliyun/check', { captchaVerifyParam: '{"travel":1}' })
  const checkToken = check.reply.data
  const sent = await call('POST', '/advice/message/sms/system/captcha', { phone, checkToken })
  const { reply: list } = await call('GET', '/_backend/sms')
  return { checkToken, checkCode: sent.reply.data.adviceCode, validCode: list.at(-1)?.validCode }
}

beforeEach(() => call('POST', '/_backend/reset'))

describe('logging in', () => {
  it.each([
    ['13800000001', 'abc12345', '0000'],
    ['13800000001', 'abc123456', '1002'],
    ['13800000009', 'abc12345', '1001'],
    ['13800000003', 'abc12345', '1000'],
  ])('%s with %s answers %s', async (phone, password, code) => {
    expect((await login(phone, password)).code).toBe(code)
  })

  it('accepts an unknown device after an SMS to the account', async () => {
    expect((await login('13800000003')).data).toBe('13800000003')
    const { checkCode, validCode } = await smsFor('13800000003')
    const device = { phone: '13800000003', clientCode: 'phone-1', checkCode }
    expect((await call('POST', '/sec/ma/register/client/bysms', { ...device, validCode: '000000' })).reply.code).not.toBe('0000')
    await call('POST', '/sec/ma/register/client/bysms', { ...device, validCode })
    expect((await login('13800000003')).code).toBe('0000')
  })

  it('sends one SMS for one passed slider, and none for a missed one', async () => {
    const { checkToken } = await smsFor('13800000001')
    const again = await call('POST', '/advice/message/sms/system/captcha', { phone: '13800000001', checkToken })
    expect(again.reply.code).not.toBe('0000')
    const missed = await call('POST', '/api/sec/captcha/aliyun/check', { captchaVerifyParam: '{"travel":0.6}' })
    expect(missed.reply.data).toBe('')
  })

  it('lets a terminal in once a phone has confirmed its code', async () => {
    const token = await operator()
    const { key } = (await call('GET', '/sec/login/qrcode/captcha')).reply.data
    const status = async () => (await call('GET', `/sec/login/qrcode/status?key=${key}`)).reply.data
    expect((await status()).status).toBe(1)
    const { tempToken } = (await call('POST', '/sec/login/qrcode/preconfirm', { key }, token)).reply.data
    expect(await status()).toMatchObject({ status: 2, phone: '13800000001' })
    await call('POST', '/sec/login/qrcode/confirm', { tempToken }, token)
    const confirmed = await status()
    const { reply } = await call('GET', '/sec/ma/user/info', undefined, confirmed.token)
    expect([confirmed.status, reply.data.userInfo.phone]).toEqual([3, '13800000001'])
  })
})

describe('control calls', () => {
  it('answers an expired token with 302 and no address to follow', async () => {
    const token = await operator()
    await call('POST', '/_backend/reset')
    expect((await call('GET', '/sec/ma/user/info', undefined, token)).status).toBe(200)
    await call('POST', '/_backend/expire')
    expect(await call('GET', '/sec/ma/user/info', undefined, token)).toMatchObject({ status: 302, location: null })
  })

  it('gives ordered answers in turn, then its own', async () => {
    const path = '/sec/ma/user/info'
    const token = await operator()
    await call('POST', '/_backend/next', { path, times: 2, code: '1234', msg: '坏了' })
    await call('POST', '/_backend/next', { path, status: 500, body: {} })
    const seen = []
    for (let index = 0; index < 4; index++) {
      const { status, reply } = await call('GET', path, undefined, token)
      seen.push([status, reply.code])
    }
    expect(seen).toEqual([[200, '1234'], [200, '1234'], [500, undefined], [200, '0000']])
    expect((await call('GET', `/_backend/requests?path=${path}`)).reply).toHaveLength(4)
  })

  it('carries a call out before it drops the answer', async () => {
    const token = await operator()
    await call('POST', '/_backend/next', { path: '/advice/event/user/all/read', drop: true })
    await expect(call('POST', '/advice/event/user/all/read', {}, token)).rejects.toThrow()
    expect((await call('GET', '/advice/event/user/noread/count', undefined, token)).reply.data).toBe(0)
  })

  it('lists what was called, an upload with its fields', async () => {
    const token = await operator()
    const code = (await call('GET', '/sec/oss/temp/code', undefined, token)).reply.data
    const upload = async () => {
      const form = new FormData()
      for (const [key, value] of Object.entries({ code, path: '//app', filename: '门.txt' })) form.set(key, value)
      form.set('file', new File(['photo'], 'a.txt', { type: 'text/plain' }))
      return (await backend.request('/oss/upload', { method: 'POST', body: form })).json()
    }
    const { retcode, domain, path } = await upload()
    const file = await backend.request(`${domain}${path}!100!100`)
    expect([retcode, await file.text(), (await upload()).retcode]).toEqual([0, 'photo', 1])
    const { reply } = await call('GET', '/_backend/requests?path=/oss/upload')
    expect(reply[0]).toMatchObject({ method: 'POST', body: { code, file: { name: 'a.txt', size: 5 } } })
  })
})

describe('changes', () => {
  it.each([
    [{ avatar: 'blob:http://localhost/1' }, false],
    [{ list: [{ url: 'data:image/png;base64,AA' }] }, false],
    [{ images: '["http://a/1.png","file:///storage/1.png"]' }, false],
    [{ nick: '新名字', list: [{ url: 'http://a/1.png', previewUrl: 'blob:1', path: 'file:///1' }] }, true],
  ])('of %j: accepted %s', async (body, accepted) => {
    const { reply } = await call('POST', '/sec/ma/user/info/update', body, await operator())
    expect(reply.code === '0000').toBe(accepted)
  })

  it('a read message lowers the count and its group', async () => {
    const token = await operator()
    const counts = async () => {
      const all = await call('GET', '/advice/event/user/noread/count', undefined, token)
      const groups = await call('GET', '/advice/event/user/noread/group/count', undefined, token)
      return [all.reply.data, groups.reply.data[0].num]
    }
    const [all, audit] = await counts()
    const { reply } = await call('GET', '/advice/event/user/list?groupCode=A0021000&pageNo=1', undefined, token)
    await call('POST', '/advice/event/read', { eventId: reply.data.data[0].targetEventId }, token)
    expect(await counts()).toEqual([all - 1, audit - 1])
  })

  it('an order moves on once, and the counts follow', async () => {
    const token = await operator()
    const list = async (applyStatus: number[]) =>
      (await call('POST', '/order/user/apply/order/list', { applyStatus, search: '', pageNo: 1, pageSize: 20 }, token)).reply.data
    const [waiting] = (await list([2])).data
    const accept = () => call('POST', '/order/service/order/confirm', { applyCode: waiting.code, status: 3, feedback: '' }, token)
    const passed = (await list([3])).totalCount
    expect([(await accept()).reply.code, (await accept()).reply.code]).toEqual(['0000', '9999'])
    expect([(await list([2])).totalCount, (await list([3])).totalCount]).toEqual([0, passed + 1])
  })
})

it('pages the market by city and channel', async () => {
  const token = await operator()
  const market = async (query: string) => (await call('GET', `/order/good/market/list?pageSize=20&${query}`, undefined, token)).reply.data
  const first = await market('pageNo=1')
  const last = await market('pageNo=3')
  expect([first.totalCount, first.totalPage, first.data.length, last.data.length]).toEqual([47, 3, 20, 7])
  expect((await market('serviceChannel=5')).totalCount).toBe(4)
  const { cityId } = first.data[3]
  const there = await market(`cityCode=${cityId}`)
  expect(new Set(there.data.map((order: { cityId: number }) => order.cityId))).toEqual(new Set([cityId]))
})

it('tells a path that no service answers', async () => {
  for (const path of ['/wj/survey/page', '/new/service']) {
    expect((await call('POST', path, {})).reply).toMatchObject({ code: '9999', msg: '演示服务未提供此接口' })
  }
})

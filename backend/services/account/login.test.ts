/*
 * Tests logging in by password, from an unknown device and by QR code, through the same calls that
 * a client makes. Records are reset before each test. Tests that need an SMS get it from smsFor,
 * which passes the slider first because the SMS call takes a slider token.
 */
import { beforeEach, expect, it } from 'vitest'
import { codeOf, get, login, post, reset, sentSms, useToken } from '../../testing/calls'

beforeEach(reset)

/** Passes the slider and requests an SMS. Returns the token from the slider, and the id and digits of the SMS. */
async function smsFor(phone: string) {
  const checkToken = await post('/api/sec/captcha/aliyun/check', { captchaVerifyParam: '{"travel":1}' })
  const { adviceCode } = await post('/advice/message/sms/system/captcha', { phone, checkToken })
  return { checkToken, checkCode: adviceCode, validCode: (await sentSms()).at(-1)?.validCode }
}

// The second row has a wrong password, the third a phone without an account, and the fourth a
// right password on a device that the account hasn't accepted.
it.each([
  ['13800000001', 'abc12345', '0000'],
  ['13800000001', 'abc123456', '1002'],
  ['13800000009', 'abc12345', '1001'],
  ['13800000003', 'abc12345', '1000'],
])('%s with %s answers %s', async (phone, password, code) => {
  expect((await login(phone, password)).code).toBe(code)
})

it('accepts an unknown device after an SMS to the account', async () => {
  // The refusal carries the login of the account as its data.
  expect((await login('13800000003')).data).toBe('13800000003')
  const { checkCode, validCode } = await smsFor('13800000003')
  const device = { phone: '13800000003', clientCode: 'phone-1', checkCode }
  // Wrong digits mustn't use up the SMS, as the next call passes with the same checkCode.
  expect(await codeOf('/sec/ma/register/client/bysms', { ...device, validCode: '000000' })).not.toBe('0000')
  await post('/sec/ma/register/client/bysms', { ...device, validCode })
  expect((await login('13800000003')).code).toBe('0000')
})

it('sends one SMS after a passed slider, and none after a missed slider', async () => {
  const { checkToken } = await smsFor('13800000001')
  // smsFor has already spent this token, so a second request with it has to fail.
  expect(await codeOf('/advice/message/sms/system/captcha', { phone: '13800000001', checkToken })).not.toBe('0000')
  const missed = await post('/api/sec/captcha/aliyun/check', { captchaVerifyParam: '{"travel":0.6}' })
  expect(missed).toBeNull()
  expect(await codeOf('/advice/message/sms/system/captcha', { phone: '13800000001', checkToken: missed })).not.toBe('0000')
  expect(await sentSms()).toHaveLength(1)
})

it('lets a terminal in once a phone has confirmed its code', async () => {
  await login()
  const { key } = await get('/sec/login/qrcode/captcha')
  const status = () => get('/sec/login/qrcode/status', { key })
  // Status 1 means that the key is shown but not yet scanned.
  expect((await status()).status).toBe(1)
  const { tempToken } = await post('/sec/login/qrcode/preconfirm', { key })
  expect(await status()).toMatchObject({ status: 2, phone: '13800000001' })
  await post('/sec/login/qrcode/confirm', { tempToken })
  const confirmed = await status()
  // From here on the calls use the terminal's token, so the phone number below shows whose session
  // the confirmation started.
  useToken(confirmed.token)
  expect([confirmed.status, (await get('/sec/ma/user/info')).userInfo.phone]).toEqual([3, '13800000001'])
})

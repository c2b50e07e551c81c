/*
 * Serves the slider script and exchanges a completed slide for a random token, which is kept in
 * `checkTokens`.
 */
import { randomUUID } from 'node:crypto'
import slider from '../../captcha/slider.js?raw'
import { checkTokens } from '../../records/account/sms'
import { service, withoutLogin } from '../../service'

export default service({
  'GET /captcha/slider.js': withoutLogin(
    () => new Response(slider, { headers: { 'Content-Type': 'text/javascript; charset=UTF-8', 'Cache-Control': 'no-cache' } }),
  ),

  // Only a slide to the end passes and gets a token.
  'POST /api/sec/captcha/aliyun/check': withoutLogin(({ body }) => {
    const { travel } = JSON.parse(body.captchaVerifyParam || '{}')
    // Negated so that a missing `travel` is refused too: undefined >= 0.98 is false. A travel of
    // 0.97 also gets the empty text.
    if (!(travel >= 0.98)) return ''
    const token = randomUUID()
    checkTokens.push(token)
    return token
  }),
})

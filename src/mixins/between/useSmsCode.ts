import { reactive, ref } from 'vue'
import { sendSmsCaptcha } from '@/common/api/sms'
import { canGoOn } from '@/common/utils/canGoOn'
import { phoneFault } from '@/common/utils/phoneNumber'
import { sayFailure } from '@/common/utils/requestFailures'
import { toast, withBusy } from '@/runtime'
import { useCodeCountDown } from '../touch/useCountDown'

interface SmsCodeOptions {
  /** Name of the count-down until the next code. The count-down goes on when the page closes. */
  name: string
  phone: () => string
  seconds?: number
  /** Returns the text of the button during the count-down. */
  countingText?: (left: number) => string
  /** Toast for a user who asks for the next code too early. */
  tooEarlyText?: string
  busyText?: string
  sentText?: (phone: string) => string
  /** Called after each code that was sent. */
  sent?: (phone: string) => void
}

/**
 * Sends a code by SMS that proves a phone number. A tap checks `mayAsk()` and opens the captcha. `send` takes the token of the
 * captcha that the user has solved.
 */
export function useSmsCode({
  name,
  phone,
  seconds,
  countingText,
  tooEarlyText = '倒计时结束后再发送',
  busyText = '加载中',
  sentText = () => '验证码已发送',
  sent,
}: SmsCodeOptions) {
  const { left, tips, start } = useCodeCountDown(name, seconds, countingText)
  /** Id of the SMS, with which the typed digits are checked. */
  const checkCode = ref('')

  const mayAsk = () => canGoOn(phoneFault(phone()) || (left.value > 0 && tooEarlyText))

  async function send(checkToken: string): Promise<void> {
    const receiver = phone()
    const answer = await withBusy(busyText, () => sendSmsCaptcha({ phone: receiver, checkToken })).catch(sayFailure)
    if (!answer) return
    if (!answer.data?.success) return void toast('验证码发送错误')
    checkCode.value = answer.data.adviceCode
    start()
    void toast(sentText(receiver))
    sent?.(receiver)
  }

  return reactive({ left, tips, checkCode, mayAsk, send })
}

export type SmsCode = ReturnType<typeof useSmsCode>

import { clientHeaders, type ReplyEnvelope } from '@/common/utils/request'
import { settings } from '@/config/settings'
import { httpRequest } from '@/device/http'
import { muteAliCaptchaConsoleError, restoreConsoleError } from './captchaConsole'
import type { CaptchaObject, CaptchaResult } from './captchaScript'

const captchaCheckPath = '/api/sec/captcha/aliyun/check'
const failedSlide: CaptchaResult = { captchaResult: false, bizResult: false }

export interface Captcha {
  /** Opens the slider. The script must have been loaded. */
  show(): void
  close(): void
  destroy(): void
}

interface CaptchaHost {
  SceneId: string
  prefix: string
  /** Two empty elements for the captcha's script. */
  element: HTMLElement
  button: HTMLElement
  /** Called when the user has passed the slider. The check token is valid for one SMS. */
  passed(checkToken: string): void
  closed(): void
}

/** Captcha that was opened last. The script finds its two elements by fixed ids, which only one captcha may have at a time. */
let owner: Captcha | undefined

export function captchaRenderModule(host: CaptchaHost): Captcha {
  let captchaInstance: CaptchaObject | undefined
  let isOpen = false
  let checkToken = ''
  let cleanupTimer: ReturnType<typeof setTimeout> | undefined

  const closeButton = () => document.getElementById('aliyunCaptcha-btn-close')

  function noticeClosing(event: Event) {
    if (closeButton()?.contains(event.target as Node)) hasClosed()
  }

  function hasClosed() {
    document.removeEventListener('click', noticeClosing, true)
    isOpen = false
    host.closed()
  }

  function buildCaptcha() {
    if (captchaInstance) return
    muteAliCaptchaConsoleError()
    captchaInstance = window.initAliyunCaptcha!({
      SceneId: host.SceneId,
      prefix: host.prefix,
      mode: 'popup',
      element: '#captcha-element',
      button: '#captcha-button',
      slideStyle: { width: 320, height: 40 },
      language: 'cn',
      captchaVerifyCallback,
      onBizResultCallback,
    })
  }

  async function captchaVerifyCallback(captchaVerifyParam: string): Promise<CaptchaResult> {
    const answer = await checkSlide(captchaVerifyParam).catch(() => '')
    // If the user has closed the slider meanwhile, no SMS is sent.
    if (!answer || !isOpen) return failedSlide
    checkToken = answer
    return { captchaResult: true, bizResult: true }
  }

  function onBizResultCallback(bizResult: boolean) {
    if (!checkToken) return
    const token = checkToken
    checkToken = ''
    cleanupTimer = setTimeout(cleanupDOM, 500)
    if (!bizResult) return
    captcha.close()
    hasClosed()
    host.passed(token)
  }

  function cleanupDOM() {
    clearTimeout(cleanupTimer)
    cleanupTimer = undefined
    document.getElementById('aliyunCaptcha-mask')?.remove()
    document.getElementById('aliyunCaptcha-window-popup')?.remove()
    try {
      captchaInstance?.destroy()
    } catch {
      // The instance is dropped in any case.
    }
    captchaInstance = undefined
  }

  const captcha: Captcha = {
    show() {
      if (cleanupTimer) cleanupDOM()
      if (owner !== captcha) owner?.destroy()
      owner = captcha
      host.element.id = 'captcha-element'
      host.button.id = 'captcha-button'
      buildCaptcha()
      muteAliCaptchaConsoleError()
      document.addEventListener('click', noticeClosing, true)
      isOpen = true
      host.button.click()
    },
    close: () => closeButton()?.click(),
    destroy() {
      if (owner !== captcha) return
      owner = undefined
      restoreConsoleError()
      hasClosed()
      cleanupDOM()
      host.element.removeAttribute('id')
      host.button.removeAttribute('id')
    },
  }
  return captcha
}

/** Returns the check token; empty if the slide missed or the server failed. Of a reply only `data` counts, whatever its `code`. */
async function checkSlide(captchaVerifyParam: string): Promise<string> {
  const headers = clientHeaders()
  if (!headers['X-Token']) delete headers['X-Token']
  headers['Content-Type'] = 'application/json; charset=UTF-8'
  headers.Accept = 'application/json'
  const { statusCode, data: reply } = await httpRequest({
    url: settings.captchaHost + captchaCheckPath,
    method: 'POST',
    headers,
    body: { captchaVerifyParam },
  })
  return (statusCode === 200 && (reply as ReplyEnvelope<string> | null)?.data) || ''
}

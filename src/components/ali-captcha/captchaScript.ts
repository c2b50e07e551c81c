import { settings } from '@/config/settings'
import { muteAliCaptchaConsoleError, restoreConsoleError } from './captchaConsole'

export interface CaptchaResult {
  captchaResult: boolean
  bizResult: boolean
}

/** Options of the function that the script provides. */
interface CaptchaOptions {
  SceneId: string
  prefix: string
  mode: 'popup'
  /** Selectors of the element that holds the slider, and of the element whose click opens the slider. */
  element: string
  button: string
  slideStyle: { width: number; height: number }
  language: string
  captchaVerifyCallback(captchaVerifyParam: string): Promise<CaptchaResult>
  onBizResultCallback(bizResult: boolean): void
}

export interface CaptchaObject {
  destroy(): void
}

declare global {
  interface Window {
    initAliyunCaptcha?: (options: CaptchaOptions) => CaptchaObject
  }
}

let scriptLoadPromise: Promise<void> | undefined

export const isScriptLoaded = () => Boolean(window.initAliyunCaptcha)

/** Loads the script once for all callers. After a failure the next call tries again. */
export function loadScript(): Promise<void> {
  if (isScriptLoaded()) return Promise.resolve()
  muteAliCaptchaConsoleError(10000)
  scriptLoadPromise ??= insertScript().then(
    () => muteAliCaptchaConsoleError(),
    (error) => {
      scriptLoadPromise = undefined
      restoreConsoleError()
      throw error
    },
  )
  return scriptLoadPromise
}

function insertScript(): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.id = 'aliyun-captcha-script'
    script.src = settings.captchaScript
    // A script element that has failed fires no further event: the next try needs a new element.
    const fail = () => {
      script.remove()
      reject(new Error("The captcha can't be loaded"))
    }
    script.onload = () => (isScriptLoaded() ? resolve() : fail())
    script.onerror = fail
    document.head.appendChild(script)
  })
}

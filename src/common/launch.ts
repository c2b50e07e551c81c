import { closeSplash, quitApp } from '@/device/app'
import { privacyAgreed } from '@/device/privacy'
import { isPdaTerminal } from '@/device/system'
import { clearStorage, runtimeObject, setStorage, settleFirstPage } from '@/runtime'
import { setupAndroidBackFallback } from './backKeyFallback'
import { initPushClient, restoreSession } from './utils/auth'
import { listenForPush } from './push/pushLink'
import { installAppMenuInterceptor } from './apps/rights'
import { watchOrganisation } from './organisationWatch'

/** Starts the app's services, and closes the splash screen, which covers the pages. Runs once, at the start of the app. */
export function onLaunch(): void {
  // No data may leave the phone before the user has agreed to the privacy policy.
  if (!privacyAgreed()) return quitApp()

  offerSavingOfPreviews()
  setStorage('app_update_close', 0)
  closeSplashAfter(3000, '兜底关闭')
  if (isPdaTerminal()) {
    console.info('clearStorageSync')
    clearStorage()
  }
  setupAndroidBackFallback()
  installAppMenuInterceptor()
  watchOrganisation()
  restoreSession(() => {
    endLaunch()
    listenForPush()
  }, endLaunch)
}

function endLaunch(): void {
  settleFirstPage()
  closeSplashAfter(500, '主动关闭')
  void initPushClient()
}

function closeSplashAfter(ms: number, reason: string): void {
  setTimeout(() => {
    console.info(`${reason} closeSplashscreen`)
    closeSplash()
  }, ms)
}

const patched = '__previewImagePatched__'

/** Adds "保存图片到相册" to every image preview, unless its page sets its own actions. */
function offerSavingOfPreviews(): void {
  if (runtimeObject[patched]) return
  runtimeObject[patched] = true
  const preview = runtimeObject.previewImage
  runtimeObject.previewImage = async (options) => {
    const { withSaveImageAction, withShownAddresses } = await import('./utils/previewImage')
    return preview(withSaveImageAction(await withShownAddresses(options)))
  }
}

import { quitApp } from '@/device/app'
import { systemInfo } from '@/device/system'
import { onUnhandledBackKey, pageStack, runtimeObject, toast } from '@/runtime'

interface PageSnapshot {
  length: number
  path: string
  /** The page listens to the back key itself. */
  handleAndroidBackKey: boolean
}

const installed = '__brindllAndroidBackFallback__'
const delay = 250
const quitWindow = 2000
let pending = false
let lastBackTime = 0

/** Quits the app if the user presses Android's back key twice within 2 s on a root page. The runtime leaves this to the app. */
export function setupAndroidBackFallback(): void {
  if (systemInfo().platform !== 'android' || runtimeObject[installed]) return
  runtimeObject[installed] = true
  onUnhandledBackKey(handleAndroidBackKeydown)
  log('registered')
}

function handleAndroidBackKeydown(): void {
  if (pending) return log('skip pending')
  const pressedOn = getAndroidBackPageSnapshot()
  if (!pressedOn) return log('skip no current page')
  if (pressedOn.handleAndroidBackKey) return log('skip page handles back', pressedOn.path)
  pending = true
  log('received', pressedOn)
  // Waits a moment before reacting: if a page is just opening or closing, the press was meant for that page.
  setTimeout(() => {
    pending = false
    handleAndroidBackFallbackAfterDelay(pressedOn)
  }, delay)
}

function handleAndroidBackFallbackAfterDelay(from: PageSnapshot): void {
  const latest = getAndroidBackPageSnapshot()
  if (latest?.length !== from.length || latest.path !== from.path) return log('page changed, skip fallback', { from, latest })
  const now = Date.now()
  if (now - lastBackTime < quitWindow) {
    log('quit runtime')
    return quitApp()
  }
  lastBackTime = now
  log('root page toast')
  void toast('再按一次退出应用')
}

function getAndroidBackPageSnapshot(): PageSnapshot | undefined {
  const pages = pageStack()
  const top = pages[pages.length - 1]
  return top && { length: pages.length, path: top.fullPath, handleAndroidBackKey: top.options.handleAndroidBackKey }
}

const log = (step: string, ...details: unknown[]) => console.info(`[android-back-fallback] ${step}`, ...details)

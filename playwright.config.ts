import { defineConfig } from '@playwright/test'
import './tests/clock'

const inCI = Boolean(process.env.CI)

// Besides each page Chromium runs the suggestions of its address bar, which nobody sees: a third of all work. Of several
// such switches the last one counts, so the test tool's own features stand here too.
const withoutFeatures = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'AimEnabled',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'ThirdPartyStoragePartitioning',
]

// Workers find "localhost" on the threads that also read files: of the usual four none may be free for seconds.
process.env.UV_THREADPOOL_SIZE ??= '32'

// The tests and their servers use the time zone of the browser's pages.
const timezoneId = 'Asia/Shanghai'
process.env.TZ = timezoneId

export default defineConfig({
  testDir: 'tests',
  // Those in a phone's package have a configuration of their own.
  testIgnore: 'tests/phone/**',
  fullyParallel: true,
  forbidOnly: inCI,
  retries: 2,
  workers: '100%',
  // Only what hangs may meet these limits, however busy the machine is.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: [['list'], ['./tests/summary.ts']],
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId,
    actionTimeout: 30_000,
    launchOptions: {
      executablePath: process.env.CHROMIUM_PATH || undefined,
      args: [`--disable-features=${withoutFeatures}`, '--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
  },
})

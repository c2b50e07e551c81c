import { defineConfig } from '@playwright/test'
import './tests/clock'

const inCI = Boolean(process.env.CI)

// Browser features that the tests turn off. The suggestions of the address bar alone cost a third of all work. The browser obeys only
// the last `--disable-features`, so the list repeats the features that Playwright turns off.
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

// Node looks up "localhost" on the same threads that read files. The usual four threads can all be busy for seconds.
process.env.UV_THREADPOOL_SIZE ??= '32'

// The tests and their servers use the time zone of the browser's pages.
const timezoneId = 'Asia/Shanghai'
process.env.TZ = timezoneId

export default defineConfig({
  testDir: 'tests',
  // Tests in a phone's package have their own configuration; the simulations are unit tests.
  testIgnore: ['tests/phone/**', 'tests/simulation/**'],
  fullyParallel: true,
  forbidOnly: inCI,
  retries: 2,
  workers: '100%',
  // Only a test that hangs reaches these limits, however busy the machine is.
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

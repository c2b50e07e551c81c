// Writes the app's id, version and WeChat settings into the Xcode project. Capacitor runs this script whenever it copies a build.
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from './prepare.mjs'

const { CAPACITOR_PLATFORM_NAME, CAPACITOR_CONFIG, VITE_WECHAT_APP_ID, VITE_WECHAT_UNIVERSAL_LINK } = process.env

if (CAPACITOR_PLATFORM_NAME === 'ios') {
  const { appId } = JSON.parse(CAPACITOR_CONFIG)
  const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const settings = {
    PRODUCT_BUNDLE_IDENTIFIER: appId,
    MARKETING_VERSION: version,
    CURRENT_PROJECT_VERSION: version,
    // Neither value may be empty, though without WeChat both are unused.
    WECHAT_SCHEME: VITE_WECHAT_APP_ID || appId,
    UNIVERSAL_LINK_HOST: new URL(VITE_WECHAT_UNIVERSAL_LINK || 'https://localhost').host,
  }
  writeFileSync(
    join(root, 'ios/package.xcconfig'),
    Object.entries(settings)
      .map(([name, value]) => `${name} = ${value}\n`)
      .join(''),
  )
}

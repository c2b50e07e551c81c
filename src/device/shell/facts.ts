import type { DeviceFacts } from '../contract'
import { App, Device, PhoneServices } from './plugins'

/** What the phone tells about itself; asked for once, before the app is created. */
export async function readShellFacts(): Promise<DeviceFacts> {
  const [app, device, { identifier }, services] = await Promise.all([App.getInfo(), Device.getInfo(), Device.getId(), PhoneServices.describe()])
  return {
    platform: /harmony/i.test(navigator.userAgent) ? 'harmonyos' : device.platform === 'ios' ? 'ios' : 'android',
    osVersion: device.osVersion,
    brand: device.manufacturer,
    model: device.model,
    deviceId: identifier,
    appName: app.name,
    appVersion: app.version,
    appVersionCode: app.build,
    insets: measureInsets(),
    sdk: device.androidSDKVersion ?? null,
    targetSdk: services.targetSdk ?? null,
    wechatInstalled: services.wechatInstalled,
    grantedPermissions: services.grantedPermissions ?? [],
  }
}

/** Only style sheets know what the status line and the rounded corners cover. */
function measureInsets(): DeviceFacts['insets'] {
  const probe = document.createElement('div')
  const sides = ['top', 'right', 'bottom', 'left'] as const
  probe.style.cssText = `position:fixed;${sides.map((side) => `padding-${side}:env(safe-area-inset-${side})`).join(';')}`
  document.body.appendChild(probe)
  const style = getComputedStyle(probe)
  const [top, right, bottom, left] = sides.map((side) => parseFloat(style.getPropertyValue(`padding-${side}`)) || 0)
  probe.remove()
  return { top, right, bottom, left }
}

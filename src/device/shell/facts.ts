import { version } from '../../../package.json'
import type { DeviceFacts } from '../contract'
import { ownDeviceId } from '../ownDeviceId'
import { shellIsIos, tryPluginInTime } from './bridge'
import { startWechat } from './wechat'

/** Reads the facts about the phone, once, before the app is created. */
export async function readShellFacts(): Promise<DeviceFacts> {
  const [app, device] = await Promise.all([tryPluginInTime(({ App }) => App.getInfo()), tryPluginInTime(({ Device }) => Device.getInfo())])
  return {
    platform: /harmony/i.test(navigator.userAgent) ? 'harmonyos' : shellIsIos() ? 'ios' : 'android',
    osVersion: device?.osVersion ?? '',
    brand: device?.manufacturer ?? '',
    model: device?.model ?? '',
    deviceId: '',
    appName: app?.name ?? 'Corvane',
    appVersion: app?.version ?? version,
    appVersionCode: app?.build ?? '',
    insets: measureInsets(),
    sdk: device?.androidSDKVersion ?? null,
    targetSdk: null,
    wechatInstalled: false,
  }
}

/** Reads the remaining facts, which the app must not read before the user has agreed to the privacy policy. */
export async function readPrivateFacts(): Promise<Pick<DeviceFacts, 'deviceId' | 'wechatInstalled'>> {
  const [device, wechatInstalled] = await Promise.all([tryPluginInTime(({ Device }) => Device.getId()), startWechat()])
  return { deviceId: ownDeviceId(device?.identifier), wechatInstalled }
}

/** Measures the edges that the status line and the rounded corners cover. Only style sheets know these sizes. */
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

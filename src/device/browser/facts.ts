/*
 * Makes up the facts about a device while a browser plays the phone. `phone.kind` picks a row of
 * `models` at each call, and values that are the same for all kinds complete it. The version code
 * is computed from the package's version: 2.3.4 gives 2 * 1000 + 3 * 100 + 4, so "2304".
 */
import { version } from '../../../package.json'
import type { DeviceFacts } from '../contract'
import { ownDeviceId } from '../ownDeviceId'
import { phone, type PhoneKind } from './phone'

type Model = Pick<DeviceFacts, 'platform' | 'osVersion' | 'model' | 'sdk'>

/**
 * `sdk` is null where the platform isn't Android. `targetSdk` is then null, too, because `&&`
 * passes the null on.
 */
const models: Record<PhoneKind, Model> = {
  android: { platform: 'android', osVersion: '13', model: 'Phone', sdk: 33 },
  ios: { platform: 'ios', osVersion: '17.0', model: 'Phone', sdk: null },
  harmonyos: { platform: 'harmonyos', osVersion: '5.0', model: 'Phone', sdk: null },
  pda: { platform: 'android', osVersion: '9', model: 'PDA', sdk: 28 },
  r860s: { platform: 'android', osVersion: '9', model: 'R860S', sdk: 28 },
}

/** Returns the facts about the simulated phone. */
export const readBrowserFacts = (): DeviceFacts => ({
  ...models[phone.kind],
  brand: 'Browser',
  deviceId: ownDeviceId(),
  appName: 'Corvane',
  appVersion: version,
  appVersionCode: version
    .split('.')
    .reduce((code, part, place) => code + Number(part) * [1000, 100, 1][place], 0)
    .toString(),
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  targetSdk: models[phone.kind].sdk && 33,
  wechatInstalled: phone.wechat?.installed !== false,
})

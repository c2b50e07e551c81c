import { inTime } from '@/device/inTime'
import { systemInfo } from '@/device/system'
import { getStorage, setStorage, withBusy } from '@/runtime'
import {
  cachedWatermarkConfigs,
  fetchWatermarkConfigs,
  findWatermarkConfig,
  hasWatermarkConfigs,
  type WatermarkConfig,
} from './watermarkConfigs'

/** "native": the system camera; "custom": the app's own camera, which can print a watermark. */
export type CameraType = 'native' | 'custom'

export interface CameraUsageOptions {
  /** Instead of the user's settings, for one photo. */
  cameraType?: string
  watermarkEnabled?: unknown
  /** The watermark configuration of this use, such as "eval.100". */
  unionCode?: string
  type?: string
}

/** Which camera takes the photo of one use, and whether it prints a watermark. */
export interface CameraUsage {
  isIos: boolean
  platform: string
  isAppCameraSettingPlatform: boolean
  cameraType: CameraType
  watermarkEnabled: boolean
  useCustomCamera: boolean
  useWatermarkConfig: boolean
  config: WatermarkConfig | null
  unionCode: string
  type: string
}

const cameraTypeOf = (value: unknown): CameraType => (value === 'native' ? 'native' : 'custom')
const isOn = (value: unknown) => ![false, 'false', 0, '0'].includes(value as string)

export const getCameraType = () => cameraTypeOf(getStorage('cameraType'))

export function setCameraType(type: string): CameraType {
  const cameraType = cameraTypeOf(type)
  setStorage('cameraType', cameraType)
  return cameraType
}

export const getWatermarkEnabled = () => isOn(getStorage('cameraWatermarkEnabled'))

export function setWatermarkEnabled(enabled: boolean): boolean {
  setStorage('cameraWatermarkEnabled', enabled ? 1 : 0)
  return enabled
}

/** Only there can the user choose the camera. */
export const isCameraSettingPlatform = () => ['ios', 'android', 'harmonyos'].includes(systemInfo().platform)

/** Decides with the configurations that are at hand. */
export function getCameraUsage({ cameraType, watermarkEnabled, unionCode = '', type = '' }: CameraUsageOptions = {}): CameraUsage {
  const { platform = '' } = systemInfo()
  const usedType = cameraType === undefined ? getCameraType() : cameraTypeOf(cameraType)
  const enabled = watermarkEnabled === undefined ? getWatermarkEnabled() : isOn(watermarkEnabled)
  const useCustomCamera = usedType === 'custom'
  const config = useCustomCamera && enabled ? findWatermarkConfig(cachedWatermarkConfigs(), unionCode) : undefined
  return {
    isIos: platform === 'ios',
    platform,
    isAppCameraSettingPlatform: isCameraSettingPlatform(),
    cameraType: usedType,
    watermarkEnabled: enabled,
    useCustomCamera,
    useWatermarkConfig: !!config?.open,
    config: config?.open ? config : null,
    unionCode,
    type,
  }
}

/** What was waited for in vain. It may still come, but nobody waits for it twice. */
let lateConfigs: Promise<unknown> | undefined

/**
 * Asks the server first when the use names a configuration that isn't at hand; a failure never stops a photo, nor does a slow
 * line: a server that has told its list will hardly have more to tell.
 */
export async function resolveCameraUsage(options: CameraUsageOptions = {}): Promise<CameraUsage> {
  const { useCustomCamera, watermarkEnabled, unionCode } = getCameraUsage(options)
  if (useCustomCamera && watermarkEnabled && unionCode && !findWatermarkConfig(cachedWatermarkConfigs(), unionCode)) {
    const longestWait = hasWatermarkConfigs() ? 3000 : 15_000
    const configs = fetchWatermarkConfigs()
    if (configs !== lateConfigs) await withBusy('', () => inTime(configs, longestWait)).catch(() => void (lateConfigs = configs))
  }
  return getCameraUsage(options)
}

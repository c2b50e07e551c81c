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
  /** `cameraType` and `watermarkEnabled` replace the user's settings for this photo. */
  cameraType?: string
  watermarkEnabled?: unknown
  /** Code of the watermark configuration, such as "eval.100". */
  unionCode?: string
  type?: string
}

/** Camera and watermark for a photo. */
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

/** Returns true on platforms where the user can choose the camera. At present these are all platforms. */
export const isCameraSettingPlatform = () => ['ios', 'android', 'harmonyos'].includes(systemInfo().platform)

/** Chooses camera and watermark by the options, the user's settings and the cached configurations. */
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

/** Latest request that brought no configurations in time. No further photo waits for this request. */
let lateConfigs: Promise<unknown> | undefined

/**
 * Chooses camera and watermark. If the watermark configuration for the photo isn't cached, loads the configurations first. If this
 * fails or takes too long, the photo gets no watermark. The app waits less if a list from the server is cached, even an empty one,
 * because the server will hardly have more configurations.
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

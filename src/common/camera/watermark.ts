import type { WatermarkPointInfo } from '@/common/photos/cameraSession'
import { getWatermarkEnabled, isCameraSettingPlatform } from '@/common/photos/cameraUsage'
import { cachedWatermarkConfigs, findWatermarkConfig, type WatermarkConfig } from '@/common/photos/watermarkConfigs'
import { getStorage } from '@/runtime'
import { clockTexts } from './clockTexts'

/** Template of a watermark, before or after its lines are filled in. Sizes are in pixels, for a screen of the width `width`. */
export interface WatermarkText {
  width: number
  content: WatermarkLine[]
  icon?: { width?: number; height?: number; [further: string]: unknown }
  title?: unknown
  [further: string]: unknown
}
interface WatermarkLine {
  value?: string
  [further: string]: unknown
}

interface CameraType {
  unionCode: string
  /** Returns the texts for "{{param2}}" and "{{param3}}". A placeholder without a text stays in its line. */
  texts?: (point: WatermarkPointInfo) => string[]
  /**
   * Field of the point. If the field is empty, the third line of the watermark is removed, whatever the line contains: the templates rely
   * on this.
   */
  thirdLineNeeds?: keyof WatermarkPointInfo
  /** On photos of this type, the user can hide the logo and choose another date. */
  hasSettings?: boolean
}

const cameraTypes: Record<string, CameraType> = {
  eval: { unionCode: 'eval.100', hasSettings: true, texts: (point) => [point.pointName || '', point.itemName || ''] },
  supervision: { unionCode: 'eval.102', hasSettings: true },
  lift: { unionCode: 'eval.101', thirdLineNeeds: 'deviceCode', texts: (point) => [point.liftName || '', point.deviceCode || ''] },
  process: { unionCode: 'teamwork.100', texts: (point) => [point.place || '-'] },
  worklog: { unionCode: 'teamwork.100', texts: (point) => [point.place || '-'] },
  car: { unionCode: 'teamwork.101' },
  goodsNotice: { unionCode: 'goods.100', thirdLineNeeds: 'pointName', texts: (point) => [point.pointName || ''] },
  goodsMaterial: { unionCode: 'goods.101' },
}
const standardCodes = ['eval.100', 'eval.101', 'eval.102', 'teamwork.100', 'teamwork.101', 'goods.100', 'goods.101']

const typeOf = (name: string): CameraType | undefined =>
  Object.prototype.hasOwnProperty.call(cameraTypes, name) ? cameraTypes[name] : undefined

/**
 * Returns the watermark configurations. A configuration that is missing or not in force (`open`) has an empty template. If the user
 * has switched watermarks off, all templates are empty.
 */
export function readWatermarkConfigs(): (WatermarkConfig & { watermarkConfigEnabled?: boolean })[] {
  const cached = cachedWatermarkConfigs()
  if (!isCameraSettingPlatform()) return cached
  const isOn = getWatermarkEnabled()
  const inForce = (unionCode: string, config?: WatermarkConfig) =>
    isOn && config?.open === true
      ? { ...config, watermarkConfigEnabled: true }
      : { ...config, unionCode, open: true, configContext: '', watermarkConfigEnabled: false }
  return [
    ...standardCodes.map((code) => inForce(code, findWatermarkConfig(cached, code))),
    ...cached
      .filter((config) => config?.unionCode && !standardCodes.includes(config.unionCode))
      .map((config) => inForce(config.unionCode, config)),
  ]
}

export interface Screen {
  platform?: string
  windowWidth?: number
  pixelRatio?: number
}

/** Returns the template of a camera type, sized for the screen. Its lines still contain their placeholders. */
export function loadWatermark(
  type: string,
  configs: WatermarkConfig[],
  options: { enabled: boolean; logoShown: boolean; screen: Screen; pageWidth: number },
): WatermarkText {
  const width = watermarkWidth(options.screen, options.pageWidth)
  if (!options.enabled) return { width, content: [] }
  const template = parseTemplate(findWatermarkConfig(configs, typeOf(type)?.unionCode ?? '')?.configContext)
  const text: WatermarkText = { ...template, width, content: Array.isArray(template.content) ? template.content : [] }
  if (!options.logoShown) {
    delete text.icon
    delete text.title
  }
  const logoSize = Math.trunc(width / 10)
  if (text.icon) text.icon = { ...text.icon, width: logoSize, height: logoSize }
  return text
}

/** Fills a copy of the template's lines: the next photo starts from the template again. */
export function fillWatermark(template: WatermarkText, type: string, point: WatermarkPointInfo, now: Date): WatermarkText {
  const { texts = () => [], thirdLineNeeds } = typeOf(type) ?? {}
  const { date, time, week } = clockTexts(now)
  const fillings = [`${date} ${time}   ${week}`, ...texts(point)]
  const content = template.content.map((line) => {
    const placeholder = /^{{param([123])}}$/.exec(line?.value ?? '')
    const filling = placeholder && fillings[Number(placeholder[1]) - 1]
    return filling == null ? line : { ...line, value: filling }
  })
  if (thirdLineNeeds && !point[thirdLineNeeds]) content.splice(2, 1)
  return { ...template, content }
}

export function isLogoShown(type: string): boolean {
  if (!typeOf(type)?.hasSettings) return true
  const stored = getStorage<unknown>('EvalCameraLogoDisplay')
  return stored == null || ['', true, 'true'].includes(stored as string)
}

/** Returns the time that a photo shows: now, or the current time of day on the date that the user has chosen. */
export function watermarkTime(type: string, now = new Date()): Date {
  const chosen = typeOf(type)?.hasSettings ? /^(\d{4})-(\d{1,2})-(\d{1,2})$/.exec(String(getStorage('EvalWarkmaterDateInfo'))) : null
  if (!chosen) return now
  const [year, month, day] = chosen.slice(1).map(Number)
  return new Date(year, month - 1, day, now.getHours(), now.getMinutes(), now.getSeconds())
}

function watermarkWidth({ platform, windowWidth, pixelRatio }: Screen, pageWidth: number): number {
  const width = Math.trunc(windowWidth || pageWidth || 0)
  return platform === 'ios' ? width : Math.trunc(width * (pixelRatio || 1))
}

function parseTemplate(text: unknown): Partial<WatermarkText> {
  if (typeof text !== 'string' || !text) return {}
  try {
    const template: unknown = JSON.parse(text)
    return typeof template === 'object' && template !== null && !Array.isArray(template) ? template : {}
  } catch (error) {
    console.warn('[watermark-camera] 水印模板无法读取', error)
    return {}
  }
}

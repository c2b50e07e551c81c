import { parseJson } from '@/common/utils/parseJson'
import { getStorage, setStorage } from '@/runtime'

/** Watermark for the photos of a service: its day, and whether the logo shows. */
export interface WatermarkChoice {
  /** "YYYY-MM-DD". Empty: the day on which the photo is taken. */
  date: string
  isShowLogo: boolean
}

type Choices = Record<string, { date?: string; isShowLogo?: boolean | string }>

const choicesKey = 'EvalServicePrepareSettingsByGoodsCode'

function readChoices(): Choices {
  const stored = getStorage<unknown>(choicesKey)
  const value = typeof stored === 'string' ? parseJson(stored) : stored
  return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Choices) : {}
}

/** Returns the preset watermark: no fixed day, and the logo as last chosen for this order. */
export function usualChoice(goodsCode: string): WatermarkChoice {
  const { isShowLogo = true } = readChoices()[goodsCode] ?? {}
  return { date: '', isShowLogo: isShowLogo === true || isShowLogo === 'true' }
}

/** Stores the watermark for the photos of all inspections. Returns whether it will survive a restart. */
export function keepChoice(goodsCode: string, { date, isShowLogo }: WatermarkChoice): boolean {
  const choices = readChoices()
  return [
    setStorage('EvalWarkmaterDateInfo', date),
    setStorage('EvalCameraLogoDisplay', isShowLogo),
    setStorage(choicesKey, { ...choices, [goodsCode]: { ...choices[goodsCode], date, isShowLogo } }),
  ].every(Boolean)
}

import { parseJson } from '@/common/utils/parseJson'
import { getStorage, setStorage } from '@/runtime'

/** What the photos of a service show: its day, and whether the brand's logo. */
export interface WatermarkChoice {
  /** "YYYY-MM-DD"; empty: the day on which each photo is taken. */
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

/** Returns no day of its own; the logo is as it was last chosen for this order. */
export function usualChoice(goodsCode: string): WatermarkChoice {
  const { isShowLogo = true } = readChoices()[goodsCode] ?? {}
  return { date: '', isShowLogo: isShowLogo === true || isShowLogo === 'true' }
}

/** From now on it holds for the photos of all inspections. Answers whether it will after a restart. */
export function keepChoice(goodsCode: string, { date, isShowLogo }: WatermarkChoice): boolean {
  const choices = readChoices()
  return [
    setStorage('EvalWarkmaterDateInfo', date),
    setStorage('EvalCameraLogoDisplay', isShowLogo),
    setStorage(choicesKey, { ...choices, [goodsCode]: { ...choices[goodsCode], date, isShowLogo } }),
  ].every(Boolean)
}

import { listWatermarkConfigs } from '@/common/api/material'
import { parseJson } from '@/common/utils/parseJson'
import { samePerson } from '@/common/utils/session'
import { getStorage, removeStorage, setStorage } from '@/runtime'

/** Watermark for one kind of photo. `unionCode` names the kind, such as "eval.100", and `configContext` is the layout as JSON text. */
export interface WatermarkConfig {
  unionCode: string
  /** The configuration is in force. */
  open: boolean
  configContext?: string
  [field: string]: unknown
}

const cacheKey = 'cameraWatermarkInfo'
const question = { pluginId: '13557', topics: ['eval', 'teamwork', 'goods'].map((code) => ({ code, types: [] })) }

let fetching: { stillHere: () => boolean; configs: Promise<WatermarkConfig[]> } | undefined

/** Loads the configurations from the server. Calls of the same user during a request share this request. */
export function fetchWatermarkConfigs(): Promise<WatermarkConfig[]> {
  if (fetching?.stillHere()) return fetching.configs
  const stillHere = samePerson()
  const own = { stillHere, configs: fetchFor(stillHere).finally(() => fetching === own && (fetching = undefined)) }
  fetching = own
  return own.configs
}

async function fetchFor(stillHere: () => boolean): Promise<WatermarkConfig[]> {
  const { data } = await listWatermarkConfigs(question)
  const configs = unwrapList<WatermarkConfig>(data) ?? []
  if (stillHere()) setStorage(cacheKey, JSON.stringify(configs))
  return configs
}

/** Loads the configurations ahead, so that the next photo needn't wait for them. */
export function prefetchWatermarkConfigs(): void {
  fetchWatermarkConfigs().catch(() => {})
}

export const cachedWatermarkConfigs = () => unwrapList<WatermarkConfig>(getStorage(cacheKey)) ?? []
/** Returns true if a list from the server is cached, even an empty list. */
export const hasWatermarkConfigs = () => Boolean(getStorage(cacheKey))
export const clearWatermarkConfigCache = () => removeStorage(cacheKey)

export function findWatermarkConfig(configs: WatermarkConfig[], unionCode: string): WatermarkConfig | undefined {
  return unionCode ? configs.find((config) => config?.unionCode === unionCode) : undefined
}

const wrappers = ['data', 'list', 'rows', 'records', 'items', 'result']

/** Finds the list inside a reply. Up to three wrappers, such as `data`, may surround the list. A wrapper may be a JSON text. */
export function unwrapList<Entry>(value: unknown, depth = 0): Entry[] | undefined {
  if (Array.isArray(value)) return value
  if (typeof value === 'string') return /^\s*[{[]/.test(value) ? unwrapList(parseJson(value), depth + 1) : undefined
  if (typeof value !== 'object' || value === null || depth >= 3) return undefined
  for (const key of wrappers) {
    const found = Object.prototype.hasOwnProperty.call(value, key) && unwrapList<Entry>((value as Record<string, unknown>)[key], depth + 1)
    if (found) return found
  }
  return undefined
}

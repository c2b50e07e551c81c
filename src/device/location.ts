import { settings } from '@/config/settings'
import { type Coordinates, toChineseMap } from './coordinates'
import { httpRequest } from './http'
import { askPlugin, inShell } from './shell/bridge'

interface PositionAddress {
  province: string
  city: string
  district: string
  street: string
  streetNum: string
  /** The nearest known place. */
  poiName: string
  formatted: string
}

/** Position in the coordinates of Chinese maps (GCJ-02). */
export interface Position extends Coordinates {
  /** In metres. */
  accuracy: number
  /** Present only if requested. */
  address?: PositionAddress
}

const failure = (reason: string) => ({ errMsg: `getLocation:fail ${reason}` })

/** Returns the phone's position, with its address if `address` is set. Rejects if one of the two can't be found. */
export async function currentPosition({
  address = false,
  timeout = 30000,
}: { address?: boolean; timeout?: number } = {}): Promise<Position> {
  const { coords } = await locate({ enableHighAccuracy: true, timeout }).catch((error: Error) => {
    throw failure(error.message)
  })
  const place = toChineseMap(coords)
  return { ...place, accuracy: coords.accuracy, address: address ? await findAddress(place) : undefined }
}

async function locate(options: PositionOptions): Promise<{ coords: Coordinates & { accuracy: number } }> {
  if (inShell) return askPlugin(({ Geolocation }) => Geolocation.getCurrentPosition(options))
  if (!navigator.geolocation) throw new Error('not supported')
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options))
}

async function findAddress({ longitude, latitude }: Coordinates): Promise<PositionAddress> {
  const url = `${settings.apiBaseUrl}/res/location/address?longitude=${longitude}&latitude=${latitude}`
  const { data } = (await httpRequest({ url, method: 'GET' })) as { data: { data?: PositionAddress } | undefined }
  if (!data?.data) throw failure('no address')
  // Many services send null for missing texts.
  return JSON.parse(JSON.stringify(data.data, (_part, text) => text ?? ''))
}

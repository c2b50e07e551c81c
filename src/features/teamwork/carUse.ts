import type { UploadItem } from '@/common/utils/imageTools'
import { getStorage, setStorage } from '@/runtime'

export const carTypes = { company: 1, own: 2 }

/** Data that the user enters in `car-fields`. */
export interface CarToUse {
  plateCode: string
  carType: number
  /** Kilometres as typed; undefined: the user never typed any. */
  useKilometers?: string
  /** Photos of a company car. */
  useImage: UploadItem[]
}

export const blankCar = (): CarToUse => ({ plateCode: '', carType: carTypes.company, useImage: [] })

/** Returns the photos to send. For a user's own car there are none, even if the form still has photos of a company car. */
export const photosOfUse = ({ carType, useImage }: CarToUse) => (carType === carTypes.company ? useImage : [])

const platesKey = 'history_plates'
const mostPlates = 5

/** Returns the plates of up to five cars of the user's own. The plate that was added last comes first. */
export function usedPlates(): string[] {
  const plates = getStorage(platesKey)
  return Array.isArray(plates) ? plates : []
}

/** Remembers the plate of a user's own car. Call when the use has been recorded. */
export function rememberPlate({ carType, plateCode }: Pick<CarToUse, 'carType' | 'plateCode'>): void {
  const plates = usedPlates()
  if (carType === carTypes.own && plateCode && !plates.includes(plateCode))
    setStorage(platesKey, [plateCode, ...plates].slice(0, mostPlates))
}

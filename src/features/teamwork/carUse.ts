import type { UploadItem } from '@/common/utils/imageTools'
import { getStorage, setStorage } from '@/runtime'

export const carTypes = { company: 1, own: 2 }

/** What `car-fields` writes. */
export interface CarToUse {
  plateCode: string
  carType: number
  /** As it was typed; undefined: nothing ever was. */
  useKilometers?: string
  /** Of a car of the company. */
  useImage: UploadItem[]
}

export const blankCar = (): CarToUse => ({ plateCode: '', carType: carTypes.company, useImage: [] })

/** The photos that belong to this use: one's own car has none. */
export const photosOfUse = ({ carType, useImage }: CarToUse) => (carType === carTypes.company ? useImage : [])

const platesKey = 'history_plates'
const mostPlates = 5

/** Own cars that the user has come with, the latest new one first. */
export function usedPlates(): string[] {
  const plates = getStorage(platesKey)
  return Array.isArray(plates) ? plates : []
}

/** To be called once the use is recorded. */
export function rememberPlate({ carType, plateCode }: Pick<CarToUse, 'carType' | 'plateCode'>): void {
  const plates = usedPlates()
  if (carType === carTypes.own && plateCode && !plates.includes(plateCode))
    setStorage(platesKey, [plateCode, ...plates].slice(0, mostPlates))
}

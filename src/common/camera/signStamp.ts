import { clockTexts } from './clockTexts'

/** Texts of the stamp on a sign-in photo, and the colour of the bar between time and date. */
export interface SignStamp {
  date: string
  time: string
  week: string
  address: string
  operator: string
  coordinates: string
  logo: string
  tagBorderColor: string
}

export interface SignPlace {
  address: string
  longitude: string
  latitude: string
}

export function signStamp(moment: Date, { address, longitude, latitude }: SignPlace, operator: string): SignStamp {
  return {
    ...clockTexts(moment),
    address: `位置：${address}`,
    operator: `操作员：${operator}`,
    coordinates: `经度：${longitude} 纬度：${latitude}`,
    logo: '',
    tagBorderColor: '#1890ff',
  }
}

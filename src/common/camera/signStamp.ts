import { clockTexts } from './clockTexts'

/** Stamp that the sign-in camera draws onto its photos: the texts, and the colour of the bar between them. */
export interface SignStamp {
  date: string
  time: string
  week: string
  address: string
  remark: string
  weather: string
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
    remark: `操作员：${operator}`,
    weather: `经度：${longitude} 纬度：${latitude}`,
    logo: '',
    tagBorderColor: '#1890ff',
  }
}

import { settings } from '@/config/settings'

/** Returns the unit after a price, such as "天" in "100积分/天". */
export const settleModeText = (mode: number) => ({ 1: '天', 2: '小时' })[mode] ?? '次'

const covers: Record<number, string> = { 1000: 'yzdh', 1001: 'wjdc', 1002: 'cjcy1', 1003: 'dhkf' }

/** Returns the cover for service orders without a picture, by the kind of the order. */
export const goodsTypeImage = (goodsType: number) =>
  goodsType in covers ? `${settings.uploadHost}/oss/group1/app/assets/images/${covers[goodsType]}.png` : ''

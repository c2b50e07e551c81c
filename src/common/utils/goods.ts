import { settings } from '@/config/settings'

/** What one unit of pay stands for, where the server sends no word for it. */
export const settleModeText = (mode: number) => ({ 1: '天', 2: '小时' })[mode] ?? '次'

const covers: Record<number, string> = { 1000: 'yzdh', 1001: 'wjdc', 1002: 'cjcy1', 1003: 'dhkf' }

/** The cover of a kind of service order that has no picture of its own. */
export const goodsTypeImage = (goodsType: number) =>
  goodsType in covers ? `${settings.uploadHost}/oss/group1/app/assets/images/${covers[goodsType]}.png` : ''

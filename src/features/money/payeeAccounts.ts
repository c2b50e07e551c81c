import type { AccountCard } from '@/common/api/ams'

export const alipay = 2
export const bankCard = 3

const kindNames: Partial<Record<number, string>> = { 1: '微信', [alipay]: '支付宝' }

export const cardTypeText = (cardType: number) => kindNames[cardType] ?? '银行卡'

/** Returns the name that tells an account apart from the user's other accounts. */
export const accountName = ({ cardType, bankName, cardNum }: AccountCard) => `${kindNames[cardType] ?? bankName ?? ''} (${cardNum}) `

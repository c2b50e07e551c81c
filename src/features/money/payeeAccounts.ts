import type { AccountCard } from '@/common/api/ams'

export const alipay = 2
export const bankCard = 3

const kindNames: Partial<Record<number, string>> = { 1: '微信', [alipay]: '支付宝' }

export const cardTypeText = (cardType: number) => kindNames[cardType] ?? '银行卡'

/** How an account is called where one of several is meant. */
export const accountName = ({ cardType, bankName, cardNum }: AccountCard) => `${kindNames[cardType] ?? bankName ?? ''} (${cardNum}) `

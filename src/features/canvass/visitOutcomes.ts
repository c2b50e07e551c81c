/** Texts of the results of visits, calls and other contacts with voters, by the server's codes. */
export const outcomeTexts: Record<number, string> = {
  100: '已领已投',
  101: '已领未投',
  102: '不领票',
  104: '没找到业主',
  105: '非自住',
  106: '计划其他渠道投票',
  108: '计划电话投票',
  109: '计划其他投票',
  303: '未接通',
  305: '已接通稍后联系',
  306: '已投票',
  310: '号码错误',
  314: '拒绝业主认证',
  316: '通过其他渠道投票',
  317: '已拨打',
  318: '已通知',
  319: '需要邮寄',
  325: '委托代投',
  501: '线上已参会未投票',
  902: '信息变更',
}

const inOrder = (...codes: number[]) => codes.map((value) => ({ text: outcomeTexts[value], value }))

/** Result of a visit at which a code was handed out and the ballot is already filled in. */
export const votedWithCode = 100
export const tookCode = 101
export const takesCode = (result: number) => result === votedWithCode || result === tookCode

/** Results that a canvasser can enter at the door. */
export const doorOutcomes = inOrder(votedWithCode, tookCode, 104, 102, 105, 108, 109)

/** Results by which voters can be filtered. */
export const outcomesToFilter = inOrder(tookCode, 102, 104, 105, 106, 108, 109, 303, 305, 318, 316, 325, 314, 310, 317, 501, 902)

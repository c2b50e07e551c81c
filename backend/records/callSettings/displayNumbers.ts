import type { SipDisplayNumber } from '@/common/api/callSettings'
import { collection } from '../../collection'

/** Numbers that owners can see when they are called from a SIP account. `phoneRelateAccountCount` is counted from the SIP accounts. */
export const displayNumbers = collection<Omit<SipDisplayNumber, 'phoneRelateAccountCount'>>(() => [
  ...['杭州', '杭州', '宁波', '温州', '杭州', '湖州', '杭州', '嘉兴', '杭州', '绍兴'].map((cityName, index) => ({
    displayNum: `0571888${String(3101 + index)}`,
    cityName,
    dayCallTime: (index * 7) % 23,
    schedulingBatch: index % 3 ? undefined : `第${index / 3 + 1}批`,
    companyProvide: index % 2 ? '中国电信' : '中国移动',
    authInfo: index % 4 ? undefined : '和润物业',
    tagFlag: index === 4,
  })),
  { displayNum: '05718883111', cityName: '杭州', dayCallTime: 0, exclusiveOrg: '西湖区住建局', sipLine: 'L2', companyName: '杭州云话科技' },
  { displayNum: '05718883112', cityName: '杭州', dayCallTime: 58, canChooseFlag: false },
])

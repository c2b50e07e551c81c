/*
 * Makes a signature from each name and derives the other fields from its place in the list, so
 * that states, agents and remarks vary.
 */
import type { SmsSignature } from '@/common/api/sms'
import { collection } from '../../collection'
import { day } from '../../time'
import { communities } from '../communities/communities'
import { organisations } from '../account/organisations'

/**
 * Order matters: places 6, 10 and 11 get no community, the others take the community at the same
 * place.
 */
const names = [
  '锦绣江南三期',
  '桂语听澜轩',
  '学府雅居',
  '运河上院业委会',
  '大关西六苑',
  '湖滨花园',
  '和润物业',
  '金水湾',
  '翠苑三区业主大会',
  '仓基新村',
  '和润湖墅片区',
  '和润西湖片区',
]

/** Sender names that the text messages of an organisation or a community carry. */
export const smsSignatures = collection<Required<SmsSignature>>(() =>
  names.map((signName, index) => {
    // The first test wins: place 9 gets 1 although 9 % 5 is 4, so only place 4 gets 3.
    const checkStatus = index % 3 === 0 ? 1 : index % 5 === 4 ? 3 : 2
    return {
      signId: 8001 + index,
      signName,
      checkStatus,
      agentName: index % 4 === 3 && index < 10 ? '' : organisations[index % 5].orgName,
      communityName: index === 6 || index > 9 ? '' : communities[index].name,
      operatorCheck: checkStatus === 2 && index % 2 === 1,
      isDealultStr: index === 6 ? '默认签名' : index % 3 === 1 ? '非默认' : '',
      remarks: index % 4 === 0 ? '用于业主大会通知与投票提醒短信' : '',
      checkDesc: checkStatus === 3 ? '签名与小区备案名称不一致' : '',
      creDate: day(-2 - index * 3, `${10 + (index % 8)}:26`),
    }
  }),
)

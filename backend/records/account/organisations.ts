import { collection } from '../../collection'

/** An organisation that an operator acts for. */
export interface Organisation {
  id: number
  orgId: number
  orgName: string
  channelType: number
  parentOrgId: number
  parentOrgName: string
  parentOrgType: number
}

const names = [
  '和润物业湖墅片区运营中心',
  '和润物业西湖片区运营中心',
  '拱墅区湖墅街道物业管理委员会',
  '浙江和润物业服务集团有限公司杭州分公司客户与业主关系管理部',
  '安居第三方评估监理',
]

export const organisations = collection<Organisation>(() =>
  names.map((orgName, index) => ({
    id: 2001 + index,
    orgId: 2001 + index,
    orgName,
    channelType: 1,
    parentOrgId: 2000,
    parentOrgName: '浙江和润物业服务集团有限公司',
    parentOrgType: 10000,
  })),
)

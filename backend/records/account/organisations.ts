/*
 * Builds the demo organisations from a fixed list of names and looks them up by number.
 */
import { collection } from '../../collection'
import { fail } from '../../service'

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

const places = ['小河', '大关', '拱宸桥', '和睦', '上塘', '祥符', '翠苑', '文新', '古荡', '西溪', '清波', '小营', '望江']

const names = [
  '和润物业湖墅片区运营中心',
  '和润物业西湖片区运营中心',
  '拱墅区湖墅街道物业管理委员会',
  '浙江和润物业服务集团有限公司杭州分公司客户与业主关系管理部',
  '安居第三方评估监理',
  '邻里&乐业社区服务站（#3）',
  ...places.map((place) => `和润物业${place}片区运营中心`),
  ...places.map((place) => `${place}街道物业管理委员会`),
  ...places.map((place) => `${place}业主委员会联络站`),
]

/**
 * The position gives the number: 6 names and 3 for each of 13 places make 2001 to 2045. A name
 * inserted earlier would renumber those after it.
 */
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

/**
 * Accepts the number as text too; a missing id becomes NaN, matches nothing and fails.
 */
export const organisationById = (id: unknown) => organisations.find(({ orgId }) => orgId === Number(id)) ?? fail('组织不存在')

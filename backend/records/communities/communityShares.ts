/*
 * Seeds outside organisations and the communities whose data is shared with them, where each share
 * names its organisation only by `orgId`.
 */
import type { CommunityShareRelation, ShareOrganization } from '@/common/api/res'
import { collection } from '../../collection'
import { communities, mainCommunity } from './communities'

interface CommunityShare extends Required<Omit<CommunityShareRelation, 'orgName'>> {
  communityId: number
}

/**
 * The position sets the id: the third name gets 4001 + 2 = 4003. Add names at the end, or the
 * shares below point to other organisations.
 */
const names = [
  '安居第三方评估监理',
  '拱墅区物业行业协会',
  '杭州众联问卷调查有限公司',
  '浙江信达工程造价咨询有限公司杭州拱墅分公司',
  '湖墅街道社会工作服务中心',
]

/** Organisations that don't belong to the platform, but may get the data of communities. */
export const thirdOrganisations = collection<ShareOrganization>(() => names.map((name, index) => ({ id: 4001 + index, name })))

export const communityShares = collection<CommunityShare>(() => [
  { communityId: mainCommunity.communityId, orgId: 4001, unbindFlag: true },
  { communityId: mainCommunity.communityId, orgId: 4002, unbindFlag: false },
  { communityId: communities[3].communityId, orgId: 4003, unbindFlag: true },
])

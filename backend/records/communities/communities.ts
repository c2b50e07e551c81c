/*
 * Keeps the residential communities and records which organisation works on which of them.
 * `community` fills a complete record from a few arguments, and the list is made of handwritten
 * rows, rows generated from names, and an optional large community. A second list links
 * organisations to communities; it is derived from the first, and grows when a community is
 * opened. An operator's communities are found through that second list, so a community without a
 * link stays invisible to operators even though it can be looked up by id.
 */
import type { AgentCommunityRow, AuditCommunityRow, ResCommunityDetail } from '@/common/api/res'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { day } from '../../time'
import { organisations } from '../account/organisations'
import { roleOf } from '../account/roles'
import type { User } from '../account/users'
import { regionPath } from './regions'

/**
 * `Required` removes all optional fields, so `community` has to set each one. `communityName` is
 * left out because the name is kept in `name`.
 */
type CommunityRecord = Required<AgentCommunityRow & AuditCommunityRow & Omit<ResCommunityDetail, 'communityName'>>

/** A residential community as an organisation has registered it. */
export interface Community extends CommunityRecord {
  /**
   * Id of the organisation that registered the community. `openCommunity` links the community to
   * this organisation.
   */
  agentId: number
}

/** The community to which most demo records belong, and two further communities that many lists show, too. */
export const mainCommunity = { communityId: 3001, communityName: '锦绣江南花园三期' }
/**
 * The ids of the first three communities are written again as numbers in the list below, so a new
 * id has to be entered in both places.
 */
export const secondCommunity = { communityId: 3002, communityName: '桂语听澜轩（一期）暨滨河商业街区' }
export const thirdCommunity = { communityId: 3003, communityName: '学府雅居东苑' }

/** A community in another province than the others. */
export const distantCommunity = { communityId: 3025, communityName: '左岸花园' }

/** A small community whose houses are canvassed one by one. */
export const canvassedCommunity = { communityId: 3031, communityName: '翠湖雅集' }

/** A large community. It only exists if the backend is started with a number of households, such as `BACKEND_HOUSEHOLDS=5000`. */
export const largeCommunity = { communityId: 3900, communityName: '望江新城' }
/**
 * An unset or non-numeric variable gives NaN, which becomes 0 and means that there is no large
 * community. The variable is read at each call.
 */
export const largeCommunitySize = () => Number(process.env.BACKEND_HOUSEHOLDS) || 0

/**
 * The id is converted first, so "3001" from a request finds the same community as 3001. An id
 * without a match ends in `fail`.
 */
export const communityById = (id: unknown) => communities.find(({ communityId }) => communityId === Number(id)) ?? fail('小区不存在')

/**
 * Names from the province down to the village. The order matters: `regionPath` gets them as
 * positional arguments, and `community` reads its result in the same order.
 */
type Place = [province: string, city: string, region: string, street: string, village: string]
const xiaohe: Place = ['浙江省', '杭州市', '拱墅区', '小河街道', '桥弄街社区']
const hushu: Place = ['浙江省', '杭州市', '拱墅区', '湖墅街道', '仓基新村社区']
const daguan: Place = ['浙江省', '杭州市', '拱墅区', '大关街道', '香积寺社区']
const cuiyuan: Place = ['浙江省', '杭州市', '西湖区', '翠苑街道', '学院路社区']
const wenxin: Place = ['浙江省', '杭州市', '西湖区', '文新街道', '德加社区']
const shazhou: Place = ['江苏省', '南京市', '建邺区', '沙洲街道', '莲花社区']
const qingbo: Place = ['浙江省', '杭州市', '上城区', '清波街道', '柳翠井巷社区']

/**
 * The position of a name determines its id, counted from 3015. The distant community must stay at
 * index 10, because its id is fixed at 3025; add new names at the end.
 */
const names = [
  '云栖蝶谷',
  '西溪风情',
  '紫金文苑',
  '流水苑',
  '长乐苑',
  '三塘竹苑',
  '信义坊公寓',
  '文锦苑',
  '清河坊里',
  '杨柳郡四季',
  distantCommunity.communityName,
  '拱宸桥西历史街区住宅组团',
]

/**
 * `showWechatMiniFlag` occurs here as a boolean, a number and a string, so readers of the list
 * have to cope with all three forms.
 */
export const communities = collection<Community>(() => [
  community(3001, mainCommunity.communityName, hushu, '湖墅南路 268 号', {
    hotline: '0571-88000268',
    createDate: day(-18, '09:36:12'),
  }),
  community(3002, secondCommunity.communityName, daguan, '香积寺路 91 号', {
    checkStatus: 1,
    hotline: '13800001288',
    createDate: day(-4, '16:20:45'),
  }),
  community(3003, thirdCommunity.communityName, cuiyuan, '学院路 77 号', {
    checkStatus: 3,
    hotline: '0571-88000077',
    checkDesc: '小区图片与实际不符，请重新上传大门照片后再提交',
    createDate: day(-58, '11:02:30'),
  }),
  community(3004, '运河上院', xiaohe, '桥弄街 15 号', {
    hotline: '0571-88000015',
    checkDesc: '产权资料已核对',
    createDate: day(-72, '14:08:51'),
  }),
  community(3005, '大关西六苑', daguan, '大关路 129 号', { hotline: '0571-88000129', createDate: day(-75) }),
  // Two communities that may be the same.
  community(3006, '湖滨花园', qingbo, '南山路 15 号', { createDate: day(-80) }),
  community(3007, '湖滨花园小区', qingbo, '南山路 15-1 号', { checkStatus: 1, createDate: day(-1, '17:42') }),
  community(3008, '金水湾A&B区', wenxin, '文一西路 326 号', { showWechatMiniFlag: 1 }),
  community(3009, '翠苑三区', cuiyuan, '翠苑街 8 号', { state: 0, showWechatMiniFlag: '1' }),
  community(3010, '仓基新村', hushu, '霞湾巷 21 号', { hotline: '', imgUrl: '', checkStatus: 1, createDate: day(-2, '10:05') }),
  community(3011, '湖墅南路 258 号院', hushu, '湖墅南路 258 号', { showWechatMiniFlag: 'true' }),
  community(3012, '翠苑新村北区', cuiyuan, '翠苑街 102 号', { showWechatMiniFlag: 0 }),
  community(3013, '大关东二苑', daguan, '大关路 130 号', { createDate: day(-88) }),
  community(3014, '德加公寓', wenxin, '文二西路 688 号', { createDate: day(-89) }),
  ...names.map((name, index) => {
    // Indexes 3 and 8 get state 1, index 5 gets state 3 with a reason, and the other names get
    // state 2.
    const checkStatus = index % 5 === 3 ? 1 : index % 7 === 5 ? 3 : 2
    const checkDesc = checkStatus === 3 ? '缺少产权方盖章的登记表' : ''
    // The distant community takes its own region; the others rotate through five places by index,
    // so index 6 lies in `daguan`.
    const place = name === distantCommunity.communityName ? shazhou : [hushu, daguan, cuiyuan, wenxin, qingbo][index % 5]
    // The street is named after the first two characters of the village: index 0 gives "仓基路 12 号",
    // index 1 "香积路 29 号".
    return community(3015 + index, name, place, `${place[4].slice(0, 2)}路 ${12 + index * 17} 号`, {
      checkStatus,
      checkDesc,
      createDate: day(-90 - index * 9),
    })
  }),
  community(canvassedCommunity.communityId, canvassedCommunity.communityName, wenxin, '文二西路 700 号'),
  ...(largeCommunitySize() ? [community(largeCommunity.communityId, largeCommunity.communityName, qingbo, '望江路 1 号')] : []),
])

/** Communities on which the staff of each organisation work. */
const openCommunities = collection<{ orgId: number; communityId: number }>(() => {
  // The first organisation gets this fixed group. The large community is named here even if it
  // doesn't exist, since the ids are later matched against the real list. This also keeps it out
  // of `others`, so starting with it doesn't shift the communities of the other organisations.
  const ofFirst = [mainCommunity, secondCommunity, thirdCommunity, distantCommunity, largeCommunity].map(({ communityId }) => communityId)
  const others = communities.filter(({ communityId }) => !ofFirst.includes(communityId))
  // Each other organisation finds its community by the remainder of its id. With 23 entries in
  // `others`, an id of 25 picks index 2, community 3006. Adding a community changes this length
  // and can reassign organisations; two of them may also share one.
  const [first, ...rest] = organisations.map(({ orgId }) => orgId)
  return [
    ...communities.filter(({ communityId }) => ofFirst.includes(communityId)).map(({ communityId }) => ({ orgId: first!, communityId })),
    // Each of the other organisations looks after one further community.
    ...rest.map((orgId) => ({ orgId, communityId: others[orgId % others.length].communityId })),
  ]
})

/** Returns the communities on which an operator may work. An operator without apps has no communities. */
export const authorizedCommunities = (user: User): Community[] =>
  roleOf(user).apps.length
    ? openCommunities.filter(({ orgId }) => orgId === user.orgId).map(({ communityId }) => communityById(communityId))
    : []

/** Opens a community after its audit: the organisation that registered the community now works on it. */
export function openCommunity({ communityId, agentId: orgId }: Community): void {
  // Opening the same community again must not add a second link, or `authorizedCommunities` would
  // return the community twice.
  if (!openCommunities.some((known) => known.communityId === communityId && known.orgId === orgId))
    openCommunities.push({ orgId, communityId })
}

/**
 * Fills a record with defaults for an audited, active community. `given` is spread last and wins,
 * even with an empty value: community 3010 keeps an empty hotline and image. Without it, the
 * hotline ends in the id, so 3006 gives 0571-88003006, and the image number is 2 to 4 by the
 * remainder of the id. The full address leaves out the village.
 */
function community(communityId: number, name: string, place: Place, address: string, given: Partial<Community> = {}): Community {
  // All five levels must be found, because their ids and names are read below without a check; a
  // missing level would throw while the list is built.
  const [prov, city, region, street, village] = regionPath(...place)
  // Every community is registered by the first organisation unless `given` says otherwise.
  const agent = organisations[0]
  return {
    communityId,
    name,
    checkStatus: 2,
    checkDesc: '',
    state: 1,
    showWechatMiniFlag: true,
    agentId: agent.orgId,
    agentName: agent.orgName,
    hotline: `0571-8800${String(communityId).slice(-4)}`,
    createDate: day(-120),
    imgUrl: demoFile(`demo-community-${2 + (communityId % 3)}.svg`),
    fullAddr: `${place.slice(0, 4).join('')}${address}`,
    address,
    provId: prov!.id,
    provName: prov!.name,
    cityId: city!.id,
    cityName: city!.name,
    regionId: region!.id,
    regionName: region!.name,
    streetId: street!.id,
    streetName: street!.name,
    districtId: village!.id,
    districtName: village!.name,
    ...given,
  }
}

/*
 * Holds the detailed data about projects and owners' meetings: the housing estate, contacts,
 * seals, votes and committee election. One complete set, `full`, serves both project LC1001 and
 * meeting VS1001, and each gets a deep copy, so a change to one leaves the other alone. LC1002 has
 * only a few fields, so readers must cope with missing groups and with missing fields inside a
 * group.
 */
import type { ProjectCommonParams } from '@/common/api/processes'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { mainCommunity } from '../communities/communities'

/**
 * An entry is identified by `type` together with `projectCode`; the remaining fields are those of
 * the API type.
 */
interface ParamsRecord extends ProjectCommonParams {
  /** 0: details of a project; 1: details of an owners' meeting. */
  type: number
  /**
   * Code of a project, such as LC1001, or of a meeting, such as VS1001, depending on `type`.
   */
  projectCode: string
}

/**
 * Makes a file entry with its own name. The address is the same PDF for each of them, whatever
 * extension the name has.
 */
const notice = (name: string) => ({ name, url: demoFile('锦绣江南花园三期业主大会公告.pdf') })

/**
 * The figures agree with one another, so change them together. The 1268 houses are 584 + 498 + 186
 * by group, 684 + 584 by partition, and 1020 + 186 + 62 by high, middle and multi-floor buildings.
 * The property rooms add up as well: 328 + 818.9 = 1146.9. Many quantities are strings, and an
 * empty string stands where no number is given. The id is turned into a string too, although the
 * community record has a number.
 */
const mainVillage: ProjectCommonParams['villageInfo'] = {
  villageId: String(mainCommunity.communityId),
  villageName: mainCommunity.communityName,
  villageFullAddr: '湖墅南路 268 号',
  provName: '浙江省',
  cityName: '杭州市',
  regionName: '拱墅区',
  streetGovernName: '湖墅街道',
  communityGovernName: '仓基新村社区',
  houseManageGovernName: '拱墅区住房和城乡建设局',
  roadName: '湖墅南路 268 号',
  constructionCompany: '杭州和润置业有限公司',
  deliverDate: '2009-06-30',
  propertyCompany: '杭州和润物业服务有限公司湖墅片区运营中心',
  earlyProperty: 0,
  totalArea: '58260',
  totalBuildingArea: '163842.6',
  totalHouse: 1268,
  totalShopHouse: 62,
  eastBoundary: '湖墅南路',
  southBoundary: '信义巷',
  westBoundary: '京杭大运河东岸绿道',
  northBoundary: '文晖路',
  totalBuildingNum: 12,
  totalUnitNum: 27,
  unitBulletinBoard: 1,
  bulletinBoardNum: 27,
  bulletinBoardPlace: '各单元门厅左侧',
  buildingTypeInfo: {
    heightBuild: '1020',
    middleBuild: '186',
    multiFloorBuild: '62',
    villaBuild: '',
    combinedBuild: '',
    shopBuild: '62',
    otherBuild: '架空层棋牌室 1 间',
  },
  groupInfos: [
    { groupName: '南苑组团', ownerNum: '584' },
    { groupName: '北苑组团', ownerNum: '498' },
    { groupName: '滨河商业街区', ownerNum: '186' },
  ],
  partitionInfos: [
    { partitionName: '东区', ownerNum: '684' },
    { partitionName: '西区', ownerNum: '584' },
  ],
  lobbyNum: 27,
  gateNum: 4,
  carGateNum: 2,
  peopleGateNum: 2,
  totalFloorParking: 210,
  totalUnderParking: 1146,
  propertyHouseArea: '1146.9',
  propertyOfficeHouseArea: '328',
  propertyOfficeHousePlace: '3幢一层 101、102 室',
  propertyBusinessHouseArea: '818.9',
  propertyBusinessHousePlace: '沿河商业街 7 至 12 号',
  propertyServiceCenter: '北门入口右侧',
  otherBuildingInfo: '地下二层为人防工程',
}

/**
 * Template without the two identifying fields, which each entry adds itself. It refers to
 * `mainVillage` directly, so only the `structuredClone` at each use keeps the nested objects of
 * the entries apart. Some contacts and one seal are empty strings rather than missing.
 */
const full: Omit<ParamsRecord, 'type' | 'projectCode'> = {
  abstractInfo: {
    voteTitles: ['选举第四届业主委员会委员', '修订《业主大会议事规则》与《管理规约》，并授权业主委员会办理备案手续'],
    requirement: '候选人公示不少于七天。\n选票须由街道、社区与业主代表共同监督开箱。',
    communityRules: [notice('业主大会议事规则（修订稿）.docx'), notice('议事规则修订说明与新旧条款对照表（2025 年征求意见后第三稿）.pdf')],
    communityStatute: [notice('管理规约.pdf')],
  },
  villageInfo: mainVillage,
  processContactInfo: {
    defaultFlag: 2,
    communityContactName: '顾明远',
    communityContactPhone: '0571-88000120',
    propertyContactName: '方志平',
    propertyContactPhone: '13800006634',
    directorContactName: '欧阳静怡',
    directorContactPhone: '13800005521',
    memberContactName: '',
    memberContactPhone: '',
    thirdContactName: '沈嘉宁',
    thirdContactPhone: '13800000001',
  },
  processSealInfo: {
    streetSealName: '杭州市拱墅区人民政府湖墅街道办事处',
    communitySealName: '仓基新村社区居民委员会',
    committeeSealName: '锦绣江南花园三期业主委员会',
    preparatorySealName: '',
    replaceFlag: 1,
    replaceSealName: '仓基新村社区居民委员会',
  },
  committeeElectionInfo: { session: '四', committeeMinNumber: '7', alternateMaxNumber: '2', differenceMaxNumber: '2' },
}

/** Details of projects and meetings. Nothing is known yet about projects and meetings without an entry. */
export const projectParams = collection<ParamsRecord>(() => [
  { type: 0, projectCode: 'LC1001', ...structuredClone(full) },
  {
    type: 0,
    projectCode: 'LC1002',
    villageInfo: { villageName: '金水湾A&B区', totalHouse: 312, totalShopHouse: 0, totalBuildingNum: 6, earlyProperty: 1 },
    committeeElectionInfo: { session: '二' },
  },
  { type: 1, projectCode: 'VS1001', ...structuredClone(full) },
])

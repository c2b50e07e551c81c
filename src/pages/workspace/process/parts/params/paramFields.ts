import type { ProjectCommonParams } from '@/common/api/processes'
import type { Kind } from './paramKinds'

type SectionName = Exclude<keyof ProjectCommonParams, 'projectCode'>

interface ParamField {
  kind: Kind
  name: string
  /** Fields without a label are hidden, but sent back. */
  label: string
  /** Placeholder of the empty field. */
  prompt: string
  before?: string
  unit?: string
  /** Places the label above the value. Set for a whole card if one of its labels is too long. */
  above: boolean
}

/** Props of a component that shows a field, besides its value. */
export interface FieldProps {
  field: ParamField
  edits: boolean
  /** Folder for the field's documents. */
  folder: string
}

type Row<Section extends SectionName> = [
  name: keyof NonNullable<ProjectCommonParams[Section]> & string,
  label?: string,
  more?: Partial<Pick<ParamField, 'kind' | 'prompt' | 'before' | 'unit'>>,
]

const charactersBeside = 7

function tab<Section extends SectionName>(label: string, section: Section, cards: Row<Section>[][]) {
  return {
    label,
    section,
    cards: cards.map((rows) => {
      const above = rows.some(([, label = '', { kind } = {}]) => label.length > charactersBeside && kind !== 'flag')
      return rows.map(([name, label = '', more]): ParamField => ({ kind: 'text', name, label, prompt: `请输入${label}`, above, ...more }))
    }),
  }
}

/** All fields of a project, by tab and card. */
export const paramTabs = [
  tab('项目简介', 'abstractInfo', [
    [['voteTitles', '项目议题', { kind: 'topics' }]],
    [['requirement', '项目要求', { kind: 'longText' }]],
    [['communityRules', '议事规则', { kind: 'documents' }]],
    [['communityStatute', '管理规约', { kind: 'documents' }]],
  ]),
  tab('小区信息', 'villageInfo', [
    [
      ['villageId'],
      ['villageName', '小区名称'],
      ['villageFullAddr', '详细地址', { prompt: '请输入详细地址，例如（**街**号**）' }],
      ['provName', '省份名称'],
      ['cityName', '城市名称'],
      ['regionName', '地区名称'],
      ['streetGovernName', '街道名称'],
      ['communityGovernName', '社区名称'],
      ['houseManageGovernName', '住建局名称'],
      ['roadName', '路、号', { prompt: '路、号' }],
    ],
    [
      ['constructionCompany', '开发商名称'],
      ['deliverDate', '交付时间', { kind: 'date', prompt: '请选择交付时间' }],
      ['propertyCompany', '物业公司'],
      ['earlyProperty', '是否前期物业', { kind: 'flag' }],
      ['totalArea', '总占地面积'],
      ['totalBuildingArea', '物业总建筑面积'],
      ['totalHouse', '规划总户数', { kind: 'count' }],
      ['totalShopHouse', '规划总商铺数', { kind: 'count' }],
    ],
    [
      ['eastBoundary', '东至', { prompt: '请输入东至区域' }],
      ['southBoundary', '南至', { prompt: '请输入南至区域' }],
      ['westBoundary', '西至', { prompt: '请输入西至区域' }],
      ['northBoundary', '北至', { prompt: '请输入北至区域' }],
    ],
    [
      ['totalBuildingNum', '楼栋数', { kind: 'count' }],
      ['totalUnitNum', '单元数', { kind: 'count' }],
      ['unitBulletinBoard', '单元是否有公告栏', { kind: 'flag' }],
      ['bulletinBoardNum', '公告栏数', { kind: 'count' }],
      ['bulletinBoardPlace', '公告栏位置', { prompt: '' }],
    ],
    [['buildingTypeInfo', '多业态信息', { kind: 'buildingTypes' }]],
    [['groupInfos', '组团信息', { kind: 'groups' }]],
    [['partitionInfos', '分区信息', { kind: 'partitions' }]],
    [
      ['lobbyNum', '大堂个数', { kind: 'count' }],
      ['gateNum', '出入口个数', { kind: 'count' }],
      ['carGateNum', '车行出入口个数', { kind: 'count' }],
      ['peopleGateNum', '人行出入口个数', { kind: 'count' }],
      ['totalFloorParking', '地上车位个数', { kind: 'count' }],
      ['totalUnderParking', '地下车位个数', { kind: 'count' }],
    ],
    [
      ['propertyHouseArea', '物业管理用房建筑面积'],
      ['propertyOfficeHouseArea', '物业办公用房建筑面积'],
      ['propertyOfficeHousePlace', '物业办公用房建筑地址'],
      ['propertyBusinessHouseArea', '物业经营性用房建筑面积'],
      ['propertyBusinessHousePlace', '物业经营性用房建筑地址'],
      ['propertyServiceCenter', '物业服务中心位置'],
      ['otherBuildingInfo', '其他建筑信息'],
    ],
  ]),
  tab('联系信息', 'processContactInfo', [
    [['defaultFlag', '默认联系人类型', { kind: 'contactType', prompt: '请选择联系人类型' }]],
    [
      ['communityContactName', '社区联系人名称'],
      ['communityContactPhone', '社区联系方式', { kind: 'phone' }],
      ['propertyContactName', '物业经理名称'],
      ['propertyContactPhone', '物业经理联系方式', { kind: 'phone' }],
    ],
    [
      ['directorContactName', '业委会主任名称'],
      ['directorContactPhone', '业委会主任联系方式', { kind: 'phone' }],
      ['memberContactName', '业委会委员名称'],
      ['memberContactPhone', '业委会委员联系方式', { kind: 'phone' }],
    ],
    [
      ['thirdContactName', '第三方联系人名称'],
      ['thirdContactPhone', '第三方联系方式', { kind: 'phone' }],
    ],
  ]),
  tab('公章信息', 'processSealInfo', [
    [
      ['streetSealName', '街道公章名称'],
      ['communitySealName', '社区公章名称'],
      ['committeeSealName', '业委会公章名称'],
      ['preparatorySealName', '筹备组公章名称'],
    ],
    [
      ['replaceFlag', '是否需要代章', { kind: 'flag' }],
      ['replaceSealName', '代章名称', { prompt: '请输入公章名称' }],
    ],
  ]),
  tab('业委会信息', 'committeeElectionInfo', [
    [
      ['session', '换届届数', { before: '第', unit: '届', prompt: '' }],
      ['committeeMinNumber', '业委会成员最少人数'],
      ['alternateMaxNumber', '业委会成员候补人数'],
      ['differenceMaxNumber', '业委会成员差额人数'],
    ],
  ]),
]

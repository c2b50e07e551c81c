import { collection } from '../../collection'
import { regionPath } from '../communities/regions'

/** Name of a stage of a new project, with its sections and their nodes. */
export type StagePlan = [stage: string, sections: [section: string, ...nodes: string[]][]]

/** A template for process projects. */
interface ProcessPlan {
  id: number
  name: string
  /** Region that offers the template; undefined: every region that has templates. */
  regionId?: number
  stages: StagePlan[]
}

const election: StagePlan[] = [
  [
    '会前筹备',
    [
      ['筹备组成立', '推荐筹备组成员', '街道办事处备案'],
      ['议题与选票', '业主清册与专有部分面积核对', '选票印制与加盖骑缝章', '投票箱与监督人员安排'],
    ],
  ],
  [
    '会议召开',
    [
      ['公告与送达', '会议公告张贴', '选票逐户送达'],
      ['投票与计票', '上门收票与线上投票', '唱票计票与结果公示'],
    ],
  ],
  ['备案归档', [['备案', '业主委员会备案', '印章刻制与移交']]],
]

const repair: StagePlan[] = [
  ['立项', [['勘察与预算', '现场勘察', '维修方案与预算', '业主表决']]],
  [
    '施工',
    [
      ['进场', '施工单位进场', '材料报验'],
      ['施工过程', '分项施工', '隐蔽工程验收'],
    ],
  ],
  ['验收', [['竣工', '竣工验收', '维修资金列支', '资料归档']]],
]

const handover: StagePlan[] = [
  ['查验准备', [['资料移交', '竣工资料清点', '设施设备台账']]],
  [
    '现场查验',
    [
      ['共用部位', '地下车库查验', '屋面与外墙查验'],
      ['共用设施', '电梯查验', '消防系统查验'],
    ],
  ],
  ['问题整改', [['整改', '整改通知送达', '复验']]],
]

export const processPlans = collection<ProcessPlan>(() => {
  const hangzhou = regionPath('浙江省', '杭州市')[1].id
  return [
    { id: 7001, name: '业主委员会换届选举', stages: election },
    { id: 7002, name: '专项维修资金使用', stages: repair },
    { id: 7003, name: '承接查验', stages: handover },
    { id: 7004, name: '杭州市老旧小区加装电梯（含管线迁改与联审）', regionId: hangzhou, stages: repair },
  ]
})

/** Returns a region where no templates have been set up yet. */
const regionWithout = () => regionPath('浙江省', '杭州市', '西湖区')[2].id

/** Returns the templates for a region. `regionIds` has the ids from the province down to this region. */
export function plansIn(regionIds: number[]): ProcessPlan[] {
  if (regionIds.includes(regionWithout())) return []
  return processPlans.filter(({ regionId }) => regionId === undefined || regionIds.includes(regionId))
}

interface NodePlan {
  id: number
  name: string
  /** Heading of the section to which the node can be added. */
  section: string
}

/** Templates for new nodes. In every section, the user can also add nodes without a template. */
export const nodePlans: NodePlan[] = [
  { id: 7101, name: '候选人资格审查', section: '筹备组成立' },
  { id: 7102, name: '筹备组会议纪要公示', section: '筹备组成立' },
  { id: 7103, name: '议题征询意见汇总', section: '议题与选票' },
  { id: 7104, name: '未投票业主补访', section: '投票与计票' },
  { id: 7105, name: '第三方见证', section: '投票与计票' },
  { id: 7106, name: '监理旁站记录', section: '施工过程' },
]

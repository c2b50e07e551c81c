/*
 * Builds the tree of check items for each inspection project and answers lookups in it. Constant
 * templates hold the branches, branchesOf picks those that suit a project, and itemsOf flattens
 * each one into rows linked by `parentCode`. Projects get their own copies of the rows, so an item
 * is identified by `assignCode` and `code` together. The lookups search the shared collection on
 * every call, so an item pushed by addCheckItem shows up in itemsBelow and leavesOf at once.
 */
import { collection } from '../../collection'
import { fail } from '../../service'
import { type InspectionProject, inspectionProjects } from './projects'

/** A check item of a project. The items form a tree by `parentCode`. */
export interface CheckItem {
  assignCode: string
  /**
   * Unique only within a project: DT0101 occurs once in each project that has the lift branch.
   */
  code: string
  /** Empty for top items. */
  parentCode: string
  name: string
  description: string
  /** 1 lifts, 2 documents, 3 houses, 0 everything else. */
  dataType: number
  /** Highest possible score. */
  score?: number
}

/** Descriptions of top items: what belongs to them. */
const descriptions: Record<string, string> = { GQ: '包括大堂、走道、楼梯间、屋面和室外场地，不含地下车库。' }

/**
 * An array holds lowest items, an object holds another level of groups, so depth may vary within a
 * branch: 门窗 lists items directly, 厨卫 holds two more groups.
 */
interface Groups {
  [name: string]: string[] | Groups
}
type Branch = [dataType: number, code: string, name: string, groups: Groups]

/** Check items of inspections, in the order of the icons that the app gives them. */
const inspected: Branch[] = [
  [0, 'ZN', '安全技术防范与智能化系统（含监控、门禁、对讲及周界报警）', { 监控: ['出入口摄像机', '录像保存'], 门禁: ['单元门禁'] }],
  [0, 'XF', '消防系统', { 报警: ['烟感探测器', '手动报警按钮'], 喷淋: ['喷淋泵', '末端试水装置'] }],
  [1, 'DT', '电梯', { 机房: ['通风与照明', '控制柜', '曳引机'], 轿厢: ['轿厢照明', '紧急呼叫', '门机与光幕'] }],
  [0, 'GD', '供配电', { 配电房: ['高压柜', '低压柜'], 应急: ['柴油发电机'] }],
  [0, 'JS', '给排水', { 泵房: ['生活水泵', '水箱'], 管网: ['雨水井', '污水井'] }],
  [
    3,
    'FW',
    '房屋',
    {
      墙地面: ['墙面平整度', '地面空鼓', '阴阳角方正'],
      门窗: ['入户门', '外窗密封'],
      厨卫: { 厨房: ['给水点位', '排烟道'], 卫生间: ['闭水试验', '地漏坡度'] },
    },
  ],
  [0, 'LH', '园林绿化', { 植被: ['乔木', '灌木'], 设施: ['喷灌'] }],
  [0, 'HW', '环卫设施', { 收集: ['垃圾房', '分类桶'] }],
  [0, 'DL', '道路与停车', { 道路: ['路面', '标线'], 停车: ['道闸'] }],
  [0, 'GQ', '公共区域', { 消防: ['消火栓', '疏散指示'], 绿化: ['乔木成活', '草坪覆盖'] }],
  [2, 'ZL', '资料移交', { 竣工资料: ['竣工图', '验收备案表'], 设备资料: ['电梯使用登记证', '保修协议'] }],
  [
    1,
    'DJ',
    '电梯定期检验',
    {
      机房与驱动主机: [
        '机房通道与照明',
        '主开关',
        '紧急电动运行',
        '驱动主机铭牌',
        '制动器动作',
        '曳引轮磨损',
        '限速器校验标记',
        '接地连接',
        '电气绝缘',
        '停电自动平层',
      ],
      井道与底坑: [
        '井道封闭',
        '轿厢与井道壁距离',
        '井道安全门',
        '导轨支架',
        '极限开关',
        '底坑积水',
        '缓冲器',
        '对重护栏',
        '随行电缆',
        '层门地坎护脚板',
      ],
      轿厢与对重: [
        '轿顶护栏',
        '轿顶急停开关',
        '安全窗',
        '轿厢铭牌',
        '紧急照明与报警',
        '超载保护',
        '对重块固定',
        '平衡系数',
        '补偿链',
        '轿厢地坎间隙',
      ],
      层门与试验: [
        ...[
          '层门门扇之间及门扇与立柱、门楣、地坎的间隙测量',
          '轿厢上行超速保护装置与轿厢意外移动保护装置的试验',
          '门锁啮合长度',
          '层门自动关闭',
          '紧急开锁',
        ],
        ...['门运行导向', '空载曳引', '上行制动', '限速器与安全钳联动', '运行噪声'],
      ],
    },
  ],
]

const assessed: Branch[] = [
  [0, 'ZX', '秩序维护', { 门岗: ['着装与礼仪', '访客登记', '车辆引导'], 巡逻: ['巡更记录', '应急响应'] }],
  [0, 'HJ', '环境卫生', { 楼道: ['地面与扶手', '公告栏'], 室外: ['道路保洁', '垃圾清运'] }],
  [0, 'SS', '设施设备', { 公共照明: ['楼道灯', '路灯'], 消防: ['灭火器', '消防通道'] }],
]

const ofCycles: Branch[] = [...assessed, ...inspected.filter(([, code]) => ['DT', 'FW', 'ZL'].includes(code))]

/**
 * The type decides first; the code prefix counts only for the remaining types. Projects without
 * the XC prefix get the first six branches, ZN to FW, so reordering `inspected` changes what they
 * check.
 */
function branchesOf({ assignCode, evalType }: InspectionProject): Branch[] {
  if (evalType === 21) return assessed
  if (evalType === 20) return ofCycles
  return assignCode.startsWith('XC') ? inspected : inspected.slice(0, 6)
}

export const checkItems = collection<CheckItem>(() =>
  inspectionProjects.flatMap((project) => branchesOf(project).flatMap((branch) => itemsOf(project, branch))),
)

/** Returns a top item with its groups and their items. Codes grow by two digits per level. */
function itemsOf({ assignCode, btnType }: InspectionProject, [dataType, code, name, groups]: Branch): CheckItem[] {
  const item = (itemCode: string, itemName: string, parentCode: string): CheckItem => ({
    assignCode,
    dataType,
    code: itemCode,
    name: itemName,
    parentCode,
    description: '',
  })
  // Only projects with `btnType` 2 have scores: the first item of a group is worth 10 and the
  // others 5, so ZX0101 has 10 and ZX0102 has 5.
  const leaf = (itemCode: string, itemName: string, parentCode: string): CheckItem => ({
    ...item(itemCode, itemName, parentCode),
    description: `现场核对${itemName}，与标准不符的拍照并说明位置。`,
    score: btnType === 2 ? (itemCode.endsWith('01') ? 10 : 5) : undefined,
  })
  const numbered = (parent: string, index: number) => parent + String(index + 1).padStart(2, '0')
  // Puts each group before its contents and derives codes from positions: 厨卫 is FW03, 厨房 in it
  // FW0301 and 给水点位 FW030101. Inserting a name anywhere but at the end shifts the codes after it,
  // and the demo results refer to items by these codes.
  const itemsIn = (parent: string, below: string[] | Groups): CheckItem[] =>
    Array.isArray(below)
      ? below.map((itemName, index) => leaf(numbered(parent, index), itemName, parent))
      : Object.entries(below).flatMap(([group, inner], index) => [
          item(numbered(parent, index), group, parent),
          ...itemsIn(numbered(parent, index), inner),
        ])
  return [{ ...item(code, name, ''), description: descriptions[code] ?? '' }, ...itemsIn(code, groups)]
}

/**
 * Compares strictly, so a code given as a number matches nothing and ends in `fail`.
 */
export const checkItemByCode = (assignCode: unknown, code: unknown) =>
  checkItems.find((item) => item.assignCode === assignCode && item.code === code) ?? fail('检查项不存在')

/**
 * Finds direct children only, in the order of the collection.
 */
export const itemsBelow = ({ assignCode, code }: Pick<CheckItem, 'assignCode' | 'code'>) =>
  checkItems.filter((item) => item.assignCode === assignCode && item.parentCode === code)

/** Returns the lowest items below an item, or the item itself if it has none below it. */
export function leavesOf(item: CheckItem): CheckItem[] {
  const below = itemsBelow(item)
  // An item counts as lowest only while nothing names it as parent; adding an item below DT0101
  // takes DT0101 itself out of the result.
  return below.length ? below.flatMap(leavesOf) : [item]
}

let lastCode = 1000

/**
 * The first argument is the parent, whose `dataType` the new item inherits. The counter runs
 * across all projects, and the X keeps added codes apart from numbered ones: the first item added
 * below DT01 is DT01X1001. It gets no score, even in a project that scores.
 */
export function addCheckItem({ assignCode, code: parentCode, dataType }: CheckItem, name: string): void {
  checkItems.push({ assignCode, code: `${parentCode}X${++lastCode}`, parentCode, name, dataType, description: '' })
}

import { collection } from '../../collection'
import { fail } from '../../service'

/** What a project checks: a tree, told by `parentCode`. */
export interface CheckItem {
  assignCode: string
  code: string
  /** Empty at the top. */
  parentCode: string
  name: string
  description: string
  /** 1 lifts, 2 documents, 3 houses, 0 everything else. */
  dataType: number
  /** The most points that it can get. */
  score?: number
}

export const checkItems = collection<CheckItem>(() => [
  ...branch('XC3001', 1, 'DT', '电梯', {
    机房: ['通风与照明', '控制柜', '曳引机'],
    轿厢: ['轿厢照明', '紧急呼叫', '门机与光幕'],
  }),
  ...branch('XC3001', 3, 'FW', '房屋', {
    墙地面: ['墙面平整度', '地面空鼓', '阴阳角方正'],
    门窗: ['入户门', '外窗密封'],
  }),
  ...branch('XC3001', 0, 'GQ', '公共区域', { 消防: ['消火栓', '疏散指示'], 绿化: ['乔木成活', '草坪覆盖'] }),
])

/** A top item with its groups and their items; codes grow by two digits a level. */
function branch(assignCode: string, dataType: number, code: string, name: string, groups: Record<string, string[]>): CheckItem[] {
  const item = (itemCode: string, itemName: string, parentCode: string): CheckItem =>
    ({ assignCode, dataType, code: itemCode, name: itemName, parentCode, description: '' })
  const numbered = (parent: string, index: number) => parent + String(index + 1).padStart(2, '0')
  return [
    item(code, name, ''),
    ...Object.entries(groups).flatMap(([group, items], position) => {
      const groupCode = numbered(code, position)
      return [item(groupCode, group, code), ...items.map((itemName, index) => item(numbered(groupCode, index), itemName, groupCode))]
    }),
  ]
}

export const checkItemByCode = (assignCode: unknown, code: unknown) =>
  checkItems.find((item) => item.assignCode === assignCode && item.code === code) ?? fail('检查项不存在')

export const itemsBelow = ({ assignCode, code }: Pick<CheckItem, 'assignCode' | 'code'>) =>
  checkItems.filter((item) => item.assignCode === assignCode && item.parentCode === code)

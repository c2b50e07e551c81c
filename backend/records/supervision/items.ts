import type { FormItemData } from '@/common/api/supervision'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day } from '../../time'
import { assetFormCode, assetGroups } from './forms'
import { demoPlan, supervisionPlans } from './plans'

/** An asset group, an asset, or a point of a plan. */
export interface SupervisedItem {
  code: string
  projectCode: string
  categoryCode: string
  /** Group of an asset; empty for an item at the top. */
  parentCode: string
  /** Plan of a point. */
  cycleCode: string
  title: string
  /** Code of the form that supervises the item; empty if no form has been linked. */
  formCode: string
  /** Answers that describe an asset, entered in a form of its group. */
  entered: FormItemData[]
  /** Code of this form; undefined: the first form of the group. */
  enteredIn?: string
}

export const supervisionCategories = collection(() => [
  { projectCode: 'JL3001', code: 'JZ', categoryTitle: '建筑本体' },
  { projectCode: 'JL3001', code: 'SB', categoryTitle: '设施设备' },
  { projectCode: 'JL3001', code: 'HJ', categoryTitle: '公共环境' },
  { projectCode: 'JL3001', code: 'AQ', categoryTitle: '消防安全' },
  { projectCode: 'JL3001', code: 'PT', categoryTitle: '配套用房与活动场地' },
  { projectCode: 'JL3002', code: 'FW', categoryTitle: '物业服务' },
  { projectCode: 'JL3002', code: 'BJ', categoryTitle: '环境保洁' },
])

const assets: Record<string, string[]> = {
  WLM: ['3幢南立面外墙', '1幢北立面外墙', '5幢东西山墙', '8幢南立面外墙', '地下车库入口至中心花园连廊外墙及吊顶', '会所外墙'],
  WM: ['3幢屋面', '5幢屋面', '8幢屋面', '会所屋面'],
  MC: ['1幢单元门', '3幢单元门', '地库防火门'],
  XF: ['消防泵房', '1幢消火栓', '3幢消火栓', '喷淋末端', '消防控制室'],
  DT: ['1幢1单元客梯', '1幢1单元消防梯', '3幢2单元客梯', '8幢1单元客梯'],
  JK: ['东大门摄像头', '西大门摄像头', '车库入口摄像头', '中心花园摄像头'],
  ZM: ['主干道路灯', '中心花园庭院灯'],
  LH: ['中心花园草坪', '东侧林荫道'],
}
const hydrants = Array.from({ length: 40 }, (_, index) => `${Math.floor(index / 4) + 1}幢${(index % 4) + 1}单元消火栓`)

const points = ['东大门岗亭', '西大门岗亭', '1幢大堂', '3幢大堂', '5幢楼道', '8幢楼道', '地下车库', '垃圾分类点', '中心花园', '客服中心']

/** Returns the points of a plan. Each plan has its own copies of the project's points. */
export const pointsIn = (cycleCode: string): SupervisedItem[] =>
  points.map((title, index) => ({
    code: `${cycleCode === demoPlan ? '' : cycleCode}WY${String(index + 1).padStart(2, '0')}`,
    projectCode: 'JL3002',
    parentCode: '',
    categoryCode: index < 6 ? 'FW' : 'BJ',
    cycleCode,
    title,
    formCode: title === '客服中心' && cycleCode !== demoPlan ? '' : 'WYB01',
    entered: [],
  }))

/** Code of the item for an asset's name: the first item of each form that describes assets. */
export const assetNameItem = 'ZC01'

export const assetCode = (groupCode: string, number: number) => groupCode + String(number).padStart(2, '0')

/** Returns the answers that describe an asset. Every other asset is maintained by an external company. */
function descriptionOf(title: string, index: number): FormItemData[] {
  const entered: Record<string, string> = {
    [assetNameItem]: title,
    ZC02: `${index + 1}号片区`,
    ZC03: `${2012 + index}-09-01`,
    ZC04: String(index + 1),
    ...(index % 2 ? { ZC05: '2', ZC06: '广厦设施养护有限公司' } : { ZC05: '1' }),
    ZL01: '["1","2"]',
    ZL02: JSON.stringify([{ size: 18400, title: '资产照片.svg', url: demoFile(`demo-wall-${(index % 4) + 1}.svg`) }]),
    ZL04: JSON.stringify([
      [
        { formItemCode: 'ZL11', fieldValue: day(-90).slice(0, 10), status: 2 },
        { formItemCode: 'ZL12', fieldValue: '全面检查，清理并补漆', status: 2 },
      ],
    ]),
  }
  return Object.keys(entered).map((formItemCode) => ({ formItemCode, fieldValue: entered[formItemCode] }))
}

const assetsIn = (groupCode: string, titles: string[]): SupervisedItem[] =>
  titles.map((title, index) => {
    const { code: parentCode, categoryCode, formCode } = assetGroups.find(({ code }) => code === groupCode)!
    return {
      code: assetCode(parentCode, index + 1),
      projectCode: 'JL3001',
      parentCode,
      categoryCode,
      cycleCode: '',
      title,
      formCode: title === '会所外墙' ? '' : formCode,
      entered: descriptionOf(title, index),
    }
  })

export const supervisedItems = collection<SupervisedItem>(() => [
  ...assetGroups.map(({ code, categoryCode, title }) => ({
    code,
    categoryCode,
    title,
    projectCode: 'JL3001',
    parentCode: '',
    cycleCode: '',
    formCode: '',
    entered: [],
  })),
  ...Object.keys(assets).flatMap((groupCode) => assetsIn(groupCode, assets[groupCode])),
  ...pointsIn(demoPlan),
  ...assetsIn('XHS', hydrants),
  ...assetsIn('YL', ['中心花园儿童滑梯']),
  ...supervisionPlans.filter(({ code }) => code !== demoPlan).flatMap(({ code }) => pointsIn(code)),
])

/** Returns the code of the form in which an asset was entered. */
export const assetFormOf = ({ enteredIn, parentCode }: SupervisedItem) => enteredIn ?? assetFormCode(parentCode)

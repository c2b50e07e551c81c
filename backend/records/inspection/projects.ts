import type { EvalAssignInfo, EvalProjectRow } from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { collection } from '../../collection'
import { fail } from '../../service'
import { orders, type ServiceOrder } from '../market/orders'
import { work } from '../market/work'

/** A project that inspects, assesses or supervises one or more communities. */
export interface InspectionProject extends Required<EvalAssignInfo>, Omit<EvalProjectRow, 'communityInfo' | 'spec'> {
  evalType: number
  communityId: number
  /** Verdicts that the form offers. A project without buttons has scores as results. */
  buttons: EvalResultButton[]
}

type Kind = Pick<InspectionProject, 'assignType' | 'evalType' | 'evalTypeText'> & Partial<InspectionProject>

const verdicts: EvalResultButton[] = [
  { value: 1, label: '合格', color: '#0b7a4b' },
  { value: 2, label: '不合格', color: '#c8222f' },
]
const grades: EvalResultButton[] = [
  { value: 1, label: '优秀', color: '#0b7a4b' },
  { value: 2, label: '良好', color: '#18915c' },
  { value: 3, label: '一般，限期整改', color: '#d9822b' },
  { value: 4, label: '较差，立即整改', color: '#e0632b' },
]

const inspection: Kind = { assignType: 1, evalType: 10, evalTypeText: '承接查验' }
const byScore = { btnType: 2, buttons: [] }
const kinds: Record<string, Kind> = {
  XC3002: { assignType: 1, evalType: 12, evalTypeText: '多区域查验', pointLevel1Text: '锦绣江南花园三期全部区域', buttons: grades },
  KH3001: { assignType: 2, evalType: 20, evalTypeText: '周期考核' },
  KH3002: { assignType: 2, evalType: 20, evalTypeText: '周期考核', ...byScore },
  KH3003: { assignType: 2, evalType: 21, evalTypeText: '考核点考核', pointLevel1Text: '湖墅街道、大关街道等 35 处', ...byScore },
  KH3004: { assignType: 2, evalType: 20, evalTypeText: '周期考核', buttons: grades },
  JL3001: { assignType: 3, evalType: 31, evalTypeText: '资产监理' },
  JL3002: { assignType: 3, evalType: 30, evalTypeText: '物业监理' },
}

/** Status and progress: under way, to come, over, paused, not published. */
const states = [
  [2, 2],
  [2, 2],
  [2, 1],
  [2, 3],
  [3, 2],
  [1, 1],
] as const

/** Inspection projects. Each project has a service order and runs under the order's name. */
export const inspectionProjects = collection<InspectionProject>(() => {
  const ordered = orders.filter(({ goodsType }) => goodsType === goodsTypes.inspection)
  const isShown = ({ code }: ServiceOrder) => code.startsWith('GO30')
  return [...ordered.filter(isShown), ...ordered.filter((order) => !isShown(order))].map((order, index) => {
    const [status, process] = isShown(order) ? states[0] : states[index % states.length]
    return {
      assignCode: order.superCode,
      assignName: order.goodsName,
      assignImage: order.goodsImage,
      btnType: 1,
      buttons: verdicts,
      communityId: order.communityId,
      communityName: order.communityName,
      startTime: order.startTime,
      endTime: order.endTime,
      status,
      process,
      ...(kinds[order.superCode] ?? inspection),
    }
  })
})

/** Returns the number of people who serve a project or have served it. People whose channels were all taken back don't count. */
export function passCountOf({ assignCode }: InspectionProject): number {
  const order = orders.find(({ superCode, goodsType }) => superCode === assignCode && goodsType === goodsTypes.inspection)
  return work.filter(({ goodsCode, channels }) => goodsCode === order?.code && channels.length).length
}

export const projectByCode = (code: unknown) => inspectionProjects.find(({ assignCode }) => assignCode === code) ?? fail('项目不存在')

import { collection } from '../../collection'
import { day, earlierToday, now } from '../../time'
import { demoApplications } from '../orders/volunteers'
import { orders } from './orders'

export type ApplyStatus = 1 | 2 | 3 | 4 | 5

export const applyStatusTexts: Record<ApplyStatus, string> = {
  1: '待审核',
  2: '待确认',
  3: '已通过',
  4: '已驳回',
  5: '已取消',
}

/** A user's application to serve an order. */
export interface Application {
  code: string
  orderCode: string
  opId: number
  goodsCode: string
  applyStatus: ApplyStatus
  applyTime: string
  /** Reason that the reviewer gives. */
  feedback: string
  cancelMsg: string
  /** Types of the channels for which the user has applied. `refused`: the types that the reviewer has refused. */
  channels: number[]
  refused: number[]
}

const states: ApplyStatus[] = [1, 2, 3, 3, 1, 4, 3, 5, 3, 3, 1, 3, 4, 3, 3, 5, 3, 4, 3, 3, 4, 3, 5, 4]

function applicationsOf(opId: number, count: number): Application[] {
  return states.slice(0, count).map((applyStatus, index) => {
    // The eighth application is for an order of another organisation.
    const order = orders[index === 7 ? 15 : index * 2]
    const channels = order.channels.map(({ type }) => type)
    const partly = applyStatus === 3 && channels.length > 1 && index === 9
    const refused = applyStatus === 4 ? channels : partly ? channels.slice(1) : []
    return {
      code: `A${opId}${String(index + 1).padStart(3, '0')}`,
      orderCode: `O${opId}${String(index + 1).padStart(3, '0')}`,
      opId,
      goodsCode: order.code,
      applyStatus,
      applyTime: index ? day(-index, '15:20') : earlierToday('08:20'),
      feedback: partly ? '电话岗位已满员，上门岗位欢迎您参加。' : applyStatus === 4 ? '报名人数已满，感谢您的支持。' : '',
      cancelMsg: '',
      channels,
      refused,
    }
  })
}

export const applications = collection<Application>(() => [
  ...applicationsOf(1001, 24),
  ...applicationsOf(1003, 24),
  ...applicationsOf(1002, 3),
  ...demoApplications(),
])

/** Returns the channels that the applicant serves once the application has passed. */
export const grantedIn = ({ channels, refused }: Pick<Application, 'channels' | 'refused'>) =>
  channels.filter((type) => !refused.includes(type))

let lastApplication = 1000

export function addApplication(opId: number, goodsCode: string, channels: number[]): void {
  const number = ++lastApplication
  applications.unshift({
    code: `A${opId}${number}`,
    orderCode: `O${opId}${number}`,
    opId,
    goodsCode,
    applyStatus: 1,
    applyTime: now(),
    feedback: '',
    cancelMsg: '',
    channels,
    refused: [],
  })
}

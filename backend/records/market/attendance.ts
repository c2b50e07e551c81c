import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day, earlierToday } from '../../time'
import { work } from './work'

/** A worker's sign-in at a project: type 1 begins the working day, type 2 ends it. */
export interface Attendance {
  opId: number
  projectCode: string
  type: number
  time: string
  coordinate: string
  /** Address of the coordinate. */
  address?: string
  device: string
  photo: string
  remark: string
}

const own = (projectCode: string, type: number, time: string) => signed(1001, projectCode, type, time)

function signed(opId: number, projectCode: string, type: number, time: string, given: Partial<Attendance> = {}): Attendance {
  return { opId, projectCode, type, time, coordinate: '120.1551,30.2741', device: 'Demo', photo: '', remark: '', ...given }
}

const starts = ['湖墅南路 268 号翠湖雅集东门岗亭', '翠湖雅集 7 幢大堂', '翠湖雅集物业服务中心', '湖墅南路社区服务中心二楼议事厅']
const remarks = ['已领 3、5 幢选票 84 张', '', '', '上午查验电梯，忘记打卡']

/**
 * Returns the sign-ins of a worker on one day, at the vote of the canvassed community. Some workers forget to begin or end a day, some
 * don't come.
 */
function dayOf(opId: number, index: number, daysAgo: number): Attendance[] {
  const at = (time: string, after?: string) => (daysAgo ? day(-daysAgo, time) : earlierToday(time, after))
  const kind = (index + daysAgo) % 4
  const address = starts[index % starts.length]
  const begin = signed(opId, 'VS1201', 1, at(`08:${10 + ((index * 7) % 49)}`), {
    address,
    remark: remarks[index % 3],
    photo: demoFile('demo-community.svg'),
  })
  const end = signed(opId, 'VS1201', 2, at(`1${7 + (index % 2)}:${10 + ((index * 5) % 49)}`, begin.time), {
    address: starts[(index + 2) % starts.length],
    remark: kind === 2 ? remarks[3] : '交回选票，余票已封存',
    photo: index % 3 ? '' : [demoFile('demo-paper-1.svg'), demoFile('demo-paper-2.svg')].join(','),
  })
  return [[begin, end], [begin], [end], []][kind]
}

export const attendance = collection<Attendance>(() => [
  own('KH3001', 1, earlierToday('08:56')),
  own('KH3002', 1, earlierToday('08:31')),
  own('KH3002', 2, earlierToday('18:04')),
  own('KH3003', 2, earlierToday('07:58')),
  own('KH3003', 2, earlierToday('08:31')),
  ...work
    .filter(({ goodsCode }) => goodsCode === 'GO2001')
    .flatMap(({ opId }, index) => Array.from({ length: 14 }, (_, daysAgo) => dayOf(opId, index, daysAgo)).flat()),
])

/** Returns the sign-ins at a project on one day, by default today. */
export const attendanceOn = (projectCode: string | undefined, queryDate = date(0)) =>
  attendance.filter((sign) => sign.projectCode === projectCode && sign.time.startsWith(queryDate))

/*
 * Builds the appointments that exist at the start, with dates relative to today so that some are
 * overdue and others still ahead. Each entry goes through `visit`, which looks up the elector and
 * lets `newAppointment` fill in the rest; `handled` supplies the fields of visits that are no
 * longer waiting.
 */
import { day } from '../../time'
import { electors } from '../electors/electors'
import { newAppointment, type Appointment } from './appointment'

const [byPhone, atTheDoor] = [1, 2]
/**
 * Indexes into `states` in appointment.ts. Visits without one of these keep status 1.
 */
const [hungUp, done, closed] = [2, 3, 4]
const jianing = '沈嘉宁'
const zhiping = '方志平'

/** Returns a demo appointment. Without the name of a house, the visit isn't for an elector. */
function visit(
  activityCode: string,
  houseName: string,
  type: number,
  appointDate: string,
  content: string,
  given: Partial<Appointment> = {},
): Appointment {
  // A house name that matches no elector raises no error: the code stays empty, and so do name and
  // place unless `given` sets them.
  const elector = electors.find(({ subjectCode, household }) => subjectCode === activityCode && household.houseName === houseName)
  const agreed = { activityCode, electorCode: elector?.code ?? '', type, appointDate, content }
  // `given` comes last, so the `createDate` of `handled` replaces the one set here.
  return newAppointment(agreed, {
    code: '',
    createUserName: jianing,
    createDate: day(-2, '16:20'),
    targetName: zhiping,
    ...given,
  })
}

/**
 * Creation lies three days before completion: with `daysAgo` 14, the visit was created on day -17
 * and done on day -14.
 */
const handled = (status: number, daysAgo: number, resultMsg: string) => ({
  status,
  resultMsg,
  createDate: day(-daysAgo - 3, '18:42:10'),
  doneUserName: zhiping,
  doneDate: day(-daysAgo, '20:05:31'),
})

/**
 * Order matters, as codes follow the position: the first entry becomes AP1001, and an entry
 * inserted in between shifts all later codes.
 */
export const demoAppointments = (): Appointment[] => [
  visit('VS1001', '3幢2单元1702室', byPhone, day(0, '19:00'), '和老伴商量后领回选票', { targetName: jianing }),
  visit('VS1001', '', atTheDoor, day(1, '14:30'), '向六户业主说明合同条款', {
    targetName: `${jianing}、${zhiping}`,
    appointName: '北苑组团业主代表',
    appointPlace: '湖墅南路社区服务中心二楼议事厅（电梯出门右转）',
  }),
  visit('VS1002', '', atTheDoor, day(8, '10:00'), '核对候选人材料', {
    targetName: jianing,
    appointName: '第四届业主委员会候选人',
    appointPlace: '学府雅居东苑物业服务中心',
  }),
  // Three visits to one elector, one of them overdue.
  visit('VS1201', '1幢2单元201室', byPhone, day(-14, '10:00'), '确认周末是否在家', handled(done, 14, '女儿接听，周末在家')),
  visit('VS1201', '1幢2单元201室', atTheDoor, day(-1, '19:00'), '送选票，请多敲几下门'),
  visit('VS1201', '1幢2单元201室', atTheDoor, day(3, '10:00'), '当面补签授权委托书', handled(hungUp, 1, '住院，出院后再约')),
  visit('VS1201', '1幢1单元101室', byPhone, day(1, '19:30'), '提醒备好两人的身份证'),
  visit('VS1201', '1幢1单元101室', atTheDoor, day(2, '18:30'), '夫妻各领一张，上门收票'),
  visit('VS1201', '2幢1单元101室', atTheDoor, day(-3, '15:00'), '说明表决权争议', handled(closed, 4, '诉讼结束前不参与表决')),
  ...reminders(),
  visit('WJ2001', '', byPhone, day(1, '19:30'), '晚饭后再打，帮老人逐题填写', {
    sourceMsg: '电话拜访',
    appointName: '罗佳宁',
    appointPlace: '翠湖雅集 1幢2单元102室',
  }),
  visit('WJ2001', '', atTheDoor, day(2, '10:00'), '取回两份纸质问卷', { appointName: '许知远', appointPlace: '翠湖雅集 1幢1单元101室' }),
  visit('WJ1001', '', atTheDoor, day(3, '18:30'), '送纸质问卷', { appointName: '7幢业主代表', appointPlace: '锦绣江南花园三期 7幢架空层' }),
]

/** Returns more reminders than a page of the list holds. */
const reminders = () =>
  electors
    .filter(({ subjectCode }) => subjectCode === 'VS1202')
    .slice(0, 26)
    .map(({ household }, index) => {
      // Runs from 56 to 60 and starts again: index 4 gives 60, index 5 gives 56.
      const daysAgo = 56 + (index % 5)
      return visit('VS1202', household.houseName, byPhone, day(-daysAgo, '19:30'), '提醒投票', handled(done, daysAgo, '已投票'))
    })

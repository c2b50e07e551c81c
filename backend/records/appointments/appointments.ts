import { collection } from '../../collection'
import { day } from '../../time'
import { mainCommunity } from '../communities/communities'
import { households } from '../communities/households'
import { newAppointment, type AgreedVisit, type Appointment } from './appointment'
import { leadersOf } from './leaders'

const electorOf = (communityId: number, name: string) =>
  `E${households.find((house) => house.communityId === communityId && house.houseName === name)!.custCode}`

const createUserName = '沈嘉宁'
const twoDaysAgo = day(-2, '16:20')

export const appointments = collection<Appointment>(() => [
  newAppointment(
    {
      ...{ activityCode: 'VS1001', electorCode: electorOf(mainCommunity.communityId, '3幢2单元1702室'), type: 1 },
      ...{ appointDate: day(0, '19:00'), content: '和老伴商量后领回选票' },
    },
    { code: 'AP1001', createUserName, createDate: twoDaysAgo, targetName: createUserName },
  ),
  newAppointment(
    { activityCode: 'VS1001', electorCode: '', type: 2, appointDate: day(1, '14:30'), content: '向六户业主说明合同条款' },
    {
      ...{ code: 'AP1002', createUserName, createDate: twoDaysAgo, targetName: `${createUserName}、方志平` },
      ...{ appointName: '北苑组团业主代表', appointPlace: '湖墅南路社区服务中心二楼议事厅（电梯出门右转）' },
    },
  ),
  newAppointment(
    { activityCode: 'VS1002', electorCode: '', type: 2, appointDate: day(8, '10:00'), content: '核对候选人材料' },
    {
      ...{ code: 'AP1003', createUserName, createDate: twoDaysAgo, targetName: createUserName },
      ...{ appointName: '第四届业主委员会候选人', appointPlace: '学府雅居东苑物业服务中心' },
    },
  ),
])

/** Also for whoever agrees on a further visit during one. */
export function addAppointment(agreed: AgreedVisit, sourceMsg: string, createUserName: string): void {
  const targetName = leadersOf(agreed.activityCode, agreed.type)
    .map(({ name }) => name)
    .join('、')
  appointments.push(newAppointment(agreed, { code: `AP${1001 + appointments.length}`, sourceMsg, createUserName, targetName }))
}

export const countWaiting = (activity: string) =>
  appointments.filter(({ activityCode, status }) => activityCode === activity && status === 1).length

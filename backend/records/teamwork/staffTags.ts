import type { MemberRef } from '@/common/api/teamworkProjects'
import { collection } from '../../collection'
import { staffMembers } from '../account/staff'

/** A group of staff under one name. The scope of a record can name the group. */
export interface StaffTagRecord {
  code: string
  name: string
  members: MemberRef[]
}

/** A person who has left the staff. Older records still name the person. */
export const formerColleague: MemberRef = { phone: '13900005120', name: '冯立春' }

/** Returns the staff as other records name them. Staff without a phone number can't be named. */
export const staffRefs = (): MemberRef[] => staffMembers().flatMap(({ tel, staffName }) => (tel ? [{ phone: tel, name: staffName }] : []))

export const staffTags = collection<StaffTagRecord>(() => {
  const people = staffRefs()
  const reader = people.find(({ phone }) => phone === '13800000007')!
  return [
    { code: 'BQ01', name: '湖墅片区项目组', members: [reader, ...people.slice(8, 19)] },
    { code: 'BQ02', name: '财务', members: people.slice(20, 21) },
    { code: 'BQ03', name: '上门征集组', members: [...people.slice(10, 14), formerColleague] },
    { code: 'BQ04', name: '待分配', members: [] },
  ]
})

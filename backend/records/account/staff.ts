import type { ChannelLeader } from '@/common/api/channelSettings'
import type { StaffMember } from '@/common/api/crm'
import { collection } from '../../collection'
import { fail } from '../../service'
import { organisationById, organisations } from './organisations'
import { users, type User } from './users'

/** Returns true for staff of an organisation. A person's second login doesn't count as a second person. */
export const isStaff = ({ opMode, firstAccount }: User) => opMode && !firstAccount

/** Returns the staff who can log in. */
export const staff = (): Required<ChannelLeader>[] =>
  users.filter(isStaff).map(({ opCode, name, phone }) => ({ code: opCode, name, phone }))

interface Colleague {
  opId: number
  name: string
  phone: string
  orgId: number
}

const names = [
  '陆明轩',
  '许若溪',
  '韩松涛',
  '沈清和',
  '丁一凡',
  '蓝天佑',
  '宋词',
  '苗春雨',
  '古丽娜尔·阿不都热西提',
  '康建国',
  '傅雅琴',
  '邹文斌',
  '谷雨晴',
  '骆子谦',
  '尹素心',
  '章可为',
  '裴小满',
  '关山月',
  '童佳怡',
  '上官云飞',
  '毛志远',
  '包兰芳',
  '洪立群',
  '伍思齐',
  '史浩然',
  '庄梦蝶',
  '项东升',
  '凌霄',
  '祝福来',
  '单玉芬',
  '龙在田',
  '倪采薇',
  '连胜利',
  '鲍春晓',
  '左丘明月',
  '向阳',
  '米雪',
  '樊振华',
  '车晓燕',
  '路遥',
  '安如山',
  '乐平安',
  '葛优璇',
  '费心怡',
  '井然',
  '时光荣',
  '申屠静',
  '仇英杰',
  '翁美玲',
  '解冬青',
  '甘露',
  '应如是',
  '明朗',
  '辛夷',
  '巫山云',
]

/** Further staff, who never log in. The ninth has no phone number. */
const colleagues = collection<Colleague>(() =>
  names.map((name, index) => ({
    opId: 3001 + index,
    name,
    phone: index === 8 ? '' : `1380000${2001 + index * 7}`,
    orgId: organisations[index % 7 ? 0 : (index / 7) % 5].orgId,
  })),
)

const allStaff = (): Colleague[] => [...users.filter(isStaff), ...colleagues]

/** Returns all staff, with the organisation for which each of them acts now. */
export const staffMembers = (): StaffMember[] =>
  allStaff().map(({ opId, name, phone, orgId }) => ({
    opId,
    staffName: name,
    tel: phone,
    currentOrgName: organisationById(orgId).orgName,
  }))

export function moveStaff(opId: unknown, orgId: number): void {
  const person = allStaff().find((member) => member.opId === Number(opId)) ?? fail('员工不存在')
  person.orgId = orgId
}

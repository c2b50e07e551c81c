import { collection } from '../../collection'
import { day, earlierToday } from '../../time'
import { users } from '../account/users'
import type { Application, ApplyStatus } from '../market/applications'
import type { Work } from '../market/work'

/** A person who can be given work on orders: a user, or a volunteer without a login. */
export interface Volunteer {
  opId: number
  opCode: string
  name: string
  phone: string
}

/** Volunteers who never log in. */
const volunteers = collection<Volunteer>(() =>
  names.map((name, index) => ({
    opId: 5001 + index,
    opCode: `OP${5001 + index}`,
    name,
    phone: `139000${String(12001 + index * 37).slice(-5)}`,
  })),
)

export const accounts = (): Volunteer[] => [
  ...users.map(({ opId, opCode, name, login: phone }) => ({ opId, opCode, name, phone })),
  ...volunteers,
]

/**
 * Names of the volunteers. The first 24 were given work on the vote of the canvassed community, the others have applied. Three
 * volunteers have the same name.
 */
const names = [
  '陈思远',
  '阿依古丽·买买提',
  '陆承泽',
  '叶知秋',
  '戴云舒',
  '欧阳文博',
  '蒋沐阳',
  '夏若琳',
  '陈思远',
  '秦书瑶',
  '罗景行',
  '邵清妍',
  '温子墨',
  '钱嘉禾',
  '段雨桐',
  '高远山',
  '金晓棠',
  '潘一舟',
  '严可欣',
  '魏长林',
  '贺小满',
  '施佳音',
  '曹立夏',
  '孟凡星',
  '陈思远',
  '白露',
  '汤浩然',
  '纪安然',
  '司徒慕青',
  '冯乐天',
  '杜晚晴',
  '江寻',
  '赵春和',
  '姚芷兰',
  '郝建平',
  '余心悦',
  '柳如风',
  '翟望舒',
]

const goodsCode = 'GO2001'

interface Served {
  channels: number[]
  formerChannels?: number[]
}

/** Channels of the first volunteers: one volunteer serves all channels, another has lost the only channel. */
const special: Served[] = [
  { channels: [1, 2, 3, 4, 5] },
  { channels: [1] },
  { channels: [2, 3] },
  { channels: [], formerChannels: [1] },
  { channels: [1, 4], formerChannels: [5] },
]
const servedBy = (index: number): Served => special[index] ?? { channels: [[1], [2], [1, 2], [4, 5]][index % 4] }

export const demoPeople = (): Work[] =>
  volunteers.slice(0, 24).map(({ opId }, index) => ({
    opId,
    goodsCode,
    ended: false,
    ...servedBy(index),
    doneTime: day(-1 - (index % 9), `${10 + (index % 8)}:${10 + index}`),
  }))

const waiting: ApplyStatus[] = [1, 1, 2, 1, 4, 1, 5, 1, 4, 2, 1, 5, 1, 4]

/** Returns applications of the volunteers who don't serve yet, and of ten who do. */
export const demoApplications = (): Application[] => [
  ...volunteers.slice(24).map(({ opId }, index) => application(opId, index, waiting[index], [[1, 2], [4], [1, 4, 5], [2]][index % 4])),
  ...volunteers.slice(5, 15).map(({ opId }, index) => application(opId, 14 + index, 3, servedBy(index + 5).channels)),
]

function application(opId: number, index: number, applyStatus: ApplyStatus, asked: number[]): Application {
  // Some of the accepted applicants were refused one channel: 3, the checking of recordings.
  const isPartly = applyStatus === 3 && index % 4 === 0
  return {
    code: `A${opId}`,
    orderCode: `O${opId}`,
    opId,
    goodsCode,
    applyStatus,
    cancelMsg: '',
    applyTime: index < 2 ? earlierToday(`0${8 - index}:40`) : day(-1 - Math.floor(index / 2), `${10 + (index % 9)}:25`),
    feedback: applyStatus === 4 ? '该岗位已满员，感谢您的支持，后续有需要再与您联系。' : isPartly ? '监票岗位需要先参加培训。' : '',
    channels: isPartly ? [...asked, 3].sort() : asked,
    refused: applyStatus === 4 ? asked : isPartly ? [3] : [],
  }
}

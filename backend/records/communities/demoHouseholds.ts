import { demoFile } from '../../files'
import type { AddressNode } from './addresses'
import { canvassedCommunity, mainCommunity } from './communities'
import type { Occupancy, Resident, Role } from './residents'

const surnames = '王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗'
const givenNames = [
  '建国',
  '秀英',
  '志强',
  '丽华',
  '子涵',
  '文博',
  '雨桐',
  '海燕',
  '永福',
  '思远',
  '晓梅',
  '家豪',
  '静怡',
  '国栋',
  '梓萱',
  '春生',
  '佳宁',
]

/** Two owners of three houses each. */
const muhua = () => person('P1001', '陈慕华', 1, '13800006027*', '0571-88000268')
const manqing = () => person('P1021', '苏曼青', 1, '13800007701*', '13800007702')

const inMainCommunity: Record<string, () => Partial<Occupancy>> = {
  '3幢2单元1701室': () => ({
    buildArea: 126.4,
    residents: [person('P1003', '陈国栋', 1, '13800004417*', '13800005521'), person('P1004', '李淑芬', 2)],
    phoneNums: ['13800003390'],
    tags: [{ tagCode: 'HT02', remark: '' }],
  }),
  '3幢2单元1702室': () => ({
    buildArea: 89.36,
    residents: [muhua(), person('P1002', '欧阳文博', 2, '13800001288')],
    phoneNums: ['13800007316'],
    tags: [
      { tagCode: 'HT01', remark: '楼道长，周末在家' },
      { tagCode: 'HT03', remark: '联系中介转达' },
    ],
  }),
  '3幢2单元1801室': () => ({
    residents: [person('P1005', '阿依古丽·买买提', 1, '13800009041*', '0571-88000268')],
    phoneNums: [],
  }),
  '3幢2单元1802室': () => ({
    buildArea: 89.36,
    residents: [person('P1006', '杭州和润置业有限公司', 1, '0571-88000268')],
    tags: [{ tagCode: 'HT05', remark: '' }],
  }),
  // House whose phone number is stored twice: for a resident, and for the house itself.
  '3幢2单元1901室': () => ({ residents: [person('P1007', '沈雨桐', 1, '13800002274')], phoneNums: ['13800002274'] }),
  '3幢2单元1902室': () => ({ residents: [person('P1008', '郑家豪', 1)], phoneNums: [] }),
  '7幢1单元402室': () => ({
    buildArea: 104.18,
    residents: [muhua(), person('P1009', '唐海燕', 3, '13800008846*')],
    phoneNums: [],
  }),
  '地下一层 B1-0316 车位': () => ({ residents: [muhua()], phoneNums: [], tags: [] }),
  // Two owners, whose identity numbers fill a line.
  '5幢1单元101室': () => ({
    residents: [person('P1010', '方志平', 1, '13800006634*'), person('P1011', '蒋丽华', 1, '13800006635')],
    phoneNums: [],
  }),
}

const inCanvassedCommunity: Record<string, () => Partial<Occupancy>> = {
  '1幢1单元101室': () => ({
    residents: [person('P1022', '许知远', 1, '13800007711*', '13800007712'), person('P1023', '江映雪', 1, '0571-88003101')],
    tags: [],
  }),
  '1幢2单元102室': () => ({ residents: [person('P1024', '罗佳宁', 1, '13800007721', '13800007722')], tags: [] }),
  '1幢2单元201室': () => ({
    residents: [person('P1025', '顾淑兰', 1, '13800007731*')],
    tags: [
      { tagCode: 'HT02', remark: '听力不好，请多敲几下门' },
      { tagCode: 'HT01', remark: '老业主代表' },
    ],
  }),
  '1幢2单元302室': () => ({ buildArea: 118.62, residents: [manqing()], tags: [] }),
  '2幢1单元101室': () => ({ tags: [{ tagCode: 'HT04', remark: '两兄弟共有，产权在诉讼中' }] }),
  '2幢1单元102室': () => ({ tags: [] }),
  // No phone number is known.
  '2幢1单元202室': () => ({ residents: [person('P1026', '宋怀瑾', 1)], phoneNums: [], tags: [] }),
  // Two numbers that look alike once some digits are stars, and a number that never had its area code.
  '2幢2单元101室': () => ({ residents: [person('P1027', '程以宁', 1, '13800007751*', '13816807751')] }),
  '2幢2单元201室': () => ({ residents: [person('P1028', '韩守成', 1, '88003126')] }),
  '5幢1单元101室': () => ({ buildArea: 89.4, residents: [manqing()], tags: [{ tagCode: 'HT03', remark: '' }] }),
  // The area hasn't been measured yet.
  商铺C: () => ({ buildArea: 0, tags: [] }),
  '商铺A&B': () => ({ buildArea: 203.5, residents: [manqing()], tags: [] }),
}

/** Houses worth looking at, by their community and name. */
const known: Record<number, typeof inMainCommunity> = {
  [mainCommunity.communityId]: inMainCommunity,
  [canvassedCommunity.communityId]: inCanvassedCommunity,
}

export const demoName = (number: number) => surnames[number % surnames.length] + givenNames[number % givenNames.length]
export const demoPhone = (number: number) => `138${String(10_000_000 + number * 7).slice(-8)}`

/** Returns the people, area and tags of a house. The data depends only on the house's place, so every start shows the same data. */
export function demoHousehold({ name: houseName, path }: AddressNode, index: number): Occupancy {
  const code = `P${20_000 + index * 3}`
  const residents = [person(code, demoName(index), 1, demoPhone(index) + (index % 2 ? '*' : ''))]
  if (index % 3 === 1) residents.push(person(`${code}A`, demoName(index * 7 + 3), 2, demoPhone(index + 100_000)))
  if (index % 8 === 5) residents.push(person(`${code}B`, demoName(index * 11 + 5), 3))
  if (index % 10 === 2) residents[0].headImage = demoFile('avatar-2.svg')
  return {
    buildArea: houseName.endsWith('车位') ? 12.72 : 68 + ((index * 37) % 760) / 10,
    residents,
    phoneNums: index % 6 === 4 ? [demoPhone(index + 200_000)] : [],
    tags: index % 9 === 8 ? [{ tagCode: `HT0${(index % 4) + 1}`, remark: index % 2 ? '白天无人，晚上七点后上门' : '' }] : [],
    ...known[path[0]]?.[houseName]?.(),
  }
}

/** Returns a resident. A number with "*" has been verified by the carrier. */
function person(code: string, name: string, role: Role, ...numbers: string[]): Resident {
  const phoneNums = numbers.map((number) => ({ phoneNum: number.replace('*', ''), auth: number.endsWith('*') }))
  const certCode = name.endsWith('公司') ? '91330105MA2B0********' : `330105********${1000 + (Number(code.match(/\d+/)![0]) % 9000)}`
  return { code, name, role, headImage: '', certCode, phoneNums }
}

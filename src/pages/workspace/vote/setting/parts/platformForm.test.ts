import { expect, test } from 'vitest'
import { platformToSave, readPlatform, whatPlatformLacks } from './platformForm'

const relateList = [
  {
    authCode: 'A',
    topics: [
      { code: 'T1', title: '选聘物业' },
      { code: 'T2', title: '停车' },
    ],
  },
  { authCode: 'B', topics: null },
]
const region = { zfRegion: 'hangzhou', syncSwitch: true }

test('a code applies to the topics of its entry; a single code applies to the whole meeting', () => {
  const codesSent = (type: number) => platformToSave(readPlatform({ ...region, type, relateList }), 'VS1').relateList
  expect(codesSent(2)).toEqual([
    { targetCodes: ['T1', 'T2'], authCode: 'A' },
    { targetCodes: [], authCode: 'B' },
  ])
  expect(codesSent(1)).toEqual([
    { targetCodes: [], authCode: 'A' },
    { targetCodes: [], authCode: 'B' },
  ])
})

test.each([
  ['nothing', { ...region, type: 2, relateList }, undefined],
  ['the region, before any code', { type: 1 }, '请先选择住建地区'],
  ['one of the codes', { ...region, type: 2, relateList: [...relateList, { authCode: '' }] }, '请完善政府平台授权码'],
  ['the single code, for which the server has no entry yet', { ...region, type: 1, relateList: [] }, '请完善政府平台授权码'],
])('before saving %s is missing', (_name, stored, said) => {
  expect(whatPlatformLacks(readPlatform(stored))).toBe(said)
})

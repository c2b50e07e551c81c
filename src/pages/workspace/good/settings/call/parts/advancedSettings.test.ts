/*
 * Checks how the advanced call settings are read, merged, validated and saved. The fixtures at the
 * top feed the saving test, while the other tests build their own input on `blankSettings`.
 */
import { expect, test } from 'vitest'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { blankSettings, readSettings, settingRules, settingsToSave, withNumbersOf, wrongLimit } from './advancedSettings'

const numbers = [
  {
    provider: 'pim',
    providerMsg: 'Pim呼叫',
    phoneNums: [
      { phoneNum: '1', cityName: '杭州' },
      { phoneNum: '2', cityName: '杭州' },
    ],
  },
  { provider: 'tong', providerMsg: '通呼叫', phoneNums: [{ phoneNum: '3', cityName: '宁波' }] },
]
const templates = [
  { templateId: 7, yumSmsTemp: '提醒', checkStatus: 2 },
  { templateId: 8, yumSmsTemp: '回访', checkStatus: 2 },
]
/**
 * Number 9, provider `gone` and template 9 are on no offered list. Numbers and codes are also
 * stored in another order than the offered one.
 */
const stored = {
  ...blankSettings(),
  phones: [
    { provider: 'pim', phones: ['2', '9', '1'] },
    { provider: 'gone', phones: ['4'] },
  ],
  smsTemplateCodes: [8, 9, 7],
}

test('numbers and templates that are no longer offered are dropped, unless the offered ones could not be loaded', () => {
  // Saving walks the offered lists and keeps what is chosen, so '2', '9', '1' becomes '1', '2',
  // and 8, 9, 7 becomes 7, 8.
  expect(settingsToSave(stored, numbers, templates)).toMatchObject({
    phones: [{ provider: 'pim', phones: ['1', '2'] }],
    smsTemplateCodes: [7, 8],
  })
  // An empty list of numbers counts as unknown, but for templates only undefined does. An empty
  // template list has loaded, so it clears the codes.
  expect(settingsToSave(stored, [], undefined)).toEqual(stored)
  expect(settingsToSave(stored, [], [])).toMatchObject({ smsTemplateCodes: [] })
})

test('without a stored channel all channels are chosen', () => {
  const channels = [
    { name: 'Pim呼叫', value: 'pim' },
    { name: '通呼叫', value: 'tong' },
  ]
  expect(readSettings({ callChannels: [] }, channels).callChannels).toEqual(['pim', 'tong'])
  expect(readSettings({ callChannels: ['tong'] }, channels).callChannels).toEqual(['tong'])
})

test.each([
  [{ dayVoterCount: 0, projectCalledCount: 0 }, '任务拨打次数限制须为大于0的整数'],
  [{ dayCalledCount: 0 }, '每日拨打次数限制须为大于0的整数'],
  [{ dayCalledCount: 1 }, undefined],
])('limits %o: %s', (limits, said) => expect(wrongLimit({ ...blankSettings(), ...limits })).toBe(said))

test('two users choose numbers of the same channel', () => {
  const chosen = (...phones: string[]) => ({ ...blankSettings(), phones: withNumbersOf([], 'pim', phones) })
  const form = chosen('2', '3')
  // The arguments are the form, the state it was loaded from, and the newly loaded state. This
  // user dropped 1 and added 3, a colleague added 4: 2, 4, 3 remain.
  mergeLoaded(form, chosen('1', '2'), chosen('1', '2', '4'), { mergeRules: settingRules })
  expect(form).toEqual(chosen('2', '4', '3'))
  mergeLoaded(form, chosen('2', '4'), { ...blankSettings(), phones: [] }, { mergeRules: settingRules })
  expect(form).toEqual(chosen('3'))
})

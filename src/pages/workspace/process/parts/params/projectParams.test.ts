import { expect, test } from 'vitest'
import type { ProjectCommonParams } from '@/common/api/processes'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { blankParams, formOf, paramsOf, type ParamsForm, sharedParams } from './projectParams'

const sent = (form: Partial<ParamsForm>): ProjectCommonParams => JSON.parse(JSON.stringify(paramsOf({ ...blankParams('LC1'), ...form })))
/** Returns the value of a field on the page, and the value that is sent back. */
function travel(section: Exclude<keyof ProjectCommonParams, 'projectCode'>, name: string, value: unknown) {
  const form = formOf({ [section]: { [name]: value } })
  return [form[name], (sent(form)[section] as Record<string, unknown>)[name]]
}

test.each([
  ['a count of 0', 'villageInfo', 'totalHouse', 0, 0, 0],
  ['an unknown count', 'villageInfo', 'totalHouse', null, '', 0],
  ['a flag', 'processSealInfo', 'replaceFlag', 1, true, 1],
  ['no flag', 'villageInfo', 'earlyProperty', undefined, false, 0],
  ['no contact type', 'processContactInfo', 'defaultFlag', 0, null, undefined],
  ['a text that is false', 'villageInfo', 'villageName', false, '', ''],
  ['topics', 'abstractInfo', 'voteTitles', ['甲', '乙'], [{ val: '甲' }, { val: '乙' }], ['甲', '乙']],
  [
    'an empty topic, which servers return as null',
    'abstractInfo',
    'voteTitles',
    ['甲', undefined],
    [{ val: '甲' }, { val: '' }],
    ['甲', ''],
  ],
  ['no documents', 'abstractInfo', 'communityRules', null, [], []],
  ['no groups', 'villageInfo', 'groupInfos', [], [{ groupName: '', ownerNum: '' }], undefined],
  ['a partition without a name', 'villageInfo', 'partitionInfos', [{ ownerNum: '3' }], [{ ownerNum: '3' }], [{ ownerNum: '3' }]],
  ['some building types', 'villageInfo', 'buildingTypeInfo', { shopBuild: '2' }, { shopBuild: '2' }, { shopBuild: '2' }],
  ["a field that the page doesn't know", 'villageInfo', 'rating', 5, undefined, undefined],
] as const)('%s', (_name, section, field, value, shown, back) => {
  expect(travel(section, field, value)).toEqual([shown, back])
})

test.each([
  ['12.5', 12.5],
  ['', 0],
  ['1-2', null],
  [7, 7],
])('a count typed as "%s" is sent as %s', (typed, count) => {
  expect(sent({ gateNum: typed }).villageInfo!.gateNum).toBe(count)
})

test('two empty groups and an empty topic are sent', () => {
  const empty = { groupName: '', ownerNum: '' }
  const params = sent({ groupInfos: [empty, empty], voteTitles: [{ val: '' }] })
  expect([params.villageInfo!.groupInfos, params.abstractInfo!.voteTitles]).toEqual([[empty, empty], ['']])
})

test('a new record has the codes of its project and its community, a loaded record only its own code', () => {
  expect(sent(blankParams('LC1', '3001'))).toMatchObject({ projectCode: 'LC1', villageInfo: { villageId: '3001' } })
  expect(formOf({ projectCode: null, villageInfo: { villageId: '9' } }, '3001')).toMatchObject({ projectCode: '', villageId: '3001' })
  expect(formOf({ processSealInfo: {} }, '3001')).not.toHaveProperty('villageId')
})

test.each<[string, mine: Partial<ParamsForm>, now: Partial<ParamsForm>, merged: Partial<ParamsForm>]>([
  [
    'topics',
    { voteTitles: [{ val: '选聘物业（修订）' }] },
    { voteTitles: [{ val: '选聘物业' }, { val: '维修屋面' }] },
    { voteTitles: [{ val: '选聘物业（修订）' }, { val: '维修屋面' }] },
  ],
  [
    'groups of houses',
    { groupInfos: [{ groupName: '东', ownerNum: '30' }] },
    {
      groupInfos: [
        { groupName: '东', ownerNum: '20' },
        { groupName: '西', ownerNum: '9' },
      ],
    },
    {
      groupInfos: [
        { groupName: '东', ownerNum: '30' },
        { groupName: '西', ownerNum: '9' },
      ],
    },
  ],
  ['what the project asks for', { requirement: '甲\n丙' }, { requirement: '甲\n乙' }, { requirement: '甲\n乙\n丙' }],
  [
    'kinds of buildings',
    { buildingTypeInfo: { shopBuild: '2', villaBuild: '' } },
    { buildingTypeInfo: { shopBuild: '', villaBuild: '5' } },
    { buildingTypeInfo: { shopBuild: '2', villaBuild: '5' } },
  ],
  [
    'the number of a person whom a colleague has replaced',
    { propertyContactPhone: '2' },
    { propertyContactName: '新经理', propertyContactPhone: '3' },
    { propertyContactName: '经理', propertyContactPhone: '2' },
  ],
])('two users edit %s', (_what, mine, now, merged) => {
  const before = {
    ...blankParams('LC1'),
    voteTitles: [{ val: '选聘物业' }],
    requirement: '甲',
    groupInfos: [{ groupName: '东', ownerNum: '20' }],
    buildingTypeInfo: { shopBuild: '', villaBuild: '' },
    propertyContactName: '经理',
    propertyContactPhone: '1',
  }
  const form = { ...before, ...mine }
  mergeLoaded<ParamsForm>(form, { ...before }, { ...before, ...now }, sharedParams)
  expect(form).toEqual({ ...before, ...merged })
})

/*
 * Checks which texts can be searched as an account, and how past dispatches are grouped by service
 * and filtered by name.
 */
import { expect, it } from 'vitest'
import { historyGroups, validateInput } from './dispatchRules'

// Texts of digits only are judged by length first. The middle dot is removed before the Han check,
// so '·' alone leaves nothing and fails. The Han script class also covers rare characters such as
// 䶮.
it.each([
  ['13800000001', undefined],
  ['1380000000', '账号必须是11位'],
  ['138000000012', '账号必须是11位'],
  ['陈思远', undefined],
  ['李䶮', undefined],
  ['陈', '汉字必须大于等于2个'],
  ['陈思远1', '请规范输入内容'],
  ['1a陈', '请规范输入内容'],
  ['Chen', '输入内容不符合要求'],
  ['陈 思远', '输入内容不符合要求'],
  ['阿依古丽·买买提', undefined],
  ['·', '输入内容不符合要求'],
])('accounts are searched by phone number or Chinese name: %s', (text, fault) => {
  expect(validateInput(text)).toBe(fault)
})

it('groups people whose name matches; services without people are left out', () => {
  const entry = (serviceChannel: number, dispatchUserName?: string) => ({
    serviceChannel,
    serviceChannelText: `服务${serviceChannel}`,
    dispatchUserCode: dispatchUserName ?? 'OP1',
    dispatchUserName,
  })
  // Services keep the order of their first entry: 4, 1, 2. The last entry has no name; it is
  // listed for an empty search only.
  const history = [entry(4, '陈思远'), entry(1, '叶知秋'), entry(4, '叶知秋'), entry(2, '陆承泽'), entry(2)]
  const names = (text: string) =>
    historyGroups(history, text).map(({ title, list }) => [title, ...list.map(({ dispatchUserName }) => dispatchUserName)])
  expect(names('')).toEqual([
    ['服务4', '陈思远', '叶知秋'],
    ['服务1', '叶知秋'],
    ['服务2', '陆承泽', undefined],
  ])
  expect(names('知秋')).toEqual([
    ['服务4', '叶知秋'],
    ['服务1', '叶知秋'],
  ])
})

// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { inArea, inStreet, missingIn, newCommunity } from './communityForm'

/**
 * Ids start at 1, because `missingIn` treats an id of 0 as missing.
 */
const entries = (...labels: string[]) => labels.map((label, index) => ({ id: index + 1, label }))

test('missing fields are reported from top to bottom', () => {
  const form = newCommunity()
  // The answers are functions, because `inStreet` copies the area from the form and so must run
  // after the area has been assigned.
  const steps = [
    ['请选择地区', () => ({ place: inArea(entries('浙江省', '杭州市', '西湖区')) })],
    ['请选择街道社区', () => ({ place: inStreet(form, entries('文新街道', '德加社区')) })],
    ['请输入小区名称', () => ({ communityName: '德加公寓' })],
    ['请输入联系电话', () => ({ contactPhone: '物业前台' })],
    ['请输入详细地址', () => ({ addrInfo: '文二西路 688 号' })],
  ] as const
  for (const [text, answer] of steps) {
    expect(missingIn(form)).toBe(text)
    Object.assign(form, answer())
  }
  expect(missingIn(form)).toBeUndefined()
  // A new area replaces the whole place, so the street chosen before is gone although all other
  // fields are filled.
  expect(missingIn({ ...form, place: inArea(entries('浙江省', '宁波市', '海曙区')) })).toBe('请选择街道社区')
})

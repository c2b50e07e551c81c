// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { clearStorage, setStorage } from '@/runtime'
import { fillWatermark, isLogoShown, loadWatermark, readWatermarkConfigs, watermarkTime } from './watermark'

/**
 * Vitest moves vi.mock above the imports, so the object that its factory uses is created with
 * vi.hoisted, which is moved up as well.
 */
const device = vi.hoisted(() => ({ platform: 'android' }))
vi.mock('@/device/system', () => ({ systemInfo: () => device }))

const lines = (...values: string[]) => ({ width: 1080, content: values.map((value) => ({ value })) })
const params = ['{{param1}}', '{{param2}}', '{{param3}}']
/**
 * Months count from 0, so this is 31 January 2024, a Wednesday, as dateLine says.
 */
const afternoon = new Date(2024, 0, 31, 14, 5, 9)
const dateLine = '2024-01-31 14:05   星期三'

// A date, logo setting or switch stored by one test would otherwise remain for the next.
beforeEach(clearStorage)

// What happens to a missing value depends on the type: eval leaves an empty line, lift drops the
// line of the missing device code, process writes "-", and car leaves its placeholders as they
// are.
test.each([
  ['eval', { pointName: '3幢大堂', itemName: '门禁' }, [dateLine, '3幢大堂', '门禁', '固定']],
  ['eval', {}, [dateLine, '', '', '固定']],
  ['supervision', { pointName: '3幢大堂' }, [dateLine, '{{param2}}', '{{param3}}', '固定']],
  ['lift', { liftName: '1号梯', deviceCode: 'D-7' }, [dateLine, '1号梯', 'D-7', '固定']],
  ['lift', { liftName: '1号梯' }, [dateLine, '1号梯', '固定']],
  ['process', {}, [dateLine, '-', '{{param3}}', '固定']],
  ['worklog', { place: '湖墅南路' }, [dateLine, '湖墅南路', '{{param3}}', '固定']],
  ['car', {}, [dateLine, '{{param2}}', '{{param3}}', '固定']],
  ['goodsNotice', { pointName: '北门' }, [dateLine, '北门', '{{param3}}', '固定']],
  ['goodsNotice', {}, [dateLine, '', '固定']],
])('%s with %j', (type, point, expected) => {
  const template = lines(...params, '固定')
  const values = () => fillWatermark(template, type, point, afternoon).content.map(({ value }) => value)
  expect(values()).toEqual(expected)
  expect(values(), 'the second photo starts from the template again').toEqual(expected)
})

test('each photo carries the time of its own shot', () => {
  const template = lines('{{param1}}')
  const at = (minute: number) => fillWatermark(template, 'car', {}, new Date(2024, 0, 31, 14, minute)).content[0].value
  expect([at(5), at(9)]).toEqual([dateLine, '2024-01-31 14:09   星期三'])
})

// The current month here is February 2025, which has 28 days: setting day 31 while the date is
// still in that month would overflow into March. Year, month and day come from the store, and
// 14:05:09 comes from now.
test('a chosen date keeps the time of day, even if the current month is shorter', () => {
  setStorage('EvalWarkmaterDateInfo', '2024-01-31')
  const now = new Date(2025, 1, 10, 14, 5, 9)
  expect(watermarkTime('eval', now)).toEqual(afternoon)
  expect(watermarkTime('lift', now)).toEqual(now)
})

// On Android the window width is cut to a whole number before the pixel ratio is applied: 392 ×
// 2.75 = 1078. On iOS the ratio isn't used, and without a window width the page width of 360
// counts. The logo takes a tenth of the width, rounded down, so 1078 gives 107.
test.each([
  [{ platform: 'android', windowWidth: 392.7, pixelRatio: 2.75 }, 1078, 107],
  [{ platform: 'ios', windowWidth: 390, pixelRatio: 3 }, 390, 39],
  [{}, 360, 36],
])('sizes for %j', (screen, width, logo) => {
  const configs = [
    { unionCode: 'eval.101', open: true, configContext: '{"content":[],"icon":{"url":"/logo.png"},"title":"和润物业","tone":"dark"}' },
  ]
  const options = { enabled: true, logoShown: true, screen, pageWidth: 360 }
  expect(loadWatermark('lift', configs, options)).toEqual({
    width,
    content: [],
    icon: { url: '/logo.png', width: logo, height: logo },
    title: '和润物业',
    tone: 'dark',
  })
  // Hiding the logo takes the title away too, while tone stays; switching the watermark off leaves
  // only the width and an empty content.
  expect(loadWatermark('lift', configs, { ...options, logoShown: false })).toEqual({ width, content: [], tone: 'dark' })
  expect(loadWatermark('lift', configs, { ...options, enabled: false })).toEqual({ width, content: [] })
})

test.each(['{"content": [', '', '[]', 'null'])('the template %j gives a photo without text', (configContext) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const configs = [{ unionCode: 'teamwork.101', open: true, configContext }]
  expect(loadWatermark('car', configs, { enabled: true, logoShown: true, screen: { windowWidth: 360 }, pageWidth: 0 })).toEqual({
    width: 360,
    content: [],
  })
})

test('the logo setting applies to inspections only', () => {
  expect(isLogoShown('eval')).toBe(true)
  setStorage('EvalCameraLogoDisplay', false)
  expect([isLogoShown('eval'), isLogoShown('supervision'), isLogoShown('lift')]).toEqual([false, false, true])
  setStorage('EvalCameraLogoDisplay', 'true')
  expect(isLogoShown('eval')).toBe(true)
})

test('configurations that are closed, missing or switched off have no template', () => {
  const cached = [
    { unionCode: 'eval.100', open: true, configContext: 'A' },
    { unionCode: 'goods.101', open: false, configContext: 'B' },
    { unionCode: 'vote.1', open: true, configContext: 'C' },
  ]
  setStorage('cameraWatermarkInfo', JSON.stringify({ data: { list: cached } }))
  const templates = () => readWatermarkConfigs().map(({ unionCode, configContext }) => `${unionCode}:${configContext}`)
  // These codes come back with an empty context because they are absent from the store or not
  // open, so goods.101 loses its "B". The stored vote.1 is kept after them.
  const closed = ['eval.101:', 'eval.102:', 'teamwork.100:', 'teamwork.101:', 'goods.100:', 'goods.101:']
  expect(templates()).toEqual(['eval.100:A', ...closed, 'vote.1:C'])

  setStorage('cameraWatermarkEnabled', 0)
  expect(templates()).toEqual(['eval.100:', ...closed, 'vote.1:'])
})

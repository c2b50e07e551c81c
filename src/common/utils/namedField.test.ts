import { expect, test } from 'vitest'
import { fieldNamedIn } from './namedField'

const schedule = ['日程标题', '参与者', '日程类型', '地点', '开始时间', '结束时间', '公开范围', '描述信息', '是否现在用车']

test.each([
  ['请输入日程标题', schedule, '日程标题'],
  ['请选择日程参与者', schedule, '参与者'],
  ['请输入日程地点', schedule, '地点'],
  ['请选择时间', schedule, '开始时间'],
  ['请先选择模版', ['选择小区', '选择地区', '选择模版'], '选择模版'],
  ['请选择所在省市区', ['小区名称', '所在省市', '详细地址'], '所在省市'],
  ['手机号码不能为空', ['业主姓名', '*手机号码'], '*手机号码'],
  ['【您对保洁的评价】为必填', ['1/3您对绿化的评价', '2/3您对保洁的评价'], '2/3您对保洁的评价'],
  ['请完善必填信息', ['姓名', '手机号码'], undefined],
])('%s', (request, names, named) => {
  expect(names[fieldNamedIn(request, names)]).toBe(named)
})

test.each([
  ['照片必填', ['照片', '说明', '照片'], [2], 2],
  ['请完善政府平台授权码', ['授权码设置', '住建授权码：', '住建授权码：'], [2], 2],
  ['请再次输入密码', ['密码', '再次输入密码'], [1], 1],
  ['请选择日程类型', ['日程标题', '日程类型'], [0], 1],
])('%s: of the fields %j the empty ones are %j', (request, names, empty, named) => {
  expect(fieldNamedIn(request, names, (place) => empty.includes(place))).toBe(named)
})

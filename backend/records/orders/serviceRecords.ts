/*
 * Builds sample records of on-site work for one order, with codes counting down and dates going
 * back as the index grows. The callback reads `places` and `photos`, so it must not run before
 * both are set.
 */
import type { ServiceExecutionRecord } from '@/common/api/serviceRecords'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day, earlierToday } from '../../time'

/** Work that was done on site for an order. For each type of service, the record that was added last comes first. */
export const serviceRecords = collection<ServiceExecutionRecord>(() => [
  ...places.map((pointName, index) => record(`FW${2012 - index}`, 1, pointName, index)),
  ...['1幢1单元', '3幢2单元门厅', '东门'].map((pointName, index) => record(`FW${2103 - index}`, 2, pointName, index)),
])

const places = [
  '东门',
  '西门',
  '南门',
  '北门',
  '东区',
  '1幢与2幢之间的中心花园入口',
  '西区',
  '3幢架空层',
  '南区',
  '北区',
  '地下车库出入口',
  '社区服务站',
]
const photos = [[], ['banner-gate', 'banner-fence', 'community'], ['notice', 'paper-1', 'paper-2']]

function record(code: string, serviceType: number, pointName: string, index: number): ServiceExecutionRecord {
  // Varies the pictures by index: odd ones skip the first photo and put it at the end, and the
  // count runs from 1 to 3. Index 1 of type 1 gives banner-fence and community.
  const taken = [...photos[serviceType].slice(index % 2), photos[serviceType][0]].slice(0, 1 + (index % 3))
  return {
    code,
    goodsCode: 'GO2001',
    pointName,
    serviceChannel: 4,
    serviceType,
    images: [...new Set(taken)].map((name) => demoFile(`demo-${name}.svg`)),
    doneTime: index ? day(-index, '16:20') : earlierToday('08:10'),
  }
}

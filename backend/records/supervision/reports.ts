import type { SupervisionReport } from '@/common/api/supervision'
import { collection } from '../../collection'
import { date, day } from '../../time'

const writers = ['沈嘉宁', '周启航', '欧阳静怡']

const report = (reportType: 1 | 3, index: number, days: number, title: string): SupervisionReport => ({
  code: `HB${reportType}${String(index + 1).padStart(3, '0')}`, projectCode: 'JL3001', title,
  reportType, reportTypeName: reportType === 1 ? '日报' : '月报',
  startTime: date(days), endTime: date(days),
  createDate: day(days, '17:40'), createUserName: writers[index % writers.length], doneDate: day(days + (index % 4 ? 0 : 1), '18:05'),
})

/** One of them has no title. */
export const supervisionReports = collection<SupervisionReport>(() => [
  ...Array.from({ length: 34 }, (_, index) => report(1, index, -index - 1, index === 2 ? '' : `${date(-index - 1)} 监理日报`)),
  ...[-12, -43, -74].map((days, index) => report(3, index, days, `${date(days).slice(0, 7)} 监理月报`)),
])

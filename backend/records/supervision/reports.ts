/*
 * Describes the fields of daily and monthly reports and builds demo reports from them.
 * reportContent() walks through a form and attaches the sent answers by code, so the form decides
 * which fields a report shows and in which order. The demo reports take the same path, except one
 * that has a flat list of results without dimensions. Answers whose codes the form doesn't know
 * are dropped on that path, and otherAnswers() finds them in an existing report.
 */
import type {
  DimensionFormData,
  SupervisionItemOptions,
  SupervisionReport,
  SupervisionReportDimension,
  SupervisionReportItem,
  SupervisionReportResult,
} from '@/common/api/supervision'
import { parseJson } from '@/common/utils/parseJson'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'

// --- Forms

interface ReportForm {
  reportCode: string
  /**
   * Becomes the reportTypeName of the demo reports.
   */
  name: string
  dimensionList: Dimension[]
}

/**
 * Narrows the imported type so that fields and their nested columns have a formCode, by which
 * answers are found.
 */
type Item = Omit<SupervisionReportItem, 'children'> & { formCode: string; children?: Item[] }
type Dimension = Omit<SupervisionReportDimension, 'formItemList'> & { formItemList: Item[] }

/**
 * Children turn a field into a table: resultOf() looks at them and not at the type, so a "detail"
 * item needs them for its rows to be read.
 */
const item = (formCode: string, title: string, type: string, options: SupervisionItemOptions = {}, children?: Item[]): Item => ({
  formCode,
  title,
  type,
  options,
  children,
})
/**
 * Sets no order number, as reportContent() derives it from the position in the form.
 */
const dimension = (dimensionCode: string, dimensionTitle: string, formItemList: Item[]): Dimension => ({
  dimensionCode,
  dimensionTitle,
  showTitle: true,
  formItemList,
})
/**
 * Some fields hold this very object as their options, and resultOf() passes it on to the results.
 * Changing it through a report would change the form too.
 */
const required = { required: true }

/**
 * Written reports are tied to these codes. If a field is removed or gets a new code, its old
 * answers no longer appear in reportContent() and count as other answers.
 */
const daily: ReportForm = {
  reportCode: 'HBB1',
  name: '日报',
  dimensionList: [
    dimension('RBGK', '当日概况', [
      item('RB01', '汇报日期', 'datetime', { ...required, format: 'YYYY-MM-DD' }),
      item('RB02', '天气', 'input', { placeholder: '如 多云，12 ℃' }),
      item('RB03', '到场人数', 'number', { ...required, unit: '人', min: 0, max: 200, precision: 0 }),
    ]),
    dimension('RBGZ', '监理工作', [
      item('RB04', '工作内容', 'textarea', required),
      item('RB05', '检查明细', 'detail', { ...required, addButtonText: '新增明细' }, [
        item('RB51', '部位', 'input', required),
        item('RB52', '发现的问题', 'textarea'),
        item('RB53', '照片', 'image', { maxCount: 3 }),
      ]),
      item('RB06', '现场照片', 'image', { maxCount: 9 }),
    ]),
  ],
}

const monthly: ReportForm = {
  reportCode: 'HBB3',
  name: '月报',
  dimensionList: [
    dimension('YBGK', '本月概况', [
      item('YB01', '汇报日期', 'datetime', { ...required, format: 'YYYY年MM月DD日' }),
      item('YB02', '整改完成率', 'number', { unit: '%', min: 0, max: 100, precision: 1 }),
      item('YB03', '本月小结', 'textarea', required),
    ]),
    dimension('YBJH', '下月计划', [
      item('YB04', '工作安排', 'detail', { addButtonText: '新增安排', minRows: 2 }, [
        item('YB41', '事项', 'input'),
        item('YB42', '完成日期', 'datetime', { format: 'YYYY-MM-DD' }),
      ]),
    ]),
  ],
}

/**
 * The key is the reportType. Another number gives undefined, which the Record type doesn't reveal.
 */
export const reportForms: Record<number, ReportForm> = { 1: daily, 3: monthly }

// --- Written reports

const resultOf = ({ formCode, title, type, options, sortOrder, children }: Item, fieldValue: string): SupervisionReportResult => ({
  formCode,
  title,
  type: type!,
  options,
  sortOrder: sortOrder as number | undefined,
  fieldValue,
  children: children
    ? ((parseJson(fieldValue) ?? []) as DimensionFormData['formItemDataList'][]).map((cells) =>
        children.map((column) => resultOf(column, cells.find(({ formItemCode }) => formItemCode === column.formCode)?.fieldValue ?? '')),
      )
    : undefined,
})

/** Returns all fields of a report by dimension, each field with the sent answer or an empty text. */
export const reportContent = ({ dimensionList }: ReportForm, sent: DimensionFormData[]): SupervisionReport['dimensionList'] =>
  dimensionList.map(({ dimensionCode, dimensionTitle, showTitle, formItemList }, place) => {
    // A dimension that wasn't sent counts as one without answers, so its fields still appear. This
    // local name hides the function answers() further down.
    const answers = sent.find((data) => data.dimensionCode === dimensionCode)?.formItemDataList ?? []
    // A missing answer becomes an empty text, so resultOf() gets a string in each case.
    const answerTo = ({ formCode }: Item) => answers.find(({ formItemCode }) => formItemCode === formCode)?.fieldValue ?? ''
    return {
      code: dimensionCode,
      title: dimensionTitle,
      showTitle,
      sortOrder: place + 1,
      resultItemList: formItemList.map((field) => resultOf(field, answerTo(field))),
    }
  })

/** Returns the answers for which the present form has no field. A change of the report leaves these answers as they are. */
export function otherAnswers({ dimensionList }: ReportForm, report: SupervisionReport): SupervisionReportResult[] {
  // Lists the fields themselves without the columns of tables, because the cells of a table are
  // stored inside the answer of its field.
  const asked = dimensionList.flatMap(({ formItemList }) => formItemList.map(({ formCode }) => formCode))
  // Reads both kinds of reports: the flat list of older ones and the results by dimension. Either
  // may be missing.
  const given = [...(report.resultList ?? []), ...(report.dimensionList ?? []).flatMap(({ resultItemList }) => resultItemList ?? [])]
  // Older results have a formItemCode instead of a formCode. In the demo report of that kind, RB09
  // is returned because the daily form has no such field, while RB01, RB03, RB04 and RB06 are left
  // out. A result with neither code is returned as well.
  return given.filter(({ formCode, formItemCode }) => !asked.includes(String(formCode ?? formItemCode)))
}

const answers = (dimensionCode: string, values: Record<string, string>): DimensionFormData => ({
  dimensionCode,
  formItemDataList: Object.keys(values).map((formItemCode) => ({ formItemCode, fieldValue: values[formItemCode] })),
})
/**
 * Makes the answer of a table: a JSON list of rows, each a list of cells with code and value. The
 * dimension code is discarded. Photos in a cell are JSON text already and so get encoded twice, as
 * resultOf() expects when it parses only the rows.
 */
const rows = (...list: Record<string, string>[]) => JSON.stringify(list.map((cells) => answers('', cells).formItemDataList))
const photos = (...numbers: number[]) =>
  JSON.stringify(numbers.map((number) => ({ size: 2400, title: `外墙${number}.svg`, url: demoFile(`demo-wall-${number}.svg`) })))

/**
 * The first text also appears in oldResults().
 */
const works = [
  '上午巡查1至4幢外墙，核对脚手架验收记录；下午旁站5幢西山墙窗角修补。',
  '检查客梯机房与底坑，抽查维保记录。\n与维保单位核对下周停梯时间。',
  '巡查地下车库排水沟和集水井，复看上周渗水点。',
]

/**
 * The index varies the content in cycles of different lengths. Index 3 gives the first weather and
 * the first text, 6 + 3 = 9 people, and no photos. The second table row leaves two cells empty to
 * show how such rows look.
 */
const dayReport = (index: number, days: number) =>
  reportContent(daily, [
    answers('RBGK', { RB01: date(days), RB02: ['多云，12 ℃', '小雨，9 ℃', '晴，15 ℃'][index % 3], RB03: String(6 + (index % 5)) }),
    answers('RBGZ', {
      RB04: works[index % works.length],
      RB05: rows(
        { RB51: '5幢西山墙17层窗角', RB52: '裂缝宽约 0.4 mm，已要求切缝重补', RB53: photos(2, 3) },
        { RB51: '3幢北立面', RB52: '', RB53: '[]' },
      ),
      RB06: index % 4 === 3 ? '[]' : photos(1, 2, 4),
    }),
  ])

/**
 * The replacement rewrites the date with 年, 月 and 日, because the field YB01 has that format. The
 * planned work falls 20 and 26 days after the report.
 */
const monthReport = (days: number) =>
  reportContent(monthly, [
    answers('YBGK', {
      YB01: date(days).replace(/(.+)-(.+)-(.+)/, '$1年$2月$3日'),
      YB02: '92.5',
      YB03: '外墙渗水点已修补 37 处，余 3 处待雨后复看。电梯维保记录齐全。',
    }),
    answers('YBJH', {
      YB04: rows({ YB41: '屋面防水蓄水试验', YB42: date(days + 20) }, { YB41: '消防通道标线补画', YB42: date(days + 26) }),
    }),
  ])

/** Returns results from the time before reports had dimensions. */
const oldResults = (days: number): SupervisionReportResult[] => [
  { formItemCode: 'RB01', title: '汇报日期', type: 'datetime', fieldValue: date(days) },
  { formItemCode: 'RB03', title: '到场人数', type: 'number', fieldValueParsed: 8, fieldValueDisplay: '8 人' },
  { formItemCode: 'RB04', title: '工作内容', type: 'textarea', fieldValue: works[0] },
  { formItemCode: 'RB06', title: '现场照片', type: 'image', fieldValue: photos(3) },
  {
    formItemCode: 'RB09',
    title: '附件',
    type: 'file',
    fieldValue: JSON.stringify([{ title: '业主大会公告.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') }]),
  },
]

const writers = ['沈嘉宁', '周启航', '欧阳静怡']

/**
 * The index selects the variant: the daily report with index 4 gets the old results, with the code
 * HB1005. The type is tested first, so a monthly report can't become an old one. Reports are done
 * at 18:05 on the day they were created, or a day later if the index is divisible by 4.
 */
const report = (reportType: 1 | 3, index: number, days: number, title: string): SupervisionReport => ({
  code: `HB${reportType}${String(index + 1).padStart(3, '0')}`,
  projectCode: 'JL3001',
  title,
  reportType,
  reportTypeName: reportForms[reportType].name,
  startTime: date(days),
  endTime: date(days),
  createDate: day(days, '17:40'),
  createUserName: writers[index % writers.length],
  doneDate: day(days + (index % 4 ? 0 : 1), '18:05'),
  ...(reportType === 3
    ? { dimensionList: monthReport(days) }
    : index === 4
      ? { dimensionList: [], resultList: oldResults(days) }
      : { dimensionList: dayReport(index, days) }),
})

/** Daily and monthly reports. One report has no title, another report is of the older kind. */
export const supervisionReports = collection<SupervisionReport>(() => [
  ...Array.from({ length: 34 }, (_, index) => report(1, index, -index - 1, index === 2 ? '' : `${date(-index - 1)} 监理日报`)),
  ...[-12, -43, -74].map((days, index) => report(3, index, days, `${date(days).slice(0, 7)} 监理月报`)),
])

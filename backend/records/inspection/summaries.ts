/*
 * Stores the summaries that inspectors write and composes summary texts from the inspection
 * results. A stored summary is identified by project, place and item together, with an empty
 * string for a missing place or item. Saving looks up that key and overwrites the match, or
 * appends a new entry. Generating only reads the results and returns a text: nothing is stored
 * until it is passed to `keepSummary`.
 */
import type { PlaceSummary } from '@/common/api/evalSummaries'
import { collection } from '../../collection'
import { day, now } from '../../time'
import type { User } from '../account/users'
import { checkItems, leavesOf } from './checkItems'
import { placeByCode } from './places'
import { projectByCode } from './projects'
import { inspectionResults } from './results'

/** An inspector's summary of the results of a place, of a check item, or of an item at a place. */
export interface InspectionSummary extends PlaceSummary {
  /** Empty for a summary of the whole place. */
  assignDataCode: string
  userName: string
  doneTime: string
}

const findings = [
  '机房通风与照明符合要求，控制柜铭牌齐全，曳引机运行平稳，未见渗油。',
  '轿厢照明完好，紧急呼叫两次均在十秒内应答，门机光幕灵敏；右侧壁板有两处划痕，已拍照留存。',
  '层门地坎间隙为 32 毫米，符合不大于 35 毫米的规定，3 层地坎内有建筑垃圾，现场已通知施工单位清理。',
  '应急救援装置操作说明张贴于机房门内侧，字迹清晰，钥匙由物业服务中心统一保管并登记。',
]
/** A text of more than two thousand characters. */
const longText = Array.from({ length: 48 }, (_line, index) => `${index + 1}. ${findings[index % findings.length]}`).join('\n')

export const summaries = collection<InspectionSummary>(() => [
  written('XC3001', 'DT0302', longText),
  written('XC3001', 'FW030201', '墙面平整，入户门开启顺畅；主卧外窗密封条局部脱落，待整改后复查。'),
  written('XC3002', 'XC3002-QY02', '商业街铺装完好，两处井盖松动。'),
  written('XC3001', '', '烟感探测器抽查 12 只，全部联动正常；地下车库 3 只喷淋头需更换。', 'XF'),
  written('XC3001', '', '柴油发电机空载试运行 15 分钟，切换时间 12 秒。', 'GD'),
])

function written(assignCode: string, pointCode: string, content: string, assignDataCode = ''): InspectionSummary {
  return { assignCode, pointCode, assignDataCode, content, isFinish: true, userName: '沈嘉宁', doneTime: day(-1, '16:20') }
}

type About = Partial<Pick<InspectionSummary, 'assignCode' | 'pointCode' | 'assignDataCode'>>

/**
 * The defaults turn an omitted place or item into the empty string that is stored, so `{
 * assignCode: 'XC3001', assignDataCode: 'XF' }` finds the XF summary. They apply to undefined, not
 * to null.
 */
export const summaryOf = ({ assignCode, pointCode = '', assignDataCode = '' }: About) =>
  summaries.find((known) => known.assignCode === assignCode && known.pointCode === pointCode && known.assignDataCode === assignDataCode)

export function keepSummary(
  about: About,
  { content, isFinish }: Pick<PlaceSummary, 'content' | 'isFinish'>,
  { name: userName }: User,
): void {
  const { assignCode, pointCode = '', assignDataCode = '' } = about
  // The return value is unused. The call comes before any write, so an error thrown here leaves
  // the summaries unchanged.
  projectByCode(assignCode)
  const summary = { assignCode: assignCode!, pointCode, assignDataCode, content, isFinish, userName, doneTime: now() }
  const earlier = summaryOf(about)
  // Changes the stored object in place, which keeps one summary per key. The last writer's name
  // and time replace the earlier ones.
  if (earlier) Object.assign(earlier, summary)
  else summaries.push(summary)
}

/** Generates a summary from the results, with a line for each result that has a text. */
export function generatedSummary({ assignCode, pointCode, assignDataCode }: About): string {
  const named = (code: string) => checkItems.find((item) => item.assignCode === assignCode && item.code === code)
  const top = assignDataCode ? named(assignDataCode) : undefined
  // Undefined without `assignDataCode`, which lets the filter below accept results of all items.
  const wanted = top && leavesOf(top).map(({ code }) => code)
  // Numbers are given after filtering, so they have no gaps. Of the three results for FW030204 in
  // resultsAtHouses.ts, the last has no content and gets no line. Without matches the text is
  // empty.
  return inspectionResults
    .filter(
      (known) =>
        known.assignCode === assignCode &&
        known.content &&
        (!pointCode || known.pointCode === pointCode) &&
        (!wanted || wanted.includes(known.assignDataCode)),
    )
    .map((known, index) => {
      // The place is named only if the summary isn't limited to one place.
      const place = pointCode ? undefined : placeByCode(known.pointCode)?.fullName
      return `${index + 1}. ${[place, named(known.assignDataCode)?.name].filter(Boolean).join(' ')}：${known.content}`
    })
    .join('\n')
}

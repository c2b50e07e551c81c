/*
 * Builds sample results for assessments and inspections as partial records, leaving out fields
 * that a case doesn't need. Results refer to items, cycles and places by code, so a change to the
 * templates of those collections must be matched here. Assessment results belong to a cycle and
 * hold either a button value or a score; the inspection results have no cycle. Positions in a list
 * drive most of the variety, which makes the mix of verdicts, scores and pictures the same on
 * every run.
 */
import { demoFile } from '../../files'
import { day } from '../../time'
import { checkItems, itemsBelow } from './checkItems'
import { cycles } from './cycles'
import { inspectionPlaces } from './places'
import type { InspectionResult } from './results'

const photo = (name: string) => ({ url: demoFile(`demo-${name}.svg`) })
const sixPhotos = ['community', 'lift-door', 'lift-panel', 'lift-machine', 'paper-1', 'paper-2'].map(photo)

/**
 * The project must have cycles and `months` must lie between -2 and 1, the range that cycles are
 * made for. Otherwise nothing is found and reading `code` throws.
 */
const codeOf = (assignCode: string, months: number) =>
  cycles.find((cycle) => cycle.assignCode === assignCode && cycle.months === months)!.code
/**
 * Groups and top items are dropped because they have items below them; only lowest items carry
 * results.
 */
const leaves = (assignCode: string) => checkItems.filter((item) => item.assignCode === assignCode && !itemsBelow(item).length)

/** Returns results of assessments: items have no result, one or several, and scores reach from 0 to the highest possible score. */
export const assessedResults = (): Partial<InspectionResult>[] => [
  ...judged('KH3001'),
  ...judged('KH3004'),
  ...scored('KH3002'),
  ...scoredPoints('KH3003'),
]

/**
 * ZX0103 gets three results: two at different areas and one whose `pointCode` is the item's own
 * code. Place codes need the project prefix, as places outside XC3001 are stored with it. Issue
 * ids spell a path through the issue library: ZX0103-1-3-1 is 外观, then 标识不清, then 文字脱落.
 */
function judged(assignCode: string): Partial<InspectionResult>[] {
  const at = { assignCode, cycleCode: codeOf(assignCode, 0), doneTime: day(-1, '10:20') }
  return [
    {
      ...at,
      assignDataCode: 'ZX0102',
      pointCode: `${assignCode}-GC0003`,
      buttonValue: 1,
      content: '访客逐一登记，记录完整。',
      images: [photo('community')],
    },
    {
      ...at,
      assignDataCode: 'ZX0103',
      pointCode: `${assignCode}-GC0003`,
      buttonValue: 2,
      content: '早高峰东门只有一人值守，车辆排队至湖墅南路。',
      suffix: '东边',
      images: sixPhotos,
      issueIds: ['ZX0103-2-2'],
    },
    { ...at, assignDataCode: 'ZX0103', pointCode: 'ZX0103', buttonValue: 1, content: '车辆引导标线清晰。' },
    {
      ...at,
      assignDataCode: 'ZX0103',
      pointCode: `${assignCode}-GC0101`,
      buttonValue: 2,
      images: [photo('paper-1'), photo('paper-3')],
      issueIds: ['ZX0103-1-3-1'],
    },
  ]
}

/** Returns scores by month. Past months are complete, the present month has scores for the first six items. */
const scored = (assignCode: string): Partial<InspectionResult>[] =>
  [-2, -1, 0].flatMap((months) =>
    leaves(assignCode)
      .filter((_item, index) => months < 0 || index < 6)
      .map(({ code, score = 0 }, index) => ({
        assignCode,
        cycleCode: codeOf(assignCode, months),
        assignDataCode: code,
        pointCode: code,
        doneTime: day(months * 30 - 1, '15:40'),
        scoreValue: score - ((index - months) % 4) / 2,
        content: index % 4 ? '' : '现场检查，符合要求。',
      })),
  )

/** Returns scores by place. Every sixth place has no result yet, and the place after it got no points. */
function scoredPoints(assignCode: string): Partial<InspectionResult>[] {
  // These are the five items of 秩序维护, with highest scores of 10, 5, 5, 10 and 5.
  const items = leaves(assignCode).slice(0, 5)
  const at = { assignCode, cycleCode: codeOf(assignCode, 0), doneTime: day(-2, '14:10') }
  // Only the lowest points of KH3003 have a `communityId`, so no test of the project is needed.
  // Positions count after this filter: 0 yields no results and 1 yields zeros. At position 2 the
  // first item loses (0 + 2) % 5 / 2 = 1 point and gets 9 of 10. At most 2 points are lost, so no
  // score turns negative.
  return inspectionPlaces
    .filter(({ communityId }) => communityId)
    .flatMap((place, position) =>
      (position % 6 ? items : []).map(({ code, score = 0 }, index) => ({
        ...at,
        assignDataCode: code,
        pointCode: place.code,
        scoreValue: position % 6 === 1 ? 0 : score - ((index + position) % 5) / 2,
      })),
    )
}

/** Returns results at lifts. In 5幢 a lift is done; in 7幢 a lift has results of every kind. */
export function foundAtLifts(): Partial<InspectionResult>[] {
  // Groups share the `dataType` of their branch, so the type alone would let them in too. Both
  // lift branches, DT and DJ, contribute items.
  const items = checkItems.filter((item) => item.assignCode === 'XC3001' && item.dataType === 1 && !itemsBelow(item).length)
  // The index also forms the minutes, from 10 upwards, so the time stays valid only up to index
  // 49. The item at index 4 is done at 14:14 and shows the picture at 4 % 3 = 1, lift-panel.
  const done = items.map(({ code, name }, index) => ({
    assignDataCode: code,
    pointCode: 'DT05011',
    buttonValue: 1,
    content: index % 5 ? '' : `${name}符合要求。`,
    doneTime: day(-3, `1${index % 8}:${10 + index}`),
    images: index % 4 === 0 ? [photo(['lift-door', 'lift-panel', 'lift-machine'][index % 3])] : [],
  }))
  return [
    ...done,
    ...[
      {
        assignDataCode: 'DT0101',
        buttonValue: 2,
        content: '机房排风扇不转，室温 38℃。',
        images: [photo('lift-machine')],
        issueIds: ['DT0101-1-1'],
      },
      { assignDataCode: 'DT0102', buttonValue: 1, images: sixPhotos },
      { assignDataCode: 'DT0103', buttonValue: 9, content: '曳引机渗油，已擦拭，待复查。' },
    ].map((given, index) => ({ ...given, pointCode: 'DT07011', doneTime: day(-2, `1${index}:30`) })),
  ]
}

/** Returns results on a floor, and at spots that inspectors have named. */
export function foundPointByPoint(): Partial<InspectionResult>[] {
  const video = [{ url: demoFile('demo-door.mp4') }]
  const voice = [{ url: demoFile('上门回访录音（陈慕华）.wav') }]
  // The index becomes the second digit of the hour, from 10:05 to 15:05, so this list must not
  // grow beyond ten entries. LC03011 is the floor 1层 in 3幢1单元; the GD codes are named spots.
  return [
    {
      assignDataCode: 'XF0101',
      pointCode: 'LC03011',
      buttonValue: 1,
      content: '烟感报警测试正常，主机显示位置与现场一致。',
      images: [photo('paper-1')],
    },
    { assignDataCode: 'XF0102', pointCode: 'LC03011', buttonValue: 2, content: '手动报警按钮面板缺失。', images: sixPhotos },
    { assignDataCode: 'XF0201', pointCode: 'LC03011', buttonValue: 9 },
    {
      assignDataCode: 'GQ0101',
      pointCode: 'GD0001',
      buttonValue: 2,
      content: '消火栓箱门变形，无法完全关闭，箱内水带缺一条。',
      images: [photo('lift-door'), photo('lift-panel')],
      videos: video,
      voices: voice,
    },
    { assignDataCode: 'GQ0202', pointCode: 'GD0002', buttonValue: 1, images: [photo('community')] },
    { assignDataCode: 'GQ0102', pointCode: 'GD0003', buttonValue: 2, content: '疏散指示标志被广告牌遮挡。' },
  ].map((given, index) => ({ ...given, doneTime: day(-1, `1${index}:05`) }))
}

/**
 * Returns results in a street with shops: an item with more results than a page shows, a document with files, and a lift that is done.
 */
export function foundInAreas(): Partial<InspectionResult>[] {
  const street = { assignCode: 'XC3002', pointCode: 'XC3002-QY02' }
  // Used in turn by index. Only the second text reports a good state, so only index % 4 === 1 gets
  // button value 1 below.
  const findings = ['人行道板松动，踩踏时有积水溅出。', '路面完好，无破损。', '沥青龟裂约两平方米，需铣刨后重新摊铺。', '侧石缺角。']
  const cracked: Partial<InspectionResult> = { degreeCode: 2, degreeCount: 2, issueIds: ['DL0101-1-1'] }
  // House numbers are odd, from 1 to 49. Every third result has pictures, one or six in turn:
  // index 3 has six, index 6 has one. The degree and issue go only to the cracked asphalt at index
  // % 4 === 2; for the others the spread of `false` adds nothing.
  const paving = Array.from({ length: 25 }, (_result, index): Partial<InspectionResult> => ({
    ...street,
    assignDataCode: 'DL0101',
    suffix: `${index * 2 + 1}号商铺门前`,
    content: findings[index % 4],
    buttonValue: index % 4 === 1 ? 1 : 3,
    images: index % 3 ? [] : sixPhotos.slice(0, index % 2 ? 6 : 1),
    doneTime: day(index - 26, '15:10'),
    ...(index % 4 === 2 && cracked),
  }))
  // Both documents point to the same file and differ only in title.
  const plan = demoFile('锦绣江南花园三期业主大会公告.pdf')
  const plans = [
    { url: plan, title: '沿河商业街给排水与消防管网竣工图（2024 年修订版）.pdf' },
    { url: plan, title: '设计变更通知单.pdf' },
  ]
  return [
    ...paving,
    {
      ...street,
      assignDataCode: 'ZL0101',
      buttonValue: 2,
      content: '缺给排水专业图纸，施工单位承诺一周内补齐。',
      files: plans,
      doneTime: day(-2, '09:30'),
    },
    { ...street, assignDataCode: 'XF0102', buttonValue: 9, content: '手动报警按钮防护罩缺失。', doneTime: day(-1, '14:00') },
    ...leaves('XC3002')
      .filter(({ dataType }) => dataType === 1)
      .map(({ code, name }, index) => ({
        assignCode: 'XC3002',
        pointCode: 'XC3002-DT3201',
        assignDataCode: code,
        buttonValue: (index % 3) + 1,
        content: `${name}已核对。`,
        images: index ? [] : sixPhotos.slice(1, 4),
        doneTime: day(-1, `1${index}:20`),
      })),
  ]
}

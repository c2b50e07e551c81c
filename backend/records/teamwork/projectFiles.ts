/*
 * Builds the demo files of the main project and the tags that files can carry. A file's type
 * number is worked out from the ending of its name, and its tags are stored as values of
 * `fileTags`. Codes and times follow from the position in the list, so moving an entry changes
 * both.
 */
import type { FileTag } from '@/common/api/projectFiles'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day } from '../../time'
import { mainProject } from './projects'

interface StoredProjectFile {
  code: string
  projectCode: string
  name: string
  /**
   * Missing if the name has none of the endings in `kinds`.
   */
  type?: number
  url: string
  createDate: string
  /** Values of the file's tags. */
  tags: string[]
}

/**
 * Values follow the position: the second name gets `WJ02`. Stored files refer to these values, so
 * reordering the names would relabel them.
 */
export const fileTags: FileTag[] = ['小区规约', '会议资料', '财务公示', '工程资料', '业主名册', '其他'].map((name, index) => ({
  name,
  value: `WJ0${index + 1}`,
  sort: index + 1,
}))

const kinds: [RegExp, number][] = [
  [/\.(png|jpe?g|gif|svg)$/i, 1],
  [/\.pdf$/i, 2],
  [/\.docx?$/i, 3],
  [/\.xlsx?$/i, 4],
  [/\.pptx?$/i, 5],
  [/\.txt$/i, 6],
  [/\.csv$/i, 7],
  [/\.(mp4|mov)$/i, 8],
  [/\.(mp3|wav)$/i, 9],
  [/\.(zip|rar)$/i, 10],
]
/**
 * Only the end of the name counts, in upper or lower case: `a.pdf.ZIP` gives 10.
 */
export const kindOf = (name: string) => kinds.find(([ending]) => ending.test(name))?.[1]

const notice = demoFile('锦绣江南花园三期业主大会公告.pdf')

export const projectFiles = collection<StoredProjectFile>(() =>
  (
    [
      ['锦绣江南花园三期业主大会公告.pdf', notice, -1, ['WJ02']],
      ['管理规约（草案）修订对照表.docx', notice, -2, ['WJ01', 'WJ02']],
      ['2025年度公共收益收支明细.xlsx', notice, -3, ['WJ03']],
      ['楼道照明改造方案汇报.pptx', notice, -5, ['WJ04']],
      ['3幢2单元层门外观.svg', demoFile('3幢2单元层门外观.svg'), -6, []],
      ['业主群答疑汇总.txt', notice, -8, ['WJ06']],
      ['业主面积清册.csv', notice, -8, ['WJ05']],
      ['上门回访录音（陈慕华）.wav', demoFile('上门回访录音（陈慕华）.wav'), -11, []],
      ['竣工图纸与历次维修记录（含电梯、消防、外墙、屋面防水等全部专业）.zip', notice, -15, ['WJ04', 'WJ06', 'WJ02']],
      // A second file with this name.
      ['锦绣江南花园三期业主大会公告.pdf', notice, -20, ['WJ02']],
    ] as const
  ).map(([name, url, days, tags], index) => ({
    code: `XW${1001 + index}`,
    projectCode: mainProject,
    name,
    type: kindOf(name),
    url,
    createDate: day(days, `1${index % 8}:2${index % 6}`).slice(0, 16),
    tags: [...tags],
  })),
)

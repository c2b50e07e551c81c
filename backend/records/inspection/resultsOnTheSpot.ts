import { demoFile } from '../../files'
import { day } from '../../time'
import type { InspectionResult } from './results'

const photos = (...names: string[]) => names.map((name) => ({ url: demoFile(`demo-${name}.svg`) }))

/**
 * Returns results that were made of findings: for an item that also has a result at another place, for an item without a place, and
 * for a document, with two files.
 */
export function resultsOnTheSpot(): Partial<InspectionResult>[] {
  const drawing = demoFile('锦绣江南花园三期业主大会公告.pdf')
  return [
    {
      assignDataCode: 'XF0101',
      pointCode: 'LC05011',
      buttonValue: 2,
      content: '5幢大堂烟感被防尘罩封住，未拆除。',
      suffix: '东边',
      images: photos('lift-panel', 'community'),
      issueIds: ['XF0101-2-1'],
    },
    {
      assignDataCode: 'LH0101',
      pointCode: 'LH0101',
      buttonValue: 2,
      content: '全区乔木支撑架松动约三成，汛期前需逐株加固。',
      images: photos('community'),
    },
    {
      assignDataCode: 'ZL0101',
      pointCode: 'ZL0101',
      buttonValue: 2,
      content: '给排水竣工图缺第 12 张。',
      files: [
        { url: drawing, title: '给排水与消防管网竣工图（2024 年修订版）.pdf' },
        { url: drawing, title: '图纸移交清单.pdf' },
      ],
    },
  ].map((given, index) => ({ ...given, doneTime: day(-1, `1${index}:35`) }))
}

/*
 * Builds partial results for three houses, which `result` in results.ts completes with defaults
 * such as project XC3001. Their order matters: results.ts numbers them by position, so an entry
 * inserted in the middle changes the codes of those after it. `InspectionResult` is imported as a
 * type, which adds no import cycle at run time.
 */
import { demoFile } from '../../files'
import { day } from '../../time'
import { checkItems, itemsBelow } from './checkItems'
import type { InspectionResult } from './results'

const photos = ['demo-lift-door', 'demo-paper-1', 'demo-community', 'demo-paper-2', 'demo-lift-panel', 'demo-paper-3'].map((name) => ({
  url: demoFile(`${name}.svg`),
}))

/** Returns results in 3幢/2单元: 102室 is done, 201室 has an item with more results than a page shows, 202室 has a result of each kind. */
export function resultsAtHouses(): Partial<InspectionResult>[] {
  // Keeps leaf items only, so no parent item gets a result of its own.
  const items = checkItems.filter((item) => item.assignCode === 'XC3001' && item.dataType === 3 && !itemsBelow(item).length)
  const corners = ['客厅东南角', '主卧飘窗下', '厨房门口', '次卧衣柜旁', '过道']
  // Index 23 of the second group gets two photos (23 % 3 = 2) and the time 13:50: hour 10 + 3,
  // minute 10 + 5 * 8.
  return [
    ...items.map(({ code, name }, index) => ({
      pointCode: 'FW030202',
      assignDataCode: code,
      buttonValue: 1,
      content: `${name}符合要求。`,
      images: index % 3 ? [] : [photos[index % 6]],
      doneTime: day(-3, `1${index % 10}:20`),
    })),
    ...Array.from({ length: 25 }, (_result, index) => ({
      pointCode: 'FW030203',
      assignDataCode: 'FW0102',
      buttonValue: 2,
      content: `第${index + 1}块地砖空鼓，面积超过砖面的三分之一。`,
      suffix: corners[index % 5],
      images: photos.slice(0, index % 3),
      doneTime: day(-2, `${10 + Math.floor(index / 6)}:${10 + (index % 6) * 8}`),
    })),
    {
      pointCode: 'FW030204',
      assignDataCode: 'FW0201',
      buttonValue: 2,
      content: '入户门下沿磕碰掉漆，门锁舌与锁扣错位，需用力上提才能锁闭。',
      issueIds: ['FW0201-1-1', 'FW0201-2-2'],
      images: photos,
      doneTime: day(-1, '09:40'),
    },
    {
      pointCode: 'FW030204',
      assignDataCode: 'FW0201',
      buttonValue: 9,
      content: '猫眼松动。',
      images: photos.slice(0, 1),
      doneTime: day(-1, '09:48'),
    },
    { pointCode: 'FW030204', assignDataCode: 'FW0103', buttonValue: 1, doneTime: day(-1, '10:02') },
  ]
}

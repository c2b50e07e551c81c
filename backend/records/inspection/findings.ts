/*
 * Keeps the notes that wait to become results, starting with samples for XC3001. Both the samples
 * and the notes from addFinding start unhandled and land in the same collection. Nothing here sets
 * `handled` to true; that is left to the code that uses a note.
 */
import type { EvalFinding, PendingFinding } from '@/common/api/evalResults'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day, now } from '../../time'

/** A note that an inspector has taken on the spot, to make a result of it later. */
interface Finding extends PendingFinding {
  assignCode: string
  assignDataCode: string
  communityId: string
  /** True once a result contains the finding. */
  handled: boolean
}

const photo = (name: string) => ({ url: demoFile(`demo-${name}.svg`) })

export const findings = collection<Finding>(() => [
  waiting('XF', day(-2, '09:12'), '商铺A&B#1 门前消火栓被花箱挡住，箱门只能开到一半。', ['lift-door', 'paper-1']),
  waiting(
    'XF',
    day(-1, '14:05'),
    '地下车库 B1 层东侧 3 只喷淋头被油漆覆盖，管道支架锈蚀；已请消防维保单位到场，约定本周五前更换并拍照回传。',
    ['community', 'lift-door', 'lift-panel', 'lift-machine', 'paper-1', 'paper-2'],
  ),
  waiting('XF', day(-1, '14:21'), '', ['lift-panel']),
  waiting('GQ', day(-1, '15:40'), '3幢1单元大堂的感应灯白天不熄。', []),
  waiting('LH', day(0, '00:10'), '中心花园北侧两株香樟枯死。', ['community']),
])

function waiting(assignDataCode: string, createTime: string, content: string, photos: string[]): Finding {
  // Joins the item code and the digits of the time, so two samples for the same item need
  // different times to keep their codes distinct.
  const code = `SSP${assignDataCode}${createTime.replace(/\D/g, '')}`
  return {
    code,
    assignCode: 'XC3001',
    communityId: '3001',
    assignDataCode,
    createTime,
    content,
    imageLst: photos.map(photo),
    handled: false,
  }
}

let lastCode = 1000

/**
 * Stores the community as text, like the samples, and copies just the `url` of each image. Returns
 * the new code, SSP1001 for the first note, so that the caller can refer to it.
 */
export function addFinding({ assignCode, assignDataCode, communityId, images, content }: EvalFinding): string {
  const code = `SSP${++lastCode}`
  const imageLst = images.map(({ url }) => ({ url }))
  findings.push({
    code,
    assignCode,
    assignDataCode,
    communityId: String(communityId),
    imageLst,
    content,
    createTime: now(),
    handled: false,
  })
  return code
}

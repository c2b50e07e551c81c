/*
 * Supplies the visits that some households of WQ2001 have already had. Visits are looked up by
 * house name, and a household without an entry gets an empty list. The vote codes here repeat
 * those in `demoResults`, which ties a visit to its result, so change both together.
 */
import { demoFile } from '../../files'
import { day } from '../../time'
import type { Partaker } from './partakers'
import type { PartakerVisitPlan } from './visits'

/**
 * Derives hour and visitor from the number of days: 9 days ago gives 10:20 and 周启航, 2 days ago
 * gives 12:20 and 沈嘉宁. Hours stay between 10 and 18, so they need no padding. `given` comes last
 * and can replace any of this. `voiceUrl` may hold a notice instead of an address, and remarks may
 * contain semicolons or markup.
 */
const visit = (daysAgo: number, visitType: number, visitResult: number, given: Partial<PartakerVisitPlan> = {}): PartakerVisitPlan => ({
  visitType,
  visitResult,
  visitDate: day(-daysAgo, `${10 + (daysAgo % 9)}:20`),
  opName: daysAgo % 2 ? '周启航' : '沈嘉宁',
  ...given,
})

const photos = [demoFile('demo-community.svg'), demoFile('demo-lift-door.svg')]

/** Visits to the households that are worth looking at in WQ2001, by house name. */
const known: Record<string, () => PartakerVisitPlan[]> = {
  '1幢1单元101室': () => [
    visit(9, 1, 305, {
      callerPhone: '0571-88000268',
      calledPhone: '13800007711',
      voiceUrl: demoFile('上门回访录音（陈慕华）.wav'),
      remark: '晚饭后再打',
    }),
    visit(7, 1, 303, { callerPhone: '0571-88000268', calledPhone: '13800007712', voiceUrl: '录音生成中' }),
    visit(5, 3, 104, { remark: '业主未回来;装修', visitImages: photos }),
    visit(3, 3, 100, { voteCode: 'WA316003', visitImages: photos.slice(1) }),
  ],
  '1幢1单元202室': () => [visit(2, 3, 100, { voteCode: 'WA316021', remark: '纸质问卷已收回' })],
  '1幢1单元301室': () => [visit(4, 3, 101, { voteCode: 'WB316030', remark: '业主出差未回;周末来取<br />按门铃两次' })],
  '1幢1单元302室': () => [visit(6, 3, 105, { remark: '疑租客' })],
  '1幢2单元101室': () => [visit(1, 3, 104, { remark: '晚上七点后再来<script>document.title = 1</script>' })],
  '1幢2单元102室': () => [visit(8, 1, 310, { callerPhone: '0571-88000268', calledPhone: '13800007721' })],
  '1幢2单元201室': () => [visit(3, 3, 108, { remark: '听力不好，女儿代接' }), visit(2, 4, 318)],
}

/** Returns the visits to a partaker. Only some households of the first questionnaire have been visited. */
export const demoVisits = ({ projectKey, household }: Partaker) => (projectKey === 'WQ2001' ? (known[household.houseName]?.() ?? []) : [])

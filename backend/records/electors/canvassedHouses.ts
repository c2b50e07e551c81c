import { demoFile } from '../../files'
import { ticket, visit, type History } from './history'

const photos = [demoFile('demo-community.svg'), demoFile('demo-lift-door.svg')]
const recording = demoFile('上门回访录音（陈慕华）.wav')

/** Houses of the canvassed community worth looking at, by their names. */
export const canvassedHouses: Record<string, () => History> = {
  // Two join codes, and a wrong number among the owners' three phone numbers.
  '1幢1单元101室': () => ({
    visits: [
      visit(9, 1, 310, { calledPhone: '13800007712' }),
      visit(4, 3, 101, { joinCode: 'K10316', remark: '夫妻各领一张；周末收票', visitImage: photos }),
    ],
    tickets: [ticket(4, 2, 2, 'K10316'), ticket(4, 2, 2, 'K10317')],
  }),
  '1幢1单元102室': () => ({}),
  '1幢1单元201室': () => ({
    visits: [visit(12, 1, 305, { calledPhone: '13800007741' }), visit(3, 3, 100, { joinCode: 'K10322', visitImage: photos.slice(1) })],
    tickets: [ticket(3, 3, 2, 'K10322', { useThisVote: true })],
  }),
  '1幢1单元202室': () => ({
    visits: [visit(2, 3, 100, { joinCode: 'K10325', remark: '选票已投入流动票箱' })],
    tickets: [ticket(2, 4, 2, 'K10325')],
  }),
  // Voted online, without a code.
  '1幢1单元301室': () => ({ tickets: [ticket(6, 3, 1, '')] }),
  // A house with restricted rights, and a house whose rights were deleted.
  '1幢1单元302室': () => ({ visits: [visit(10, 3, 104, { remark: '法院查封，暂停表决权' })] }),
  '1幢2单元101室': () => ({}),
  // Both phone numbers are wrong.
  '1幢2单元102室': () => ({
    visits: [visit(8, 1, 310, { calledPhone: '13800007721', voiceUrl: '录音生成中' }), visit(7, 1, 310, { calledPhone: '13800007722' })],
  }),
  // Every type of visit.
  '1幢2单元201室': () => ({
    visits: [
      visit(20, 2, 318),
      visit(18, 4, 318),
      visit(15, 1, 305, {
        calledPhone: '13800007731',
        voiceUrl: recording,
        remark: '女儿接听，约周末再联系',
        callChannel: '0571-88000268',
      }),
      visit(11, 1, 317, { calledPhone: '13800007731', channel: 'P008' }),
      visit(9, 5, 501, {
        wechatNick: '兰心',
        wechatHeadImg: demoFile('avatar-2.svg'),
        joinName: '顾淑兰',
        joinPhone: '13800007731',
      }),
      visit(6, 6, 902, {
        changeVisit: {
          originTotalHouse: '1幢2单元201室',
          totalHouse: '1幢2单元201室',
          originTotalName: '周启明',
          totalName: '顾淑兰',
          originTotalPhone: '13800007739',
          totalPhone: '13800007731',
          originTotalArea: 88.2,
          totalArea: 89.36,
        },
      }),
      visit(2, 3, 104, { tSerialNum: 'PDA-0316', visitImage: photos, remark: '邻居说住院，下周回来' }),
    ],
  }),
  '1幢2单元202室': () => ({ visits: [visit(1, 3, 104, { remark: '<b>晚上七点后</b>再来，按门铃无人应' })] }),
  '1幢2单元301室': () => ({
    visits: [visit(1, 3, 108, { remark: '周六上午来电<script>document.title = 1</script>' })],
  }),
  '2幢1单元101室': () => ({ visits: [visit(5, 3, 102, { remark: '诉讼结束前不参与表决' })] }),
  // The household already has its gift.
  '2幢1单元201室': () => ({
    visits: [visit(4, 3, 100, { joinCode: 'K10351' })],
    tickets: [ticket(4, 3, 2, 'K10351')],
  }),
  // A ticket of every status, channel and mark.
  '2幢1单元102室': () => ({
    visits: [visit(3, 3, 101, { joinCode: 'K10344' })],
    tickets: [
      ticket(14, 3, 1, 'K10341', { useThisVote: true }),
      ticket(12, 3, 3, 'K10342', { overseeNoPass: true }),
      ticket(10, 3, 4, 'K10343', { tempVote: true }),
      ticket(5, 4, 5, 'K10345'),
      ticket(3, 2, 2, 'K10344'),
    ],
  }),
}

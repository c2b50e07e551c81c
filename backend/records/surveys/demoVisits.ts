/*
 * Prepares the sample visits and calls for one participant of a survey. In WJ2001, a house in the
 * fixed table gets its own list; another participant gets visits derived from the stored answers
 * or, without any, a list of attempts chosen by place. In every survey, the entries from
 * `contactsOfToday` follow. The answers have to exist first, because the visits copy their join
 * codes and dates.
 */
import { demoFile } from '../../files'
import { day } from '../../time'
import { contactsOfToday } from '../calls/contactsOfToday'
import { ownerPhones } from '../communities/households'
import { answersOf } from './answers'
import type { Participant } from './participants'
import type { SurveyVisitPlan } from './surveyVisits'

/**
 * `visit` picks one by the number of days: an even number gives the first, an odd number the
 * second.
 */
const operators = [
  { opCode: 'OP1001', opName: '沈嘉宁' },
  { opCode: 'OP1002', opName: '周启航' },
]

/**
 * `given` is spread last, so it can replace each default, including the date and the operator. The
 * hour grows with the days: 2 days ago gives 12:20 and 9 days ago gives 19:20. Keep `daysAgo` at
 * 13 or less, or the hour passes 23.
 */
const visit = (daysAgo: number, visitType: number, visitResult: number, given: Partial<SurveyVisitPlan> = {}): SurveyVisitPlan => ({
  visitType,
  visitResult,
  visitDate: day(-daysAgo, `${10 + daysAgo}:20`),
  ...operators[daysAgo % 2],
  ...given,
})

/**
 * Used in two forms in the table: in an array inside `content`, and as JSON text in `visitImage`.
 */
const photo = demoFile('demo-lift-door.svg')

/** Visits to the participants that are worth looking at in WJ2001, by house name. */
const known: Record<string, () => SurveyVisitPlan[]> = {
  // Every type of visit, and each form in which the content is sent.
  '1幢1单元101室': () => [
    visit(9, 3, 104, { remark: '晚上在家', remarkTags: ['2'] }),
    visit(8, 2, 318),
    visit(7, 4, 318),
    visit(6, 1, 305, { content: { calledPhone: '13800007711', callChannel: '0571-88000268' }, remark: '晚饭后再打' }),
    visit(5, 1, 305, { calledPhone: '13800007711', voiceUrl: demoFile('上门回访录音（陈慕华）.wav') }),
    visit(4, 5, 501, {
      content: JSON.stringify({
        wechatNick: '远山',
        wechatHeadImg: demoFile('avatar-2.svg'),
        joinName: '许知远',
        joinPhone: '13800007711',
      }),
    }),
    visit(3, 6, 935, {
      content: {
        originTotalHouse: '1幢1单元101室',
        totalHouse: '1幢1单元101室',
        originTotalName: '许知远',
        totalName: '许知远/江映雪',
        originTotalPhone: '13800007711',
        totalPhone: '13800007711/0571-88003101',
        originTotalArea: 88.2,
        totalArea: 89.36,
      },
    }),
    visit(2, 3, 101, {
      content: { visitImage: [photo], remark: '夫妻各填一份' },
      remark: '夫妻各填一份，周日来取',
      remarkTags: ['2', '3'],
      tSerialNum: 'PDA-0316',
    }),
  ],
  '1幢1单元102室': () => [],
  '1幢1单元201室': () => [visit(2, 1, 100, { calledPhone: '13800007741', remark: '边听边填' })],
  '1幢1单元202室': () => [visit(1, 3, 100, { visitImage: JSON.stringify([photo]), answerImage: demoFile('demo-paper-1.svg') })],
  '1幢1单元302室': () => [visit(6, 3, 104, { remark: '法院查封，无人居住' })],
  // A wrong number among two.
  '1幢2单元102室': () => [visit(7, 1, 310, { calledPhone: '13800007721' }), visit(3, 3, 104, { remark: '已在门把手挂通知单' })],
  '1幢2单元201室': () => [visit(2, 3, 108, { remark: '<b>女儿代填</b>，周六上午来电' })],
  '1幢2单元301室': () => [visit(1, 3, 109, { remark: '问卷放在物业前台<script>document.title = 1</script>' })],
  '2幢1单元202室': () => [],
}

/** Visits to participants who haven't answered yet. */
const attempts: (() => SurveyVisitPlan[])[] = [
  () => [],
  () => [visit(4, 3, 104, { remark: '敲门无人应，已在门把手挂通知单' })],
  () => [visit(5, 1, 303), visit(2, 3, 102, { remark: '对物业有意见，不愿填写' })],
  () => [visit(3, 3, 105, { remark: '租客应门，业主在外地' })],
  () => [],
]

/** Returns the visits and calls at which a join code was given out or an answer was taken. */
function visitsForAnswers(participant: Participant): SurveyVisitPlan[] {
  // The text can hold several numbers with slashes between them; the calls use the first. Without
  // a slash, this is the whole text.
  const [calledPhone] = ownerPhones(participant.household).split('/')
  // Other channels need no visit. A participant whose answers all came through them gets an empty
  // list here and none of the `attempts`, since those are for participants without any record.
  return answersOf(participant)
    .filter(({ voteType }) => voteType === 2 || voteType === 3)
    .map(({ voteType, status, joinCode, joinDate }) => {
      const atTheDoor = voteType === 2
      // `visitDate` replaces the date that `visit` works out, so the visit happens at the moment
      // of the answer. The 1 passed for the days then only selects the operator, which is the
      // second one here.
      const given = { joinCode, visitDate: joinDate, calledPhone: atTheDoor ? undefined : calledPhone }
      // Status 2 is a code that was given out without an answer, which gives result 101; an answer
      // gives 100. A record with channel 2 and status 2 thus becomes a visit of type 3 with result
      // 101.
      return visit(1, atTheDoor ? 3 : 1, status === 2 ? 101 : 100, given)
    })
}

/** Returns the visits before today. No visit is random, so every start shows the same visits. */
const earlierVisits = (participant: Participant, place: number): SurveyVisitPlan[] =>
  known[participant.household.houseName]?.() ??
  (answersOf(participant).length ? visitsForAnswers(participant) : attempts[place % attempts.length]())

/**
 * Earlier visits are at least one day old and come first, so the list ends with the newest
 * contact. A house that the table lists with no visits stays without earlier ones: `??` falls
 * through to the answers and attempts only if the house isn't in the table at all.
 */
export const demoVisits = (participant: Participant, place: number): SurveyVisitPlan[] => [
  ...(participant.surveyCode === 'WJ2001' ? earlierVisits(participant, place) : []),
  ...contactsOfToday(participant.surveyCode, participant.household).map(({ result: visitResult, ...call }) => ({ ...call, visitResult })),
]

import type { CalledHouse, CallExpress, CallNumber, CallVisitForm, CallVisitRecord } from '@/common/api/calls'
import type { UserVoteInfo } from '@/common/api/phoneBallot'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'

export const wrongNumber = 310
export const voted = 306
export const needsMail = 319

export const callResults = [
  { value: 303, label: '未接通（含:停关机、无人接听、忙音、占线等）' },
  { value: 305, label: '已接通稍后联系（接通后业主主动挂断、业主要求稍后联系）' },
  { value: 318, label: '已通知（已向业主告知会议相关事宜）' },
  { value: 316, label: '通过其他渠道投票（业主要通过其他渠道参与投票）' },
  { value: 314, label: '拒绝业主认证（业主不投票或业主拒绝认证）' },
  { value: wrongNumber, label: '号码错误（含空号、非本人、业主认证错误）' },
  { value: voted, label: '已投票' },
  { value: needsMail, label: '需要邮寄' },
  { value: 325, label: '委托代投' },
]

export const numberFaults = ['号码空号', '原业主号码', '非业主号码', '号码格式不对', '租户号码'].map((label, index) => ({
  label,
  value: index + 1,
}))

/** Result of a call, as the telephonist records it. */
export interface CallSummary {
  house?: CalledHouse
  visitResult: number
  resultText: string
  express: CallExpress
  errCallDetail: number | null
  remark: string
  /** Numbers that the remark names as wrong, one entry for each note "号码错误【…】". */
  wrongNumbers: CallNumber[]
  /** Votes that the owner has given by phone. */
  ballot: UserVoteInfo[] | null
}

export const blankSummary = (): CallSummary => ({
  visitResult: 303,
  resultText: '未接通(含:停关机、无人接听、电话忙音等)',
  express: { contactName: null, contactPhone: null, contactAddress: null },
  errCallDetail: null,
  remark: '',
  wrongNumbers: [],
  ballot: null,
})

/** Clears the summary for the next call to the owner. The house and the mail details stay. */
export const beginAnew = (summary: CallSummary) =>
  Object.assign(summary, { ...blankSummary(), house: summary.house, express: summary.express })

/** Removes the copies of a note from the remark, with their separators. The first `kept` copies and all typed text stay. */
function removeNotes(remark: string, note: string, kept: number): string {
  const texts = remark.split(note)
  return [texts.slice(0, kept + 1).join(note), ...texts.slice(kept + 1)].reduce((before, after) => {
    if (!after) return before.replace(/;$/, '')
    return before + (/^$|;$/.test(before) ? after.replace(/^;/, '') : after)
  })
}

/**
 * Sets the result. `called`: last called number. If the number is wrong, each choice of this result adds a note to the remark. Any
 * other result removes the notes about this number.
 */
export function chooseResult(summary: CallSummary, result: number, called?: CallNumber): void {
  summary.visitResult = result
  summary.resultText = callResults.find(({ value }) => value === result)!.label
  summary.errCallDetail = result === wrongNumber ? numberFaults[0].value : null
  if (result !== voted) summary.ballot = null
  if (!called) return
  const note = `号码错误【${called.phoneNum}】`
  if (result === wrongNumber) {
    summary.remark = [summary.remark, note].filter(Boolean).join(';')
    summary.wrongNumbers.push(called)
  } else if (summary.wrongNumbers.some(({ ecData }) => ecData === called.ecData)) {
    summary.wrongNumbers = summary.wrongNumbers.filter(({ ecData }) => ecData !== called.ecData)
    // Keeps the notes about another number of the owner that looks the same, because some digits are stars.
    const kept = summary.wrongNumbers.filter(({ phoneNum }) => phoneNum === called.phoneNum).length
    summary.remark = removeNotes(summary.remark, note, kept)
  }
}

export function takeBallot(summary: CallSummary, ballot: UserVoteInfo[], called?: CallNumber): void {
  chooseResult(summary, voted, called)
  summary.ballot = ballot
}

export function faultIn({ visitResult, ballot }: CallSummary, called?: CallNumber): string | undefined {
  if (!called) return '请先进行拨打'
  if (!visitResult) return '请选择拜访结果'
  if (visitResult === voted && !ballot) return '还未填写投票内容，无法保存'
  return undefined
}

export const visitFrom = (
  { house, visitResult, express, errCallDetail, remark, ballot }: CallSummary,
  voteCode: string,
): CallVisitForm => ({
  visitResult,
  stepFlag: 3,
  addrId: house!.houseId,
  voteCode,
  errCallDetail,
  remark: remark || null,
  express: visitResult === needsMail ? express : null,
  voteOnlineFlag: ballot ? 1 : 0,
  userVoteInfos: ballot,
})

/** Tells whether a visit on the list contains this result. The mail address can't be compared, because the list doesn't show it. */
export const isNoted = ({ visitResult, remarks }: CallVisitRecord, sent: CallSummary) =>
  visitResult === outcomeTexts[sent.visitResult] && (remarks ?? '') === sent.remark

/*
 * Turns raw values into what the survey list needs: an id from the page address, and the texts of
 * a card from a survey row. Numbers may arrive as text, so they are converted before they are
 * compared.
 */
import type { SurveyRow } from '@/common/api/wjSurvey'
import { toBooleanFlag } from '@/features/survey/answerResults'

/** Reads a community id from a page address. Servers write a missing id in several ways. */
export function communityIdIn(text?: string): number | string | null {
  // Must come before the conversion: Number('') would give the id 0, and 'null' would be kept as a
  // text id.
  if (!text || text === 'undefined' || text === 'null') return null
  return Number.isNaN(Number(text)) ? text : Number(text)
}

/**
 * Used only if the server sends no statusText. A status that isn't listed, such as 3, is shown as
 * 未知.
 */
const statusTexts: Partial<Record<number, string>> = { 1: '待发布', 5: '未开始', 6: '进行中', 7: '已结束' }

/** Returns the texts on a survey's card. */
export function describe(survey: SurveyRow) {
  const { status, dayCountdown, hourCountdown, startDate, endDate, submissionCount } = survey
  const hasParticipants = toBooleanFlag(survey.useParticipantFlag)
  const isRunning = Number(status) === 6
  // Days are shown from 2 upwards, otherwise hours. 0 hours still counts as a time; if the hours
  // are missing too, this is false and the card shows no time left.
  const left = Number(dayCountdown) > 1 ? `${dayCountdown} 天` : hourCountdown != null && `${hourCountdown} 小时`
  // A count of 0 answers is kept, but null becomes undefined. Dates are cut to 16 characters, so
  // 2025-03-08 20:00:00 loses its seconds, and an undefined date beside a known one becomes ''.
  return {
    hasParticipants,
    status: Number(status),
    statusText: survey.statusText || statusTexts[Number(status)] || '未知',
    timeLeft: isRunning && left ? `距活动结束剩余 ${left}` : undefined,
    title: `[${survey.typeText || '-'}] ${survey.title ?? ''}`,
    answeredBy: hasParticipants ? '关联参与者' : '自由填写',
    answers: hasParticipants ? undefined : (submissionCount ?? undefined),
    period: startDate || endDate ? [startDate, endDate].map((time = '') => time.slice(0, 16)) : undefined,
  }
}

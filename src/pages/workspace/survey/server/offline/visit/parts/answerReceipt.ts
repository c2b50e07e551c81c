/*
 * Passes the data of a receipt from one page to another through two stores, one for the household
 * and one for the survey's title and community. They are written together, so they describe the
 * same visit. The code to print isn't stored; the reader supplies it.
 */
import { parseJson } from '@/common/utils/parseJson'
import type { Receipt } from '@/features/canvass/useReceiptPrinter'
import type { SurveyParticipant } from '@/features/survey/participant'
import { handOver } from '@/runtime'
import type { SurveyAnswerDraft } from './answerDraft'

const participantBaseInfo = handOver<SurveyParticipant>('participantBaseInfo')
/** Data of the survey, as JSON text. */
const currentAnswerInfo = handOver<string>('currentAnswerInfo')

/** Stores the receipt for the page that prints it. The next receipt replaces it. */
export function keepAnswerReceipt({ baseInfo, title }: SurveyAnswerDraft): void {
  const { communityId = 0, communityName = '' } = baseInfo
  participantBaseInfo.put(baseInfo)
  currentAnswerInfo.put(JSON.stringify({ communityId, communityName, title }))
}

const isSurvey = 2

export function readAnswerReceipt(voteCode: string): Receipt | undefined {
  const household = participantBaseInfo.read()
  // If nothing usable is stored, the empty object lets title and communityName fall back to ''.
  const { title = '', communityName = '' } = (parseJson(currentAnswerInfo.read() ?? '') ?? {}) as { title?: string; communityName?: string }
  // Only a missing household prevents the receipt; a missing title doesn't.
  return household && { subjectName: title, communityName, houseName: household.houseName, voteCode, projectType: isSurvey }
}

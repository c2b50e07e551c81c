import type { ReportApply } from '@/common/api/reportApplies'
import { applyStates } from '@/common/api/teamworkCodes'
import { withoutBlanks, withoutMarks } from '@/common/utils/phoneNumber'

/** Returns the typed numbers joined by ",". Users also type "，", "、" or a line break, and copied numbers may contain blanks. */
export const joinedReaders = (typed: string) =>
  withoutMarks(typed)
    .trim()
    .split(/\s*[,，、]\s*|\s*\n\s*/)
    .map(withoutBlanks)
    .join(',')

/**
 * Returns the readers after a decision: approved applicants are added, refused ones removed. Readers are phone numbers joined by ",".
 */
export function readersAfter(readers: string, applies: ReportApply[], status: number): string {
  const phones = applies.map(({ phone }) => phone)
  const listed = readers
    ? joinedReaders(readers)
        .split(',')
        .map((number) => number.trim())
    : []
  const changed = status === applyStates.approved ? [...new Set(phones)].filter((phone) => !listed.includes(phone)) : []
  return [...(status === applyStates.refused ? listed.filter((number) => !phones.includes(number)) : listed), ...changed].join(',')
}

/*
 * Builds the actions of an answer's card and carries out viewing and deleting, while modifying is
 * left to the caller. Deleting first opens a popup; its submit function sends the request through
 * useChange and passes along a check that looks for the record in a fresh list. The submission
 * code ties these steps together: it names the record in the request, in the check and in the
 * memory of recent changes.
 */
import { type AnswerRecord, clearAnswer } from '@/common/api/wjAnswers'
import type { CardAction } from '@/components/record-card/cardAction'
import { joined, voted } from '@/features/tickets/ticketForm'
import { cannotTell } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { openPopup } from '@/runtime'
import { type AnswerPlace, listRecords } from './findEntered'

/** Returns a function that lists the actions for an answer: view, modify, delete. */
export function useAnswerRecords(
  { surveyCode, participantCode }: AnswerPlace,
  modify: (record: AnswerRecord) => unknown,
  reload: () => Promise<unknown>,
) {
  const { change, wasJustMade } = useChange()
  // Both fields may hold the code, and code wins. Compare records only through this function, or
  // the same record may look like two.
  const submissionCodeOf = ({ code, submissionCode }: AnswerRecord) => code || submissionCode

  function view(record: AnswerRecord) {
    const submissionCode = submissionCodeOf(record)
    if (submissionCode) void openPopup(() => import('./answer-content.vue'), { surveyCode, submissionCode }, undefined)
  }

  async function isGone(record: AnswerRecord) {
    // Without a join code, the record may be on a later page of the list.
    if (!participantCode && !record.joinCode) throw cannotTell
    // Both codes are passed because listRecords searches by participant only if the survey uses
    // participants, and otherwise by join code.
    const records = await listRecords({ surveyCode, participantCode, joinCode: record.joinCode })
    return !records?.some((other) => submissionCodeOf(other) === submissionCodeOf(record))
  }

  function remove(record: AnswerRecord) {
    const submissionCode = submissionCodeOf(record)
    // A record without a code can't be named in the request. The check for a recent change uses
    // the same code that is passed below as recordKey, so the two must stay equal.
    if (!submissionCode || wasJustMade(submissionCode)) return
    void openPopup(
      () => import('./delete-answer.vue'),
      {
        surveyCode,
        record,
        // The popup supplies the reasons, which are added to the codes of the request.
        submit: (reasons) =>
          change({
            send: { surveyCode, submissionCode, ...reasons },
            busy: '删除中',
            call: clearAnswer,
            // Lets useChange find out from the list whether the record has gone, without sending
            // the deletion again.
            findOutcome: () => isGone(record),
            recordKey: submissionCode,
            done: '删除成功',
            reload,
          }),
      },
      undefined,
    )
  }

  // The status may be text, hence Number. A record is either viewed or modified, depending on its
  // status, while deleting is offered without a condition on it.
  return (record: AnswerRecord): CardAction[] => [
    { name: '查看结果', show: Number(record.status) === voted, tap: () => view(record) },
    { name: '修改结果', show: Number(record.status) === joined, tap: () => modify(record) },
    { name: '删除问卷', danger: true, tap: () => remove(record) },
  ]
}

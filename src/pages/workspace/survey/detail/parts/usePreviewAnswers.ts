/*
 * Holds the answers while a survey is previewed, keyed by the code of the question. `addFiles`
 * checks the room, lets the user choose and then stores the files through `setAnswer`, with their
 * local paths as addresses.
 */
import { shallowRef } from 'vue'
import type { SurveyAnswers, SurveyAnswerValue, SurveyQuestion } from '@/common/api/wjSheet'
import { chooseAnswerFiles, filesOf, getUploadRemainCount, tooManyFiles } from '@/features/survey/answerFiles'
import { toast } from '@/runtime'

/** Keeps the answers of a preview. They are neither sent nor uploaded. */
export function usePreviewAnswers() {
  // Shallow, so a change inside the object goes unnoticed; `setAnswer` therefore replaces the
  // whole object.
  const answers = shallowRef<SurveyAnswers>({})
  const setAnswer = ({ code }: SurveyQuestion, answer: SurveyAnswerValue | undefined) =>
    void (answers.value = { ...answers.value, [code]: answer })

  async function addFiles(question: SurveyQuestion): Promise<void> {
    const room = getUploadRemainCount(question, answers.value[question.code])
    if (!room) return void toast(tooManyFiles)
    // A question that takes a single file offers one, even if `room` is larger.
    const files = await chooseAnswerFiles(question.expand.multiple ? room : 1)
    const added = files.map(({ name, path, size }) => ({ fileName: name, name, url: path, size }))
    // Reads the answer again after the wait, so that a change made while the user was choosing
    // isn't overwritten.
    if (added.length) setAnswer(question, [...filesOf(answers.value[question.code]), ...added])
  }

  return { answers, setAnswer, addFiles }
}

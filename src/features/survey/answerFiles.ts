/*
 * Turns the files a user picks into the entries that a survey answer stores. The limit comes from
 * the settings of the question, the remaining room from that limit and the files already in the
 * answer, and this room decides whether choosing files is possible. Uploading is a separate, later
 * step that takes the chosen files.
 */
import type { SurveyAnswerFile, SurveyAnswerValue, SurveyQuestion } from '@/common/api/wjSheet'
import { chooseDocuments, uploadDocuments } from '@/common/upload/documents'
import type { PickedFile } from '@/device/files'
import { toast } from '@/runtime'
import { numberOf, textOf } from './surveySheet'

export const surveyUploadExtensions = ['doc', 'docx', 'xls', 'xlsx', 'ppt', 'pptx', 'pdf', 'txt', 'png', 'jpg', 'jpeg', 'mp4', 'mov']

export const tooManyFiles = '已达到文件数量上限'

export const filesOf = (answer: SurveyAnswerValue | undefined) => (Array.isArray(answer) ? (answer as SurveyAnswerFile[]) : [])

export function getUploadMaxCount({ expand }: SurveyQuestion): number {
  const { fileCountLimit, maxCount, countLimit, limit, multiple } = expand
  // The first setting that isn't blank decides alone. If it is no positive number, the later ones
  // are not tried: the limit falls back to 9 with `multiple`, otherwise to 1.
  const count = numberOf([fileCountLimit, maxCount, countLimit, limit].find((value) => textOf(value) !== ''))
  return count !== undefined && Number.isFinite(count) && count > 0 ? count : multiple ? 9 : 1
}

/**
 * Never negative: 4 stored files under a limit of 3 give 0.
 */
export const getUploadRemainCount = (question: SurveyQuestion, answer: SurveyAnswerValue | undefined) =>
  Math.max(0, getUploadMaxCount(question) - filesOf(answer).length)

/** Lets the user choose files for an answer that has room for `room` further files. */
export type ChooseFiles = (room: number) => Promise<PickedFile[]>

export async function chooseAnswerFiles(room: number): Promise<PickedFile[]> {
  // A room of 0 skips the chooser and yields an empty list after the message.
  if (room) return chooseDocuments({ count: room, endings: surveyUploadExtensions, notOpened: '打开文件选择失败', tooMany: tooManyFiles })
  void toast(tooManyFiles)
  return []
}
/** Uploads files. Returns the uploaded files in the form in which an answer stores them. */
export async function uploadAnswerFiles(files: PickedFile[], folder: string): Promise<SurveyAnswerFile[]> {
  const { uploaded, failed, toastShown } = await uploadDocuments(files, folder)
  // Files that failed are missing from the result, and `toastShown` prevents a second message
  // about them.
  if (failed.length && !toastShown) void toast('文件上传失败，请重试')
  return uploaded.map(({ url, originName, filename, size, type }) => {
    const name = originName || filename || '未命名文件'
    return { fileName: name, name, url, size, type }
  })
}

import { toast } from '@/runtime'
import { chooseDocuments, recordingEndings, uploadDocuments } from './documents'
import { monthFolder } from './oss/oss'

export interface Recording {
  /** The file's name on the phone. */
  name: string
  url: string
}

/**
 * Lets the user choose a recording, and uploads the recording. Returns undefined if the user chooses none or the upload fails. A toast
 * tells of a failure.
 */
export async function chooseRecording({ failed = '录音上传失败，请重试' } = {}): Promise<Recording | undefined> {
  const [file] = await chooseDocuments({ endings: recordingEndings })
  if (!file) return undefined
  // The recordings of all communities share one folder per month.
  const { uploaded, toastShown } = await uploadDocuments([file], monthFolder('0/cs/voice/custom'))
  if (uploaded[0]) return { name: file.name, url: uploaded[0].url }
  if (!toastShown) void toast(failed)
  return undefined
}

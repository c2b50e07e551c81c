import { chooseImages, type ImageSource } from '@/common/photos/pickPhotos'
import type { PickedFile } from '@/device/files'
import { chooseAnswerFiles } from '@/features/survey/answerFiles'
import { chooseAction } from '@/runtime'

/**
 * Lets staff choose files for an answer: a photo, pictures of the album, or other files. `room`: number of files that still fit. If no
 * more fit, one file can still be chosen; the sheet then reports that this file is left out.
 */
export async function chooseStaffFiles(room: number): Promise<PickedFile[]> {
  const count = Math.max(1, room)
  const sources: (ImageSource | undefined)[] = ['camera', 'album', undefined]
  const chosen = await chooseAction(['拍照', '从相册选择', '选择文件'])
  if (chosen < 0) return []
  const source = sources[chosen]
  if (!source) return chooseAnswerFiles(count)
  const images = await chooseImages({ count: source === 'camera' ? 1 : count, sourceType: [source] }).catch(() => undefined)
  return images?.tempFiles ?? []
}

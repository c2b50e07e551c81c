import { writeClipboard } from '@/device/clipboard'
import { toast } from '@/runtime'

/** Copies a text, and shows a toast about success or failure. */
export async function copyText(text: string, done: string): Promise<void> {
  await writeClipboard(text).then(
    () => toast(done),
    () => toast('复制失败'),
  )
}

import type { ContentFile, RecordedContent, VisibilityReply } from '@/common/api/nodeContents'
import { fileNameOf } from '@/common/utils/download'

/** The documents of a content, each with a name. That of a file node may name a single one without a list. */
export function documentsOf(content: RecordedContent | null | undefined): ContentFile[] {
  const { fileList, name, url } = content ?? {}
  const files = fileList?.length ? fileList : url ? [{ name, url }] : []
  return files.map((file) => ({ ...file, name: file.name || fileNameOf(file.url) }))
}

/** A time to the minute as it is sent. */
export const sentTime = (time: string | null | undefined) => (time ? `${time}:00` : '')

/** A scope as it came, to be sent back: calls know tags by their codes alone. */
export const sameScope = (scope: VisibilityReply | null | undefined) =>
  scope?.type === 3 ? { ...scope, tagCodeList: (scope.tagList ?? []).map(({ code }) => code) } : scope ?? undefined

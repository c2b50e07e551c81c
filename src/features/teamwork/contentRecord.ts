import type { ContentFile, RecordedContent, VisibilityReply } from '@/common/api/nodeContents'

/** The documents of a content. That of a file node may name a single one without a list. */
export function documentsOf(content: RecordedContent | null | undefined): ContentFile[] {
  if (content?.fileList?.length) return content.fileList
  return content?.url ? [{ name: content.name ?? '', url: content.url }] : []
}

/** A time to the minute as it is sent. */
export const sentTime = (time: string | null | undefined) => (time ? `${time}:00` : '')

/** A scope as it came, to be sent back: calls know tags by their codes alone. */
export const sameScope = (scope: VisibilityReply | null | undefined) =>
  scope?.type === 3 ? { ...scope, tagCodeList: (scope.tagList ?? []).map(({ code }) => code) } : scope ?? undefined

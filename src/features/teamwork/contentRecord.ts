import type { ContentFile, NodeContentEntry, RecordedContent, VisibilityReply } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { fileNameOf } from '@/common/utils/download'
import { agrees } from '@/mixins/saving/useLookUp'
import type { ContentForm } from './contentForm'

/**
 * Returns the documents of a content, each with a name. At a file node, the content may have a single document in its own `name` and
 * `url`, instead of a list.
 */
export function documentsOf(content: RecordedContent | null | undefined): ContentFile[] {
  const { fileList, name, url } = content ?? {}
  const files = fileList?.length ? fileList : url ? [{ name, url }] : []
  return files.map((file) => ({ ...file, name: file.name || fileNameOf(file.url) }))
}

const told = (
  describe: string | null | undefined,
  images: string[] | null | undefined,
  files: ContentFile[],
  members: MemberRef[] | null | undefined,
) => JSON.stringify([describe ?? '', images ?? [], files.map(({ url }) => url), (members ?? []).map(({ phone }) => phone)])

/**
 * Returns whether a record agrees with the form. Times that the server doesn't return aren't compared. If the form has no place, the
 * record may have the place of its project.
 */
export const tellsTheSame = (
  record: Pick<NodeContentEntry, 'content' | 'memberList' | 'startDate' | 'endDate'>,
  { describe, place, imageList, fileList, memberList, startDate, endDate }: ContentForm,
): boolean =>
  agrees(record, { startDate, endDate }) &&
  told(record.content?.describe, record.content?.imageList, documentsOf(record.content), record.memberList) ===
    told(describe, imageList, fileList, memberList) &&
  (!place || record.content?.place === place)

/** Adds the seconds to a time, as the server expects. A missing time becomes an empty text. */
export const sentTime = (time: string | null | undefined) => (time ? `${time}:00` : '')

/** Returns a loaded scope in the form for requests, which need the codes of the tags in `tagCodeList`. */
export const sameScope = (scope: VisibilityReply | null | undefined) =>
  scope?.type === 3 ? { ...scope, tagCodeList: (scope.tagList ?? []).map(({ code }) => code) } : (scope ?? undefined)

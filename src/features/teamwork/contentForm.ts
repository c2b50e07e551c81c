import type { ContentFile, LogDetail, NodeContent, NodeContentDetail } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { documentsOf, sentTime } from './contentRecord'

/** Fields of `node-content-form`. Photos are handled by the page. */
export interface ContentForm extends Required<
  Pick<NodeContent, 'place' | 'describe' | 'memberList' | 'startDate' | 'endDate' | 'imageList'>
> {
  fileList: ContentFile[]
}

export const blankContent = (): ContentForm => ({
  place: '',
  describe: '',
  memberList: [],
  startDate: '',
  endDate: '',
  imageList: [],
  fileList: [],
})

/** Merge rules of the lists to which several people may add entries: each rule returns the key of an entry. */
export const contentRules = {
  imageList: (url: string) => url,
  fileList: ({ url }: ContentFile) => url,
  memberList: ({ phone }: MemberRef) => phone,
}

export const contentToEdit = ({ content, memberList, startDate, endDate, communityName }: NodeContentDetail): ContentForm => ({
  place: content?.place || communityName || '',
  describe: content?.describe ?? '',
  memberList: memberList ?? [],
  startDate: startDate ?? '',
  endDate: endDate ?? '',
  imageList: content?.imageList ?? [],
  fileList: documentsOf(content),
})

/** Returns the form for a log. A draft has text, photos and documents in the record itself, a published log has them in `content`. */
export const contentOfLog = ({ memberList, startDate, endDate, content, ...record }: LogDetail): ContentForm =>
  contentToEdit({ memberList, startDate, endDate, content: { ...record, ...content } })

export const contentToSend = ({ startDate, endDate, fileList, ...rest }: ContentForm): NodeContent => ({
  ...rest,
  startDate: sentTime(startDate),
  endDate: sentTime(endDate),
  fileList: fileList.map(({ url, name }) => ({ url, name })),
})

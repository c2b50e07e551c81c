import type { ContentFile, LogDetail, NodeContent, NodeContentDetail } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { documentsOf, sentTime } from './contentRecord'

/** What `node-content-form` writes; photos have ways of their own. */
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

/** Several people may add to them. */
export const contentLists = {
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

/** A draft has its text, photos and documents at the top, a published log within `content`. */
export const contentOfLog = ({ memberList, startDate, endDate, content, ...record }: LogDetail): ContentForm =>
  contentToEdit({ memberList, startDate, endDate, content: { ...record, ...content } })

export const contentToSend = ({ startDate, endDate, fileList, ...rest }: ContentForm): NodeContent => ({
  ...rest,
  startDate: sentTime(startDate),
  endDate: sentTime(endDate),
  fileList: fileList.map(({ url, name }) => ({ url, name })),
})

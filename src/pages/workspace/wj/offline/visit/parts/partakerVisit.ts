import type { PartakerVisit, PartakerVisitRecord } from '@/common/api/partakerHouses'
import type { UploadItem } from '@/common/utils/imageTools'
import type { DoorPartaker } from '@/features/canvass/partakerHouse'
import { isSameVisit } from '@/features/canvass/sameVisit'
import { doorOutcomes, outcomeTexts, takesCode, tookCode } from '@/features/canvass/visitOutcomes'

const notFound = 104
/** Results of a visit. The text for "not found" names the participant, who needn't be the owner. */
export const visitResultList = doorOutcomes.map((result) => (result.value === notFound ? { ...result, text: '没找到参与者' } : result))

/** Phrases for the remark. The server stores them only as part of the text. */
export const remarkPhrases = [
  '业主不住这',
  '业主未回来',
  '父母住',
  '业主出差未回',
  '没住这',
  '装修',
  '未入住',
  '疑租客',
  '忘录码',
  '政府平台',
]

export const blankForm = () => ({
  visitResult: tookCode,
  voteCode: '',
  remarks: '',
  /** Null until the user has changed the photos. */
  photos: null as UploadItem[] | null,
})

export const partakerVisit = (
  { visitResult, voteCode, remarks, photos }: ReturnType<typeof blankForm>,
  { id, houseId }: DoorPartaker,
  projectKey: string,
): PartakerVisit => ({
  projectKey,
  houseId,
  partakerId: id,
  voteCode: voteCode.trim(),
  visitResult,
  remarks,
  visitImages: photos && photos.map(({ url }) => url),
  visitVideos: null,
})

export const faultIn = ({ visitResult, voteCode }: PartakerVisit) => takesCode(visitResult) && !voteCode && '请输入投票码'

export const isVisit = (
  { visitResult: result, visitRemark: remark, voteCode: code, visitImages: photos }: PartakerVisitRecord,
  visit: PartakerVisit,
) =>
  isSameVisit(
    { result, remark, code, photos },
    { result: outcomeTexts[visit.visitResult], remark: visit.remarks, code: visit.voteCode, photos: visit.visitImages },
  )

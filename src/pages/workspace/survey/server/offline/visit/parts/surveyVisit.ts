/*
 * Holds the rules of the visit form, from its blank state to the data that is sent. Tags are first
 * brought into one shape, and tapping them changes the remark. surveyVisit then combines form,
 * tags and codes, and faultIn checks its result, not the raw form. isVisit compares a stored visit
 * with that same result, so it can be recognized later.
 */
import type { RemarkTagOfHouse, SurveyDoorVisit } from '@/common/api/wjParticipants'
import type { VisitRecord } from '@/common/api/pollElectors'
import type { UploadItem } from '@/common/utils/imageTools'
import { addPhrase, removePhrase, tidyRemark } from '@/features/canvass/remarkPieces'
import type { RemarkTag } from '@/features/canvass/remark-tags.vue'
import { isSameVisit } from '@/features/canvass/sameVisit'
import { tagsToChoose } from '@/features/canvass/tagsToChoose'
import { takesCode, tookCode, votedWithCode } from '@/features/canvass/visitOutcomes'

export const surveyVisitResults = [
  { text: '已领已投', value: votedWithCode },
  { text: '已领未投', value: tookCode },
  { text: '没找到参与者', value: 104 },
  { text: '不参与', value: 102 },
  { text: '非自住', value: 105 },
  { text: '计划电话参与', value: 108 },
  { text: '计划其他方式参与', value: 109 },
]

/**
 * A function, so that each form gets its own array of images.
 */
export const blankForm = () => ({ visitResult: tookCode, joinCode: '', remark: '', visitImages: [] as UploadItem[] })

export type HouseVisitTag = RemarkTag & Pick<RemarkTagOfHouse, 'type'>

/**
 * Takes the first text that isn't undefined, null or '', so the number 0 counts and becomes '0'.
 * Trimming comes last: a text of spaces is chosen and ends up empty.
 */
const firstText = (...texts: unknown[]) => String(texts.find((text) => text !== undefined && text !== null && text !== '') ?? '').trim()

/**
 * Anything but an array gives no tags. The spread comes first, so that the unified text and code
 * replace the fields that were sent.
 */
export const houseVisitTags = (sent: RemarkTagOfHouse[] | null): HouseVisitTag[] =>
  tagsToChoose(
    (Array.isArray(sent) ? sent : []).map((tag) => ({
      ...tag,
      text: firstText(tag.text, tag.label, tag.name),
      code: firstText(tag.code, tag.value, tag.id),
    })),
  )

/** Returns the remark after a tap on a tag. */
export const remarkAfter = (remark: string, { text, checked }: RemarkTag) =>
  text ? tidyRemark((checked ? removePhrase : addPhrase)(remark, text)) : remark

/**
 * A join code typed before the result was changed to one without a code, such as 104, is sent as
 * ''. Images without a url are left out, and so are tags that aren't ticked or have no text.
 */
export const surveyVisit = (
  { visitResult, joinCode, remark, visitImages }: ReturnType<typeof blankForm>,
  { surveyCode, custCode, tags }: { surveyCode: string; custCode: string; tags: HouseVisitTag[] },
): SurveyDoorVisit => ({
  surveyCode,
  custCode,
  visitResult,
  joinCode: takesCode(visitResult) ? joinCode.trim() : '',
  visitRemark: remark.trim(),
  visitImage: visitImages.map(({ url }) => url).filter(Boolean),
  tagList: tags.filter(({ checked, text }) => checked && text).map(({ code, text, type }) => ({ code, text, type })),
})

/**
 * Returns the first fault, or undefined if the visit can be sent. It relies on the trimming in
 * surveyVisit, since a code of spaces would pass here.
 */
export function faultIn({ visitResult, joinCode, surveyCode }: SurveyDoorVisit): string | undefined {
  if (takesCode(visitResult) && !joinCode) return '请输入参与码'
  return surveyCode ? undefined : '缺少问卷编号'
}

type KeptVisit = VisitRecord & { visitResult?: unknown }

/**
 * The stored record and the sent visit name the remark and the photos differently or in different
 * shapes, so both are mapped to the same four names before they are compared.
 */
export const isVisit = ({ visitResult: result, remark, joinCode: code, visitImage: photos }: KeptVisit, visit: SurveyDoorVisit) =>
  isSameVisit(
    { result, remark, code, photos },
    { result: visit.visitResult, remark: visit.visitRemark, code: visit.joinCode, photos: visit.visitImage },
  )

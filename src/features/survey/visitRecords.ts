import type { VisitRecord } from '@/common/api/pollElectors'
import type { SentSurveyVisit, SurveyVisitContent } from '@/common/api/wjAnswers'
import { parseJson } from '@/common/utils/parseJson'
import { numberOf } from './surveySheet'

/** Results of visits that changed the data of the household. */
const changes = [910, 911, 935]

/** Returns visits in the form that `visit-record-comp` shows. The server sends the details in `content`, or beside `content`. */
export const normalizeSurveyVisitRecord = (visits: (SentSurveyVisit | null)[] | null): VisitRecord[] =>
  (Array.isArray(visits) ? visits : []).map((sent) => {
    const visit = sent ?? {}
    const content = contentOf(visit)
    const written = (field: 'joinName' | 'joinPhone' | 'wechatNick' | 'wechatHeadImg' | 'voiceUrl' | 'calledPhone' | 'callChannel') =>
      content[field] || visit[field] || ''
    return {
      ...visit,
      visitType: resolveVisitType(visit),
      houseName: content.houseName || visit.visitHouseName || visit.houseName || '',
      channelTxt: visit.channelTxt || content.channelTxt || visit.channel || '',
      remark: visit.remark || content.remark || visit.visitRemark || '',
      visitImage: parseVisitImageList(content.visitImage || visit.visitImage),
      answerImages: parseVisitImageList(content.answerImage || content.voteImage || visit.answerImage || visit.voteImage),
      rightVisit: changes.includes(Number(visit.visitResult)) && content.originTotalHouse ? content : undefined,
      joinName: written('joinName'),
      joinPhone: written('joinPhone'),
      wechatNick: written('wechatNick'),
      wechatHeadImg: written('wechatHeadImg'),
      voiceUrl: written('voiceUrl'),
      calledPhone: written('calledPhone'),
      callChannel: written('callChannel'),
    }
  })

function contentOf({ content }: SentSurveyVisit): SurveyVisitContent {
  const read = typeof content === 'string' ? parseJson(content) : content
  return typeof read === 'object' && read !== null && !Array.isArray(read) ? read : {}
}

/** Words that tell the type of a visit: 1 phone, 2 mail, 3 at the door, 4 SMS, 5 online, 6 by the system. The first match counts. */
const typeWords: [type: number, word: RegExp][] = [
  [1, /电话/],
  [2, /邮寄/],
  [3, /上门/],
  [4, /短信/],
  [5, /网络|线上/],
  [6, /系统/],
]

export const resolveVisitType = ({ visitType, visitTypeText = '' }: SentSurveyVisit): number | undefined =>
  numberOf(visitType) ?? typeWords.find(([, word]) => word.test(visitTypeText))?.[0]

/** Returns the addresses of images. The server sends them as a list, as JSON text of such a list, or as one text. */
export function parseVisitImageList(images: unknown): string[] {
  if (Array.isArray(images)) return images.filter(Boolean) as string[]
  const text = typeof images === 'string' ? images.trim() : ''
  const list = /^\[[^]*\]$/.test(text) ? parseJson(text) : undefined
  return Array.isArray(list) ? (list.filter(Boolean) as string[]) : text ? [text] : []
}

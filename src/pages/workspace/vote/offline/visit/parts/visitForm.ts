/*
 * Turns what the canvasser enters at the door into the visit that is sent, and checks it.
 * `doorVisit` cleans up the two blank or filled forms, and the other functions work on its result,
 * so they compare and check trimmed values. `faultIn` names what still keeps the visit from being
 * sent. After a lost response, `isVisit` recognizes the visit among the stored records, and
 * `correctedVisit` prepares a further attempt without repeating the appointment.
 */
import type { DoorVisit, VisitRecord, VisitRemarkTag, VoterHouse } from '@/common/api/pollElectors'
import { same } from '@/common/utils/copy'
import type { UploadItem } from '@/common/utils/imageTools'
import type { RemarkTag } from '@/features/canvass/remark-tags.vue'
import { isSameVisit } from '@/features/canvass/sameVisit'
import { outcomeTexts, takesCode, tookCode, votedWithCode } from '@/features/canvass/visitOutcomes'
import { cannotTell } from '@/mixins/saving/attempts'

/**
 * A function rather than a constant, so that each form gets a photo list of its own.
 */
export const blankForm = () => ({
  visitResult: tookCode,
  joinCode: '',
  /** Marks this vote as the one that counts. */
  basisFlag: false,
  remark: '',
  photoRecord: [] as UploadItem[],
})

export const blankAppointment = () => ({ appointFlag: false, appointDate: '', appointType: 2, appointContent: '' })

export type VisitForm = ReturnType<typeof blankForm>
export type AppointForm = ReturnType<typeof blankAppointment>
export type ChosenTag = VisitRemarkTag & RemarkTag

export function doorVisit(
  form: VisitForm,
  { appointFlag, appointContent, ...appointment }: AppointForm,
  {
    house,
    subjectCode,
    tags,
  }: {
    house: VoterHouse
    subjectCode: string
    tags: ChosenTag[]
  },
): DoorVisit {
  // The form may hold leftovers from an earlier choice of result. A code is kept just for results
  // that take one, and the mark just for a vote with a code. Locked tags are left out even if they
  // are checked.
  const visit: DoorVisit = {
    subjectCode,
    visitCustCode: house.custCode,
    visitHouseCode: house.houseCode,
    visitResult: form.visitResult,
    joinCode: takesCode(form.visitResult) ? form.joinCode.trim() : '',
    basisFlag: form.basisFlag && form.visitResult === votedWithCode,
    visitRemark: form.remark.trim(),
    tagList: tags.filter(({ checked, locked }) => checked && !locked).map(({ code, type, text }) => ({ code, type, text })),
    visitImage: form.photoRecord.map(({ url }) => url),
  }
  // While the switch is off, the visit has no appointment properties at all, so a date that was
  // already picked isn't sent.
  return appointFlag ? { ...visit, ...appointment, appointFlag, appointContent: appointContent.trim() } : visit
}

/**
 * Fields that are missing come out as undefined. Called with an empty object, it therefore yields
 * four undefined fields that blank out an appointment when spread over a visit.
 */
const appointmentOf = ({ appointFlag, appointDate, appointType, appointContent }: Partial<DoorVisit>) => ({
  appointFlag,
  appointDate,
  appointType,
  appointContent,
})

/**
 * Returns the data that corrects an earlier visit whose response got lost. Its appointment exists already and isn't sent again. If the
 * user has changed the appointment since, the app asks before it sends a second visit.
 */
export function correctedVisit(visit: DoorVisit, earlier: DoorVisit): DoorVisit {
  if (!earlier.appointFlag) return visit
  // An appointment that was switched off since also differs, because its flag is then missing.
  if (!same(appointmentOf(earlier), appointmentOf(visit))) throw cannotTell
  return { ...visit, ...appointmentOf({}) }
}

/**
 * Returns the first fault as the text for the user, or undefined if the visit can be sent. The
 * code comes first, then the date, then the content.
 */
export function faultIn(visit: DoorVisit, needsCode: boolean): string | undefined {
  if (needsCode && takesCode(visit.visitResult) && !visit.joinCode) return '请输入投票码'
  if (visit.appointFlag && !visit.appointDate) return '请选择预约回访时间'
  if (visit.appointFlag && !visit.appointContent) return '请输入预约回访内容'
  return undefined
}

/**
 * The record holds the outcome as text, so the numeric result of the visit is translated before
 * the comparison.
 */
export const isVisit = ({ visitResultText: result, remark, joinCode: code, visitImage: photos }: VisitRecord, visit: DoorVisit) =>
  isSameVisit(
    { result, remark, code, photos },
    { result: outcomeTexts[visit.visitResult], remark: visit.visitRemark, code: visit.joinCode, photos: visit.visitImage },
  )

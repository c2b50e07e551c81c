import { collection } from '../../collection'
import { now } from '../../time'
import type { User } from '../account/users'
import { demoVisits } from './demoVisits'
import { partakers, type Partaker } from './partakers'

/** A contact with a partaker. `visitTypes` and `outcomeTexts` have the texts of its type and result, as for electors. */
export interface PartakerVisit {
  partakerId: number
  opName: string
  visitType: number
  visitResult: number
  visitDate: string
  voteCode: string
  visitImages: string[]
  /** Phrases and typed text, separated by ";". */
  remark: string
  voiceUrl: string
  callerPhone: string
  calledPhone: string
}

export type PartakerVisitPlan = Pick<PartakerVisit, 'visitType' | 'visitResult'> & Partial<PartakerVisit>

/** Visits to all partakers, the earliest first. */
export const partakerVisits = collection<PartakerVisit>(() =>
  partakers
    .flatMap((partaker) => demoVisits(partaker).map((visit) => newVisit(partaker, visit)))
    .sort((one, other) => one.visitDate.localeCompare(other.visitDate)),
)

const newVisit = ({ id }: Partaker, given: PartakerVisitPlan): PartakerVisit => ({
  partakerId: id,
  opName: '',
  visitDate: now(),
  voteCode: '',
  visitImages: [],
  remark: '',
  voiceUrl: '',
  callerPhone: '',
  calledPhone: '',
  ...given,
})

export const visitsOf = ({ id }: Partaker) => partakerVisits.filter(({ partakerId }) => partakerId === id)

export const addPartakerVisit = (partaker: Partaker, { name: opName }: User, given: PartakerVisitPlan): void =>
  void partakerVisits.push(newVisit(partaker, { opName, ...given }))

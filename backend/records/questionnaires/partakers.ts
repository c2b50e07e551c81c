/*
 * Joins questionnaires with the households of their communities, giving one partaker for each
 * pair. A questionnaire without communities has none.
 */
import { collection } from '../../collection'
import { fail } from '../../service'
import { households, type Household } from '../communities/households'
import { questionnaires } from './projects'

/** A household that a questionnaire asks. */
export interface Partaker {
  /**
   * Counts on from 70001 across all questionnaires, so a household added to an early one shifts
   * the later ids.
   */
  id: number
  /**
   * Questionnaire key and customer code of the household, joined by a hyphen.
   */
  code: string
  projectKey: string
  /**
   * The shared household record, not a copy.
   */
  household: Household
}

/** Partakers of all questionnaires. Within a questionnaire they are in the order of their houses. */
export const partakers = collection<Partaker>(() =>
  questionnaires
    .flatMap(({ projectKey, communityIds }) =>
      households
        .filter(({ communityId }) => communityIds.includes(communityId))
        .map((household) => ({ code: `${projectKey}-${household.custCode}`, projectKey, household })),
    )
    .map((partaker, index) => ({ id: 70_001 + index, ...partaker })),
)

/**
 * Converts the id first, so the text 70001 is found as well.
 */
export const partakerById = (id: unknown) => partakers.find((partaker) => partaker.id === Number(id)) ?? fail('参与者不存在')
export const partakerByCode = (code: unknown) => partakers.find((partaker) => partaker.code === code) ?? fail('参与者不存在')
/**
 * Keeps the order, on which the pattern in `demoResults` depends.
 */
export const partakersOf = ({ projectKey }: { projectKey: string }) => partakers.filter((partaker) => partaker.projectKey === projectKey)

import type { EvalDegreeLevel } from '@/common/api/evalProjects'
import { evalCurrentProjectEvalType, evalCurrentProjectSelectItemDataType, evalDegreeLevelList } from './flowKeys'
import { asksForDegree } from './resultRules'

/**
 * Returns the degrees of severity that a result's form offers; undefined if the form doesn't ask for a degree. The answer depends on
 * the type of the top check item (`dataType`). By default this is the item that the user has opened; a form in which the user chooses
 * the item passes the type.
 */
export function askedDegrees(dataType = evalCurrentProjectSelectItemDataType.read()): EvalDegreeLevel[] | undefined {
  const levels = evalDegreeLevelList.read()
  return asksForDegree(levels, evalCurrentProjectEvalType.read(), dataType ?? 0) ? levels : undefined
}

import type { EvalDegreeLevel } from '@/common/api/evalProjects'
import { evalCurrentProjectEvalType, evalCurrentProjectSelectItemDataType, evalDegreeLevelList } from './flowKeys'
import { asksForDegree } from './resultRules'

/**
 * Returns the degrees of severity that a result's form offers; undefined if the form doesn't ask for a degree. `dataType`: type of the
 * top check item, by default of the item that the user has opened. If the user chooses the item in the form, pass its type.
 */
export function askedDegrees(dataType = evalCurrentProjectSelectItemDataType.read()): EvalDegreeLevel[] | undefined {
  const levels = evalDegreeLevelList.read()
  return asksForDegree(levels, evalCurrentProjectEvalType.read(), dataType ?? 0) ? levels : undefined
}

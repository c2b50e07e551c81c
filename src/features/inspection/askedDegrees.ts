import type { EvalDegreeLevel } from '@/common/api/evalProjects'
import { evalCurrentProjectEvalType, evalCurrentProjectSelectItemDataType, evalDegreeLevelList } from './flowKeys'
import { asksForDegree } from './resultRules'

/**
 * Degrees that the form of a result asks for; undefined: none. They depend on the type of the top check item: the one through
 * which the user came, unless the form has a choice of its own.
 */
export function askedDegrees(dataType = evalCurrentProjectSelectItemDataType.read()): EvalDegreeLevel[] | undefined {
  const levels = evalDegreeLevelList.read()
  return asksForDegree(levels, evalCurrentProjectEvalType.read(), dataType ?? 0) ? levels : undefined
}

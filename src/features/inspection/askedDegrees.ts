import type { EvalDegreeLevel } from '@/common/api/evalProjects'
import { evalCurrentProjectEvalType, evalCurrentProjectSelectItemDataType, evalDegreeLevelList } from './flowKeys'
import { asksForDegree } from './resultRules'

/** What the form of the check item that was chosen at the top asks for. Undefined: it asks for no degree. */
export function askedDegrees(): EvalDegreeLevel[] | undefined {
  const levels = evalDegreeLevelList.read()
  return asksForDegree(levels, evalCurrentProjectEvalType.read(), evalCurrentProjectSelectItemDataType.read() ?? 0) ? levels : undefined
}

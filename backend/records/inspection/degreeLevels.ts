/*
 * Lists three degrees of severity, each with its counting unit.
 */
import type { EvalDegreeLevel } from '@/common/api/evalProjects'

export const degreeLevels: EvalDegreeLevel[] = [
  { label: '轻微', value: 1, unit: '处' },
  { label: '一般', value: 2, unit: '处' },
  { label: '严重', value: 3, unit: '项' },
]

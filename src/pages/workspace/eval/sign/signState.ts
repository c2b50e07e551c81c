import type { EvalAttendanceRecord } from '@/common/api/evalProjects'

interface SignKind {
  type: number
  name: string
  /** Time of the sign, or undefined if it is still missing. */
  time?: string
}

/** Returns both kinds of sign, for the start and the end of work, with their times. If a kind has several signs, the last counts. */
export const signKinds = (signs: EvalAttendanceRecord[] | null = []): SignKind[] =>
  [
    { type: 1, name: '上班' },
    { type: 2, name: '下班' },
  ].map((kind) => ({ ...kind, time: signs?.filter(({ type }) => type === kind.type).pop()?.time }))

/** Returns the zoom of the map for an area with this radius in metres. */
export function zoomFor(radius: number): number {
  if (radius > 1000) return 13
  if (radius > 500) return 14
  return radius <= 100 ? 16 : 15
}

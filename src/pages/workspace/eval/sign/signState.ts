import type { EvalAttendanceRecord } from '@/common/api/evalProjects'

interface SignKind {
  type: number
  name: string
  /** Time at which the worker signed in or out. Undefined: not yet. */
  time?: string
}

/** Returns signing in and signing out, each with its time. If the worker has signed in or out several times, the last time counts. */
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

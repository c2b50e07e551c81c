import type { LiftItem } from '@/common/api/evalResults'

/** Undefined where a button has given the result, or nothing has. */
export const scoreOf = ({ buttonValue, scoreValue }: LiftItem, label = '分数:') =>
  buttonValue || scoreValue === undefined ? undefined : `${label}${scoreValue}`

import type { LiftItem } from '@/common/api/evalResults'

/** Returns the text of an item's score. Undefined: the inspector has chosen a button instead, or the item has no score. */
export const scoreOf = ({ buttonValue, scoreValue }: LiftItem, label = '分数:') =>
  buttonValue || scoreValue === undefined ? undefined : `${label}${scoreValue}`

import type { SettleInApplication } from '@/common/api/settleIn'
import { collection } from '../../collection'

/** Organisations that wait to be set up. */
export const settleIns = collection<SettleInApplication>(() => [])

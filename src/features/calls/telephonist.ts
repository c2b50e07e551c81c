import type { Telephonist } from '@/common/api/callSettings'
import { handBack } from '@/runtime'

/** Telephonist whom the user has chosen on the page "选择话务员". */
export const selectCallUser = handBack<Telephonist>('selectCallUser')

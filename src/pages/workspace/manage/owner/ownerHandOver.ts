import type { HouseOwner } from '@/common/api/crm'
import { handOver } from '@/mixins/handOver'

/** What the detail of a household hands to the editor of its persons. */
export const personToEdit = handOver<HouseOwner>('ModifyOwnerInfo')
export const unverifiedNumbers = handOver<string[]>('ModifyOwnerNoAuthPhoneNums')

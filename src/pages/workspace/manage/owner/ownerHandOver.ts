import type { HouseOwner } from '@/common/api/crm'
import { handOver } from '@/runtime'

/** What the detail of a household hands to the editor of its persons. */
export const personToEdit = handOver<HouseOwner>('ModifyOwnerInfo')
export const unverifiedNumbers = handOver<string[]>('ModifyOwnerNoAuthPhoneNums')

import type { HouseOwner } from '@/common/api/crm'
import { handOver } from '@/runtime'

/** Data that the household's page passes to the editor of a person. */
export const personToEdit = handOver<HouseOwner>('ModifyOwnerInfo')
export const unverifiedNumbers = handOver<string[]>('ModifyOwnerNoAuthPhoneNums')

import type { HouseOwner } from '@/common/api/crm'

/** 1 owner, 2 family member, 3 tenant. */
export type Role = 1 | 2 | 3
export const roleNames: Record<Role, string> = { 1: '业主', 2: '家属', 3: '租客' }

/** A person in one household. The same person has the same code in every household. */
export interface Resident extends Required<Omit<HouseOwner, 'roleMsg'>> {
  role: Role
  certCode: string
}

/** Data of a house besides its place. */
export interface Occupancy {
  /** Voting area in m². */
  buildArea: number
  residents: Resident[]
  /** Numbers known for the house but not tied to a person yet. */
  phoneNums: string[]
  tags: { tagCode: string; remark: string }[]
}

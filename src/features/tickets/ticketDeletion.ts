/** Why a ticket is deleted, and what proves it. */
export interface DeletionReasons {
  /** One of the types offered; 0 is told in words. */
  invalidType: number
  invalidReason: string
  voucherImageUrlList: string[]
}

export interface DeletionType {
  id: number
  name: string
}

export const inWords = 0

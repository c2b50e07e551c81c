/** Reason why a ticket is deleted, with photos that prove the reason. */
export interface DeletionReasons {
  /** Code of an offered type; 0: the user types the reason. */
  invalidType: number
  invalidReason: string
  voucherImageUrlList: string[]
}

export interface DeletionType {
  id: number
  name: string
}

export const inWords = 0

import { collection } from '../collection'
import { day } from '../time'
import { communities } from './communities'

/** A resident's request to change the name or number that the community holds of a house. */
export interface OwnerChange {
  id: number
  communityId: number
  communityName: string
  /** 1 waiting, 2 passed, 3 refused, 4 hung up. */
  checkStatus: 1 | 2 | 3 | 4
  createDate: string
}

export const ownerChanges = collection<OwnerChange>(() =>
  Array.from({ length: 160 }, (_, index) => {
    const { communityId, name } = communities[index % 5 === 0 ? 0 : index % communities.length]!
    return {
      id: 70001 + index,
      communityId,
      communityName: name,
      checkStatus: index < 128 ? 1 : index % 6 === 0 ? 3 : index % 6 === 1 ? 4 : 2,
      createDate: day(-(index >> 3), '10:24'),
    }
  }),
)

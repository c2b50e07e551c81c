import { listAuthorizedCommunities } from '@/common/api/res'

/** Returns the id of the first community that the user may open, or undefined if there is none. Auditors work on this community. */
export async function firstCommunity(): Promise<number | undefined> {
  const [first] = (await listAuthorizedCommunities()).data ?? []
  return first?.communityId ?? first?.id
}

import { listAuthorizedCommunities } from '@/common/api/res'

/** Returns the community on which the auditor works: the first that the user may open. undefined: there is none. */
export async function firstCommunity(): Promise<number | undefined> {
  const [first] = (await listAuthorizedCommunities()).data ?? []
  return first?.communityId ?? first?.id
}

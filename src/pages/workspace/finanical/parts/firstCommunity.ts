import { listAuthorizedCommunities } from '@/common/api/res'

/** Auditors work on the first community that is theirs; undefined: there is none. */
export async function firstCommunity(): Promise<number | undefined> {
  const [first] = (await listAuthorizedCommunities()).data ?? []
  return first?.communityId ?? first?.id
}

import { listAuthorizedCommunities } from '@/common/api/res'

/** Community whose applications the auditor works on, as an option of a picker. */
export interface AuditedCommunity {
  label: string
  value: number
}

export async function auditedCommunities(): Promise<AuditedCommunity[]> {
  const communities = (await listAuthorizedCommunities()).data ?? []
  return communities.map(({ communityId, id, communityName, name }) => ({ label: communityName ?? name, value: communityId ?? id }))
}

/** Returns the id of the first community that the user may open, or undefined if there is none. */
export const firstCommunity = async (): Promise<number | undefined> => (await auditedCommunities())[0]?.value

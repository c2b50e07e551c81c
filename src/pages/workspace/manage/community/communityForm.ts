import type { AgentCommunityRow, CommunityForm, CommunityPlace, ResCommunityDetail } from '@/common/api/res'
import type { RegionEntry } from '@/features/communities/regionCascade'
import { areaFields, entriesOf } from '@/features/communities/useRegionChoice'
import { settings } from '@/config/settings'

/** A community in the form. */
export interface CommunityDraft extends Pick<CommunityForm, 'communityName' | 'addrInfo' | 'contactPhone' | 'headImg' | 'communityId'> {
  /**
   * Area and street are merged as a whole: the province that a colleague has chosen doesn't fit the street that this user has chosen.
   */
  place: CommunityPlace & Pick<CommunityForm, 'villageId' | 'villageName'>
}

export const newCommunity = (): CommunityDraft => ({
  place: {},
  communityName: '',
  addrInfo: '',
  contactPhone: '',
  headImg: settings.communityImage,
})

/** Turns a loaded community into the form. The server uses other field names for loading than for saving. */
export function draftOf(community: ResCommunityDetail): CommunityDraft {
  const { provId, provName, cityId, cityName, regionId, regionName, streetId, streetName } = community
  const place = { provId, provName, cityId, cityName, regionId, regionName, streetId, streetName }
  return {
    place: { ...place, villageId: community.districtId, villageName: community.districtName },
    communityName: community.communityName,
    addrInfo: community.address,
    contactPhone: community.hotline,
    headImg: community.imgUrl ?? '',
  }
}

export const bodyOf = ({ place, ...fields }: CommunityDraft): CommunityForm => ({
  ...place,
  ...fields,
  fileId: -1,
  agentId: 0,
  applyDate: fields.communityId ? null : undefined,
})

/**
 * Tells whether a community on the list is the one that was sent. On the list the address begins with the area, so it only has to
 * contain the sent address.
 */
export const isOnList = ({ name, hotline, fullAddr }: AgentCommunityRow, { communityName, contactPhone, addrInfo }: CommunityDraft) =>
  name === communityName && hotline === contactPhone && Boolean(fullAddr?.includes(addrInfo))

/** Returns the place after a change of the area. The street is cleared, because it belongs to the old area. */
export const inArea = (entries: RegionEntry[]): CommunityDraft['place'] => areaFields(entries)

export const inStreet = ({ place }: CommunityDraft, [street, village]: RegionEntry[]): CommunityDraft['place'] => ({
  ...place,
  streetId: street!.id,
  streetName: street!.label,
  villageId: village!.id,
  villageName: village!.label,
})

export const streetEntries = ({ place }: CommunityDraft): RegionEntry[] =>
  entriesOf([
    [place.streetId, place.streetName],
    [place.villageId, place.villageName],
  ])

/** Returns the message for the first missing field, or undefined. */
export function missingIn({ place, ...form }: CommunityDraft): string | undefined {
  if (!place.provId || !place.cityId || !place.regionId) return '请选择地区'
  if (!place.villageId || !place.streetId) return '请选择街道社区'
  if (!form.communityName) return '请输入小区名称'
  if (!form.contactPhone) return '请输入联系电话'
  if (!form.addrInfo) return '请输入详细地址'
}

import type { CommunityForm, ResCommunityDetail } from '@/common/api/res'
import type { RegionEntry } from '@/features/communities/regionCascade'
import { areaFields } from '@/features/communities/useRegionChoice'
import { settings } from '@/config/settings'

export const newCommunity = (): CommunityForm => ({
  fileId: -1,
  communityName: '',
  addrInfo: '',
  contactPhone: '',
  agentId: 0,
  headImg: settings.communityImage,
})

/** The server names a community's fields one way when it tells them, another when it takes them. */
export function formOf(community: ResCommunityDetail): Partial<CommunityForm> {
  const { provId, provName, cityId, cityName, regionId, regionName, streetId, streetName, communityName } = community
  return {
    ...{ provId, provName, cityId, cityName, regionId, regionName, streetId, streetName, communityName },
    addrInfo: community.address,
    villageId: community.districtId,
    villageName: community.districtName,
    contactPhone: community.hotline,
    headImg: community.imgUrl,
    applyDate: null,
  }
}

/** The street lies in the old area, so it has to be chosen again. */
export const inArea = (entries: RegionEntry[]): Partial<CommunityForm> => ({
  ...areaFields(entries),
  streetId: undefined,
  streetName: undefined,
  villageId: undefined,
  villageName: undefined,
})

export const inStreet = ([street, village]: RegionEntry[]): Partial<CommunityForm> => ({
  streetId: street!.id,
  streetName: street!.label,
  villageId: village!.id,
  villageName: village!.label,
})

/** What is to be filled in first; undefined when nothing is missing. */
export function missingIn(form: CommunityForm): string | undefined {
  if (!form.provId || !form.cityId || !form.regionId) return '请选择地区'
  if (!form.villageId || !form.streetId) return '请选择街道社区'
  if (!form.communityName) return '请输入小区名称'
  if (!form.contactPhone) return '请输入联系电话'
  if (!form.addrInfo) return '请输入详细地址'
}

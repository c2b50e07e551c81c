import type { CommunityForm } from '@/common/api/res'
import { nextId } from '../../collection'
import { fail } from '../../service'
import { now } from '../../time'
import { organisations } from '../account/organisations'
import type { User } from '../account/users'
import { communities, type Community } from './communities'

/** The registration form as the app sends it, with all regions from the province to the village. */
export type RegistrationForm = Required<CommunityForm>

/** Converts the form into fields of a community record. Some of the fields have other names there. */
export function fromForm(form: Omit<RegistrationForm, 'communityId' | 'fileId' | 'agentId' | 'applyDate'>) {
  const { provId, provName, cityId, cityName, regionId, regionName, streetId, streetName } = form
  return {
    provId,
    provName,
    cityId,
    cityName,
    regionId,
    regionName,
    streetId,
    streetName,
    districtId: form.villageId,
    districtName: form.villageName,
    name: form.communityName,
    address: form.addrInfo,
    fullAddr: [provName, cityName, regionName, streetName, form.addrInfo].join(''),
    hotline: form.contactPhone,
    imgUrl: form.headImg,
  }
}

/** Registers a community, which then waits for its audit. */
export function registerCommunity(form: Parameters<typeof fromForm>[0], { orgId }: User): Community {
  if (!form.communityName) fail('请输入小区名称')
  const community: Community = {
    communityId: nextId(communities, 'communityId'),
    agentId: orgId,
    agentName: organisations.find((agent) => agent.orgId === orgId)!.orgName,
    checkStatus: 1,
    checkDesc: '',
    state: 1,
    showWechatMiniFlag: false,
    createDate: now(),
    ...fromForm(form),
  }
  communities.unshift(community)
  return community
}

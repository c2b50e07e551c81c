/*
 * Saves communities through the community form, with the typed text as `communityName` in the form
 * and `name` in the record.
 */
import { communities } from '../../../../backend/records/communities/communities'
import CommunityForm from '@/pages/workspace/manage/community/modifyCommunity.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

/**
 * Borrows the place of an existing community, so that the ids belong together. The form calls the
 * record's `districtId` `villageId`.
 */
const { provId, cityId, regionId, streetId, districtId: villageId } = communities[0]

export default creates({
  ...realPage(CommunityForm, { changes: /(create|updateRes)Community\.do$/ }),
  records: communities,
  textOf: ({ name }) => name,
  fill: ({ form }) =>
    Object.assign(form, { place: { provId, cityId, regionId, streetId, villageId }, addrInfo: '桥弄街 99 号', contactPhone: '88000015' }),
  type: ({ form }, text) => (form.communityName = text),
  send: ({ saveCommunity }) => saveCommunity(),
})

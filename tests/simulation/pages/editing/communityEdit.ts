/*
 * Simulates editing the address and telephone of the main community through its form.
 */
import { communities, communityById, type Community, mainCommunity } from '../../../../backend/records/communities/communities'
import CommunityForm from '@/pages/workspace/manage/community/modifyCommunity.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const code = String(mainCommunity.communityId)
// Communities are known by a numeric `communityId`, while the simulation finds records by a text
// `code`. The stored community therefore gets its id as code as well.
Object.assign(communityById(code), { code })

export default edits({
  ...realPage(CommunityForm, { changes: /updateResCommunity\.do$/, query: { id: code } }),
  records: communities as (Community & { code?: string })[],
  code,
  parts: { address: text('addrInfo', 'address'), telephone: text('contactPhone', 'hotline') },
  send: ({ saveCommunity }) => saveCommunity(),
})

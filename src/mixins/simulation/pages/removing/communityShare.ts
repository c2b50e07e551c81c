/*
 * Ends a community share that is marked with `unbindFlag`, on the page of its community.
 */
import { communityShares } from '../../../../../backend/records/communities/communityShares'
import SharePage from '@/pages/workspace/manage/community/shareCommunityPage.vue'
import { realPage } from '../../realPage'
import { removes } from '../../removes'

const share = communityShares.find(({ unbindFlag }) => unbindFlag)!

export default removes({
  ...realPage(SharePage, { changes: /relate\/unbind$/, query: { cId: String(share.communityId) } }),
  records: communityShares,
  // Comparing objects is enough: `removes` refills the list with the same ones.
  isIt: (other) => other === share,
  send: ({ unbind }) => unbind(share),
})

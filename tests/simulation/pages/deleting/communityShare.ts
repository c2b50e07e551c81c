/*
 * Simulates ending the sharing of a community with another party.
 */
import { communityShares } from '../../../../backend/records/communities/communityShares'
import SharePage from '@/pages/workspace/manage/community/shareCommunityPage.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

/**
 * Only a share with `unbindFlag` set will do here; its community decides which page is opened.
 */
const share = communityShares.find(({ unbindFlag }) => unbindFlag)!

export default deletes({
  ...realPage(SharePage, { changes: /relate\/unbind$/, query: { cId: String(share.communityId) } }),
  records: communityShares,
  record: share,
  send: ({ unbind }) => unbind(share),
})

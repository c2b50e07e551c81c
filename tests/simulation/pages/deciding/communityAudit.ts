/*
 * Simulates the check of a community that is waiting with `checkStatus` 1, ending in either 2 or
 * 3.
 */
import { communities } from '../../../../backend/records/communities/communities'
import AuditPage from '@/pages/workspace/manage/community/auditCommunity.vue'
import { decides } from '../../decides'
import { type Parts, realPage } from '../../realPage'

const community = communities.find(({ checkStatus }) => checkStatus === 1)!
/**
 * Returns the sender for one result. Result and note go into the page before `save`, which takes
 * no arguments: `decide(3)` sets result 3 and then saves.
 */
const decide = (result: number) => (page: Parts) => {
  page.result.value = result
  page.note.value = '材料齐全'
  return page.save()
}

export default decides({
  ...realPage(AuditPage, { changes: /checkCommuntityForMg/, query: { cId: String(community.communityId), name: community.name } }),
  record: community,
  field: 'checkStatus',
  open: 1,
  decisions: [
    { to: 2, send: decide(2) },
    { to: 3, send: decide(3) },
  ],
})

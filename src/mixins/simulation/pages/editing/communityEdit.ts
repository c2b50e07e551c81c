/*
 * Edits community 3001 as a whole: the form gets the code as `id`, and no single parts are listed.
 */
import { communities } from '../../../../../backend/records/communities/communities'
import CommunityForm from '@/pages/workspace/manage/community/modifyCommunity.vue'
import { edits } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(CommunityForm, { changes: /updateResCommunity\.do$/, query: { id: '3001' } }),
  records: communities as never,
  code: '3001',
  parts: {},
  send: ({ saveCommunity }) => saveCommunity(),
})

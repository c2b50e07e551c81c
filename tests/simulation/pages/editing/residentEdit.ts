/*
 * Simulates editing the first resident of household C300100046. The household's codes open the
 * page, with numeric ids turned into strings as in an address, and the picture goes by two field
 * names.
 */
import { householdByCode } from '../../../../backend/records/communities/households'
import ResidentForm from '@/pages/workspace/manage/owner/modifyOwnerPage.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const { custCode, houseId, communityId, residents } = householdByCode('C300100046')
const { code } = residents[0]

export default edits({
  ...realPage(ResidentForm, {
    changes: /owner\/modify$/,
    query: { custCode, houseId: String(houseId), communityId: String(communityId), ownerCode: code },
  }),
  records: residents,
  code,
  parts: { name: text('name'), picture: text('headImg', 'headImage') },
  send: ({ handleSave }) => handleSave(),
})

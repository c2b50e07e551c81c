/*
 * Saves residents of a house who may also belong to a second one. One text carries both facts: its
 * last digit stands for the houses, the rest is the phone number.
 */
import { householdByCode } from '../../../../backend/records/communities/households'
import ResidentForm from '@/pages/workspace/manage/owner/modifyOwnerPage.vue'
import { creates } from '../../creates'
import { popup } from '../../popups'
import { realPage } from '../../realPage'

const house = householdByCode('C300100061')
const other = householdByCode('C300100005')
/** The typed text. If the last digit is 1, the resident also belongs to another house of the owner. */
let typed = ''

export default creates({
  ...realPage(ResidentForm, {
    changes: /owner\/(add|modify|delete)$/,
    query: { custCode: house.custCode, houseId: String(house.houseId), communityId: String(house.communityId) },
  }),
  choices: /multiple\/house$/,
  records: house.residents,
  // Rebuilds the typed text: phone 139 in both houses gives '1391', in the first house alone
  // '1392'.
  textOf: ({ code, phoneNums }) => `${phoneNums[0]?.phoneNum}${other.residents.some((resident) => resident.code === code) ? 1 : 2}`,
  fill({ form }) {
    form.name = '徐国栋'
    // Reads `typed` when the popup is answered, so the choice follows the latest text.
    popup.answer = async () => (typed.endsWith('1') ? [house.custCode, other.custCode] : [house.custCode])
  },
  type({ form }, text) {
    typed = text
    form.phoneNums = [text.slice(0, -1)]
  },
  send: ({ handleSave }) => handleSave(),
})

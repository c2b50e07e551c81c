/*
 * Deletes the first resident of a household from the house page, which gets the household's codes
 * as props.
 */
import { householdByCode } from '../../../../../backend/records/communities/households'
import HousePage from '@/pages/workspace/manage/owner/parts/house-info-comp.vue'
import { realPage } from '../../realPage'
import { removes } from '../../removes'

const { custCode, houseId, communityId, residents } = householdByCode('C300100046')
const [person] = residents

const part = realPage(HousePage, { changes: /owner\/delete$/, props: { custCode, houseId, communityId } })

export default removes({
  ...part,
  setup() {
    const parts = part.setup()
    // Keeps all parts of the page and offers its `init` as `load`, too.
    return { ...parts, load: parts.init }
  },
  records: residents,
  // Compared by code, so an equal record in another object counts as well.
  isIt: ({ code }) => code === person!.code,
  send: ({ handlePreDeleteOwner }) => handlePreDeleteOwner(person),
})

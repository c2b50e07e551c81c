/*
 * Simulates deleting a resident from a household, on a component that gets the house by props
 * instead of a query.
 */
import { householdByCode } from '../../../../backend/records/communities/households'
import HousePage from '@/pages/workspace/manage/owner/parts/house-info-comp.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const { custCode, houseId, communityId, residents } = householdByCode('C300100046')
const [person] = residents

const part = realPage(HousePage, { changes: /owner\/delete$/, props: { custCode, houseId, communityId } })

export default deletes({
  ...part,
  setup() {
    const parts = part.setup()
    // The component calls its loading function `init`; it is also offered as `load`, the name used
    // by the simulation.
    return { ...parts, load: parts.init }
  },
  records: residents,
  record: person!,
  send: ({ handlePreDeleteOwner }) => handlePreDeleteOwner(person),
})

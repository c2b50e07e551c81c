/*
 * Simulates editing the name and photo of a lift. The form holds one photo in `deviceImage`, the
 * stored place holds a list in `device.deviceImages`, and `photo` bridges the two shapes for
 * reading and changing.
 */
import { type InspectionPlace, inspectionPlaces } from '../../../../backend/records/inspection/places'
import { evalLiftPointEditInfo } from '@/features/inspection/flowKeys'
import LiftForm from '@/pages/workspace/eval/pat/lift/editLiftPage.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const stored = inspectionPlaces.find(({ kind, device }) => kind === 'lift' && device)!
const { code, parentCode } = stored
// Gives the stored lift a first photo, so that there is a value to read and change.
stored.device!.deviceImages = ['http://a/1.png']
const page = realPage(LiftForm, { changes: /elevator\/update$/, query: { type: 'edit', code: parentCode } })

type Fields = Pick<InspectionPlace, 'device'> & { deviceImage: string }
const { change } = text('deviceImage')
/** The photo of the lift, which the server keeps in a list. */
const photo = {
  // A `device` marks a stored place; without one, the fields are those of the form.
  read: ({ device, deviceImage }: Fields) => (device ? device.deviceImages[0] : deviceImage),
  change(fields: Fields, by: 'me' | 'colleague') {
    // The change is made on a temporary object and then written back in the right shape: a stored
    // list is replaced by one with the new photo alone.
    const changed = { deviceImage: photo.read(fields) }
    change(changed, by)
    if (fields.device) fields.device.deviceImages = [changed.deviceImage!]
    else Object.assign(fields, changed)
  },
}

export default edits({
  ...page,
  setup() {
    // Looks the lift up again at each opening, so the form starts from the current record;
    // `stored` serves if the lift is gone.
    const { name: pointName, device } = inspectionPlaces.find((place) => place.code === code) ?? stored
    evalLiftPointEditInfo.put({ ...device!, code, pointName, pointFullName: '', finish: 0, total: 0 })
    return page.setup()
  },
  records: inspectionPlaces as (InspectionPlace & Fields)[],
  code,
  parts: { name: text('name'), photo },
  send: ({ submit }) => submit(),
})

/*
 * Simulates editing one inspection result on a page that takes its data from shared stores as well
 * as from its query. `setup` therefore fills the stores before it starts the page, and hands out
 * the form's entry for the parts to work on. The parts for place and photos accept two shapes of
 * data, one for the form and one for the record.
 */
import { inspectionResults, recordOf } from '../../../../backend/records/inspection/results'
import { evalGovCurrentPatInfo, evalGovProjectInfo } from '@/features/inspection/flowKeys'
import { hasLocalStore } from '@/features/inspection/localStore'
import ResultPage from '@/pages/workspace/eval/pat/gov/govPatPage.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

// The simulation has no local store: all results are sent to the server.
await hasLocalStore()

const stored = inspectionResults.find(({ assignCode }) => assignCode === 'KH3001')!
const { code, assignDataCode } = stored
const page = realPage(ResultPage, { changes: /layer\/enter$/, query: { type: 'edit', id: '3001', assignDataCode } })

/** Part for one photo, which is identified by its address: the server keeps nothing else of a photo. */
const photo = (url: string) => ({
  read: ({ images, photos = images }: WithPhotos) => photos.some((other) => other.url === url),
  change(fields: WithPhotos) {
    const list = fields.photos ? 'photos' : 'images'
    const others = fields[list]!.filter((other) => other.url !== url)
    // A shorter list means that the photo was there and is now removed; otherwise it is added, so
    // a second change undoes the first.
    fields[list] = others.length < fields[list]!.length ? others : [...others, { url, size: 1 }]
  },
})
/** The place of the result. A result without a place belongs to its check item. */
const point = {
  read: ({ point, pointCode = point?.code }: Placed) => pointCode || assignDataCode,
  change(fields: Placed, by: 'me' | 'colleague') {
    const [one, other] = by === 'me' ? ['A', 'B'] : ['X', 'Y']
    // Each side alternates between two places of its own: from A my change leads to B, from
    // anywhere else to A. A colleague has X and Y, so the two never choose the same place.
    const code = point.read(fields) === one ? other! : one!
    Object.assign(fields, fields.point ? { point: { code, fullName: code } } : { pointCode: code })
  },
}
interface Placed {
  point?: { code: string | null }
  pointCode?: string | null
}

type Photos = { url: string; size?: number }[]
interface WithPhotos {
  images: Photos
  photos?: Photos
}

export default edits({
  ...page,
  setup() {
    // Looks the result up again, so that a reopened page starts from what is stored now.
    const result = inspectionResults.find((known) => known.code === code) ?? stored
    evalGovProjectInfo.put({ assignCode: 'KH3001', communityId: 3001, btnType: 1 } as never)
    evalGovCurrentPatInfo.put({ handles: [{ ...recordOf(result), handleCode: code }] } as never)
    const { form } = page.setup()
    return { form: form.entry, submit: form.submit }
  },
  records: inspectionResults,
  code,
  parts: {
    ...lines('content'),
    'the place': point,
    'where exactly': text('suffix'),
    'a photo': photo('https://a/1.png'),
    'another photo': photo('https://a/2.png'),
  },
  outlives: true,
  send: ({ submit }) => submit(),
})

/*
 * Simulates a user who applies for two services of one product, and checks the page's word against
 * the server. `begin` restores the stored applications and makes this page the server of the
 * world; each `setup` then notes what already stands, and `tap` compares that plus the ticked
 * services with what the server holds afterwards.
 */
import { get } from '../../../../backend/testing/calls'
import { applications } from '../../../../backend/records/market/applications'
import type { ServiceChannelItem } from '@/common/api/orderChannels'
import ApplyPage from '@/pages/workspace/good/detail/apply.vue'
import { type Play, saysDone } from '../../histories'
import { fault, world } from '../../line'
import { user } from '../../questions'
import { realPage } from '../../realPage'

const goodsCode = 'G10011'
const { channels } = await get('/order/good/service/channel/detail', { goodsCode })
const [one, other] = (channels as ServiceChannelItem[]).filter(({ serviceStatus }) => serviceStatus === 1).map(({ type }) => type)
const { setup, ...page } = realPage(ApplyPage, {
  changes: /order\/(apply|cancel)$/,
  query: { code: goodsCode, defaultSelect: String(one) },
})
const before = [...applications]

/** Simulates an application for several services at once. An application can only be taken back as a whole. */
export default function begin(): Play {
  // The array is refilled in place because the backend records module shares this very array; a
  // new array would not reach it.
  applications.splice(0, applications.length, ...before)
  world.server = page
  const standing = () =>
    applications.filter((apply) => !before.includes(apply) && apply.applyStatus === 1).flatMap((apply) => apply.channels)
  let known: number[] = []
  let agreed = 0
  let isOver = false
  return {
    query: page.query,
    setup() {
      known = standing()
      agreed = user.sentAgain
      isOver = false
      return setup()
    },
    offers: ({ chosen }) => !isOver && chosen.value.length > 0,
    user: { 'ticks the other': ({ toggle }) => toggle(other), 'ticks the first': ({ toggle }) => toggle(one) },
    async tap({ chosen, handleSubmit }) {
      // The set drops a service that is both known and ticked: known 3 with ticks 5 and 3 gives
      // "3,5". Both sides use the same default sort, so the joined texts can be compared.
      const wanted = [...new Set([...known, ...chosen.value])].sort().join()
      isOver = await saysDone(handleSubmit)
      const there = standing().sort().join()
      // The check is skipped if `user.sentAgain` has changed since the page was opened.
      if (isOver && user.sentAgain === agreed && there !== wanted) fault(`told as done: ${wanted}; the server has ${there}`)
      return isOver
    },
    // The page offers nothing to tap if the user has already applied for the first service.
    end: (_, isDone) => (isDone ?? standing().includes(one!)) || fault('no tap applies any more'),
  }
}

/*
 * Reads and saves two kinds of extra settings of an order. Rules for visits at the door are stored
 * under the project's code, automatic dispatches under the order's own code. Saving replaces the
 * earlier row, so there is one for each key.
 */
import type { OfflineAdvancedConfig, SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'
import { remove } from '../../collection'
import { doorRules } from '../../records/electors/doorRules'
import { orderByCode } from '../../records/market/orders'
import { autoDispatches } from '../../records/orders/autoDispatches'
import { service, type Call } from '../../service'

type Saved<Settings> = Call<Settings & { goodsCode: string }>

export default service({
  'GET /order/content/config/advanced/offline/get': ({ query }) => {
    const { superCode } = orderByCode(query.goodsCode)
    // Without a row the empty object leaves activityCode undefined, and the answer is null instead
    // of an empty set of rules.
    const { activityCode, ...rules } = doorRules.find((row) => row.activityCode === superCode) ?? {}
    return activityCode ? rules : null
  },

  'POST /order/content/config/advanced/offline/set': ({ body }: Saved<OfflineAdvancedConfig>) => {
    const { goodsCode, ...rules } = body
    const { superCode: activityCode } = orderByCode(goodsCode)
    remove(doorRules, (row) => row.activityCode === activityCode)
    doorRules.push({ ...rules, activityCode })
  },

  'GET /order/content/config/advanced/voicecheck/get': ({ query }) =>
    autoDispatches.find(({ goodsCode }) => goodsCode === query.goodsCode) ?? null,

  'POST /order/content/config/advanced/voicecheck/set': ({ body }: Saved<SuperviseAutoDispatchConfig>) => {
    // Looking up the order first keeps settings from being stored for an unknown code.
    const { code } = orderByCode(body.goodsCode)
    remove(autoDispatches, ({ goodsCode }) => goodsCode === code)
    autoDispatches.push(body)
  },
})

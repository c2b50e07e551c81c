import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'

/** Rules for assigning the recordings of new calls. Orders without an entry have no rule yet. */
export const autoDispatches = collection<SuperviseAutoDispatchConfig & { goodsCode: string }>(() => [
  { goodsCode: 'GO2001', autoDispatchSwitch: true, autoDispatchMode: 1, autoDispatchUsers: ['OP1301'] },
])

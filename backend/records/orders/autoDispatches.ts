import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'

/** Who gets the recordings of new calls. Orders that aren't among them have no rule yet. */
export const autoDispatches = collection<SuperviseAutoDispatchConfig & { goodsCode: string }>(() => [
  { goodsCode: 'GO2001', autoDispatchSwitch: true, autoDispatchMode: 1, autoDispatchUsers: ['OP1301'] },
])

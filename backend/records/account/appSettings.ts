import type { AppSettings } from '@/common/api/setting'
import { collection } from '../../collection'

/** Personal settings of users. Users without an entry have set nothing. */
export const appSettings = collection<AppSettings & { opId: number }>(() => [{ opId: 1001, autoOrderChannels: [1, 3] }])

import type { AppSettings } from '@/common/api/setting'
import { collection } from '../../collection'

/** What users have set for themselves; who is missing has set nothing. */
export const appSettings = collection<AppSettings & { opId: number }>(() => [{ opId: 1001, autoOrderChannels: [1, 3] }])

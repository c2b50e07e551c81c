import type { TopicOnlineConfig } from '@/common/api/pollSettings'
import { handOver } from '@/runtime'

/**
 * The topics whose buttons are worded on a page of their own. Once that page has been opened they count there and among
 * the settings, until these are opened anew.
 */
export const topicButtons = handOver<TopicOnlineConfig[]>('buttonTextSettingInfo')

import type { TopicOnlineConfig } from '@/common/api/pollSettings'
import { handOver } from '@/runtime'

/** The topics whose buttons are worded on a page of their own, there and back again. */
export const topicButtons = handOver<TopicOnlineConfig[]>('buttonTextSettingInfo')

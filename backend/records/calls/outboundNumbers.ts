/*
 * Holds two lists that are joined by channel: the `value` of a channel equals the `provider` of
 * its group of numbers. Names are repeated in both lists, so a renamed channel needs both edits.
 */
import type { CallChannelProvider } from '@/common/api/channelSettings'
import type { OutboundNumberGroup } from '@/common/api/cs'
import { collection } from '../../collection'

/**
 * Values 1 to 3 each have a group below. Channel 3 has null there instead of an array, so check
 * `phoneNums` before looping over it.
 */
export const callChannels = collection<CallChannelProvider>(() => [
  { name: 'Pim呼叫', value: 1 },
  { name: '通呼叫', value: 2 },
  { name: '云话务', value: 3 },
])

/** The numbers that owners see when they are called, by channel. */
export const outboundNumbers = collection<OutboundNumberGroup>(() => [
  {
    provider: 1,
    providerMsg: 'Pim呼叫',
    phoneNums: [
      { phoneNum: '057128801001', cityName: '杭州' },
      { phoneNum: '057128801002', cityName: '杭州', authInfo: '和润物业专用' },
      { phoneNum: '057427701003', cityName: '宁波' },
    ],
  },
  {
    provider: 2,
    providerMsg: '通呼叫',
    phoneNums: [
      { phoneNum: '057188003031', cityName: '杭州', authInfo: '已认证' },
      { phoneNum: '057188003032', cityName: '杭州' },
    ],
  },
  { provider: 3, providerMsg: '云话务', phoneNums: null },
])

/*
 * Compares the group titles with their channel counts. An unexpected group fails too, such as an
 * empty 已驳回 when all channels have passed, because `toEqual` checks the whole set of titles.
 */
import { expect, test } from 'vitest'
import type { AppliedChannel } from '@/common/api/order'
import { channelGroups } from './applyStates'

const channel = (serviceStatus: number) => ({ serviceStatus }) as AppliedChannel

test.each([
  ['under review', 1, [1, 1], { 服务内容: 2 }],
  ['without channels', 2, [], { 服务内容: 0 }],
  ['rejected', 4, [4], { 服务内容: 1 }],
  ['passed', 3, [3, 3], { 已通过: 2 }],
  ['passed in part', 3, [4, 3, 4], { 已通过: 1, 已驳回: 2 }],
])('an application %s groups its channels', (_state, applyStatus, channels, groups) => {
  const found = channelGroups(applyStatus, channels.map(channel))
  expect(Object.fromEntries(found.map(({ title, channels: own }) => [title, own.length]))).toEqual(groups)
})

import type { ChannelLeader } from '@/common/api/channelSettings'
import { users } from './users'

/** Who works for the organisation. A person's second login isn't a second person. */
export const staff = (): Required<ChannelLeader>[] =>
  users.filter(({ opMode, devices }) => opMode && !devices).map(({ opCode, name, phone }) => ({ code: opCode, name, phone }))

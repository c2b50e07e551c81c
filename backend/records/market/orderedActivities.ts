import { day } from '../../time'
import { addressesIn } from '../communities/addresses'
import { mainCommunity } from '../communities/communities'
import { orders } from './orders'

/** Returns the votes or surveys for which the generated orders look for people. They get the `titles` in turn. */
export const orderedActivities = (kind: number, titles: string[]) =>
  orders
    .filter(({ goodsType, superCode }) => goodsType === kind && superCode.startsWith('P'))
    .map(({ superCode: code, communityId }, index) => ({
      code,
      communityId,
      title: titles[index % titles.length],
      startDate: day(-26),
      endDate: day(45, '20:00'),
      // In the main community, 11幢, the shops and the parking spaces take part in no running activity: their owners can be changed
      // without a question.
      addrIds: communityId === mainCommunity.communityId ? addressesIn('南苑组团', '北苑组团') : [communityId],
    }))

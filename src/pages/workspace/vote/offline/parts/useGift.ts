import { finishPrize, type PrizeOfHouse, queryPrize, type VoterHouse } from '@/common/api/pollElectors'
import { sayFailure } from '@/common/utils/requestFailures'
import { notSent } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { toast } from '@/runtime'

/** Result of checking the right to a gift, or of handing it out. `refusal`: reason why the household doesn't get the gift. */
interface Handing {
  refusal?: string
}

async function checkRight(household: PrizeOfHouse): Promise<Handing> {
  const { data: right } = await queryPrize(household)
  return right?.isReceive ? {} : { refusal: right?.reason || '无法领取' }
}

/**
 * Reports that the app couldn't check whether the household may have the gift. No gift was handed out, even if the response got lost.
 */
function failBefore(failure: unknown): never {
  sayFailure(failure)
  throw notSent
}

/** Hands out a meeting's gift to a household that has voted. */
export function useGift(subjectCode: string) {
  const { change } = useChange()

  const giveGift = ({ electorCode, joinCode, houseName }: VoterHouse) =>
    change<PrizeOfHouse, Handing>({
      send: { subjectCode, electorCode, joinCode },
      ask: { title: '领取确认', about: [houseName], content: '确定为该户领取礼品吗？' },
      busy: '',
      async call(household) {
        const right = await checkRight(household).catch(failBefore)
        if (right.refusal) return right
        const { data: gift } = await finishPrize(household)
        return gift?.isFinish ? {} : { refusal: gift?.message || '领取失败' }
      },
      // After a lost response, asks whether the household still has its right to the gift. If the right is gone, the gift was handed
      // out.
      findOutcome: async (household) => (await queryPrize(household)).data?.isReceive === false && {},
      recordKey: electorCode,
      changed: ({ refusal }) => void (refusal ? toast(refusal) : toast('领取成功', { icon: 'success' })),
    })

  return { giveGift }
}

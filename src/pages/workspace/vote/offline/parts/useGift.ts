import { finishPrize, type PrizeOfHouse, queryPrize, type VoterHouse } from '@/common/api/pollElectors'
import { sayFailure } from '@/common/utils/requestFailures'
import { notSent } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { toast } from '@/runtime'

/** Without a refusal it was handed out. */
interface Handing {
  refusal?: string
}

async function checkRight(household: PrizeOfHouse): Promise<Handing> {
  const { data: right } = await queryPrize(household)
  return right?.isReceive ? {} : { refusal: right?.reason || '无法领取' }
}

/** Before anything was handed out, a lost answer leaves no doubt. */
function failBefore(failure: unknown): never {
  sayFailure(failure)
  throw notSent
}

/** Hands the gift of a meeting to a household that has voted. */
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
      // The household had a right to it: that is gone once it was handed out.
      findOutcome: async (household) => (await queryPrize(household)).data?.isReceive === false && {},
      recordKey: electorCode,
      changed: ({ refusal }) => void (refusal ? toast(refusal) : toast('领取成功', { icon: 'success' })),
    })

  return { giveGift }
}

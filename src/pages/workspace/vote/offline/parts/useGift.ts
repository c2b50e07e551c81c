import { finishPrize, queryPrize, type VoterHouse } from '@/common/api/pollElectors'
import { useChange } from '@/mixins/useChange'
import { toast } from '@/runtime'

/** Hands the gift of a meeting to a household that has voted. */
export function useGift(subjectCode: string) {
  const { change } = useChange()

  const giveGift = ({ electorCode, joinCode }: VoterHouse) =>
    change({
      send: { subjectCode, electorCode, joinCode },
      ask: { title: '领取确认', content: '确定为该户领取礼品吗？' },
      busy: '',
      async call(household) {
        const { data: right } = await queryPrize(household)
        if (!right?.isReceive) return right?.reason || '无法领取'
        const { data: gift } = await finishPrize(household)
        return gift?.isFinish ? '' : gift?.message || '领取失败'
      },
      changed: (refusal) => void (refusal ? toast(refusal) : toast('领取成功', { icon: 'success' })),
    })

  return { giveGift }
}

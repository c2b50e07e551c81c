/*
 * Tells whether a household may get a gift and records the handing over. Both handlers ask
 * prizeRefusal, where a text means refusal.
 */
import type { PrizeOfHouse } from '@/common/api/pollElectors'
import { electorByCode } from '../../records/electors/electors'
import { prizeRefusal, prizes } from '../../records/electors/prizes'
import { service, type Call } from '../../service'
import { date } from '../../time'

export default service({
  'GET /poll/vote/prize/query': ({ query }) => {
    const reason = prizeRefusal(electorByCode(query.electorCode), query.joinCode ?? '')
    return { isReceive: !reason, reason }
  },

  'POST /poll/vote/prize/finish': ({ body }: Call<PrizeOfHouse>) => {
    const elector = electorByCode(body.electorCode)
    // Checked again here, as an earlier query may be outdated: a second finish for the same
    // household is refused and adds no prize.
    const message = prizeRefusal(elector, body.joinCode)
    if (!message) prizes.push({ electorCode: elector.code, date: date(0) })
    return { isFinish: !message, message }
  },
})

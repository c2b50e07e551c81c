import { type AppointmentResult, listAppointments, submitAppointResult, type VisitAppointment } from '@/common/api/advice'
import { $authFunc } from '@/common/apps/rights'
import { alike } from '@/common/utils/copy'
import { decisionOn } from '@/mixins/saving/decisionOn'
import { cannotTell } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { agrees } from '@/mixins/saving/useLookUp'
import { openPopup } from '@/runtime'
import { moves } from './moves'

const [waiting, hungUp, done, closed] = [1, 2, 3, 4]

type Visits = VisitAppointment[] | null | undefined

/** Searches the return visits of all activities for the visited person's name. Returns the first page of hits with this status. */
async function visitsIn(status: number, { appointName }: VisitAppointment): Promise<Visits> {
  const { data: page } = await listAppointments({ search: appointName ?? '', status, targetType: 2, pageNo: 1, pageSize: 20 })
  return ([] as VisitAppointment[]).concat(...(page?.data ?? []).map(({ recordList }) => recordList))
}

interface Settings {
  right?: [code: string, funcCode: string]
  /**
   * Loads a list that contains the present status of the visit. If this function is left out, the visits of all activities are
   * searched, but not every user may see these.
   */
  listVisits?: () => Promise<Visits>
}

/** Returns a function that moves a return visit to another status, with a remark. Afterwards the page loads its visits again. */
export function useAppointmentHandling(reload: () => Promise<unknown>, { right, listVisits }: Settings = {}) {
  const { change, wasJustMade } = useChange()

  async function visitNow(visit: VisitAppointment): Promise<VisitAppointment> {
    const lists = listVisits ? [listVisits] : [waiting, hungUp, done, closed].map((state) => () => visitsIn(state, visit))
    for (const list of lists) {
      const found = (await list())?.find(({ code }) => alike(code, visit.code))
      if (found) return found
    }
    throw cannotTell
  }

  return async (visit: VisitAppointment, status: number): Promise<void> => {
    if (right && !$authFunc(...right)) return
    const { code, resultMsg } = visit
    const recordKey = `${code} ${status}`
    if (wasJustMade(recordKey)) return
    let isOver = false
    const decided = decisionOn({
      seen: () => waiting,
      async now() {
        const state = Number((await visitNow(visit)).status)
        return state === hungUp && status !== hungUp ? waiting : state
      },
      isAsWanted: (now, sent: AppointmentResult) => now === sent.status,
      show: () => (isOver = true),
    })
    const submit = async (remark: string) =>
      (await change({
        recordKey,
        send: { code, status, resultMsg: remark },
        ...decided,
        findOutcome: async (sent) => agrees(await visitNow(visit), sent),
        call: submitAppointResult,
        done: '操作成功',
        // Doesn't return whether the reload has failed, because a failed reload would keep the page locked. The user can go on: each
        // change looks at the present state of its visit first.
        reload: async () => void (await reload()),
        reloadIn: 1500,
      })) || isOver
    await openPopup(() => import('./handle-appointment.vue'), { visit, move: moves[status], remark: resultMsg ?? '', submit }, undefined)
  }
}

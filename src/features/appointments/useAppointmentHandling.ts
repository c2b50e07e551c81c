import { type AppointmentResult, listAppointments, submitAppointResult, type VisitAppointment } from '@/common/api/advice'
import { $authFunc } from '@/common/apps/rights'
import { decisionOn } from '@/mixins/saving/decisionOn'
import { cannotTell } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { agrees } from '@/mixins/saving/useLookUp'
import { openPopup } from '@/runtime'
import { moves } from './moves'

const [waiting, hungUp] = [1, 2]

async function findAmong(status: number, code: string): Promise<VisitAppointment | undefined> {
  const { data: page } = await listAppointments({ search: '', status, targetType: 2, pageNo: 1, pageSize: 999 })
  const found = ([] as VisitAppointment[]).concat(...page.data.map(({ recordList }) => recordList)).find((visit) => visit.code === code)
  if (!found && page.totalPage > 1) throw cannotTell
  return found
}

/** Gives what moves a return visit on to another status, with a remark; then the page loads its visits again. */
export function useAppointmentHandling(reload: () => Promise<unknown>, right?: [code: string, funcCode: string]) {
  const { change } = useChange()

  return async ({ code, resultMsg }: VisitAppointment, status: number): Promise<void> => {
    if (right && !$authFunc(...right)) return
    let isOver = false
    const isOpen = async () => Boolean((await findAmong(waiting, code)) ?? (status !== hungUp && (await findAmong(hungUp, code))))
    const decided = decisionOn({
      seen: () => waiting,
      now: async () => ((await isOpen()) ? waiting : (await findAmong(status, code)) && status),
      isAsWanted: (now, sent: AppointmentResult) => now === sent.status,
      show: () => (isOver = true),
    })
    const submit = async (remark: string) =>
      (await change({
        about: `${code} ${status}`,
        send: { code, status, resultMsg: remark },
        ...decided,
        async creates(sent) {
          const visit = await findAmong(status, code)
          return visit !== undefined && agrees(visit, sent)
        },
        call: submitAppointResult,
        done: '操作成功',
        // Also without an answer the other visits can be handled: the server refuses what is over.
        reload: async () => void (await reload()),
        reloadIn: 1500,
      })) || isOver
    await openPopup(() => import('./handle-appointment.vue'), { move: moves[status], remark: resultMsg ?? '', submit }, undefined)
  }
}

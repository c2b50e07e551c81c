import { type AppointmentResult, listAppointments, submitAppointResult, type VisitAppointment } from '@/common/api/advice'
import { $authFunc } from '@/common/apps/rights'
import { decisionOn } from '@/mixins/decisionOn'
import { cannotTell } from '@/mixins/sendOnce'
import { useChange } from '@/mixins/useChange'
import { openPopup } from '@/runtime'

const [waiting, hungUp] = [1, 2]

async function isAmong(status: number, code: string): Promise<boolean> {
  const { data: page } = await listAppointments({ search: '', status, targetType: 2, pageNo: 1, pageSize: 999 })
  const isThere = page.data.some(({ recordList }) => recordList.some((visit) => visit.code === code))
  if (!isThere && page.totalPage > 1) throw cannotTell
  return isThere
}

/** Gives what moves a return visit on to another status, with a remark; then the page loads its visits again. */
export function useAppointmentHandling(reload: () => Promise<unknown>, right?: [code: string, funcCode: string]) {
  const { change, lock } = useChange()

  return async ({ code, resultMsg }: VisitAppointment, status: number): Promise<void> => {
    if (right && !$authFunc(...right)) return
    if (lock.isStale) await lock.catchUp()
    let isOver = false
    const isOpen = async () => (await isAmong(waiting, code)) || (status !== hungUp && (await isAmong(hungUp, code)))
    const decided = decisionOn({
      seen: () => waiting,
      now: async () => ((await isOpen()) ? waiting : (await isAmong(status, code)) && status),
      isAsWanted: (now, sent: AppointmentResult) => now === sent.status,
      show: () => (isOver = true),
    })
    const submit = async (remark: string) =>
      (await change({
        about: `${code} ${status}`,
        send: { code, status, resultMsg: remark },
        ...decided,
        call: submitAppointResult,
        done: '操作成功',
        // Also without an answer the other visits can be handled: the server refuses what is over.
        reload: async () => void (await reload()),
        reloadIn: 1500,
      })) || isOver
    await openPopup(() => import('./handle-appointment.vue'), { remark: resultMsg ?? '', submit }, undefined)
  }
}

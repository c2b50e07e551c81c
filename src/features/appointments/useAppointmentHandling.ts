import { submitAppointResult, type VisitAppointment } from '@/common/api/advice'
import { $authFunc } from '@/common/apps/rights'
import { useChange } from '@/mixins/useChange'
import { openPopup } from '@/runtime'

/** Gives what moves a return visit on to another status, with a remark; then the page loads its visits again. */
export function useAppointmentHandling(reload: () => Promise<unknown>, right?: [code: string, funcCode: string]) {
  const { change } = useChange()

  return async ({ code, resultMsg }: VisitAppointment, status: number): Promise<void> => {
    if (right && !$authFunc(...right)) return
    const submit = (remark: string) => change({
      call: () => submitAppointResult({ code, status, resultMsg: remark }),
      done: '操作成功',
      // Also without an answer the other visits can be handled: the server refuses what is over.
      reload: async () => void (await reload()),
      reloadIn: 1500,
    })
    await openPopup(() => import('./handle-appointment.vue'), { remark: resultMsg ?? '', submit }, undefined)
  }
}

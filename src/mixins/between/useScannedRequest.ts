import { ref } from 'vue'
import type { ReplyEnvelope } from '@/common/utils/request'
import { systemInfo } from '@/device/system'
import { toast, useLeaveAfter } from '@/runtime'
import { type Change, useChange } from '../saving/useChange'

/** State of a scanned code, in the responses to the scan and to the user's consent. -1: the code has expired. */
interface ScannedAnswer {
  status: number
}

interface Calls<Announced, Decision> {
  announce: (scan: { clientUid: string; key: string }) => Promise<ReplyEnvelope<Announced>>
  allow: (decision: { clientUid: string; tempToken?: string } & Decision) => Promise<ReplyEnvelope<ScannedAnswer>>
  refuse: (key: string, tempToken?: string) => Promise<unknown>
}

type Course = Pick<Change<unknown, unknown>, 'ask' | 'failed'> & {
  /** Called when the server has accepted the user's consent. */
  allowed: () => void
}

/**
 * Handles a code that this phone has scanned from another client, for instance to log in there. The server is told of the scan first.
 * Then the user allows what the client asks for, or refuses it.
 */
export function useScannedRequest<Announced extends ScannedAnswer & { tempToken: string }, Decision extends object = object>(
  calls: Calls<Announced, Decision>,
) {
  const clientUid = systemInfo().deviceId
  const { change, lock } = useChange()
  const leaveAfter = useLeaveAfter()

  const invalidQrcode = ref(false)
  let qrcodeKey = ''
  let tempToken: string | undefined
  let announced: Promise<unknown> | undefined
  let cancelled = false

  function isExpired(status?: number): boolean {
    if (status !== -1) return false
    invalidQrcode.value = true
    void toast('二维码已失效')
    return true
  }

  async function announce(key: string): Promise<Announced | undefined> {
    const { data } = await calls.announce({ clientUid, key })
    if (isExpired(data.status)) return undefined
    tempToken = data.tempToken
    return data
  }

  /** Tells the server that this phone has scanned the code. Returns undefined if the code has expired. */
  function preConfirm(key: string): Promise<Announced | undefined> {
    qrcodeKey = key
    tempToken = undefined
    invalidQrcode.value = false
    const answer = announce(key)
    announced = answer.catch(() => undefined)
    return answer
  }

  const confirm = (decision: Decision, { allowed, ...course }: Course) =>
    change({
      ...course,
      async call() {
        await announced
        return invalidQrcode.value ? undefined : calls.allow({ clientUid, tempToken, ...decision })
      },
      changed(answer) {
        if (!answer || isExpired(answer.data?.status)) return
        lock.finish()
        allowed()
      },
    })

  function cancelConfirm() {
    if (cancelled) return
    cancelled = true
    calls.refuse(qrcodeKey, tempToken).catch(() => undefined)
    leaveAfter(0)
  }

  return { invalidQrcode, preConfirm, confirm, cancelConfirm, leaveAfter, lock }
}

import { onScopeDispose, type Ref, ref, watch } from 'vue'
import { fetchQrLoginKey, fetchQrLoginStatus, type QrLoginStatus } from '@/common/api/account'
import { cancelQrLogin, clientChannel } from '@/common/utils/auth'
import { avatarAddress } from '@/common/utils/pictureAddress'
import { systemInfo } from '@/device/system'
import { useLatest } from '@/runtime'
import { enterApp } from '../enterApp'
import { getSafeLoginError, recordLoginTrace } from '../loginTraces'

const POLL_MS = 1000

/** States of the key that this terminal shows. */
export const qrcodeStates = { invalid: -1, waiting: 1, scanned: 2, confirmed: 3 }

/**
 * Login of a terminal by QR code: the terminal shows a key, and a phone that is logged in scans the code and confirms the login. Runs
 * while `qrcodeDisplay` is true.
 */
export function useQrcodeLogin(qrcodeDisplay: Ref<boolean>) {
  const qrcodeKey = ref<string | null>(null)
  const qrcodeStatus = ref(qrcodeStates.waiting)
  const qrcodePhone = ref('')
  const qrcodeAvatar = ref(avatarAddress())
  /** The request for a key failed; the user can request another key. */
  const qrcodeFailed = ref(false)

  const terminal = { source: clientChannel(), uid: systemInfo().deviceId }
  // Responses count only for the key that is shown now.
  const beginKey = useLatest()
  let qrcodeCallbackInterval: ReturnType<typeof setInterval> | undefined

  function clearTask(): void {
    beginKey()
    clearInterval(qrcodeCallbackInterval)
  }
  onScopeDispose(clearTask)

  watch(
    qrcodeDisplay,
    (open) => {
      if (!open) return clearTask()
      recordLoginTrace('qrcode:show')
      qrcodeStatus.value = qrcodeStates.waiting
      void getQrcode()
    },
    { immediate: true, flush: 'sync' },
  )

  async function getQrcode(): Promise<void> {
    clearTask()
    const isLatest = beginKey()
    qrcodeKey.value = null
    qrcodeFailed.value = false
    recordLoginTrace('qrcode:request-start')
    try {
      const { data } = await fetchQrLoginKey(terminal)
      if (!isLatest()) return
      if (!data?.key) throw new Error('The reply holds no key')
      recordLoginTrace('qrcode:request-success')
      qrcodeKey.value = data.key
      qrcodeCallbackInterval = setInterval(() => void getQrcodeStatus(data.key, isLatest), POLL_MS)
    } catch (error) {
      if (!isLatest()) return
      recordLoginTrace('qrcode:request-fail', getSafeLoginError(error))
      qrcodeFailed.value = true
    }
  }

  async function getQrcodeStatus(key: string, isLatest: () => boolean): Promise<void> {
    try {
      const { data } = await fetchQrLoginStatus({ ...terminal, key })
      if (isLatest()) takeStatus(data)
    } catch (error) {
      if (isLatest()) recordLoginTrace('qrcode:status-fail', getSafeLoginError(error))
    }
  }

  function takeStatus({ status, phone, avatar, token }: QrLoginStatus): void {
    qrcodeStatus.value = status
    recordLoginTrace('qrcode:status', { status })
    if (status === qrcodeStates.invalid) void getQrcode()
    if (status === qrcodeStates.scanned) {
      qrcodePhone.value = phone
      qrcodeAvatar.value = avatarAddress(avatar)
    }
    if (status === qrcodeStates.confirmed) {
      qrcodeDisplay.value = false
      recordLoginTrace('qrcode:login-after')
      enterApp(token)
    }
  }

  /** Cancels the login, here and on the server. Nothing waits for the response. */
  function cancelConfirm(): void {
    if (qrcodeKey.value) cancelQrLogin(qrcodeKey.value).catch(() => undefined)
    qrcodeDisplay.value = false
  }

  return { qrcodeKey, qrcodeStatus, qrcodePhone, qrcodeAvatar, qrcodeFailed, getQrcode, cancelConfirm }
}

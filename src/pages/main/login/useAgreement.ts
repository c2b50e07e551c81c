import { ref } from 'vue'
import { ask } from '@/runtime'
import { type LoginFlow, recordLoginTrace } from './loginTraces'

/** Requires the user to accept the terms before any login. Each new login page asks again. */
export function useAgreement() {
  const isAgreeProtocol = ref(false)
  let asking = false

  /** Returns whether the user accepts the terms: the box is ticked, or the user agrees in a dialog now. */
  async function ensureAgreeProtocol(flow: LoginFlow): Promise<boolean> {
    if (isAgreeProtocol.value) {
      recordLoginTrace(`${flow}:protocol-ready`)
      return true
    }
    if (asking) return false
    asking = true
    recordLoginTrace(`${flow}:protocol-modal`)
    const answer = await ask({
      title: '用户协议与隐私政策',
      content: '请阅读并同意Corvane《用户服务协议》和《隐私协议》，同意后将继续登录。',
      confirmText: '同意并继续',
    })
    asking = false
    if (answer === 'confirm') isAgreeProtocol.value = true
    recordLoginTrace(`${flow}:protocol-${answer === 'closed' ? 'cancel' : answer === 'failed' ? 'fail' : answer}`)
    return answer === 'confirm'
  }

  return { isAgreeProtocol, ensureAgreeProtocol }
}

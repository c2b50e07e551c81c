import { computed, reactive, ref, shallowRef } from 'vue'
import { getVoteCode } from '@/common/api/questionnaires'
import { useCodeScan } from '@/features/canvass/useCodeScan'
import { withBusy } from '@/runtime'

export const [typed, generated] = [0, 1]
export const codeModes = [
  { value: typed, text: '手动输入' },
  { value: generated, text: '自动生成' },
]

/** Code under which a questionnaire is filled in. The user types or scans the code, or the server generates one. */
export function useVoteCode(projectKey: string, firstMode = typed) {
  const mode = ref(typed)
  const typedCode = ref('')
  const generatedCode = ref('')
  const voteCode = computed(() => (mode.value === typed ? typedCode.value : generatedCode.value))
  const underWay = shallowRef<Promise<void>>()
  const generating = computed(() => Boolean(underWay.value))

  const generate = () =>
    (underWay.value ??= getVoteCode(projectKey)
      .then(({ data }) => void (generatedCode.value = data ?? ''))
      .catch(() => undefined)
      .finally(() => (underWay.value = undefined)))

  function chooseMode(chosen: number) {
    mode.value = chosen
    if (chosen === typed) typedCode.value = ''
    else void generate()
  }

  /** Returns the code to send. If the server's code is missing, it is requested again. */
  async function codeToSend(): Promise<string> {
    if (mode.value === generated && !generatedCode.value) await withBusy('', generate)
    return voteCode.value.trim().toUpperCase()
  }

  const type = (code: string) => void (typedCode.value = code)
  const scan = useCodeScan((code) => mode.value === typed && type(code))

  chooseMode(firstMode)
  return reactive({ mode, voteCode, generating, type, scan, chooseMode, codeToSend })
}

export type VoteCode = ReturnType<typeof useVoteCode>

/** Returns the reason why a code can't be sent, or undefined. */
export function faultOf(voteCode: string): string | undefined {
  if (!voteCode) return '投票码不能为空'
  return /^W[AB]/.test(voteCode) ? undefined : '请输入正确的投票码'
}

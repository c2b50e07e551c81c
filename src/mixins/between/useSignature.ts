import { ref, shallowReadonly } from 'vue'
import { parseJson } from '@/common/utils/parseJson'
import { handBack } from '@/runtime'

/** Signature that the signing page hands back: an object with the `url` of the picture, as JSON text. */
const signature = handBack<string>('signaureUrlInfo')

/** Hands the signature back to the page that asked for it. */
export const handBackSignature = (url: string) => signature.put(JSON.stringify({ url }))

/** Collects a signature on a separate page, which `openPad` opens. `url` is empty until the user has signed. */
export function useSignature(openPad: () => unknown) {
  const url = ref('')
  signature.onAnswer((text) => {
    const answer = parseJson(text) as { url?: string } | undefined
    if (answer?.url) url.value = answer.url
  })

  function sign() {
    signature.ask()
    return openPad()
  }

  return { url: shallowReadonly(url), sign }
}

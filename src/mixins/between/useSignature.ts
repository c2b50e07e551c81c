import { ref, shallowReadonly } from 'vue'
import { parseJson } from '@/common/utils/parseJson'
import { handBack } from '@/runtime'

/** A record with the picture's `url`, as JSON text. */
const signature = handBack<string>('signaureUrlInfo')

/** For the page that took the signature. */
export const handBackSignature = (url: string) => signature.put(JSON.stringify({ url }))

/** Lets somebody sign on a page of its own, which `openPad` opens. A page begins unsigned. */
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

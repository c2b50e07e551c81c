import { ref, shallowReadonly } from 'vue'
import { parseJson } from '@/common/utils/parseJson'
import { onShow } from '@/runtime'
import { handOver } from './handOver'

const handedBack = handOver<string>('signaureUrlInfo')

/** For the page that took the signature. */
export const handBackSignature = (url: string) => handedBack.put(JSON.stringify({ url }))

/**
 * Lets somebody sign on a page of its own, which `openPad` opens. A page begins unsigned: what another one has
 * left over is nobody's signature here.
 */
export function useSignature(openPad: () => unknown) {
  const url = ref('')
  handedBack.clear()
  onShow(() => {
    const answer = parseJson(handedBack.take() ?? '') as { url?: string } | undefined
    if (answer?.url) url.value = answer.url
  })

  function sign() {
    handedBack.clear()
    return openPad()
  }

  return { url: shallowReadonly(url), sign }
}

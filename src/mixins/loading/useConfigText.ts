import { readonly, ref } from 'vue'
import { fetchAppConfigTexts } from '@/common/api/app'
import { useQuietLoad } from './useQuietLoad'

/** Returns a text that is set on the server. Until the text has loaded, or if the server has none, the text is `otherwise`. */
export function useConfigText(code: string, otherwise = '') {
  const text = ref(otherwise)
  void useQuietLoad(
    () => fetchAppConfigTexts({ codes: [code] }),
    (texts) => (text.value = texts?.[0]?.context || otherwise),
  )()
  return readonly(text)
}

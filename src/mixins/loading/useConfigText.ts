import { readonly, ref } from 'vue'
import { fetchAppConfigTexts } from '@/common/api/app'
import { useQuietLoad } from './useQuietLoad'

/** Returns a text that the organisation words itself; `otherwise` until the text has loaded, and if there is none. */
export function useConfigText(code: string, otherwise = '') {
  const text = ref(otherwise)
  void useQuietLoad(
    () => fetchAppConfigTexts({ codes: [code] }),
    (texts) => (text.value = texts?.[0]?.context || otherwise),
  )()
  return readonly(text)
}

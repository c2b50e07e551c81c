import { readonly, ref } from 'vue'
import { fetchAppConfigTexts } from '@/common/api/app'
import { useQuietLoad } from './useQuietLoad'

/** A text that the organisation words itself; until it has come, and where there is none, `otherwise` stands for it. */
export function useConfigText(code: string, otherwise = '') {
  const text = ref(otherwise)
  void useQuietLoad(
    () => fetchAppConfigTexts({ codes: [code] }),
    (texts) => (text.value = texts?.[0]?.context || otherwise),
  )()
  return readonly(text)
}

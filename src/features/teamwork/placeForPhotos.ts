import { openPopup } from '@/runtime'
import type { ContentForm } from './contentForm'

/**
 * Returns the place that the camera prints on its photos. If the form has no place yet, the user is asked. Undefined: the user has
 * entered none.
 */
export async function placeForPhotos(form: Pick<ContentForm, 'place'>): Promise<string | undefined> {
  if (!form.place.trim()) {
    const save = async (place: string) => Boolean((form.place = place))
    const dialog = { title: '请填写服务地点', label: '服务地点', missing: '请输入服务地点', confirmText: '确定', focus: true, save }
    await openPopup(() => import('@/components/name-dialog/name-dialog.vue'), dialog, false)
  }
  return form.place.trim() || undefined
}

import { openPopup } from '@/runtime'
import type { ContentForm } from './contentForm'

/** The place that the camera prints on its photos: where the form has none yet, it is asked for. Undefined: the user has none to tell. */
export async function placeForPhotos(form: Pick<ContentForm, 'place'>): Promise<string | undefined> {
  if (!form.place.trim()) {
    const save = async (place: string) => Boolean((form.place = place))
    const dialog = { title: '请填写服务地点', label: '服务地点', missing: '请输入服务地点', confirmText: '确定', focus: true, save }
    await openPopup(() => import('@/components/name-dialog/name-dialog.vue'), dialog, false)
  }
  return form.place.trim() || undefined
}

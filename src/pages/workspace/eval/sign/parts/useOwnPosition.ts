import { shallowReadonly, shallowRef } from 'vue'
import { withLocationPermission } from '@/common/permission/permissionServices'
import { currentPosition, type Position } from '@/device/location'
import { toast } from '@/runtime'

/** Where the phone is. It is asked at once, and again with `locate`, which answers whether the place was found. */
export function useOwnPosition() {
  const position = shallowRef<Position>()
  let asked: Promise<boolean> | undefined

  async function find(): Promise<boolean> {
    try {
      await withLocationPermission()
    } catch {
      return false // The user has been offered the phone's settings.
    }
    try {
      position.value = await currentPosition()
      return true
    } catch (failure) {
      console.warn('[eval-sign]', failure)
      void toast('获取位置信息失败')
      return false
    }
  }

  const locate = () => (asked ??= find().finally(() => (asked = undefined)))

  void locate()
  return { position: shallowReadonly(position), locate }
}

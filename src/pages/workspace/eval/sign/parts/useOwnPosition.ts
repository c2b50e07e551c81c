import { shallowReadonly, shallowRef } from 'vue'
import { withLocationPermission } from '@/common/permission/permissionServices'
import { inTime } from '@/device/inTime'
import { currentPosition, type Position } from '@/device/location'
import { onShow, toast } from '@/runtime'

/**
 * Where the phone is. It is asked at once, and again with `locate`, which answers whether the place was found, and quietly
 * whenever the user comes back; `latest` waits for that.
 */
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

  let positionRequest: Promise<void> | undefined
  onShow((why) => {
    // Where no place was found the permission may be missing, and isn't asked for again.
    if (why === 'first' || !position.value) return
    positionRequest = currentPosition().then(
      (found) => void (position.value = found),
      (failure) => console.warn('[eval-sign]', failure),
    )
  })
  /** For 10 seconds at most; then the last place counts. */
  const latest = () => inTime(Promise.resolve(positionRequest), 10_000).catch(() => undefined)

  return { position: shallowReadonly(position), locate, latest }
}

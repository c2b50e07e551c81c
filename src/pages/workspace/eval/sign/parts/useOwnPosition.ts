import { shallowReadonly, shallowRef } from 'vue'
import { withLocationPermission } from '@/common/permission/permissionServices'
import { inTime } from '@/device/inTime'
import { currentPosition, type Position } from '@/device/location'
import { onShow, toast } from '@/runtime'

/**
 * Position of the phone, requested when the page opens. Once a position is known, each return to the page requests it again, without
 * messages; `latest` waits for this request. `locate` requests the position on a tap and returns whether this succeeded.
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
    // Doesn't request the position as long as none is known: the permission may be missing, and the user would be asked for it again.
    if (why === 'first' || !position.value) return
    positionRequest = currentPosition().then(
      (found) => void (position.value = found),
      (failure) => console.warn('[eval-sign]', failure),
    )
  })
  /** Waits at most 10 seconds for the position. After that the last known position counts. */
  const latest = () => inTime(Promise.resolve(positionRequest), 10_000).catch(() => undefined)

  return { position: shallowReadonly(position), locate, latest }
}

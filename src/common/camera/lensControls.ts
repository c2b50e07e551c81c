import { ref, shallowRef } from 'vue'
import type { CameraDevice, FocusPoint } from './cameraDevice'
import type { CameraRules } from './cameraRules'
import { createGestures } from './gestures'

const leastZoomStep = 0.01
const withinPicture = (fraction: number) => Math.min(1, Math.max(0, fraction))

/** Lets the user zoom by a pinch and focus by a tap, as far as the rules allow. `frame` returns the picture's place on the screen. */
export function createLensControls(
  device: Pick<CameraDevice<never>, 'maxZoom' | 'setZoom' | 'focus'>,
  { pinch, focusesByTap }: CameraRules,
  frame: () => DOMRect | undefined,
) {
  const zoom = ref(1)
  const focusRing = shallowRef<FocusPoint & { id: number }>()

  function setZoom(wanted: number, isForced = false) {
    const inRange = pinch?.staysInRange ? Math.min(Math.max(wanted, 1), device.maxZoom()) : wanted
    const rounded = Math.round(inRange * 100) / 100
    if (!isForced && Math.abs(rounded - zoom.value) < leastZoomStep) return
    zoom.value = rounded
    device.setZoom(rounded)
  }

  function focusAt(x: number, y: number) {
    const { left, top, width, height } = frame() ?? { left: 0, top: 0, width: 0, height: 0 }
    if (!width || !height) return
    const point = { x: withinPicture((x - left) / width), y: withinPicture((y - top) / height) }
    focusRing.value = { ...point, id: (focusRing.value?.id ?? 0) + 1 }
    device.focus(point)
  }

  return {
    zoom,
    focusRing,
    gestures: pinch && createGestures(pinch, { zoom: () => zoom.value, setZoom, tap: focusesByTap ? focusAt : undefined }),
    /** Resets the zoom if the lens limits it (`staysInRange`), because another lens has another range. */
    lensChanged() {
      if (pinch?.staysInRange) setZoom(1, true)
    },
  }
}

/*
 * Lets an ordinary camera stand behind the options interface of the native view. Each `apply`
 * compares the new options with the previous ones and calls the camera only for what differs; a
 * new `actionId` runs a command. Photos go into a map under their output path, where `readPhoto`
 * finds them. Failures of the camera go out through `receiveInfo`.
 */
import type { CameraDevice, Photo } from './cameraDevice'
import type { HarmonyCameraOptions, HarmonyCameraView } from './harmonyCamera'
import type { WatermarkText } from './watermark'

/** Simulates the HarmonyOS camera view with another camera, which follows the same options as the native view. */
export function createHarmonyWebView(camera: CameraDevice<WatermarkText>): HarmonyCameraView {
  let element: HTMLElement | null = null
  let shown: HarmonyCameraOptions | null = null
  const written = new Map<string, Photo>()

  const view: HarmonyCameraView = {
    attach(target) {
      element = target
      camera.onFailure = reportFailure
      camera.onLost = reportFailure
    },
    apply(options) {
      const before = shown
      shown = options
      // On the first call there are no earlier options, so every field counts as changed.
      const differs = (...fields: (keyof HarmonyCameraOptions)[]) => fields.some((field) => before?.[field] !== options[field])

      if (differs('watermark')) void camera.setWatermark(readWatermark(options.watermark))
      // This also carries out the pause command, for which `run` does nothing.
      if (!options.pageActive) {
        camera.close()
      } else if (element && differs('pageActive', 'cameraPosition', 'sizeLevel')) {
        camera
          .open(element, { lens: options.cameraPosition ? 'front' : 'back', sizeLevel: options.sizeLevel, flash: !!options.flash })
          .catch(() => reportFailure())
      } else if (differs('flash')) {
        camera.setFlash(!!options.flash)
      }
      if (differs('actionId')) run(options)
    },
    async readPhoto(path) {
      return written.get(path) ?? null
    },
  }

  function reportFailure(msg?: string) {
    // The receiver is looked up at each report because it may be set after the view was created.
    // Any code other than 200 counts as a failure there.
    view.receiveInfo?.({ detail: { code: 500, msg } })
  }

  function run({ action, outputPath, zoomRatio, focusX, focusY }: HarmonyCameraOptions) {
    if (action === 'zoom') camera.setZoom(zoomRatio)
    if (action === 'focus') camera.focus({ x: focusX, y: focusY })
    if (action !== 'takePhoto') return
    // `readPhoto` must not find the photo before it is complete.
    camera.shoot().then(
      (photo) => photo && written.set(outputPath, photo),
      () => reportFailure(),
    )
  }

  return view
}

function readWatermark(text: string): WatermarkText {
  return text ? JSON.parse(text) : { width: 0, content: [] }
}

import { ref } from 'vue'
import { systemInfo } from '@/device/system'
import { onShow, onUnload, pageQuery, toast } from '@/runtime'
import type { CameraDevice } from './cameraDevice'
import type { CameraRules } from './cameraRules'
import {
  announceClosed,
  handBackPhotos,
  readCameraRequest,
  readResolution,
  readSaveToAlbum,
  resolutionLabels,
  storeResolution,
  takePointInfo,
} from './protocol'
import { useCamera } from './useCamera'
import { fillWatermark, isLogoShown, loadWatermark, readWatermarkConfigs, watermarkTime, type WatermarkText } from './watermark'

/** Runs the camera page that forms open. The photos get the watermark that is set up on the server, and go back to the form. */
export function useWatermarkCamera(device: CameraDevice<WatermarkText>, rules: CameraRules) {
  const request = readCameraRequest(pageQuery(), systemInfo())
  const { type, watermarkEnabled, single, limit } = request
  const pointInfo = takePointInfo()
  const resolution = ref(readResolution())
  let template: WatermarkText = { width: request.width, content: [] }

  // This hook runs before the camera's own `onShow`, so that the first picture already shows the watermark.
  onShow(() => {
    const configs = watermarkEnabled ? readWatermarkConfigs() : []
    template = loadWatermark(type, configs, {
      enabled: watermarkEnabled,
      logoShown: isLogoShown(type),
      screen: systemInfo(),
      pageWidth: request.width,
    })
  })
  onUnload(() => announceClosed(request))

  const camera = useCamera({
    device,
    rules,
    single,
    limit,
    sizeLevel: resolution.value + 1,
    savesToAlbum: readSaveToAlbum(),
    watermark: () => fillWatermark(template, type, pointInfo, watermarkTime(type)),
    textsOf: ({ content }) => content.map(({ value }) => value ?? ''),
    handBack: (paths) => handBackPhotos(request, paths),
  })

  return {
    camera,
    resolution,
    async chooseResolution(index: number) {
      resolution.value = index
      storeResolution(index)
      void toast(`分辨率已切换至${resolutionLabels[index]}`)
      await camera.setSizeLevel(index + 1)
    },
  }
}

export type WatermarkCamera = ReturnType<typeof useWatermarkCamera>

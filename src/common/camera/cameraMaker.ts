import type { CameraDevice, PrepareMark } from './cameraDevice'
import { createWebCamera } from './webCamera'

type CameraMaker = <Mark>(prepare: PrepareMark<Mark>) => CameraDevice<Mark>

let make: CameraMaker = createWebCamera

/** Creates the camera of this device. `prepare` returns the function that paints the watermark. */
export const openCamera: CameraMaker = (prepare) => make(prepare)

/** Replaces the camera of the web view, for instance by a fake camera in tests. */
export function useCameraMaker(maker: CameraMaker) {
  make = maker
}

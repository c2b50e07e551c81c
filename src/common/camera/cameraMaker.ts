import type { CameraDevice, PrepareMark } from './cameraDevice'
import { createWebCamera } from './webCamera'

type CameraMaker = <Mark>(prepare: PrepareMark<Mark>) => CameraDevice<Mark>

let make: CameraMaker = createWebCamera

/** The camera of this device, which draws its marks with the given painter. */
export const openCamera: CameraMaker = (prepare) => make(prepare)

/** Puts another camera in its place: one of a phone's shell, or one that fails on purpose. */
export function useCameraMaker(maker: CameraMaker) {
  make = maker
}

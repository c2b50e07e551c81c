/*
 * Puts a camera without hardware behind the pages, whose photos come at once, late, never or as an
 * error, according to the chosen behaviour.
 */
import type { CameraDevice, Photo } from '@/common/camera/cameraDevice'
import { useCameraMaker } from '@/common/camera/cameraMaker'

/** Behaviours of the fake camera when the page takes a photo. */
const behaviours = {
  quick: () => Promise.resolve(drawnPhoto()),
  slow: () => new Promise<Photo>((resolve) => setTimeout(() => resolve(drawnPhoto()), 1500)),
  // This promise never settles, so a page that waits for it has to end the wait itself.
  silent: () => new Promise<Photo>(() => {}),
  failing: () => Promise.reject(new Error('no film')),
  unopened: () => Promise.reject(new Error('never opened')),
}
export type Behaviour = keyof typeof behaviours

/** Replaces the real camera by a camera without a lens, which can't zoom. */
export function useFakeCamera(behaviour: Behaviour) {
  useCameraMaker(<Mark>(): CameraDevice<Mark> => ({
    async open(view) {
      // Fails before any photo is taken, unlike `failing`, which opens normally and refuses the
      // photo.
      if (behaviour === 'unopened') throw new Error('taken by another app')
      view.style.background = 'linear-gradient(#3b4660, #161922)'
    },
    close() {},
    async setWatermark() {},
    shoot: behaviours[behaviour],
    setFlash() {},
    maxZoom: () => 1,
    setZoom() {},
    focus() {},
  }))
}

let count = 0

function drawnPhoto(): Photo {
  // The hue moves by 47 degrees per photo (47, 94, 141), so successive photos can be told apart.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="400"><rect width="300" height="400" fill="hsl(${++count * 47}, 45%, 55%)"/></svg>`
  return { path: URL.createObjectURL(new Blob([picture], { type: 'image/svg+xml' })) }
}

import { ref } from 'vue'
import type { Photo } from './cameraDevice'

export interface CaptureRules {
  /** Toast if the user taps the shutter during a shot; empty for no toast. */
  busyText: string
  /**
   * Time limit in ms for the preparation of a shot, and again for the photo itself. After this time the user can tap the shutter
   * again. Null for a camera that has its own time limit.
   */
  answerWithin: number | null
  /** Failures that the camera reports are shown to the user. */
  saysReports: boolean
}

export interface CaptureSteps {
  /** False while the page is hidden or being left: no shot starts. */
  isActive(): boolean
  /** Returns the reason why no photo can be taken now; empty if there is none. */
  refusal(): string
  /** Waits until the camera has opened or failed, then updates the watermark. The shot goes on even if this step rejects. */
  prepare(): Promise<void>
  isOpen(): boolean
  shoot(): Promise<Photo | null>
  finish(photo: Photo): Promise<Photo>
  keep(photo: Photo): void
  /** Frees the memory of a photo that isn't needed. */
  discard(photo: Photo): void
  say(text: string): void
}

interface Shot {
  isDropped: boolean
  deadline?: ReturnType<typeof setTimeout>
}

/** Takes photos one at a time. After each shot the shutter is free again, even if the shot fails. */
export function createCapture(rules: CaptureRules, steps: CaptureSteps) {
  const isBusy = ref(false)
  // Shot that blocks the shutter. An earlier shot whose photo arrives late must not free the shutter.
  let current: Shot | null = null
  const underWay = new Set<Shot>()

  function end(shot: Shot) {
    clearTimeout(shot.deadline)
    if (current !== shot) return
    current = null
    isBusy.value = false
  }

  function waitForAnswer(shot: Shot) {
    if (rules.answerWithin === null) return
    clearTimeout(shot.deadline)
    shot.deadline = setTimeout(() => {
      end(shot)
      steps.say('拍照未响应，请重试')
    }, rules.answerWithin)
  }

  async function take(shot: Shot) {
    waitForAnswer(shot)
    await steps.prepare().catch((error) => console.warn('[watermark-camera] 水印未更新', error))
    if (shot !== current || !steps.isActive()) return
    if (!steps.isOpen()) {
      steps.say('相机未初始化，请稍后重试')
      return
    }
    waitForAnswer(shot)
    let photo: Photo | null
    try {
      photo = await steps.shoot()
    } catch (error) {
      console.warn('[watermark-camera] 拍照失败', error)
      if (current === shot && steps.isActive()) steps.say('拍照失败，请重试')
      return
    }
    clearTimeout(shot.deadline)
    if (!photo) return
    const finished = shot.isDropped ? photo : await steps.finish(photo)
    if (shot.isDropped) steps.discard(finished)
    else steps.keep(finished)
  }

  return {
    isBusy,
    async shoot() {
      if (!steps.isActive()) return
      const refusal = steps.refusal()
      if (refusal || isBusy.value) {
        steps.say(refusal || rules.busyText)
        return
      }
      const shot: Shot = { isDropped: false }
      current = shot
      isBusy.value = true
      underWay.add(shot)
      await take(shot)
      underWay.delete(shot)
      end(shot)
    },
    /** Frees the shutter after a failure that the camera has reported. A photo that still arrives is kept. */
    fail(message: string) {
      if (current) end(current)
      if (rules.saysReports && steps.isActive()) steps.say(message || '相机不可用')
    },
    /** Drops all running shots: their photos are discarded. */
    drop() {
      underWay.forEach((shot) => {
        shot.isDropped = true
      })
      if (current) end(current)
    },
    pause() {
      clearTimeout(current?.deadline)
    },
    /** Starts the time limit anew for a shot that was running when the page was hidden. */
    resume() {
      if (current) waitForAnswer(current)
    },
  }
}

/** Returns the compressed photo; the original photo if it is final already (`isFinal`) or can't be compressed. */
export async function finishPhoto(photo: Photo, compressImage: (path: string) => Promise<string | undefined>): Promise<Photo> {
  if (photo.isFinal) return photo
  try {
    return { ...photo, path: (await compressImage(photo.path)) || photo.path }
  } catch (error) {
    console.warn('[watermark-camera] compressImage failed', error)
    return photo
  }
}

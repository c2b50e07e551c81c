import { ref } from 'vue'
import type { Photo } from './cameraDevice'

export interface CaptureRules {
  /** Said when the shutter is tapped during a shot; an empty text says nothing. */
  busyText: string
  /** After this many ms without a photo the shutter is free again; null: the camera itself gives up. */
  answerWithin: number | null
  /** The user hears of a failure that the camera reports. */
  saysReports: boolean
}

export interface CaptureSteps {
  /** False while the page is hidden or being left: no shot starts. */
  isActive(): boolean
  /** Why no photo is taken now; an empty text: nothing stands against it. */
  refusal(): string
  /** Resolves when the camera can shoot, or is known not to. */
  prepare(): Promise<void>
  isOpen(): boolean
  shoot(): Promise<Photo | null>
  finish(photo: Photo): Promise<Photo>
  keep(photo: Photo): void
  /** Frees a photo that nobody will see. */
  discard(photo: Photo): void
  say(text: string): void
}

interface Shot {
  isDropped: boolean
  deadline?: ReturnType<typeof setTimeout>
}

/** One shot at a time, and whatever becomes of it, the shutter is free afterwards. */
export function createCapture(rules: CaptureRules, steps: CaptureSteps) {
  const isBusy = ref(false)
  // What arrives late still counts as a photo, but must not free the shutter of the shot after it.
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
    /** The camera reported a failure: the shutter is free, a photo that still comes is kept. */
    fail(message: string) {
      if (current) end(current)
      if (rules.saysReports && steps.isActive()) steps.say(message || '相机不可用')
    },
    /** Nothing that is under way becomes a photo any more. */
    drop() {
      underWay.forEach((shot) => {
        shot.isDropped = true
      })
      if (current) end(current)
    },
    pause() {
      clearTimeout(current?.deadline)
    },
    /** A shot that was under way when the page was hidden gets its time again. */
    resume() {
      if (current) waitForAnswer(current)
    },
  }
}

/** Compresses a photo; where that fails, the photo goes on as it came. */
export async function finishPhoto(photo: Photo, compressImage: (path: string) => Promise<string | undefined>): Promise<Photo> {
  if (photo.isFinal) return photo
  try {
    return { ...photo, path: (await compressImage(photo.path)) || photo.path }
  } catch (error) {
    console.warn('[watermark-camera] compressImage failed', error)
    return photo
  }
}

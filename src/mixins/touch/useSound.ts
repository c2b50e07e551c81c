import { type Ref, ref } from 'vue'
import { onHide } from '@/runtime'

/** Plays a recording in an `audio` element, which gets `v-on="events"`. The recording pauses when the user leaves the page. */
export function useSound(audio: Ref<HTMLAudioElement | undefined>) {
  const isPlaying = ref(false)
  /** Length in seconds; 0: the length hasn't loaded yet, or the recording doesn't tell its length. */
  const duration = ref(0)
  const position = ref(0)
  const failed = ref(false)

  function takeDuration() {
    const { duration: length } = audio.value!
    duration.value = Number.isFinite(length) ? length : 0
    failed.value = false
  }

  onHide(() => audio.value?.pause())

  async function toggle() {
    const element = audio.value!
    if (isPlaying.value) return element.pause()
    // A recording that has failed to load can't be played before it loads again.
    if (element.error) element.load()
    return element.play()
  }

  return {
    isPlaying,
    duration,
    position,
    failed,
    /** Plays or pauses the recording. Rejects if the recording can't be played. */
    toggle,
    events: {
      loadedmetadata: takeDuration,
      durationchange: takeDuration,
      timeupdate: () => void (position.value = audio.value!.currentTime),
      play: () => void (isPlaying.value = true),
      pause: () => void (isPlaying.value = false),
      error() {
        failed.value = true
        isPlaying.value = false
      },
      // The element has got another recording: the browser sends no `pause` for the old one.
      emptied() {
        isPlaying.value = false
        position.value = 0
        duration.value = 0
      },
    },
  }
}

/** Returns minutes and seconds: "1:09". */
export const inMinutes = (seconds: number) => `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`

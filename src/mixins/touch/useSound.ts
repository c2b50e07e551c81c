import { type Ref, ref } from 'vue'
import { onHide } from '@/runtime'

/** A recording that an `audio` element plays, which gets `v-on="events"`. It pauses when the page is left. */
export function useSound(audio: Ref<HTMLAudioElement | undefined>) {
  const isPlaying = ref(false)
  /** In seconds; 0: not known, as some recordings don't tell where they end. */
  const duration = ref(0)
  const position = ref(0)
  const failed = ref(false)

  function takeDuration() {
    const { duration: length } = audio.value!
    duration.value = Number.isFinite(length) ? length : 0
    failed.value = false
  }

  onHide(() => audio.value?.pause())

  return {
    isPlaying,
    duration,
    position,
    failed,
    /** A new start replaces one that failed. */
    toggle: async () => (isPlaying.value ? audio.value!.pause() : audio.value!.play()),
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
      // Another recording has taken its place, which no pause tells.
      emptied() {
        isPlaying.value = false
        position.value = 0
        duration.value = 0
      },
    },
  }
}

/** "1:09" */
export const inMinutes = (seconds: number) => `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`

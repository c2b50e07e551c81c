import type { Ref } from 'vue'

/** For a sheet that isn't seen together with what follows from it, such as a question or the camera: it comes back when that has ended. */
export async function stepAside<Answer>(show: Ref<boolean>, step: () => Promise<Answer>): Promise<Answer> {
  show.value = false
  try {
    return await step()
  } finally {
    show.value = true
  }
}

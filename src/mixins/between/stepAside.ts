import type { Ref } from 'vue'

/** Hides a sheet during its next step, such as a question or the camera, and shows the sheet again afterwards. */
export async function stepAside<Answer>(show: Ref<boolean>, step: () => Promise<Answer>): Promise<Answer> {
  show.value = false
  try {
    return await step()
  } finally {
    show.value = true
  }
}

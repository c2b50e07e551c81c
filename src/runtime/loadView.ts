import type { Component } from 'vue'
import { toast } from './toast'

export type ViewLoader = () => Promise<{ default: Component }>

/** Pages, dialogs and sheets come with their first use. One that can't be fetched says so: a tap never seems dead. */
export async function loadView(load: ViewLoader): Promise<Component> {
  try {
    return (await load()).default
  } catch (error) {
    void toast('网络异常，请检查网络后重试')
    throw error
  }
}

import { onScopeDispose } from 'vue'

// Only the listener knows what an event carries, so each handler names the type of its payload itself.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type EventHandler = (payload: any) => void

interface EventBus {
  on(name: string, handler: EventHandler): void
  once(name: string, handler: EventHandler): void
  /** Removes the handler; without `handler`, all handlers of the event. */
  off(name: string, handler?: EventHandler): void
  emit(name: string, payload?: unknown): void
}

interface Listener {
  handler: EventHandler
  once: boolean
}

/**
 * Creates an event bus. With `keepUnheard`, an event may be sent before its listener is added: the event waits for the first listener.
 */
export function createEventBus({ keepUnheard = false } = {}): EventBus {
  const listeners = new Map<string, Listener[]>()
  const unheard = new Map<string, unknown[]>()

  function add(name: string, handler: EventHandler, once: boolean) {
    listeners.set(name, [...(listeners.get(name) ?? []), { handler, once }])
    const waiting = unheard.get(name) ?? []
    unheard.delete(name)
    waiting.forEach((payload) => bus.emit(name, payload))
  }

  const bus: EventBus = {
    on: (name, handler) => add(name, handler, false),
    once: (name, handler) => add(name, handler, true),
    off(name, handler) {
      listeners.set(name, handler ? (listeners.get(name) ?? []).filter((entry) => entry.handler !== handler) : [])
    },
    emit(name, payload) {
      const called = listeners.get(name) ?? []
      if (!called.length && keepUnheard) unheard.set(name, [...(unheard.get(name) ?? []), payload])
      listeners.set(
        name,
        called.filter((entry) => !entry.once),
      )
      for (const { handler } of called) {
        try {
          handler(payload)
        } catch (error) {
          console.error(`[events] ${name}:`, error)
        }
      }
    },
  }
  return bus
}

/** Channel between a page and the page that opened it. */
export type EventChannel = EventBus

export const events = createEventBus()

/** Listens to an event until the component that calls `onEvent` is removed. */
export function onEvent(name: string, handler: EventHandler): void {
  events.on(name, handler)
  onScopeDispose(() => events.off(name, handler))
}

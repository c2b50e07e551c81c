export interface PushMessage {
  /** "click": the notification was tapped; "receive": it came while the app was open. */
  type: string
  data: { payload?: unknown; title?: string; content?: string }
}

export async function pushClientId(): Promise<string> { throw new Error('not built yet') }
export function onPushMessage(_handler: (message: PushMessage) => void): () => void { return () => {} }
/** The number on the app's icon. */
export function setBadge(_count: number): void { }

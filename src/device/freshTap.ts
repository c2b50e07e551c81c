import { ask } from '@/runtime'

/** A chooser or a new window opens for a few seconds after a tap. */
export const isTapFresh = () => navigator.userActivation?.isActive ?? true

/** Whoever read the phone's questions, or waited, for longer taps once more. `button` says what for. */
export const tapOnceMore = async (button: string): Promise<boolean> =>
  (await ask({ title: '提示', content: `请点击“${button}”继续`, confirmText: button })) === 'confirm'

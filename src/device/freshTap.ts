import { ask } from '@/runtime'

/** Returns true for a few seconds after a tap. Only then does a browser open a file chooser or a new window. */
export const isTapFresh = () => navigator.userActivation?.isActive ?? true

/** Asks the user to tap once more, because the last tap is too old. `button` names the purpose of the tap. */
export const tapOnceMore = async (button: string): Promise<boolean> =>
  (await ask({ title: '提示', content: `请点击“${button}”继续`, confirmText: button })) === 'confirm'

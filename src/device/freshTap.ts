import { ask } from '@/runtime'

/** Returns false if the last tap is too old to open a file chooser or a new window. On old web views always returns true. */
export const isTapFresh = () => navigator.userActivation?.isActive ?? true

/** Asks the user to tap once more, because the last tap is too old. `button` names the purpose of the tap. */
export const tapOnceMore = async (button: string): Promise<boolean> =>
  (await ask({ title: '提示', content: `请点击“${button}”继续`, confirmText: button })) === 'confirm'

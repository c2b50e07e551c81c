import { shellIsIos, shellIsOpenToFrames, shellPlugins } from './shell/bridge'

/**
 * Where this phone shows a web page of somebody else, so that it can't reach the app: in a frame, above the app, or only in
 * the phone's browser.
 */
export function placeOfWebPages(): 'frame' | 'above' | 'browser' {
  if (!shellIsOpenToFrames()) return 'frame'
  return shellIsIos() ? 'above' : 'browser'
}

/** Resolves as soon as the page covers the app; its user closes it. */
export const showAboveApp = async (address: string): Promise<void> => (await shellPlugins()).Browser.open({ url: address })

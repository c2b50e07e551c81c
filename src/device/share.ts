import { askPhone } from './browser/phone'
import type { ShareAnswer, SharedItems, WechatShare } from './contract'
import { fitImage } from './files'
import { inShell } from './shell/bridge'

async function share<Kind extends keyof SharedItems>(kind: Kind, item: SharedItems[Kind]): Promise<ShareAnswer> {
  if (!inShell) return askPhone('share', kind, item, () => ({ errMsg: 'share:ok' }))
  return (await import('./shell/wechat')).shareToWechat({ kind, ...item } as WechatShare)
}

/**
 * Limits for a shared picture. WeChat requires a preview below 64 KB, which the phone makes from the whole picture. `maxBytes` is a
 * little lower, because the phone's encoder differs from the browser's.
 */
const preview = { quality: 90, maxBytes: 60_000 }

/** Reduces a picture of this phone so that `shareImage` can send it. */
export const fitForChat = (path: string): Promise<string> => fitImage(path, preview)

/** Shares a picture. `imageUrl` is a web address or a data URL. */
export const shareImage = (imageUrl: string) => share('image', { imageUrl })
export const sharePage = (page: SharedItems['page']) => share('page', page)
export const shareText = (text: string) => share('text', { text })
export const shareCard = (card: SharedItems['card']) => share('card', card)

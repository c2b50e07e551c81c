import { askPhone } from './browser/phone'
import type { ShareAnswer, SharedItems, WechatShare } from './contract'
import { fitImage } from './files'
import { inShell } from './shell/bridge'

async function share<Kind extends keyof SharedItems>(kind: Kind, item: SharedItems[Kind]): Promise<ShareAnswer> {
  if (!inShell) return askPhone('share', kind, item, () => ({ errMsg: 'share:ok' }))
  return (await import('./shell/wechat')).shareToWechat({ kind, ...item } as WechatShare)
}

/** WeChat wants a preview below 64 KB, which the phone makes of the whole picture. Its encoder differs a little from the browser's. */
const preview = { quality: 90, maxBytes: 60_000 }

/** Makes a picture of this phone so small that `shareImage` can send it. */
export const fitForChat = (path: string): Promise<string> => fitImage(path, preview)

/** `imageUrl` is a web address or a data address. */
export const shareImage = (imageUrl: string) => share('image', { imageUrl })
export const sharePage = (page: SharedItems['page']) => share('page', page)
export const shareText = (text: string) => share('text', { text })
export const shareCard = (card: SharedItems['card']) => share('card', card)

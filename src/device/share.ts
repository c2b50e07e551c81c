import { askPhone } from './browserPhone'
import { inShell, shellPlugins } from './shell/bridge'

/** What can go to a WeChat chat. */
export interface SharedItems {
  image: { imageUrl: string }
  text: { text: string }
  page: { title: string; summary?: string; href: string; imageUrl?: string }
  /** Opens a page of a mini program; `webUrl` serves where there are none. */
  card: { title: string; summary?: string; imageUrl?: string; miniProgram: { id: string; path: string; type: number; webUrl: string } }
}

export type WechatShare = { [Kind in keyof SharedItems]: { kind: Kind } & SharedItems[Kind] }[keyof SharedItems]

async function share<Kind extends keyof SharedItems>(kind: Kind, item: SharedItems[Kind]): Promise<void> {
  if (!inShell) return askPhone('share', kind, item, () => undefined)
  await (await shellPlugins()).PhoneServices.shareToWechat({ kind, ...item } as WechatShare)
}

/** `imageUrl` is a web address or a data address. */
export const shareImage = (imageUrl: string) => share('image', { imageUrl })
export const sharePage = (page: SharedItems['page']) => share('page', page)
export const shareText = (text: string) => share('text', { text })
export const shareCard = (card: SharedItems['card']) => share('card', card)

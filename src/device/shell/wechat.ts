import { settings } from '@/config/settings'
import type { PlatformFailure, ShareAnswer, SharedItems, WechatAnswer, WechatShare } from '../contract'
import { askPlugin, tryPlugin } from './bridge'

const chat = 0

/** Only after the user has agreed, and where the app is known to WeChat. Answers whether it is installed, which Android tells only then. */
export async function startWechat(): Promise<boolean> {
  const { wechatAppId: appId, wechatUniversalLink } = settings
  if (!appId) return false
  const state = await tryPlugin(async ({ Wechat }) => {
    await Wechat.initialize({ appId, universalLink: wechatUniversalLink || undefined })
    return Wechat.isInstalled()
  })
  return Boolean(state?.installed)
}

export const signInWithWechat = (): Promise<WechatAnswer> =>
  askPlugin(({ Wechat }) => Wechat.auth({ scope: 'snsapi_userinfo' })).catch(refuse)

export async function shareToWechat(share: WechatShare): Promise<ShareAnswer> {
  await askPlugin(({ Wechat }) => Wechat.share({ scene: chat, ...contentOf(share) })).catch(refuse)
  return { errMsg: 'share:ok' }
}

function contentOf(share: WechatShare) {
  if (share.kind === 'text') return { type: 'text' as const, text: share.text }
  if (share.kind === 'image') return { type: 'image' as const, imageUrl: share.imageUrl }
  const words = { title: share.title, description: share.summary, thumbUrl: share.imageUrl }
  return share.kind === 'page' ? { type: 'link' as const, ...words, link: share.href } : { ...words, ...pageOf(share.miniProgram) }
}

const pageOf = ({ id, path, type, webUrl }: SharedItems['card']['miniProgram']) => ({
  type: 'miniprogram' as const,
  miniProgramUsername: id,
  miniProgramPath: path,
  miniProgramType: type,
  miniProgramWebPageUrl: webUrl,
})

/** WeChat's own refusals come with its number; that it is missing stands in the text only. */
function refuse({ code, message }: Error & { code?: string }): never {
  throw { errCode: /not installed/i.test(message) ? -1002 : Number(code), errMsg: message } satisfies PlatformFailure
}

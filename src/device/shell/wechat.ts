import { settings } from '@/config/settings'
import type { PlatformFailure, ShareAnswer, SharedItems, WechatAnswer, WechatShare } from '../contract'
import { toDataUrl } from '../fileContent'
import { reduceImage } from '../files'
import { downloadFile } from '../http'
import { askPlugin, refuseAsMissing, tryPluginInTime } from './bridge'
import type { Wechat } from './plugins'

const chat = 0
/** In pixels: WeChat refuses larger pictures beside a link. */
const coverSide = 300
/** How long a share waits for its picture, in ms. */
const patience = 3000
/** In the package itself. */
const appMark = `${location.origin}/static/images/share/app.png`

/** Only after the user has agreed, and where the app is known to WeChat. Answers whether it is installed, which Android tells only then. */
export async function startWechat(): Promise<boolean> {
  const { wechatAppId: appId, wechatUniversalLink } = settings
  if (!appId) return false
  const state = await tryPluginInTime(async ({ Wechat }) => {
    await Wechat.initialize({ appId, universalLink: wechatUniversalLink || undefined })
    return Wechat.isInstalled()
  })
  return Boolean(state?.installed)
}

const askWechat = <Answer>(call: (wechat: typeof Wechat) => Promise<Answer>): Promise<Answer> =>
  askPlugin((plugins) => (settings.wechatAppId ? call(plugins.Wechat) : refuseAsMissing('WeChat is not set up'))).catch(refuse)

export const signInWithWechat = (): Promise<WechatAnswer> => askWechat((wechat) => wechat.auth({ scope: 'snsapi_userinfo' }))

let latestShare: object | undefined

export async function shareToWechat(share: WechatShare): Promise<ShareAnswer> {
  const own = (latestShare = {})
  const content = await contentOf(share)
  try {
    await askWechat((wechat) => wechat.share({ scene: chat, ...content }))
  } catch (failure) {
    // Nothing was sent from its chat, and a further one takes its place: nobody waits for it any more.
    if (own !== latestShare) return new Promise(() => undefined)
    throw failure
  }
  return { errMsg: 'share:ok' }
}

async function contentOf(share: WechatShare) {
  if (share.kind === 'text') return { type: 'text' as const, text: share.text }
  if (share.kind === 'image') return { type: 'image' as const, imageUrl: share.imageUrl }
  const words = { title: share.title, description: share.summary, thumbUrl: await coverOf(share.imageUrl) }
  return share.kind === 'page' ? { type: 'link' as const, ...words, link: share.href } : { ...words, ...pageOf(share.miniProgram) }
}

const pageOf = ({ id, path, type, webUrl }: SharedItems['card']['miniProgram']) => ({
  type: 'miniprogram' as const,
  miniProgramUsername: id,
  miniProgramPath: path,
  miniProgramType: type,
  miniProgramWebPageUrl: webUrl,
})

/** As a small data address. Where the picture can't be had the app's mark takes its place: Android sends no card without one. */
async function coverOf(address = appMark): Promise<string> {
  try {
    const isOwn = address.startsWith(location.origin)
    const picture = isOwn ? address : (await downloadFile({ url: address, timeout: patience })).tempFilePath
    return await toDataUrl(await reduceImage(picture, { maxSide: coverSide }))
  } catch (failure) {
    if (address === appMark) throw failure
    console.warn('[share] no picture', failure)
    return coverOf()
  }
}

/** WeChat's own refusals come with its number; that it is missing stands in the text only. */
function refuse({ code, message }: Error & { code?: string }): never {
  throw { errCode: /not installed/i.test(message) ? -1002 : Number(code), errMsg: message } satisfies PlatformFailure
}

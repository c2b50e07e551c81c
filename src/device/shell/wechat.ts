import { settings } from '@/config/settings'
import type { PlatformFailure, ShareAnswer, SharedItems, WechatAnswer, WechatShare } from '../contract'
import { toDataUrl } from '../fileContent'
import { reduceImage } from '../files'
import { downloadFile } from '../http'
import { askPlugin, refuseAsMissing, tryPluginInTime } from './bridge'
import type { Wechat } from './plugins'

const chat = 0
/** Longest side of the picture on a shared link or card, in pixels. WeChat refuses large pictures. */
const coverSide = 300
/** Longest wait for the picture of a share, in ms. */
const patience = 3000
/** Picture with the app's logo, in the package itself. */
const appMark = `${location.origin}/static/images/share/app.png`

/**
 * Starts WeChat's plugin, if the app has an id at WeChat. Returns true if the plugin has started and WeChat is installed, which
 * Android tells only after this start. Call only after the user has agreed to the privacy policy.
 */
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
    // This share failed after the user had begun a newer one. Its promise stays open, so that no message about it appears.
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

/** Returns a picture as a small data URL. The app's logo replaces a missing picture: Android sends no card without a picture. */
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

/** Rejects with WeChat's error number; NaN if the plugin tells none. Only the failure's text tells that WeChat isn't installed. */
function refuse({ code, message }: Error & { code?: string }): never {
  throw { errCode: /not installed/i.test(message) ? -1002 : Number(code), errMsg: message } satisfies PlatformFailure
}

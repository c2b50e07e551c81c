import { fetchCommunityQrImage } from '@/common/api/res'
import { monthFolder, storeFile, type UploadFailure } from '@/common/upload/oss/oss'
import { base64ToPath } from '@/common/utils/imageTools'
import { sayFailure } from '@/common/utils/requestFailures'
import { shareImage } from '@/device/share'
import { useLoadAndOpen } from '@/mixins/useLoadAndOpen'
import { type Busy, busy, onShow, previewImages, toast, withBusy } from '@/runtime'

/** The community's QR code as a data URL; undefined when there is none, or when the toast has said why. */
async function loadImage(communityId: number): Promise<string | undefined> {
  const reply: { data?: string | null; result?: string } = (await fetchCommunityQrImage(communityId).catch(sayFailure)) ?? {}
  const image = reply.data || reply.result
  return image && !/^data:[^/;,]+\/[^;,]+;/.test(image) ? `data:image/png;base64,${image}` : image || undefined
}

async function upload(image: string, communityId: number): Promise<string> {
  const name = `${1000 + Math.floor(Math.random() * 2001)}.png`
  const { url } = await storeFile({ url: await base64ToPath(image), name }, monthFolder(`${communityId || 0}/shareImages`))
  return url
}

/** Shows a community's QR code, or sends it to a WeChat chat. */
export function useCommunityQr() {
  let overlay: Busy | undefined
  // A chat from which nothing is sent may never answer: back in the app, the user goes on.
  onShow((why) => why === 'front' && overlay?.end())

  const viewQr = useLoadAndOpen(
    (communityId: number) => withBusy('加载中', () => loadImage(communityId)),
    (image) => image && previewImages({ urls: [image] }),
  )

  async function shareQr(communityId: number) {
    overlay = busy()
    try {
      const image = await loadImage(communityId)
      if (!image) return
      const url = await upload(image, communityId)
      console.log('开始微信分享，图片URL:', url)
      const answer = await shareImage(url)
      console.log('微信分享成功:', JSON.stringify(answer))
      void toast('分享成功', { icon: 'success' })
    } catch (failure) {
      console.log('微信分享失败:', JSON.stringify(failure))
      if (!(failure as UploadFailure).toastShown) void toast('分享失败')
    } finally {
      overlay.end()
    }
  }

  return { viewQr, shareQr }
}

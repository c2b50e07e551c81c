import { monthFolder, uploadToOss, type UploadFailure } from '@/common/upload/oss/oss'
import { base64ToPath } from '@/common/utils/imageTools'
import { fitForChat, shareImage } from '@/device/share'
import { type Busy, busy, onShow, toast } from '@/runtime'

async function upload(image: string, folder: string): Promise<string> {
  const name = `${1000 + Math.floor(Math.random() * 2001)}.png`
  const { url } = await uploadToOss({ url: await fitForChat(await base64ToPath(image)), name }, monthFolder(folder))
  return url
}

/**
 * Returns a function that sends a picture to a chat. `loadImage` returns the picture as a data URL, which is first uploaded to this
 * month's folder ("date/202503/…").
 */
export function usePictureShare() {
  let overlay: Busy | undefined
  // Ends the overlay when the user returns to the app: if nothing was sent in the chat, `shareImage` may never respond.
  onShow((why) => why === 'front' && overlay?.end())

  return async function sharePicture(loadImage: () => Promise<string | undefined>, folder: string) {
    overlay = busy()
    try {
      const image = await loadImage()
      if (!image) return
      const url = await upload(image, folder)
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
}

import { waitForShownAddress } from '@/common/photos/shownAddress'
import { saveToAlbum } from '@/device/album'
import { downloadFile } from '@/device/http'
import { busy, closeImagePreview, type PreviewOptions } from '@/runtime'
import { isRemoteUrl } from './imageTools'
import { personalToast } from './session'

/** Replaces the addresses of photos kept on this phone by addresses that the preview can load. */
export async function withShownAddresses(options: PreviewOptions): Promise<PreviewOptions> {
  const urls = await Promise.all(options.urls.map(waitForShownAddress))
  const { current } = options
  return { ...options, urls, current: typeof current === 'string' ? (urls[options.urls.indexOf(current)] ?? current) : current }
}

/** Adds a menu to the preview, so that a long press can save the image to the album. A page's own menu is kept instead. */
export function withSaveImageAction(options: PreviewOptions): PreviewOptions {
  if (options.longPressActions) return options
  const { urls, current } = options
  return {
    ...options,
    longPressActions: {
      itemList: ['保存图片到相册'],
      async success({ tapIndex, index }) {
        const shown = [index, current].find((position) => typeof position === 'number') as number | undefined
        const url = urls[shown ?? 0]
        if (tapIndex !== 0 || !url) return
        await closeImagePreview()
        setTimeout(() => saveImage(url), 300)
      },
    },
  }
}

async function saveImage(url: string): Promise<void> {
  const say = personalToast()
  const overlay = busy('正在保存')
  const { text, icon } = await saved(url)
  overlay.end()
  void say(text, { icon })
}

async function saved(url: string): Promise<{ text: string; icon: 'success' | 'none' }> {
  let path = url
  if (isRemoteUrl(url)) {
    const answer = await downloadFile({ url }).catch((error) => console.error('[save] downloadFile fail:', JSON.stringify(error)))
    if (answer?.statusCode !== 200) return { text: '图片下载失败', icon: 'none' }
    path = answer.tempFilePath
  }
  try {
    await saveToAlbum(path)
    return { text: '保存成功', icon: 'success' }
  } catch (error) {
    console.error('[save] error:', error)
    return { text: '保存失败', icon: 'none' }
  }
}

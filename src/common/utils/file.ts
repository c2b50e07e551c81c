import { settings } from '@/config/settings'
import { navigateTo, toast } from '@/runtime'
import { textToBase64 } from './textToBase64'

/** Shows a document through the preview service, in the web view page. */
export function previewFile(address: string): void {
  if (!address) return void toast('文件地址不能为空')
  try {
    const src = `${settings.previewHost}/onlinePreview?url=${encodeURIComponent(textToBase64(address))}`
    navigateTo('/pages/user/webview/webview', { src }).catch((error) => console.error('预览页面打开失败:', error))
  } catch (error) {
    console.error('预览文件失败:', error)
    void toast('预览文件失败')
  }
}

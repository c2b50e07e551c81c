import { withCameraPermission } from '@/common/permission/permissionServices'
import { chooseAction, toast } from '@/runtime'
import type OssUpload from './oss-upload.vue'

/** Asks the user for the source of the next photos. Adds photos from the album; returns true if the form must open the camera. */
export async function wantsCamera(
  uploader: Pick<InstanceType<typeof OssUpload>, 'fileList' | 'pick'>,
  { whileUploading = false }: { /** Allows further photos while others are being uploaded. */ whileUploading?: boolean } = {},
): Promise<boolean> {
  const source = await chooseAction(['拍摄', '从相册选择'], { cancelText: '取消' })
  if (source < 0) return false
  if (!whileUploading && uploader.fileList.some(({ status }) => status === 'uploading')) {
    void toast('请先等待图片处理完成')
    return false
  }
  if (source === 1) await withCameraPermission(() => uploader.pick('album', { sizeType: ['compressed'] }))
  return source === 0
}

import { withCameraPermission } from '@/common/permission/permissionServices'
import { chooseAction, toast } from '@/runtime'
import type OssUpload from './oss-upload.vue'

/** Asks where the next photos of a form come from, one pick after the other, and takes those of the album. The camera is for the form to open. */
export async function wantsCamera(
  uploader: Pick<InstanceType<typeof OssUpload>, 'fileList' | 'pick'>,
  { whileUploading = false }: { /** Further photos needn't wait for those on their way. */ whileUploading?: boolean } = {},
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

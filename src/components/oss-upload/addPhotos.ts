import { withCameraPermission } from '@/common/permission/permissionServices'
import { chooseAction, toast } from '@/runtime'
import type OssUpload from './oss-upload.vue'

/** For the tile of a form that opens the camera itself (`shoot`): asks where photos come from, one pick after the other. */
export async function addPhotos(uploader: Pick<InstanceType<typeof OssUpload>, 'fileList' | 'pick'>, shoot: () => unknown): Promise<void> {
  const source = await chooseAction(['拍摄', '从相册选择'], { cancelText: '取消' })
  if (source < 0) return
  if (uploader.fileList.some(({ status }) => status === 'uploading')) return void toast('请先等待图片处理完成')
  await (source === 0 ? shoot() : withCameraPermission(() => uploader.pick('album')))
}

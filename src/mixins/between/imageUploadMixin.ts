import { computed, ref } from 'vue'
import { withCameraPermission } from '@/common/permission/permissionServices'
import { onCameraPhotos, type WatermarkPointInfo } from '@/common/photos/cameraSession'
import { chooseImages, photosAtOnce, type PickedImage, toPickedImages } from '@/common/photos/pickPhotos'
import { takePhoto } from '@/common/photos/takePhoto'
import { uploadDocuments } from '@/common/upload/documents'
import { monthFolder } from '@/common/upload/oss/oss'
import { chooseAction, toast, useBusy } from '@/runtime'

interface ImageUploadHooks {
  /** Number of photos that the record takes; 20 by default. */
  getMaxImages?: () => number
  getUploadPath?: () => string
  /** Returns the address of the small copy that the server has made of a photo. */
  thumbOf?: (url: string) => string | undefined
  /** Returns the texts that the camera prints on a photo; undefined: no photo may be taken yet. */
  getPointInfo?: () => Promise<WatermarkPointInfo | undefined>
}

/**
 * Handles the photos in the form of a teamwork record, shown by `photo-grid` with an `add-photo` tile. Photos that were picked
 * together are uploaded together: if one of them fails, none is kept.
 */
export function imageUploadMixin(
  form: { imageList: string[] },
  { getMaxImages = () => 20, getUploadPath = () => monthFolder('0/teamwork/images'), thumbOf, getPointInfo }: ImageUploadHooks = {},
) {
  const images = computed(() => form.imageList.map((url) => ({ url, thumb: thumbOf?.(url) })))
  const isUploading = ref(false)
  const cover = useBusy()

  const freePlaces = () => getMaxImages() - form.imageList.length

  /** Lets the user take photos or choose them from the album. */
  async function addImages(): Promise<void> {
    const source = await chooseAction(['拍摄', '从相册选择'], { cancelText: '取消' })
    if (source === 0) await handleGoCamera()
    if (source === 1) await handleUploadImgs()
  }

  async function handleGoCamera(): Promise<void> {
    const watermarkPointInfo = await getPointInfo?.()
    if (getPointInfo && !watermarkPointInfo) return
    const onSuccess = ({ file }: { file: PickedImage[] }) => void uploadSelectedImages(file)
    // Shows no failure: the user has already seen why there is no photo.
    await takePhoto({ unionCode: 'teamwork.100', type: 'process', maxCount: freePlaces(), watermarkPointInfo, onSuccess }).catch(
      () => undefined,
    )
  }

  async function handleUploadImgs(): Promise<void> {
    const free = freePlaces()
    if (free <= 0) return void toast(`最多只能上传${getMaxImages()}张图片，请删除部分图片后再上传`, { duration: 3000 })
    const refusal = await withCameraPermission().then(
      () => undefined,
      () => '相册权限申请失败，请前往系统设置开启',
    )
    if (refusal) return void toast(refusal, { duration: 2500 })
    try {
      const { tempFiles } = await chooseImages({ count: Math.min(photosAtOnce, free), sourceType: ['album'] })
      await uploadSelectedImages(tempFiles)
    } catch (failure) {
      if ((failure as { errMsg?: string })?.errMsg?.includes('cancel')) return
      console.error('[imageUploadMixin]', failure)
      void toast('打开相册失败，请检查相册权限', { duration: 2500 })
    }
  }

  async function uploadSelectedImages(files: unknown): Promise<void> {
    const { file: chosen } = toPickedImages(files)
    if (!chosen.length) return
    isUploading.value = true
    const { uploaded, failed, toastShown } = await uploadDocuments(chosen, getUploadPath(), { allOrNothing: true, cover }).finally(
      () => (isUploading.value = false),
    )
    if (failed.length) return void (toastShown || toast('图片上传失败'))
    // Two copies of a photo may get the same address in the storage.
    form.imageList = [...new Set([...form.imageList, ...uploaded.map(({ url }) => url)])]
  }

  // Takes over photos that the camera page has left behind, because the form's `onSuccess` was gone by then.
  onCameraPhotos(({ file }) => {
    if (file.length <= freePlaces()) return void uploadSelectedImages(file)
    void toast(`最多只能上传${getMaxImages()}张图片，当前已有${form.imageList.length}张，请删除部分图片后再拍摄`, { duration: 3000 })
  })

  /** Tells whether photos are still being uploaded. If so, shows a toast. */
  function checkImageUploading(): boolean {
    if (isUploading.value) void toast('图片正在上传中，请稍后', { duration: 2000 })
    return isUploading.value
  }

  /** Tells whether the form has at most `limit` photos. If not, shows a toast. */
  function validateImageCount(limit = 20): boolean {
    const count = form.imageList.length
    if (count > limit) void toast(`最多只能上传${limit}张图片，当前有${count}张，请删除${count - limit}张图片后再提交`, { duration: 3000 })
    return count <= limit
  }

  return {
    images,
    addImages,
    checkImageUploading,
    validateImageCount,
    handleDeleteImage: (position: number) => void (form.imageList = form.imageList.filter((_, other) => other !== position)),
  }
}

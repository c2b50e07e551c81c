import { fetchCommunityQrImage } from '@/common/api/res'
import { sayFailure } from '@/common/utils/requestFailures'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { usePictureShare } from '@/mixins/between/usePictureShare'
import { previewImages } from '@/runtime'

/** Loads a community's QR code as a data URL. Returns undefined if there is none, or after a failure, which a toast has reported. */
async function loadImage(communityId: number): Promise<string | undefined> {
  const reply: { data?: string | null; result?: string } = (await fetchCommunityQrImage(communityId).catch(sayFailure)) ?? {}
  const image = reply.data || reply.result
  return image && !/^data:[^/;,]+\/[^;,]+;/.test(image) ? `data:image/png;base64,${image}` : image || undefined
}

/** Shows a community's QR code, or sends it to a WeChat chat. */
export function useCommunityQr() {
  const sharePicture = usePictureShare()

  const viewQr = useLoadAndOpen(loadImage, (image) => image && previewImages({ urls: [image] }), { busy: '加载中' })

  const shareQr = (communityId: number) => sharePicture(() => loadImage(communityId), `${communityId || 0}/shareImages`)

  return { viewQr, shareQr }
}

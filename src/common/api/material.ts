// Notices, short links, codes for uploads, and settings for the watermarks of photos.
import { requestClient, type PageOfRows, type RequestConfig } from '@/common/utils/request'

// --- Notices of a community

export const materialNoticeListPath = '/material/notice/list'
export const materialNoticeDetailPath = '/material/notice/detail'
export const materialNoticeConvertPath = '/material/notice/convert'

export interface CommunityNotice {
  noticeId: number | string
  title: string
  publishTime: string
  /** Address of its picture. */
  image?: string
}

interface CommunityNoticeDetail {
  title: string
  /** `article` is the address of its text. */
  content?: { article: string }[] | null
}

export const listCommunityNotices = (query: { communityId: number | string; pageNo: number; pageSize: number }) =>
  requestClient.get<PageOfRows<CommunityNotice>>(materialNoticeListPath, query)
export const fetchCommunityNotice = (id: number | string) =>
  requestClient.get<CommunityNoticeDetail | null>(materialNoticeDetailPath, { id })
/** Returns the address of a web page that shows an article. */
export const convertNoticeArticle = (url: string) => requestClient.post<string | null>(materialNoticeConvertPath, { url })

// --- Uploads and photos

export const secOssTempCodePath = '/sec/oss/temp/code'
export const materialWatermarkConfigListPath = '/material/watermark/config/list'

/** Returns a code that permits one upload. */
export const fetchTempCode = (config?: RequestConfig) =>
  requestClient.get<string>(secOssTempCodePath, {}, { ...config, outlivesPage: true })
export const listWatermarkConfigs = (body: { pluginId: string; topics: { code: string; types: string[] }[] }) =>
  requestClient.post(materialWatermarkConfigListPath, body)

// --- Short links

export const materialShortUrlCreatePath = '/material/short/url/create'

export const createShortUrl = (longurl: string) => requestClient.post<{ shotUrl: string }>(materialShortUrlCreatePath, { longurl })

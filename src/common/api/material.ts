// Notices, short links, and what uploads and photos need.
import { requestClient } from '@/common/utils/request'

// --- Notices of a community

export const materialNoticeListPath = '/material/notice/list'
export const materialNoticeDetailPath = '/material/notice/detail'
export const materialNoticeConvertPath = '/material/notice/convert'

// --- Uploads and photos

export const secOssTempCodePath = '/sec/oss/temp/code'
export const materialWatermarkConfigListPath = '/material/watermark/config/list'

/** The code that one upload is allowed with. */
export const fetchTempCode = () => requestClient.get<string>(secOssTempCodePath)
export const listWatermarkConfigs = (body: { pluginId: string; topics: { code: string; types: string[] }[] }) =>
  requestClient.post(materialWatermarkConfigListPath, body)

// --- Short links

export const materialShortUrlCreatePath = '/material/short/url/create'

export const createShortUrl = <T = unknown>(body: object) => requestClient.post<T>(materialShortUrlCreatePath, body)

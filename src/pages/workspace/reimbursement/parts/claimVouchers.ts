import type { ClaimedVoucher, VoucherFile } from '@/common/api/settle'
import { fileNameOf } from '@/common/utils/download'
import { isImageFileName } from '@/common/utils/utils'

export type SentVoucher = ClaimedVoucher & VoucherFile

/** Without an address there is nothing to see; without a name the address gives one. */
export const sentVouchers = (files: ClaimedVoucher[] | null | undefined): SentVoucher[] =>
  (files ?? []).filter(({ url }) => url).map(({ url = '', name, ext }) => ({ url, name: name || fileNameOf(url) || '-', ext }))

/** Address, name or ending may tell: any of them may lack it. */
export const isImageVoucher = ({ url, name, ext }: SentVoucher): boolean => [url, name, `.${ext}`].some(isImageFileName)

/** The kind of a document in at most four capitals. */
export const getFileExt = ({ name, ext }: SentVoucher): string =>
  (ext || /\.([a-z\d]+)$/i.exec(name)?.[1] || '文件').toUpperCase().slice(0, 4)

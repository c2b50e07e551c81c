import type { ClaimedVoucher, VoucherFile } from '@/common/api/settle'
import { fileNameOf } from '@/common/utils/download'
import { isImageFileName } from '@/common/utils/utils'

export type SentVoucher = ClaimedVoucher & VoucherFile

/** Returns the vouchers that can be opened. A missing name is taken from the address. */
export const sentVouchers = (files: ClaimedVoucher[] | null | undefined): SentVoucher[] =>
  (files ?? []).filter(({ url }) => url).map(({ url = '', name, ext }) => ({ url, name: name || fileNameOf(url) || '-', ext }))

/** Tells whether a voucher is a picture: its address, its name or its extension has an ending such as "png". */
export const isImageVoucher = ({ url, name, ext }: SentVoucher): boolean => [url, name, `.${ext}`].some(isImageFileName)

/**
 * Returns the ending of a document in capitals, cut to four letters, such as "XLSX". Returns "文件" if neither `ext` nor `name` has an
 * ending.
 */
export const getFileExt = ({ name, ext }: SentVoucher): string =>
  (ext || /\.([a-z\d]+)$/i.exec(name)?.[1] || '文件').toUpperCase().slice(0, 4)

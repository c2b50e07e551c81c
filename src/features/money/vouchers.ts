import type { VoucherFile } from '@/common/api/settle'

/** Voucher of a form. Documents are listed by name, images are shown. */
export interface Voucher extends VoucherFile {
  type: 'image' | 'file'
}

/** Messages after a failed upload. */
export const uploadFailures: Record<Voucher['type'], string> = { image: '图片上传错误，请重新上传', file: '文件上传失败，请重试' }

/** Returns the vouchers in the form in which a declaration is sent. */
export const filesOfVouchers = (vouchers: Voucher[]): VoucherFile[] => vouchers.map(({ name, url }) => ({ name, url }))

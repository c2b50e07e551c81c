import type { VoucherFile } from '@/common/api/settle'

/** A voucher of a form. Documents are listed by name, images are shown. */
export interface Voucher extends VoucherFile {
  type: 'image' | 'file'
}

/** What is said when they couldn't be uploaded. */
export const uploadFailures: Record<Voucher['type'], string> = { image: '图片上传错误，请重新上传', file: '文件上传失败，请重试' }

/** As a declaration carries them. */
export const filesOfVouchers = (vouchers: Voucher[]): VoucherFile[] => vouchers.map(({ name, url }) => ({ name, url }))

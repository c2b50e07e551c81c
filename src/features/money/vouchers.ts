import type { VoucherFile } from '@/common/api/settle'

/** A voucher of a form. Documents are listed by name, images are shown. */
export interface Voucher extends VoucherFile {
  type: 'image' | 'file'
}

/** As a declaration carries them. */
export const filesOfVouchers = (vouchers: Voucher[]): VoucherFile[] => vouchers.map(({ name, url }) => ({ name, url }))

import { collection } from '../../collection'

export interface QrcodeLogin {
  key: string
  /** 1 waiting for a scan, 2 scanned, 3 confirmed, -1 cancelled. */
  status: number
  createdAt: number
  phone?: string
  avatar?: string
  tempToken?: string
  token?: string
}

export const qrcodeLogins = collection<QrcodeLogin>(() => [
  // This key changes an address if a page forgets to escape the key.
  { key: 'PDA-7F&type=login', status: 1, createdAt: Date.now() + 86400_000 },
])

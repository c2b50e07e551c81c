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
  // A key is whatever a terminal made of it: this one would change an address that it isn't escaped in.
  { key: 'PDA-7F&type=login', status: 1, createdAt: Date.now() + 86400_000 },
])

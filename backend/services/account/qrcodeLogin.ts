/*
 * Moves each QR login through its states: 1 when the key is made, 2 once scanned, 3 once
 * confirmed, and -1 when cancelled. The terminal polls with its key while the phone calls
 * preconfirm and then confirm. Later steps find the entry through alive, so unknown, cancelled and
 * expired keys look the same.
 */
import { randomUUID } from 'node:crypto'
import type { QrLoginStatus } from '@/common/api/account'
import { qrcodeLogins, type QrcodeLogin } from '../../records/account/qrcodeLogins'
import { service, withoutLogin } from '../../service'
import { startLogin } from '../../sessions'

/**
 * Three minutes in milliseconds, counted from the creation of the key; a scan doesn't extend them.
 */
const lifetime = 180_000
const invalid: Pick<QrcodeLogin, 'status'> & Partial<QrcodeLogin> = { status: -1 }

const alive = (matches: (entry: QrcodeLogin) => boolean) =>
  qrcodeLogins.find((entry) => matches(entry) && entry.status > 0 && Date.now() - entry.createdAt < lifetime)

/** Logs in a terminal by QR code: the terminal shows a key, and a user scans and confirms the key on a phone that is logged in. */
export default service({
  'GET /sec/login/qrcode/captcha': withoutLogin(() => {
    const key = randomUUID()
    qrcodeLogins.push({ key, status: 1, createdAt: Date.now() })
    return { key }
  }),

  'GET /sec/login/qrcode/status': withoutLogin(({ query }): QrLoginStatus => {
    const { status, phone = '', avatar = '', token = '' } = alive(({ key }) => key === query.key) ?? invalid
    return { status, phone, avatar, token }
  }),

  'POST /sec/login/qrcode/preconfirm': ({ body, user }) => {
    // Status 2 is accepted again: a second scan replaces the tempToken, and the earlier one no
    // longer confirms.
    const entry = alive(({ key, status }) => key === body.key && status < 3)
    if (!entry) return invalid
    Object.assign(entry, { status: 2, phone: user.phone, avatar: user.avatar, tempToken: randomUUID() })
    return { status: entry.status, tempToken: entry.tempToken }
  },

  'POST /sec/login/qrcode/confirm': ({ body, user }) => {
    const entry = alive(({ tempToken, status }) => status === 2 && tempToken === body.tempToken)
    if (!entry) return invalid
    // The token isn't in this reply. The terminal picks it up with its next status poll.
    Object.assign(entry, { status: 3, token: startLogin(user.opId) })
    return { status: entry.status }
  },

  'POST /sec/login/qrcode/cancel': withoutLogin(({ body }) => {
    const entry = alive(({ key, status }) => key === body.key && status < 3)
    if (entry) entry.status = -1
  }),
})

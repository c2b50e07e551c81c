import { randomUUID } from 'node:crypto'
import type { QrAuthRequest } from '@/common/api/account'
import { qrcodeRequests } from '../../records/account/qrcodeRequests'
import { fail, service } from '../../service'

const invalid = { status: -1 }

/**
 * Grants a client more rights than its own user has: the client shows a code, and a user with these rights scans the code and grants
 * them.
 */
export default service({
  'POST /sec/auth/qrcode/preconfirm': ({ body }): QrAuthRequest | typeof invalid => {
    const request = qrcodeRequests.find(({ key }) => key === body.key)
    if (request?.refusal) fail(request.refusal[1], request.refusal[0])
    if (!request || request.expired) return invalid
    request.tempToken = randomUUID()
    return { status: 2, tempToken: request.tempToken, desc: request.desc }
  },

  'POST /sec/auth/qrcode/confirm': ({ body }) => {
    const request = qrcodeRequests.find(({ tempToken, expired }) => !expired && tempToken && tempToken === body.tempToken)
    if (!request) return invalid
    Object.assign(request, { limit: body.limit, expired: true })
    return { status: 3 }
  },

  'POST /sec/auth/qrcode/cancel': ({ body }) => {
    const request = qrcodeRequests.find(({ key }) => key === body.key)
    if (request) request.expired = true
  },
})

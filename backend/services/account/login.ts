/*
 * Logs users in by password, WeChat or Apple ID, logs them out, and returns the record of the
 * current user. The three ways differ in how they find the user, but a known user passes through
 * login(), which checks the device before a session starts.
 */
import type { AppleLogin, DirectLogin, UserRecord, WechatLogin, WechatLoginReply } from '@/common/api/account'
import { nextId } from '../../collection'
import { organisations } from '../../records/account/organisations'
import { maskPhone, newUser, userByLogin, users, type User } from '../../records/account/users'
import { fail, service, withoutLogin } from '../../service'
import { endLogin, startLogin } from '../../sessions'

/** Returns a token, unless the account has to accept this device first. */
function login(user: User, device: string): string {
  // A user without a device list may use any device. With a list, an unlisted device gets code
  // 1000 and the login as data.
  if (user.devices && !user.devices.includes(device)) fail('当前设备未验证', '1000', user.login)
  return startLogin(user.opId)
}

export default service({
  'POST /sec/login/direct/ma': withoutLogin<DirectLogin>(({ body }) => {
    const user = userByLogin(body.phone) ?? fail('该手机号未注册', '1001')
    if (user.password !== body.password) fail('手机号或密码错误', '1002')
    return login(user, body.clientCode)
  }),

  'POST /sec/login/wechat/quick/ma': withoutLogin<WechatLogin>(({ body }): WechatLoginReply => {
    const user = users.find(({ wechatId }) => wechatId === body.code)
    // A stranger gets no account here, only the code back as thirdId, whereas the Apple login
    // creates an account at once.
    return user
      ? { hasRegister: true, token: login(user, body.clientCode), thirdId: '' }
      : { hasRegister: false, token: '', thirdId: body.code }
  }),

  'POST /sec/login/apple/quick/ma': withoutLogin<AppleLogin>(({ body }) => {
    const appleId = body.openId
    const user = users.find((entry) => entry.appleId === appleId)
    if (user) return login(user, body.clientCode)
    // Puts the family name first, without a space: 王 and 芳 give 王芳. The last fallback needs ||,
    // because two missing names leave an empty text, which ?? would keep.
    const name = `${body.familyName ?? ''}${body.givenName ?? ''}` || 'Apple 用户'
    const stranger = newUser({ opId: nextId(users, 'opId'), login: '', name, password: '', appleId })
    users.push(stranger)
    return startLogin(stranger.opId)
  }),

  'POST /sec/logout/ma': ({ token }) => endLogin(token),

  'GET /sec/ma/user/info': ({ user }): UserRecord => {
    const { opId, opCode, phone, name, nick, avatar, orgId, opMode } = user
    // Relies on the orgId of each user belonging to an existing organisation; otherwise the next
    // line throws.
    const orgInfo = organisations.find((organisation) => organisation.orgId === orgId)!
    const { orgName, parentOrgType } = orgInfo
    const userInfo = { opId, opCode, phone, maskPhone: maskPhone(phone), name, nick, avatar, orgId, orgName, parentOrgType }
    return { userInfo, orgInfo, opMode }
  },
})

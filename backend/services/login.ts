/*
 * Logs users in by phone and password, ends their sessions and describes the user who is logged
 * in. `login` makes the device check before it starts a session, so code that gets its token there
 * can't skip the check.
 */
import { organisations } from '../records/organisations'
import { maskPhone, userByLogin, type User } from '../records/users'
import { fail, service, withoutLogin } from '../service'
import { endLogin, startLogin } from '../sessions'

interface DirectLogin {
  phone: string
  password: string
  clientCode: string
}

/** A token, unless the account has to accept this device first. */
export function login(user: User, device: string): string {
  // An account without a device list may use any device, but an empty list lets none through.
  if (user.devices && !user.devices.includes(device)) fail('当前设备未验证', '1000', user.login)
  return startLogin(user.opId)
}

export default service({
  'POST /sec/login/direct/ma': withoutLogin(({ body }: { body: DirectLogin }) => {
    const user = userByLogin(body.phone)
    if (!user) fail('该手机号未注册', '1001')
    if (user.password !== body.password) fail('手机号或密码错误', '1002')
    return login(user, body.clientCode)
  }),

  'POST /sec/logout/ma': ({ token }) => endLogin(token),

  'GET /sec/ma/user/info': ({ user }) => {
    // The fields named here are kept out of `userInfo`. Any other field of a user is sent, so a
    // new one that must stay on the server has to be added to this list.
    const { password, devices, wechatId, appleId, login: loginPhone, role, points, opMode, ...userInfo } = user
    const orgInfo = organisations.find(({ orgId }) => orgId === user.orgId)!
    const { orgName, parentOrgType } = orgInfo
    return { userInfo: { ...userInfo, maskPhone: maskPhone(user.phone), orgName, parentOrgType }, orgInfo, opMode }
  },
})

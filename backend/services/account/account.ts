/*
 * Handles registration, password changes, the linking of outside logins and the removal of
 * accounts. Handlers that take a phone number with a code call `checkCode` before they touch a
 * user, and they then change the user record in place. Passwords pass through `newPassword`, which
 * tests the readable text but hands back the digest to store. Linking an Apple login takes two
 * calls: the first notes the target account in `boundTo`, the second starts a login for it.
 */
import type {
  ForgottenPasswordChange,
  PasswordChange,
  PasswordPair,
  PhoneProof,
  PhoneRegistration,
  WechatRegistration,
} from '@/common/api/account'
import { checkCode } from '../../records/account/sms'
import { newUser, userByLogin, users, type User } from '../../records/account/users'
import { nextId, remove } from '../../collection'
import { fail, service, withoutLogin, type Call } from '../../service'
import { endLogin, endLoginsOf, startLogin } from '../../sessions'

const known = (phone: unknown): User => userByLogin(phone) ?? fail('该手机号未注册')

/** Returns the digest of a new password. Fails if the password breaks the rules. */
function newPassword({ password, encrypt }: PasswordPair): string {
  const decoded = (text: string) => Buffer.from(text, 'base64').toString()
  // `encrypt` is base64 twice, with one extra character in front of the inner text. For abc12345
  // the inner text is "YWJjMTIzNDU="; the first decoding yields it with the extra character, which
  // `slice` drops before the second decoding.
  const plain = decoded(decoded(encrypt).slice(1))
  // Counts digits, letters of either case, and everything else as three kinds. The password
  // abc12345 has 8 characters and two kinds, so it passes; 12345678 has one kind and fails.
  const kinds = [/\d/, /[a-z]/i, /[^\da-z]/i].filter((kind) => kind.test(plain)).length
  if (plain.length < 8 || plain.length > 14 || kinds < 2) fail('密码须为8-14位数字、字母或符号至少2种组成')
  // The digest is kept as it was sent, because the password check compares a sent digest directly
  // with the stored one.
  return password
}

export default service({
  'POST /sec/phone/register/check': withoutLogin(({ body }) => Boolean(userByLogin(body.phone))),

  'POST /sec/phone/register': withoutLogin<PhoneRegistration>(({ body }) => {
    checkCode(body.phone, body.checkCode, body.validCode)
    if (userByLogin(body.phone)) fail('该手机号已注册')
    const login = String(body.phone).trim()
    users.push(newUser({ opId: nextId(users, 'opId'), login, name: body.nick, password: newPassword(body) }))
  }),

  'POST /sec/ma/register/client/bysms': withoutLogin<PhoneProof & { clientCode: string }>(({ body }) => {
    checkCode(body.phone, body.checkCode, body.validCode)
    // A user without a list of devices stays without one; nothing is added.
    known(body.phone).devices?.push(body.clientCode)
  }),

  'POST /sec/ma/user/pwd/change': withoutLogin<ForgottenPasswordChange>(({ body }) => {
    checkCode(body.phone, body.checkCode, body.validCode)
    known(body.phone).password = newPassword(body)
  }),

  'POST /sec/wechat/quicklogin/register': withoutLogin<WechatRegistration>(({ body }) => {
    checkCode(body.phoneNum, body.smsId, body.verificationCode)
    const user = known(body.phoneNum)
    user.wechatId = body.wechatId
    return startLogin(user.opId)
  }),

  // The account of the entered number takes over the Apple login. The next call (`switch`) logs the user in to this account.
  'POST /sec/bind/phone/ma': ({ body, user }: Call<PhoneProof>) => {
    checkCode(body.phone, body.checkCode, body.validCode)
    const account = known(body.phone)
    // The Apple login must be copied before the next line clears it. After both steps only the
    // account of the entered number holds it.
    account.appleId = user.appleId
    user.appleId = undefined
    user.boundTo = account.opId
  },

  'POST /sec/login/ma/switch': ({ user, token }) => {
    // The old token ends here, so the caller has to go on with the login returned below. Without a
    // bound account the same user is logged in again.
    endLogin(token)
    return startLogin(user.boundTo ?? user.opId)
  },

  'POST /sec/ma/user/info/update': ({ body, user }) => {
    // An empty or absent nick leaves both names as they are; otherwise the two change together.
    if (body.nick) Object.assign(user, { nick: body.nick, name: body.nick })
    if (body.avatar) user.avatar = body.avatar
  },

  'POST /sec/ma/user/password/check': ({ body, user }) => body.password === user.password,

  'POST /sec/ma/user/phone/pwd/change': ({ body, user }: Call<PasswordChange>) => {
    user.password = newPassword(body)
  },

  'POST /sec/ma/user/remove': ({ user }) => {
    remove(users, ({ opId }) => opId === user.opId)
    // Removing the record doesn't end the user's logins, so they are ended separately.
    endLoginsOf(user.opId)
  },
})

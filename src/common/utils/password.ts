import { md5 } from 'js-md5'
import type { PasswordPair } from '@/common/api/account'
import { textToBase64 } from './textToBase64'

export const passwordDigest = (password: string) => md5(password)

/** Returns a new password in a form that the server can decode: Base64 of "M" and the Base64 of the text. */
const encodedPassword = (password: string) => btoa(`M${textToBase64(password)}`)

/** Returns a new password in the two forms that the server requires. */
export const passwordPair = (password: string): PasswordPair => ({ password: passwordDigest(password), encrypt: encodedPassword(password) })

/** The server's rule for new passwords. Only the server checks this rule. */
export const newPasswordHint = '8-14位数字、字母或符号至少2种组成'
export const syncPasswordText = '同步修改各系统（第三方专业、业委会工作、Corvane等）中的全部账号密码'

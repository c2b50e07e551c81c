import { md5 } from 'js-md5'
import type { PasswordPair } from '@/common/api/account'
import { textToBase64 } from './textToBase64'

export const passwordDigest = (password: string) => md5(password)

/** The reversible copy that the server wants wherever a password is set: Base64 of "M" and the Base64 of the text. */
const encodedPassword = (password: string) => btoa(`M${textToBase64(password)}`)

/** A new password, as it is sent wherever one is set. */
export const passwordPair = (password: string): PasswordPair => ({ password: passwordDigest(password), encrypt: encodedPassword(password) })

/** The server's rule for a new one; only the server checks it. */
export const newPasswordHint = '8-14位数字、字母或符号至少2种组成'
export const syncPasswordText = '同步修改各系统（第三方专业、业委会工作、Corvane等）中的全部账号密码'

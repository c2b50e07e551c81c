/** The server's rule for passwords; only the server checks it. */
export const newPasswordHint = '8-14位数字、字母或符号至少2种组成'

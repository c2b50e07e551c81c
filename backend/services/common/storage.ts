/*
 * Hands out codes for single uploads and takes in the files. A client first fetches a code, then
 * sends it together with the file in a second request, which needs no login. Both requests share
 * the list of open codes, and a finished upload adds its path, type and bytes to `storedFiles`.
 */
import { randomUUID } from 'node:crypto'
import { collection } from '../../collection'
import { digest } from '../../records/account/users'
import { storedFiles, typeOf } from '../../files'
import { service, withoutLogin } from '../../service'

const uploadCodes = collection<string>(() => [])

/** Object storage: a separate service, which asks only for a code for each upload. */
export default service({
  'GET /sec/oss/temp/code': () => {
    const code = randomUUID()
    uploadCodes.push(code)
    return code
  },

  'POST /oss/upload': withoutLogin(async ({ body, origin }) => {
    const code = uploadCodes.indexOf(body.code)
    if (code < 0) return Response.json({ retcode: 1, message: '上传码无效或已使用' })
    if (!(body.file instanceof File)) return Response.json({ retcode: 1, message: '没有收到文件' })
    // Used up only after both checks, so a request without a file leaves its code valid for
    // another attempt.
    uploadCodes.splice(code, 1)
    const content = new Uint8Array(await body.file.arrayBuffer())
    // Runs of slashes shrink to one: path "/a/" and filename "b.png" give "/a/b.png".
    const path = `/${body.path}/${body.filename}`.replace(/\/{2,}/g, '/')
    storedFiles.push({ path, type: typeOf(path), content })
    return Response.json({
      retcode: 0,
      md5: digest(content),
      domain: `${origin}/oss`,
      path: `/group1${path}`,
      size: content.length,
    })
  }),
})

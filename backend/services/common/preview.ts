import { service, withoutLogin } from '../../service'

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Stands for the service that turns documents into pages: it tells which document it was asked for. */
export default service({
  'GET /onlinePreview': withoutLogin(({ query }) => {
    const address = escaped(Buffer.from(query.url ?? '', 'base64').toString())
    const safe = /^https?:/.test(address)
    const page = `<!doctype html>
<html lang="zh-Hans"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>文档预览</title>
<body style="margin:16px;color:#22252e;font:15px/22px sans-serif;overflow-wrap:anywhere">
<h1 style="font-size:17px">文档预览</h1>
<p id="address">${address}</p>
${safe ? `<p><a style="color:#005cf3" href="${address}">打开原文件</a></p>` : ''}`
    return new Response(page, { headers: { 'Content-Type': 'text/html; charset=UTF-8' } })
  }),
})

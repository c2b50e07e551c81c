import { escaped, htmlPage } from '../../htmlPage'
import { service, withoutLogin } from '../../service'

/** Stands for the service that turns documents into pages: shows the address of the requested document. */
export default service({
  'GET /onlinePreview': withoutLogin(({ query }) => {
    const address = escaped(Buffer.from(query.url ?? '', 'base64').toString())
    const original = /^https?:/.test(address)
      ? `<p><a style="color:#005cf3" href="${address}" target="_blank" rel="noopener">打开原文件</a></p>`
      : ''
    return htmlPage('文档预览', `<p id="address">${address}</p>\n${original}`)
  }),
})

import { collection } from '../../collection'
import { fail, service, withoutLogin } from '../../service'

/** Long addresses. A short link names the place of its address in this list. */
const links = collection<string>(() => [])

export default service({
  'POST /material/short/url/create': ({ body, origin }) => {
    if (!/^https?:/.test(body.longurl)) fail('链接地址不正确')
    if (!links.includes(body.longurl)) links.push(body.longurl)
    return { shotUrl: `${origin}/s/link?n=${links.indexOf(body.longurl) + 1}` }
  },

  'GET /s/link': withoutLogin(({ query }) => Response.redirect(links[Number(query.n) - 1] ?? fail('链接已失效'))),
})

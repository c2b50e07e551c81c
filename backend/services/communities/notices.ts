/*
 * Lists the notices of a community and serves each as details or as a page of its own. The details
 * give the address of the article, `convert` turns this address into the one of the page, and the
 * page opens without a login.
 */
import { communityById } from '../../records/communities/communities'
import { noticePage, notices, noticesOf } from '../../records/communities/notices'
import { escaped, htmlPage } from '../../htmlPage'
import { fail, pageOf, service, withoutLogin } from '../../service'

/**
 * Ids from a query are text, so they are converted before the comparison. An unknown id ends the
 * request with an error.
 */
const noticeById = (id: unknown) => notices.find(({ noticeId }) => noticeId === Number(id)) ?? fail('公告不存在')

export default service({
  'GET /material/notice/list': ({ query }) => pageOf(noticesOf(query.communityId), query),

  'GET /material/notice/detail': ({ query }) => {
    const { title, article } = noticeById(query.id)
    // A notice without an article gets an empty list, not a list with an empty entry.
    return { title, content: article ? [{ article }] : [] }
  },

  'POST /material/notice/convert': ({ body, origin }) =>
    noticePage(origin, notices.find(({ article }) => article === body.url) ?? fail('公告内容不存在')),

  'GET /material/notice/page': withoutLogin(({ query }) => {
    const { title, communityId, publishTime } = noticeById(query.id)
    const { name } = communityById(communityId)
    // The second argument is markup, so names that people have typed must be escaped before they
    // go in.
    return htmlPage(
      title,
      `<p>${publishTime}</p>\n<p>各位业主：</p>\n<p>现将“${escaped(title)}”公告如下，请互相转告。</p>\n<p>${escaped(name)}业主大会筹备组</p>`,
    )
  }),
})

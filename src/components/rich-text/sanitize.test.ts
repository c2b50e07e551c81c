// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { renderMarkdown } from './markdown'
import { sanitize, writtenText } from './sanitize'

test.each([
  ['scripts', '<p>公告<script>alert(1)</script></p>', '<p>公告</p>'],
  ['event attributes', '<img src="https://a.cn/1.png" onerror="alert(1)">', '<img src="https://a.cn/1.png">'],
  ['addresses that run something', '<a href="javascript:alert(1)">打开</a>', '<a>打开</a>'],
  ['frames and forms', '<iframe src="https://a.cn"></iframe><form><input></form>文字', '文字'],
  ['styles for the whole page', '<style>* { color: red }</style><b class="card" id="app">文字</b>', '<b>文字</b>'],
  [
    'styles that reach beyond the text',
    '<p style="position:fixed;top:0;color:red;margin-top:-900px;background:url(https://a.cn)">文字</p>',
    '<p style="color:red">文字</p>',
  ],
])('drops %s', (_name, written, kept) => expect(sanitize(written)).toBe(kept))

test('line feeds stay inside a text and go between tags, unless all white space is meant', () => {
  const written = '　　<p>第一行\n第二行</p>\n\n<p>第三行</p>'
  expect(sanitize(written)).toBe('<p>第一行\n第二行</p><p>第三行</p>')
  expect(sanitize(written, { keepSpaces: true })).toBe(written)
})

test('Markdown takes the same road', async () => {
  expect(sanitize(await renderMarkdown('**加粗** <img src=x onerror=alert(1)>[链接](javascript:alert(1))'))).toBe(
    '<p><strong>加粗</strong> <img src="x"><a>链接</a></p>',
  )
})

test.each([
  ['<p><br></p>', ''],
  ['<p></p><p>&nbsp;</p>', ''],
  ['<p><img src="https://a.cn/1.png"></p>', '<p><img src="https://a.cn/1.png"></p>'],
  ['<p onclick="alert(1)">您好</p>', '<p>您好</p>'],
])('an editor that shows %s holds "%s"', (html, text) => expect(writtenText(html)).toBe(text))

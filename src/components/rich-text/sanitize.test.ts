// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { renderMarkdown } from './markdown'
import { sanitize, writtenText } from './sanitize'

// Each row holds the title, the written HTML and the exact string expected back, so a change in
// attribute order or quoting fails too. Players follow rules of their own: they gain controls even
// if written without them, and an unusable source stays as a bare tag beside a usable one, but a
// player with no usable address at all disappears.
test.each([
  ['scripts', '<p>公告<script>alert(1)</script></p>', '<p>公告</p>'],
  ['event attributes', '<img src="https://a.cn/1.png" onerror="alert(1)">', '<img src="https://a.cn/1.png">'],
  ['addresses that run scripts', '<a href="javascript:alert(1)">打开</a>', '<a>打开</a>'],
  ['frames and forms', '<iframe src="https://a.cn"></iframe><form><input></form>文字', '文字'],
  ['styles for the whole page', '<style>* { color: red }</style><b class="card" id="app">文字</b>', '<b>文字</b>'],
  [
    'styles that reach beyond the text',
    '<p style="position:fixed;top:0;color:red;margin-top:-900px;background:url(https://a.cn)">文字</p>',
    '<p style="color:red">文字</p>',
  ],
  [
    'attributes that let a video play by itself or run scripts',
    '<video src="//a.cn/1.mp4" autoplay loop onplay="alert(1)" poster="javascript:alert(1)"></video>',
    '<video src="//a.cn/1.mp4" loop="" controls=""></video>',
  ],
  [
    'addresses of videos and recordings that are not on the web',
    '<audio><source src="data:audio/mp3;base64,AAAA"><source src="HTTPS://a.cn/1.mp3"></audio>',
    '<audio controls=""><source><source src="HTTPS://a.cn/1.mp3"></audio>',
  ],
  [
    'videos and recordings without an address on the web',
    '<video src="blob:https://a.cn/1"><source src="java\nscript:alert(1)"></video><audio src="/1.mp3"></audio><video></video>文字',
    '文字',
  ],
])('drops %s', (_name, written, kept) => expect(sanitize(written)).toBe(kept))

test('a video stays as it was written', () => {
  // The wrapper's data attribute, the size and the written value of controls must all survive,
  // since the result is compared with the input itself.
  const video =
    '<div data-w-e-type="video"><video poster="https://a.cn/1.png" controls="true" width="auto" height="300"><source src="https://a.cn/1.mp4" type="video/mp4"></video></div>'
  expect(writtenText(video)).toBe(video)
})

test('line feeds stay inside a text and are dropped between tags, unless all white space is kept', () => {
  // The text starts with two full-width spaces outside any tag; they go with the line feeds
  // between the paragraphs unless keepSpaces is set.
  const written = '　　<p>第一行\n第二行</p>\n\n<p>第三行</p>'
  expect(sanitize(written)).toBe('<p>第一行\n第二行</p><p>第三行</p>')
  expect(sanitize(written, { keepSpaces: true })).toBe(written)
})

test('Markdown is cleaned in the same way', async () => {
  // The renderer passes raw HTML through and turns the script address into a link, so only
  // sanitize removes both. The link keeps its text but loses its address.
  expect(sanitize(await renderMarkdown('**加粗** <img src=x onerror=alert(1)>[链接](javascript:alert(1))'))).toBe(
    '<p><strong>加粗</strong> <img src="x"><a>链接</a></p>',
  )
})

// The picture without words must count as content, and the last row shows that writtenText drops
// event attributes as well.
test.each([
  ['<p><br></p>', ''],
  ['<p></p><p>&nbsp;</p>', ''],
  ['<p><img src="https://a.cn/1.png"></p>', '<p><img src="https://a.cn/1.png"></p>'],
  ['<p onclick="alert(1)">您好</p>', '<p>您好</p>'],
])('an editor that shows %s holds "%s"', (html, text) => expect(writtenText(html)).toBe(text))

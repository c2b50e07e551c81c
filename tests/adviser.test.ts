/*
 * Sends questions to the adviser's chat and checks both what the page shows and which requests it
 * made. A question first asks the gate for permission and then goes to the chat, whose answer
 * arrives as a stream of events. The tests replace single responses with `app.next` before the
 * action that triggers them, so each failure hits the intended step. The last block hands the
 * adviser and some other user pages to the shared checks.
 */
import { type App, expect, test } from './support'
import { habits } from './habits'

const adviser = '/pages/user/aiAdviser/aiAdviser'
const profile = '/api/application/profile'
const gate = '/sec/openai/token/consume'
const firstChat = '/api/application/chat_message/chat-1'
/**
 * Shown as the adviser's answer when the gate or the chat fails.
 */
const closed = '该服务正在维护，暂停使用'

/**
 * Counts questions as well as answers: one question with its answer makes two bubbles.
 */
const bubbles = (app: App) => app.top.locator('.chat-bubble__text')
const field = (app: App) => app.top.getByPlaceholder('请输入您想要咨询的问题')

async function ask(app: App, question: string) {
  await field(app).fill(question)
  await app.tap('发送')
}

test("the adviser's answer appears as it is written, can be requested again and rated", async ({ app, page }) => {
  await app.login()
  await app.open(adviser)
  const suggested = app.top.locator('.adviser__questions > button')
  await expect(suggested).toHaveCount(3)
  await ask(app, '业主大会投票率不到三分之二怎么办？')
  await expect(bubbles(app)).toHaveCount(2)
  // While an answer is being written, a suggested question brings up a notice and isn't sent. The
  // counts of bubbles and of gate requests below would otherwise be higher.
  await suggested.first().click()
  await expect(page.getByText('正在回答您的问题，请稍后')).toBeVisible()
  // The inner text contains line breaks as the page shows them, so the pattern also checks that
  // the list is laid out in lines.
  await expect(bubbles(app).last()).toHaveText(
    /^可以在截止前延长表决期：\n1\. 由召集人.*\n.*不少于三天；\n3\. 逐户通知还没有投票的业主。$/,
    { useInnerText: true, timeout: 15_000 },
  )

  const votes = '/api/application/adviser/chat/chat-1/chat_record/answer-1/vote'
  for (const verdict of ['没有帮助', '有帮助']) {
    await app.tap(verdict)
    await expect(app.top.getByRole('button', { name: verdict, exact: true })).toHaveAttribute('aria-pressed', 'true')
  }
  // Two taps cause three requests, oldest first: the change to the other verdict sends -1 before
  // its own value.
  expect((await app.requests(votes)).map(({ body }) => body.vote_status)).toEqual([1, -1, 0])

  await app.tap('重新回答')
  await expect(bubbles(app).last()).toHaveText(/^换个说法：.*业主。$/s, { timeout: 15_000 })
  // The new answer takes the place of the old one.
  await expect(bubbles(app)).toHaveCount(2)
  // One for the question and one for its repetition.
  expect(await app.requests(gate)).toHaveLength(2)
  expect((await app.requests(firstChat)).map(({ body }) => body)).toEqual(
    [false, true].map((re_chat) => ({ message: '业主大会投票率不到三分之二怎么办？', re_chat, stream: true })),
  )
})

test('an answer that breaks off keeps the received text, and an empty answer shows an error', async ({ app }) => {
  await app.login()
  await app.open(adviser)
  // The stream begins with an event without content and stops in the middle of a JSON object. The
  // page must skip both and join the two pieces between them. The tags must show up as plain
  // characters.
  await app.next({
    path: firstChat,
    body: 'data: {"id":null,"content":null}\n\ndata: {"id":"a","content":"延长以后，"}\n\ndata: {"id":"a","content":"已投的票<b>仍然</b>有效"}\ndata: {"id":"a","con',
  })
  await ask(app, '还算数吗？')
  await expect(app.top.getByRole('button', { name: '重新回答' })).toBeVisible()
  await expect(bubbles(app).last()).toHaveText('延长以后，已投的票<b>仍然</b>有效')

  for (const order of [{ drop: true }, { status: 503 }, { status: 302 }]) {
    await app.next({ path: firstChat, ...order })
    await ask(app, '还算数吗？')
    // In this test the chat service has the same host as the API, so its 302 ends the session.
    if (order.status === 302) await expect.poll(() => app.pages()).toEqual(['pages/main/login/login'])
    else await expect(bubbles(app).last()).toHaveText(closed)
  }
})

test("a question that the adviser doesn't accept stays in its field", async ({ app }) => {
  await app.login()
  // Makes the greeting fail while the page opens; the end of the test expects it after all.
  await app.next({ path: profile, status: 502 })
  await app.open(adviser)
  const limitText = '今日提问次数已用完'
  for (const [order, said] of [
    [{ code: '0000', body: { open: true, accessAllowed: false, limitText } }, limitText],
    [{ status: 500 }, closed],
  ] as const) {
    // The gate refuses in two ways: by a regular answer that brings its own text, and by a server
    // error.
    await app.next({ path: gate, ...order })
    await ask(app, '还算数吗？')
    await expect(bubbles(app).last()).toHaveText(said)
    await expect(field(app)).toHaveValue('还算数吗？')
  }
  // The greeting failed at first and arrives together with the chat.
  await app.tap('发送')
  // The question is sent without being typed again, and the field empties now that the gate has
  // accepted it.
  await expect(field(app)).toHaveValue('')
  await expect(app.top.getByRole('heading', { name: /智慧顾问/ })).toBeVisible()
})

habits('the adviser', {
  pages: [
    adviser,
    '/pages/user/aboutUs/aboutUs',
    '/pages/user/aboutUs/certificate',
    '/pages/user/aboutUs/aboutCompany',
    '/pages/user/scancode/authscan?code=A001',
    '/pages/user/scancode/dataSaveProtocol',
  ],
})

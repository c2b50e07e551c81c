/*
 * Describes visits, assets, plans and reports of supervision as scenarios for `lostAnswers`. Forms
 * that create a record end their `fill` with `asked`, given the same path as `lookUp`, so that the
 * stored records are requested before sending. Deletions wait for the card of the record instead.
 * Asset pages get their project from the browser's storage, the others from the address.
 */
import { type App, expect } from '../support'
import { lostAnswers } from '../lostAnswers'

const supervision = '/pages/workspace/monitor/supervision'
const plans = '/pages/workspace/monitor/property-supervision'
const records = '/eval/supervision/records'
const assets = '/eval/supervision/item/list'
const cycles = '/eval/supervision/time/cycle'

/**
 * Matches a part of the text, but in one element only; a second match makes the check fail.
 */
const shows = (text: string) => (app: App) => expect(app.page.getByText(text)).toBeVisible()
/** Waits until the app has requested the stored records: without them it can't recognise a new record. */
const asked = (app: App, path: string) => expect.poll(async () => (await app.requests(path)).length).toBeGreaterThan(0)

/**
 * Asset addresses name no project, so it is stored before the page opens; the other order could
 * let the page start without it. `localStorage` belongs to an origin, so the browser must already
 * be on the app's origin when this runs. The value is JSON text, as the storage holds strings
 * only.
 */
async function openAssets(app: App, address: string) {
  await app.page.evaluate(() => localStorage.setItem('corvane:workspaceSupervisionProjectInfo', '{"assignCode":"JL3001"}'))
  await app.open(address)
}

lostAnswers('supervision', {
  'a dimension of a visit': {
    async fill(app) {
      await app.open(`${supervision}/task/index?itemCode=WLM03&projectCode=JL3001&formCode=JLB01&dimensionCode=MC-WLM03`)
      await app.top.getByLabel('现场情况').fill('东侧渗水')
      await asked(app, records)
    },
    send: (app) => app.tap('下一条'),
    path: '/eval/supervision/form/submit',
    lookUp: records,
    // No message is checked here: 下一条 submits the form and moves on, so the heading of the next
    // dimension shows the success.
    shows: (app) => expect(app.top.getByRole('heading', { level: 2 })).toContainText('空鼓与脱落'),
    correct: (app) => app.top.getByLabel('现场情况').fill('东侧渗水，已报修'),
  },
  'a visit to a point': {
    async fill(app) {
      await app.open(`${plans}/task/index?itemCode=WY03&projectCode=JL3002&formCode=WYB01&cycleCode=JH3001`)
      // This answer hides a table with stored rows, and the visit is sent without these rows. The next tap must still find this visit.
      await app.top.getByRole('radio', { name: '全部完成' }).click()
      // Waits until the field has gone, so that the form is sent in its changed shape.
      await expect(app.top.getByLabel('报修内容')).toHaveCount(0)
      await asked(app, records)
    },
    send: (app) => app.tap('提交'),
    // The app asks before this form marks an earlier finding as in order.
    answer: '确定',
    path: '/eval/supervision/item/form/submit',
    lookUp: records,
    shows: shows('已提交'),
    correct: (app) => app.top.getByLabel('其他说明', { exact: true }).fill('门岗未到位'),
  },
  'an asset': {
    async fill(app) {
      await openAssets(app, `${supervision}/add-point/index?itemCode=WLM&formCode=ZCBWLM`)
      await app.top.getByRole('button', { name: '监理信息表单' }).click()
      // Accepts what the form offers, without choosing anything. The search covers the whole page,
      // while the fields around it are searched in `app.top`.
      await app.page.getByRole('button', { name: '确定' }).click()
      await app.top.getByLabel('资产名称').fill('9幢南立面')
      await asked(app, assets)
    },
    send: (app) => app.tap('保存'),
    path: '/eval/supervision/item/form/submit',
    lookUp: assets,
    shows: shows('已保存'),
    correct: (app) => app.top.getByLabel('资产名称').fill('9幢南立面外墙'),
  },
  'the deletion of an asset': {
    async fill(app) {
      await openAssets(app, `${supervision}/point-list/index?parentCode=DT&categoryCode=SB`)
      await expect(app.card('1幢1单元客梯')).toBeVisible()
    },
    // Searches inside the card, because a search for 删除 across the list could match the buttons of
    // other assets.
    send: (app) => app.card('1幢1单元客梯').getByRole('button', { name: '删除' }).click(),
    answer: '删除',
    path: '/eval/supervision/item/del',
    lookUp: assets,
    shows: shows('已删除'),
  },
  'a plan': {
    async fill(app) {
      await app.open(`${plans}/add-point/index?code=JL3002`)
      await app.top.getByLabel('标题').fill('防汛检查')
      // The list is requested here and named again as `lookUp`; if one path changes, the other
      // must follow, or the wait watches the wrong request.
      await asked(app, `${cycles}/list`)
    },
    send: (app) => app.tap('保存'),
    path: `${cycles}/create`,
    lookUp: `${cycles}/list`,
    shows: shows('保存成功'),
    correct: (app) => app.top.getByLabel('标题').fill('防汛与防雷检查'),
    replacePath: `${cycles}/edit`,
  },
  'the deletion of a plan': {
    async fill(app) {
      await app.open(`${plans}/check-list/index?code=JL3002`)
      // The list must be there before `send` looks for the button in this card.
      await expect(app.card('消防通道与地下车库专项监理')).toBeVisible()
    },
    send: (app) => app.card('消防通道与地下车库专项监理').getByRole('button', { name: '删除' }).click(),
    answer: '删除',
    path: `${cycles}/delete`,
    lookUp: `${cycles}/list`,
    shows: shows('删除成功'),
  },
  'a report': {
    async fill(app) {
      await app.open(`${supervision}/report/add?projectCode=JL3001&reportType=1`)
      await app.top.getByLabel('到场人数').fill('25')
      await app.top.getByLabel('工作内容').fill('巡查屋面')
      await app.top.getByLabel('部位').fill('2幢屋面')
      await asked(app, '/eval/supervision/report/page')
    },
    send: (app) => app.tap('提交'),
    answer: '确定',
    path: '/eval/supervision/report/create',
    lookUp: '/eval/supervision/report/page',
    shows: shows('提交成功'),
    // Extends the first text, so the corrected report differs from the sent one in this field
    // alone; head count and place stay as filled.
    correct: (app) => app.top.getByLabel('工作内容').fill('巡查屋面与天沟'),
    replacePath: '/eval/supervision/report/edit',
  },
})

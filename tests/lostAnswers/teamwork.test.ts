/*
 * Describes reports, ratings, logs, node contents, schedules, tags and car use as scenarios for
 * `lostAnswers`. Most creations name a second request as `replacePath`, with which a corrected
 * record changes the stored one. Questions of the app are answered through the `answer` property,
 * so `send` ends with the tap that raises the question. Deletions wait for the list before they
 * take an entry from it.
 */
import { choosePhotos } from '../choosePhotos'
import { type App, expect } from '../support'
import { lostAnswers } from '../lostAnswers'

const items = '/pages/workspace/teamwork/items'
const api = '/teamwork/tk'
/**
 * Matches the start of the button's name, because a row such as 日程类型 can continue with its chosen
 * value. The label becomes part of a regular expression unescaped, so characters such as brackets
 * or dots would act as a pattern.
 */
const field = (app: App, label: string) => app.top.getByRole('button', { name: new RegExp(`^${label}`) })
/**
 * With `exact`, the message must be the whole text of an element. `first()` allows the same
 * message to appear more than once.
 */
const says = (text: string) => (app: App) => expect(app.page.getByText(text, { exact: true }).first()).toBeVisible()

lostAnswers('teamwork', {
  'a daily report': {
    async fill(app) {
      await app.open(`${items}/report/edit-report/index?projectCode=XM2003&type=today`)
      await app.top.getByLabel('主要工作内容').fill('勘查东立面')
    },
    send: (app) => app.tap('保存'),
    path: `${api}/project/daily/report/add`,
    lookUp: `${api}/project/today/report`,
    shows: says('保存成功'),
    correct: (app) => app.top.getByLabel('主要工作内容').fill('勘查西立面'),
    replacePath: `${api}/project/daily/report/modify`,
  },
  'the sending time of a daily report': {
    // The report of this project goes to the `modify` path at once, whereas the scenario above
    // sends to `add`. A correction can use the same path again, so there is no `replacePath`.
    async fill(app) {
      await app.open(`${items}/report/edit-report/index?projectCode=XM2001&type=today`)
      await app.tap('立即发送')
    },
    send: (app) => app.tap('保存'),
    path: `${api}/project/daily/report/modify`,
    lookUp: `${api}/project/daily/report/detail`,
    hasTwin: true,
    shows: says('保存成功'),
    correct: (app) => app.top.getByLabel('主要工作内容').fill('今日收票 12 户'),
  },
  'a rating entered by staff': {
    async fill(app) {
      await app.open(`${items}/rate/add/index?projectCode=XM2001`)
      await app.top.getByLabel('姓名').fill('周梅')
      await app.top.getByLabel('手机号码').fill('13800007788')
    },
    send: (app) => app.tap('提交'),
    path: `${api}/project/evaluation/add`,
    lookUp: `${api}/project/user/evaluation/list`,
    shows: says('提交成功'),
    correct: (app) => app.top.getByLabel('姓名').fill('周小梅'),
    replacePath: `${api}/project/evaluation/modify`,
  },
  'a draft of a work log': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/worklog/modules/LogEdit')
      await app.top.getByLabel('服务内容').fill('巡查完成')
    },
    send: (app) => app.tap('存草稿'),
    path: `${api}/user/draft/create`,
    lookUp: `${api}/user/draft/page`,
    shows: says('保存成功'),
    correct: (app) => app.top.getByLabel('服务内容').fill('巡查未完成'),
    replacePath: `${api}/user/draft/modify`,
  },
  'a content of a node': {
    async fill(app) {
      await app.open(`${items}/process/detail?nodeCode=XM2001-1-1&title=启动会`)
      await app.top.getByRole('textbox', { name: '服务地点' }).fill('东门')
    },
    send: (app) => app.tap('保存'),
    path: `${api}/node/content/create`,
    lookUp: `${api}/node/content/list`,
    shows: says('保存成功'),
    correct: (app) => app.top.getByRole('textbox', { name: '服务地点' }).fill('西门'),
    replacePath: `${api}/node/content/modify`,
  },
  'a schedule': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/schedule/create')
      await app.top.getByLabel('日程标题').fill('夜间巡查')
      await field(app, '日程类型').click()
      await app.tap('外勤')
      await app.top.getByLabel('地点').fill('北门岗亭')
      // Start and end are both confirmed as the picker offers them, so the scenario contains no
      // fixed time. The start comes first, as in the form's own sequence of a period.
      for (const end of ['开始时间', '结束时间']) {
        await field(app, end).click()
        await app.tap('确定')
      }
    },
    send: (app) => app.tap('发布'),
    path: `${api}/work/schedule/add`,
    lookUp: `${api}/work/schedule/list`,
    shows: says('创建成功'),
    correct: (app) => app.top.getByLabel('地点').fill('南门岗亭'),
    replacePath: `${api}/work/schedule/modify`,
  },
  'a tag': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/modules/tagManage/index')
      await app.tap('新建')
      await app.top.getByRole('textbox', { name: '标签名称' }).fill('夜班')
    },
    send: (app) => app.tap('确认'),
    path: `${api}/tag/add`,
    lookUp: `${api}/tag/list`,
    shows: says('创建成功'),
    correct: (app) => app.top.getByRole('textbox', { name: '标签名称' }).fill('早班'),
    replacePath: `${api}/tag/modify`,
    // Types the first name 夜班 again, not the corrected 早班, so the repeated form equals the one
    // from `fill`. The page isn't reopened, because the tag list is where 新建 is tapped.
    async again(app) {
      await app.tap('新建')
      await app.top.getByRole('textbox', { name: '标签名称' }).fill('夜班')
    },
  },
  'the deletion of a tag': {
    fill: (app) => app.open('/pages/workspace/teamwork/modules/tagManage/detail/index?code=BQ02&name=财务'),
    // The delete entry sits behind 更多, so sending takes two taps; the question comes after the
    // second.
    async send(app) {
      await app.tap('更多')
      await app.tap('删除标签')
    },
    answer: '确定',
    path: `${api}/tag/del/batch`,
    lookUp: `${api}/tag/list`,
    shows: says('删除成功'),
  },
  'the pickup of a car': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/schedule/detail?code=RC1002')
      await app.tap('用车')
      await app.tap('自己车')
      await app.top.getByLabel('车牌号').fill('浙A12345')
    },
    send: (app) => app.tap('确认用车'),
    answer: '确定',
    path: `${api}/schedule/car/use`,
    lookUp: `${api}/work/schedule/detail`,
    hasTwin: true,
    shows: says('用车成功'),
    // Adds a value that `fill` left out, instead of changing one already typed.
    correct: (app) => app.top.getByLabel('公里数').fill('12'),
  },
  'the return of a car': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/schedule/detail?code=RC1004')
      await app.tap('还车')
      await choosePhotos(app, '仪表盘.svg')
      // The order of these two checks matters. A check for no 上传中 passes at once while the upload
      // hasn't started, so the photo has to appear first. Together they keep the form from being
      // sent during the upload.
      await expect(app.page.getByRole('dialog').getByAltText('照片')).toHaveCount(1)
      await expect(app.top.getByText('上传中')).toHaveCount(0)
      await app.top.getByLabel('公里数').fill('5')
    },
    send: (app) => app.tap('确认还车'),
    answer: '确定',
    path: `${api}/schedule/car/return`,
    lookUp: `${api}/car/use/page`,
    hasTwin: true,
    shows: says('还车成功'),
    correct: (app) => app.top.getByLabel('公里数').fill('50'),
  },
  'a meeting of a node': {
    async fill(app) {
      await app.open(`${items}/process/relatePoll?nodeCode=XM2003-1-1&communityId=3001&title=补充表决`)
      await app.top.getByRole('button', { name: /选聘物业服务企业/ }).click()
    },
    send: (app) => app.tap('确认'),
    path: `${api}/node/content/create`,
    lookUp: `${api}/node/content/list`,
    looksFirst: true,
    // Given a single text, this check needs one matching element, so it also fails if the page
    // shows a second card.
    shows: (app) => expect(app.top.locator('.card')).toContainText('选聘物业服务企业'),
  },
  'the deletion of a rating': {
    async fill(app) {
      await app.open(`${items}/rate/index?projectCode=XM2001`)
      await expect(app.top.getByText('陈慕华')).toBeVisible()
    },
    // Deletes the topmost rating. The wait for 陈慕华 in `fill` ensures that the list is loaded when
    // `first()` picks its button.
    send: (app) => app.top.getByRole('button', { name: '删除' }).first().click(),
    answer: '确定',
    path: `${api}/user/evaluation/del`,
    lookUp: `${api}/project/user/evaluation/list`,
    shows: says('删除成功'),
  },
  'the deletion of a content': {
    async fill(app) {
      await app.open(`${items}/process/nodeContents?nodeCode=XM2001-2-1`)
      // Waits for a delete button itself, so `send` finds the contents already loaded.
      await expect(app.top.getByRole('button', { name: '删除' }).first()).toBeVisible()
    },
    send: (app) => app.top.getByRole('button', { name: '删除' }).first().click(),
    answer: '确定',
    path: `${api}/node/content/del`,
    lookUp: `${api}/node/content/list`,
    shows: says('删除成功'),
  },
  'the deletion of a published log': {
    async fill(app) {
      await app.open('/pages/workspace/teamwork/mine/index')
      await app.top.getByRole('tab', { name: '发布', exact: true }).click()
      // `:visible` leaves out cards that are in the document but hidden, such as those of a tab
      // that isn't selected. Without it, `first()` could pick a card that can't be clicked.
      await expect(app.top.locator('.card:visible').first()).toBeVisible()
    },
    // The button opens a choice, and 直接删除 picks direct deletion; the reply in `answer` follows
    // after that. The card is searched anew with the same selector as in `fill`, so both refer to
    // the topmost visible log.
    async send(app) {
      await app.top.locator('.card:visible').first().getByRole('button', { name: '删除' }).click()
      await app.top.getByText('直接删除').click()
    },
    answer: '确定',
    path: `${api}/node/content/del`,
    lookUp: `${api}/node/content/page`,
    // The log may be on a later page of the list, so the app asks the user.
    shows: says('上次提交可能已成功，确定再次提交吗？'),
  },
  'the completion of a node': {
    fill: (app) => app.open(`${items}/process/nodeContents?nodeCode=XM2001-2-3`),
    // Uses the same kind of page as the deletion of a content, but with another node, and changes
    // the state of the node rather than one of its contents.
    send: (app) => app.tap('将该节点设为已完成'),
    answer: '确定',
    path: `${api}/node/status/modify`,
    lookUp: `${api}/node/content/list`,
    shows: says('设置成功'),
  },
})

/*
 * Runs the shared lost-response tests on inspection work: results and their deletion, reference
 * points, check items, units, lifts and the sign-in of a day. Some forms fill a page and others
 * sit in a dialog that `fill` leaves open, so that `send` and `correct` can go on in it. Corrected
 * units and lifts are expected at a `replacePath`, while the other corrections go to `path` again.
 * Some pages need an entry in the local storage, which is written before they open.
 */
import { addPhotos, choosePhotos, photos } from '../choosePhotos'
import { lostAnswers } from '../lostAnswers'
import { type App, expect, test } from '../support'

// Holds for all tests here: the browser grants the location without asking and reports this point.
test.use({ permissions: ['geolocation'], geolocation: { latitude: 30.2767, longitude: 120.1509 } })

const folder = '/pages/workspace/eval'
const lifts = `${folder}/pat/lift`
const results = '/eval/assign/data/point/result/list'

const says = (text: string) => (app: App) => expect(app.page.getByText(text)).toBeVisible()
const inDialog = (button: string) => (app: App) => app.page.getByRole('dialog').getByRole('button', { name: button, exact: true }).click()
/**
 * The function runs in the browser and takes a single argument, so key and text travel as a pair.
 * The type assertion keeps it a pair for the spread into `setItem`.
 */
const put = (app: App, key: string, value: object) =>
  app.page.evaluate((entry) => localStorage.setItem(...entry), [`corvane:${key}`, JSON.stringify(value)] as [string, string])

/** Opens the form of a result whose place can be chosen. */
async function openResult(app: App) {
  // Written first, so that the page finds it on loading. The community has the same number as `id`
  // in the address, 3001.
  await put(app, 'evalGovProjectInfo', { assignCode: 'KH3001', communityId: 3001, btnType: 1 })
  await app.open(`${folder}/pat/gov/govPatPage?type=add&id=3001&assignDataCode=ZX0101&assignDataName=着装与礼仪&showSuffix=true`)
}

/** Deletes the first result. Without a network the app asks no question. */
async function removeFirst(app: App) {
  await app.top.getByLabel('删除').first().click()
  // Reads the switch that the test sets. With 'none', waiting for a dialog would run into the
  // timeout. Otherwise the last button of the dialog confirms the deletion.
  if ((await app.page.evaluate(() => window.phone.network)) !== 'none')
    await app.page.getByRole('dialog').getByRole('button').last().click()
}

lostAnswers('inspections', {
  'a result': {
    async fill(app) {
      await openResult(app)
      await addPhotos(app, '一.svg')
      await app.top.getByLabel('问题描述').fill('夜班未着制服')
    },
    send: (app) => app.tap('不合格'),
    path: '/eval/app/assign/layer/enter',
    lookUp: results,
    shows: says('提交成功'),
    // The photo stays and only the description grows, which has to be enough for a second request.
    correct: (app) => app.top.getByLabel('问题描述').fill('夜班未着制服，已整改'),
  },
  'the deletion of a result': {
    async fill(app) {
      await app.open(`${folder}/pat/checkItemDetail?code=XC3001&id=3001&assignDataCode=XF0101&title=烟感探测器`)
      // `send` deletes the first result in the list, so the list has to be there before the
      // network is switched off.
      await expect(app.top.getByLabel('删除').first()).toBeVisible()
    },
    send: removeFirst,
    path: '/eval/assign/result/delete',
    lookUp: results,
    shows: says('删除成功'),
  },
  'a reference point': {
    async fill(app) {
      await openResult(app)
      await app.top.getByText('请选择类型').click()
      await app.page.getByText('公区结构').click()
      await app.tap('确定')
      await app.tap('添加节点')
      await app.page.getByText('加到当前层级').click()
      // Stops with the name typed and the dialog open: `send` needs only 确认, and `correct` can
      // overwrite the name in place.
      await app.page.getByPlaceholder('请输入参照物名称').fill('岗亭')
    },
    send: inDialog('确认'),
    path: '/eval/item/point/create',
    lookUp: '/eval/assign/point/selected/tree',
    shows: says('创建成功'),
    correct: (app) => app.page.getByPlaceholder('请输入参照物名称').fill('东门岗亭'),
  },
  'a check item of public areas': {
    async fill(app) {
      await app.open(`${folder}/addPublicItem?assignCode=XC3001&communityId=3001&editMode=false`)
      await app.tap('添加')
      await app.page.getByPlaceholder('请输入检查项名称').fill('快递柜')
    },
    send: inDialog('确认'),
    path: '/eval/app/publicarea/assigndata/create',
    lookUp: '/eval/app/publicarea/assigndata/list',
    shows: says('添加成功'),
    correct: (app) => app.page.getByPlaceholder('请输入检查项名称').fill('智能快递柜'),
  },
  'a unit': {
    async fill(app) {
      await app.open(`${lifts}/addrSelectPage?code=XC3001&id=3001`)
      await app.tap('新增单元')
      await app.page.getByRole('textbox', { name: '单元名称' }).fill('3单元')
    },
    send: inDialog('确认'),
    path: '/eval/point/unit/add',
    lookUp: '/eval/app/elevator/unit/tree',
    shows: says('添加成功'),
    // The server already has 3单元, so the new name is expected in one request to `replacePath`,
    // where none was sent before.
    correct: (app) => app.page.getByRole('textbox', { name: '单元名称' }).fill('东单元'),
    replacePath: '/eval/point/unit/update',
  },
  'a lift': {
    async fill(app) {
      await app.open(`${lifts}/editLiftPage?type=add&code=DY0301&key=XC3001&title=3幢/1单元`)
      await app.tap('东梯')
      await app.top.getByPlaceholder('请输入电梯设备代码').fill('31103301052017')
      await app.top.getByPlaceholder('请输入电梯设备识别码').fill('浙A2017')
      // Adds the photos one at a time. The count has to be 1 and then 2, with no upload still
      // running, so that the form isn't sent with a photo missing.
      for (const count of [1, 2]) {
        await choosePhotos(app, `${count}.svg`)
        await expect(photos(app)).toHaveCount(count)
        await expect(app.top.getByText('上传中')).toHaveCount(0)
      }
    },
    send: (app) => app.tap('提交'),
    path: '/eval/point/elevator/create',
    lookUp: '/eval/app/unit/elevator/list',
    shows: says('新增成功'),
    correct: (app) => app.top.getByPlaceholder('请输入电梯设备代码').fill('31103301052018'),
    replacePath: '/eval/point/elevator/update',
  },
  'the first sign-in of a day': {
    async fill(app) {
      await app.open(`${folder}/sign/sign?code=XC3001`)
      await app.top.getByLabel('备注').fill('早班')
      // The sign-in is tapped next, so the requests that the page makes on opening have to be
      // finished.
      await app.page.waitForLoadState('networkidle')
    },
    // Nothing here can be corrected or entered again, so this form gets only the test that it is
    // made once.
    send: (app) => app.top.getByRole('button', { name: '上班打卡' }).click(),
    path: '/sec/eval/attendance',
    lookUp: '/sec/eval/worker/attendance/record',
    shows: says('打卡成功'),
  },
})

/*
 * Plays one application from the menu to the stored request. The submit button is tapped again
 * after each group of entries, and each refusal names the next thing the form wants: the SMS code,
 * the type, the proofs, finished uploads. The steps therefore have to keep the order of the form's
 * checks.
 */
import { addPhotos, choosePhotos } from './choosePhotos'
import { choosePlace } from './choosePlace'
import { type App, expect, test } from './support'

const phone = '13912345678'
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()

test("an owners' committee applies for its system, with its place, an SMS code and proofs", async ({ app }) => {
  test.slow()
  await app.login()
  await app.page.getByText('我的').click()
  await app.top.getByText('加盟合作').click()
  await app.card('业委会工作系统').getByText('联系顾问').click()
  await expect(app.top.getByAltText('客服')).toHaveAttribute('src', /adviser/)
  await app.pressBack()
  await app.card('业委会工作系统').getByText('立即入驻').click()
  await expect(app.top.getByAltText('业委会工作系统')).toHaveAttribute('src', /system-tolva/)
  await app.tap('立即入驻')

  const apply = () => app.tap('申请入驻')
  const field = (label: string) => app.top.getByLabel(label, { exact: true })
  await field('小区名称').fill(' 湖畔花园 ')
  await choosePlace(app)
  await field('详细地址').fill('文二西路 700 号')
  await field('申请人').fill('陈慕华')
  await field('联系方式').fill(phone)
  await apply()
  await says(app, '请先获取短信验证码')
  await app.tap('获取验证码')
  await app.slide()
  await says(app, `已成功发送短信到${phone}`)
  // Accepts 110 to 129 seconds, so the countdown may already have run for a moment.
  await expect(app.top.getByText(/^1[12]\d秒$/)).toBeVisible()
  await field('验证码').fill(await app.smsCode(phone))
  await apply()
  await says(app, '请选择申请类型')
  await app.top.getByText('申请类型').first().click()
  await app.tap('换届工作组')
  await apply()
  await says(app, '请上传组织证明材料（盖章）')

  // A photo that is still being uploaded would be missing from the application.
  await addPhotos(app, '备案表.svg')
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhotos(app, '公告.svg')
  await apply()
  await says(app, '请等待图片上传完成')
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await apply()
  await expect(app.title).toHaveText('申请成功')

  // Takes the first request sent to this path. If a refused tap had sent one, it would come first
  // here and lack the type or an image. The name was typed with spaces around it and must arrive
  // without them.
  const { body } = (await app.requests('/sec/settleIn/ma/apply'))[0]
  expect(body).toMatchObject({ name: '湖畔花园', regionName: '西湖区', streetName: '文新街道', districtName: '德加社区', applyType: 4 })
  expect(body.evidenceImages).toHaveLength(2)
  await app.pressBack()
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index'])
})

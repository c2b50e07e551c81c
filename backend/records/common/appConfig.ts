/*
 * Supplies the configurable content of the app: texts and image addresses under codes, banners,
 * and the layouts for photo watermarks. Texts and addresses are plain rows. A watermark layout is
 * assembled as an object and then stored as a JSON string, so whoever uses it has to parse it
 * first and be ready for a failure.
 */
import type { AppConfigText, AppConfigUrl, HomeBanner } from '@/common/api/app'
import type { WatermarkConfig } from '@/common/photos/watermarkConfigs'
import { collection } from '../../collection'
import { demoFile } from '../../files'

/** Texts that the organisation words itself. */
export const configTexts = collection<AppConfigText>(() => [
  { code: '1003', context: '面向第三方服务商：接收服务订单，按完成情况结算积分。' },
  { code: '1004', context: '面向业主委员会：议题征集、公告公示、投票与结果查询。' },
  { code: '1005', context: '面向物业服务企业：业主大会、问卷、评估监理与项目结算，一个账号管理全部小区。' },
  { code: '2000', context: '<p>本人已阅读表决事项，以下签名代表本人真实意愿。</p><p>签名后表决票<b>即时生效，不可更改</b>。</p>' },
  { code: '2001', context: '上门时请出示工作证，说明来意；业主不在家时请勿在门上留存个人信息。' },
  { code: '2002', context: '您已完成体验投票，本次结果不计入正式票数。正式投票开始后，我们会以短信通知您。' },
  { code: '2003', context: '请确认以上答案为住户本人意见，签名后提交。' },
  { code: '3000', context: '每月 10 日前提交的兑换申请，将在当月 20 日前到账。' },
])

/**
 * Codes are unique within one list, not across both: 1003, 1004 and 1005 occur here and among the
 * texts, so a lookup has to know which list it means.
 */
export const configUrls = collection<AppConfigUrl>(() => [
  { code: '1002', url: demoFile('system-bexa.svg') },
  { code: '1003', url: demoFile('system-tolva.svg') },
  { code: '1004', url: demoFile('system-rimsy.svg') },
  { code: '1005', url: demoFile('adviser.svg') },
  { code: '1006', url: demoFile('customer-service.svg') },
])

/**
 * Each image carries its own bar colour, so change the two together.
 */
export const banners = collection<HomeBanner>(() => [
  { imageUrl: demoFile('banner-together.svg'), topBarColor: '#DCE8FF' },
  { imageUrl: demoFile('banner-survey.svg'), topBarColor: '#FFF0D6' },
  { imageUrl: demoFile('banner-fire-safety.svg'), topBarColor: '#16203D' },
])

/**
 * Makes one content row from each argument, in the given order, and adds the same icon and title
 * to all layouts. Placeholders such as {{param1}} stay in the text unchanged; nothing here fills
 * them.
 */
const lines = (...values: string[]) => ({
  content: values.map((value) => ({ value })),
  icon: { url: demoFile('app-mark.svg') },
  title: { value: 'Corvane 现场记录' },
})

/** Layouts of the words that the cameras write into photos. */
export const watermarks = collection<WatermarkConfig>(() => [
  watermark('eval.100', lines('{{param1}}', '{{param2}}', '{{param3}}')),
  watermark('eval.101', lines('{{param1}}', '{{param2}}', '{{param3}}', '电梯检查留档，请勿涂改')),
  watermark('eval.102', lines('{{param1}}', '监督检查留档'), false),
  watermark('teamwork.100', lines('{{param1}}', '{{param2}}')),
  // A layout that was damaged on its way must not stop the camera.
  { unionCode: 'teamwork.101', open: true, configContext: '{"content":[{"value":"{{param1}}"},' },
  watermark('goods.100', lines('{{param1}}', '公告张贴留档', '{{param2}}')),
  watermark('goods.101', lines('{{param1}}', '物料发放留档'), false),
])

/**
 * Serialises the layout, so its result is well-formed JSON; the damaged entry above is therefore
 * written by hand. Layouts are open unless false is passed, as for `eval.102` and `goods.101`.
 */
function watermark(unionCode: string, layout: object, open = true) {
  return { unionCode, open, configContext: JSON.stringify(layout) }
}

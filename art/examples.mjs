// Pictures that explain a setting: the owner's screen in grey, and in lamplight what the setting changes there.

const button = (text, color = '#545968', filled = false) =>
  `<b class="button" style="color:${filled ? '#fff' : color};background:${filled ? color : 'none'};border-color:${color}">${text}</b>`
/**
 * Builds a row of two spans that `.line` in `examplePage` pushes to opposite edges. Both texts go
 * in as HTML, which is how `houses` can pass a finished `tag` as the right one.
 */
const line = (left, right = '') => `<div class="line"><span>${left}</span><span>${right}</span></div>`
/**
 * The colours are written inline because `.tag` in the stylesheet sets only padding, size and
 * corners. Without colours the tag is green on pale green; the entry for a cleared voting code
 * passes a red pair instead, and both values have to be given together to stay readable.
 */
const tag = (text, color = '#0B7A4B', ground = '#E5F6ED') => `<i class="tag" style="color:${color};background:${ground}">${text}</i>`
/**
 * `.box` has a minimum height of 56px, so `box('')` still shows as an empty input field. The text
 * is inserted as HTML without escaping, and the signature example relies on this to draw an SVG
 * inside.
 */
const box = (text) => `<div class="box">${text}</div>`
/**
 * Three neighbouring homes, of which only the middle one is lit and tagged. The plain rows around
 * it show what a home without the status looks like.
 */
const houses = (text) => line('3幢2单元1701室') + `<div class="lit">${line('3幢2单元1702室', tag(text))}</div>` + line('3幢2单元1801室')
/**
 * Draws one feedback form whose highlighted part depends on `lit`: 'title', 'desc' or 'box' wraps
 * that part alone. 'required' matches no part, so nothing is lit here; it only swaps the sample
 * answer for the input prompt, and the caller appends its own lit line below the form.
 */
const opinion = (lit) => {
  const part = (name, html) => (name === lit ? `<div class="lit">${html}</div>` : html)
  return (
    part('title', '<h3>您对本次表决有什么意见？</h3>') +
    part('desc', '<p>您的意见会在结果公示时一并答复。</p>') +
    part('box', box(lit === 'required' ? '请输入内容' : '希望公示物业费明细'))
  )
}

/**
 * A prefix of file names rather than a bare folder, so names are joined to it without a slash:
 * `sign` becomes `photos/voteSetting/setting-demo-sign`. The last entry lies outside it and spells
 * out its address in full.
 */
const folder = 'photos/voteSetting/setting-demo-'

/** Address, title of the screen, what it shows. */
export const examples = [
  [
    `${folder}net-vote-time`,
    '业主大会',
    `<h3>关于选聘物业服务企业的表决</h3><div class="lit">${line('网络投票开始', '2025-02-18 09:00')}${line('网络投票结束', '2025-03-08 20:00')}</div>`,
  ],
  [
    `${folder}join-num`,
    '业主大会',
    '<h3>关于选聘物业服务企业的表决</h3><div class="lit"><p>已有 <b class="number">322</b> 人参与表决</p></div>',
  ],
  [
    `${folder}owner-change-push`,
    '消息通知',
    '<div class="lit"><h3>业主信息变更待审核</h3><p>3幢2单元1702室 陈慕华申请变更手机号码，请及时处理。</p></div>',
  ],
  [`${folder}twc-display1`, '业主大会', `<h3>关于选聘物业服务企业的表决</h3><div class="lit">${line('证据保全', '已开启')}</div>`],
  [
    `${folder}twc-display2`,
    '确定提交',
    `${line('1、杭州和润物业服务有限公司', '赞同')}<div class="lit"><p>您的表决将同步存证，任何人无法修改。</p></div>`,
  ],
  [
    `${folder}twc-display3`,
    '表决完成',
    `<div class="lit">${line('存证单位', '互联网法院')}${line('存证时间', '2025-03-06 19:12')}${line('存证编号', '8F3K6Q2M7T9A')}</div>`,
  ],
  [`${folder}house-status-flag`, '选择房屋', houses('已投')],
  [`${folder}vote-limit`, '业主大会', '<h3>3幢2单元1702室</h3><div class="lit"><p>今日验证次数已用完，请明天再试。</p></div>'],
  [
    `${folder}btn-text`,
    '选票录入',
    `<h3>1、杭州和润物业服务有限公司</h3><div class="lit buttons">${button('赞同', '#0B7A4B', true)}${button('反对', '#C8222F')}${button('弃权')}</div>`,
  ],
  [
    `${folder}nochoice-full`,
    '选票录入',
    `<h3>1、杭州和润物业服务有限公司</h3><div class="lit"><p>还有 2 个选项未选，可一键补全：</p><div class="buttons">${button('从多', '#6A55C9')}${button('弃权')}</div></div>`,
  ],
  [
    `${folder}collect-suggestions-before`,
    '意见征询',
    `<div class="lit"><p>投票前：先填写意见，再进入选票。</p></div>${box('')}${line('选票', '下一步')}`,
  ],
  [
    `${folder}collect-suggestions-ing`,
    '选票录入',
    `${line('1、杭州和润物业服务有限公司', '赞同')}<div class="lit"><p>投票中：意见和选票在同一页。</p>${box('')}</div>`,
  ],
  [
    `${folder}collect-suggestions-after`,
    '表决完成',
    `<p>您的选票已提交</p><div class="lit"><p>投票后：再请业主留下意见。</p>${box('')}</div>`,
  ],
  [`${folder}collect-suggestions`, '意见征询', opinion('box')],
  [
    `${folder}sign`,
    '确定提交',
    `${line('1、杭州和润物业服务有限公司', '赞同')}<div class="lit"><p>本人签字</p>${box('<svg width="150" height="44" viewBox="0 0 150 44" fill="none" stroke="#22252E" stroke-width="3" stroke-linecap="round"><path d="M8 30c14-22 22-26 20-10s4 14 14-2 12-12 12 0 10 8 18-4 16-10 14 2 14 4 30-8"/></svg>')}</div>`,
  ],
  [
    `${folder}collect-suggestions-required`,
    '意见征询',
    `${opinion('required')}<div class="lit"><p><b style="color:#C8222F">*</b> 必填，未填写时无法提交</p></div>`,
  ],
  [`${folder}collect-suggestions-title`, '意见征询', opinion('title')],
  [`${folder}collect-suggestions-desc`, '意见征询', opinion('desc')],
  [`${folder}check-join-code`, '更新拜访记录', `${line('拜访结果', '已领已投')}<div class="lit"><p>投票码</p>${box('8F3K6Q')}</div>`],
  [
    'photos/delete-repeat-code',
    '参与记录',
    `<h3>关于选聘物业服务企业的表决</h3>${line('投票码 8F3K6Q', tag('有效'))}<div class="lit">${line('投票码 2M7T9A', tag('重复投票，已清除', '#C8222F', '#FDECEC'))}</div><p>因录入错误或其他原因删除的投票码不在这里显示。</p>`,
  ],
]

/**
 * Returns the styles and markup of one 320px wide screen, with title and content inserted as raw
 * HTML. Text is grey by default, and `.lit` sets the dark text and amber ground. Its side margins
 * of -8px cancel its padding of 8px, so lit text stays aligned with the unlit text around it.
 * `.lit` leaves the top margin alone, so the 12px gap between the blocks of a section still
 * applies to it, while the class `.box` overrides that gap with its own 8px.
 */
export const examplePage = (title, content) => `<style>
  * { box-sizing: border-box; margin: 0; font: 400 15px/22px "Noto Sans CJK SC", sans-serif; }
  main { width: 320px; padding-bottom: 20px; color: #686D7C; background: #F3F3F5; }
  h1 { padding: 12px 16px; color: #22252E; font-size: 17px; font-weight: 600; background: #fff; border-radius: 0 0 16px 16px; }
  section { margin: 12px; padding: 16px; background: #fff; border-radius: 16px; }
  h3 { font-weight: 600; }
  section > * + * { margin-top: 12px; }
  .line { display: flex; justify-content: space-between; padding: 2px 0; }
  .tag { padding: 0 8px; font-size: 13px; border-radius: 6px; }
  .box { display: flex; align-items: center; min-height: 56px; margin-top: 8px; padding: 8px 12px; border: 1px solid #C3C8D4; border-radius: 12px; }
  .button { flex: 1; padding: 6px 0; text-align: center; border: 1px solid; border-radius: 99px; }
  .button + .button { margin-left: 8px; }
  .buttons { display: flex; margin-top: 8px; }
  .number { color: #005CF3; font-size: 22px; font-weight: 600; }
  .digits { display: flex; justify-content: center; align-items: center; font-size: 17px; }
  .digits u { width: 26px; height: 32px; margin: 0 3px; border: 1px solid #8B93A6; border-radius: 6px; }
  .lit { margin-right: -8px; margin-left: -8px; padding: 8px; color: #22252E; background: #FFF4E2; border-radius: 12px; box-shadow: 0 0 0 2px #FFB547; }
</style><main><h1>${title}</h1><section>${content}</section></main>`

// Renders the pictures with fixed addresses below public, and those of the phone packages, from their drawings: `npm run art`.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { chromium } from '@playwright/test'
import QRCode from 'qrcode'
import { examplePage, examples } from '../art/examples.mjs'
import { installBrowser, root } from './prepare.mjs'

/**
 * An ES module can't import JSON without an import attribute, so `require` reads the icon set.
 * `glyph` uses the `body` of an entry, which is the markup inside the icon's `<svg>`.
 */
const { icons } = createRequire(import.meta.url)('@iconify-json/ph/icons.json')

/** Returns a drawing. A drawing without a size gets the size of its grid. */
function drawing(name) {
  // The tables below call this while the script starts, so a misspelt name throws before the
  // browser opens and before a picture is written.
  const svg = readFileSync(join(root, 'art', `${name}.svg`), 'utf8')
  // `<svg viewBox="0 0 28 28"` becomes `<svg width="28" height="28" viewBox="0 0 28 28"`. The text
  // stays as it is if the opening tag already contains `width=`, or if the grid doesn't start at 0
  // 0 or has fractions. `sharedPage` and `mark` search for exactly this spelling of the size.
  return svg.replace(/^<svg (?![^>]*width=)([^>]*viewBox="0 0 (\d+) (\d+)")/, '<svg width="$2" height="$3" $1')
}

/** Returns a glyph of the icon set as a picture, alone or on a disc. Only icons with a fixed address need a picture. */
function glyph(name, color, { size = 24, disc, part = 0.55 } = {}) {
  // `part` counts only with a disc. With size 48 and part 0.55 the icon is 26.4 wide and its inset
  // is 10.8; without a disc it fills the whole picture and the inset is 0.
  const edge = disc ? size * part : size
  const inset = (size - edge) / 2
  const ground = disc ? `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="${disc}"/>` : ''
  // The inner `<svg>` scales the icon's grid of 256 to `edge`. `color` reaches the shapes through
  // `currentColor`. A name that the set lacks throws here, because it has no entry to read `body`
  // from.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">${ground}<svg x="${inset}" y="${inset}" width="${edge}" height="${edge}" viewBox="0 0 256 256" color="${color}">${icons[name].body}</svg></svg>`
}

/** Returns the picture of a round stamp with a word such as "已通过". */
function stamp(word, color) {
  // Both arcs run from x 19 to x 45, so they are centred on 32. The sweep flag is 1 for the upper
  // arc and 0 for the lower one, which bends them away from the word between them.
  const arcs = 'M19 17.5a20 20 0 0 1 26 0M19 46.5a20 20 0 0 0 26 0'
  // The group sets `fill="none"` and a stroke for the ring and the arcs, so the text has to
  // reverse both, or its characters would be outlines. Three full-width characters of 14 px take
  // 42 px, which fits into the ring's diameter of 58.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><g transform="rotate(-14 32 32)" fill="none" stroke="${color}" stroke-linecap="round"><circle cx="32" cy="32" r="29" stroke-width="2.2"/><path stroke-width="2" d="${arcs}"/><text x="32" y="37" fill="${color}" stroke="none" text-anchor="middle" font-family="Noto Sans CJK SC" font-weight="700" font-size="14">${word}</text></g></svg>`
}

/** Returns the picture that a chat shows for a shared page: a drawing in front of the town in the morning. */
function sharedPage(name) {
  // The position goes into the first `<svg ` only, which is the outer tag. The town starts 70 px
  // left of the picture, and whatever lies beyond the picture's edges is cut off.
  const town = drawing('town-day').replace('<svg ', '<svg x="-70" y="92" ')
  // This works only for a drawing of 28 by 28; another size would stay unscaled in the upper left
  // corner. The centre is x 75 + 50 = 125 and y 42 + 50 = 92, the same as that of the white circle
  // below. Move both together.
  const subject = drawing(name).replace('width="28" height="28"', 'x="75" y="42" width="100" height="100"')
  // Later elements cover earlier ones, so the order has to stay sky, town, circle, subject.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="250" height="200"><defs><linearGradient id="morning" x2="0" y2="1"><stop stop-color="#D9E7FF"/><stop offset="1" stop-color="#FFEBD1"/></linearGradient></defs><rect width="250" height="200" fill="url(#morning)"/>${town}<circle cx="125" cy="92" r="68" fill="#FFF"/>${subject}</svg>`
}

const file = (name, color) => glyph(name, color, { size: 40 })
const white = (name) => glyph(name, '#FFFFFF')

/**
 * Each key is an address below `public/static/images`, and one that starts with `../../` leads to
 * `public` itself. Each value is SVG text, whatever the ending of the key: the ending decides the
 * format in which Playwright saves the screenshot. Mind the teamwork tabs: there the file without
 * `-o` gets the drawing with `-on`, so `tab1.png` shows `tab-log-on`, while in `tabbar` the `-o`
 * files get it.
 */
const pictures = {
  'tabbar/index/index.png': drawing('tab-home'),
  'tabbar/index/index-o.png': drawing('tab-home-on'),
  'tabbar/workspace/work.png': drawing('tab-work'),
  'tabbar/workspace/work-o.png': drawing('tab-work-on'),
  'tabbar/user/user.png': drawing('tab-user'),
  'tabbar/user/user-o.png': drawing('tab-user-on'),
  'tabbar/index/icon/more-apps.png': drawing('app-more'),
  'tabbar/index/icon/visit-schedule-bg-icon.png': drawing('piece-visit-day'),
  'tabbar/message/icons/check.png': drawing('message-audit'),
  'tabbar/message/icons/system.png': drawing('message-system'),
  'tabbar/message/icons/advice.png': drawing('message-notice'),
  'tabbar/user/head/2023041001.png': drawing('avatar'),
  'tabbar/user/head/amountIcon.png': glyph('coins-fill', '#FFFFFF', { size: 44, disc: '#FFB547', part: 0.58 }),
  'login/third/wechat_login.png': glyph('wechat-logo-fill', '#07A150', { size: 48, disc: '#E4F7EC' }),
  'login/third/apple_login.png': glyph('apple-logo-fill', '#22252E', { size: 48, disc: '#ECEDF1' }),
  'login/third/app_scan.png': glyph('scan', '#005CF3', { size: 48, disc: '#EAF1FF' }),
  'login/third/scan_login.png': glyph('scan', '#005CF3', { size: 48, disc: '#EAF1FF' }),
  'photos/template-avatar-1.png': drawing('avatar-2'),
  'photos/template-avatar-2.png': drawing('avatar-3'),
  'photos/report-member-default-img.png': drawing('avatar'),
  'photos/ywh-sign-bg-icon.png': drawing('piece-signup-corner'),
  'photos/vote-success.png': drawing('picture-done'),
  'photos/right-auth-demo-house-status-flag.png': drawing('piece-right-flag'),
  'photos/voteSetting/setting-demo-phone-check.png': drawing('piece-phone-check'),
  'photos/role-bottom-img.png': drawing('piece-role'),
  'photos/contact-wechat.png': await QRCode.toString('Corvane 入驻审核客服（演示）', { type: 'svg', width: 100, margin: 1 }),
  'icon/settle/icon-bexa.png': drawing('system-bexa'),
  'icon/settle/icon-tolva.png': drawing('system-tolva'),
  'icon/settle/icon-rimsy.png': drawing('system-rimsy'),
  'photos/code-join.png': drawing('ticket-joined'),
  'photos/code-vote.png': drawing('app-vote'),
  'photos/code-join-no-vote.png': drawing('ticket-uncounted'),
  'photos/code-success.png': drawing('picture-ballot-in'),
  'photos/property-certificate-example.png': drawing('example-certificate'),
  'photos/house-contract-example.png': drawing('example-contract'),
  'photos/zzzs.jpeg': drawing('example-licence'),
  'photos/cert-card-example.png': drawing('example-id-card'),
  'photos/project-settle-top-amount-bg.png': drawing('piece-month'),
  'photos/project-settle-top-month-select.png': drawing('piece-month-button'),
  'photos/project-settle-detail-top-bg.png': drawing('piece-month'),
  'photos/project-settle-detail-amount-icon1.png': drawing('piece-guide-price'),
  'photos/project-settle-detail-amount-icon2.png': drawing('piece-my-income'),
  'photos/settle-confirm-blue-bg.png': drawing('piece-due'),
  'photos/settle-confirm-red-bg.png': drawing('piece-deduction'),
  'photos/settle-bad-amount-top-bg.png': drawing('piece-costs'),
  '../../pages/workspace/static/images/teamwork/folder.png': drawing('piece-folder'),
  ...Object.fromEntries(
    ['log', 'plan', 'flow', 'user'].flatMap((tab, place) =>
      ['', '-o'].map((rest) => [
        `../../pages/workspace/static/images/teamwork/tab${place + 1}${rest}.png`,
        drawing(`tab-${tab}${rest ? '' : '-on'}`),
      ]),
    ),
  ),
  'icon/illegal-icon.png': stamp('违章', '#C8222F'),
  'icon/vote-success.png': drawing('picture-done'),
  'icon/icon_pim_call.png': drawing('app-callSetting'),
  'icon/icon_tong_call.png': drawing('way-phone'),
  'icon/save-success-icon.png': drawing('picture-done'),
  'icon/empty/no-data.png': drawing('picture-no-data'),
  'icon/empty/no_data.png': drawing('picture-no-data'),
  'icon/empty_data.png': drawing('picture-no-data'),
  'icon/empty/no-auth.png': drawing('picture-closed'),
  'photos/tk-item-rate-title-bg.png': drawing('piece-title-stroke'),
  'photos/tk-item-rate-chart-bg.png': drawing('piece-rating-ground'),
  'icon/empty/no-message.png': drawing('picture-no-message'),
  'icon/empty_message.png': drawing('picture-no-message'),
  'icon/no-message.png': drawing('picture-no-message'),
  'icon/icon_flash_close.png': white('lightning-slash'),
  'icon/icon_flash_open.png': glyph('lightning-fill', '#FFB547'),
  'icon/icon_delay_take_photo.png': white('timer'),
  'icon/icon_camera_switch.png': white('camera-rotate'),
  'icon/supervision/supervision-record-detial-bg-icon.png': drawing('piece-visit-record'),
  'icon/outcomeApply/outcome-apply-detail-icon.png': drawing('piece-spent'),
  'icon/icon_script.png': glyph('scroll', '#005CF3'),
  'icon/call_setting.png': glyph('phone-list-fill', '#FFFFFF', { size: 48, disc: '#005CF3' }),
  'file/pdf.png': file('file-pdf-fill', '#C8222F'),
  'file/word.png': file('file-doc-fill', '#005CF3'),
  'file/excel.png': file('file-xls-fill', '#0B7A4B'),
  'file/zip.png': file('file-zip-fill', '#8A5000'),
  'file/other.png': file('file-text-fill', '#8B93A6'),
  'workspace/reimbursement/icon-owner-meeting.png': drawing('app-vote'),
  'workspace/reimbursement/icon-questionnaire.png': drawing('app-wj'),
  'workspace/reimbursement/icon-assessment.png': drawing('app-eval'),
  'workspace/reimbursement/icon-other.png': drawing('way-claim'),
  'workspace/reimbursement/icon-amount-bg.png': drawing('piece-claim-amount'),
  'workspace/reimbursement/icon-audit.png': stamp('待审核', '#E37318'),
  'workspace/reimbursement/icon-pass.png': stamp('已通过', '#2BA471'),
  'workspace/reimbursement/icon-reject.png': stamp('已驳回', '#D54941'),
  'workspace/reimbursement/icon-revoke.png': stamp('已撤回', '#8B93A6'),
  'share/weixin.png': glyph('wechat-logo-fill', '#07A150', { size: 48, disc: '#E4F7EC' }),
  'share/app.png': drawing('app-mark-full'),
  'share/card-report.png': sharedPage('app-wj'),
  'share/card-daily-report.png': sharedPage('app-visitSchedule'),
  'share/card-rating.png': sharedPage('app-eval'),
  'photos/daily-report-day-bg.png': drawing('piece-day'),
  'share/copy.png': glyph('link', '#005CF3', { size: 48, disc: '#EAF1FF' }),
}

/** SVG files, by their addresses. */
const drawings = {
  'tabbar/user/icon/daishenhe.svg': drawing('order-waiting'),
  'tabbar/user/icon/daiqueren.svg': drawing('order-confirm'),
  'tabbar/user/icon/yitongguo.svg': drawing('order-passed'),
  'tabbar/user/icon/yibohui.svg': drawing('order-returned'),
  'icon/aiAdviser.svg': drawing('avatar-adviser'),
  'icon/map-fill.svg': glyph('map-pin-fill', '#005CF3', { size: 16 }),
}

/** Returns the app's mark on a canvas. The mark is `edge` px wide, and `top` px below the canvas's upper border or in the middle. */
function mark(width, height, edge, { top = (height - edge) / 2, ground = true } = {}) {
  // A mark of 225 on a canvas of 432 starts at (432 - 225) / 2 = 103.5. The mark may be larger
  // than its canvas: 140 on 96 starts at -22, and the canvas crops the border.
  const place = `x="${(width - edge) / 2}" y="${top}" width="${edge}" height="${edge}"`
  const svg = drawing('app-mark').replace('width="64" height="64"', place)
  // Without the ground, the first `<rect>` of the drawing goes and the canvas stays transparent
  // there. So the ground must remain the first `<rect>` in `app-mark`, written as a single
  // self-closing tag.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${ground ? svg : svg.replace(/<rect[^>]*>/, '')}</svg>`
}

// Picture that an iPhone shows before the app. The mark is where the page will draw it, with free space for the app's name below.
const launchMark = (scale) => mark(80 * scale, 126 * scale, 80 * scale, { top: 0 })
/**
 * Keys built from these two folders are relative to the root of the project, so they go through
 * `pathTo` and not through `target`.
 */
const androidPictures = 'android/app/src/main/res/drawable-xxxhdpi'
const iosPictures = 'ios/App/App/Assets.xcassets'

/** Pictures of the phone packages, in pixels. */
const packagePictures = {
  // A launcher cuts its own shape out of the middle two thirds.
  [`${androidPictures}/ic_launcher_foreground.png`]: mark(432, 432, 225, { ground: false }),
  [`${androidPictures}/ic_notification.png`]: mark(96, 96, 140, { ground: false }).replace('#ffb547', '#fff'),
  [`${androidPictures}/splash.png`]: mark(1152, 1152, 320),
  [`${iosPictures}/AppIcon.appiconset/icon.png`]: drawing('app-mark-full').replace('width="64" height="64"', 'width="1024" height="1024"'),
  [`${iosPictures}/Splash.imageset/splash@2x.png`]: launchMark(2),
  [`${iosPictures}/Splash.imageset/splash@3x.png`]: launchMark(3),
}

function pathTo(...names) {
  const path = join(root, ...names)
  // Neither `writeFileSync` nor a folder that is already there causes trouble this way: the first
  // needs an existing folder, and `recursive` accepts the second.
  mkdirSync(dirname(path), { recursive: true })
  return path
}
const target = (address) => pathTo('public/static/images', address)

await installBrowser()
/**
 * `||` also turns an empty variable into `undefined`, which makes Playwright start its own
 * browser.
 */
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH || undefined })
async function render(page, svg, path) {
  // Each call replaces the whole page, so calls that share a page must wait for each other.
  // Without the styles, the margin of the body and the line box around an inline `<svg>` would
  // shift the picture.
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${svg}`)
  // Glyphs, marks and shared pages have an `<svg>` inside another, and Playwright refuses a
  // screenshot of several matches. The first match is the outer one. `omitBackground` keeps the
  // uncovered parts of a PNG transparent.
  await page.locator('svg').first().screenshot({ path, omitBackground: true })
}
/**
 * Sizes in `pictures` are CSS pixels, and three device pixels go to each: a glyph of size 40
 * becomes a file 120 px wide.
 */
const page = await browser.newPage({ deviceScaleFactor: 3 })
for (const [address, svg] of Object.entries(pictures)) await render(page, svg, target(address))
for (const [address, title, content] of examples) {
  // The examples are whole HTML pages, so they bypass `render`, and the picture shows their
  // `<main>` element. Their addresses come without an ending.
  await page.setContent(examplePage(title, content))
  await page.locator('main').screenshot({ path: target(`${address}.png`) })
}
/**
 * This page keeps the default scale of 1, because the phone packages need exact sizes in pixels.
 * The viewport is as large as the largest of these pictures, the splash of 1152.
 */
const packagePage = await browser.newPage({ viewport: { width: 1152, height: 1152 } })
for (const [path, svg] of Object.entries(packagePictures)) await render(packagePage, svg, pathTo(path))
await browser.close()
// These stay SVG, so their text is written as it is, without the browser.
for (const [address, svg] of Object.entries(drawings)) writeFileSync(target(address), svg)
// `Object.keys` gives the addresses of the three tables and, for the array `examples`, its
// indexes, so each picture counts once.
console.log(`${[pictures, packagePictures, drawings, examples].flatMap(Object.keys).length} pictures`)

/** Colours of the app, for classes (`text-ink`), styles (`var(--ink)`) and the variables of the interface kit. */
export const colors = {
  page: '#F3F3F5',
  card: '#FFFFFF',
  sunk: '#F6F7F9',
  line: '#EBECF0',
  edge: '#C3C8D4',
  write: '#8B93A6',
  ink: '#22252E',
  'ink-2': '#545968',
  'ink-3': '#686D7C',
  primary: '#005CF3',
  'primary-press': '#0049C4',
  'primary-soft': '#EAF1FF',
  lamp: '#FFB547',
  'lamp-soft': '#FFF4E2',
  'lamp-ink': '#8A5000',
  good: '#0B7A4B',
  'good-soft': '#E5F6ED',
  warn: '#8A5000',
  'warn-soft': '#FFF0D6',
  bad: '#C8222F',
  'bad-soft': '#FDECEC',
  count: '#D92D20',
  seal: '#AD3B24',
  'seal-soft': '#FDEEE8',
  yellow: '#FFEFB8',
  'yellow-ink': '#735200',
  taken: '#F8F2D8',
  cast: '#CCF5C7',
}

/**
 * Corner radii, written as `--radius-…` variables and reused for the kit. A radius of 999px is
 * larger than any box here needs: the browser shrinks radii that don't fit, so a button 48px high
 * gets round ends of 24px.
 */
export const radii = { tag: '6px', box: '12px', card: '16px', sheet: '20px', full: '999px' }

/**
 * Unlike the colours and radii, these aren't exported: other code gets them as `--shadow-card` and
 * `--shadow-menu`.
 */
const shadows = {
  card: '0 1px 2px rgba(34,48,84,.04), 0 4px 16px rgba(34,48,84,.05)',
  menu: '0 2px 6px rgba(34,48,84,.08), 0 12px 32px rgba(34,48,84,.14)',
}

/** Background and text colour of the pages before a login: a morning sky, and the words on it. */
const morning = { morning: 'linear-gradient(#DBE8FF, #EFEEF3 64%, #FFECD6)', 'morning-ink': '#17315F' }

/** Text sizes, each with its line height and weight. */
export const type = {
  sm: ['13px', '18px', '400'],
  base: ['15px', '22px', '400'],
  lg: ['17px', '24px', '600'],
  xl: ['22px', '30px', '600'],
  '2xl': ['30px', '36px', '600'],
} as const

/**
 * The order matters: for each character the browser takes the first font in the list that is
 * installed and has it. The kit gets the same list twice, for its texts and for its badges.
 */
export const fonts =
  '-apple-system, BlinkMacSystemFont, "PingFang SC", "HarmonyOS Sans SC", "MiSans", "Noto Sans SC", "Noto Sans CJK SC", "Source Han Sans SC", "Microsoft YaHei", sans-serif'

/** Variables of the interface kit, without the "--van-" before their names. */
const kit = {
  'base-font': fonts,
  background: colors.page,
  'background-2': colors.card,
  'active-color': colors.sunk,
  'border-color': colors.line,
  'text-color': colors.ink,
  'text-color-2': colors['ink-2'],
  'text-color-3': colors['ink-3'],
  'primary-color': colors.primary,
  'success-color': colors.good,
  'warning-color': colors.warn,
  'danger-color': colors.bad,
  'rate-icon-full-color': colors.lamp,
  'rate-icon-void-color': colors.edge,
  'rate-icon-size': '32px',
  'rate-icon-gutter': '8px',
  'swipe-indicator-inactive-background': colors.edge,
  'swipe-indicator-inactive-opacity': '.5',
  'slider-bar-height': '4px',
  'slider-inactive-background': colors.line,
  'slider-button-width': '28px',
  'slider-button-height': '28px',
  'progress-background': colors.line,
  'gray-5': colors.edge,
  'radius-sm': radii.tag,
  'radius-md': radii.box,
  'radius-lg': radii.card,
  'popup-round-radius': radii.sheet,
  'dialog-radius': radii.sheet,
  'button-radius': radii.full,
  'font-size-sm': type.sm[0],
  'font-size-md': type.base[0],
  'font-size-lg': type.lg[0],
  'line-height-sm': type.sm[1],
  'line-height-md': type.base[1],
  'line-height-lg': type.lg[1],
  'overlay-background': 'rgba(23,29,45,.5)',
  'button-border-width': '0px',
  'button-default-background': colors.page,
  'button-default-height': '48px',
  'button-normal-font-size': type.lg[0],
  'button-small-height': '36px',
  'button-small-font-size': type.base[0],
  'button-small-padding': '0 18px',
  'badge-size': '18px',
  'badge-padding': '0 5px',
  'badge-background': colors.count,
  'badge-dot-size': '10px',
  'badge-font': fonts,
  'cell-vertical-padding': '14px',
  'cell-right-icon-color': colors['ink-3'],
  'tab-text-color': colors['ink-2'],
  'tab-active-text-color': colors.primary,
  'tab-disabled-text-color': colors.write,
  'tabs-bottom-bar-width': '24px',
  'tabs-nav-background': 'transparent',
  'tabs-line-height': '44px',
  'search-input-height': '36px',
  'switch-size': '26px',
  'switch-background': '#C9CDD8',
  'checkbox-size': '22px',
  'checkbox-border-color': colors.write,
  'radio-size': '22px',
  'radio-border-color': colors.write,
  'dialog-width': '312px',
  'dialog-header-padding-top': '24px',
  'dialog-round-button-height': '44px',
  'picker-toolbar-height': '56px',
  'picker-action-padding': '0 20px',
  'picker-action-font-size': type.lg[0],
  'popup-close-icon-color': colors['ink-2'],
  'calendar-day-disabled-color': colors.write,
  'calendar-confirm-button-height': '48px',
  'calendar-confirm-button-margin': '11px 0 12px',
  // The words above and below the number of a day have no room to grow, so they keep their size on phones with larger text.
  'calendar-info-font-size': 'calc(10px / var(--text-size))',
  'calendar-info-line-height': 'calc(14px / var(--text-size))',
  'uploader-size': 'calc((var(--app-width) - 92px) / 4)',
  'uploader-border-radius': radii.box,
}

/**
 * Writes one CSS declaration for each entry: `declarations('--radius-', { tag: '6px' })` returns
 * `--radius-tag:6px;`. Each declaration ends with a semicolon, so results can be joined without a
 * separator, and an empty object adds nothing. Names and values are inserted as they are, so they
 * must be valid CSS.
 */
function declarations(prefix: string, values: Record<string, string>) {
  return Object.entries(values)
    .map(([name, value]) => `${prefix}${name}:${value};`)
    .join('')
}

/** Returns the theme as CSS variables. `:root:root` overrides the kit's own `:root`, whichever is loaded first. */
export function themeVariables() {
  // `colors` and `morning` share the bare prefix `--`. A name in both would take its value from
  // `morning`, as the later declaration wins. For the same reason a colour mustn't be called
  // `text-size` or `app-width`, which are set further on in the same rule.
  const own =
    declarations('--', colors) + declarations('--radius-', radii) + declarations('--shadow-', shadows) + declarations('--', morning)
  // The text and icon variables start with values that change nothing; `followTextSize` overrides
  // them on the root element, where an inline style beats this rule. With a text size of 1.25,
  // `--axis` grows from 88px to 110px, while the 10px of the calendar's small words become 8px,
  // which the phone enlarges to 10px again. The rule for wide screens has the same weight as this
  // one, so it must come second. From 431px on it fixes the app at 430px, which makes an uploader
  // tile (430 - 92) / 4 = 84.5px wide.
  return `:root:root{${own}--u-primary:${colors.primary};--text-size:1;--icon-size:1em;--icon-transform:none;--axis:calc(88px * var(--text-size));--app-width:100vw;${declarations('--van-', kit)}}
@media (min-width:431px){:root:root{--app-width:430px}}`
}

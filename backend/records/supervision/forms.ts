/*
 * Defines the demo forms for supervision and the asset groups that use them. Small helpers build
 * items, judgement settings and display rules, and one function for each form puts them together.
 * The asset groups then add the forms in which their assets are registered, so a new group brings
 * its own forms. Items, rules and groups refer to one another by plain text codes that the
 * compiler doesn't check, so a renamed code must be changed everywhere it is used.
 */
import type {
  FormLogicExpression,
  FormLogicRule,
  SupervisionFormItem,
  SupervisionItemOptions,
  SupervisionStandard,
} from '@/common/api/supervision'
import { logicActionShow, logicOpContains, logicOpNotEmpty, logicTargetDimension, logicTargetItem } from '@/common/api/supervisionCodes'
import { collection } from '../../collection'
import { demoFile } from '../../files'

export interface FormDimension {
  /**
   * Must not contain "-": codeAt() in places.ts appends "-" and the item's code, and codeWithout()
   * cuts at the first "-". Must also be unique within the form, because rules and standards find
   * the dimension by it.
   */
  code: string
  title: string
  items: FormItem[]
}

/**
 * Makes the code mandatory for the items of a dimension, since display rules and entered answers
 * refer to items by code.
 */
type FormItem = SupervisionFormItem & { code: string }

/** A form that was written once for many assets or points. */
export interface SupervisionForm {
  /**
   * formByCode() takes the first form with this code, so a duplicate would be unreachable. It must
   * not contain "-" either, for the same reason as a dimension's code.
   */
  code: string
  title: string
  dimensions: FormDimension[]
  /** Standards by the dimension's code. */
  standards?: Record<string, SupervisionStandard[]>
  /**
   * The codes in a rule belong to this same form. A form without rules leaves this undefined.
   */
  rules?: FormLogicRule[]
}

/**
 * The forms here use the numbers 1 to 4, the same range that the asset photos in items.ts cycle
 * through.
 */
const wall = (number: number) => demoFile(`demo-wall-${number}.svg`)

/**
 * Settings in "more" are spread last, so they win over the earlier arguments. The options object
 * is stored as it is, not copied. Columns of a "detail" item are made with this function too and
 * go into more.children.
 */
const item = (
  code: string,
  title: string,
  type: string,
  options: SupervisionItemOptions = {},
  more: Omit<SupervisionFormItem, 'code'> = {},
): FormItem => ({ code, title, type, options, ...more })
/**
 * Numbers the labels from "1" in the given order: choices('齐全', '缺失') gives the values "1" and
 * "2". Stored answers, byAnswers() and oneOf() use these values, so add new labels at the end; one
 * inserted earlier shifts the meaning of those after it.
 */
const choices = (...labels: string[]) => ({ options: labels.map((label, index) => ({ value: String(index + 1), label })) })
/**
 * Some items spread this object into their options and others hold this very object, so a change
 * in place would reach several items at once.
 */
const required = { required: true }
/**
 * Holds no answers or conditions, unlike the two helpers below.
 */
const byInspector = { rectifyConfig: { judgeType: 2 } }
/**
 * Takes option values, not labels: for the item KG13, "3" means 待处理. In service() the same setting
 * also appears as a single autoOptionValue and as a JSON text of values, so code that reads it
 * meets three shapes.
 */
const byAnswers = (...values: string[]) => ({ rectifyConfig: { judgeType: 3, autoOptionValues: values } })
/**
 * Makes one group with a single condition. The operator decides about the limit itself: with '>'
 * and 0.5, an area of 0.5 doesn't match but 0.6 does.
 */
const byNumber = (op: string, value: number) => ({ rectifyConfig: { judgeType: 3, conditionGroups: [{ conditions: [{ op, value }] }] } })

/**
 * Puts the tests into one group joined by "and", so with several tests all of them must hold.
 * Alternatives for one answer belong in a single oneOf() instead.
 */
const showWhen = (targetCode: string, ...tests: FormLogicExpression[]): FormLogicRule => ({
  targetType: logicTargetItem,
  targetAction: logicActionShow,
  targetCode,
  logicExpressionGroupList: [{ condition: 'and', logicExpression: tests }],
})
/**
 * The targetType must come after the spread, because it replaces the item target that showWhen()
 * has set. The targetCode is then a dimension's code, such as "ZG". Borrowing the parameters of
 * showWhen() keeps both signatures equal.
 */
const showDimensionWhen = (...rule: Parameters<typeof showWhen>) => ({ ...showWhen(...rule), targetType: logicTargetDimension })
/**
 * Takes option values: "crack" and "leak" where the options name their own values, but "2" where
 * choices() has numbered them.
 */
const oneOf = (relateCode: string, ...valueList: string[]) => ({ relateCode, condition: logicOpContains, valueList })
/**
 * Has no valueList, as it asks for an answer of whatever content. In facade() this makes a chain:
 * the answer "leak" to MC01 shows dimension ZG, and filling in ZG01 there shows TZ.
 */
const filled = (relateCode: string) => ({ relateCode, condition: logicOpNotEmpty })

/** Returns a form with items of all types but "select", and with dimensions that appear and disappear. */
const facade = (): SupervisionForm => ({
  code: 'JLB01',
  title: '外墙与屋面监理表',
  dimensions: [
    {
      code: 'GK',
      title: '检查概况',
      items: [
        item('GK01', '检查日期', 'datetime', { ...required, format: 'YYYY-MM-DD' }),
        item('GK02', '检查部位', 'input', { placeholder: '如 17 层东侧窗角' }),
        item('GK03', '检查方式', 'radio', { ...required, ...choices('全面检查', '抽查', '专项检查') }),
        item('GK04', '所用工具', 'checkbox', { ...choices('响鼓锤', '裂缝宽度尺', '红外热像仪', '无人机'), maxChoose: 3 }),
        item('GK05', '整体观感', 'rate', { allowHalf: true }, byNumber('<=', 2)),
      ],
    },
    {
      code: 'MC',
      title: '外墙面层与保温',
      items: [
        item(
          'MC01',
          '外墙面层状况',
          'en-select',
          {
            ...required,
            multiple: false,
            options: [
              { value: 'good', label: '面层完好', image: wall(1) },
              { value: 'crack', label: '细微裂缝', image: wall(2) },
              { value: 'leak', label: '开裂渗水', image: wall(3) },
            ],
          },
          {
            ...byInspector,
            standardConfig: JSON.stringify({
              good: {
                summary: '平整无空鼓，无渗水痕迹',
                detail: '目测面层平整，色泽均匀；用响鼓锤沿窗角、阳角敲击，无空鼓声。',
                coverImage: wall(1),
              },
              crack: {
                summary: '缝宽不大于 0.3 mm，且不渗水',
                detail: '用裂缝宽度尺在最宽处量三次，取最大值。雨后 24 小时内复看，内墙无湿痕。',
                coverImage: wall(2),
              },
              leak: {
                summary: '缝宽大于 0.3 mm，或有渗水、空鼓',
                detail:
                  '重点看窗角、变形缝和女儿墙根部。用裂缝宽度尺在最宽处量三次，取最大值；沿裂缝两侧各 50 cm 敲击听声，判断空鼓范围。渗水处在雨后 24 小时内复看。',
                coverImage: wall(3),
                images: [wall(3), wall(4)],
              },
            }),
          },
        ),
        item('MC02', '裂缝长度', 'number', { ...required, unit: 'm', min: 0, max: 50, precision: 1 }),
        item('MC03', '现场情况', 'textarea'),
        item('MC04', '现场照片', 'image', { maxCount: 30 }),
      ],
    },
    {
      code: 'KG',
      title: '空鼓与脱落',
      items: [
        item(
          'KG01',
          '空鼓记录',
          'detail',
          {},
          {
            children: [
              item('KG11', '位置', 'input'),
              item('KG12', '面积', 'number', { unit: '㎡', min: 0, step: 0.1 }, byNumber('>', 0.5)),
              item('KG13', '处理方式', 'radio', choices('已围挡', '已铲除', '待处理'), byAnswers('3')),
              item('KG14', '照片', 'image', { maxCount: 3 }),
            ],
          },
        ),
      ],
    },
    {
      code: 'ZG',
      title: '整改安排',
      items: [
        item('ZG01', '责任单位', 'input', required),
        item('ZG02', '整改期限', 'datetime', { format: 'YYYY-MM-DD HH:mm' }),
        item('ZG03', '整改通知书', 'file', { maxCount: 2, accept: ['pdf', 'docx', 'jpg'], maxSize: 10 * 1024 * 1024 }),
      ],
    },
    {
      code: 'TZ',
      title: '通知住户',
      items: [
        item('TZ01', '通知方式', 'en-select', choices('张贴公告', '电话告知', '上门告知')),
        item('TZ02', '通知时间', 'datetime', { format: 'HH:mm' }),
      ],
    },
  ],
  standards: {
    KG: [{ relateCode: 'KG01', relateTitle: '空鼓记录', summary: '单处空鼓不大于 0.5 ㎡', detail: '大于 0.5 ㎡或临近通道的，当日围挡。' }],
  },
  rules: [
    showWhen('MC02', oneOf('MC01', 'crack', 'leak')),
    showDimensionWhen('ZG', oneOf('MC01', 'leak')),
    showDimensionWhen('TZ', filled('ZG01')),
  ],
})

/**
 * Serves most asset groups, from doors to playgrounds, so a change here reaches all of those. The
 * values in byAnswers() follow the order of the labels: "3" is 损坏 for WG01, while "2" and "3" are
 * 异响 and 停用 for YX01.
 */
const equipment = (): SupervisionForm => ({
  code: 'JLB02',
  title: '设施设备监理表',
  dimensions: [
    {
      code: 'WG',
      title: '外观与标识',
      items: [
        item('WG01', '外观', 'en-select', { ...required, multiple: false, ...choices('完好', '轻微锈蚀', '损坏') }, byAnswers('3')),
        item('WG02', '标识与铭牌', 'radio', choices('齐全', '缺失'), byAnswers('2')),
        item('WG03', '照片', 'image'),
      ],
    },
    {
      code: 'YX',
      title: '运行状态',
      items: [
        item('YX01', '运行情况', 'radio', { ...required, ...choices('正常', '异响', '停用') }, byAnswers('2', '3')),
        item('YX02', '备注', 'textarea'),
      ],
    },
  ],
})

/**
 * Used by the group ZM alone. Two dark lamps don't meet the condition, three do.
 */
const lighting = (): SupervisionForm => ({
  code: 'JLB03',
  title: '照明巡检表',
  dimensions: [
    {
      code: 'ZM',
      title: '照明巡检',
      items: [
        item('ZM01', '不亮的灯', 'number', { ...required, unit: '盏', min: 0, precision: 0 }, byNumber('>', 2)),
        item('ZM02', '说明', 'textarea'),
      ],
    },
  ],
})

/** Returns the form for the points of a plan. All items are on one screen. */
const service = (): SupervisionForm => ({
  code: 'WYB01',
  title: '物业服务监理表',
  dimensions: [
    {
      code: 'ZX',
      title: '秩序维护',
      items: [
        item(
          'ZX01',
          '门岗在岗',
          'radio',
          { ...required, rowNum: 3, ...choices('在岗', '脱岗') },
          { rectifyConfig: { judgeType: 3, autoOptionValue: '2' } },
        ),
        item(
          'ZX02',
          '发现的问题',
          'checkbox',
          { maxChoose: 2, ...choices('着装不整', '访客未登记', '车辆乱停', '记录缺失') },
          { rectifyConfig: { judgeType: 3, autoOptionValues: '["2","3"]' } },
        ),
        item(
          'ZX03',
          '巡更次数',
          'number',
          { unit: '次', min: 0, max: 24, precision: 0, desc: '夜间每两小时一次', detail: '查看近三天的巡更记录，取最少的一天。' },
          byNumber('<', 4),
        ),
      ],
    },
    {
      code: 'HJ',
      title: '环境卫生',
      items: [
        item(
          'HJ01',
          '楼道环境',
          'en-select',
          {
            ...required,
            multiple: false,
            options: [
              { value: 'clean', label: '整洁' },
              { value: 'dusty', label: '有积灰' },
              { value: 'blocked', label: '堆放杂物' },
            ],
          },
          {
            ...byInspector,
            standardConfig: {
              clean: { summary: '无积灰、无杂物', coverImage: wall(1) },
              blocked: { summary: '杂物占用疏散通道', detail: '拍下通道全貌，并通知住户当日清理。' },
            },
          },
        ),
        item('HJ02', '现场照片', 'image'),
      ],
    },
    {
      code: 'WX',
      title: '报修处理',
      items: [
        item('WX04', '报修完成情况', 'radio', { ...required, rowNum: 2, ...choices('全部完成', '有未完成') }),
        item(
          'WX01',
          '未完成的报修',
          'detail',
          { minRows: 1 },
          {
            children: [
              item('WX11', '报修内容', 'input', required),
              item('WX12', '超时天数', 'number', { min: 0, precision: 0, unit: '天' }, byNumber('>', 3)),
              item('WX13', '照片', 'image'),
            ],
          },
        ),
        item('WX02', '服务评分', 'rate', { allowHalf: true }),
        item('WX03', '其他说明', 'textarea', {}, byInspector),
      ],
    },
  ],
  rules: [showWhen('ZX03', filled('ZX01')), showWhen('WX01', oneOf('WX04', '2'))],
})

/**
 * Returns a form that describes an asset. No form serves two asset groups, so the form tells to which group a new asset belongs.
 */
const assetForm = (code: string, title: string): SupervisionForm => ({
  code,
  title,
  dimensions: [
    {
      code: 'ZC',
      title: '基本信息',
      items: [
        item('ZC01', '资产名称', 'input', required),
        item('ZC02', '所在位置', 'input', { placeholder: '楼幢、楼层或方位' }),
        item('ZC03', '启用日期', 'datetime', { format: 'YYYY-MM-DD' }),
        item('ZC04', '数量', 'number', { unit: '处' }),
        item('ZC05', '养护单位', 'radio', choices('物业自管', '外包养护')),
        item('ZC06', '外包单位', 'input', required),
      ],
    },
    {
      code: 'ZL',
      title: '资料',
      items: [
        item('ZL01', '适用标准', 'checkbox', { maxChoose: 2, ...choices('国家标准', '地方标准', '企业标准') }),
        item('ZL02', '资产照片', 'image', { maxCount: 5 }),
        item('ZL03', '说明书', 'file', { accept: ['pdf', 'docx'] }),
        item(
          'ZL04',
          '养护记录',
          'detail',
          {},
          { children: [item('ZL11', '日期', 'datetime', { format: 'YYYY-MM-DD' }), item('ZL12', '内容', 'input')] },
        ),
      ],
    },
  ],
  rules: [showWhen('ZC06', oneOf('ZC05', '2'))],
})

interface AssetGroup {
  /**
   * Starts the codes of the group's assets and ends the codes of its registration forms. The asset
   * lists in items.ts use it as their key, and a key without a group here fails there.
   */
  code: string
  /**
   * Must match a code in supervisionCategories.
   */
  categoryCode: string
  /**
   * Also names the usual registration form: 外立面 becomes 外立面资产登记表.
   */
  title: string
  /** Code of the form that supervises the assets of the group. */
  formCode: string
  /** Titles of the forms that describe the assets; undefined: a single form with the usual title. */
  descriptions?: string[]
}

/**
 * The order here is the order of the registration forms and of the group items in supervisedItems.
 * An empty descriptions list, as for PF, means no registration form at all, since the usual title
 * replaces undefined but not an empty list.
 */
export const assetGroups: AssetGroup[] = [
  { code: 'WLM', categoryCode: 'JZ', title: '外立面', formCode: 'JLB01' },
  { code: 'WM', categoryCode: 'JZ', title: '屋面', formCode: 'JLB01' },
  { code: 'MC', categoryCode: 'JZ', title: '公共门窗', formCode: 'JLB02' },
  { code: 'XF', categoryCode: 'AQ', title: '消防设施', formCode: 'JLB02' },
  {
    code: 'DT',
    categoryCode: 'SB',
    title: '电梯',
    formCode: 'JLB02',
    descriptions: ['客梯登记表', '消防电梯登记表', '自动扶梯与自动人行道登记表'],
  },
  { code: 'JK', categoryCode: 'SB', title: '监控摄像头', formCode: 'JLB02' },
  { code: 'ZM', categoryCode: 'HJ', title: '道路照明', formCode: 'JLB03' },
  { code: 'LH', categoryCode: 'HJ', title: '绿化景观', formCode: 'JLB02' },
  { code: 'XHS', categoryCode: 'AQ', title: '楼道消火栓', formCode: 'JLB02' },
  { code: 'YL', categoryCode: 'PT', title: '儿童游乐设施', formCode: 'JLB02' },
  { code: 'PF', categoryCode: 'PT', title: '物业管理用房', formCode: 'JLB02', descriptions: [] },
]

/**
 * This is the code of a group's first form, and assetFormOf() falls back to it when an asset
 * doesn't name its form. Later forms get a number from 2 on: ZCBDT, ZCBDT2, ZCBDT3. A new group
 * called "DT2" would therefore clash with the second form of "DT".
 */
export const assetFormCode = (groupCode: string) => `ZCB${groupCode}`

/** Returns the forms in which the assets of a group are entered: code and title. */
export const assetFormsOf = ({ code, title, descriptions = [`${title}资产登记表`] }: AssetGroup): [code: string, title: string][] =>
  descriptions.map((name, index) => [assetFormCode(code) + (index ? index + 1 : ''), name])

/**
 * Gives 16 forms: four written ones and twelve for registration, of which DT has three and PF
 * none. flatMap removes one level of nesting, so the pairs of code and title stay whole.
 */
export const supervisionForms = collection<SupervisionForm>(() => [
  facade(),
  equipment(),
  lighting(),
  service(),
  ...assetGroups.flatMap(assetFormsOf).map(([code, title]) => assetForm(code, title)),
])

/*
 * Holds the demo projects of one partner organisation with their events, settlements, contracts,
 * invoices and payments. `project` and `event` fill in empty defaults, so each record states only
 * what sets it apart. Amounts are kept as raw shares and costs; `partnerAmounts.ts` derives net
 * income and settled sums from them. Dates are offsets from the current day, and the month of the
 * list is set separately from the date of the project.
 */
import type { ProjectPaymentRecord } from '@/common/api/partnerSettle'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'

/** Organisation whose money the demo records describe. */
export const ownPartner = '浙江和邻社区服务有限公司'

/** Income or cost of a partner: a share of an amount in per cent, or the amount itself. */
export type Share = [title: string, amount: number, percent?: number]

/**
 * A service may have no lines at all, as '临时替班' shows; code that reads the first line must allow
 * for that.
 */
export interface ServiceItem {
  name: string
  /** Costs of which the service consists. If several partners serve, there is a list for each partner. */
  lines: Share[] | { partnerName: string; lines: Share[] }[]
}

/**
 * Net income of an event is the sum of `income` less resources, services and the own partner's
 * part of `extras`.
 */
export interface PartnerEvent {
  code: string
  name: string
  /**
   * Passed on as `lastAmount` and not part of any sum. Here it equals the full amount of the first
   * income share, so change both together.
   */
  guidePrice: number
  /**
   * A negative share lowers the income, as with a transfer to another group or a deduction for too
   * few households.
   */
  income: Share[]
  /**
   * `used` and `price` are texts for display, and `cost` is entered by hand: '36台天' at '45.5元/台天'
   * needs 1638. Change all three together.
   */
  resources: [name: string, used: string, price: string, cost: number][]
  services: ServiceItem[]
  /** Further costs. The titles of the shares are names of partners. */
  extras: { title: string; shares: Share[]; remark?: string; images?: string[] }[]
}

export interface PartnerProject {
  code: string
  name: string
  /**
   * Independent of `month`: a project from 76 days ago can still be listed under the current
   * month.
   */
  date: string
  /** Month under which the list shows the project: "YYYY-MM". */
  month: string
  /**
   * Time to the minute, or empty if there is none. It can be empty even though the project has
   * events.
   */
  updated: string
  /** Empty as long as no amounts have been computed for this partner. */
  events: PartnerEvent[]
  /** Settlements so far, each with the settled part of the income in per cent. */
  settlements: { time: string; percent: number }[]
  /** Amount that will never be paid. */
  bad: number
  /**
   * Passed on unchanged; it isn't deducted from the net income or from the settled amount.
   */
  bonusReserve: number
  /**
   * Explanation only, and it may contain line breaks. The transferred amount itself comes from the
   * income share whose title begins with '划拨'.
   */
  transferReason: string
  /**
   * Number and text are stored side by side and nothing checks that they agree, so change them
   * together. In these records 0 is unsigned, 1 waits for signature and 2 is signed.
   */
  contract: [status: number, text: string, files: string[]]
  invoice: [status: number, text: string, files: string[]]
  payment: [status: number, text: string]
  /**
   * Payments don't enter the computed amounts, which depend on events and settlements alone.
   */
  payments: ProjectPaymentRecord[]
}

const thisMonth = () => date(0).slice(0, 7)
/**
 * Going back by the day of the month lands on the last day of the previous month: on the 15th it
 * goes back 15 days. This works for months of any length and across the turn of the year.
 */
const lastMonth = () => date(-Number(date(0).slice(8))).slice(0, 7)
/**
 * Cuts the time after 16 characters, which leaves "YYYY-MM-DD HH:mm".
 */
const minute = (days: number, time: string) => day(days, time).slice(0, 16)

/**
 * The projects cover different cases: several events with a transfer, no settlement yet, an amount
 * written off, a long list of events, no events, and a loss. In JS1003 the net income is 9200, of
 * which 95 per cent or 8740 is settled; `bad` holds the other 460, so adjust it when costs or
 * shares change. JS1006 earns 639.5 and costs 1296, so its net income is -656.5.
 */
export const partnerProjects = collection<PartnerProject>(() => [
  project('JS1001', '锦绣江南花园三期 2025 年第一次业主大会上门收票及现场唱票服务', -33, {
    updated: minute(-1, '08:30'),
    events: threeEvents(),
    settlements: [
      { time: day(-20, '10:15'), percent: 40 },
      { time: day(-6, '16:40'), percent: 20 },
    ],
    bonusReserve: 1200,
    transferReason:
      '第一场唱票由桂语社区服务中心的六位工作人员协助完成，按双方约定从上门收票组的收益中划拨 1800 元。\n划拨款随下一次结算一并支付。',
    contract: [2, '合同已签', ['上门收票及现场唱票服务合同（含 3、5、8 幢补充协议）.pdf', '服务报价单.pdf']],
    invoice: [1, '部分开票', ['增值税专用发票 0086.pdf']],
    payment: [1, '部分回款'],
    payments: [
      { paymentAmount: 34400, paymentStatus: 1, paymentType: 1, paymentTime: day(-18, '11:20'), remarks: '首期款 40%' },
      { paymentAmount: 17200, paymentStatus: 1, paymentType: 1, paymentTime: day(-5, '15:02') },
      { paymentAmount: 5000, paymentStatus: 0, paymentType: 2, paymentTime: day(-30, '09:45'), remarks: '保证金按约定退回物业公司' },
      { paymentAmount: 200, paymentStatus: 1, paymentType: 3, paymentTime: day(-32, '14:10') },
    ],
  }),
  project('JS1002', '桂语听澜轩（一期）电梯专项评估', -22, {
    updated: '',
    events: [
      event(
        'JS1002',
        1,
        '12 台客梯机房与轿厢评估',
        24000,
        [
          ['评估服务费', 24000, 75],
          ['夜间停梯配合费', 1060],
        ],
        {
          resources: [['检测仪器', '12台次', '55元/台次', 660]],
          services: [
            {
              name: '评估工程师',
              lines: [
                ['现场评估 4 人 2 天', 2240],
                ['报告编制', 360],
              ],
            },
          ],
        },
      ),
    ],
    contract: [1, '合同待签', []],
    invoice: [0, '未开票', []],
    payment: [0, '未回款'],
  }),
  project('JS1003', '学府雅居东苑物业满意度调查', -76, {
    updated: minute(-2, '17:12'),
    events: [
      event(
        'JS1003',
        1,
        '电话与线上调查（1286 户）',
        18000,
        [
          ['调查服务费', 18000, 60],
          ['补访补贴', 504.75],
        ],
        {
          resources: [
            ['外呼线路', '3215分钟', '0.12元/分钟', 385.8],
            ['短信', '1286条', '0.05元/条', 64.3],
          ],
          services: [
            {
              name: '外呼人员',
              lines: [
                ['通话服务', 1286],
                ['录音复核', 368.65],
              ],
            },
          ],
        },
      ),
    ],
    settlements: [{ time: day(-12, '09:30'), percent: 95 }],
    bad: 460,
    contract: [2, '合同已签', ['满意度调查服务合同.pdf']],
    invoice: [2, '已开票', ['增值税普通发票 0079.pdf']],
    payment: [2, '已回款'],
    payments: [{ paymentAmount: 18000, paymentStatus: 1, paymentType: 1, paymentTime: day(-14, '10:05'), remarks: '一次付清' }],
  }),
  project('JS1004', '翠湖雅集第二次业主大会分幢上门服务', -48, {
    month: lastMonth(),
    updated: minute(-9, '12:05'),
    events: Array.from({ length: 12 }, (_, index) =>
      event('JS1004', index + 1, `${index + 1} 幢上门收票`, 3600 + index * 150, [['上门收票服务费', 3600 + index * 150, 50]], {
        resources: [['手持终端', `${2 + (index % 3)}台天`, '15元/台天', (2 + (index % 3)) * 15]],
        services: [{ name: '上门人员', lines: [['上门服务', 320 + index * 12.5]] }],
      }),
    ),
    settlements: [{ time: day(-25, '14:00'), percent: 50 }],
    contract: [2, '合同已签', ['分幢上门服务合同.pdf']],
    invoice: [1, '部分开票', []],
    payment: [1, '部分回款'],
    payments: [{ paymentAmount: 26000, paymentStatus: 1, paymentType: 1, paymentTime: day(-27, '16:30') }],
  }),
  project('JS1005', '沿河商业街公共区域承接查验', -41, {
    month: lastMonth(),
    updated: '',
    contract: [0, '合同未签', []],
    invoice: [0, '未开票', []],
    payment: [0, '未回款'],
  }),
  project('JS1006', '莲花嘉园加装电梯意见征询', -55, {
    month: lastMonth(),
    updated: minute(-11, '18:20'),
    events: [
      event(
        'JS1006',
        1,
        '1 至 4 幢入户征询',
        3000,
        [
          ['征询服务费', 3000, 30],
          ['户数不足扣减', -260.5],
        ],
        {
          resources: [['征询表印制', '420份', '0.8元/份', 336]],
          services: [{ name: '入户人员', lines: [['入户走访', 960]] }],
        },
      ),
    ],
    contract: [2, '合同已签', ['意见征询服务合同.pdf']],
    invoice: [2, '已开票', []],
    payment: [1, '部分回款'],
  }),
])

/**
 * Events of JS1001, whose numbers are tuned to each other. Net incomes of 29199.5, 11400.5 and
 * 8000 add up to 48600, and the 60 per cent settled so far make 29160. Changing a single cost
 * shifts all these totals.
 */
function threeEvents(): PartnerEvent[] {
  // The first event contains each form of entry: income with and without a percentage, a negative
  // share, services with plain lines, by partner and without lines, and further costs split among
  // partners. It earns 38460.25 and costs 3120.25 + 5400.5 + 740 = 9260.75.
  return [
    event(
      'JS1001',
      1,
      '3、5、8 幢上门收票（426 户）',
      52000,
      [
        ['上门收票服务费', 52000, 60],
        ['晚间补访补贴', 9060.25],
        ['划拨至现场唱票组', -1800],
      ],
      {
        resources: [
          ['手持终端', '36台天', '45.5元/台天', 1638],
          ['短信通知', '4260条', '0.05元/条', 213],
          ['选票印制与运送', '1批', '1269.25元/批', 1269.25],
        ],
        services: [
          {
            name: '上门收票人员',
            lines: [
              ['工作日上门 12 人', 2880],
              ['周末上门 6 人', 1080],
            ],
          },
          {
            name: '现场监督',
            lines: [
              {
                partnerName: ownPartner,
                lines: [
                  ['监督员 2 人', 640],
                  ['交通补贴', 80.5],
                ],
              },
              { partnerName: '桂语社区服务中心', lines: [['监督员 1 人', 320]] },
            ],
          },
          { name: '服务培训', lines: [['岗前培训', 400]] },
          { name: '临时替班', lines: [] },
        ],
        extras: [
          {
            title: '雨天租用帐篷与照明',
            shares: [
              [ownPartner, 1200, 45],
              ['桂语社区服务中心', 1200, 35],
              ['锦绣江南花园业主委员会', 1200, 20],
            ],
            remark: '收票当晚大雨，东门和南门各搭一顶帐篷，次日上午归还。',
            images: ['demo-wall-1.svg', 'demo-wall-3.svg', 'demo-community.svg'].map(demoFile),
          },
          {
            title: '加印选票',
            shares: [
              [ownPartner, 200],
              ['桂语社区服务中心', 60],
            ],
          },
        ],
      },
    ),
    event(
      'JS1001',
      2,
      '现场唱票与计票',
      20000,
      [
        ['现场唱票服务费', 20000, 60],
        ['设备补贴', 1520.25],
      ],
      {
        resources: [['计票设备', '2台天', '260元/台天', 520]],
        services: [
          {
            name: '唱票计票人员',
            lines: [
              ['现场 8 人', 1440],
              ['数据复核', 159.75],
            ],
          },
        ],
      },
    ),
    event(
      'JS1001',
      3,
      '结果公示与资料归档',
      14000,
      [
        ['归档服务费', 14000, 60],
        ['公示张贴', 600],
      ],
      {
        services: [
          {
            name: '资料整理',
            lines: [
              ['扫描归档', 760],
              ['公示张贴', 240],
            ],
          },
        ],
      },
    ),
  ]
}

/**
 * `number` counts from 1 within a project and forms the code, as in "JS1001-2"; it must not repeat
 * there.
 */
function event(
  project: string,
  number: number,
  name: string,
  guidePrice: number,
  income: Share[],
  costs: Partial<Pick<PartnerEvent, 'resources' | 'services' | 'extras'>>,
): PartnerEvent {
  // Kinds of cost that aren't given become empty lists, so the calculations can go through all
  // three without checks. Leave a kind out rather than passing undefined, which would replace the
  // empty list.
  return { code: `${project}-${number}`, name, guidePrice, income, resources: [], services: [], extras: [], ...costs }
}

/**
 * The caller has to state the update time and the contract, invoice and payment states, as these
 * have no default.
 */
function project(
  code: string,
  name: string,
  days: number,
  given: Pick<PartnerProject, 'updated' | 'contract' | 'invoice' | 'payment'> & Partial<PartnerProject>,
): PartnerProject {
  // Without `events` the project counts as not computed. `given` comes last, so it can move a
  // project to another month.
  return {
    code,
    name,
    date: date(days),
    month: thisMonth(),
    events: [],
    settlements: [],
    bad: 0,
    bonusReserve: 0,
    transferReason: '',
    payments: [],
    ...given,
  }
}

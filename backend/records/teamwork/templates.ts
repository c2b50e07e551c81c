/*
 * Holds the demo templates and builds them from a compact notation. Each template is written as a
 * record of process names with tuples for their nodes, and `template` turns it into nested lists
 * whose codes follow from the position of each entry. Other code reads the collection directly or
 * looks up one template by its code, which fails if there is no match.
 */
import { collection } from '../../collection'
import { fail } from '../../service'

export interface TemplateNode {
  code: string
  title: string
  desc: string
  type: number
  leafFlag?: boolean
}

interface TemplateProcess {
  code: string
  title: string
  nodeList: TemplateNode[]
}

/** A template from which projects take their processes and nodes. */
export interface Template {
  code: string
  title: string
  /** Organisation to which the template belongs. A personal template has an `ownerCode` instead. */
  orgId?: number
  ownerCode?: string
  processList: TemplateProcess[]
}

/**
 * A node without a type gets type 1. The word 'closed' stands in the place of the type: such a
 * node also has type 1, but its `leafFlag` is true.
 */
type NodeOfDemo = [title: string, desc?: string, type?: number | 'closed']

/** Returns a template. Its codes are numbered within the template, as "MB01-2-3". */
export function template(
  code: string,
  title: string,
  holder: Pick<Template, 'orgId' | 'ownerCode'>,
  processes: Record<string, NodeOfDemo[]>,
): Template {
  // Codes count from 1 in the order of writing, so a node inserted in the middle renumbers those
  // after it. The fourth node of the first process of MB01 gets "MB01-1-4". The order of processes
  // is that of the object's keys; a name that is a whole number would move to the front.
  return {
    code,
    title,
    ...holder,
    processList: Object.entries(processes).map(([process, nodes], index) => ({
      code: `${code}-${index + 1}`,
      title: process,
      nodeList: nodes.map(([node, desc = '', type = 1], place) => ({
        code: `${code}-${index + 1}-${place + 1}`,
        title: node,
        desc,
        type: type === 'closed' ? 1 : type,
        leafFlag: type === 'closed',
      })),
    })),
  }
}

const meeting: Record<string, NodeOfDemo[]> = {
  前期准备: [
    ['成立业主大会筹备组', '筹备组由业主代表、街道、社区和建设单位组成，名单公示不少于 7 天。'],
    ['核对业主名册', '逐幢核对姓名、面积和联系方式，缺失的记入补录清单。'],
    ['业主大会议事规则（草案）', '上传筹备组通过的草案。', 2],
    ['街道备案', '由街道填写。', 'closed'],
  ],
  宣传公告: [
    ['张贴会议公告', '每个单元门厅和主出入口各一张，拍照留存。'],
    ['发放宣传资料', '上门发放，未遇到的投入信箱并记录户号。'],
    ['业主群答疑'],
  ],
  投票表决: [
    ['召开业主大会', '关联本小区的业主大会，投票进度随会议更新。', 3],
    ['上门征集投票', '两人一组，佩戴工作证；不代填、不催促。'],
    ['电话提醒'],
  ],
  计票公示: [['现场唱票计票', '至少两名监票人到场，全程录像。'], ['结果公告', '上传盖章的公告。', 2], ['资料归档']],
}

export const templates = collection<Template>(() => [
  template('MB01', '业主大会全流程', { orgId: 2001 }, meeting),
  template(
    'MB02',
    '物业服务满意度调查',
    { orgId: 2001 },
    {
      问卷设计: [
        ['确定调查范围', '按楼幢列出参与户数。'],
        ['问卷定稿', '上传定稿问卷。', 2],
      ],
      入户调查: [['入户走访', '每户不超过 15 分钟。'], ['电话回访']],
      报告: [['数据整理'], ['调查报告', '上传报告及附表。', 2]],
    },
  ),
  template(
    'MB03',
    '公共设施维修工程',
    { orgId: 2001 },
    {
      立项: [
        ['现场勘查', '拍摄全景和损坏部位近景。'],
        ['维修方案', '上传方案与报价。', 2],
        ['业主表决', '', 3],
      ],
      施工: [['施工单位进场'], ['隐蔽工程验收', '覆盖前必须拍照。'], ['施工日志']],
      验收: [['竣工验收'], ['费用公示', '', 2]],
    },
  ),
  template(
    'MB91',
    '老旧小区加装电梯（沈嘉宁）',
    { ownerCode: 'OP1001' },
    {
      意愿征集: [['单元业主座谈'], ['征集书面意见', '三分之二以上同意方可继续。']],
      方案公示: [['设计方案公示', '', 2], ['异议协调']],
    },
  ),
])

/**
 * `fail` throws and has the type `never`, so callers get a template and need no check for
 * undefined.
 */
export const templateByCode = (code: unknown) => templates.find((one) => one.code === code) ?? fail('项目模板不存在')

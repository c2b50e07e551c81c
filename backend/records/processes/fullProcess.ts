/*
 * Builds a fixed tree of stages, sections and nodes, which the record of project LC1001 takes as
 * its `stages`. Small helpers fill in the nodes and their files, and `fullProcess` nests the
 * results. Since it is a function, each call makes new nodes and works out their dates anew, while
 * the file addresses are made once and shared. The tree has gaps: section 202 has null instead of
 * nodes, and the last stage has neither a code nor `childNodes`. Code that walks it must allow for
 * both, as `sectionsOf` and `nodesOf` do.
 */
import type { ProcessStage, StageNode, StageNodeFile } from '@/common/api/processes'
import { demoFile } from '../../files'
import { date } from '../../time'

const papers = [1, 2, 3].map((number) => demoFile(`demo-paper-${number}.svg`))
const walls = [1, 2, 3, 4].map((number) => demoFile(`demo-wall-${number}.svg`))
/**
 * Default address in `file`, so the entries titled .docx, .xls or .dwg lead to this PDF as well.
 */
const notice = demoFile('锦绣江南花园三期业主大会公告.pdf')

/**
 * Takes the extension from behind the last dot and keeps its case, so a title ending in .XLSX
 * gives XLSX. A title without a dot, such as 扫描件, gives null.
 */
const file = (code: string, title: string, fileUrl = notice): StageNodeFile => ({
  code,
  title,
  extension: title.includes('.') ? title.split('.').pop() : null,
  fileUrl,
  sourceLinkCode: `GL-${code}`,
})

/**
 * Numbers photos by their place in the list, so an address may occur more than once. WJ06 passes 4
 * + 3 + 4 + 1 addresses and gets the codes WJ06-P1 to WJ06-P12. The second photo is titled JPG in
 * capitals, the others png.
 */
const photos = (node: string, addresses: string[]) =>
  addresses.map((address, index) => file(`${node}-P${index + 1}`, `照片${index + 1}.${index === 1 ? 'JPG' : 'png'}`, address))

/**
 * Spreads `given` last, so that it replaces the nulls. A field that isn't given stays null rather
 * than undefined.
 */
const node = (code: string, nodeTitle: string, status: number, given: Partial<StageNode> = {}): StageNode => ({
  code,
  nodeTitle,
  status,
  startDate: null,
  finishDate: null,
  remark: null,
  nodeDescribe: null,
  files: null,
  ...given,
})

/** Returns stages with nodes in every state, and with a node in a state that the app doesn't know (5). */
export const fullProcess = (): ProcessStage[] => [
  {
    code: 'LC1001-1',
    nodeTitle: '会前筹备',
    childNodes: [
      {
        nodeId: 101,
        nodeTitle: '筹备组成立',
        childNodes: [
          node('LC1001-N01', '推荐筹备组成员', 3, {
            startDate: date(-40),
            finishDate: date(-32),
            remark: '社区、物业与业主代表共 9 人',
            nodeDescribe: '业主代表 5 人由楼道推荐产生，名单已在 12 幢门厅公示七天，无异议。',
            files: [...photos('WJ01', papers), file('WJ01-1', '筹备组成员推荐表（汇总）.docx'), file('WJ01-2', '街道办事处备案回执.pdf')],
          }),
          node('LC1001-N02', '街道办事处备案', 3, { startDate: date(-31), finishDate: date(-26), remark: '备案回执已领取' }),
        ],
      },
      {
        nodeId: 102,
        nodeTitle: '议题与选票',
        childNodes: [
          node('LC1001-N03', '业主清册与专有部分面积核对', 2, {
            startDate: date(-25),
            finishDate: date(4),
            remark: '还有 38 户面积与不动产登记不一致',
            nodeDescribe: '由物业逐户上门核对，3、5 幢已完成。\n其余各幢周五前完成。',
          }),
          node('LC1001-N04', '选票印制与加盖骑缝章', 1, { startDate: date(5) }),
          node('LC1001-N05', '投票箱与监督人员安排', 1),
        ],
      },
    ],
  },
  {
    code: 'LC1001-2',
    nodeTitle: '会议召开与投票',
    childNodes: [
      {
        nodeId: 201,
        nodeTitle: '公告与送达',
        childNodes: [
          node('LC1001-N06', '会议公告张贴', 2, {
            finishDate: date(12),
            remark: '东门、北门与各幢门厅',
            nodeDescribe: '每个张贴点都拍照留底。',
            files: [
              ...photos('WJ06', [...walls, ...papers, ...walls, papers[0]]),
              file('WJ06-1', '锦绣江南花园三期第四届业主委员会换届选举会议公告（张贴版，含附件一至附件六）.doc'),
              ...[
                '张贴点位与责任人一览表.xls',
                '张贴点位与责任人一览表（修订）.XLSX',
                '筹备组第三次会议汇报.ppt',
                '换届选举流程讲解.pptx',
                '公告.pdf',
                '张贴记录.TXT',
                '会场布置.dwg',
                '扫描件',
              ].map((title, index) => file(`WJ06-${index + 2}`, title)),
            ],
          }),
          node('LC1001-N07', '选票逐户送达', 5, { remark: '由旧系统导入' }),
        ],
      },
      { nodeId: 202, nodeTitle: '投票与计票', childNodes: null },
    ],
  },
  {
    code: 'LC1001-3',
    nodeTitle: '结果公示与备案',
    childNodes: [
      {
        nodeId: 301,
        nodeTitle: '公示',
        childNodes: [node('LC1001-N08', '唱票计票与结果公示', 1), node('LC1001-N09', '业主委员会备案', 1)],
      },
    ],
  },
  { nodeTitle: '印章与资料移交' },
]

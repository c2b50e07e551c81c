import type { WjFormItem, WjItemSettings, WjOption } from '@/common/api/questionnaires'
import type { Questionnaire } from './projects'

/** Returns the questions of a questionnaire. */
export const itemsOf = ({ projectKey }: Pick<Questionnaire, 'projectKey'>): WjFormItem[] =>
  full.includes(projectKey) ? fullForm : shortForm

const full = ['WQ2001', 'WQ2002']

/** Returns options, numbered from 1. The last option can have the number 0, which takes free text. */
const options = (texts: string[], other?: string): { options: WjOption[] } => ({
  options: [...texts.map((label, index) => ({ label, value: index + 1 })), ...(other ? [{ label: other, value: 0 }] : [])],
})

const item = (formItemId: number, type: number, label: string, expand: WjItemSettings | null = null): WjFormItem => ({
  formItemId,
  type,
  label,
  expand,
})

/** A form with every type of item. Residents see all items. The form for staff leaves out types 9 (a line) and 21 (a signature). */
const fullForm: WjFormItem[] = [
  item(501, 7, '一、总体评价'),
  item(502, 5, '您对过去半年的物业服务是否满意？', options(['满意', '基本满意', '不满意'], '其他')),
  item(503, 16, '请为门岗和秩序维护打分', { count: 5, allowHalf: true }),
  item(504, 10, '您能接受的物业费标准（元/m²）', { min: 1.5, max: 4, step: 0.1 }),
  item(505, 9, '分割线'),
  item(506, 7, '二、公共区域'),
  item(
    507,
    6,
    '您希望优先改善哪些方面？（可多选）',
    options(['电梯维保与更新', '夜间照明与门禁', '非机动车停放与充电', '绿化养护'], '其他'),
  ),
  item(508, 4, '您一般通过什么渠道了解小区事务？', options(['东门公告栏', '楼栋微信群', '小程序通知', '邻居转告'])),
  item(509, 15, '是否愿意参加业主座谈会？', options(['愿意', '看时间', '不参加'])),
  item(510, 8, '如有现场照片，请上传', { accept: 'image/*', fileCountLimit: 3 }),
  item(511, 8, '其他材料（文档或视频）', { fileCountLimit: 2 }),
  item(512, 2, '您还有哪些意见或建议？'),
  item(513, 7, '三、回访'),
  item(514, 1, '怎么称呼您？'),
  item(515, 18, '方便联系的电话'),
  item(516, 12, '方便上门回访的日期'),
  item(517, 11, '方便接听电话的时间'),
  item(518, 21, '本人签字'),
]

const shortForm: WjFormItem[] = [
  item(601, 5, '您是否同意这项安排？', options(['同意', '原则同意，细节再议', '不同意'], '其他')),
  item(602, 6, '您最关心哪些方面？（可多选）', options(['费用', '施工时间', '噪声和安全', '后续维护'], '其他')),
  item(603, 2, '您还有哪些意见或建议？'),
  item(604, 21, '本人签字'),
]

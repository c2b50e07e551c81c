/*
 * Lists a few fixed questionnaires by `projectKey`, one of them marked as ended.
 */
import type { OpenQuestionnaire } from '@/common/api/wj'
import { collection } from '../../collection'

interface Questionnaire extends OpenQuestionnaire {
  /**
   * Left out while a questionnaire is open, so undefined has to be read as not ended.
   */
  ended?: boolean
}

/** Questionnaires that voters may be led to after their vote. */
export const questionnaires = collection<Questionnaire>(() => [
  { projectKey: 'WQ2001', name: '物业服务满意度调查' },
  { projectKey: 'WQ2002', name: '小区停车需求调查' },
  { projectKey: 'WQ2003', name: '电动自行车充电设施选址意见' },
  { projectKey: 'WQ2004', name: '老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）' },
  { projectKey: 'WQ2005', name: '垃圾分类投放点调整意见' },
  { projectKey: 'WQ2006', name: '上一届业主委员会工作评议', ended: true },
])

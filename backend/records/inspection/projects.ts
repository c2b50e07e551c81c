import type { EvalResultButton } from '@/common/api/evalResults'
import { collection } from '../../collection'
import { fail } from '../../service'
import { mainCommunity } from '../communities/communities'

/** A project that inspects a community. */
export interface InspectionProject {
  assignCode: string
  assignName: string
  communityId: number
  communityName: string
  /** Without buttons results are scores. */
  buttons: EvalResultButton[]
}

const verdicts: EvalResultButton[] = [{ value: 1, label: '合格', color: '#5dce00' }, { value: 2, label: '不合格', color: '#ee6470' }]

export const inspectionProjects = collection<InspectionProject>(() => [
  { assignCode: 'XC3001', assignName: '锦绣江南花园三期承接查验', ...mainCommunity, buttons: verdicts },
])

export const projectByCode = (code: unknown) => inspectionProjects.find(({ assignCode }) => assignCode === code) ?? fail('项目不存在')

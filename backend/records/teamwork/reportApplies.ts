/*
 * Builds the demo requests from a plain list of messages. The position of a message gives its
 * request the code, phone number and status, and they all belong to the main project.
 */
import type { ReportApply } from '@/common/api/reportApplies'
import { applyStates } from '@/common/api/teamworkCodes'
import { collection } from '../../collection'
import { mainProject } from './projects'

interface StoredApply extends ReportApply {
  projectCode: string
  status: number
}

/**
 * The order counts: moving or inserting a reason changes the code, number and status of those
 * after it. The last message, at index 13, gets a number ending in 88; index 15 would give 100,
 * one digit too many.
 */
const reasons = [
  '我是 3 幢 201 室业主，想了解表决进度',
  '业主代表，负责 5 幢和 6 幢',
  '社区居委会，需要掌握会议筹备情况',
  '',
  '在外地工作，没法到现场看公告',
  '租户，替房东（2 幢 1102 室）关注业主大会的安排，他常年在国外，联系不方便',
  '业委会候选人',
  '物业服务中心',
  '7 幢业主',
  '街道办物业科',
  '想看每天的日报',
  '同住家属',
  '不是本小区业主',
  '房产中介',
]

/** Requests to read the report: nine wait, three were approved, two were refused. */
export const reportApplies = collection<StoredApply>(() =>
  reasons.map((applyMsg, index) => ({
    code: `SQ${1001 + index}`,
    projectCode: mainProject,
    phone: `138000074${String(10 + index * 6)}`,
    applyMsg,
    status: index < 9 ? applyStates.waiting : index < 12 ? applyStates.approved : applyStates.refused,
  })),
)

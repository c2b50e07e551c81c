import type { EvalFinding, PendingFinding } from '@/common/api/evalResults'
import { collection } from '../../collection'
import { now } from '../../time'

/** Taken on the spot, to be put in order later. */
export interface Finding extends PendingFinding {
  assignCode: string
  assignDataCode: string
  communityId: string
  /** A result has taken it up. */
  handled: boolean
}

export const findings = collection<Finding>(() => [])

let lastCode = 1000

export function addFinding({ assignCode, assignDataCode, communityId, images, content }: EvalFinding): string {
  const code = `SSP${++lastCode}`
  const imageLst = images.map(({ url }) => ({ url }))
  findings.push({ code, assignCode, assignDataCode, communityId: String(communityId), imageLst, content, createTime: now(), handled: false })
  return code
}

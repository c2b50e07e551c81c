// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import type { ProjectItemNode } from '@/common/api/reimbursement'
import { openPage, settle, waiting } from '@/runtime/testing/openPage'
import { useFlowNodes } from './useFlowNodes'

type Answer = { data: ProjectItemNode[] }
/**
 * Hoisted together with `vi.mock`, whose factory reads it. The mock reads `next` at each call, so
 * a test can exchange the response between two requests.
 */
const calls = vi.hoisted(() => ({ next: undefined as unknown }))
vi.mock('@/common/api/reimbursement', () => ({ listExpandProjectItems: () => calls.next }))

test('steps that arrive after the user has chosen another project are not offered', async () => {
  const call = waiting<Answer>()
  calls.next = call.promise
  let meant = 'JS1001'
  const { activeFlowCode, chooseFlowNode } = await openPage(() =>
    useFlowNodes(
      (code) => code === meant,
      () => undefined,
    ),
  )
  void chooseFlowNode('JS1001')
  // Changed before the response arrives: `isMeant('JS1001')` is now false, so the callback returns
  // before it marks a step.
  meant = 'JS1004'
  call.answer({ data: [{ projectItemNodeCode: 'JS1001-N1' }] })
  await settle()
  expect(activeFlowCode.value).toBe('')

  calls.next = Promise.resolve<Answer>({ data: [{ projectItemNodeCode: 'JS1004-N1' }] })
  // No step has the code '', so the first one is marked, before the popup is awaited.
  void chooseFlowNode('JS1004')
  await settle()
  expect(activeFlowCode.value).toBe('JS1004-N1')
})

// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPage } from './testing/openPage'
import { navigateBack, pageStack } from '.'
import { useLeaveAfter } from './timers'

const pause = () => new Promise((resolve) => setTimeout(resolve, 30))

test.each<[string, () => Promise<unknown>, number]>([
  ['goes back', async () => undefined, -1],
  ['stays below a page that the user has opened meanwhile', () => openPage(() => undefined), 1],
  ['stays when the user has been on another page meanwhile', () => openPage(() => undefined).then(() => navigateBack()), 0],
  ['closes no second page when the user has left already', () => navigateBack(), -1],
])('"toast, then go back" %s', async (_name, meanwhile, change) => {
  const leaveAfter = await openPage(useLeaveAfter)
  const depth = pageStack().length
  leaveAfter(20)
  await meanwhile()
  await pause()
  expect(pageStack().length - depth).toBe(change)
})

test('"toast, then go back" from a covered page does not close the page on top', async () => {
  const leaveAfter = await openPage(useLeaveAfter)
  await openPage(() => undefined)
  const depth = pageStack().length
  leaveAfter(0)
  await pause()
  expect(pageStack()).toHaveLength(depth)
})

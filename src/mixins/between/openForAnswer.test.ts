// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openerEvents, pageStack } from '@/runtime'
import { openPage } from '@/runtime/testing/openPage'
import { useAnswerToOpener } from './openForAnswer'

test('two quick taps answer once and go back by one page', async () => {
  await openPage(() => undefined)
  // Measured before the answering page opens, so it is the depth to which one step back must
  // return.
  const depth = pageStack().length
  const heard: string[] = []
  const answer = await openPage(() => {
    openerEvents().on('select', (name: string) => heard.push(name))
    return useAnswerToOpener<string>('select')
  })
  answer('甲')
  answer('乙')
  await expect.poll(() => pageStack().length).toBe(depth)
  // The poll ends as soon as the depth fits; a second step back would show only after this wait.
  await new Promise((done) => setTimeout(done, 20))
  expect([heard, pageStack().length]).toEqual([['甲'], depth])
})

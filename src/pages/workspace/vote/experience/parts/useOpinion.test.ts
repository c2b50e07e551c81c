/*
 * Checks when a missing opinion holds up the trial vote, and which settings survive incomplete
 * data.
 */
import { expect, test, vi } from 'vitest'
import type { SubjectOnlineConfig } from '@/common/api/pollSettings'
import { useOpinion } from './useOpinion'

/**
 * `vi.mock` is moved above the imports, so the mock that its factory uses must be hoisted too.
 */
const said = vi.hoisted(() => vi.fn())
vi.mock('@/runtime', () => ({ toast: said }))

const settings = (given: Partial<SubjectOnlineConfig>): SubjectOnlineConfig => ({
  communityId: 1,
  communityName: '',
  signSwitch: false,
  opinionCollectSwitch: true,
  ...given,
})

test('a missing opinion blocks only the pages that ask for it', () => {
  // Pages 2 and 3 ask for the opinion, so the form for page 1 lets the user pass without a toast.
  const asked = settings({ opinionCollectConfig: { title: '物业费', required: true }, opinionCollectShowPage: [2, 3] })
  const [entry, ballot] = [useOpinion(1), useOpinion(2)]
  entry.take(asked)
  ballot.take(asked)
  expect([entry.mayGoOn(), ballot.mayGoOn()]).toEqual([true, false])
  expect(said).toHaveBeenCalledExactlyOnceWith('您暂未填写”物业费”，请先填写')
  ballot.written()
  expect(ballot.mayGoOn()).toBe(true)
})

test('without settings for the opinion the default texts stay', () => {
  const opinion = useOpinion(1)
  opinion.take(settings({ opinionCollectConfig: null, opinionCollectShowPage: [1] }))
  expect([opinion.isShow, opinion.config.title, opinion.mayGoOn()]).toEqual([true, '意见征询', true])
  // Missing settings end `take` early, so the earlier state stays.
  opinion.take(undefined)
  expect(opinion.isShow).toBe(true)
})

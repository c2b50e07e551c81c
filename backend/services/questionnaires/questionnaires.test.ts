/*
 * Checks how recorded answers reach the partaker list, the visits, the text messages and the
 * result details. Everything is sent through service calls, and the records are looked at directly
 * just for the visits. `reset` runs before each test, so each one makes the results it needs.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { WjPartaker, WjResultDetail } from '@/common/api/questionnaires'
import { partakerVisits } from '../../records/questionnaires/visits'
import { codeOf, get, login, post, reset, sentSms } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const projectKey = 'WQ2001'
/**
 * Returns the first match, so the search text must fit the wanted household alone.
 */
const partaker = async (search: string): Promise<WjPartaker> =>
  (await post('/wj/partaker/page', { projectKey, search, voteStatus: null, pageNo: 1, pageSize: 20 })).data[0]
/**
 * Either id can replace its null: a result id asks for one result, a partaker id for the filled
 * results of a household.
 */
const detail = (asked: object): Promise<WjResultDetail[]> =>
  post('/wj/project/result/detail', { resultId: null, partakerId: null, ...asked })
const answer = (formItemId: number, formItemValue: unknown) => ({ formItemId, formItemValue, formItemText: null })
/**
 * Four shapes of value: a choice, a number, several choices with a free text, and files as JSON
 * text. The first test expects each to come back unchanged, next to its readable form.
 */
const originalData = [
  answer(502, 2),
  answer(504, 2.5),
  answer(507, [1, 4, '儿童活动场地']),
  answer(510, '[{"fileName":"门口.jpg","url":"http://files/1.jpg"}]'),
]

it('answers from the door show with their household, their code and a visit; the code serves once', async () => {
  const { id } = await partaker('1幢1单元102室')
  const voteCode: string = await get('/wj/offline/code/get', { projectKey, partakerId: -1 })
  const recording = { projectKey, partakerId: String(id), voteCode, originalData, isSend: true, visitResult: 100, visitType: 3 }
  await post('/wj/project/recording', recording)

  expect(await partaker('1幢1单元102室')).toMatchObject({ voteStatus: 2, totalVoteCode: voteCode, totalVoteChannel: '上门填写' })
  expect(partakerVisits.filter(({ partakerId }) => partakerId === id)).toMatchObject([{ visitType: 3, visitResult: 100, voteCode }])
  // `toMatchObject` also compares the length of an array, so this means exactly one message.
  expect(await sentSms()).toMatchObject([{ validCode: voteCode }])
  const [result] = await detail({ partakerId: id })
  expect(result!.formItemInfos.map(({ formItemValue }) => formItemValue)).toEqual(originalData.map(({ formItemValue }) => formItemValue))
  expect(result!.formItemInfos.map(({ formItemText }) => formItemText)).toEqual([
    '基本满意',
    '2.5',
    '电梯维保与更新、绿化养护、儿童活动场地',
    ['http://files/1.jpg'],
  ])

  // Sending the same recording again must fail and must not leave a second result.
  expect(await codeOf('/wj/project/recording', recording)).toBe('9999')
  expect(await detail({ partakerId: id })).toHaveLength(1)
})

it('a code that was handed out belongs to its household, and a correction replaces all answers', async () => {
  const joined = await partaker('1幢1单元301室')
  // Sends the code in lower case after a space, as someone might type it. The service must still
  // recognise it.
  const record = (partakerId: number) =>
    codeOf('/wj/project/recording', {
      projectKey,
      partakerId,
      voteCode: ` ${joined.totalVoteCode!.toLowerCase()}`,
      originalData,
      isSend: false,
      visitResult: null,
      visitType: null,
    })
  expect(joined.voteStatus).toBe(3)
  // The wrong household is tried first: the refusal must not use up the code, or the next call
  // would fail too.
  expect(await record((await partaker('1幢1单元102室')).id)).toBe('9999')
  expect(await record(joined.id)).toBe('0000')
  const [{ resultId }] = (await detail({ partakerId: joined.id })) as [WjResultDetail]
  await post('/wj/partaker/offline/result/add', { projectKey, resultId: String(resultId), originalData: [answer(502, '还可以')] })
  // One answer is left of the four, so the correction doesn't merge. A choice given as text shows
  // as that text.
  expect((await detail({ resultId }))[0].formItemInfos).toMatchObject([{ formItemId: 502, formItemText: '还可以' }])
})

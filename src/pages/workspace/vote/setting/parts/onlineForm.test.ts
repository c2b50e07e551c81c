import { expect, test } from 'vitest'
import type { SubjectOnlineConfig, TopicOnlineConfig } from '@/common/api/pollSettings'
import { type OnlineSettings, readSettings, settingsToSave, whatIsMissing } from './onlineForm'

const topic = (given: Partial<TopicOnlineConfig> = {}): TopicOnlineConfig => ({
  code: 'T1',
  notEnoughWarn: false,
  buttonList: [{ type: 1, text: '同意', canModifyTextFlag: true }],
  ...given,
})
const settings = (given: Partial<OnlineSettings> = {}): OnlineSettings => ({
  ...readSettings({}),
  chainChannel: '1',
  topicOnlineConfigs: [topic()],
  ...given,
})
const opinion = (title: string, opinionCollectShowPage = [1]) => ({
  opinionCollectSwitch: true,
  opinionCollectShowPage,
  opinionCollectConfig: { required: true, title, desc: '' },
})

test('fields that the app does not know are sent back unchanged, read-only fields are left out', () => {
  const stored = {
    communityId: 3001,
    phoneDayVoteTime: 3,
    chainChannel: 2,
    miniTheme: { name: 'spring' },
    code: 'VS1',
    previewSwitch: true,
    ipSubjectVoteTime: 50,
    relateWjs: [{ title: '停车', projectKey: 'A' }, { title: '绿化', code: 'B' }, 'C', 4],
  }
  const sent = settingsToSave(readSettings(stored as unknown as SubjectOnlineConfig), 'VS1')
  expect(sent).toMatchObject({
    subjectCode: 'VS1',
    communityId: 3001,
    phoneDayVoteTime: 3,
    chainChannel: '2',
    miniTheme: { name: 'spring' },
    relateWjs: ['A', 'B', 'C', 4],
  })
  expect(['code', 'previewSwitch', 'ipSubjectVoteTime'].filter((field) => field in sent)).toEqual([])
})

test('texts of a switch that is off are sent with default values, but stay in the form', () => {
  const form = settings({
    ...opinion('施工建议'),
    opinionCollectSwitch: false,
    topicOnlineConfigs: [topic({ notEnoughWarnText: '请选满' })],
  })
  const sent = settingsToSave(form, 'VS1')
  expect(sent.opinionCollectConfig).toEqual({ required: false, title: '意见征询', desc: '' })
  expect(sent.topicOnlineConfigs?.[0]?.notEnoughWarnText).toBe('')
  expect(form.opinionCollectConfig.title).toBe('施工建议')
  expect(form.topicOnlineConfigs?.[0]?.notEnoughWarnText).toBe('请选满')
})

const wordless = topic({ buttonList: [{ type: 1, text: '', canModifyTextFlag: true }] })

test.each([
  ['nothing', settings({ ...opinion('施工建议'), twcSwitch: true }), undefined],
  ['the text of a button', settings({ topicOnlineConfigs: [topic(), wordless] }), '请完善 投票按钮设置/议题按钮自定义文案'],
  [
    'a warning, which is said last',
    settings({ topicOnlineConfigs: [wordless, topic({ notEnoughWarn: true, notEnoughWarnText: '' })] }),
    '请完善 投票按钮设置/未选满温馨提示文案',
  ],
  ['a page for opinions', settings(opinion('施工建议', [])), '请选择意见征询展示页面'],
  ['four characters, which is said last', settings(opinion('意见 ', [])), '请填写完善意见征询展示文案（需要4个字）'],
  ['a unit for the evidence', settings({ twcSwitch: true, chainChannel: '' }), '请选择存证单位'],
])('before saving %s is missing', (_name, form, said) => {
  expect(whatIsMissing(form)).toBe(said)
})

import { expect, test } from 'vitest'
import type { ProjectReportConfig, ReportedMeeting, ReportedMember } from '@/common/api/projectReports'
import { isShown, newSettings, readSettings, settingsToSend, showPart } from './reportSettings'

const loaded = {
  ...newSettings(),
  ...readSettings({
    showFlag: true,
    switchList: [
      {
        type: 4,
        status: true,
        switchList: [
          {
            targetCode: 'A',
            childSwitchList: [
              { type: 42, status: false },
              { type: 41, status: false },
            ],
          },
        ],
      },
      { type: 5, status: false, switchList: [{ targetCode: 'M', childSwitchList: [{ type: 51, status: true }] }] },
      { type: 9, status: true },
    ],
  }),
}
const meetings = ['A', 'B'].map((subjectCode) => ({ subjectCode }) as ReportedMeeting)
const parts = (...states: boolean[]) => states.map((status, index) => ({ type: 41 + index, status }))

test('sends all five sections, with every part of the meetings and members that are there', () => {
  const shown = { ...loaded, ownerMeetingConfig: showPart(loaded.ownerMeetingConfig, 'B', 45, true) }
  expect(settingsToSend('P', shown, meetings, [{ code: 'M' }, { code: 'N' }] as ReportedMember[])).toEqual({
    projectCode: 'P',
    showFlag: true,
    showTargetPhone: '',
    switchList: [
      { type: 1, status: false },
      { type: 2, status: false },
      { type: 3, status: false },
      {
        type: 4,
        status: true,
        childSwitchList: [
          { targetCode: 'A', switchList: parts(false, false, true, true, false) },
          { targetCode: 'B', switchList: parts(true, true, true, true, true) },
        ],
      },
      {
        type: 5,
        status: false,
        childSwitchList: [
          { targetCode: 'M', switchList: [{ type: 51, status: true }] },
          { targetCode: 'N', switchList: [{ type: 51, status: false }] },
        ],
      },
    ],
  })
})

test('what was hidden stays hidden while its meeting has not come, and an empty list sends nothing', () => {
  const targets = (...lists: [ReportedMeeting[]?, ReportedMember[]?]) =>
    settingsToSend('P', loaded, ...lists)
      .switchList.slice(3)
      .map(({ childSwitchList }) => childSwitchList)
  expect(targets()).toEqual([
    [
      {
        targetCode: 'A',
        switchList: [
          { type: 42, status: false },
          { type: 41, status: false },
        ],
      },
    ],
    [{ targetCode: 'M', switchList: [{ type: 51, status: true }] }],
  ])
  expect(targets([], [])).toEqual([[], []])
})

test('what is shown stays so where codes come as texts in one reply and as numbers in another', () => {
  const partsAsTexts = [{ type: '42', status: false }]
  const switchList = [{ type: '4', status: true, switchList: [{ targetCode: '7', childSwitchList: partsAsTexts }] }]
  const stored = { ...newSettings(), ...readSettings({ switchList } as unknown as ProjectReportConfig) }
  const code = 7 as unknown as string
  const shown = { ...stored, ownerMeetingConfig: showPart(stored.ownerMeetingConfig, code, 41, false) }
  const meeting = settingsToSend('P', shown, [{ subjectCode: code }] as ReportedMeeting[]).switchList[3]
  expect(meeting).toEqual({
    type: 4,
    status: true,
    childSwitchList: [{ targetCode: 7, switchList: parts(false, false, true, true, false) }],
  })
  expect(showPart(shown.ownerMeetingConfig, code, 42, true)).toHaveLength(1)
})

test('a reply without its list of switches leaves those of the page', () => {
  expect(readSettings({ showFlag: null, showTargetPhone: null })).toEqual({ reportEnabled: false, manualReportTo: '' })
  expect(readSettings({ switchList: [{ type: 4, status: true }] }).ownerMeetingConfig).toEqual([])
  expect(isShown([], 'A', 45)).toBe(false)
})

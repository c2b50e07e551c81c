/*
 * Follows the settings of a report from the server's response into the form and back into a
 * request. The response has `childSwitchList` inside the targets' `switchList`, while the request
 * nests them the other way round. `loaded` is shared by two tests, which works because `showPart`
 * returns a new list and leaves the given one as it was.
 */
import { expect, test } from 'vitest'
import type { ReportedMeeting, ReportedMember } from '@/common/api/projectReports'
import { isShown, newSettings, readSettings, settingsToSend, showPart } from './reportSettings'

/**
 * Type 9 belongs to no section and is dropped while reading.
 */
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
      // Some servers send the number 5 instead of "5".
      { type: 5, status: false, switchList: [{ targetCode: 5 as never, childSwitchList: [{ type: 51, status: true }] }] },
      { type: 9, status: true },
    ],
  }),
}
const meetings = ['A', 'B'].map((subjectCode) => ({ subjectCode }) as ReportedMeeting)
/**
 * Numbers the states from 41 on: `parts(false, true)` means 41 is off and 42 is on.
 */
const parts = (...states: boolean[]) => states.map((status, index) => ({ type: 41 + index, status }))

test('sends all five sections, with every part of the meetings and members that are there', () => {
  // B has no stored switches, so this adds a target with part 45 alone, and 41 to 44 are sent with
  // their default, true. A has 41 and 42 stored as false and takes the defaults for the rest,
  // which leaves 45 off.
  const shown = { ...loaded, ownerMeetingConfig: showPart(loaded.ownerMeetingConfig, 'B', 45, true) }
  expect(settingsToSend('P', shown, meetings, [{ code: '5' }, { code: 'N' }] as ReportedMember[])).toEqual({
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
          { targetCode: '5', switchList: [{ type: 51, status: true }] },
          { targetCode: 'N', switchList: [{ type: 51, status: false }] },
        ],
      },
    ],
  })
})

test('hidden parts stay hidden while their meeting has not loaded, and an empty list sends nothing', () => {
  const targets = (...lists: [ReportedMeeting[]?, ReportedMember[]?]) =>
    settingsToSend('P', loaded, ...lists)
      .switchList.slice(3)
      .map(({ childSwitchList }) => childSwitchList)
  // Stored targets go back as they came: 42 before 41, no defaults filled in, and the code 5 still
  // a number.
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
    [{ targetCode: 5, switchList: [{ type: 51, status: true }] }],
  ])
  // An empty list means loaded without entries, unlike undefined, so the stored switches of A and
  // 5 are not sent.
  expect(targets([], [])).toEqual([[], []])
})

test('a response without switches keeps the switches of the page', () => {
  // The result has no `switchConfig` key at all, so spreading it over a form leaves the switches
  // there alone.
  expect(readSettings({ showFlag: null, showTargetPhone: null })).toEqual({ reportEnabled: false, manualReportTo: '' })
  expect(readSettings({ switchList: [{ type: 4, status: true }] }).ownerMeetingConfig).toEqual([])
  // Without a stored switch the default of the part decides, and 45 is hidden by default.
  expect(isShown([], 'A', 45)).toBe(false)
})

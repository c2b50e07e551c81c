// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { resetCollections } from '../../../backend/collection'
import { basicSettings } from '../../../backend/records/orders/basicSettings'
import { blankSettings, channelNamed, type ChannelName, faultOf, readSettings } from './basicSettings'

// Covers the fallbacks too: "offline" knows the stored units 1 and 2, so 5 gives "次"; "voicecheck"
// knows 6, so 5 gives an empty text. For "voice", each value but 4 gives "通话时间".
test.each<[ChannelName, number, string]>([
  ['offline', 5, '次'],
  ['voice', 5, '通话时间'],
  ['voicecheck', 5, ''],
  ['sendmaterials', 2, '小时'],
])('%s paid by %i: "%s"', (channel, settleMode, text) => expect(channelNamed(channel).storedUnit(settleMode)).toBe(text))

test('false, 0 and empty texts from the server count as the usual values: a service that a colleague has closed is closed', () => {
  // The text '0' isn't empty, so it replaces '0.00', while the number 0 leaves the range at 1000.
  // `takePosition` is dropped, because only fields of the blank offline form are read.
  const stored = { openChannel: false, amount: '0', punchCardRange: 0, serviceLocation: '东门', takePosition: { name: '仓库' } }
  expect(readSettings('offline', stored)).toEqual({ ...blankSettings('offline'), amount: '0', serviceLocation: '东门' })
})

test('the end of a service may lie before its start only if one of the times follows the project', () => {
  const settings = { ...blankSettings('voice'), workStartTime: '2027-06-16 09:00:00', workEndTime: '2027-06-15 18:00:00' }
  expect(faultOf(settings)).toBe('结束时间不能早于开始时间')
  expect(faultOf({ ...settings, syncProjectWorkStartTime: true })).toBeUndefined()
  expect(faultOf({ ...settings, syncProjectWorkEndTime: true })).toBeUndefined()
})

test('the local backend pays each service in a unit that its settings offer', () => {
  const isOffered = ({ channel, settleMode }: (typeof basicSettings)[number]) =>
    channelNamed(channel as ChannelName).units.some(({ value }) => value === settleMode)
  resetCollections()
  // With an empty list, the next check would pass without having compared a single unit.
  expect(basicSettings).not.toEqual([])
  expect(basicSettings.filter((settings) => !isOffered(settings))).toEqual([])
})

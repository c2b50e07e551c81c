import { collection } from '../../collection'
import { meetings } from './activities'

/** Institutions that keep evidence. */
export const evidenceUnits = [
  { channel: 1, channelName: '互联网法院' },
  { channel: 2, channelName: '公证处' },
]

/** Number of votes of which evidence is kept, and of votes that still wait for it. */
export const evidence = collection(() =>
  meetings.map(({ code, turnout, twcSwitch }) => {
    const votes = turnout[0].votes
    return { subjectCode: code, kept: twcSwitch ? votes : 0, waiting: twcSwitch ? 0 : votes }
  }),
)

/** Number of today's votes by phone number. At the meeting's limit, a number waits until tomorrow or until staff reset the count. */
export const votesOfToday = collection(() => [
  { subjectCode: 'VS1001', phone: '13800006027', votes: 3 },
  { subjectCode: 'VS1001', phone: '13800001288', votes: 1 },
])

import { clearOthers, type DecideSingly } from './ballotTopic'

/** Where ballots differ: tried out, taken at the door, entered in the office. */
export interface BallotRules {
  decideSingly: DecideSingly
  /** Said of a topic with fewer choices than it needs. */
  noStanceText: string
  /** Nothing but too many approvals is wrong. */
  checksOnlyMaximum: boolean
  /** Which buttons the server is asked for. */
  showAllButton: boolean | null
  /** Buttons for the whole topic say "全部". */
  namesAll: boolean
  /** The only option of a topic has neither hint nor number, and the buttons for the whole topic stand beside its own. */
  joinsSingleOption: boolean
  /** Cards take no taps while the topic goes with the majority, or not with it. */
  cardsRestUnderMajority: boolean
  /** Long descriptions are cut; a popup shows them whole. */
  clampsDescriptions: boolean
}

export const trialRules: BallotRules = {
  decideSingly(topic, option, choose) {
    if (topic.corporalWish !== 1) clearOthers(topic, option)
    choose()
    topic.corporalWish = 1
  },
  noStanceText: '该议题必须作出表态，请返回修改',
  checksOnlyMaximum: false,
  showAllButton: false,
  namesAll: true,
  joinsSingleOption: true,
  cardsRestUnderMajority: false,
  clampsDescriptions: true,
}

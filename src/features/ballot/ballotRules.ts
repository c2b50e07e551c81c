import { clearOthers, type DecideSingly, decidesSingly, type FilledOption, type FilledTopic, NOTHING } from './ballotTopic'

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
  /** Long descriptions are cut, and shown whole on demand. */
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

const hasOwnButton = ({ buttonList, result }: FilledOption) => buttonList.some(({ status }) => status === result)
const allAlike = ({ optionList }: FilledTopic) => optionList.every(({ result }) => result === optionList[0].result)

/** Ballots that staff fill in for a voter. */
const staffRules: BallotRules = {
  // What was chosen for the whole topic stays on the other options, as far as they have a button for it.
  decideSingly(topic, option, choose, button) {
    const takesBack = option.result === button.status
    choose()
    if (!takesBack && !decidesSingly(topic)) {
      topic.optionList.forEach((other) => other !== option && !hasOwnButton(other) && (other.result = NOTHING))
    }
    if (takesBack || topic.optionList.length === 1 || !allAlike(topic)) topic.corporalWish = 1
  },
  noStanceText: '必须作出表态，请修改',
  checksOnlyMaximum: false,
  showAllButton: null,
  namesAll: false,
  joinsSingleOption: false,
  cardsRestUnderMajority: true,
  clampsDescriptions: false,
}

/** At the voter's door: what is missing is the voter's own will. */
export const doorRules: BallotRules = { ...staffRules, checksOnlyMaximum: true }

/** In the office, from a paper ballot or a call. */
export const officeRules = staffRules

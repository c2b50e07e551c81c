import { clearOthers, type DecideSingly, decidesSingly, type FilledOption, type FilledTopic, NOTHING } from './ballotTopic'

/** Differences between ballots that are tried out, filled in at the door, or entered in the office. */
export interface BallotRules {
  decideSingly: DecideSingly
  /** Message about a topic with fewer choices than it needs. */
  noStanceText: string
  /** Checks only whether a topic has too many approvals: there are no other mistakes, and no warnings. */
  checksOnlyMaximum: boolean
  /** Sent with the request for the ballot: tells the server which buttons to include. */
  showAllButton: boolean | null
  /** Adds "全部" to the buttons that agree, object or abstain for all options of a topic. */
  namesAll: boolean
  /**
   * For a topic whose only option has buttons: hides the hint and the option's number, and shows the buttons for the whole topic
   * beside the option's own buttons.
   */
  joinsSingleOption: boolean
  /** Ignores taps on cards while the user has chosen "with the majority" or "not with the majority" for the whole topic. */
  cardsRestUnderMajority: boolean
  /** Cuts long descriptions; the user can open the whole text. */
  clampsDescriptions: boolean
}

export const trialRules: BallotRules = {
  decideSingly(topic, option, choose) {
    if (!decidesSingly(topic)) clearOthers(topic, option)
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

/** Rules for ballots that staff fill in for a voter. */
const staffRules: BallotRules = {
  // If the whole topic had a result before, the other options keep this result as long as they have a button for it.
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

/** Rules for ballots at the voter's door. Missing choices are no mistake: the voter wants to leave them out. */
export const doorRules: BallotRules = { ...staffRules, checksOnlyMaximum: true }

/** Rules for ballots that staff enter in the office, for instance from paper. */
export const officeRules = staffRules

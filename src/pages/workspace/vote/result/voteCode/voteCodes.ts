import type { VoterOfCode } from '@/common/api/vote'

/** A bound vote code, and the voter's state after its release. */
export interface BoundCode extends VoterOfCode {
  newVoterStatus: string
}

export const newStates = [
  { value: '0', label: '[谨慎]仅清除码，状态不更改' },
  { value: '1', label: '改成“未参会”' },
  { value: '2', label: '改成“已参会未投票”' },
  { value: '4', label: '改成“已投待唱票”' },
]

export const stateText = (state: string) => newStates.find(({ value }) => value === state)!.label

/** Moves the codes that contain the text to the front. Otherwise the order stays. */
export function foundFirst<Code extends Pick<BoundCode, 'voteCode'>>(codes: Code[], text: string): Code[] {
  const found = (code: Code) => String(code.voteCode).includes(text)
  return [...codes.filter(found), ...codes.filter((code) => !found(code))]
}

import { shallowReactive, shallowRef } from 'vue'
import { type EvalIssueGroup, getEvalIssueTree, listEvalButtons } from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import {
  evalGovButtonList,
  evalGovIssueList,
  evalHouseButtonList,
  evalHouseIssueList,
  evalLiftButtonList,
  evalLiftIssueList,
  evalMultipleButtonList,
  evalMultipleIssueList,
} from './flowKeys'
import { getLocalEvalProjectInfo, keepProjectParts, type ProjectCopy } from './projectCopy'

interface Key<Value> {
  put(value?: Value): void
  read(): Value | undefined
}

/** Where the pages of a flow find how results are given, and what is often found. */
export interface VerdictKeys {
  buttons: Key<EvalResultButton[]>
  issues: Key<EvalIssueGroup[]>
}

export const govVerdicts: VerdictKeys = { buttons: evalGovButtonList, issues: evalGovIssueList }
export const multipleVerdicts: VerdictKeys = { buttons: evalMultipleButtonList, issues: evalMultipleIssueList }
export const liftVerdicts: VerdictKeys = { buttons: evalLiftButtonList, issues: evalLiftIssueList }
export const houseVerdicts: VerdictKeys = { buttons: evalHouseButtonList, issues: evalHouseIssueList }

const nowhere = { put: () => undefined, read: () => undefined }
/** For pages that read the project's copy. */
export const copiedVerdicts: VerdictKeys = { buttons: nowhere, issues: nowhere }

/** The project that was opened last in each flow: what comes late for another one isn't for its pages. */
const opened = new Map<VerdictKeys, string>()

/** By project, its library of issues where the server has just told it: the copy on this phone may be older than a stored result. */
const toldIssues = shallowReactive(new Map<string, EvalIssueGroup[]>())
export const toldIssuesOf = (assignCode: string): EvalIssueGroup[] => toldIssues.get(assignCode) ?? []

/** A project's library of issues from the server. */
export async function askForIssues(assignCode: string) {
  toldIssues.delete(assignCode)
  const reply = await getEvalIssueTree(assignCode)
  toldIssues.set(assignCode, reply.data ?? [])
  return reply
}

/**
 * Loads a project's result buttons and its library of issues and leaves them for the pages of the flow. Until they come,
 * and when they don't, the project's copy on this phone stands there: never what another project has left.
 */
export async function loadVerdicts(
  assignCode: string,
  keys: VerdictKeys,
): Promise<{ buttons: EvalResultButton[]; issues: EvalIssueGroup[] }> {
  opened.set(keys, assignCode)
  const load = async <Part extends 'button' | 'issues'>(
    part: Part,
    key: Key<NonNullable<ProjectCopy[Part]>>,
    call: Promise<{ data: ProjectCopy[Part] | null }>,
  ) => {
    let known: ProjectCopy[Part] | null | undefined = getLocalEvalProjectInfo(assignCode, part)
    const leave = () => key.put(known?.length ? known : undefined)
    leave()
    try {
      known = (await call).data
      keepProjectParts(assignCode, { [part]: known ?? [] })
    } catch (failure) {
      console.warn('[eval]', part, failure)
    }
    if (opened.get(keys) === assignCode) leave()
    return known
  }
  const [buttons, issues] = await Promise.all([
    load('button', keys.buttons, listEvalButtons(assignCode)),
    load('issues', keys.issues, askForIssues(assignCode)),
  ])
  return { buttons: buttons ?? [], issues: issues ?? [] }
}

/** For a form of the flow: what was left there; `load` asks again. */
export function useVerdicts(assignCode: string, keys: VerdictKeys) {
  const buttons = shallowRef(keys.buttons.read() ?? getLocalEvalProjectInfo(assignCode, 'button') ?? [])
  const library = shallowRef(keys.issues.read() ?? getLocalEvalProjectInfo(assignCode, 'issues') ?? [])
  async function load() {
    const verdicts = await loadVerdicts(assignCode, keys)
    buttons.value = verdicts.buttons
    library.value = verdicts.issues
  }
  return { buttons, library, load }
}

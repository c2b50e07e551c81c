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
import { getLocalEvalProjectInfo, keepProjectCopy, type ProjectCopy } from './projectCopy'

interface Key<Value> {
  put(value?: Value): void
  read(): Value | undefined
}

/** Storage keys of a flow for the project's result buttons and its library of common issues. */
interface VerdictKeys {
  buttons: Key<EvalResultButton[]>
  issues: Key<EvalIssueGroup[]>
}

export const govVerdicts: VerdictKeys = { buttons: evalGovButtonList, issues: evalGovIssueList }
export const multipleVerdicts: VerdictKeys = { buttons: evalMultipleButtonList, issues: evalMultipleIssueList }
export const liftVerdicts: VerdictKeys = { buttons: evalLiftButtonList, issues: evalLiftIssueList }
export const houseVerdicts: VerdictKeys = { buttons: evalHouseButtonList, issues: evalHouseIssueList }

const nowhere = { put: () => undefined, read: () => undefined }
/** Keys that store nothing, for pages that read the project's copy on this phone. */
export const copiedVerdicts: VerdictKeys = { buttons: nowhere, issues: nowhere }

/** Code of the project opened last in each flow. A late response for another project must not reach the flow's pages. */
const opened = new Map<VerdictKeys, string>()

/**
 * Libraries of issues by project, as the server has returned them. The copy on this phone may be too old to name all issues of a
 * stored result.
 */
const returnedIssues = shallowReactive(new Map<string, EvalIssueGroup[]>())
export const returnedIssuesOf = (assignCode: string): EvalIssueGroup[] => returnedIssues.get(assignCode) ?? []

/** Loads a project's library of issues from the server. */
export async function askForIssues(assignCode: string) {
  returnedIssues.delete(assignCode)
  const reply = await getEvalIssueTree(assignCode)
  returnedIssues.set(assignCode, reply.data ?? [])
  return reply
}

/**
 * Loads a project's result buttons and library of issues, and stores both for the pages of the flow. Until the response, and if a
 * request fails, these pages get the project's copy on this phone, never the data of another project.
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
      keepProjectCopy(assignCode, { [part]: known ?? [] })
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

/** Returns the stored result buttons and issues for a form of the flow. `load` requests both again. */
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

import type { ProjectCommonParams, ProjectDocument } from '@/common/api/processes'
import type { Merging, MergeRules } from '@/mixins/saving/mergeLoaded'
import { paramTabs } from './paramFields'
import { type HouseGroup, type Kind, paramKinds, type Topic } from './paramKinds'

type Fields = Record<string, unknown>

/** What the page edits: the fields of all sections by their names, as inputs take them. So each can be changed by somebody else. */
export type ParamsForm = { projectCode: string } & Fields

const rulesByKind: Partial<Record<Kind, unknown>> = {
  longText: 'lines',
  topics: ({ val }: Topic) => val,
  documents: ({ name, url }: ProjectDocument) => [name, url],
  groups: ({ groupName }: HouseGroup) => groupName,
  partitions: ({ partitionName }: HouseGroup) => partitionName,
  buildingTypes: 'fields',
}
const lists: Fields = {}
for (const { cards } of paramTabs) for (const card of cards) for (const { name, kind } of card) lists[name] = rulesByKind[kind]

/** Several people fill in what is known of a project. A number is only worth something with the person whose it is. */
export const sharedParams: Merging<ParamsForm> = {
  lists: lists as MergeRules<ParamsForm>,
  together: ['community', 'property', 'director', 'member', 'third'].map((who) => [`${who}ContactName`, `${who}ContactPhone`]),
}

/** A section that didn't come leaves its fields on the page alone. The community is always that of the page, where it has one. */
export function formOf(params: ProjectCommonParams, communityId?: string): ParamsForm {
  const form: ParamsForm = { projectCode: params.projectCode ?? '' }
  for (const { section, cards } of paramTabs) {
    const values = params[section] as Fields | null | undefined
    if (values) for (const card of cards) for (const { name, kind } of card) form[name] = paramKinds[kind].read(values[name])
  }
  if (communityId && params.villageInfo) form.villageId = communityId
  return form
}

export const blankParams = (projectCode: string, communityId?: string) =>
  formOf(
    { projectCode, abstractInfo: {}, villageInfo: {}, processContactInfo: {}, processSealInfo: {}, committeeElectionInfo: {} },
    communityId,
  )

export function paramsOf(form: ParamsForm): ProjectCommonParams {
  const sections: Record<string, Fields> = {}
  for (const { section, cards } of paramTabs) {
    const fields: Fields = (sections[section] = {})
    for (const card of cards) for (const { name, kind } of card) fields[name] = paramKinds[kind].send(form[name])
  }
  return { projectCode: form.projectCode, ...sections }
}

import type { ProjectCommonParams, ProjectDocument } from '@/common/api/processes'
import type { Merging, MergeRules } from '@/mixins/saving/mergeLoaded'
import { paramTabs } from './paramFields'
import { type HouseGroup, type Kind, paramKinds, type Topic } from './paramKinds'

type Fields = Record<string, unknown>

/** Fields of all sections in one flat object, so that each field can be merged with a colleague's edits. */
export type ParamsForm = { projectCode: string } & Fields

const rulesByKind: Partial<Record<Kind, unknown>> = {
  longText: 'lines',
  topics: ({ val }: Topic) => val,
  documents: ({ name, url }: ProjectDocument) => [name, url],
  groups: ({ groupName }: HouseGroup) => groupName,
  partitions: ({ partitionName }: HouseGroup) => partitionName,
  buildingTypes: 'fields',
}
const mergeRules: Fields = {}
for (const { cards } of paramTabs) for (const card of cards) for (const { name, kind } of card) mergeRules[name] = rulesByKind[kind]

/** Merge rules: several users may edit the data of a project. The name and the phone number of a contact are merged as a whole. */
export const sharedParams: Merging<ParamsForm> = {
  mergeRules: mergeRules as MergeRules<ParamsForm>,
  together: ['community', 'property', 'director', 'member', 'third'].map((who) => [`${who}ContactName`, `${who}ContactPhone`]),
}

/**
 * Turns the server's data into the form. If a section is missing, its fields aren't set. `communityId`, if given, replaces the
 * community in the data.
 */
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

import type { ProjectCommonParams } from '@/common/api/processes'
import { paramTabs } from './paramFields'
import { paramKinds } from './paramKinds'

type Section = Record<string, unknown>
type SectionName = (typeof paramTabs)[number]['section']

/** What the page edits: the sections of the server's record, with their fields as inputs take them. */
export type ParamsForm = { projectCode: string } & Record<SectionName, Section>

const convert = (direction: 'read' | 'send', sections: Partial<Record<SectionName, object | null>>) => {
  const converted: Partial<Record<SectionName, Section>> = {}
  for (const { section, cards } of paramTabs) {
    const values = sections[section] as Section | null | undefined
    if (!values) continue
    const fields: Section = (converted[section] = {})
    for (const card of cards) for (const { name, kind } of card) fields[name] = paramKinds[kind][direction](values[name])
  }
  return converted
}

/** A section that didn't come leaves that of the page alone. The community is always that of the page, where it has one. */
export function formOf(params: ProjectCommonParams, communityId?: string): Partial<ParamsForm> {
  const sections = convert('read', params)
  if (communityId && sections.villageInfo) sections.villageInfo.villageId = communityId
  return { projectCode: params.projectCode ?? '', ...sections }
}

export const blankParams = (projectCode: string, communityId?: string) =>
  formOf({ projectCode, abstractInfo: {}, villageInfo: {}, processContactInfo: {}, processSealInfo: {}, committeeElectionInfo: {} }, communityId) as ParamsForm

export const paramsOf = ({ projectCode, ...sections }: ParamsForm): ProjectCommonParams => ({ projectCode, ...convert('send', sections) })

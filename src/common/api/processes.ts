// Project processes, the older module beside teamwork: projects with their stages and nodes, and facts about each project and its
// community.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { RegionId } from './region'

// --- Projects

export const teamworkProjectListPath = '/teamwork/project/list'
export const teamworkTemplateProcessListPath = '/teamwork/template/process/list'
export const teamworkProjectCreatePath = '/teamwork/project/create'
export const teamworkProjectCommunityCreatePath = '/teamwork/project/community/create'

export interface ProcessProject {
  code: string
  name: string
  community?: { communityName: string; communityImage?: string } | null
  createOpName: string
  /** Percentage done. */
  schedule: number
  archive: boolean
  /** End date of the node in progress; "暂无" if there is none. */
  nodeEndDate: string
  ongoingNodeName: string
}

interface ProcessProjectQuery {
  /** -1 all, 1 archived, 2 not archived. */
  archive: number
  title: string
  pageNo: number
  pageSize: number
}

export interface ProcessTemplate {
  id: number
  name: string
}

export interface ProcessForm {
  templateId: number | ''
  /** "YYYY-MM-DD". */
  startLine: string
  description: string
}

/** A community that is registered together with its project. */
export interface ProcessCommunity {
  communityName: string
  address: string
  headImg: string
  contactPhone: string
  provId: RegionId
  provName: string
  cityId: RegionId
  cityName: string
  regionId: RegionId
  regionName: string
  streetId: RegionId | ''
  streetName: string
  villageId: RegionId | ''
  villageName: string
}

export const listProcessProjects = (query: ProcessProjectQuery) =>
  requestClient.get<PageOfRows<ProcessProject>>(teamworkProjectListPath, { state: 1, type: 1, ...query })
/** Returns the common templates, and the templates of a region and of the regions above it. `regionLst` begins with the province. */
export const listProcessTemplates = (regionLst: RegionId[]) =>
  requestClient.post<PageOfRows<ProcessTemplate> | null>(teamworkTemplateProcessListPath, {
    pageNo: 1,
    pageSize: 999,
    regionLst,
    systemCommon: true,
    templateName: '',
  })
export const createProcessProject = (body: ProcessForm & { communityId: number }) => requestClient.post(teamworkProjectCreatePath, body)
export const createProcessProjectWithCommunity = (body: ProcessForm & ProcessCommunity) =>
  requestClient.post(teamworkProjectCommunityCreatePath, body)

// --- Stages, sections and nodes of a project

export const teamworkProjectStagesDetailPath = '/teamwork/project/stages/detail'
export const teamworkProjectStagesChangePath = '/teamwork/project/stages/change'
export const teamworkNodeTemplateListPath = '/teamwork/node/template/list'
export const teamworkTaskStageCreatePath = '/teamwork/task/stage/create'
export const teamworkTaskStageDeletePath = '/teamwork/task/stage/delete'

export interface StageNodeFile {
  code: string
  title: string
  extension?: string | null
  fileUrl: string
  /** Code of the link between file and node. Needed to remove the link. */
  sourceLinkCode: string
}

export interface StageNode {
  code: string
  nodeTitle: string
  /** 1 not started, 2 in progress, 3 done. */
  status: number
  /** Planned dates, "YYYY-MM-DD". */
  startDate?: string | null
  finishDate?: string | null
  remark?: string | null
  nodeDescribe?: string | null
  files?: StageNodeFile[] | null
}

export interface StageSection {
  nodeId: number
  nodeTitle: string
  childNodes?: StageNode[] | null
}

export interface ProcessStage {
  /** Missing as long as the stage has no content. */
  code?: string
  nodeTitle: string
  childNodes?: StageSection[] | null
}

export interface ProjectStages {
  processTitle: string
  processId: number
  communityId?: number | null
  childNodes?: ProcessStage[] | null
}

/** Change of a node. Contains all fields, because the server empties missing fields. */
export interface StageNodeChange {
  projectCode: string
  stageCode: string
  status: number
  /** "YYYY-MM-DD 00:00:00", or empty for none. */
  startTime: string
  endTime: string
  remark: string
  describe: string
}

export interface NodeTemplate {
  id: number
  name: string
}

export interface NewStageNode {
  name: string
  projectCode: string
  /** Id of the section to which the node is added. */
  parentNodeId: number
  templateNodeId: number
  /** Code of the node after which the new node stands. Missing if the section has no nodes yet. */
  preStageCode?: string
}

export const getProjectStages = (projectCode: string) =>
  requestClient.get<ProjectStages | null>(teamworkProjectStagesDetailPath, { projectCode })
export const changeStageNode = (body: StageNodeChange) => requestClient.post(teamworkProjectStagesChangePath, body)
export const listNodeTemplates = (query: { processId?: number; parentId: number }) =>
  requestClient.get<NodeTemplate[] | null>(teamworkNodeTemplateListPath, { type: 1, ...query })
export const addStageNode = (body: NewStageNode) => requestClient.post(teamworkTaskStageCreatePath, body)
export const deleteStageNode = (stageCode: string) => requestClient.post(teamworkTaskStageDeletePath, { stageCode })

// --- Photos and documents of a node

export const teamworkFileRelatePath = '/teamwork/file/relate'
export const teamworkFileReleasePath = '/teamwork/file/release'

export interface NodeFileInfo {
  fileName: string
  /** In bytes; 0 if unknown. */
  size: number
  url: string
}

export const relateNodeFiles = (body: { code: string; projectCode: string; fileInfos: NodeFileInfo[] }) =>
  requestClient.post(teamworkFileRelatePath, { type: 2, relateType: 1, ...body })
export const releaseProjectFile = (linkCode: string) => requestClient.post(teamworkFileReleasePath, { linkCode })

// --- Facts of a project and its community

export const teamworkTemplateCommonParamsPath = '/teamwork/template/common/params'
export const teamworkTemplateCommonParamsModifyPath = '/teamwork/template/common/params/modify'

export interface ProjectDocument {
  name: string
  url: string
}

type Facts<Name extends string, Value = string> = { [name in Name]?: Value | null }

/** Number of households by type of building. `otherBuild` is free text. */
export type BuildingTypes = Facts<
  'heightBuild' | 'middleBuild' | 'multiFloorBuild' | 'villaBuild' | 'combinedBuild' | 'shopBuild' | 'otherBuild'
>

/** Facts of a project, or of an owners' meeting. */
export interface ProjectCommonParams {
  projectCode?: string | null
  committeeElectionInfo?: Facts<'committeeMinNumber' | 'alternateMaxNumber' | 'session' | 'differenceMaxNumber'> | null
  processContactInfo?:
    | (Facts<
        | 'communityContactName'
        | 'communityContactPhone'
        | 'propertyContactName'
        | 'propertyContactPhone'
        | 'thirdContactName'
        | 'thirdContactPhone'
        | 'directorContactName'
        | 'directorContactPhone'
        | 'memberContactName'
        | 'memberContactPhone'
      > &
        Facts<'defaultFlag', number>)
    | null
  processSealInfo?:
    | (Facts<'replaceSealName' | 'streetSealName' | 'communitySealName' | 'committeeSealName' | 'preparatorySealName'> &
        Facts<'replaceFlag', 0 | 1>)
    | null
  villageInfo?:
    | (Facts<
        | 'villageId'
        | 'villageName'
        | 'villageFullAddr'
        | 'provName'
        | 'cityName'
        | 'regionName'
        | 'streetGovernName'
        | 'communityGovernName'
        | 'houseManageGovernName'
        | 'roadName'
        | 'constructionCompany'
        | 'deliverDate'
        | 'propertyCompany'
        | 'totalBuildingArea'
        | 'totalArea'
        | 'eastBoundary'
        | 'southBoundary'
        | 'westBoundary'
        | 'northBoundary'
        | 'bulletinBoardPlace'
        | 'propertyHouseArea'
        | 'propertyBusinessHouseArea'
        | 'propertyBusinessHousePlace'
        | 'propertyOfficeHouseArea'
        | 'propertyOfficeHousePlace'
        | 'propertyServiceCenter'
        | 'otherBuildingInfo'
      > &
        Facts<
          | 'totalHouse'
          | 'totalShopHouse'
          | 'totalBuildingNum'
          | 'totalUnitNum'
          | 'bulletinBoardNum'
          | 'lobbyNum'
          | 'gateNum'
          | 'carGateNum'
          | 'peopleGateNum'
          | 'totalFloorParking'
          | 'totalUnderParking',
          number
        > &
        Facts<'earlyProperty' | 'unitBulletinBoard', 0 | 1> &
        Facts<'buildingTypeInfo', BuildingTypes> &
        Facts<'groupInfos', Facts<'groupName' | 'ownerNum'>[]> &
        Facts<'partitionInfos', Facts<'partitionName' | 'ownerNum'>[]>)
    | null
  abstractInfo?:
    (Facts<'communityRules' | 'communityStatute', ProjectDocument[]> & Facts<'requirement'> & Facts<'voteTitles', string[]>) | null
}

interface ProjectParamsQuery {
  projectCode: string
  /** 0 a project, 1 an owners' meeting. */
  type: number
  /** 2 with a community, 1 without. */
  projectType: number
  communityId?: string
}

export const getProjectParams = (query: ProjectParamsQuery) =>
  requestClient.get<ProjectCommonParams | null>(teamworkTemplateCommonParamsPath, query)
/** Replaces whole sections: a field that is missing in a sent section is deleted. */
export const saveProjectParams = (body: ProjectCommonParams & Pick<ProjectParamsQuery, 'projectType'>) =>
  requestClient.post(teamworkTemplateCommonParamsModifyPath, body)

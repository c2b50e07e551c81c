/*
 * Saves processes through the process form. A stored process is recognized by the name of its
 * community, which is looked up by id in a second list of records.
 */
import { communities } from '../../../../backend/records/communities/communities'
import { processProjects } from '../../../../backend/records/processes/projects'
import ProcessForm from '@/pages/workspace/process/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

/** Creates processes, each with a community of its own. */
export default creates({
  ...realPage(ProcessForm, { changes: /community\/create$/ }),
  records: processProjects,
  textOf: (project) => communities.find(({ communityId }) => communityId === project.communityId)?.name,
  // `Object.assign` returns the form, which is truthy, so the flag after `&&` is always set as
  // well.
  fill: ({ form, createFlag }) => Object.assign(form, { templateId: 7003 }) && (createFlag.value = true),
  type: ({ newCommunity }, text) => (newCommunity.communityName = text),
  send: ({ handleCreateTeamwork }) => handleCreateTeamwork(),
  eachCounts: true,
})

/*
 * Saves projects through the project form and recognizes them by title. Community, members,
 * template and picture stay the same, so a change of the text changes nothing but the title.
 */
import { projects } from '../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const memberList = [{ phone: '13800000001', name: '沈嘉宁', type: 1, tagList: ['1'] }]

export default creates({
  ...realPage(ProjectForm, { changes: /project\/(create|modify)$/ }),
  records: projects,
  textOf: ({ title }) => title,
  fill: ({ form }) => Object.assign(form, { communityId: 3001, memberList, templateCode: 'MB01', image: 'http://a/1.png' }),
  type: ({ form }, text) => (form.title = text),
  // Changes the end date in the stored project, not the title.
  shared: (project) => (project.endDate = '2030-01-01 00:00:00'),
  send: ({ submit }) => submit(),
})

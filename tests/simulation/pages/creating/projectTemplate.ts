import { projects } from '../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const memberList = [{ phone: '13800000001', name: '沈嘉宁', type: 1, tagList: ['1'] }]
const templateOf = (text: string) => (Number(text) % 2 ? 'MB01' : 'MB02')

/** Creates projects. If the user changes the title, the template changes, too: a stored project can't get another template. */
export default creates({
  ...realPage(ProjectForm, { changes: /project\/(create|modify)$/ }),
  records: projects,
  textOf: ({ title, templateCode }) => (templateCode === templateOf(title) ? title : `${title} from another template`),
  fill: ({ form }) => Object.assign(form, { communityId: 3001, memberList, image: 'http://a/1.png' }),
  type: ({ form }, text) => Object.assign(form, { title: text, templateCode: templateOf(text) }),
  send: ({ submit }) => submit(),
})

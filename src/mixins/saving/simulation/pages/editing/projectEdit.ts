import { projects } from '../../../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(ProjectForm, { changes: /project\/modify$/, query: { projectCode: 'XM2001' } }),
  records: projects,
  code: 'XM2001',
  parts: { title: text('title'), start: text('startDate') },
  send: ({ submit }) => submit(),
})

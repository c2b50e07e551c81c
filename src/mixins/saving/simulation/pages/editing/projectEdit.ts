import { projects } from '../../../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

// As the server gives its own, it would take them for another one.
projects.find(({ code }) => code === 'XM2001')!.image = 'http://a/1.png'

export default edits({
  ...realPage(ProjectForm, { changes: /project\/modify$/, query: { projectCode: 'XM2001' } }),
  records: projects,
  code: 'XM2001',
  parts: { title: text('title'), start: text('startDate'), picture: text('image') },
  send: ({ submit }) => submit(),
})

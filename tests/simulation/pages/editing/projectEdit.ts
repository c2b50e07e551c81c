import { projects } from '../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { edits, text, time } from '../../edits'
import { realPage } from '../../realPage'

// Replaces a picture of the backend: replies put the host before its address, so form and record would seem to differ.
projects.find(({ code }) => code === 'XM2001')!.image = 'http://a/1.png'

export default edits({
  ...realPage(ProjectForm, { changes: /project\/modify$/, query: { projectCode: 'XM2001' } }),
  records: projects,
  code: 'XM2001',
  parts: { title: text('title'), end: time('endDate', '-01-01 10:00:00'), picture: text('image') },
  send: ({ submit }) => submit(),
})

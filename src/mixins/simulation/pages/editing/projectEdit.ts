/*
 * Edits project XM2001 in its form, either its title or its members, and submits the form.
 */
import { projects } from '../../../../../backend/records/teamwork/projects'
import ProjectForm from '@/pages/workspace/teamwork/items/create.vue'
import { edits, text } from '../../edits'
import { type Parts, realPage } from '../../realPage'

const colleague = { phone: '13800000099', name: '陆遥', type: 1, tagList: ['1'], tags: ['1'] }
/**
 * The members are in `memberList` or else in `administrators`. With neither, the empty array is a
 * new one, and a push to it would be lost.
 */
const people = ({ memberList, administrators }: Parts): { phone: string }[] => memberList ?? administrators ?? []
const place = (project: Parts) => people(project).findIndex(({ phone }) => phone === colleague.phone)

export default edits({
  ...realPage(ProjectForm, { changes: /project\/modify$/, query: { projectCode: 'XM2001' } }),
  records: projects,
  code: 'XM2001',
  parts: {
    title: text('title'),
    'a member': {
      read: (project) => place(project) >= 0,
      // Toggles the colleague: at place -1 a copy is added, at place 2 only that entry is removed.
      change: (project) => void (place(project) < 0 ? people(project).push({ ...colleague }) : people(project).splice(place(project), 1)),
    },
  },
  send: ({ submit }) => submit(),
})

import { expect, test } from 'vitest'
import { bodyOf, formOf } from './projectForm'

test('a project without a template says so as it goes out', () => {
  // What a server gives as null comes as nothing.
  const project = { code: 'XM1', title: '电梯更新', communityId: 3001, templateCode: undefined }
  expect(bodyOf(formOf(project), 'XM1')).toHaveProperty('templateCode', null)
})

import { expect, test } from 'vitest'
import { bodyOf, formOf } from './projectForm'

test('a project without a template is sent with null', () => {
  // The request client turns null values of the server into undefined.
  const project = { code: 'XM1', title: '电梯更新', communityId: 3001, templateCode: undefined }
  expect(bodyOf(formOf(project), 'XM1')).toHaveProperty('templateCode', null)
})

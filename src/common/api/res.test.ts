/*
 * Checks that `listAuthorizedCommunities` gives communities the same two fields from either kind
 * of reply, with a mock in place of the request client.
 */
import { expect, test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { listAuthorizedCommunities } from './res'

// Vitest hoists this call above the imports, so `./res` already receives the mock.
vi.mock('@/common/utils/request', () => ({ requestClient: { get: vi.fn() } }))

test.each([
  [
    'both kinds of fields',
    [
      { id: 1, name: '甲' },
      { communityId: 2, communityName: '乙' },
    ],
    ['1 甲', '2 乙'],
  ],
  ['no list', undefined, undefined],
])('communities have an id and a name, whichever fields the reply has: %s', async (_case, data, shown) => {
  vi.mocked(requestClient.get).mockResolvedValue({ code: '0000', msg: '', data })
  const reply = await listAuthorizedCommunities()
  expect(reply.data?.map(({ communityId, communityName }) => `${communityId} ${communityName}`)).toEqual(shown)
})

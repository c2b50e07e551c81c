import { turnLogin } from '../../backend/sessions'
import { backend, get, login } from '../../backend/testing/calls'
import { secMaUserAppsListPath } from '@/common/api/app'
import { storeGrant } from '@/common/apps/rights'
import { setToken } from '@/common/utils/session'
import { setStorage } from '@/runtime'
import type { Reply, Server } from './line'

const { data: token } = await login()
const { userInfo } = await get('/sec/ma/user/info')
const grant = await get(secMaUserAppsListPath)

/** All values that a page's script offers to its template. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the type of a page's setup isn't exported
export type Parts = any

interface RealPage extends Server {
  query?: Record<string, string>
  setup: () => Parts
}

/** Returns a page of the app with the local backend: the script of the page runs, but nothing is drawn. */
export const realPage = (
  component: object,
  { changes, query, props = {} }: Pick<RealPage, 'changes' | 'query'> & { props?: object },
): RealPage => ({
  changes,
  query,
  serve: async (path, call) => (await backend.request(path, call)).json() as Promise<Reply>,
  setup() {
    // An earlier history may have closed the account, which has ended its login.
    turnLogin(token, userInfo.opId)
    setToken(token)
    setStorage('userInfo', userInfo)
    storeGrant(grant)
    const { setup } = component as { setup: (props: object, context: object) => Parts }
    return setup(props, { emit() {}, expose() {}, slots: {}, attrs: {} })
  },
})

import { createHash } from 'node:crypto'
import { type App, demoPassword } from './support'

/** Somebody else of the staff, who works on the same records meanwhile. Gives what sends a change. */
export async function colleague(app: App, phone = '13800000002') {
  const password = createHash('md5').update(demoPassword).digest('hex')
  const { data: token } = await app.call('/sec/login/direct/ma', { phone, password, clientCode: 'colleague' })
  return async (path: string, body: object) => {
    const headers = { 'Content-Type': 'application/json', 'X-Token': token }
    const { code, msg } = await fetch(app.server + path, { method: 'POST', headers, body: JSON.stringify(body) }).then((answer) => answer.json())
    if (code !== '0000') throw new Error(`${path}: ${msg}`)
  }
}

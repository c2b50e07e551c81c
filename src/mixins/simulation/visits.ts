import { requestClient } from '@/common/utils/request'
import { world } from './line'

export interface Visit {
  code: string
  name: string
  /** The form that made it; 0: a colleague. */
  by: number
}
export type Sent = Pick<Visit, 'name'>

export const list = async () => (await requestClient.get<Visit[]>('/list')).data
export const correct = ({ code }: Visit, { name }: Sent) => requestClient.post<Visit>('/correct', { code, name })

/** A server with records that only gain, and a colleague who makes some, too. */
export function createServer() {
  const visits: Visit[] = []
  let made = 0
  const create = (visit: Omit<Visit, 'code'>) => void visits.push({ ...visit, code: `V${++made}` })
  world.serve = (path, { body }) => {
    const sent = body ? JSON.parse(String(body)) : undefined
    if (path === '/create') create(sent)
    if (path === '/correct') visits.find(({ code }) => code === sent.code)!.name = sent.name
    return { code: '0000', data: path === '/list' ? visits : undefined }
  }
  return { visits, colleague: { 'makes one': () => create({ name: 'Z', by: 0 }) } }
}

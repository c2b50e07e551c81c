/*
 * Keeps visits in memory, for histories in which the user and a colleague both add some. The
 * user's functions send requests to the paths that `server` handles, while the colleague's visit
 * is added directly, without a request.
 */
import { requestClient } from '@/common/utils/request'
import type { Server } from './line'

export interface Visit {
  code: string
  name: string
  isColleagues?: true
}
export type Sent = Pick<Visit, 'name'>

export const visits: Visit[] = []
let made = 0
/**
 * Codes count up from V1 and aren't reused, so visits with equal names stay distinct.
 */
const make = (visit: Omit<Visit, 'code'>) => void visits.push({ ...visit, code: `V${++made}` })

/** Server of records that are created and corrected, but never deleted. */
export const server: Server = {
  changes: /create|correct/,
  serve(path, { body }) {
    const sent = body ? JSON.parse(String(body)) : undefined
    if (path === '/create') make(sent)
    // The visit must exist: an unknown code throws here.
    if (path === '/correct') visits.find(({ code }) => code === sent.code)!.name = sent.name
    return { code: '0000', data: path === '/list' ? visits : undefined }
  },
}
export const colleague = { 'makes one': () => make({ name: 'Z', isColleagues: true }) }

export const list = async () => (await requestClient.get<Visit[]>('/list')).data
export const create = (sent: Sent) => requestClient.post<Visit>('/create', sent)
export const correct = ({ code }: Visit, { name }: Sent) => requestClient.post<Visit>('/correct', { code, name })

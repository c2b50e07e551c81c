/*
 * Simulates changing the rights of role CR1003: two apps and one function are switched on or off.
 * The form marks an app with `auth`, while the record lists or omits it, and the parts translate
 * between the two.
 */
import { customRoles } from '../../../../backend/records/account/customRoles'
import RightsPage from '@/pages/user/permission/roleAppList.vue'
import { edits } from '../../edits'
import { type Parts, realPage } from '../../realPage'

/** Returns the apps of the form, which lists all apps, or of the record, which lists only the apps that are switched on. */
const appsOf = ({ groups, metas = [] }: Parts): Parts[] => (groups ? groups.flatMap(({ apps }: Parts) => apps) : metas)
const find = (fields: Parts, code: string) => appsOf(fields).find((app) => app.code === code)

const app = (code: string) => ({
  // An `auth` flag decides if there is one; without it, being listed means switched on.
  read: (fields: Parts) => find(fields, code)?.auth ?? Boolean(find(fields, code)),
  change(fields: Parts) {
    if (fields.groups) find(fields, code).auth = !find(fields, code).auth
    else fields.metas = find(fields, code) ? appsOf(fields).filter((other) => other.code !== code) : [...fields.metas, { code, func: [] }]
  },
})
const func = (code: string, funcCode: string) => {
  const rightIn = (fields: Parts) => find(fields, code)?.func.find((right: Parts) => right.code === funcCode)
  // Reading gives undefined if the app or function isn't listed, but a change needs both to be
  // there.
  return { read: (fields: Parts) => rightIn(fields)?.auth, change: (fields: Parts) => (rightIn(fields).auth = !rightIn(fields).auth) }
}

export default edits({
  ...realPage(RightsPage, { changes: /content\/save$/, query: { code: 'CR1003' } }),
  records: customRoles,
  code: 'CR1003',
  parts: { votes: app('vote'), processes: app('process'), 'a function': func('callSetting', 'update') },
  send: ({ saveRights }) => saveRights(),
})

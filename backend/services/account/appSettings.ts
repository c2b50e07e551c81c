/*
 * Tells a user's organisation settings and keeps one settings record per user, found by `opId`. A
 * record comes into being with the first save; until then the read call answers with an undefined
 * `autoOrderChannels`.
 */
import type { AppSettings, OrganizeConfig } from '@/common/api/setting'
import { appSettings } from '../../records/account/appSettings'
import { service, type Call } from '../../service'

const settingsOf = (owner: number) => appSettings.find(({ opId }) => opId === owner)

/** Organisation without a mini program of its own. */
const withoutMiniProgram = 2002

export default service({
  'POST /sec/organize/config': ({ user }): OrganizeConfig => ({
    mini: user.orgId === withoutMiniProgram ? null : { appOriginId: `gh_org${user.orgId}` },
  }),

  'GET /sec/ma/user/app/config/get': ({ user }): AppSettings => ({ autoOrderChannels: settingsOf(user.opId)?.autoOrderChannels }),

  'POST /sec/ma/user/app/config/set': ({ body, user }: Call<AppSettings>) => {
    const { opId } = user
    const settings = settingsOf(opId)
    // Changes the existing record in place, so that a second save doesn't add a duplicate for the
    // same user.
    if (settings) settings.autoOrderChannels = body.autoOrderChannels
    else appSettings.push({ opId, autoOrderChannels: body.autoOrderChannels })
  },
})

// Settings of the user and the organisation, and what the app says about itself.

// --- Settings

export const secMaUserAppConfigGetPath = '/sec/ma/user/app/config/get'
export const secMaUserAppConfigSetPath = '/sec/ma/user/app/config/set'
export const secOrganizeConfigPath = '/sec/organize/config'

// --- About the app

export const voteBaseGetVersionPath = '/vote/base/getVersion.do'
export const ballotWmSubjectAboutUsPath = '/ballot/wm/subject/about/us'

// --- AI adviser

export const secOpenaiTokenConsumePath = '/sec/openai/token/consume'

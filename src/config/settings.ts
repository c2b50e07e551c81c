import { inShell } from './inShell'

const setting = (value: string | undefined, fallback: string) => (value || fallback).replace(/\/+$/, '')

// Addresses that differ from build to build. Each is set by an environment variable when the app is built;
// without any, the server that delivers the app answers for all of them.
const ownOrigin = location.origin
/** No server delivers a phone's package: there the backend answers for the services that have no address of their own. */
const server = inShell ? setting(import.meta.env.VITE_API_URL, ownOrigin) : ownOrigin

export const settings = {
  /** No server of its own is set: the app is tried on a desk, and its address may choose the phone that the browser plays. */
  isTried: !import.meta.env.VITE_API_URL,
  /** The backend's address; every path of the API begins with "/". */
  apiBaseUrl: setting(import.meta.env.VITE_API_URL, ownOrigin),
  /** Takes the uploads, under "/oss/upload". */
  uploadHost: setting(import.meta.env.VITE_UPLOAD_URL, server),
  /** A second host that answers for reduced copies of its images, if there is one. */
  imageHost: setting(import.meta.env.VITE_IMAGE_URL, ''),
  /** The picture of a community that has none of its own. */
  communityImage: import.meta.env.VITE_COMMUNITY_IMAGE_URL || `${server}/oss/group1/demo/demo-community.svg`,
  /** Marks candidates who are party members. */
  partyMemberBadge:
    import.meta.env.VITE_PARTY_MEMBER_BADGE_URL ||
    `${setting(import.meta.env.VITE_UPLOAD_URL, server)}/oss/group1/pc/assets/images/party-merber-yellow.png`,
  /** Examples of the papers that prove who owns a house. */
  proofExamples: setting(import.meta.env.VITE_PROOF_EXAMPLES_URL, `${ownOrigin}/static/images/photos`),
  /** Where telephonists get the program that they call with. */
  softphoneDownload: setting(import.meta.env.VITE_SOFTPHONE_URL, `${server}/static/softphone.html`),
  /** Shows documents, under "/onlinePreview". */
  previewHost: setting(import.meta.env.VITE_PREVIEW_URL, server),
  /** Answers the AI adviser, under "/api/application". */
  aiChatBaseUrl: setting(import.meta.env.VITE_AI_CHAT_URL, server),
  aiChatApiKey: setting(import.meta.env.VITE_AI_CHAT_API_KEY, ''),
  /** Checks the slider of the captcha, under "/api/sec/captcha". */
  captchaHost: setting(import.meta.env.VITE_CAPTCHA_URL, server),
  /** The script that draws the slider; unless set, the host above has one. */
  captchaScript: import.meta.env.VITE_CAPTCHA_SCRIPT_URL || `${setting(import.meta.env.VITE_CAPTCHA_URL, server)}/captcha/slider.js`,
  /** Name the scene and the account at the captcha's maker. */
  captchaSceneId: import.meta.env.VITE_CAPTCHA_SCENE_ID || '',
  captchaPrefix: import.meta.env.VITE_CAPTCHA_PREFIX || '',
  /** Where residents answer the older questionnaires, under "/question". */
  questionnaireWebBaseUrl: setting(import.meta.env.VITE_QUESTIONNAIRE_WEB_URL, server),
  /** Where residents follow a project, under "/vote/mweb". */
  voteWebBaseUrl: setting(import.meta.env.VITE_VOTE_WEB_URL, server),
  /** Stands beside links that are shared to a chat. */
  shareLogo: import.meta.env.VITE_SHARE_LOGO_URL || `${ownOrigin}/static/images/share/app.png`,
  /** The mini program in which residents read about a project, where their organisation has none of its own. */
  miniProgramId: import.meta.env.VITE_MINI_PROGRAM_ID || 'gh_corvane',
  /** What opens where a card for a mini program can't be. */
  miniProgramWebUrl: import.meta.env.VITE_MINI_PROGRAM_WEB_URL || server,
  /** Pictures on the cards that lead there. */
  reportCardImage: import.meta.env.VITE_REPORT_CARD_URL || `${ownOrigin}/static/images/share/card-report.png`,
  dailyReportCardImage: import.meta.env.VITE_DAILY_REPORT_CARD_URL || `${ownOrigin}/static/images/share/card-daily-report.png`,
  ratingCardImage: import.meta.env.VITE_RATING_CARD_URL || `${ownOrigin}/static/images/share/card-rating.png`,
  /** The survey that is filled in at a door where none was chosen; empty: none is. */
  fallbackSurveyCode: import.meta.env.VITE_FALLBACK_SURVEY_CODE || '',
  /** What the system for owners' committees costs. */
  tolvaPricePage: `${setting(import.meta.env.VITE_TOLVA_WEB_URL, server)}/v/price?channel=vote`,
  userServiceAgreement: setting(import.meta.env.VITE_USER_AGREEMENT_URL, `${server}/static/agreements/service.html`),
  privacyPolicy: setting(import.meta.env.VITE_PRIVACY_POLICY_URL, `${server}/static/agreements/privacy.html`),
  /** Push messages are set up for the phone packages: Firebase for Android, Apple's service for iPhones. */
  hasPush: import.meta.env.VITE_PUSH === 'on',
  /** The app's id at WeChat and the link by which WeChat comes back to it on an iPhone; without an id there is no WeChat. */
  wechatAppId: import.meta.env.VITE_WECHAT_APP_ID || '',
  wechatUniversalLink: import.meta.env.VITE_WECHAT_UNIVERSAL_LINK || '',
  /** The app's number in Apple's store. */
  appStoreId: import.meta.env.VITE_APP_STORE_ID || '',
}

import { inShell } from './inShell'

const setting = (value: string | undefined, fallback: string) => (value || fallback).replace(/\/+$/, '')

// These settings differ from build to build: environment variables set them when the app is built. Without these variables, all
// addresses lead to the server that delivers the app.
const ownOrigin = location.origin
/** Server for services without an address of their own: the server that delivers the app or, in a phone's package, the backend. */
const server = inShell ? setting(import.meta.env.VITE_API_URL, ownOrigin) : ownOrigin

export const settings = {
  /**
   * True if the build names no backend (`VITE_API_URL`): the app counts as a trial, and `?phone=` in its address chooses the simulated
   * phone.
   */
  isTried: !import.meta.env.VITE_API_URL,
  /** Address of the backend, without a "/" at its end: every path of the API begins with "/". */
  apiBaseUrl: setting(import.meta.env.VITE_API_URL, ownOrigin),
  /** Host that takes uploads, under "/oss/upload". */
  uploadHost: setting(import.meta.env.VITE_UPLOAD_URL, server),
  /** Second host that can deliver reduced copies of its images; empty: there is no second host. */
  imageHost: setting(import.meta.env.VITE_IMAGE_URL, ''),
  /** Picture for communities without a picture of their own. */
  communityImage: import.meta.env.VITE_COMMUNITY_IMAGE_URL || `${server}/oss/group1/demo/demo-community.svg`,
  /** Picture that marks candidates who are party members. */
  partyMemberBadge:
    import.meta.env.VITE_PARTY_MEMBER_BADGE_URL ||
    `${setting(import.meta.env.VITE_UPLOAD_URL, server)}/oss/group1/pc/assets/images/party-merber-yellow.png`,
  /** Folder with example pictures of the papers that prove who owns a house. */
  proofExamples: setting(import.meta.env.VITE_PROOF_EXAMPLES_URL, `${ownOrigin}/static/images/photos`),
  /** Page from which telephonists download the program for their calls. */
  softphoneDownload: setting(import.meta.env.VITE_SOFTPHONE_URL, `${server}/static/softphone.html`),
  /** Host that shows documents, under "/onlinePreview". */
  previewHost: setting(import.meta.env.VITE_PREVIEW_URL, server),
  /** Host of the AI adviser, under "/api/application". */
  aiChatBaseUrl: setting(import.meta.env.VITE_AI_CHAT_URL, server),
  aiChatApiKey: setting(import.meta.env.VITE_AI_CHAT_API_KEY, ''),
  /** Host that checks the slider of the captcha, under "/api/sec/captcha". */
  captchaHost: setting(import.meta.env.VITE_CAPTCHA_URL, server),
  /** Script that draws the slider. By default the script comes from `captchaHost`. */
  captchaScript: import.meta.env.VITE_CAPTCHA_SCRIPT_URL || `${setting(import.meta.env.VITE_CAPTCHA_URL, server)}/captcha/slider.js`,
  /** Scene and account under which the provider of the captcha knows the app. */
  captchaSceneId: import.meta.env.VITE_CAPTCHA_SCENE_ID || '',
  captchaPrefix: import.meta.env.VITE_CAPTCHA_PREFIX || '',
  /** Host of the web page on which residents answer the older questionnaires, under "/question". */
  questionnaireWebBaseUrl: setting(import.meta.env.VITE_QUESTIONNAIRE_WEB_URL, server),
  /** Host of the web pages on which residents follow a project, under "/vote/mweb". */
  voteWebBaseUrl: setting(import.meta.env.VITE_VOTE_WEB_URL, server),
  /** Picture beside a link that is shared to a chat. */
  shareLogo: import.meta.env.VITE_SHARE_LOGO_URL || `${ownOrigin}/static/images/share/app.png`,
  /** Mini program in which residents read about a project, if the organisation has no mini program of its own. */
  miniProgramId: import.meta.env.VITE_MINI_PROGRAM_ID || 'gh_corvane',
  /** Web page that a chat opens instead of the mini program on systems without mini programs. */
  miniProgramWebUrl: import.meta.env.VITE_MINI_PROGRAM_WEB_URL || server,
  /** Pictures on the cards that open the mini program from a chat. */
  reportCardImage: import.meta.env.VITE_REPORT_CARD_URL || `${ownOrigin}/static/images/share/card-report.png`,
  dailyReportCardImage: import.meta.env.VITE_DAILY_REPORT_CARD_URL || `${ownOrigin}/static/images/share/card-daily-report.png`,
  ratingCardImage: import.meta.env.VITE_RATING_CARD_URL || `${ownOrigin}/static/images/share/card-rating.png`,
  /** Survey that is filled in at the door if the page's address names no survey; empty: there is no such survey. */
  fallbackSurveyCode: import.meta.env.VITE_FALLBACK_SURVEY_CODE || '',
  /** Web page with the prices of the system for owners' committees. */
  tolvaPricePage: `${setting(import.meta.env.VITE_TOLVA_WEB_URL, server)}/v/price?channel=vote`,
  userServiceAgreement: setting(import.meta.env.VITE_USER_AGREEMENT_URL, `${server}/static/agreements/service.html`),
  privacyPolicy: setting(import.meta.env.VITE_PRIVACY_POLICY_URL, `${server}/static/agreements/privacy.html`),
  /** True if push messages are set up for the phone packages: Firebase for Android, Apple's service for iPhones. */
  hasPush: import.meta.env.VITE_PUSH === 'on',
  /** Id of the app at WeChat, and the link by which WeChat returns to the app on an iPhone. Phone packages need the id for WeChat. */
  wechatAppId: import.meta.env.VITE_WECHAT_APP_ID || '',
  wechatUniversalLink: import.meta.env.VITE_WECHAT_UNIVERSAL_LINK || '',
  /** Number of the app in Apple's store. */
  appStoreId: import.meta.env.VITE_APP_STORE_ID || '',
}

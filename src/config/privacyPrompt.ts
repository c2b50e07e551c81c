import { settings } from './settings'

const indent = '\u3000\u3000'

/** Texts of the prompt in which Android users accept the agreements before the first page opens. */
export const privacyPrompt = {
  agreements: [
    { title: '《用户服务协议》', url: settings.userServiceAgreement },
    { title: '《隐私协议》', url: settings.privacyPolicy },
  ],
  /** The prompt shows the links to both agreements between the two parts of `message`. */
  first: {
    title: '用户协议与隐私政策',
    message: [
      `${indent}欢迎使用Corvane！我们非常重视您的个人信息和隐私保护。请您在使用前仔细阅读并充分理解`,
      '。我们会根据协议内容处理必要信息，用于账号登录、社区治理服务、消息通知、定位、相机/相册上传等功能。若您同意，请点击“同意”开始使用我们的服务。',
    ],
    accept: '同意',
    refuse: '不同意',
  },
  afterRefusal: {
    title: '温馨提示',
    message: [`${indent}进入应用前，您需要先阅读并同意`, '。如果您不同意，将无法继续使用Corvane服务并退出应用。'],
    accept: '同意并继续',
    refuse: '不同意并退出应用',
  },
}

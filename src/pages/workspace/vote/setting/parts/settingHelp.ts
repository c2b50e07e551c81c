import { previewImages, toast } from '@/runtime'

const texts: Record<string, string> = {
  展示在小程序: '关闭后，该活动将不会在微信小程序业主大会列表中展示',
  关联问卷设置: '完成表决后是否需要业主继续填写问卷',
}

/** Pictures that show the effect of a setting. */
const examples: Record<string, string[]> = {
  网络投票开始时间: ['net-vote-time'],
  网络投票结束时间: ['net-vote-time'],
  展示参与人数: ['join-num'],
  业主变更通知: ['owner-change-push'],
  开启保全证据: ['twc-display1', 'twc-display2', 'twc-display3'],
  房屋展示已投: ['house-status-flag'],
  投票认证方式: ['phone-check'],
  风控次数限制: ['vote-limit'],
  投票按钮设置: ['btn-text', 'nochoice-full'],
  意见征询设置: ['collect-suggestions-before', 'collect-suggestions-ing', 'collect-suggestions-after', 'collect-suggestions'],
  完成投票签名: ['sign'],
  是否必填: ['collect-suggestions-required'],
  展示文案: ['collect-suggestions-title'],
  填写描述: ['collect-suggestions-desc'],
}

/** Explains a setting, which is identified by its name on the page. */
export function explain(setting: string): void {
  if (texts[setting]) void toast(texts[setting])
  else void previewImages({ urls: examples[setting].map((name) => `/static/images/photos/voteSetting/setting-demo-${name}.png`) })
}

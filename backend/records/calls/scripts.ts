import { collection } from '../../collection'

/** What telephonists say, as rich text. */
export const callScripts = collection<{ projectKey: string; text: string }>(() => [
  {
    projectKey: 'VS1201',
    text: [
      '<p><b>开场</b></p><p>您好，这里是翠湖雅集业主大会筹备组，请问是业主本人吗？</p>',
      '<p><b>说明来意</b></p><ul><li>本次大会共六项议题，电话里三分钟可以完成表决。</li><li>也可以寄送纸质选票，或约时间上门。</li></ul>',
      '<p><b>结束前</b></p><p>核对房号和表决意见，告知投票码将以短信发送。</p>',
    ].join(''),
  },
])

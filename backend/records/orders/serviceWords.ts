/*
 * Holds the phrases by project and content type, and `wordsOf` looks up the entry for a pair of
 * both. Each text is HTML in pieces that are joined without a separator, so every piece has to
 * close its own tags.
 */
import type { SpeedCraftType } from '@/common/api/cs'
import { collection } from '../../collection'
import { day } from '../../time'

/** Phrases for the people who serve a project, as rich text. */
interface ServiceWords {
  projectKey: string
  contentType: SpeedCraftType
  text: string
  modifyDate: string
}

export const serviceWords = collection<ServiceWords>(() => [
  {
    projectKey: 'VS1201',
    contentType: 1,
    text: [
      '<p><b>开场</b></p><p>您好，这里是翠湖雅集业主大会筹备组，请问是业主本人吗？</p>',
      '<p><b>说明来意</b></p><ul><li>本次大会共六项议题，电话里三分钟可以完成表决。</li><li>也可以寄送纸质选票，或约时间上门。</li></ul>',
      '<p><b>结束前</b></p><p>核对房号和表决意见，告知投票码将以短信发送。</p>',
    ].join(''),
    modifyDate: day(-12, '16:20'),
  },
  {
    projectKey: 'VS1201',
    contentType: 2,
    text: [
      '<p><b>开场</b></p><p>您好，我是翠湖雅集业主大会筹备组的工作人员，这是我的工作证。</p>',
      '<p><b>说明来意</b></p><ul><li>本次大会共六项议题，三分钟可以填完。</li><li>选票也可以先留下，我们周日傍晚来取。</li></ul>',
      '<p><b>业主有疑问时</b></p><p>请业主拨打 0571-88003031，不代业主做决定。</p>',
      '<p><b>离开前</b></p><p>核对房号、姓名和投票码；业主不在家时，不在门上留个人信息。</p>',
    ].join(''),
    modifyDate: day(-14, '10:05'),
  },
  {
    projectKey: 'WJ2001',
    contentType: 2,
    text: [
      '<p><b>开场</b></p><p>您好，我是翠湖雅集物业服务满意度调查的走访员，这是我的工作证。</p>',
      '<p><b>说明来意</b></p><ul><li>问卷约三分钟，可以现在由我代填，您签名确认。</li><li>也可以留下参与码，您方便时扫码填写。</li></ul>',
      '<p><b>业主有顾虑时</b></p><p>答卷只用于统计，不公开个人信息；不愿参与的，谢过即走。</p>',
    ].join(''),
    modifyDate: day(-10, '09:30'),
  },
  {
    projectKey: 'WQ2001',
    contentType: 2,
    text: [
      '<p><b>开场</b></p><p>您好，我来收集翠湖雅集物业服务满意度问卷，这是我的工作证。</p>',
      '<p><b>说明来意</b></p><ul><li>问卷约五分钟，可以现在由我代填。</li><li>也可以先留下投票码，填好后交到东门岗亭。</li></ul>',
    ].join(''),
    modifyDate: day(-11, '14:10'),
  },
])

/**
 * Takes unknown values: the content type is converted, so '2' finds type 2, while the project key
 * has to be the same string. The first match wins, so a pair should occur once. Without a match,
 * as for WJ2001 with type 1, the result is undefined.
 */
export const wordsOf = (projectKey: unknown, contentType: unknown) =>
  serviceWords.find((words) => words.projectKey === projectKey && words.contentType === Number(contentType))

import { collection } from '../../collection'

/** What canvassers say at the door, and whether who takes a vote code must name it. */
export interface DoorScript {
  activityCode: string
  text: string
  checkJoinCode: boolean
}

export const doorScripts = collection<DoorScript>(() => [
  {
    activityCode: 'VS1201',
    checkJoinCode: true,
    text: [
      '<p><b>开场</b></p><p>您好，我是翠湖雅集业主大会筹备组的工作人员，这是我的工作证。</p>',
      '<p><b>说明来意</b></p><ul><li>本次大会共六项议题，三分钟可以填完。</li><li>选票也可以先留下，我们周日傍晚来取。</li></ul>',
      '<p><b>业主有疑问时</b></p><p>请业主拨打 0571-88003031，不代业主做决定。</p>',
      '<p><b>离开前</b></p><p>核对房号、姓名和投票码；业主不在家时，不在门上留个人信息。</p>',
    ].join(''),
  },
])

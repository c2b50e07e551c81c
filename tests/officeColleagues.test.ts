/*
 * Checks forms that two people change at the same time: the user has one open, a colleague stores
 * a change, then the user saves. Each entry given to sharedForms describes such a form: begins
 * opens it, meanwhile writes as the colleague, save makes and sends the user's edit, and holds
 * states what must come out, as a rule the changes of both. takesBack adds a mistake that the user
 * saves and then undoes, which must not undo the colleague's work. The helpers at the top build
 * these steps as functions of app, so nothing runs before a step is called. The tests after the
 * table cover changes that can't simply be merged, and a response that got lost.
 */
import type { ChannelBasicConfig, SavedBasicConfig } from '../src/common/api/channelSettings'
import type { EvalLiftPoint } from '../src/common/api/evalPlaces'
import { type Colleague, colleagueOf, sharedForms, withoutAnswers } from './colleague'
import { type App, expect, test } from './support'

const pages = '/pages/workspace'

/**
 * Joins an edit with the tap that sends it. The edit is awaited first, so the button isn't tapped
 * on a half-filled form.
 */
const saved = (button: string, edit: (app: App) => Promise<unknown>) => async (app: App) => {
  await edit(app)
  await app.tap(button)
}
/**
 * Builds a begins step. through('保存', '表决结果', '计票设置') taps the two labels in turn and then waits
 * for the button 保存; without labels it just waits.
 */
const through =
  (save: string, ...taps: string[]) =>
  async (app: App) => {
    // The taps run one after another, because a label may appear only after the tap before it.
    for (const tap of taps) await app.top.getByText(tap, { exact: true }).first().click()
    await expect(app.top.getByRole('button', { name: save, exact: true })).toBeVisible()
  }
/**
 * fill replaces the whole text: '200' in a field with 180.00 leaves 200.
 */
const write = (name: string, text: string) => (app: App) => app.top.getByRole('textbox', { name }).fill(text)
const tap = (name: string) => (app: App) => app.tap(name)
/**
 * A click flips the switch whatever its state, so a second turn undoes the first. The entry on the
 * rules of counting uses it both for the mistake and for taking it back.
 */
const turn = (name: string) => (app: App) => app.top.getByRole('switch', { name, exact: true }).click()
const serviceAtTheDoor = '/order/content/config/basic/offline'
const atTheDoor = `${pages}/good/settings/offline/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&cId=3031`
/**
 * Builds a meanwhile step that changes just the given fields of the service GO2001 and sends its
 * other settings back as they are.
 */
const setUp =
  (changed: Partial<SavedBasicConfig>) =>
  async ({ get, post }: Colleague) => {
    // Read at the moment of the step, so the colleague starts from what is stored then. leaders is
    // split off because it is read as objects but saved as codes: [{ code: 'A' }] becomes ['A'].
    const { leaders, ...settings } = await get<ChannelBasicConfig>(`${serviceAtTheDoor}/get?goodsCode=GO2001`)
    // changed is spread last, so it wins over the settings just read.
    await post(`${serviceAtTheDoor}/set`, { ...settings, leaders: leaders.map(({ code }) => code), goodsCode: 'GO2001', ...changed })
  }
/**
 * setChecked leaves a box alone that is already in the wanted state, so unlike turn this names the
 * outcome. It submits the dialog as well, but not the page below it.
 */
const serve = (channel: string, isOn: boolean) => async (app: App) => {
  await app.tap('服务变更')
  await app.top.getByRole('dialog').getByRole('checkbox', { name: channel }).setChecked(isOn)
  await app.tap('提交')
}
const summary = '/eval/assign/data/gathercontent/update'
/**
 * Two entries spread this and add their own save and holds. In both the colleague's sentence has
 * to survive, whether the user types a text or lets the server write one.
 */
const summaryOfGardens = {
  address: `${pages}/eval/pat/gatherDetail?code=XC3001&assignDataCode=YL&title=园林绿化`,
  begins: through('保存'),
  meanwhile: ({ post }: Colleague) => post(summary, { assignCode: 'XC3001', assignDataCode: 'YL', content: '东门草坪已补种。' }),
  path: summary,
}
const candidateAudit = '/wj/candidate/sign/status/modify'
/**
 * The box is found through the question in its card, so the order of the questions doesn't matter.
 */
const caller = (app: App) => app.top.locator('.card').filter({ hasText: '怎么称呼您' }).getByRole('textbox')

sharedForms({
  'the remark on a candidate': {
    address: `${pages}/ywh/record?code=CP1001`,
    // The user's choice is made here already, so the colleague's decision falls between the choice
    // and its confirmation. The request then has the user's status 3 instead of the colleague's 2,
    // together with the colleague's remark.
    async begins(app) {
      await app.top.locator('.card').filter({ hasText: '欧阳文博' }).getByText('审核', { exact: true }).click()
      await app.top.getByRole('dialog').getByText('正式候选人').click()
    },
    meanwhile: ({ post }) => post(candidateAudit, { code: 'CP1001-1', status: 2, remark: '执业律师，证件已核实' }),
    save: tap('确认'),
    path: candidateAudit,
    holds: { status: 3, remark: '执业律师，证件已核实' },
  },
  'the hidden results of a meeting': {
    address: `${pages}/vote/setting/index?code=VS1108`,
    begins: through('保存设置', '项目安全'),
    // The colleague stores three codes. The user's switch takes 100020105 out of them, so two
    // remain, along with the colleague's unlockTime. A form that sent its own old list would lose
    // that change.
    meanwhile: ({ post }) =>
      post('/poll/subject/security/config/set', {
        subjectCode: 'VS1108',
        lockConfig: { open: true, lockAuthBusiCodes: ['100020117', '100020118', '100020105'], unlockTime: '2999-01-01 08:00:00' },
      }),
    save: saved('保存设置', turn('投票记录与表决票')),
    path: '/poll/subject/security/config/set',
    holds: { lockConfig: { open: true, lockAuthBusiCodes: ['100020117', '100020118'], unlockTime: '2999-01-01 08:00:00' } },
  },
  'the settings of online votes': {
    address: `${pages}/vote/setting/index?code=VS1001`,
    begins: through('保存设置'),
    // The settings are sent back whole with three changes. An empty list is a change too:
    // ownerModifyNotices must arrive as [], not as the list that the form had loaded. miniTheme is
    // set by neither person and must come through as well.
    async meanwhile({ get, post }) {
      const settings = await get<object>('/poll/manage/subject/config/get?subjectCode=VS1001&type=1')
      await post('/poll/manage/online/config/modify', {
        ...settings,
        subjectCode: 'VS1001',
        signSwitch: false,
        relateWjs: ['WQ2001'],
        ownerModifyNotices: [],
      })
    },
    save: saved('保存设置', turn('房屋展示已投')),
    path: '/poll/manage/online/config/modify',
    holds: { showVoteSwitch: true, signSwitch: false, relateWjs: ['WQ2001'], ownerModifyNotices: [], miniTheme: 'spring' },
  },
  'the schedule of a meeting': {
    address: `${pages}/vote/detail/modules/subjectSchedule?subjectCode=VS1001`,
    begins: through('保存'),
    // notice is spread on its own so that only its startDate changes; the user later edits place
    // in the same object, and both must be kept. site becomes null, and lacks checks that the
    // user's save doesn't bring it back.
    async meanwhile({ get, post }) {
      const { schedule } = await get<{ schedule: { notice: object } }>('/poll/manage/subject/total/detail?subjectCode=VS1001')
      await post('/poll/subject/schedule/modify', {
        ...schedule,
        subjectCode: 'VS1001',
        notice: { ...schedule.notice, startDate: '2000-01-01 08:00' },
        site: null,
      })
    },
    save: saved('保存', (app) => app.top.getByPlaceholder('请输入公告地点').fill('东门岗亭')),
    path: '/poll/subject/schedule/modify',
    holds: { notice: { startDate: '2000-01-01 08:00', place: '东门岗亭' } },
    lacks: 'site',
    takesBack: {
      // The new block goes to the end of the form, so last picks it here, and again when it is
      // deleted.
      async mistake(app) {
        await app.tap('添加其他内容')
        await app.top.getByPlaceholder('请输入标题').last().fill('误加的安排')
      },
      send: tap('保存'),
      back: (app) =>
        app.top
          .getByLabel(/^删除其他内容/)
          .last()
          .click(),
      holds: { notice: { startDate: '2000-01-01 08:00' } },
      lacks: '误加的安排',
    },
  },
  'the reminders of a survey': {
    address: `${pages}/survey/setting/index?surveyCode=WJ2001`,
    begins: through('保存设置', '活动设置'),
    // One request carries both kinds of reminder. The colleague sets the end notice and sends
    // false for new answers, while the user turns just those on, so the result takes one half from
    // each person.
    meanwhile: ({ post }) =>
      post('/wj/survey/notice/config/modify', {
        surveyCode: 'WJ2001',
        surveyEndNoticeConfigRequest: {
          endNoticeFlag: true,
          noticeDateList: ['2999-01-01 08:00'],
          noticeUserList: [{ code: 'C1', name: '顾明远', phone: '13800000005' }],
        },
        addNewAnswerNoticeRequest: { addNewAnswerNoticeFlag: false, addNewAnswerNoticeUserList: [] },
      }),
    save: saved('保存设置', async (app) => {
      // turn returns a function, hence the second pair of brackets. The page can have several
      // fields with 请选择, and the last one is used for this reminder.
      await turn('新增填写提醒')(app)
      await app.top.getByRole('button', { name: '请选择' }).last().click()
      await app.tap('欧阳静怡 13800000007')
      await app.tap('确定')
    }),
    path: '/wj/survey/notice/config/modify',
    holds: {
      surveyEndNoticeConfigRequest: { endNoticeFlag: true, noticeDateList: ['2999-01-01 08:00'], noticeUserList: [{ name: '顾明远' }] },
      addNewAnswerNoticeRequest: { addNewAnswerNoticeFlag: true },
    },
  },
  'an older questionnaire': {
    address: `${pages}/wj/detail/index?key=WQ2001`,
    begins: through('确定修改'),
    // The settings are read inside the call and sent back with a new desc. The user changes just
    // the title, so the saved request needs the name from one and the desc from the other.
    async meanwhile({ get, post }) {
      await post('/wj/project/setting/update', {
        ...(await get<object>('/wj/project/setting/get?key=WQ2001')),
        projectKey: 'WQ2001',
        desc: '<p>请在周五前填写</p>',
      })
    },
    save: saved('确定修改', (app) => app.top.getByLabel('标题').fill('物业服务调查')),
    path: '/wj/project/setting/update',
    holds: { name: '物业服务调查', desc: '<p>请在周五前填写</p>' },
  },
  'the answers of an older questionnaire': {
    address: `${pages}/wj/write/edit/index?key=WQ2001&id=80368`,
    begins: through('确定'),
    async meanwhile({ post }) {
      // The response is a list whose first element holds the answers, and the cast to a tuple lets
      // TypeScript accept taking it apart.
      const [{ formItemInfos }] = (await post('/wj/project/result/detail', { resultId: 80368 })) as [
        { formItemInfos: { formItemId: number }[] },
      ]
      // The whole list is sent, with one answer replaced: 512 gets the new text, 514 goes back as
      // it was read. The user then answers 514, so the two changes meet in one list and have to be
      // merged answer by answer.
      const originalData = formItemInfos.map((answer) => (answer.formItemId === 512 ? { ...answer, formItemValue: '电梯已修好' } : answer))
      await post('/wj/partaker/offline/result/add', { projectKey: 'WQ2001', resultId: 80368, originalData })
    },
    save: saved('确定', (app) => caller(app).fill('欧阳女士')),
    path: '/wj/partaker/offline/result/add',
    holds: {
      originalData: expect.arrayContaining([
        expect.objectContaining({ formItemId: 512, formItemValue: '电梯已修好' }),
        expect.objectContaining({ formItemId: 514, formItemValue: '欧阳女士' }),
      ]),
    },
    takesBack: {
      mistake: (app) => caller(app).fill('误填'),
      send: tap('确定'),
      // A new answer to 514 replaces the mistake, while 512 must still have the colleague's text.
      back: (app) => caller(app).fill('许先生'),
      holds: {
        originalData: expect.arrayContaining([
          expect.objectContaining({ formItemId: 512, formItemValue: '电梯已修好' }),
          expect.objectContaining({ formItemId: 514, formItemValue: '许先生' }),
        ]),
      },
    },
  },
  'the pay of a service': {
    address: atTheDoor,
    // Waits for the stored amount, since values that load later could overwrite what the user
    // types. An amount means something only together with its mode: the user's 200 goes with
    // settleMode 1, not with the 2 that the colleague stored with 20.
    begins: (app) => expect(app.top.getByLabel('结算金额')).toHaveValue('180.00'),
    meanwhile: setUp({ amount: '20', settleMode: 2 }),
    save: saved('保存', write('结算金额', '200')),
    path: `${serviceAtTheDoor}/set`,
    holds: { amount: '200', settleMode: 1 },
  },
  'the pay and requirements of a service': {
    address: atTheDoor,
    // Here the colleague changes another field, so both changes go into the request. For the way
    // back the user types 180.00, the value from the start, and the colleague's description must
    // still be there.
    begins: (app) => expect(app.top.getByLabel('结算金额')).toHaveValue('180.00'),
    meanwhile: setUp({ serviceDescription: '请穿工作服' }),
    save: saved('保存', write('结算金额', '200')),
    path: `${serviceAtTheDoor}/set`,
    holds: { amount: '200', serviceDescription: '请穿工作服' },
    takesBack: {
      mistake: write('结算金额', '1800'),
      send: tap('保存'),
      back: write('结算金额', '180.00'),
      holds: { amount: '180.00', serviceDescription: '请穿工作服' },
    },
  },
  'the written requirements of a service': {
    address: atTheDoor,
    // Both write into the same text, so neither may replace the other. The pattern accepts the two
    // lines in either order.
    begins: (app) => expect(app.top.getByLabel('结算金额')).toHaveValue('180.00'),
    meanwhile: setUp({ serviceDescription: '请穿工作服' }),
    save: saved('保存', write('服务要求', '佩戴工作证')),
    path: `${serviceAtTheDoor}/set`,
    holds: { serviceDescription: expect.stringMatching(/^(请穿工作服\n佩戴工作证|佩戴工作证\n请穿工作服)$/) },
  },
  'the schedule of a meeting, rewritten from its template': {
    address: `${pages}/vote/detail/modules/subjectSchedule?subjectCode=VS1105`,
    // The old text must be in the field before the template replaces it, as the test is about that
    // replacement.
    begins: (app) => expect(app.top.getByRole('textbox', { name: '活动安排' })).toHaveValue(/3#楼门厅/),
    async meanwhile({ get, post }) {
      const { schedule } = await get<{ schedule: { scheduleText: string } }>('/poll/manage/subject/total/detail?subjectCode=VS1105')
      // The colleague adds one line at the end: a text 'A' becomes 'A', a line break and 请带身份证.
      const scheduleText = `${schedule.scheduleText}\n请带身份证`
      await post('/poll/subject/schedule/modify', { ...schedule, subjectCode: 'VS1105', scheduleText })
    },
    save: saved('保存', async (app) => {
      // The template replaces the old text, but the colleague's line must outlive it. The pattern
      // rejects 3#楼门厅 anywhere and wants 请带身份证 after 电话投票; [^] also matches line breaks, which a
      // dot would not.
      await app.tap('将模板内容填入')
      await app.tap('确定')
    }),
    path: '/poll/subject/schedule/modify',
    holds: { scheduleText: expect.stringMatching(/^(?![^]*3#楼门厅)[^]*电话投票[^]*请带身份证/) },
  },
  'a payee account': {
    address: '/pages/order/account/create?code=AC10013',
    begins: (app) => expect(app.top.getByLabel('开户行')).toHaveValue('杭州湖墅支行'),
    // The colleague changes the bank, the number and the phone, the user just the number. A number
    // belongs to its bank, so 6222 must go with ICBC and the branch that the form showed, not with
    // ABC. The phone is independent of them and stays the colleague's.
    async meanwhile({ get, post }) {
      const card = await get<object>('/ams/account/card/detail?code=AC10013')
      const other = { bankCode: 'ABC', bankName: '中国农业银行', openBank: '武林支行', cardNum: '6228', contactPhone: '13900000001' }
      await post('/ams/account/card/update', { ...card, ...other })
    },
    colleague: '13800000001',
    save: saved('保存', write('收款账户', '6222')),
    path: '/ams/account/card/update',
    holds: { bankCode: 'ICBC', bankName: '中国工商银行', openBank: '杭州湖墅支行', cardNum: '6222', contactPhone: '13900000001' },
  },
  'the users of a role': {
    address: '/pages/user/permission/roleList',
    begins: (app) => app.card('报销专员').getByText('关联员工').click(),
    // The phones related so far are read first and sent again with one more: [A, B] becomes [A, B,
    // 13800009999]. The user's tap must add to that longer list. A second tap on the same name
    // takes it out again, so mistake and back are the same step.
    async meanwhile({ get, post }) {
      const users = '/sec/ma/role/custom/user'
      const before = await get<{ userPhone: string }[]>(`${users}/list?roleCode=CR1008`)
      await post(`${users}/relate`, { roleCode: 'CR1008', userPhones: [...before.map(({ userPhone }) => userPhone), '13800009999'] })
    },
    colleague: '13800000001',
    save: saved('确定', tap('林初 13800000004')),
    path: '/sec/ma/role/custom/user/relate',
    holds: ['13800009999', '13800000004'],
    takesBack: {
      mistake: tap('林初 13800000004'),
      send: tap('确定'),
      back: tap('林初 13800000004'),
      holds: ['13800009999'],
      lacks: '13800000004',
    },
  },
  'the assignments of a person': {
    address: '/pages/workspace/good/users/new/index?goodsCode=GO2001&type=1000',
    async begins(app) {
      await app.top.getByRole('searchbox').fill('陆承泽')
      await app.page.keyboard.press('Enter')
      // The search must have narrowed the list to one person before anything is changed, or
      // another person's channels could be edited.
      await expect(app.top.getByText(/^\s*共\s*1\s*人\s*$/)).toBeVisible()
    },
    meanwhile: ({ post }) => post('/order/service/order/allot', { goodsCode: 'GO2001', userCodes: ['OP5003'], serviceChannels: [5] }),
    // serve submits the dialog, and 确定 then sends the page. Channel 5, which the colleague has
    // allotted meanwhile, must be in the request beside 3 although the page was opened before.
    async save(app) {
      await serve('电话客服', false)(app)
      await app.tap('确定')
    },
    path: '/order/service/channel/change',
    holds: { serviceChannels: [3, 5] },
    takesBack: {
      mistake: serve('线下服务', true),
      send: tap('确定'),
      back: serve('线下服务', false),
      holds: { serviceChannels: [2, 3, 5] },
      only: 'online',
    },
  },
  'a lift': {
    address: '/pages/workspace/eval/pat/lift/liftListPage?code=XC3001&id=3001&pointCode=DY0301&title=3幢/1单元',
    // The form is ready once the name of the first lift is in its field; typing earlier could be
    // overwritten by the loaded data.
    async begins(app) {
      await app.top.getByRole('button', { name: '编辑' }).first().click()
      await expect(app.top.getByLabel('电梯名称')).toHaveValue('1号电梯')
    },
    async meanwhile({ post }) {
      const [lift] = (await post('/eval/app/unit/elevator/list', { pointCode: 'DY0301' })) as [EvalLiftPoint]
      // The list and the update use different names, so code becomes pointCode and pointName
      // becomes name. The update also takes one image of each kind where the list has several:
      // ['a', 'b'] is sent as 'a'.
      const { code: pointCode, pointName: name, deviceIdentificationCode, deviceImages, deviceInnerImages } = lift
      await post('/eval/point/elevator/update', {
        pointCode,
        parentPointCode: 'DY0301',
        name,
        deviceCode: '同事改的代码',
        deviceIdentificationCode,
        deviceImage: deviceImages![0],
        deviceInnerImage: deviceInnerImages![0],
      })
    },
    save: saved('提交', write('电梯名称', '东梯')),
    path: '/eval/point/elevator/update',
    holds: { name: '东梯', deviceCode: '同事改的代码' },
    takesBack: {
      mistake: write('电梯名称', '误改'),
      send: tap('提交'),
      back: write('电梯名称', '1号电梯'),
      holds: { name: '1号电梯', deviceCode: '同事改的代码' },
    },
  },
  'a summary of an inspection': {
    ...summaryOfGardens,
    save: saved('保存', write('汇总内容', '水景漏水。')),
    holds: { content: '东门草坪已补种。\n水景漏水。' },
    takesBack: {
      mistake: write('汇总内容', '误写。'),
      send: tap('保存'),
      back: write('汇总内容', '水景漏水。'),
      only: 'offline',
      holds: { content: '东门草坪已补种。\n水景漏水。' },
    },
  },
  'a summary that the server rewrites': {
    ...summaryOfGardens,
    save: saved('保存', async (app) => {
      // This text is typed to be thrown away: after the reset it must not turn up in the request.
      await write('汇总内容', '水景漏水。')(app)
      await app.tap('重置')
      await app.tap('确认')
      // Saving before the server's text has arrived would send the wrong one. The pattern below
      // reads the request as JSON, where a line break is written as \n: first the colleague's
      // sentence, then the server's numbered text.
      await expect(app.top.getByLabel('汇总内容')).toHaveValue(/支撑架松动/)
    }),
    holds: [/"东门草坪已补种。\\n1\. .*支撑架松动/],
  },
  'the rules of counting': {
    address: `${pages}/vote/detail/activity/index?code=VS1106`,
    begins: through('保存', '表决结果', '计票设置'),
    async meanwhile({ get, post }) {
      const { topicList } = await get<{ topicList: { code: string }[] }>('/poll/manage/subject/total/detail?subjectCode=VS1106')
      // The rules of the first topic stand for the whole meeting and are sent below for the codes
      // of all its topics.
      const rules = await get<{ abandonToAgree: boolean }>(`/poll/vote/exec/config/get?topicCode=${topicList[0].code}`)
      // The rule is flipped rather than set, so the colleague's request differs from what was
      // stored: false becomes true, which is what holds expects beside the user's own switch.
      await post('/poll/vote/exec/config/update', {
        ...rules,
        abandonToAgree: !rules.abandonToAgree,
        topicCodes: topicList.map(({ code }) => code),
      })
    },
    save: saved('保存', turn('从多全部选项')),
    path: '/poll/vote/exec/config/update',
    holds: { abandonToAgree: true, allChoiceItemFromMost: true },
    takesBack: {
      mistake: turn('从多全部选项'),
      send: tap('保存'),
      back: turn('从多全部选项'),
      holds: { abandonToAgree: true, allChoiceItemFromMost: false },
    },
  },
})

test("a lock that a colleague has removed meanwhile isn't reported as saved, and stays in the form for another attempt", async ({
  app,
}) => {
  const path = '/poll/subject/security/config/set'
  await app.login(undefined, `/#${pages}/vote/setting/index?code=VS1108`)
  await app.top.getByText('项目安全', { exact: true }).click()
  // The user's change is made before the colleague removes the lock, so it is still unsaved when
  // the two collide.
  await turn('选票影像')(app)
  const { post } = await colleagueOf(app)
  await post(path, { subjectCode: 'VS1108', lockConfig: { open: false, lockAuthBusiCodes: [], unlockTime: '2999-01-01 08:00:00' } })
  await app.tap('保存设置')
  await expect(app.page.getByText('数据锁已被关闭，请确认后再保存')).toBeVisible()
  // This single request is the colleague's; the user's attempt stopped at the message and sent
  // nothing.
  expect(await app.requests(path)).toHaveLength(1)
  // The form now shows the lock as off, so one turn switches it on again. The codes that the
  // colleague cleared stay away, and just the one from the user's own switch is sent.
  await turn('是否开启数据锁')(app)
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  expect((await app.requests(path)).pop()!.body).toMatchObject({
    lockConfig: { open: true, lockAuthBusiCodes: ['100020106'], unlockTime: '2999-01-01 08:00:00' },
  })
})

test('rules whose response got lost show their stored state once their sheet is opened again', async ({ app }) => {
  const rule = app.top.getByRole('switch', { name: '从多全部选项' })
  await app.login()
  await app.open(`${pages}/vote/detail/activity/index?code=VS1106`)
  await through('保存', '表决结果', '计票设置')(app)
  await rule.click()
  // Loading has to end first, so that the only response lost below is the one to the save.
  await app.allLoaded()
  await withoutAnswers(app, '/poll/vote/exec/config/update', () => app.tap('保存'))
  await app.tap('取消')
  // Cancelling has dropped the user's edit, so a checked switch in the new sheet can come only
  // from what the server stored.
  await app.top.getByText('计票设置', { exact: true }).first().click()
  await expect(rule).toBeChecked()
})

test("a questionnaire that a colleague has published isn't published again", async ({ app }) => {
  const path = '/wj/project/status/modify'
  await app.login(undefined, `/#${pages}/wj/index/index`)
  const card = app.card('老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）')
  await card.getByText('发布', { exact: true }).click()
  await expect(app.top.getByText('本次发布需要消耗8户数资源')).toBeVisible()
  // The question is already open when the colleague publishes, so the user confirms with an
  // outdated card on screen.
  await (await colleagueOf(app)).post(path, { projectKey: 'WQ2004', status: 2 })
  await app.tap('确认')
  await expect(card).toContainText('进行中')
  await expect(app.top.getByText('本次发布需要消耗8户数资源')).toBeHidden()
  // The one request is the colleague's. If the app had published again, there would be two.
  expect(await app.requests(path)).toHaveLength(1)
})

test("before a decision about a candidate the app shows a colleague's decision", async ({ app }) => {
  const path = candidateAudit
  await app.login(undefined, `/#${pages}/ywh/record?code=CP1001`)
  const card = app.top.locator('.card').filter({ hasText: '沈嘉宁' })
  const { post } = await colleagueOf(app)
  // The code that the colleague's request needs is looked up by name, and the nested pattern takes
  // it from the first row found.
  const {
    data: [{ code }],
  } = (await post('/wj/candidate/sign/page', { projectCode: 'CP1001', search: '沈嘉宁', pageNo: 1, pageSize: 20 })) as {
    data: [{ code: string }]
  }
  // Order matters: the user has chosen in the dialog before the colleague's decision is stored,
  // and confirms after it. Only then does the app have something to ask about.
  const decide = async (answer: string) => {
    await card.getByText('审核', { exact: true }).click()
    await app.top.getByRole('dialog').getByText('预备候选人').click()
    await post(path, { code, status: 4, remark: '材料不全' })
    await app.tap('确认')
    // Another dialog can still be open beneath, so the right one is picked by its question before
    // the answer is tapped.
    await app.top
      .getByRole('dialog')
      .filter({ hasText: '该报名记录已被审核为【未通过】，确定要修改吗？' })
      .getByRole('button', { name: answer })
      .click()
  }
  // After a refusal the card shows the colleague's remark, the form is closed, and the colleague's
  // request remains the only one.
  await decide('取消')
  await expect(card).toContainText('材料不全')
  expect(await app.requests(path)).toHaveLength(1)
  await expect(app.top.getByText('报名审核')).toBeHidden()
})

import { colleagueOf, sharedForms } from './colleague'
import { type App, expect, test } from './support'

const pages = '/pages/workspace'

const saved = (button: string, edit: (app: App) => Promise<unknown>) => async (app: App) => {
  await edit(app)
  await app.tap(button)
}
const through =
  (save: string, ...taps: string[]) =>
  async (app: App) => {
    for (const tap of taps) await app.top.getByText(tap, { exact: true }).first().click()
    await expect(app.top.getByRole('button', { name: save, exact: true })).toBeVisible()
  }
const turn = (name: string) => (app: App) => app.top.getByRole('switch', { name, exact: true }).click()

sharedForms({
  'what a meeting keeps from everybody': {
    address: `${pages}/vote/setting/index?code=VS1108`,
    begins: through('保存设置', '项目安全'),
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
    async meanwhile({ get, post }) {
      const { schedule } = await get<{ schedule: { notice: object } }>('/poll/manage/subject/total/detail?subjectCode=VS1001')
      await post('/poll/subject/schedule/modify', {
        ...schedule,
        subjectCode: 'VS1001',
        notice: { ...schedule.notice, startDate: '2999-01-01 08:00' },
        site: null,
      })
    },
    save: saved('保存', (app) => app.top.getByPlaceholder('请输入公告地点').fill('东门岗亭')),
    path: '/poll/subject/schedule/modify',
    holds: { notice: { startDate: '2999-01-01 08:00', place: '东门岗亭' } },
    lacks: 'site',
  },
  'the reminders of a survey': {
    address: `${pages}/survey/setting/index?surveyCode=WJ2001`,
    begins: through('保存设置', '活动设置'),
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
      const [{ formItemInfos }] = (await post('/wj/project/result/detail', { resultId: 80368 })) as [
        { formItemInfos: { formItemId: number }[] },
      ]
      const originalData = formItemInfos.map((answer) => (answer.formItemId === 512 ? { ...answer, formItemValue: '电梯已修好' } : answer))
      await post('/wj/partaker/offline/result/add', { projectKey: 'WQ2001', resultId: 80368, originalData })
    },
    save: saved('确定', (app) => app.top.locator('.card').filter({ hasText: '怎么称呼您' }).getByRole('textbox').fill('欧阳女士')),
    path: '/wj/partaker/offline/result/add',
    holds: {
      originalData: expect.arrayContaining([
        expect.objectContaining({ formItemId: 512, formItemValue: '电梯已修好' }),
        expect.objectContaining({ formItemId: 514, formItemValue: '欧阳女士' }),
      ]),
    },
  },
  'the rules of counting': {
    address: `${pages}/vote/detail/activity/index?code=VS1106`,
    begins: through('保存', '表决结果', '计票设置'),
    async meanwhile({ get, post }) {
      const { topicList } = await get<{ topicList: { code: string }[] }>('/poll/manage/subject/total/detail?subjectCode=VS1106')
      const rules = await get<{ abandonToAgree: boolean }>(`/poll/vote/exec/config/get?topicCode=${topicList[0]!.code}`)
      await post('/poll/vote/exec/config/update', {
        ...rules,
        abandonToAgree: !rules.abandonToAgree,
        topicCodes: topicList.map(({ code }) => code),
      })
    },
    save: saved('保存', turn('从多全部选项')),
    path: '/poll/vote/exec/config/update',
    holds: { abandonToAgree: true, allChoiceItemFromMost: true },
  },
})

test("what is locked while a colleague takes the lock away isn't called saved, and stays for another try", async ({ app }) => {
  const path = '/poll/subject/security/config/set'
  await app.login(undefined, `/#${pages}/vote/setting/index?code=VS1108`)
  await app.top.getByText('项目安全', { exact: true }).click()
  await turn('选票影像')(app)
  const { post } = await colleagueOf(app)
  await post(path, { subjectCode: 'VS1108', lockConfig: { open: false, lockAuthBusiCodes: [], unlockTime: '2999-01-01 08:00:00' } })
  await app.tap('保存设置')
  await expect(app.page.getByText('数据锁已被关闭，请确认后再保存')).toBeVisible()
  expect(await app.requests(path)).toHaveLength(1)
  await turn('是否开启数据锁')(app)
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  expect((await app.requests(path)).pop()!.body).toMatchObject({
    lockConfig: { open: true, lockAuthBusiCodes: ['100020106'], unlockTime: '2999-01-01 08:00:00' },
  })
})

test("a questionnaire that a colleague has published isn't published again", async ({ app }) => {
  const path = '/wj/project/status/modify'
  await app.login(undefined, `/#${pages}/wj/index/index`)
  const card = app.card('老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）')
  await card.getByText('发布', { exact: true }).click()
  await expect(app.top.getByText('本次发布需要消耗8户数资源')).toBeVisible()
  await (await colleagueOf(app)).post(path, { projectKey: 'WQ2004', status: 2 })
  await app.tap('确认')
  await expect(card).toContainText('进行中')
  await expect(app.top.getByText('本次发布需要消耗8户数资源')).toBeHidden()
  expect(await app.requests(path)).toHaveLength(1)
})

test('whoever decides about a candidate hears what a colleague has decided', async ({ app }) => {
  const path = '/wj/candidate/sign/status/modify'
  await app.login(undefined, `/#${pages}/ywh/record?code=CP1001`)
  const card = app.top.locator('.card').filter({ hasText: '沈嘉宁' })
  const { post } = await colleagueOf(app)
  const {
    data: [{ code }],
  } = (await post('/wj/candidate/sign/page', { projectCode: 'CP1001', search: '沈嘉宁', pageNo: 1, pageSize: 20 })) as {
    data: [{ code: string }]
  }
  const decide = async (answer: string) => {
    await card.getByText('审核', { exact: true }).click()
    await app.top.getByRole('dialog').getByText('预备候选人').click()
    await post(path, { code, status: 4, remark: '材料不全' })
    await app.tap('确认')
    await app.top
      .getByRole('dialog')
      .filter({ hasText: '该报名记录已被审核为【未通过】，确定要修改吗？' })
      .getByRole('button', { name: answer })
      .click()
  }
  await decide('取消')
  await expect(card).toContainText('材料不全')
  expect(await app.requests(path)).toHaveLength(1)
  await expect(app.top.getByText('报名审核')).toBeHidden()
})

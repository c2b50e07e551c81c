/*
 * Describes, for forms that two people may edit at once, how one user's save must keep what a
 * colleague has stored in the meantime. Each entry opens a form and waits until its old values
 * show, posts the colleague's change straight to the server, then edits and saves through the
 * page. The pieces under `holds` combine both changes and belong to the request sent to `path`.
 * The colleague and the user mostly touch different items, so a form that sent its old values back
 * would lose a piece.
 */
import type { ProjectCommonParams, ProjectStages } from '../src/common/api/processes'
import { sharedForms } from './colleague'
import { type App, expect, test } from './support'

const monitor = '/pages/workspace/monitor'
/**
 * One status applies to all the values of a call, so items with different statuses need separate
 * calls.
 */
const answers = (dimensionCode: string, values: Record<string, string>, status = 2) => ({
  dimensionCode,
  formItemDataList: Object.keys(values).map((formItemCode) => ({ formItemCode, fieldValue: values[formItemCode], status })),
})
const field = (app: App, name: string) => app.top.getByLabel(name, { exact: true })

/** Stores the projects, as the start of their services would: the tests open the pages by their addresses. */
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    // The script runs before the page's own scripts at each navigation, so the projects are there
    // when the page first reads them. The two services use separate keys and projects.
    localStorage.setItem('corvane:workspaceSupervisionProjectInfo', '{"assignCode":"JL3001"}')
    localStorage.setItem('corvane:workspacePropertySupervisionProjectInfo', '{"assignCode":"JL3002"}')
  }),
)

sharedForms({
  'a point': {
    address: `${monitor}/property-supervision/task/index?itemCode=WY01&projectCode=JL3002&formCode=WYB01&cycleCode=JH3001`,
    // The old value must be on the page before the colleague writes. A form that loaded later
    // would simply show the new values and prove nothing.
    begins: (app) => expect(field(app, '巡更次数')).toHaveValue('6'),
    // Two dimensions change, one with status 3. The user edits a third item, so the 9, the "dusty"
    // and its status must all survive the save.
    meanwhile: ({ post }) =>
      post('/eval/supervision/item/form/submit', {
        itemCode: 'WY01',
        dimensionFormDataList: [answers('ZX-WY01', { ZX01: '1', ZX03: '9' }), answers('HJ-WY01', { HJ01: 'dusty' }, 3)],
      }),
    async save(app) {
      await field(app, '其他说明').fill('门岗已到位')
      await app.tap('提交')
    },
    path: '/eval/supervision/item/form/submit',
    holds: ['{"formItemCode":"ZX03","fieldValue":"9","status":2}', '{"formItemCode":"HJ01","fieldValue":"dusty","status":3}', '门岗已到位'],
  },
  'an asset under supervision': {
    address: `${monitor}/supervision/task/index?itemCode=WLM03&projectCode=JL3001&formCode=JLB01&dimensionCode=MC-WLM03`,
    begins: (app) => expect(field(app, '裂缝长度')).toHaveValue('2.5'),
    // This endpoint takes a single dimension, so its fields are spread into the body instead of
    // standing in a list.
    meanwhile: ({ post }) =>
      post('/eval/supervision/form/submit', { itemCode: 'WLM03', ...answers('MC-WLM03', { MC01: 'crack', MC02: '7.5' }) }),
    async save(app) {
      await field(app, '现场情况').fill('雨后复看')
      await app.tap('下一条')
    },
    path: '/eval/supervision/form/submit',
    holds: ['"fieldValue":"7.5"', '雨后复看'],
  },
  'the description of an asset': {
    address: `${monitor}/supervision/add-point/index?mode=edit&itemCode=WLM&assetCode=WLM01`,
    begins: (app) => expect(app.top.getByRole('button', { name: '监理信息表单' })).toContainText('外墙与屋面监理表'),
    // The colleague switches the form and adds ZC02 while the user renames the asset. The request
    // must hold the new form, the added value and the user's name.
    meanwhile: ({ post }) =>
      post('/eval/supervision/item/form/submit', {
        itemCode: 'WLM01',
        supervisionFormCode: 'JLB02',
        dimensionFormDataList: [answers('ZC', { ZC01: '3幢南立面外墙', ZC02: '东侧' })],
      }),
    async save(app) {
      await field(app, '资产名称').fill('3幢南立面')
      await app.tap('保存')
    },
    path: '/eval/supervision/item/form/submit',
    holds: ['"supervisionFormCode":"JLB02"', '"fieldValue":"东侧"', '"fieldValue":"3幢南立面"'],
  },
  'a report': {
    address: `${monitor}/supervision/report/edit?reportCode=HB1001`,
    begins: (app) => expect(field(app, '天气')).toHaveValue(/多云/),
    // RB05 is a table, stored as JSON inside a string. Its quotes are therefore escaped once more
    // in the request, as the pattern under `holds` expects.
    meanwhile: ({ post }) =>
      post('/eval/supervision/report/edit', {
        reportCode: 'HB1001',
        dimensionResultList: [
          answers('RBGK', { RB01: '2026-03-05', RB02: '大雨', RB03: '8' }),
          answers('RBGZ', { RB04: '巡查', RB05: '[[{"formItemCode":"RB51","fieldValue":"屋面"}]]' }),
        ],
      }),
    async save(app) {
      await field(app, '工作内容').fill('巡查屋面与天沟')
      await app.tap('新增明细')
      // The new row comes last, after those already shown. The pattern wants the colleague's row
      // "屋面" before "地下室", so the rows of both have to be merged and not replaced.
      await field(app, '部位').last().fill('地下室')
      await app.tap('提交')
      await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    },
    path: '/eval/supervision/report/edit',
    holds: ['"fieldValue":"大雨"', '巡查屋面与天沟', /\\"屋面\\".*地下室/],
  },
  'a plan': {
    address: `${monitor}/property-supervision/check-list/index`,
    // The address leads to the list of plans, so the form has to be opened from its card first.
    async begins(app) {
      await app.card('消防通道与地下车库专项监理').getByRole('button', { name: '编辑' }).click()
      await expect(field(app, '标题')).toHaveValue(/消防通道/)
    },
    // Both change the title here. The user's title wins, while the times come from the colleague.
    meanwhile: ({ post }) =>
      post('/eval/supervision/time/cycle/edit', {
        code: 'JH3002',
        title: '消防监理',
        startTime: '2026-01-01 08:00',
        endTime: '2999-01-01 18:00',
      }),
    async save(app) {
      await field(app, '标题').fill('消防通道监理')
      await app.tap('保存')
    },
    path: '/eval/supervision/time/cycle/edit',
    holds: ['"title":"消防通道监理"', '"startTime":"2026-01-01 08:00","endTime":"2999-01-01 18:00"'],
  },
  'a node of a process': {
    address: '/pages/workspace/process/process?code=LC1001',
    begins: (app) => app.tap('开启编辑'),
    async meanwhile({ get, post }) {
      const tree = await get<ProjectStages>('/teamwork/project/stages/detail?projectCode=LC1001')
      // The stage is the first leaf three levels down, read from the tree so that the test needs
      // no fixed code.
      const { code: stageCode } = tree.childNodes![0].childNodes![0].childNodes![0]
      // The colleague leaves the description empty and the user writes only that, so one body must
      // hold the new status, start and remark beside the user's text.
      await post('/teamwork/project/stages/change', {
        projectCode: 'LC1001',
        stageCode,
        status: 1,
        startTime: '2026-01-01 00:00:00',
        endTime: '',
        remark: '街道已催办',
        describe: '',
      })
    },
    async save(app) {
      await app.top.getByLabel('修改节点记录').first().click()
      await app.top.getByRole('dialog').getByRole('textbox').fill('已推荐 7 人')
      await app.top.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    },
    path: '/teamwork/project/stages/change',
    holds: ['"status":1,"startTime":"2026-01-01 00:00:00","endTime":"","remark":"街道已催办","describe":"已推荐 7 人"'],
  },
  'the information about a project': {
    address: '/pages/workspace/process/infoSetting?code=LC1001&communityId=3001',
    begins: (app) => app.tap('开启修改'),
    // The endpoint receives whole objects, so the current ones are read first and extended. The
    // added file would otherwise replace the existing rules.
    async meanwhile({ get, post }) {
      const { abstractInfo, villageInfo } = await get<ProjectCommonParams>('/teamwork/template/common/params?projectCode=LC1001&type=0')
      await post('/teamwork/template/common/params/modify', {
        projectCode: 'LC1001',
        abstractInfo: {
          ...abstractInfo,
          communityRules: [...abstractInfo!.communityRules!, { name: '附则.pdf', url: 'https://files/1.pdf' }],
        },
        villageInfo: { ...villageInfo, gateNum: 9 },
      })
    },
    async save(app) {
      // The user removes the first rule while the colleague has appended one. The sent list must
      // begin with the former second rule and end with the colleague's file.
      await app.top.getByLabel('删除议事规则1').click()
      await app.top.getByRole('tab', { name: '小区信息' }).click()
      // The typed text becomes a number: the body holds 320 without quotes.
      await field(app, '规划总户数').fill('320')
      await app.tap('保存')
    },
    path: '/teamwork/template/common/params/modify',
    holds: [
      '"communityRules":[{"name":"议事规则修订说明',
      '{"name":"附则.pdf","url":"https://files/1.pdf"}]',
      '"gateNum":9',
      '"totalHouse":320',
    ],
  },
})

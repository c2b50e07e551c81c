/*
 * Opens seven pages one after another in a single session and gives each an answer with a gap in
 * it: a missing name or title, `null`, or an empty object. A row of the table holds the path of
 * the request, the data to answer with, the page to open and a text that must still show there.
 */
import { expect, test } from './support'

test("a record without a name doesn't hide the remaining records", async ({ app }) => {
  await app.login()
  const apps = [
    { code: 'vote', name: '业主大会', auth: true },
    { code: 'wj', auth: true },
  ]
  for (const [path, data, address, shown] of [
    [
      '/res/manage/contact/list',
      [
        { code: '1', phone: '13900000001' },
        { code: '2', name: '陈慕华', phone: null },
      ],
      'workspace/vote/setting/modules/selectContactPersonPage',
      '陈慕华',
    ],
    [
      '/res/community/agent/relate',
      [{ orgId: 1 }, { orgId: 2, orgName: '锦绣物业' }],
      'workspace/manage/community/shareCommunityPage?cId=3001',
      '锦绣物业',
    ],
    [
      '/teamwork/tk/content/get',
      { content: { fileList: [{ url: '/a.pdf' }, { url: '/b.pdf', name: '公告.pdf' }] } },
      'workspace/teamwork/items/process/detail?contentCode=1',
      '已上传2个文件',
    ],
    [
      '/poll/manage/community/subject/list',
      [{ code: '1' }, { code: '2', title: '议事规则' }],
      'workspace/teamwork/items/process/relatePoll?nodeCode=XM2001-3-4&communityId=3001',
      '议事规则',
    ],
    ['/eval/app/point/finish/count', null, 'workspace/eval/pat/lift/addrSelectPage?code=XC3001&id=3001', '0 / 0'],
    ['/eval/supervision/category/tree', {}, 'workspace/monitor/supervision/check-list/index?code=JL3001', '外立面'],
    ['/sec/ma/user/apps/list', { defaultApps: apps, groups: [{ name: '业主', apps }] }, 'main/tabbar/index/applications/index', '业主大会'],
  ] as const) {
    // The answer has to be set before the page opens, as the page requests its data while it
    // loads.
    await app.next({ path, code: '0000', body: data })
    await app.open(`/pages/${address}`)
    // The address serves as the message of the assertion, so a failure tells which row it belongs
    // to.
    await expect(app.top.getByText(shown), address).toBeVisible()
  }
})

// @vitest-environment jsdom
import sqlite3InitModule, { type Database } from '@sqlite.org/sqlite-wasm'
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import type { EvalFinding, EvalLayerResult } from '@/common/api/evalResults'
import { assertImagesUploaded } from '@/common/utils/imageTools'
import { execute, query } from '@/device/browser/sqlStatements'
import type { SqlStatement } from '@/device/contract'
import type { LiftCopyItem } from './localTables'
import { seenOf } from './resultRules'

// Tests saves and uploads whose app is killed, whose responses get lost, or whose records colleagues change meanwhile.

/** State that outlives the app: database, files and server. */
const world = vi.hoisted(() => ({
  database: undefined as unknown as Database,
  files: new Set<string>(),
  results: [] as (EvalLayerResult & { code: string; doneTime: string; doneUserName: string })[],
  findings: [] as (EvalFinding & { code: string; createTime: string })[],
  lastCode: 0,
  /** The present user of the phone, and the users under whose names something was sent. */
  user: '',
  senders: new Set<string>(),
  /** Number of steps until the app is killed. From then on the app gets no responses. */
  stepsLeft: Infinity,
  // The kill loop below replaces this with a function that ends its race. Until then a kill just
  // leaves the app waiting for good.
  kill: () => {},
  /** Resolves when the files of the database have loaded. */
  opening: undefined as Promise<void> | undefined,
  /** Number of responses that get lost while the app goes on. */
  lostAnswers: 0,
  /** Number of records that never reach the server. */
  unreached: 0,
  isOffline: false,
  /** The server's reply to requests for stored records. */
  looks: 'told' as 'told' | 'refused' | 'empty' | 'without a body',
  /** The user's answer to the question whether to send a record again that may have arrived. */
  says: 'confirm' as 'confirm' | 'cancel',
  questions: 0,
  /** Texts that the app has read from the database. */
  textsRead: [] as unknown[],
  /** The page that the user sees. */
  page: '',
  /** Work that runs once: during the response to a save, after a photo has arrived, or before a look is answered. */
  meanwhile: undefined as (() => Promise<unknown>) | undefined,
  whilePhoto: undefined as (() => Promise<unknown>) | undefined,
  whileLook: undefined as (() => Promise<unknown>) | undefined,
}))

/** Runs a step with a lasting effect. The app may be killed before the step, or between the step and the response. */
async function lasting<Result>(work: () => Result): Promise<Result> {
  // The count drops at each check, and the check that finds it used up returns a promise that
  // doesn't settle, so the code after it doesn't run. With 0 left, the work isn't done at all.
  // With 1 left, the work is done but its caller hears nothing. A killed app leaves the count
  // below zero, which the kill loop uses as its sign, while Infinity stays Infinity.
  const live = () => (world.stepsLeft-- > 0 ? undefined : (world.kill(), new Promise(() => {})))
  await live()
  // The work is synchronous, so it happens completely or not at all. If it throws, the error goes
  // straight to the caller, without the second check.
  const result = work()
  await live()
  return result
}

/**
 * The hook is cleared before it runs, not afterwards. So a request made by the hook doesn't start
 * it again, and the hook may put a successor in its own place.
 */
async function once(what: 'meanwhile' | 'whilePhoto' | 'whileLook') {
  const work = world[what]
  world[what] = undefined
  await work?.()
}

/**
 * Plays one request to the server. A request that fails before the work leaves no trace on the
 * server, and one that fails after it has left its effect. The app gets the same network error in
 * both cases, so it can't tell them apart by the error.
 */
async function answer<Data>(work: () => Data, isSave = false): Promise<{ data: Data }> {
  if (world.isOffline) throw { __isNetworkError: true }
  // Only saves use up this count. A look that comes before the save leaves it untouched.
  if (isSave && world.unreached-- > 0) throw { __isNetworkError: true }
  const data = await lasting(work)
  if (isSave) {
    world.senders.add(world.user)
    // The record is stored and its sender noted by now, but the app doesn't know yet. A hook that
    // sets lostAnswers here loses the response to this very save, because the check for lost
    // responses follows.
    await once('meanwhile')
  }
  // Looks and deletions use up lost responses too, not just saves. With a count of 2, a save and
  // the look after it both go unanswered.
  if (world.lostAnswers-- > 0) throw { __isNetworkError: true }
  return { data }
}

/**
 * Plays a request for stored records. A refusal and a reply without a body end here: they take no
 * step of the kill count and use up no lost response. The reply "empty" does pass through answer,
 * so it can also get lost.
 */
async function look<Data>(work: () => Data[]): Promise<{ code?: string; data: Data[] }> {
  await once('whileLook')
  if (world.looks === 'refused') throw { code: '1001', msg: '无权限' }
  if (world.looks === 'without a body') return { code: '', data: [] }
  return answer(world.looks === 'empty' ? () => [] : work)
}

/** Returns the time of the server's clock, which is an hour behind the phone's clock. */
const time = () => new Date(Date.now() - new Date().getTimezoneOffset() * 60_000 - 3_600_000).toISOString().slice(0, 19).replace('T', ' ')
/**
 * The server takes photos and issues under other names than those it lists them by. The app has to
 * translate between the two when it compares a sent record with a listed one.
 */
const listed = ({ images, issueLst, ...result }: (typeof world.results)[number]) => ({
  ...result,
  imageLst: images,
  selectedIssueIds: issueLst,
})
/**
 * Builds the server's tree with a single item, I1, filled from the first stored result. Without a
 * result, the item is unchecked and has an empty handleCode and no button.
 */
function liftTree() {
  const [result] = world.results.map(listed)
  const button = result && ({ value: result.buttonValue } as LiftCopyItem['button'])
  const item = { ...result, button, code: 'I1', name: '控制柜', check: Boolean(result), handleCode: result?.code ?? '' } as LiftCopyItem
  return [{ assignDataCode: 'G1', assignDataName: '机房', finish: 0, total: 1, subList: [item] }]
}

vi.mock('@/common/api/evalResults', () => ({
  saveEvalPatResult: (body: EvalLayerResult) =>
    answer(() => {
      // Runs inside the work, so a body that it rejects is turned down before anything is stored.
      assertImagesUploaded(body)
      // An empty handleCode matches nothing, since stored codes begin with R, and so it leads to a
      // new result. A code that isn't stored is refused, as happens when a colleague has deleted
      // the result.
      const known = world.results.find(({ code }) => code === body.handleCode)
      if (body.handleCode && !known) throw { code: '9999' }
      const result = { ...body, code: known?.code ?? `R${++world.lastCode}`, doneTime: time(), doneUserName: world.user }
      // A changed result keeps its code but moves to the end of the list. For a new result, known
      // is undefined and the filter drops nothing.
      world.results = [...world.results.filter((other) => other !== known), result]
      return result.code
    }, true),
  deleteEvalResult: ({ code }: { code: string }) =>
    answer(() => {
      // Deleting a missing result is refused, so a deletion that is repeated after a lost response
      // gets an error although its aim is reached.
      if (!world.results.some((result) => result.code === code)) throw { code: '9999' }
      world.results = world.results.filter((result) => result.code !== code)
    }),
  saveWaitHandleRecord: (body: EvalFinding) =>
    answer(() => {
      // Every save adds a finding. The server doesn't notice repeats, so a finding that is sent
      // twice is stored twice, and avoiding that is up to the app.
      const code = `F${++world.lastCode}`
      world.findings.push({ ...body, code, createTime: time() })
      return code
    }, true),
  // Codes that aren't stored are passed over without an error, unlike in the deletion of a result.
  deleteWaitHandleRecords: (codes: string[]) =>
    answer(() => void (world.findings = world.findings.filter(({ code }) => !codes.includes(code)))),
  getPointItemTree: () => look(liftTree),
  async listPointItemResults({ pointCode = '' }: { pointCode?: string }) {
    // Without a pointCode, the results of all places are listed.
    const { data, ...reply } = await look(() => world.results.filter((result) => !pointCode || result.pointCode === pointCode))
    return { ...reply, data: { data: data.map(listed).reverse(), totalPage: 1 } }
  },
  // Findings appear only in the list for waitHandle false. The code of the check item comes back
  // as a number if it looks like one: "12" is listed as 12, while "GQ" gives NaN and falls back to
  // "GQ". The app must treat 12 and "12" as the same item.
  listWaitHandleRecords: ({ waitHandle }: { waitHandle: boolean }) =>
    look(() => [
      {
        assignDataCode: Number(world.findings[0]?.assignDataCode) || 'GQ',
        dataLst: waitHandle ? [] : world.findings.map(({ images, ...finding }) => ({ ...finding, imageLst: images })).reverse(),
      },
    ]),
}))
vi.mock('@/common/upload/oss/oss', () => ({
  monthFolder: () => '',
  async uploadToOss({ url }: { url: string }) {
    const stored = await lasting(() => {
      // Makes the upload fail if the app has removed a photo before the photo was stored on the
      // server.
      if (!world.files.has(url)) throw new Error(`${url} is missing`)
      // The counter gives each upload a new address, even for the same file. An address therefore
      // belongs to one upload, and a record can be recognised by it. The slice cuts off the prefix
      // "kept:".
      return { url: `https://oss/${++world.lastCode}-${url.slice(5)}`, size: 1 }
    })
    // The sender is noted before the hook runs. If the hook hands the phone over, this photo still
    // counts as sent by the earlier user.
    world.senders.add(world.user)
    await once('whilePhoto')
    return stored
  },
}))
vi.mock('@/device/keptFiles', async (original) => ({
  ...(await original<object>()),
  filesOfEarlierRuns: async () => [...world.files],
  // However many files are removed, this is one step: a kill comes before or after the removal of
  // the whole list.
  removeKeptFiles: (files: string[]) => lasting(() => files.forEach((file) => world.files.delete(file))),
}))
vi.mock('@/device/browser/sqlite', () => ({
  async openBrowserDatabase() {
    await world.opening
    return {
      async query(statement: SqlStatement) {
        // Reading leaves nothing behind, so it takes no step of the kill count.
        const rows = query(world.database, statement)
        world.textsRead.push(...rows.flatMap(Object.values))
        return rows
      },
      // The whole list of statements is one step, so the tests don't kill the app between two
      // statements of one call. Changes that belong together have to be passed in one call to be
      // covered.
      execute: (statements: SqlStatement[]) => lasting(() => execute(world.database, statements)),
    }
  },
}))
vi.mock('@/runtime', async (original) => ({
  ...(await original<object>()),
  pageStack: () => [{ fullPath: world.page }],
  async ask() {
    world.questions++
    return world.says
  },
}))
// The name is looked up at each call, so a change of user shows in the running app without a
// restart.
vi.mock('@/common/utils/auth', () => ({ getUserInfo: () => ({ name: world.user }) }))

const assignCode = 'P1'
const communityId = '3001'
const lift = { assignCode, pointCode: 'L1' }
/**
 * The code of the item is made of digits so that it can be compared with a tree that holds the
 * same code as a number.
 */
const house = { assignCode, unitCode: 'U1', topAssignDataCode: 'FW', pointCode: 'H1', assignDataCode: '12' }

/** Starts the app anew: only lasting data is left. */
async function startApp() {
  // Drops the loaded modules, so the imports below run them again with fresh variables, as after a
  // real start. The world object isn't part of these modules and keeps its content.
  vi.resetModules()
  // A killed app has left the count below zero, and the new one would stop at its first step. This
  // also means that leftover work of the old app must have come to its end before a new start.
  world.stepsLeft = Infinity
  return {
    ...(await import('./liftRecords')),
    ...(await import('./liftUploads')),
    ...(await import('./houseRecords')),
    ...(await import('./houseUploads')),
    ...(await import('./findingRecords')),
    ...(await import('./findingUploads')),
    ...(await import('./findingSaver')),
    ...(await import('./liftCopy')),
    ...(await import('./liftSaver')),
    ...(await import('./flowKeys')),
    ...(await import('@/common/utils/session')),
  }
}
type RunningApp = Awaited<ReturnType<typeof startApp>>

let lastPhoto = 0
/**
 * Creates photos together with their files on the phone. The number goes on through all tests, so
 * no two photos share a name. A count of 0 gives an empty list and no files.
 */
function photos(count: number) {
  const urls = Array.from({ length: count }, () => `kept:${String(++lastPhoto).padStart(32, '0')}.jpg`)
  urls.forEach((url) => world.files.add(url))
  return urls.map((url) => ({ url, duration: 0, size: 1, isPlay: false, progress: 0, isPause: false, type: 0 }))
}

/**
 * The verdict here is button 1, while layerResult has button 2. A result made with one therefore
 * differs in its verdict from a result made with the other, unless a test sets the button itself.
 */
const entered = (content: string) => ({
  content,
  buttonValue: 1,
  scoreValue: 0,
  suffix: '',
  latitude: '',
  longitude: '',
  issues: [],
  selectedIssueIds: [],
  degreeCode: '',
  degreeLabel: '',
  degreeUnit: '',
  degreeCount: '' as const,
})

const layerResult = (content: string): EvalLayerResult => ({
  checkLocation: false,
  videos: [],
  voices: [],
  content,
  assignCode,
  pointCode: '',
  assignDataCode: 'GQ01',
  scoreValue: 0,
  latitude: '',
  longitude: '',
  images: [],
  buttonValue: 2,
  issueLst: [],
  suffix: '',
  handleCode: '',
})

/**
 * Gives the three sorts of records the same three functions, so one test can run for all of them:
 * save on the phone, list what waits, and upload all that waits.
 */
const kinds = {
  lift: {
    async save(app: RunningApp, content: string, count: number) {
      // Each save first takes over the server's present tree, as if the user had just opened the
      // lift with a network. Tests in which the phone mustn't know the server's state call
      // saveLiftResult directly.
      await app.keepLiftTree(lift, 'DT', liftTree())
      await app.saveLiftResult(lift, 'I1', { ...entered(content), imageLst: photos(count) }, false)
    },
    waiting: async (app: RunningApp) => app.waitingItems((await app.readLiftTrees(lift, 'DT')).offline ?? []),
    upload: async (app: RunningApp) =>
      app.uploadLiftChanges(
        lift,
        (await kinds.lift.waiting(app)).map(({ code }) => code),
      ),
  },
  house: {
    // No uid is passed, so each call adds a record, also if its content equals that of an earlier
    // one. An edit passes the waiting record with its uid instead.
    save: (app: RunningApp, content: string, count: number) =>
      app.saveHouseResult(house, {
        checkLocation: false,
        videos: [],
        voices: [],
        issueLst: [],
        handleCode: '',
        isMultiData: true,
        pointFullName: '',
        doneTime: '',
        doneUserName: '',
        ...entered(content),
        assignCode,
        pointCode: 'H1',
        assignDataCode: '12',
        images: photos(count),
      }),
    waiting: async (app: RunningApp) => (await app.listHouseResults({ assignCode })).flatMap(({ data }) => data),
    upload: async (app: RunningApp) =>
      app.uploadHouseResults(
        (await kinds.house.waiting(app)).map(({ uid }) => ({ ...house, uid })),
        communityId,
      ),
  },
  finding: {
    save: (app: RunningApp, content: string, count: number) =>
      app.saveFinding({
        ...entered(content),
        assignCode,
        communityId,
        assignDataCode: 'GQ',
        images: photos(count),
        voices: [],
        videos: [],
        buttonValue: 0,
        scoreLimit: 5,
        scoreValue: 5,
        status: false,
        createTime: time(),
      }),
    waiting: async (app: RunningApp) => (await app.listFindings({ assignCode, communityId })).flatMap(({ dataLst }) => dataLst),
    upload: async (app: RunningApp) => app.uploadFindings(await kinds.finding.waiting(app)),
  },
}

/**
 * Sums up what the server holds as text and number of photos, such as "漏水 1". The list is sorted
 * because the order of arrival doesn't matter. A record that is there twice shows twice.
 */
const arrived = () => [...world.results, ...world.findings].map(({ content, images = [] }) => `${content} ${images.length}`).sort()

beforeAll(async () => {
  const sqlite = await sqlite3InitModule()
  // One database in memory serves all tests and all starts of the app, so what an app has written
  // is there for the next one.
  world.database = new sqlite.oo1.DB(':memory:')
})

beforeEach(() => {
  // Dropping the tables instead of emptying them lets each test begin like a new installation.
  for (const { name } of query(world.database, { sql: "SELECT name FROM sqlite_master WHERE type = 'table'" }))
    query(world.database, { sql: `DROP TABLE ${name}` })
  // The counter lastCode isn't set back, so codes and addresses of an earlier test don't come up
  // again.
  Object.assign(world, {
    files: new Set(),
    results: [],
    findings: [],
    lostAnswers: 0,
    unreached: 0,
    isOffline: false,
    looks: 'told',
    says: 'confirm',
    questions: 0,
    page: 'waiting',
    user: '沈嘉宁',
    senders: new Set(),
  })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

describe.each(['lift', 'house', 'finding'] as const)('a %s', (name) => {
  const kind = kinds[name]
  it.each([2, 0])('with %i photos arrives once, at whatever step the app is killed', async (count) => {
    // Records without photos may be alike, so two such records are sent. A lift has only one result of an item.
    const texts = name === 'lift' || count ? ['漏油'] : ['漏油', '合格', '合格']
    // Repeats the test with a kill at step 0, 1, 2 and so on, until an upload gets through. If an
    // upload passes n checks, it is killed in the rounds 0 to n - 1 and completes in round n,
    // which leaves steps at n + 1.
    let steps = 0
    for (let wasKilled = true; wasKilled; steps++) {
      // The server and the files start empty in each round, but the database stays. That works
      // because the round before has proved that no record is left waiting.
      Object.assign(world, { results: [], findings: [], files: new Set(), user: '沈嘉宁' })
      const app = await startApp()
      for (const text of texts) await kind.save(app, text, count)
      // Set after the saves, so the count covers the upload alone.
      world.stepsLeft = steps
      // The upload may finish while work that it has started still runs. The timeout gives that
      // work a turn, and a kill during it still counts as a kill. If the app hangs in the upload
      // itself, the second promise ends the race.
      wasKilled = await Promise.race([
        kind.upload(app).then(() => new Promise<boolean>((resolve) => setTimeout(() => resolve(world.stepsLeft < 0)))),
        new Promise<boolean>((resolve) => (world.kill = () => resolve(true))),
      ])
      // All that the killed app was still doing reaches its next step, and ends there, before the app starts anew.
      await new Promise((resolve) => setTimeout(resolve, 20))
      // Waiting records belong to the team: a colleague takes over the phone.
      world.user = '周启航'
      // The new app knows the fate of the sent records only from the database and from looks at
      // the server.
      const next = await startApp()
      await kind.upload(next)
      // The step is part of the comparison just so that a failure shows at which step the app was
      // killed.
      expect([steps, arrived()]).toEqual([steps, texts.map((text) => `${text} ${count}`).sort()])
      expect([steps, await kind.waiting(next)]).toEqual([steps, []])
      // A kill between the upload and the removal of the photos leaves files behind. One more
      // start has to clear them away, and it does so in the background, hence the waiting below.
      await kind.waiting(await startApp())
      await vi.waitFor(() => expect([steps, world.files.size]).toEqual([steps, 0]))
    }
    // Guards the loop itself: if the steps weren't counted, the first round would complete and the
    // test would prove nothing.
    expect(steps).toBeGreaterThan(5)
  })
})

const { house: houses, lift: lifts, finding: findings } = kinds
/**
 * Returns the handover as a function, so that it can serve as a hook. The app is told of the
 * switch first, while the name is still that of the earlier user.
 */
const handOver = (app: RunningApp) => async () => {
  app.notePersonSwitch()
  world.user = '周启航'
}
/**
 * Changes the first waiting record. It keeps its uid, so the edit replaces the record instead of
 * adding one.
 */
const edit = async (app: RunningApp, content: string) => app.saveHouseResult(house, { ...(await houses.waiting(app))[0], content })

it.each([
  ['edited before the next upload', async () => {}, (app: RunningApp) => edit(app, '已修')],
  ['edited during the upload', (app: RunningApp) => (world.meanwhile = () => edit(app, '已修')), async () => {}],
])('a result whose response got lost, and which is %s, is stored once, with the edit', async (_when, before, after) => {
  const app = await startApp()
  await houses.save(app, '漏水', 1)
  await before(app)
  // The result reaches the server, but the app counts it as failed. If the next upload sent it as
  // new, the server would hold both texts.
  world.lostAnswers = 1
  expect(await houses.upload(app)).toEqual({ succeeded: 0, failed: 1 })
  await after(app)
  expect(await houses.upload(app)).toEqual({ succeeded: 1, failed: 0 })
  expect([arrived(), await houses.waiting(app)]).toEqual([['已修 1'], []])
})

it('an edit during the upload goes on waiting, as a change of the stored result', async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.meanwhile = () => edit(app, '已修')
  await houses.upload(app)
  // The edit must carry the code that the server gave to the first version. Without it, the second
  // upload would add a result.
  expect((await houses.waiting(app)).map(({ content, handleCode }) => [content, handleCode])).toEqual([['已修', world.results[0].code]])
  await houses.upload(app)
  expect(arrived()).toEqual(['已修 0'])
})

it('lines that a colleague has added to a result stay when a waiting change is uploaded', async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.meanwhile = () => edit(app, '漏水\n已报修')
  await houses.upload(app)
  // The texts are merged line by line against the version that was last uploaded. From "漏水", the
  // phone has added "已报修" and the colleague "墙面发霉". Both additions stay, with the server's lines
  // before the phone's.
  world.results[0].content = '漏水\n墙面发霉'
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['漏水\n墙面发霉\n已报修 0'], []])
})

it("a line that was sent without a response and then corrected is stored as corrected, beside a colleague's line", async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.meanwhile = () => edit(app, '漏水\n误写')
  await houses.upload(app)
  // The loss is set during the save. If it were set before the upload, the look that precedes a
  // change could use it up.
  world.meanwhile = async () => (world.lostAnswers = 1)
  expect(await houses.upload(app)).toEqual({ succeeded: 0, failed: 1 })
  world.results[0].content += '\n已报修'
  // The server now has "漏水", "误写" and "已报修". Measured against the text that was sent last, the
  // correction removes "误写" and adds "墙面发霉", while "已报修" is the colleague's. Measured against the
  // older "漏水", "误写" would pass for a colleague's line and stay. The edit is made by a fresh start
  // of the app, which knows the sent text only from the database.
  await edit(await startApp(), '漏水\n墙面发霉')
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['漏水\n墙面发霉\n已报修 0'], []])
})

it('a form whose record was uploaded while the form was open changes the stored result', async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  const [open] = await houses.waiting(app)
  await houses.upload(app)
  // The form still holds the record as it was before the upload, with an empty handleCode. The app
  // has to find the stored result by the uid, or a second result would arise.
  await app.saveHouseResult(house, { ...open!, content: '已修' })
  await houses.upload(app)
  expect(arrived()).toEqual(['已修 0'])
})

it('a change of a result that a colleague has deleted is uploaded as a new result', async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 1)
  world.meanwhile = () => edit(app, '仍漏水')
  await houses.upload(app)
  // During this upload the app sees the result on the list, but its change never reaches the server.
  world.unreached = 1
  await houses.upload(app)
  // The waiting change still names a code that the server no longer knows and would refuse. It has
  // to go out without the code. Whichever request then loses its response, the last upload must
  // leave one result, with its photo.
  world.results = []
  world.lostAnswers = 1
  await houses.upload(app)
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['仍漏水 1'], []])
})

it.each(['refused', 'empty'] as const)('a change of a stored result is made to this result, though all looks are %s', async (looks) => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.meanwhile = () => edit(app, '仍漏水')
  await houses.upload(app)
  // Neither a refusal nor an empty list proves that the result was deleted. If the app took it for
  // deleted, the change would be added as new and "漏水" would stay beside it.
  world.looks = looks
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['仍漏水 0'], []])
})

// A lift has one result of each item: there is nothing to ask. For findings without photos, the page asks before the upload.
it.each([
  ['lift', 0],
  ['house', 1],
  ['finding', 0],
] as const)(
  'a %s is uploaded though the server refuses all looks, also after a lost response, with %i questions',
  async (name, questions) => {
    const app = await startApp()
    await kinds[name].save(app, '漏油', 0)
    // The save doesn't arrive, but for the app this looks like a lost response. As the look is
    // refused too, the app can't find out. For a house it asks the user, who confirms, and the
    // record is sent again.
    Object.assign(world, { looks: 'refused', unreached: 1 })
    expect(await kinds[name].upload(app)).toEqual({ succeeded: 0, failed: 1 })
    expect(await kinds[name].upload(app)).toEqual({ succeeded: 1, failed: 0 })
    expect([arrived(), await kinds[name].waiting(app), world.questions]).toEqual([['漏油 0'], [], questions])
  },
)

it.each(['lift', 'house', 'finding'] as const)('a %s is uploaded though looks are answered without a body', async (name) => {
  const app = await startApp()
  await kinds[name].save(app, '漏油', 0)
  world.looks = 'without a body'
  expect(await kinds[name].upload(app)).toEqual({ succeeded: 1, failed: 0 })
  // After a lost response, such a reply doesn't prove that the record is missing.
  await kinds[name].save(app, '渗水', 1)
  // Replies without a body use up no lost response, so the loss hits the save.
  world.lostAnswers = 1
  // The record is on the server already. Sending it again on the strength of the bare reply would
  // double it, so both tries must leave it waiting.
  for (const _try of [1, 2]) expect(await kinds[name].upload(app)).toEqual({ succeeded: 0, failed: 1 })
  world.looks = 'told'
  await kinds[name].upload(app)
  // The second save at a lift concerns the same item and replaces the first result. Houses and
  // findings keep both records.
  expect(arrived()).toEqual(name === 'lift' ? ['渗水 1'] : ['渗水 1', '漏油 0'])
})

describe.each(['house', 'finding'] as const)('a %s for which the server refuses the look after a lost response', (name) => {
  const kind = kinds[name]
  it.each([
    ['the user says no', () => void (world.says = 'cancel'), 1],
    ['the user has left the page', () => void (world.whileLook = async () => void (world.page = 'other')), 0],
  ])('goes on waiting if %s, holds up no other record, and is stored once', async (_when, happens, questions) => {
    const app = await startApp()
    await kind.save(app, '漏水', 1)
    world.lostAnswers = 1
    await kind.upload(app)
    await kind.save(app, '渗水', 1)
    world.looks = 'refused'
    // The user either refuses to send again or leaves the page while the look is under way. In the
    // second case no question may appear on the other page, hence 0 questions.
    happens()
    // The new record goes through, while the one in doubt counts as failed and stays.
    expect([await kind.upload(app), world.questions]).toEqual([{ succeeded: 1, failed: 1 }, questions])
    world.looks = 'told'
    await kind.upload(app)
    expect([arrived(), await kind.waiting(app)]).toEqual([['渗水 1', '漏水 1'], []])
  })
})

it.each([
  ['that a colleague has moved leaves the result at its new place', 'H2', 'H2'],
  ['whose place the list leaves out keeps the result at its place', undefined, 'H1'],
])('a change of a result %s', async (_what, listed, pointCode) => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.meanwhile = () => edit(app, '仍漏水')
  await houses.upload(app)
  // With "H2" the list shows a new place, which the change must take over although the waiting
  // record still says "H1". With undefined the list tells nothing about the place, so the change
  // must bring "H1" along.
  Object.assign(world.results[0], { pointCode: listed })
  await houses.upload(app)
  expect(world.results.map(({ content, pointCode }) => [content, pointCode])).toEqual([['仍漏水', pointCode]])
})

it("an error on the phone after the record has arrived isn't taken for a refusal: the record is stored once", async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  // The error arises after the server has stored the result. It has a code, as a refusal does, but
  // a number instead of a string. Taken for a refusal, it would make the app believe that the
  // result isn't stored, and send it again.
  world.meanwhile = () => Promise.reject(Object.assign(new Error('QuotaExceededError'), { code: 22 }))
  expect(await houses.upload(app)).toEqual({ succeeded: 0, failed: 1 })
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['漏水 0'], []])
})

it("a record whose response got lost waits while the server can't be reached, and is stored once", async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 0)
  world.lostAnswers = 1
  await houses.upload(app)
  // The look can't be answered now. The app may not conclude that the record is missing, and
  // leaves it waiting.
  world.isOffline = true
  expect(await houses.upload(app)).toEqual({ succeeded: 0, failed: 1 })
  world.isOffline = false
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['漏水 0'], []])
})

it.each([
  ['never reaches the server', () => (world.unreached = 1)],
  [
    'gets no response, nor does the other one',
    () =>
      (world.meanwhile = async () => {
        world.lostAnswers = 1
        // The hook for the second save is set from within the first one. This works because a hook
        // is cleared before it runs.
        world.meanwhile = async () => void (world.lostAnswers = 1)
      }),
  ],
])('of two records that look the same, one %s: both are stored in the end', async (_what, happens) => {
  const app = await startApp()
  for (const text of ['合格', '合格']) await houses.save(app, text, 0)
  happens()
  expect((await houses.upload(app))!.failed).toBeGreaterThan(0)
  // In the first case the server has one record that fits both waiting ones. It may settle just
  // one of them, and the other must be sent. In the second case both are stored and each must
  // settle one.
  await houses.upload(app)
  expect([arrived(), await houses.waiting(app)]).toEqual([['合格 0', '合格 0'], []])
})

describe.each(['house', 'finding'] as const)('a %s that waits when a colleague takes over the phone', (name) => {
  const kind = kinds[name]
  it.each([
    ['while its first photo is uploaded', 'whilePhoto', 2, []],
    ['while its only photo is uploaded', 'whilePhoto', 1, []],
    ['while another record is sent', 'meanwhile', 0, ['一 0']],
  ] as const)('%s goes on waiting, and is sent when the colleague starts an upload', async (_when, moment, count, sent) => {
    const app = await startApp()
    for (const text of ['一', '二']) await kind.save(app, text, count)
    // After the switch, the running upload may send nothing more, or the rest would go out under
    // the colleague's name. The senders compared below show that. The colleague's own upload then
    // sends what is left.
    world[moment] = handOver(app)
    expect(await kind.upload(app)).toEqual({ succeeded: sent.length, failed: 2 - sent.length })
    expect([arrived(), [...world.senders]]).toEqual([sent, ['沈嘉宁']])
    await kind.upload(app)
    expect([arrived(), await kind.waiting(app)]).toEqual([[`一 ${count}`, `二 ${count}`], []])
  })
})

it('after a lost response, a record whose note has neither a name nor earlier codes is recognised by its photos', async () => {
  const app = await startApp()
  await houses.save(app, '漏水', 1)
  world.lostAnswers = 1
  await houses.upload(app)
  const [{ uid, sending }] = (await houses.waiting(app)) as [Awaited<ReturnType<typeof houses.waiting>>[number]]
  // Cuts the note of the sending down to its body. The addresses of the uploaded photos are then
  // what identifies the stored record, since each upload has an address of its own.
  await app.alterHouseResult(house, uid, (record) => ({ ...record, sending: { body: sending!.body } }))
  await houses.upload(await startApp())
  expect([arrived(), await houses.waiting(app)]).toEqual([['漏水 1'], []])
})

it('records of a house are counted as they are added and removed, also if the code of the item is a number', async () => {
  const app = await startApp()
  // The tree has the code as the number 12, while the records of the house have "12". Both must
  // count as the same item.
  const item = { assignDataCode: 12 as unknown as string }
  await app.keepHouseTree(house, [{ assignDataCode: 'G', subList: [item, { assignDataCode: 'I3' }] }], {})
  for (const text of ['一', '二', '三']) await houses.save(app, text, 0)
  const counts = [await app.countHouseResults(house)]
  await app.removeHouseResults(house, [(await houses.waiting(app))[1].uid])
  // Storing the tree once more, now with fewer items, must not disturb the count. After the
  // upload, the place is missing from the counts instead of showing 0.
  await app.keepHouseTree(house, [{ assignDataCode: '12' }], {})
  counts.push(await app.countHouseResults(house))
  await houses.upload(app)
  expect([...counts, await app.countHouseResults(house)]).toEqual([{ H1: 3 }, { H1: 2 }, {}])
})

it("a lift's result that was deleted here and recorded again is stored once", async () => {
  const app = await startApp()
  await lifts.save(app, '漏油', 0)
  await lifts.upload(app)
  await app.deleteLiftResult(lift, 'I1')
  // The deletion hasn't been uploaded yet, and the server's tree still shows the old result.
  // Deletion and new result have to end up as one change of the stored result.
  await lifts.save(app, '已修', 0)
  await lifts.upload(app)
  expect([arrived(), await lifts.waiting(app)]).toEqual([['已修 0'], []])
})

it("a lift's result that is deleted on the server while its change is uploaded stays deleted", async () => {
  const app = await startApp()
  await lifts.save(app, '漏油', 0)
  await lifts.upload(app)
  await lifts.save(app, '仍漏油', 1)
  // The save needs a photo so that this hook gets its turn. The deletion comes after the upload
  // has begun and before the result itself is sent, and the upload must not bring the result back.
  world.whilePhoto = () => {
    world.results = []
    return app.mirrorLiftDeletion(lift, 'I1', '')
  }
  await lifts.upload(app)
  expect([arrived(), await lifts.waiting(app)]).toEqual([[], []])
})

it("a colleague's result of a lift's item joins the waiting result, and isn't replaced before the user could look at both", async () => {
  const app = await startApp()
  await lifts.save(app, '漏油', 1)
  world.results = [{ ...layerResult('异响'), images: [{ url: 'https://oss/x.jpg' }], code: 'R0', doneTime: time(), doneUserName: '周启航' }]
  // The app finds a result that the user hasn't seen. It merges the two on the phone, leaves the
  // server as it is, and counts the upload as failed. The next upload then stores the merged text
  // under the colleague's code, with one photo from each side.
  expect(await lifts.upload(app)).toEqual({ succeeded: 0, failed: 1 })
  expect([arrived(), (await lifts.waiting(app)).map(({ content, recordedBy }) => [content, recordedBy])]).toEqual([
    ['异响 1'],
    [['异响\n漏油', '沈嘉宁']],
  ])
  await lifts.upload(app)
  expect([arrived(), world.results[0].code, await lifts.waiting(app)]).toEqual([['异响\n漏油 2'], 'R0', []])
})

it.each([
  ['without an address', undefined!],
  ['with the address of a file on this phone', 'https://localhost/_capacitor_file_/a.db'],
])("a colleague's photo %s doesn't hold up the lift's result that it has joined", async (_what, url) => {
  const app = await startApp()
  await lifts.save(app, '漏油', 1)
  const images = [{ url }, { url: 'https://oss/x.jpg' }]
  world.results = [{ ...layerResult('异响'), images, code: 'R0', doneTime: time(), doneUserName: '周启航' }]
  await lifts.upload(app)
  // There are three photos in all, two of them the colleague's. The one that can't be used is left
  // out, which gives 2, and the upload isn't stopped by it.
  expect([await lifts.upload(app), arrived()]).toEqual([{ succeeded: 1, failed: 0 }, ['异响\n漏油 2']])
})

it.each([
  [
    'text has a new line here and another one on the server',
    { content: '一号\n我的' },
    { content: '一号\n同事的' },
    0,
    '一号\n同事的 1',
    '一号\n同事的\n我的 1',
  ],
  ['text is changed here and on the server', { content: '二号' }, { content: '三号' }, 0, '三号 1', '三号\n二号 1'],
  ['verdict is changed here, and its text on the server', { buttonValue: 2 }, { content: '三号' }, 1, '三号 2', '三号 2'],
  ['text is changed here, and its verdict on the server', { content: '二号' }, { buttonValue: 3 }, 0, '一号 3', '二号 3'],
  ['verdict is changed here and on the server', { buttonValue: 2 }, { buttonValue: 3 }, 0, '一号 3', '一号 3'],
  ['text is changed on the server, while the result is deleted here', undefined, { content: '三号' }, 0, '三号 1', '三号 1'],
])("a lift's result whose %s: no newer edit is overwritten unseen", async (_what, here, there, succeeded, first, second) => {
  const app = await startApp()
  await lifts.save(app, '一号', 0)
  await lifts.upload(app)
  await app.keepLiftTree(lift, 'DT', liftTree())
  // Without own values, this would equal the stored result, so the fields in "here" are the user's
  // whole change. The fields in "there" are the colleague's change of the same starting point.
  if (here) await app.saveLiftResult(lift, 'I1', { ...entered('一号'), imageLst: [], ...here }, true)
  else await app.deleteLiftResult(lift, 'I1')
  Object.assign(world.results[0], there)
  // The phone's copy now shows the colleague's version already. It mustn't become the starting
  // point of the comparison, or the colleague's edit would seem known and be overwritten.
  await app.keepLiftTree(lift, 'DT', liftTree())
  const onServer = () => world.results.map(({ content, buttonValue }) => `${content} ${buttonValue}`)
  // A change of the verdict alone goes through beside a colleague's new text. In the other rows
  // the first upload leaves the server untouched. Afterwards texts are joined, a verdict changed
  // on both sides stays as on the server, and a result that was edited there survives the deletion
  // here.
  expect([await lifts.upload(app), onServer()]).toEqual([{ succeeded, failed: 1 - succeeded }, [first]])
  await lifts.upload(app)
  expect([onServer(), await lifts.waiting(app)]).toEqual([[second], []])
})

it.each([
  ['has changed', '一号', '一号\n我的', '一号\n同事的', '一号\n同事的\n我的 0'],
  ['has recorded', '', '我的', '同事的', '同事的\n我的 0'],
])(
  "a result that a colleague %s while a form was open isn't overwritten unseen, also if the lift's copy has it already",
  async (_what, before, here, there, result) => {
    const app = await startApp()
    const store = (content: string) => {
      world.results = [{ ...layerResult(content), code: 'R0', doneTime: time(), doneUserName: '周启航' }]
    }
    if (before) store(before)
    await app.keepLiftTree(lift, 'DT', liftTree())
    // Keeps the item as the form showed it at the start. The saver compares with this and not with
    // the phone's copy, which is refreshed while the form is open.
    const opened = liftTree()[0].subList[0]
    const saver = app.createLiftSaver({
      lift,
      code: 'I1',
      topAssignDataCode: 'DT',
      editing: !!before,
      opened,
      names: () => ({ issues: [] }),
    })
    store(there)
    await app.keepLiftTree(lift, 'DT', liftTree())
    await saver.offline(layerResult(here))
    // For the first row, the form began with "一号", added "我的", and the server has meanwhile gained
    // "同事的". The first upload just merges the lines, and the second stores them.
    expect(await lifts.upload(app)).toEqual({ succeeded: 0, failed: 1 })
    await lifts.upload(app)
    expect([arrived(), await lifts.waiting(app)]).toEqual([[result], []])
  },
)

it.each([
  ['another button', 1, { buttonValue: 2 }, 0],
  ['another score, though buttons count', 1, { scoreValue: 5 }, 1],
  ['another score', 2, { scoreValue: 5 }, 0],
  ['the same score', 2, { buttonValue: 2 }, 1],
])(
  "a colleague's result of a lift's item, without text and with %s, is replaced unseen only if the verdict is the same",
  async (_what, assignType, verdict, succeeded) => {
    const app = await startApp()
    // The rows show which field makes up the verdict: the button for type 1 and the score for type
    // 2. A difference in the other field doesn't count. The user's result has button 1 and score
    // 0, so under type 1 a score of 5 is replaced at once, while under type 2 it is held back.
    app.evalCurrentProjectAssignType.put(assignType)
    await lifts.save(app, '', 0)
    world.results = [{ ...layerResult(''), buttonValue: 1, ...verdict, code: 'R0', doneTime: time(), doneUserName: '周启航' }]
    expect(await lifts.upload(app)).toEqual({ succeeded, failed: 1 - succeeded })
    await lifts.upload(app)
    // In all rows the user's own verdict is stored in the end, after a second upload where one was
    // needed.
    expect([world.results.map(({ buttonValue, scoreValue }) => [buttonValue, scoreValue]), await lifts.waiting(app)]).toEqual([
      [[1, 0]],
      [],
    ])
  },
)

it.each([
  ['the waiting result', {}, ['一号', 1, '', undefined]],
  ['both results merged', { check: true, handleCode: 'R0', content: '二号', buttonValue: 2 }, ['二号\n一号', 1, 'R0', '二号']],
])("the form of a lift's item from the server's list opens with %s", async (_what, there, shown) => {
  const app = await startApp()
  await lifts.save(app, '一号', 1)
  const listed = { ...liftTree()[0].subList[0], ...there }
  const item = await app.freshLiftItem(lift, listed)
  // The last value is what the form counts as seen of the stored result. After a merge that is the
  // server's "二号" alone, so a later save can tell the user's part from the colleague's.
  expect([item.content, item.imageLst?.length, item.handleCode, seenOf(item).content]).toEqual(shown)
  // After the upload, the form opens with the uploaded result.
  await lifts.upload(app)
  // The listed item dates from before the upload. The uploaded result must win over it.
  expect(await app.freshLiftItem(lift, listed)).toMatchObject({ check: true, content: '一号', handleCode: world.results[0].code })
  const stored = { ...listed, check: true, handleCode: world.results[0].code }
  await app.discardLiftChanges(lift, [], ['G1'])
  // The very object that was passed in comes back, not a copy, once the phone has nothing of its
  // own to add.
  expect(await app.freshLiftItem(lift, stored)).toBe(stored)
  await app.deleteLiftResult(lift, 'I1')
  expect(await app.freshLiftItem(lift, listed)).toBe(listed)
})

it('a result that is recorded over an unseen stored one joins it, and is uploaded only after the user could look at both', async () => {
  const app = await startApp()
  await lifts.save(app, '一号', 1)
  await lifts.upload(app)
  await app.discardLiftChanges(lift, [], ['G1'])
  // Unlike the save of kinds, this doesn't take over the server's tree first. After the discard
  // above, the phone therefore doesn't know of the stored result.
  const recordAnew = () => app.saveLiftResult(lift, 'I1', { ...entered('二号'), imageLst: photos(1) }, false)
  await recordAnew()
  // The user deletes the new result, but not the stored one, which the user hasn't seen.
  await app.deleteLiftResult(lift, 'I1')
  // No deletion may be left waiting, since it would remove a stored result that the user hasn't
  // seen.
  expect(await lifts.waiting(app)).toEqual([])
  await recordAnew()
  expect([await lifts.upload(app), arrived()]).toEqual([{ succeeded: 0, failed: 1 }, ['一号 1']])
  await lifts.upload(app)
  expect([arrived(), await lifts.waiting(app)]).toEqual([['一号\n二号 2'], []])
})

it('a waiting result keeps its photo if the server refuses the newer result that was to replace it', async () => {
  const app = await startApp()
  await lifts.save(app, '漏油', 1)
  const saver = app.createLiftSaver({ lift, code: 'I1', topAssignDataCode: 'DT', editing: false, names: () => ({ issues: [] }) })
  // The server knows no R9 and refuses. The waiting result may be given up only once its
  // replacement is accepted, so its photo has to be there for the upload that follows.
  await expect(saver.online({ ...layerResult('已修'), handleCode: 'R9' })).rejects.toBeTruthy()
  expect([await lifts.upload(app), arrived()]).toEqual([{ succeeded: 1, failed: 0 }, ['漏油 1']])
  await vi.waitFor(() => expect(world.files.size).toBe(0))
})

it("a colleague's new result is corrected online while an older change of the same item waits", async () => {
  const app = await startApp()
  await lifts.save(app, '一号', 0)
  await lifts.upload(app)
  await lifts.save(app, '二号', 0)
  world.results = [{ ...layerResult('三号'), code: 'R0', doneTime: time(), doneUserName: '周启航' }]
  const saver = app.createLiftSaver({ lift, code: 'I1', topAssignDataCode: 'DT', editing: true, names: () => ({ issues: [] }) })
  // The form corrects the colleague's result by its own code, R0. With this, the older waiting
  // "二号" is settled as well, and must not be merged in later.
  await saver.online({ ...layerResult('四号'), handleCode: 'R0' })
  expect([arrived(), await lifts.waiting(app)]).toEqual([['四号 0'], []])
})

/** Starts the app and changes a lift's stored result. The change arrives, but its response gets lost. */
async function changeWithoutResponse() {
  const app = await startApp()
  await lifts.save(app, '一号', 0)
  await lifts.upload(app)
  await lifts.save(app, '二号', 0)
  // Set during the save, so that a look before it doesn't use up the loss.
  world.meanwhile = async () => void (world.lostAnswers = 1)
  await lifts.upload(app)
  return app
}

it("a lift's result that is changed once more after a lost response isn't taken for a colleague's", async () => {
  const app = await changeWithoutResponse()
  expect(arrived()).toEqual(['二号 0'])
  await lifts.save(app, '三号', 0)
  // The server's "二号" differs from the "一号" that was last confirmed, but it matches what this
  // phone has sent. So "三号" replaces it at once, without the round that a colleague's edit would
  // need.
  expect([await lifts.upload(app), arrived()]).toEqual([{ succeeded: 1, failed: 0 }, ['三号 0']])
})

it('a change that got no response is saved online as a new result once a colleague has deleted the changed result', async () => {
  const app = await changeWithoutResponse()
  world.results = []
  await app.keepLiftTree(lift, 'DT', liftTree())
  const opened = await app.freshLiftItem(lift, liftTree()[0].subList[0])
  const saver = app.createLiftSaver({ lift, code: 'I1', topAssignDataCode: 'DT', editing: true, opened, names: () => ({ issues: [] }) })
  // The body has no code, and the changed result is gone from the server. The save adds a new
  // result and settles the unanswered "二号" along with it.
  await saver.online(layerResult('三号'))
  expect([arrived(), await lifts.waiting(app)]).toEqual([['三号 0'], []])
})

it('a result saved on the server also shows without a network, even at a lift without changes on this phone', async () => {
  const app = await startApp()
  await app.keepLiftTree(lift, 'DT', liftTree())
  await app.mirrorLiftResult(lift, 'I1', { ...entered('漏油'), imageLst: [] }, 'R9')
  expect(await app.readLiftItem(lift, 'I1')).toMatchObject({ content: '漏油', handleCode: 'R9', check: true })
})

it.each([
  ['that arrived', 1, 0],
  ['that never arrived', 0, 1],
])("a lift's result %s, deleted here after a request without a response, is gone everywhere", async (_what, lostAnswers, offline) => {
  const app = await startApp()
  await lifts.save(app, '漏油', 0)
  // Either the result is stored and its response lost, or the server isn't reached at all. The app
  // sees a failure both times and must be ready to delete a result whose code it was never told.
  Object.assign(world, { lostAnswers, isOffline: !!offline })
  await lifts.upload(app)
  world.isOffline = false
  await app.deleteLiftResult(lift, 'I1')
  // In the first case another response gets lost after the deletion here. Hence two uploads: the
  // second one has to cope with a result that may be gone already.
  world.lostAnswers = lostAnswers
  await lifts.upload(app)
  await lifts.upload(app)
  expect([arrived(), await lifts.waiting(app)]).toEqual([[], []])
})

it('findings of two projects are kept apart', async () => {
  const app = await startApp()
  await findings.save(app, '一', 0)
  const [first] = await findings.waiting(app)
  // The finding of the second project is passed in with all the fields of the first one, its code
  // included. The removal below must go by the project too, and leave the first finding in place.
  await app.saveFinding({ ...first!, assignCode: 'P2', content: '二' })
  await app.removeFindings({ assignCode: 'P2', communityId, assignDataCode: 'GQ' }, [
    (await app.listFindings({ assignCode: 'P2', communityId }))[0].dataLst[0].code,
  ])
  expect((await findings.waiting(app)).map(({ content }) => content)).toEqual(['一'])
})

it("a record that a form was sending when a colleague took over the phone waits there under its author's name", async () => {
  const app = await startApp()
  const degree = { degreeCode: '', degreeLabel: '', degreeUnit: '', degreeCount: '' as const }
  // There are two photos, so the switch falls between them. The form's save has to stop there, and
  // the record is kept on the phone under the name of the user who filled in the form.
  world.whilePhoto = handOver(app)
  await expect(
    app.createFindingSaver().online({ assignCode, communityId, assignDataCode: 'GQ', content: '桶满', images: photos(2) }, degree, ''),
  ).rejects.toBeTruthy()
  // Back to the author, so that the form at the lift also starts under the author's name.
  world.user = '沈嘉宁'
  await app.keepLiftTree(lift, 'DT', liftTree())
  world.whilePhoto = handOver(app)
  const atLift = { lift, code: 'I1', topAssignDataCode: 'DT', editing: false, names: () => ({ issues: [] }) }
  await expect(app.createLiftSaver(atLift).online({ ...layerResult('漏油'), images: photos(2) })).rejects.toBeTruthy()
  expect(arrived()).toEqual([])
  expect([...(await findings.waiting(app)), ...(await lifts.waiting(app))].map(({ content, recordedBy }) => [content, recordedBy])).toEqual(
    [
      ['桶满', '沈嘉宁'],
      ['漏油', '沈嘉宁'],
    ],
  )
  await findings.upload(app)
  await lifts.upload(app)
  expect(arrived()).toEqual(['桶满 2', '漏油 2'])
})

describe('the form of a finding that got no response', () => {
  const degree = { degreeCode: '', degreeLabel: '', degreeUnit: '', degreeCount: '' as const }
  const form = (content: string, images = photos(0)) => ({ assignCode, communityId, assignDataCode: 'GQ', content, images })

  it.each([
    ['is saved again', '漏油', false],
    ['is changed and saved again', '漏油严重', false],
    ['is kept on the phone', '漏油', true],
    ['is changed and kept on the phone', '漏油严重', true],
  ])('%s: one finding is stored', async (_what, text, isKept) => {
    const app = await startApp()
    const { online, offline } = app.createFindingSaver()
    const images = photos(1)
    // A similar finding was saved before, without a photo.
    await app.createFindingSaver().online(form(text), degree, '')
    // The response to the save gets lost, and so does the response to the look that follows.
    world.lostAnswers = 2
    await expect(online(form('漏油', images), degree, '')).rejects.toBeTruthy()
    if (isKept) await offline(form(text, images), degree, '公共区域')
    else await online(form(text, images), degree, '')
    await findings.upload(app)
    // The server can add and delete findings but not change them. For a changed text, the finding
    // that arrived has to be deleted and the new one saved, so no "漏油 1" may be left. The similar
    // finding without a photo must stay.
    expect([arrived(), await findings.waiting(app)]).toEqual([[`${text} 0`, `${text} 1`], []])
  })

  it('is saved again: one finding is stored, also if the code of its check item comes as a number', async () => {
    const { online } = (await startApp()).createFindingSaver()
    // The list returns this code as the number 12. Compared strictly with "12", the stored finding
    // wouldn't be recognised and would be saved again.
    const finding = { ...form('漏油', photos(1)), assignDataCode: '12' }
    world.lostAnswers = 2
    await expect(online(finding, degree, '')).rejects.toBeTruthy()
    await online(finding, degree, '')
    expect(arrived()).toEqual(['漏油 1'])
  })

  it.each([
    ['stands', 'offline', '渗水', ['渗水 0']],
    ['stands', 'online', '渗水', ['渗水 0']],
    ['never arrived', 'offline', '渗水', ['渗水 0']],
    ['never arrived', 'online', '渗水', ['渗水 0']],
    ['stands', 'offline', '渗水严重', ['渗水 0', '渗水严重 0']],
    ['stands', 'online', '渗水严重', ['渗水 0', '渗水严重 0']],
    // The form has added the place to the text.
    ['stands', 'offline', '西北，渗水', ['渗水 0'], '西北，渗水'],
    ['stands', 'online', '西北，渗水', ['渗水 0'], '西北，渗水'],
    ['stands', 'offline', '东北，渗水', ['东北，渗水 0', '渗水 0'], '西北，渗水'],
  ] as const)('was sent as a result "渗水" before, which %s, and is saved %s as "%s": each text is stored once', async (...row) => {
    const [state, way, text, texts, begunWith] = row
    const body = layerResult('渗水')
    if (state === 'stands') world.results.push({ ...body, code: 'R0', doneTime: time(), doneUserName: world.user })
    const app = await startApp()
    // The saver starts with a note of the result that was sent before, and with the text that the
    // form began with. If the result stands and the text is unchanged, no finding is needed.
    // "西北，渗水" counts as unchanged if the form began with it, whereas "东北，渗水" is the user's own
    // change and becomes a finding.
    await app.createFindingSaver({ name: world.user, codesBefore: [], body }, begunWith)[way](form(text), degree, '')
    await findings.upload(app)
    expect([world.results.length, arrived(), await findings.waiting(app)]).toEqual([state === 'stands' ? 1 : 0, texts, []])
  })

  const severe = { degreeCode: 3, degreeLabel: '严重', degreeUnit: '项', degreeCount: 3 }
  it.each([
    ['its degree and count', severe, undefined, ['渗水（严重，3项） 0']],
    ['its degree', { ...severe, degreeCount: '' as const }, undefined, ['渗水（严重） 0']],
    ['nothing if the server has the result with this degree', severe, { degreeCode: 3, degreeCount: 3 }, ['渗水 0']],
    ['a degree that the stored result lacks', severe, {}, ['渗水 0', '渗水（严重，3项） 0']],
  ])('adds to the text %s', async (_what, chosen, sent, texts) => {
    // The degree and count go into the text of a finding, as in "渗水（严重，3项）", and without a count
    // just "渗水（严重）". If the stored result already has degree 3 and count 3, there is nothing to
    // add. If it lacks them, the finding is saved beside it.
    const body = { ...layerResult('渗水'), ...sent }
    if (sent) world.results.push({ ...body, code: 'R0', doneTime: time(), doneUserName: world.user })
    const app = await startApp()
    await app.createFindingSaver(sent && { name: world.user, codesBefore: [], body }).offline(form('渗水'), chosen, '')
    await findings.upload(app)
    expect(arrived()).toEqual(texts)
  })
})

it.each([
  ['漏油', 0],
  ['漏油', 1],
  ['合格', 0],
  ['合格', 1],
])('a result "漏油" at a lift that got no response, and is then kept on the phone as "%s", is stored once', async (content, count) => {
  const app = await startApp()
  await app.keepLiftTree(lift, 'DT', liftTree())
  const saver = app.createLiftSaver({ lift, code: 'I1', topAssignDataCode: 'DT', editing: false, names: () => ({ issues: [] }) })
  // The place and the item are filled in here, because the server's list can be narrowed to a
  // place and a result without one would be left out.
  const body = { ...layerResult('漏油'), pointCode: lift.pointCode, assignDataCode: 'I1', images: photos(count) }
  // The look after the save gets no response, either.
  world.lostAnswers = 2
  await expect(saver.online(body)).rejects.toBeTruthy()
  // The result is on the server, but the app doesn't know it. The upload has to turn the kept
  // result into a change of the stored one, also if the text is the same.
  await saver.offline({ ...body, content })
  expect(await lifts.upload(app)).toEqual({ succeeded: 1, failed: 0 })
  expect([arrived(), await lifts.waiting(app)]).toEqual([[`${content} ${count}`], []])
})

it.each([
  ['accepted', '', ['已修 0'], []],
  ['refused', 'R9', [], ['漏油']],
])('a result is %s before the database is open: the waiting change is settled afterwards', async (_how, handleCode, texts, left) => {
  await lifts.save(await startApp(), '漏油', 0)
  const app = await startApp()
  let arrive = () => {}
  // From here on the new app can't read or write its database until arrive is called.
  world.opening = new Promise((resolve) => (arrive = resolve))
  const saver = app.createLiftSaver({ lift, code: 'I1', topAssignDataCode: 'DT', editing: false, names: () => ({ issues: [] }) })
  await saver.online({ ...layerResult('已修'), handleCode }).catch(() => undefined)
  // Checked while the database is still closed: the save to the server mustn't wait for it.
  expect(arrived()).toEqual(texts)
  arrive()
  // An accepted save clears the older change once the database opens. A refused one leaves "漏油"
  // waiting, without a note of a sending, so that it isn't taken for a record that may have
  // arrived.
  expect((await lifts.waiting(app)).map(({ content, sending }) => [content, sending])).toEqual(left.map((text) => [text, undefined]))
})

describe('while records are uploaded', () => {
  const release = vi.fn(async () => undefined)
  afterEach(() => void Reflect.deleteProperty(navigator, 'wakeLock'))

  it.each([
    ['stays on, also after a look at another app', async () => ({ release }), 2],
    ['may go dark if the phone refuses to keep it on', () => Promise.reject(new Error('low battery')), 0],
  ])('the screen %s', async (_what, answer, releases) => {
    const request = vi.fn(answer)
    Object.assign(navigator, { wakeLock: { request } })
    release.mockClear()
    const app = await startApp()
    await houses.save(app, '漏水', 1)
    // Imported after the start of the app, so this is the same instance of the module that the app
    // listens to.
    const { events, setAppInFront } = await import('@/runtime')
    // Uploads of killed apps still listen.
    events.off('appReturned')
    // A failed expectation in here rejects the upload of the photo, so it shows as a failed upload
    // below. Leaving the app and coming back makes it ask for the lock a second time.
    world.whilePhoto = async () => {
      expect([request.mock.calls.length, release.mock.calls.length]).toEqual([1, 0])
      setAppInFront(false)
      setAppInFront(true)
    }
    expect(await houses.upload(app)).toEqual({ succeeded: 1, failed: 0 })
    await vi.waitFor(() => expect(release).toHaveBeenCalledTimes(releases))
    setAppInFront(false)
    setAppInFront(true)
    // The return to the app after the upload must not ask for a third lock. Before that, each lock
    // that was granted has been released: two, or none if the phone refused.
    expect(request).toHaveBeenCalledTimes(2)
  })
})

it('a start removes photos and codes that no record needs, and reads only the records that may need them', async () => {
  let app = await startApp()
  await app.keepLiftTree(lift, 'DT', liftTree())
  await findings.save(app, '桶满', 1)
  await houses.save(app, '漏水', 0)
  world.meanwhile = async () => void (world.lostAnswers = 1)
  await houses.upload(app)
  // A photo that belongs to no record, as a killed app may leave behind.
  photos(1)
  execute(world.database, [{ sql: "INSERT INTO eval_sent_record VALUES ('R0', 'R0', '0')" }])
  const codes = () => query(world.database, { sql: 'SELECT code FROM eval_sent_record' }).map(({ code }) => code)

  // Forgets what the first app has read, so that the check below concerns the new start alone.
  world.textsRead = []
  app = await startApp()
  const [{ images }] = await findings.waiting(app)
  await vi.waitFor(() => expect([...world.files]).toEqual(images.map(({ url }) => url)))
  // This name occurs in the stored tree of the lift. As the lift has no changes, the start must
  // not read its tree.
  expect(world.textsRead.join()).not.toContain('控制柜')
  // Old codes stay while a sent record lacks its response: its next upload may need them.
  await houses.upload(app)
  expect(codes()).toContain('R0')

  // All responses are in by now, so this start may remove the old code. The photo of the waiting
  // finding has to survive this start too.
  await findings.waiting(await startApp())
  await vi.waitFor(() => expect(codes()).not.toContain('R0'))
  expect(world.files.size).toBe(1)
})

it('a unit without check items uses those of another unit, and counts the records of a house that was moved there', async () => {
  const app = await startApp()
  await app.keepHouseTree(
    house,
    [
      { assignDataCode: '12', leaf: true, total: 7 },
      { assignDataCode: 'I3', leaf: true, total: 7 },
    ],
    {},
  )
  await kinds.house.save(app, '一', 0)
  const [earlier] = await kinds.house.waiting(app)
  const moved = { ...house, unitCode: 'U2' }
  // Without a uid this adds a second record, now under unit U2. The first one was saved under U1
  // and has to follow the house to its new unit.
  await app.saveHouseResult(moved, { ...earlier!, uid: undefined, content: '二' })
  // The totals of 7 that came with the tree give way to the number of waiting records: two at item
  // 12 and none at I3.
  expect((await app.readTreeOfHouse(moved)).map(({ total }) => total)).toEqual([2, 0])
  // Both records count for the new unit. The old one has none left, or they would be counted
  // twice.
  expect([await app.countWaitingResults(house), await app.countWaitingResults(moved)]).toEqual([{}, { H1: 2 }])
  expect(await app.listHouseResults({ assignCode, unitCode: 'U2' })).toHaveLength(1)
})

/*
 * Generates the sign-ups of every candidate project from a running place number, which picks
 * names, states, houses and times by remainders. Each project owns a block of 30 places, and the
 * position inside the block sets the order in time. The first project begins with three
 * handwritten people, whose fields replace the generated ones. Codes are built from project and
 * place, and serve for the lookup of a single sign-up.
 */
import type { CandidateSignUp, CandidateSignUpDetail } from '@/common/api/candidates'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { day } from '../../time'
import { demoName, demoPhone } from '../communities/demoHouseholds'
import { candidateProjects } from './projects'

/** An owner who stands for the committee, with all entered data. */
export interface SignUp extends Omit<CandidateSignUp, 'statusMsg' | 'politicalMsg'>, CandidateSignUpDetail {
  projectCode: string
}

/** Sign-ups, project by project. Within a project the newest come first. */
export const signUps = collection<SignUp>(() =>
  candidateProjects.flatMap(({ projectCode, status, createDate }, place) => {
    const known = place ? [] : wellKnown
    // The first project gets 24 sign-ups. Later ones get none in state 1, otherwise 9, 6 or 1 by
    // position: place 1 gets 9, place 3 gets 1.
    const count = place ? (status === 1 ? 0 : [1, 9, 6][place % 3]) : 24
    // Blocks of 30 keep places apart, so a count must not exceed 30. Past the handwritten people
    // `known[index]` is undefined, and `signUp` falls back to an empty object.
    return Array.from({ length: count }, (_, index) => signUp(projectCode, createDate, place * 30 + index, known[index]))
  }),
)

/**
 * The comparison is strict, so the code must be the full string, such as "CP1001-0".
 */
export const signUpByCode = (code: unknown) => signUps.find((signUp) => signUp.code === code) ?? fail('报名记录不存在')

/** 1 waiting, 2 candidate in reserve, 3 candidate, 4 refused. */
export const signUpStates = ['', '待审核', '预备候选人', '正式候选人', '未通过']

/**
 * These entries are matched by index to the first sign-ups of the first project. A field that is
 * present but undefined or empty still replaces the generated value, which is how the third person
 * ends up without a building area, portrait and video.
 */
const wellKnown: Partial<SignUp>[] = [
  {
    name: '沈嘉宁',
    sexMsg: '女',
    status: 1,
    houseName: '3幢2单元1702室',
    buildArea: 89.36,
    politicalText: '中共党员',
    certCode: '330105198604127324',
    phoneNum: '13800006027',
    slogan: '把每一笔公共收益晒在阳光下',
    video: demoFile('demo-door.mp4'),
    workCompany: '杭州市拱墅区小河街道社区卫生服务中心（全科门诊）',
    resume: '2016 年入住本小区，2019 年起任 3 幢楼道长。\n2021 年牵头完成地下车库照明改造，节电约四成。',
  },
  {
    name: '欧阳文博',
    sexMsg: '男',
    status: 2,
    houseName: '7幢1单元402室',
    buildArea: 91.02,
    certCode: '330106197911053618',
    phoneNum: '13800001288',
    remark: '执业律师，愿意负责合同审查',
  },
  {
    name: '傅清和',
    sexMsg: '男',
    status: 4,
    houseName: '1幢1单元201室',
    buildArea: undefined,
    politicalText: '中共党员',
    certCode: '330105195802194417',
    phoneNum: '13800007316',
    remark: '尚欠 2024 年下半年物业费',
    arrearsStatusText: '是',
    headImg: '',
    video: '',
  },
]

/**
 * `signUp` picks from these lists with remainders of 6 and 3. A shorter list would leave some
 * sign-ups with undefined.
 */
const jobs = ['会计', '中学教师', '工程监理', '退休干部', '软件工程师', '个体经营']
const slogans = ['邻里事，用心办', '', '做业主信得过的当家人']

/** Returns a sign-up whose data depends only on its place, so that every start shows the same sign-ups. */
function signUp(projectCode: string, opened: string, place: number, given: Partial<SignUp> = {}): SignUp {
  const isMan = place % 3 !== 1
  return {
    code: `${projectCode}-${place}`,
    projectCode,
    name: demoName(place * 5 + 2),
    sexMsg: isMan ? '男' : '女',
    status: [1, 1, 2, 3, 1, 4][place % 6],
    houseName: `${1 + (place % 9)}幢${1 + (place % 2)}单元${1 + (place % 17)}0${1 + (place % 4)}室`,
    buildArea: 72.5 + ((place * 37) % 600) / 10,
    certCode: `33010519${60 + (place % 38)}0${1 + (place % 9)}${10 + (place % 18)}73${isMan ? 1 : 2}6`,
    phoneNum: demoPhone(place + 300_000),
    politicalText: place % 4 ? '群众' : '中共党员',
    remark: '',
    createDate: signedUpAt(opened, place),
    headImg: demoFile(place % 2 ? 'avatar-2.svg' : 'avatar-3.svg'),
    slogan: slogans[place % 3],
    workName: jobs[place % 6],
    workCompany: '',
    educationText: place % 3 ? '本科' : '大专',
    arrearsStatusText: '否',
    resume: '',
    video: '',
    certCodeImg: demoFile('demo-paper-1.svg'),
    certCodeBackImg: demoFile('demo-paper-2.svg'),
    ownershipFiles: [demoFile('demo-paper-3.svg'), demoFile('demo-paper-1.svg')],
    ...given,
  }
}

/** Returns the time of a sign-up: within the first two weeks of the activity, the newest at the top. */
const signedUpAt = (opened: string, place: number) => {
  // Converts the opening date back into an offset from today, since `day` counts from today.
  const days = Math.round((Date.parse(opened.slice(0, 10)) - Date.now()) / 86_400_000)
  // Three sign-ups fall on each day, at 20, 16 and 12 o'clock, and every third one steps a day
  // back. For an activity opened at -18, index 0 gets day -5 at 20:10, index 2 the same day at
  // 12:12, and index 3 day -6 at 20:13.
  return day(days + 13 - Math.floor((place % 30) / 3), `${20 - (place % 3) * 4}:${10 + (place % 40)}`)
}

/*
 * Lists questionnaires with their numbers, changes their status and settings, and shows the page
 * to which an invitation leads. Changes go straight into the record that `questionnaireByKey`
 * returns, and no later step writes them back.
 */
import type { WjProject, WjProjectSetting } from '@/common/api/questionnaires'
import type { PageWithTotal } from '@/common/utils/request'
import { htmlPage } from '../../htmlPage'
import { partakersOf } from '../../records/questionnaires/partakers'
import { questionnaireByKey, questionnaires, statusTexts, type Questionnaire } from '../../records/questionnaires/projects'
import { filledIn, resultsTo } from '../../records/questionnaires/results'
import { fail, pageOf, service, withoutLogin, type Call } from '../../service'

/**
 * A card has either `joinNum` or `resultNum`. With 40 partakers and 12 filled results it gets
 * `partakerNum` 40 and `joinNum` 12; without partakers it gets `partakerNum` 0 and `resultNum` 12.
 */
function cardOf(questionnaire: Questionnaire): WjProject {
  const { projectKey, name, status, effTime, expTime } = questionnaire
  const filled = filledIn(resultsTo(questionnaire)).length
  const partakerNum = partakersOf(questionnaire).length
  return {
    projectKey,
    name,
    status,
    statusMsg: statusTexts[status],
    effTime,
    expTime,
    partakerNum,
    ...(partakerNum ? { joinNum: filled } : { resultNum: filled }),
  }
}

export default service({
  'POST /wj/project/page': ({ body }): PageWithTotal<WjProject> => {
    // A missing or empty title matches every name. Unlike the search for partakers, this one is
    // case-sensitive.
    const { data, totalCount: total } = pageOf(
      questionnaires.filter(({ name }) => name.includes((body.title ?? '').trim())),
      body,
    )
    // Cards are built after paging, so the results and partakers are counted just for the
    // questionnaires on this page.
    return { data: data.map(cardOf), total }
  },

  'GET /wj/partaker/count': ({ query }): number => partakersOf(questionnaireByKey(query.projectKey)).length,

  'POST /wj/project/status/modify': ({ body }: Call<{ projectKey: string; status: 2 | 3 }>) => {
    const questionnaire = questionnaireByKey(body.projectKey)
    // Status 4 is final here: the check must stay before the assignment, or an ended questionnaire
    // could be opened again.
    if (questionnaire.status === 4) fail('问卷已结束')
    questionnaire.status = body.status
  },

  'GET /wj/project/setting/get': ({ query }): WjProjectSetting => {
    // The app says `effDate` and `expDate` where the record has `effTime` and `expTime`. The
    // update below maps them back.
    const { name, desc, effTime: effDate, expTime: expDate } = questionnaireByKey(query.key)
    return { name, desc, effDate, expDate }
  },

  'POST /wj/project/setting/update': ({ body }: Call<WjProjectSetting & { projectKey: string }>) => {
    const { projectKey, name, desc, effDate: effTime, expDate: expTime } = body
    // Overwrites all four fields, even with undefined, so a caller must send the whole setting.
    Object.assign(questionnaireByKey(projectKey), { name, desc, effTime, expTime })
  },

  // Stands for the pages on which residents answer: shows to which questionnaire an invitation leads.
  'GET /question': withoutLogin(({ query }) => htmlPage(questionnaireByKey(query.key).name, '<p>居民在此填写问卷。</p>')),
})

/*
 * Returns a questionnaire's title data, its items, and fixed answers for logic and theme. Each
 * call looks the questionnaire up by its key first; in the last two the comma operator discards
 * the result, so the lookup matters only if it throws.
 */
import type { WjFormItem, WjProjectInfo } from '@/common/api/questionnaires'
import { itemsOf } from '../../records/questionnaires/forms'
import { questionnaireByKey } from '../../records/questionnaires/projects'
import { service } from '../../service'

export default service({
  'GET /wj/project/info': ({ query }): WjProjectInfo => {
    // Passes on just these two fields, so the rest of the record doesn't reach the caller.
    const { name, desc } = questionnaireByKey(query.projectKey)
    return { name, desc }
  },

  'GET /wj/project/item/list': ({ query }): WjFormItem[] => itemsOf(questionnaireByKey(query.projectKey)),

  // Only the page on which residents answer uses logic and theme.
  'GET /wj/form/item/logic/list': ({ query }) => (questionnaireByKey(query.projectKey), []),
  'GET /wj/project/theme': ({ query }) => (questionnaireByKey(query.projectKey), { headImgUrl: '', themeColor: '#005cf3' }),
})

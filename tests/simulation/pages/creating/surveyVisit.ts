/*
 * Simulates recording an offline visit to a survey participant, with the remark as the text that
 * identifies the stored visit. The page gets its participant from a handover as well as from the
 * query, so both are built from the same codes.
 */
import { surveyVisits } from '../../../../backend/records/surveys/surveyVisits'
import { normalizeSurveyParticipant } from '@/features/survey/participant'
import { surveyOfflineParticipantListInfo } from '@/features/survey/participantHandOvers'
import VisitForm from '@/pages/workspace/survey/server/offline/visit/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const [surveyCode, custCode] = ['WJ2001', 'C303100006']
/**
 * Gives "WJ2001-C303100006", the same code in the query and in the handed-over list.
 */
const participantCode = `${surveyCode}-${custCode}`
const page = realPage(VisitForm, { changes: /visit\/add$/, query: { code: surveyCode, participantCode } })

export default creates({
  ...page,
  setup() {
    const data = [normalizeSurveyParticipant({ participantCode, custCode })]
    // The handover is put again at each opening and before the page's own setup, which may read it
    // at once.
    surveyOfflineParticipantListInfo.put({ data, currentIndex: 0, surveyContext: { surveyCode } })
    return page.setup()
  },
  records: surveyVisits,
  textOf: ({ remark }) => remark,
  fill: ({ form }) => (form.visitResult = 105),
  type: ({ form }, text) => (form.remark = text),
  send: ({ handleSubmit }) => handleSubmit(),
  latestCounts: true,
})

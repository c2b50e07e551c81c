/*
 * Simulates the check of a batch of text messages, which moves the job from status 6 to 2 if it
 * passes and to 5 if not.
 */
import { smsJobs } from '../../../../backend/records/messages/smsJobs'
import BatchPage from '@/pages/message/sms/confirm/batch/index.vue'
import { decides } from '../../decides'
import { type Parts, realPage } from '../../realPage'

const job = smsJobs[0]
const decide = (passes: boolean) => (page: Parts) => {
  page.decide(passes)
  return page.handleSubmit()
}

export default decides({
  ...realPage(BatchPage, { changes: /check\/message\/sms$/, query: { adviceCode: job.adviceCode } }),
  record: job,
  field: 'status',
  open: 6,
  // Undefined as long as the page has no detail.
  shown: ({ detail }) => detail.value?.status,
  decisions: [
    { to: 2, send: decide(true) },
    { to: 5, send: decide(false) },
  ],
})

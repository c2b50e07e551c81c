/*
 * Shows text message jobs and takes the decision on them, which is possible only at status 6 and
 * moves the job to 2 or 5, so a second decision fails.
 */
import { smsJobs } from '../../records/messages/smsJobs'
import { fail, service } from '../../service'

const jobOf = (code: unknown) => smsJobs.find(({ adviceCode }) => adviceCode === code) ?? fail('短信任务不存在')

export default service({
  'GET /advice/check/message/detail': ({ query }) => jobOf(query.adviceCode),

  'POST /advice/check/message/sms': ({ body }) => {
    const job = jobOf(body.adviceCode)
    if (job.status !== 6) fail('该短信任务已处理')
    job.status = body.isReconfirmPass ? 2 : 5
  },
})

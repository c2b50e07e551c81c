/*
 * Holds five SMS templates, numbered from 5101 in the order of the list, in different states of
 * the audit.
 */
import { collection } from '../../collection'

interface SmsTemplateRecord {
  templateId: number
  text: string
  /** 1 waits for the audit, 2 has passed, 3 was refused. */
  checkStatus: number
}

/**
 * `String` and `Number` are there for the types: TypeScript infers mixed arrays for the pairs.
 */
export const smsTemplates = collection<SmsTemplateRecord>(() =>
  [
    ['【翠湖雅集业委会筹备组】您好，业主大会正在投票，请在截止前通过小程序或电话完成表决。', 2],
    ['【翠湖雅集业委会筹备组】刚才的来电是邀请您参加业主大会投票，回拨 0571-88003031 即可办理。', 2],
    ['【翠湖雅集业委会筹备组】您的纸质选票已寄出，请留意查收，并于会议结束前寄回。', 2],
    ['【翠湖雅集业委会筹备组】投票截止前两天提醒。', 1],
    ['【翠湖雅集】点击链接领取投票红包。', 3],
  ].map(([text, checkStatus], index) => ({ templateId: 5101 + index, text: String(text), checkStatus: Number(checkStatus) })),
)

/** The adviser's answers to the questions that it suggests. */
const suggested: Record<string, string> = {
  '业主大会投票率不到三分之二怎么办？': `可以在截止前延长表决期：
1. 由召集人写明理由和延长天数；
2. 在公告栏和线上同时公示，不少于三天；
3. 逐户通知还没有投票的业主。`,
  '使用专项维修资金更换电梯需要多少业主同意？': `由专有部分面积占比三分之二以上、且人数占比三分之二以上的业主参与表决，并经参与表决的面积过半数、人数过半数同意。
电梯存在安全隐患时，可以走应急使用程序，事后公示。`,
  '业主委员会换届最晚要提前几个月筹备？': '任期届满三个月前，应当召开业主大会会议，进行换届选举。建议提前六个月成立换届小组，先核对业主名册。',
  '物业公司不公示公共收益怎么办？': `业主有权了解公共收益的收支情况：
1. 先由业主委员会书面要求物业限期公示；
2. 逾期不公示的，可以向街道或住建部门投诉；
3. 需要时由业主大会决定委托审计。`,
  '线上投票和纸质选票可以同时使用吗？': '可以。同一户只计一票，以先提交的有效选票为准；重复的选票会在唱票时自动剔除。',
}

/**
 * Adds a follow-up question that is answered when asked but doesn't appear in the opening message,
 * which lists only the keys of `suggested`.
 */
const knowledge: Record<string, string> = {
  ...suggested,
  '延长以后，已经投的票还算数吗？': `算数。延长表决期不影响已经投出的票，业主不用重新投票。
如果议题内容有改动，原来的票就不能沿用，需要重新发票。`,
}

/**
 * The empty entry puts a blank line between the greeting and the list of questions.
 */
export const prologue = ['您好，我是智慧顾问。业主大会、物业服务和维修资金的事都可以问我。', '', ...Object.keys(suggested).map((question) => `- ${question}`)].join('\n')

const unknown = (question: string) => `关于“${question}”，我还没有找到准确的依据。
您可以换个说法再问一次，或者联系人工客服。😊`

/**
 * The text must match a key exactly: without its closing "？", even a suggested question gets the
 * fallback.
 */
export const answerTo = (question: string) => knowledge[question] ?? unknown(question)

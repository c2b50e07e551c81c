/** Names of the steps that a return visit can take, by the status to which they lead. */
export const moves: Record<number, string> = { 2: '挂起', 3: '完成', 4: '关闭' }

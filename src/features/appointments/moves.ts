/** What can become of a return visit, by the status that it gets. */
export const moves: Record<number, string> = { 2: '挂起', 3: '完成', 4: '关闭' }

/** Texts of the buttons that change the status of a return visit, by the new status. */
export const moves: Record<number, string> = { 2: '挂起', 3: '完成', 4: '关闭' }

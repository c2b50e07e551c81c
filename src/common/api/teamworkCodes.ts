// Codes of the teamwork service, as the app and its backend know them.

/** `publishing`: the server is still publishing the project. After that, the project is not started, running or ended. */
export const projectStates = { unpublished: 1, publishing: 2, notStarted: 3, running: 4, ended: 5 }

export const runningProcess = 2
export const completedNode = 2
export const nodeTypes = { ordinary: 1, file: 2, vote: 3 }

/** The source of a rating that staff have entered after a visit; others come from the mini program. */
export const enteredByStaff = 2
/** The status of a member's rating that doesn't count. */
export const notCounted = 2

/** States of a request to read the work report. */
export const applyStates = { waiting: 1, approved: 2, refused: 3 }

// Codes that the server uses for supervision forms.

/** States of a form item in a request. */
export const formItemStatusNormal = 2
export const formItemStatusRectify = 3

// --- Display logic: rules that show or hide parts of a form

/** Target of a rule. */
export const logicTargetDimension = 1
export const logicTargetItem = 2

export const logicActionShow = 'SHOW'
export const logicActionHide = 'HIDE'

/** How the conditions of a group are joined. Servers may write these codes and the operators in small or capital letters. */
export const logicConditionAnd = 'and'
export const logicConditionOr = 'or'

export const logicOpEmpty = 'IS_EMPTY'
export const logicOpNotEmpty = 'NOT_EMPTY'
export const logicOpEqual = 'EQUAL'
export const logicOpNotEqual = 'NOT_EQUAL'
export const logicOpContains = 'CONTAINS'
export const logicOpNotContains = 'NOT_CONTAINS'
export const logicOpGreater = 'GREATER'
export const logicOpLess = 'LESS'
export const logicOpGreaterEqual = 'GREATER_EQUAL'
export const logicOpLessEqual = 'LESS_EQUAL'

export const logicComparisonOps = [logicOpGreater, logicOpLess, logicOpGreaterEqual, logicOpLessEqual]
export const logicOperators = [
  logicOpEmpty,
  logicOpNotEmpty,
  logicOpEqual,
  logicOpNotEqual,
  logicOpContains,
  logicOpNotContains,
  ...logicComparisonOps,
]

import { isRecord, textOf } from './storedText'

// Reads records whose members have several names on the server. For each member the first name with a value counts; a member without a
// value becomes an empty text.

const memberOf = (sent: unknown, path: string) =>
  path.split('.').reduce<unknown>((holder, name) => (isRecord(holder) ? holder[name] : undefined), sent)

const readerOf =
  <Name extends string>(accepted: Record<Name, string[]>) =>
  (sent: unknown): Record<Name, string> => {
    const read = {} as Record<Name, string>
    for (const name of Object.keys(accepted) as Name[])
      read[name] = textOf(accepted[name].map((path) => memberOf(sent, path)).find(Boolean))
    return read
  }

export const readCategory = readerOf({ code: ['code'], title: ['categoryTitle', 'fullPath'] })

/** Reads an asset group, an asset or a point. `itemCode` is the code under which an asset is changed. */
export const readItem = readerOf({
  code: ['code', 'id'],
  itemCode: ['itemCode', 'code', 'id'],
  title: ['title', 'label', 'name'],
  /** Code of the form for supervision; empty: no form is linked. */
  formCode: ['formCode', 'supervisionFormCode', 'supervisionForm.code'],
})

/** Reads an entry from a list of forms. */
export const readFormEntry = readerOf({ code: ['code', 'value', 'id'], title: ['title', 'label', 'name'] })

const times = ['lastUpdateTime', 'updateTime', 'updatedAt']

/** Returns the code and title of a dimension, and the time of its results. */
export const readDimension = readerOf({ code: ['dimensionCode', 'code', 'id'], title: ['dimensionTitle', 'title'], time: times })

/** Returns the code and type of an item, and the time of its result. */
export const readStoredItem = readerOf({
  code: ['formItemCode', 'code', 'id', 'options.key'],
  type: ['formItemType', 'type'],
  time: [...times, 'time'],
})

export const readReport = readerOf({ code: ['code', 'reportCode'], createUserName: ['createUseName', 'createUserName'] })

/** Returns the code, title and type of a report's field, from the form of the report or from a stored report. */
export const readReportField = readerOf({
  code: ['formCode', 'code', 'formItemCode'],
  title: ['title', 'formItemTitle', 'name'],
  type: ['type', 'formItemType'],
})

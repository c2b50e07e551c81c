import { isRecord, textOf } from './storedText'

// Servers call the same thing by several names. What is said of a record is read here: for each member the first of its names
// that says something counts, and a member without any is an empty text.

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

/** An asset group, an asset or a point; `itemCode` is the one under which an asset is changed. */
export const readItem = readerOf({
  code: ['code', 'id'],
  itemCode: ['itemCode', 'code', 'id'],
  title: ['title', 'label', 'name'],
  /** Of the form that supervises it; empty: none is linked to it. */
  formCode: ['formCode', 'supervisionFormCode', 'supervisionForm.code'],
})

/** A form to choose. */
export const readFormEntry = readerOf({ code: ['code', 'value', 'id'], title: ['title', 'label', 'name'] })

const times = ['lastUpdateTime', 'updateTime', 'updatedAt']

/** A dimension with what was found there. */
export const readDimension = readerOf({ code: ['dimensionCode', 'code', 'id'], title: ['dimensionTitle', 'title'], time: times })

/** What was found at an item. */
export const readFinding = readerOf({
  code: ['formItemCode', 'code', 'id', 'options.key'],
  type: ['formItemType', 'type'],
  time: [...times, 'time'],
})

export const readReport = readerOf({ code: ['code', 'reportCode'], createUserName: ['createUseName', 'createUserName'] })

/** A field of a report, or what was written there. */
export const readReportField = readerOf({
  code: ['formCode', 'code', 'formItemCode'],
  title: ['title', 'formItemTitle', 'name'],
  type: ['type', 'formItemType'],
})

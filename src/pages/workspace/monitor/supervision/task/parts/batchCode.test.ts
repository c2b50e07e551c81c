import { expect, test } from 'vitest'
import { batchCodeOf } from './batchCode'

test.each([
  [{ data: ' PC1 ' }, 'PC1'],
  [{ data: 17 }, '17'],
  [{ data: { batchCode: 'PC2 ' }, batchCode: 'PC3' }, 'PC2'],
  [{ data: { batchCode: null } }, ''],
  [{ data: null, batchCode: 'PC3' }, 'PC3'],
  [{ data: null }, ''],
  [{ data: true, batchCode: 'PC4' }, 'PC4'],
  [{ data: true }, ''],
])('%j contains the visit code %j', (reply, code) => expect(batchCodeOf({ code: '0000', msg: '', ...reply })).toBe(code))

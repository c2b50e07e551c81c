import { expect, test } from 'vitest'
import { sortRows } from './sortRows'

test('rows with equal numbers keep their order both ways, and the original list stays untouched', () => {
  const rows = ['甲12.5', '乙80', '丙12.5', '丁9']
  const sizeOf = (row: string) => Number(row.slice(1))
  expect(sortRows(rows, sizeOf, 'ascending')).toEqual(['丁9', '甲12.5', '丙12.5', '乙80'])
  expect(sortRows(rows, sizeOf, 'descending')).toEqual(['乙80', '甲12.5', '丙12.5', '丁9'])
  expect(sortRows(rows, sizeOf, 'none')).toEqual(['甲12.5', '乙80', '丙12.5', '丁9'])
})

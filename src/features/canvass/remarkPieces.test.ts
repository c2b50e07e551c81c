import { expect, test } from 'vitest'
import { addPhrase, isOwnRemark, removePhrase, togglePhrase } from './remarkPieces'

test.each([
  ['', '出租', '出租'],
  ['已出租给亲戚', '出租', '已出租给亲戚;出租'],
  ['晚上在家; 出租', '出租', '晚上在家; 出租'],
  ['晚上在家;', '出租', '晚上在家;出租'],
])('a phrase is added to the remark %j only once', (remark, phrase, expected) => {
  expect(addPhrase(remark, phrase)).toBe(expected)
})

test.each([
  ['出租', ''],
  ['出租;家有宠物', '家有宠物'],
  ['晚上在家;出租', '晚上在家'],
  ['已出租给亲戚', '已出租给亲戚'],
])('removing a phrase leaves the rest of %j as it is', (remark, expected) => {
  expect(removePhrase(remark, '出租')).toBe(expected)
})

const noted = { code: '1', text: '出租', checked: true, wasNoted: true }
const other = { code: '2', text: '装修', checked: false, wasNoted: false }

test.each([
  ['出租', noted, other, false],
  ['', noted, other, false],
  ['出租;周六再来', noted, other, true],
  ['出租;装修', noted, other, true],
  ['出租', noted, { ...other, checked: true }, true],
  ['', { ...noted, checked: false }, other, true],
])('the remark %j with the tags %o and %o holds entries of the user: %s', (remark, one, two, isOwn) => {
  expect(isOwnRemark(remark, [one, two])).toBe(isOwn)
})

test.each([
  ['', '装修', '装修'],
  ['父母住', '装修', '父母住;装修'],
  ['父母住;装修', '父母住', '装修'],
  ['父母住;装修', '装修', '父母住'],
  ['说是在装修中', '装修', '说是在中'],
])('in a remark that is one text, %j, a tap on %s leaves %j', (remark, phrase, expected) => {
  expect(togglePhrase(remark, phrase)).toBe(expected)
})

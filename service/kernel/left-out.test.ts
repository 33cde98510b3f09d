/*
 * Cuts the words that leave something out of a whole question with `WITHOUT`, then checks which
 * names `namedIn` and `eachNamed` get from them.
 */
import { expect, test } from 'vitest'
import { eachNamed } from './each-named'
import { namedIn, WITHOUT } from './left-out'

test.each([
  ['what did we spend in october without rent and salaries', ['rent', 'salaries']],
  ['how much did we spend on everything but salaries in October', ['salaries']],
  ['besides the rent, delivery and power last month', ['rent', 'delivery', 'power']],
  ['october e betan ar bhara bade koto kharoch', ['betan', 'bhara']],
  ['বেতন আর ভাড়া ছাড়া কত খরচ', ['বেতন', 'ভাড়া']],
  ['how much did we sell without Jamuna and who owes us', ['Jamuna']],
  ['how bad was October, but how was November', []],
  ['we sold more but costs rose', []],
])('“%s” leaves out %j', (text, named) => {
  // Without a match an empty text goes on, which must name nobody.
  const [without = ''] = WITHOUT.exec(text.normalize('NFKC')) ?? []
  // NFKC splits letters such as “ড়” in two, so the expected names need it too.
  expect(eachNamed(namedIn(without))).toEqual(named.map(one => one.normalize('NFKC')))
})

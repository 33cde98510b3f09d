/*
 * Checks the pure helpers behind the template editor and the text of reference numbers: headings
 * that follow the addressee, keys that stay distinct, and patterns that are filled in.
 */
import { expect, test } from 'vitest'
import type { LetterAsk } from './letter'
import { exampleReference, referenceText } from './reference'
import { askKeyFromLabel, codeText, NEW_TEMPLATE, withAddressee, withNewAsk } from './template-draft'

test('a title that somebody typed stays, whomever the letter is to', () => {
  const { opts } = NEW_TEMPLATE
  const toAnybody = withAddressee(opts, false)
  expect(toAnybody.heading).toBe('TO WHOM IT MAY CONCERN')
  expect(withAddressee(toAnybody, true).heading).toBe('')
  const titled = withAddressee({ ...opts, heading: 'CERTIFICATE' }, false)
  expect(withAddressee(titled, true).heading).toBe('CERTIFICATE')
})

test('no two details share a key, also after one was removed', () => {
  const [first, second, third] = withNewAsk(withNewAsk(withNewAsk([]))) as [LetterAsk, LetterAsk, LetterAsk]
  // The key joins the label's own number and a counter: "Detail 1" gives "detail1", then 1.
  expect([first.key, third.key]).toEqual(['detail11', 'detail33'])
  // Two asks remain, so the label is "Detail 3" again; "detail33" is taken and the counter moves
  // on to "detail34".
  const keys = withNewAsk([second, third]).map(({ key }) => key)
  expect(new Set(keys).size).toBe(3)
  expect(askKeyFromLabel('2nd TRAVEL date!')).toBe('ndTravelDate')
  expect(codeText('ab-c 12!', 6)).toBe('ABC12')
})

test('a reference fills every token of its pattern', () => {
  const style = { pattern: '{CO}-{CO}/{TYPE}/{YY}{MM}/{SEQ}', co: '', digits: 4 }
  expect(exampleReference(style)).toBe('CO-CO/NOC/2610/0001')
  // `digits` is a minimum width: 312 keeps its three digits though only one is asked for.
  expect(referenceText({ ...style, digits: 1 }, { code: 'EXP', day: '2027-01-02', seq: 312 })).toBe(
    'CO-CO/EXP/2701/312',
  )
})

/*
 * Guards the text tables: keys must be unique across them, and translations must be in Bangla
 * script with matching placeholders.
 */
import { expect, test } from 'vitest'
import { textTables } from './texts'

test('no key stands in two tables', () => {
  const keys = textTables.flatMap(({ en }) => Object.keys(en))
  // `indexOf` finds the first place of a key, so a key standing at any later place is a repeat and
  // is left in the result.
  expect(keys.filter((key, at) => keys.indexOf(key) !== at)).toEqual([])
})

test('every Bangla text says in Bangla what its English one says, with the same placeholders', () => {
  const wrong = textTables.flatMap(({ en, bn }) => {
    const english: Record<string, string> = en
    return Object.entries(bn).filter(
      ([key, text]) => !/[ঀ-৿]/.test(text) || placeholdersOf(text) !== placeholdersOf(english[key]),
    )
  })
  expect(wrong).toEqual([])
})

/**
 * Sorted and without repeats, so a translation may move a placeholder or use it twice. A key
 * without an English text gives `undefined`, which never equals a string, so it is reported as
 * well.
 */
const placeholdersOf = (text: string | undefined) =>
  text && [...new Set(text.match(/\{\w+\}/g))].sort().join(' ')

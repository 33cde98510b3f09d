/*
 * Pins how many signatures `bookView` asks for on a circulated resolution, with books that differ
 * only in their directors and `sigQuorum`.
 */
import { expect, test } from 'vitest'
import { bookView } from './book-view'
import { testBook } from './decisions/testing'

test('a circulated resolution passes with more than half of the directors, two at least, or as the Articles say', () => {
  const { people, settings } = testBook()
  const needed = (directors: number, sigQuorum = 0) => {
    const offices = people.slice(0, directors).map(({ id }) => ({
      ...{ id, holderId: id, role: 'director' as const, from: '2024-03-10', to: '' },
    }))
    return bookView(testBook({ offices, settings: { ...settings, sigQuorum } }), '2026-12-24').signatureQuorum
  }
  // Four directors need floor(4 / 2) + 1 = 3; a single one still needs two.
  expect([1, 2, 3, 4].map(directors => needed(directors))).toEqual([2, 2, 2, 3])
  expect(needed(4, 4)).toBe(4)
})

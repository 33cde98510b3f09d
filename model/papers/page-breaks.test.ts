/*
 * Checks where `cutIntoPages` ends a page, with strips written as letters. Each letter is ten
 * points high, so a page of 40 holds four.
 */
import { expect, test } from 'vitest'
import { cutIntoPages } from './page-breaks'
import { type Strip, strip } from './strip'

/** A letter a strip of ten points: ~ joins it to the one before, / begins a page above it, and H is the head of rows. */
function pagesOf(text: string, height = 40) {
  const head = [named('H')]
  const strips = [...text.matchAll(/([~/]?)([a-zA-Z])/g)].flatMap(([, sign, name = '']) => [
    ...(sign === '/' ? [strip(0, [], { beginsPage: true })] : []),
    { ...named(name), isJoined: sign === '~', ...(/[r-z]/.test(name) && { head }) },
  ])
  return cutIntoPages(strips, height).map(page => page.map(nameOf).join(''))
}

/**
 * The name travels as the fill of a box, from where `nameOf` reads it back, also for a head that
 * was repeated.
 */
const named = (name: string): Strip =>
  strip(10, [{ kind: 'box', x: 0, y: 0, width: 0, height: 10, fill: name }])
const nameOf = ({ marks: [mark] }: Strip) => (mark?.kind === 'box' ? mark.fill : '')

// In `abcd~e~f` the page may not end before e or f, so d moves along with them. In `Hr~stuvw` the
// repeated head takes ten points of the second page, which leaves room for three rows.
test.each([
  ['abc', ['abc'], 'what fits is one page'],
  ['abcdef', ['abcd', 'ef'], 'the rest goes on'],
  ['abcd~e~f', ['abc', 'def'], 'a signature takes the last line along'],
  ['ab~c~d~e~f', ['a', 'bcde', 'f'], 'what is joined, but longer than a page, is cut after all'],
  ['Hr~stuvw', ['Hrst', 'Huvw'], 'the head of a table stands again above its rows'],
  ['a/b', ['a', 'b'], 'a new page where somebody wanted one'],
])('%s is cut into %j: %s', (strips, pages) => expect(pagesOf(strips)).toEqual(pages))

test('a new page at the end holds nothing, and two leave one blank', () => {
  const begins = () => strip(0, [], { beginsPage: true })
  expect(cutIntoPages([named('a'), begins()], 40)).toHaveLength(1)
  expect(cutIntoPages([named('a'), begins(), begins()], 40)).toHaveLength(2)
  expect(cutIntoPages([named('a'), begins(), begins(), named('b')], 40)).toHaveLength(3)
  // Even a paper with nothing in it has one page.
  expect(cutIntoPages([], 40)).toEqual([[]])
})

test('the space above what begins a page is left out', () => {
  // With its space b would end at 45, so it moves on. Without that space b, c and d take 30 of the
  // next page; with it they would need 55.
  const far = { ...named('b'), above: 25 }
  expect(cutIntoPages([named('a'), far, named('c'), named('d')], 40).map(page => page.length)).toEqual([1, 3])
})

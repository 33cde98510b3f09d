/*
 * Runs the same change twice, first undone by an error and then committed, and reads through
 * `keptWhile` between the writes. The counter in the read tells an answer that was kept from one
 * read anew.
 */
import { expect, test } from 'vitest'
import { openTestCompany } from '../testing'
import type { ReadCall } from './call'
import { keptWhile } from './kept-while'
import { kind } from './store/kind'

const Titles = kind<{ text: string }>('kept_title', { area: null })
const Others = kind<{ text: string }>('kept_other', { area: null })

test('what was kept follows each write of its kinds, and is as before when they are undone', () => {
  const company = openTestCompany({ more: [{ name: 'test', methods: {}, kinds: [Titles, Others] }] })
  let reads = 0
  const title = keptWhile([Titles], (call: ReadCall) => {
    reads++
    return call.records(Titles).get('1')?.text
  })
  const change = (end = () => {}) =>
    company.inside(call => {
      const seen = [title(call)]
      for (const text of ['Weaver', 'Dyer']) {
        call.records(Titles).put({ id: '1', text })
        seen.push(title(call))
        // it doesn't hang on these
        call.records(Others).add({ text })
        seen.push(title(call))
      }
      // Still inside the change: what is thrown here takes back both titles.
      end()
      return seen
    })
  const fail = () => {
    throw new Error('undone')
  }
  expect(() => change(fail)).toThrow('undone')
  expect(company.inside(title)).toBe(undefined)
  // One read before the writes and one after each of the two titles; neither the other kind nor
  // the undoing costs another.
  expect(reads).toBe(3)
  expect(change()).toEqual([undefined, 'Weaver', 'Weaver', 'Dyer', 'Dyer'])
  expect(company.inside(title)).toBe('Dyer')
  company.close()
})

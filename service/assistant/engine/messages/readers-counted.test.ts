/*
 * Checks which group and what number are read from orders in English, Bangla and Bangla in Latin
 * letters, and that near misses give nothing.
 */
import { expect, test } from 'vitest'
import { readersCounted } from './readers-counted'

test.each([
  ['tell both supervisors the power is off', 'supervisors', 2],
  ['tell my three line leaders to come', 'line leaders', 3],
  ['remind both sales people to call', 'sales', 2],
  ['dui supervisor ke bolo 4 tar moddhe hisab dite', 'supervisors', 2],
  ['আমার দুইজন সুপারভাইজারকে বলো হিসাব দিতে', 'supervisors', 2],
  // these name whom they mean, or count something else
  ['tell both rafi and nila to come', undefined, undefined],
  ['tell rafi two supervisors are away', undefined, undefined],
])('“%s” is for %s, %s of them', (text, group, many) => {
  const counted = readersCounted(text.normalize('NFKC'))
  // Where nothing is read, both values come out undefined, as the last two rows expect.
  expect([counted?.group, counted?.many]).toEqual([group, many])
})

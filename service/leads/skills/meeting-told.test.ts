/*
 * Checks how messages about a meeting are sorted into held, missed by the customer, or not held,
 * both with a lead named and right after one. Each text is normalised to NFKC first, since the
 * functions under test do not do so themselves.
 */
import { expect, test } from 'vitest'
import { meetingTold, metThem } from './meeting-told'

test.each([
  ['azad er sathe meeting hoise, order dibe', 'it took place'],
  ['azad er sathe meeting hoye geche, sample pathate hobe', 'it took place'],
  ['azad er sathe meeting hoy nai, uni ashen nai', 'they didn’t come'],
  ["the meeting with azad didn't happen, he never showed up", 'they didn’t come'],
  ['azad meeting e ashe nai', 'they didn’t come'],
  ['azad er meeting chilo kal, uni asen nai', 'they didn’t come'],
  // who called it off is still to be asked
  ['azad er sathe meeting hoy nai', 'it wasn’t held'],
  ['আজাদের সাথে মিটিং হয়নি', 'it wasn’t held'],
  ["meeting with azad didn't happen", 'it wasn’t held'],
  ['azad er sathe kalker meeting ta hoye gese, mark kore rakho', 'it took place'],
  ["mark yesterday's meeting with azad as done", 'it took place'],
  ['kader sathe meeting hoise kintu order dey nai', undefined],
  ['azad er sathe meeting hoise ki', undefined],
])('“%s” tells that %s', (text, went) => {
  // The optional chaining lets undefined stand for “nothing was told”, as for the rows that ask
  // with “kader” or “ki”.
  expect(meetingTold(text.normalize('NFKC'))?.went).toBe(went)
})

// “he came late to work” must give nothing: the pattern has to fit to the end of the message, and
// “late to work” is left over.
test.each([
  ['he came', 'it took place'],
  ['uni ashchilen, attended likhe dao', 'it took place'],
  ['mark it as attended', 'it took place'],
  ["they didn't show up", 'they didn’t come'],
  ['উনি আসেননি', 'they didn’t come'],
  ['did he come?', undefined],
  ['he came late to work', undefined],
])('right after a lead, “%s” tells that %s', (text, went) => {
  expect(metThem(text.normalize('NFKC'))?.went).toBe(went)
})

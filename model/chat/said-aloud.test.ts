/*
 * Checks that saidAloud turns an order to explain or apologise into the words themselves, and that
 * onlyTopic gives a topic only when nothing more is said.
 */
import { expect, test } from 'vitest'
import { onlyTopic } from './only-topic'
import { saidAloud } from './said-aloud'

// The last row stays because “will” stands between “and” and “say”, which SAY doesn't allow.
test.each([
  ['close December, and say why: the auditors come', 'close December: the auditors come'],
  ['the costing will be late and say sorry', 'the costing will be late. Sorry!'],
  ['the samples came and tell him thanks', 'the samples came. Thank you!'],
  ['I am sorry and will say why on Sunday', 'I am sorry and will say why on Sunday'],
])('of “%s”, they read “%s”', (typed, read) => expect(saidAloud(typed)).toBe(read))

test.each([
  ['about the bKash statement', 'the bKash statement'],
  ['azad bhai er meeting niye', 'azad bhai er meeting'],
  ['about the meeting, I am late', undefined],
  ['about the meeting I can’t come', undefined],
  ['about it', undefined],
])('“%s” only names %s', (said, topic) => expect(onlyTopic(said)).toBe(topic))

/*
 * Checks that readPayProposal takes a sentence about pay apart and leaves another kind of sentence
 * alone.
 */
import { expect, test } from 'vitest'
import { readPayProposal } from './pay-proposal'

// One row for each wording the pattern knows: a promotion, a single increment and a yearly batch.
test.each([
  [
    'Farhana Akter proposes promoting Rubel Mia to Grade 4 from 1 Jan 2027: ৳42,000 to ৳50,000 gross, outside the band.',
    ['Promote Rubel Mia to Grade 4', 'Farhana Akter', '1 Jan 2027', true, '৳42,000 → ৳50,000'],
  ],
  [
    'Imran Khan proposes an increment for Priya Saha from 1 Feb 2027.',
    ['Increment for Priya Saha', 'Imran Khan', '1 Feb 2027', false, ''],
  ],
  [
    'Farhana Akter proposes 12 yearly increments from 1 Jul 2027: ৳84,000 in total.',
    ['12 yearly increments', 'Farhana Akter', '1 Jul 2027', false, '৳84,000'],
  ],
])('%s', (text, expected) => {
  // Object.values follows the order in which readPayProposal writes its fields, so moving a field
  // there breaks these rows though no value changed.
  const proposal = readPayProposal(text)
  expect(proposal && Object.values(proposal)).toEqual(expected)
})

test('anything else stays as it was written', () => {
  expect(readPayProposal('Rafi Ahmed asks for casual leave')).toBeUndefined()
})

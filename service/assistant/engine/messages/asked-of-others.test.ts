/*
 * Pins how a message that passes on a question is worded for whoever receives it. Each row pairs
 * the words to be passed on with the exact text expected, and one shared body wraps the first in a
 * message and compares the result with the second.
 */
import { expect, test } from 'vitest'
import { withQuestionMark } from './asked-of-others'

test.each([
  ['why line 3 stopped', 'can you tell me why line 3 stopped?'],
  ['how much we have in the bank', 'can you tell me how much we have in the bank?'],
  ['how many pieces line 2 did yesterday', 'can you tell me how many pieces line 2 did yesterday?'],
  ['how many pieces did line 2 do', 'how many pieces did line 2 do?'],
  [
    'if the samples are ready and when i can pick them up',
    'can you tell me if the samples are ready and when i can pick them up?',
  ],
  ['how much money do we have', 'how much money do we have?'],
  ['what golam mostafa said about it', 'can you tell me what golam mostafa said about it?'],
  ['what did azad say', 'what did azad say?'],
  [
    'when the new thread comes, we have only 2 days left',
    'can you tell me when the new thread comes? We have only 2 days left',
  ],
  ['how many rolls are left, the buyer is waiting', 'how many rolls are left? The buyer is waiting'],
  [
    'when the buyer comes. he has time tomorrow',
    'can you tell me when the buyer comes? He has time tomorrow',
  ],
  // whoever reads it is put in for “she” later
  ['if she can come, i need her', 'if she can come. I need her'],
  ['whether the return is filed, the 17th is a sunday', 'whether the return is filed. The 17th is a sunday'],
  ['if her raise is approved, else i leave it', 'if her raise is approved. Else i leave it'],
  ['if the money came, nakshi promised it', 'if the money came. Nakshi promised it'],
  ['if the slips are sent, people ask me', 'if the slips are sent. People ask me'],
  ['if we may hire two, nusrat says we are slow', 'if we may hire two. Nusrat says we are slow'],
  ['whether anika stays, her probation ends soon', 'whether anika stays. Her probation ends soon'],
  ['if delwar is reliable, he wants a loan', 'if delwar is reliable. He wants a loan'],
  // no reason stands behind these
  ['if the buyer comes, he must wait', 'if the buyer comes, he must wait'],
  [
    'when the labels, boxes and cartons are ready',
    'can you tell me when the labels, boxes and cartons are ready?',
  ],
])('whoever is asked “%s” reads “%s”', (what, read) => {
  // The second argument repeats the same words after "ask lipi", as the sender would have typed
  // them, so both must come from one `what`.
  const use = { id: 'a', skill: 'message_send', values: { who: 'Lipi Akter', what } }
  expect(withQuestionMark(use, `ask lipi ${what}`).values.what).toBe(read)
})

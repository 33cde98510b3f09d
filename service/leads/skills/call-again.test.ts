/*
 * Checks which sentences `callPlanned` reads as a plan to call the lead just spoken of, and which
 * it leaves alone.
 */
import { expect, test } from 'vitest'
import { callPlanned } from './call-again'

test.each([
  ['kal phone dibo, bikal 3 tay', { day: 'kal', time: 'bikal 3 tay' }],
  ['আজ না, কাল ফোন দেব, বিকাল ৩টায়', { day: 'কাল', time: 'বিকাল ৩টায়' }],
  ["not today, i'll call tomorrow at 3 pm", { day: 'tomorrow', time: '3 pm' }],
  // somebody else, or a question
  ["i'll call azad rahman tomorrow at 3 pm", undefined],
  ['kal phone dibo?', undefined],
])('“%s” right after a lead plans %j', (said, planned) => {
  // Letters such as “য়” can be encoded in two ways, so the expected texts are normalized just
  // like the sentence; otherwise equal-looking words would differ.
  const expected = planned && JSON.parse(JSON.stringify(planned).normalize('NFKC'))
  expect(callPlanned(said.normalize('NFKC'))).toEqual(expected)
})

/*
 * Checks what howLongBefore takes a reminder to be counted from, in English and in Bangla typed in
 * Latin letters.
 */
import { expect, test } from 'vitest'
import { howLongBefore } from './how-long-before'

// An empty what means the wish matched but names nothing beyond "that"; undefined for isEnd means
// no wish was read at all. "Put a task for me to do her review a week before" is first rewritten
// to "remind me to do her review a week before", which gives the empty one.
test.each([
  ['Does the fire licence end? Remind me a week before', 'the fire licence', true, undefined],
  ['when does the fire licence end? remind Farhana 2 weeks before', 'the fire licence', true, 'Farhana'],
  ['when is the VAT return due, remind me 3 days before it', 'the VAT return', false, undefined],
  ['fire licence kobe sesh? ek soptah age mone koriye dio', 'fire licence', true, undefined],
  // of what was told before
  ['is it late? remind me a day before', undefined, undefined, undefined],
  ['put a task for me to do her review a week before', '', false, undefined],
  ['remind me two days before to check the file', '', false, undefined],
  ["remind me on Nafisa's first day to give her the card", 'Nafisa', false, undefined],
  ['Rahima r prothom din e amake mone koriye dio or card dite', 'Rahima', false, undefined],
  ['add a task to order the cake 2 days before Eid', undefined, undefined, undefined],
])('“%s” names before what', (text, what, isEnd, who) => {
  const before = howLongBefore(text)
  expect([before?.what, before?.isEnd, before?.who]).toEqual([what, isEnd, who])
})

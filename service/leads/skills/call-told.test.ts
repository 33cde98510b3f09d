/*
 * Checks how callTold and surelyOfLead take apart what somebody tells of a call, in English, in
 * Bangla and in Bangla typed with Latin letters. A table row holds the sentence, then the parts it
 * has to give, and whatever a row leaves out must not be found either. Days and times are expected
 * as words, since nothing here turns them into dates.
 */
import { expect, test } from 'vitest'
import { callTold, surelyOfLead } from './call-told'

// An undefined outcome means that the sentence doesn't settle it, and then the words have to
// survive in the note. Where a row has no third value, a note that turns up fails it.
test.each([
  ['called nur jahan no interest', 'not interested'],
  ['nur jahan k call dilam, interested na, dam beshi', 'not interested', 'dam beshi'],
  ['nur jahan isn’t interested any more, too expensive', 'not interested', 'too expensive'],
  ['called nur jahan, she is not much interested', 'not interested'],
  ['nur jahan কে কল দিলাম, আগ্রহী নন', 'not interested'],
  ['called nur jahan not sure interested', undefined, 'not sure interested'],
  ['called nur jahan, not interested in blue, wants red', undefined, 'not interested in blue, wants red'],
  ['called nur jahan interested wants 500 blue 280tk', 'interested', 'wants 500 blue 280tk'],
  ['called nur jahan, he wants to see samples', 'interested', 'he wants to see samples'],
  ['Log a call with nur jahan: busy, he asked for the catalogue', 'busy', 'he asked for the catalogue'],
  ['nur jahan phone dhore na, lead ta bondho koro', 'no answer'],
  ['i called nur jahan twice today, nobody picks up', 'no answer', 'twice today'],
  ['nur jahan won’t order, too dear', 'not interested', 'won’t order, too dear'],
  ['nur jahan raji hoise, sample chay', 'interested', 'sample chay'],
  ['log a call: spoke to nur jahan, she wants samples', 'interested', 'she wants samples'],
  // they want it, and maybe not from us
  ['nur jahan bolse dam beshi, onno jaygay dekhbe', undefined, 'bolse dam beshi, onno jaygay dekhbe'],
  ['nur jahan interested na akhon, march e call dibo', 'call back', 'interested na akhon, march e call dibo'],
])('“%s” is a call that ended with: %s', (text, outcome, note?: string) => {
  // The empty object lets a sentence that callTold gives up on fail at the comparisons, as its
  // lead is missing, and not at the destructuring. A day or time stays in the rest, so “march e
  // call dibo” must give call back without a day.
  const { outcome: heard, ...told } = callTold(text.normalize('NFKC')) ?? {}
  expect(heard).toBe(outcome)
  expect(told).toEqual({ lead: 'nur jahan', ...(note && { note }) })
})

// After the outcome come day, time and note. An hour without a day means today, as in “busy till
// 4”, and a bare 11 becomes “at 11”. Spans are counted in figures: “ek soptaho pore” gives “in 1
// week”.
test.each([
  ['called shahidul no answer. call again sunday 11', 'no answer', 'sunday', 'at 11'],
  ['shahidul busy, call again sunday 11am', 'busy', 'sunday', '11am'],
  ['called shahidul - didnt pick up. will try sun 11am', 'no answer', 'sun', '11am'],
  ['called shahidul, no answer, again in 5 days', 'no answer', 'in 5 days'],
  ['shahidul ke phone disi, line busy silo, kal 3tay abar dibo', 'busy', 'kal', '3tay'],
  ['shahidul ফোন ধরেনি, রবিবার আবার কল দেব', 'no answer', 'রবিবার'],
  ['shahidul busy, said after 6pm', 'busy', 'today', '6pm'],
  ['shahidul busy till 4', 'busy', 'today', 'at 4'],
  ['called shahidul, he wants a call back sunday after 4', 'call back', 'sunday', 'at 4'],
  ['shahidul ke phone dilam, bollo robibar 2 tar por phone dite', 'call back', 'robibar', '2 tar'],
  ['shahidul ব্যস্ত ছিলেন, বিকেল ৫টার পর দিতে বললেন', 'busy', 'today', 'বিকেল ৫টার'],
  ['shahidul robibar phone dite bolse', 'call back', 'robibar'],
  ['shahidul bolse ek soptaho pore phone dite', 'call back', 'in 1 week'],
  ['shahidul ২ সপ্তাহ পর ফোন দিতে বললেন', 'call back', 'in 2 weeks'],
  // what they named before is the day
  ['shahidul said sunday is fine, call him at 11', 'call back', 'sunday', 'at 11', 'said sunday is fine'],
  [
    'shahidul said they are busy, push it to 1 march',
    'call back',
    '1 march',
    undefined,
    'said they are busy',
  ],
  // at what time is asked
  ['shahidul er phone bondho, bikale abar', 'switched off', 'today', 'bikale'],
  ['shahidul busy, call back tomorrow afternoon', 'busy', 'tomorrow afternoon', 'afternoon'],
])('“%s” says when to call again', (text, outcome, day, time?: string, note?: string) => {
  const told = callTold(text.normalize('NFKC'))
  // Day and time are normalized like the sentence, or the same Bangla letters in another Unicode
  // form would count as different.
  expect(told).toEqual({
    lead: 'shahidul',
    outcome,
    ...(note && { note }),
    day: day.normalize('NFKC'),
    ...(time && { time: time.normalize('NFKC') }),
  })
})

// Neither the dot behind “Md” nor a hyphen between letters ends the name, while a colon or a
// spaced dash does. The same wish for aprons is “interested” alone, but “call back” once a day to
// call again is named.
test.each([
  ['log a call with Md. Harun-or-Rashid: he wants 20 aprons, call again on Monday', 'call back', 'Monday'],
  ['log a call with Md. Harun-or-Rashid - he wants 20 aprons', 'interested'],
])('“%s” names him in full', (text, outcome, day?: string) => {
  const values = { lead: 'Md. Harun-or-Rashid', note: 'he wants 20 aprons', outcome, ...(day && { day }) }
  expect(surelyOfLead(text)).toEqual(values)
})

// “Wants” alone proves no customer: it takes an amount of goods, or something like samples or a
// price, and “a day off” is neither.
test('what a colleague wants is no call with a lead', () => {
  expect(surelyOfLead('I called Rubel, he wants a day off')).toBeUndefined()
})

// The business stands in for the lead only where the person is nobody in particular, like “the
// lady”; a real name wins over it.
test.each([
  ['called the lady from Noor Fashion, she is interested', 'noor fashion'],
  ['called nur jahan from Noor Fashion, she is interested', 'nur jahan'],
])('“%s” was a call with %s', (text, lead) => {
  expect(callTold(text)?.lead?.toLowerCase()).toBe(lead)
})

/*
 * Pins the words on the save button, what is sent for a call, and the reasons offered for an
 * outcome. The clock stands still at 15:00 in Dhaka, so expected times can be written out: an hour
 * later is 4:00 pm. `button` asks `missingIn` before `saveLabel`, so one table covers both what
 * holds a save back and what it will do.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ASK_AGAIN_REASON } from '../../../model/leads/call-log'
import type { Lead } from '../../../model/leads/lead'
import { aBoot, aLead } from '../testing'
import { leadJourney } from '../words/lead-journey'
import { callLog } from './call-log'
import { type CallLogForm, emptyForm } from './call-log-form'
import { reasonLabel, reasonsFor } from './reasons'
import { missingIn, saveLabel } from './save-check'

// Tuesday 1 December 2026, three in the afternoon in Dhaka
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-01T09:00:00Z') }))

/**
 * The one question is required for 'int' alone. That is why interest without a Budget is held up,
 * while a call back goes through without it.
 */
const journey = leadJourney(
  aBoot([], { questions: [{ q: 'Budget', options: ['Small', 'Large'], req: ['int'] }] }),
)
const button = (form: Partial<CallLogForm>, lead: Partial<Lead> = {}) => {
  const [told, about] = [{ ...emptyForm(), ...form }, aLead(lead)]
  return missingIn(told, about, journey) ?? saveLabel(told, about, journey)
}
const [yes, no] = [{ reached: 'yes' }, { reached: 'no', outcome: 'na' }] as const
const known = { profile: { Budget: 'Small' } }

// Some cases guard against leftovers. A `when` of 'pick' doesn't hold up interest in a demo, but
// an answer open in `editing` does, although everything is filled in. After four calls saving
// closes the lead, unless its stage is 'Nurture'.
test.each<[string, Partial<CallLogForm>, Partial<Lead>?]>([
  ['Choose an answer above', yes],
  ['Choose what’s next', { ...yes, outcome: 'int' }],
  ['Pick the meeting time above', { ...yes, outcome: 'int', next: 'booked' }],
  ['Add “Budget” to save', { ...yes, outcome: 'int', next: 'demo' }],
  ['Save and ask for a time', { ...yes, outcome: 'int', next: 'demo' }, known],
  ['Choose an answer above', { ...yes, outcome: 'int', next: 'demo', editing: 'reach' }, known],
  ['Save and ask for a time', { ...yes, outcome: 'int', next: 'demo', when: 'pick' }, known],
  ['Pick a time above', { ...yes, outcome: 'cb' }],
  ['Save and call back today 4:00 pm', { ...yes, outcome: 'cb', when: '1h' }],
  ['Pick a reason above', { ...yes, outcome: 'not' }],
  ['Save and ask again in 1 month', { ...yes, outcome: 'not', reason: ASK_AGAIN_REASON }],
  ['Pick a date above', { ...yes, outcome: 'not', reason: ASK_AGAIN_REASON, revisit: 'pick' }],
  ['Save: next try is automatic', no],
  ['Pick a time above', { ...no, when: 'pick' }],
  ['Save: next try tomorrow 10:00 am', { ...no, when: 'tom' }],
  ['Save and close the lead', no, { callsMade: 4 }],
  ['Save: next try is automatic', no, { callsMade: 4, stage: 'Nurture' }],
])('the button says “%s”', (text, form, lead) => expect(button(form, lead)).toBe(text))

// Budget is 'Small' on the lead already, so only Size goes into `profile`. Sending details sets a
// call back for ten the next morning, and '2w' from 1 December comes to the 15th, also at ten.
test('what is sent says only what belongs to the answers', () => {
  const log = (form: Partial<CallLogForm>) => callLog({ ...emptyForm(), ...form }, aLead(known))
  expect(
    log({ ...yes, outcome: 'int', next: 'info', answers: { Budget: 'Small', Size: 'Two shops' } }),
  ).toEqual({
    ...{ reached: 'yes', outcome: 'int', next: 'info', note: '', startedAt: '2026-12-01T15:00:00' },
    ...{ profile: { Size: 'Two shops' }, callBackAt: '2026-12-02T10:00:00' },
  })
  expect(log({ ...yes, outcome: 'not', reason: ASK_AGAIN_REASON, revisit: '2w' })).toMatchObject({
    ...{ lost: ASK_AGAIN_REASON, revisitAt: '2026-12-15T10:00:00' },
  })
})

test('reasons fit what was said', () => {
  const all = [
    'No contact after 5 tries',
    'Duplicate',
    ASK_AGAIN_REASON,
    'Price too high',
    'Unqualified – too far',
  ]
  // For 'not', asking again comes first and only once, though `all` holds it as well. The
  // duplicate and the no-contact reason are offered for neither outcome.
  const labels = (outcome: 'not' | 'unq') => reasonsFor({ ...emptyForm(), outcome }, all).map(reasonLabel)
  expect(labels('not')).toEqual(['Not now, ask again later', 'Price too high'])
  expect(labels('unq')).toEqual(['Too far'])
  expect(reasonLabel('Unqualified')).toBe('Unqualified')
})

/*
 * Puts short follow-ups in English and Bangla to a made-up skill and checks the exact slot and
 * option that choiceAsked finds for them. Questions that carry their own subject must be turned
 * down by asksWhoApproves.
 */
import { expect, test } from 'vitest'
import { oneOf, skill } from '../../../kernel/skill'
import { asksWhoApproves, choiceAsked } from './asked-of-it'

/**
 * “late” is the only state here, so “any open ones?” fits the pattern for states and still gives
 * undefined, as no option answers to it.
 */
const filings = skill({
  name: 'filings',
  title: 'Look which filings are due',
  module: 'compliance',
  by: 'people.get',
  asked: ['Which filings are due?'],
  takes: {
    state: oneOf('how they stand', { late: ['deri', 'দেরি', 'লেট'] }),
    about: oneOf('what else', { approver: ['who approves'] }),
  },
  run: async () => ({ text: '' }),
})

test.each([
  ['any late?', { state: 'late' }],
  ['and which are late', { state: 'late' }],
  ['kono ta late?', { state: 'late' }],
  ['কোনোটা কি লেট?', { state: 'late' }],
  ['any open ones?', undefined],
  ['any late yesterday?', undefined],
  ['who has to approve it?', { about: 'approver' }],
  ['কার অনুমোদন লাগবে?', { about: 'approver' }],
  ['kar approve kora baki?', { about: 'approver' }],
  ["who hasn't approved it yet", { about: 'approver' }],
  ['who approved it?', undefined],
])('right after some filings, “%s” asks %j of those', (text, choice) => {
  expect(choiceAsked(filings, text)).toEqual(choice)
})

test('who approves leave, or who wants an approval, says itself what it is about', () => {
  for (const text of ['who approves my leave?', 'কার কী অনুমোদন লাগবে?', 'who needs my approval'])
    expect(asksWhoApproves(text)).toBe(false)
})

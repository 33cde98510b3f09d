/*
 * Sends whole requests through runVexo and looks for the expected date in what comes back, to
 * check that the wording of a sentence decides whether a day is read ahead or back. From 1
 * December, Sunday is 6 December for whoever is joining and 29 November for whoever joined. One
 * staffed company serves all the cases, so they share its state.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** On Tuesday 1 December */
test.each([
  // what is planned lies ahead, and what was done behind
  ['tanvir', 'নতুন কেউ কি রবিবার জয়েন করছে?', '6 Dec'],
  ['tanvir', 'robibar notun keu join korche?', '6 Dec'],
  ['tanvir', 'who joined on sunday', '29 Nov'],
  ['tanvir', "who's starting on sunday", '6 Dec'],
  ['tanvir', 'who took leave on sunday', '29 Nov'],
  ['tanvir', 'who is off on the 2nd', '2 Dec'],
  ['tanvir', 'anyone on leave 27th?', '27 Dec'],
  ['tanvir', 'who was off on the 27th', '27 Nov'],
  ['tanvir', 'who was on leave over the weekend', '27 Nov'],
  ['tanvir', 'who will be on leave in september', 'September 2027'],
  ['tanvir', 'who had leave in september', 'September 2026'],
  ['tanvir', 'which holidays are in september', 'of 2027'],
  // a day that was missed, though the leave is wanted now
  ['rafi', 'kal amar jor chilo, ashte pari nai, sick leave diye den', 'Mon 30 Nov'],
  ['rafi', 'রবিবার আমার জ্বর ছিল, অসুস্থতার ছুটি দিয়ে দাও', 'Sun 29 Nov'],
  ['rafi', 'i was out sick sunday and monday, please enter sick leave', '29 Nov – 30 Nov'],
  ['rafi', 'robibar doctor dekhabo, sick leave lagbe', 'Sun 6 Dec'],
  ['tanvir', 'রাফি রবিবার আসে নাই, জ্বর ছিল, ওর ছুটি দিয়ে দাও', 'Sun 29 Nov'],
  // on a Tuesday, the next one
  ['rafi', 'i need tuesday off, casual leave', 'Tue 8 Dec'],
])('%s’s “%s” is about %s', async (who, text, day) => {
  const { reply, events } = await runVexo(company, who, text)
  // A day may stand in the reply or only among the arguments of a card to confirm, so both are
  // gathered into one text; a card without arguments adds nothing.
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(`${reply.text} ${cards.flatMap(({ args = [] }) => args.map(({ v }) => v)).join(' ')}`).toContain(day)
})

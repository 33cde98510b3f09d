/*
 * Runs whole requests against a staffed company to see when words of a record's name are enough to
 * act on that record, and when they must not be. The leads and tasks are made once and shared by
 * all cases, so a changed title can turn the outcome of cases far below. Further cases point at a
 * place in a list told before, or tell what colleagues should answer from what they shouldn't.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const ayesha = company.as('ayesha')
  const { id: teamId } = await ayesha.rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  await ayesha.rpc('leads.add', { name: 'Bengal Catering', phone: '01711000001', channel: 'Referral' })
  // His business has no word in common with his name, so “give sylhet tea lounge to ayesha” can
  // find him by the business alone.
  const asif = {
    name: 'Asif Chowdhury',
    business: 'Sylhet Tea Lounge',
    phone: '01711000002',
    channel: 'Referral',
  }
  await ayesha.rpc('leads.add', asif)
  const titles = ['Costing for the spring polo', 'Fire doors and exit signs', 'Care labels']
  // Saved one after another, since the order settles which task is OPS-2. They fall due on 2, 3
  // and 4 December; the zero in the date holds for up to eight titles.
  for (const [place, title] of titles.entries())
    await ayesha.rpc('projects.issue.save', {
      ...{ teamId, title, assigneeId: company.ids.ayesha, due: `2026-12-0${place + 2}` },
    })
  // These belong to nobody and share words such as “interview”, “overtime” and “new operator” with
  // requests below that mean something else.
  for (const title of [
    'Interview twelve workers from each line',
    'Plan overtime for the last week',
    'Train the new operators on flatlock',
  ])
    await ayesha.rpc('projects.issue.save', { teamId, title })
})
afterAll(() => company.close())

test.each([
  ['spring polo er costing ta robibar e niye jao', 'item_due', 'Costing for the spring polo'],
  ['push the polo costing to 5 jan', 'item_due', 'Costing for the spring polo'],
  ['fire door er kaj ar 2 din lagbe', 'item_due', 'Fire doors'],
  ['কেয়ার লেবেলের কাজটা শেষ', 'item_status', 'Care labels'],
  ['add a note on the fire doors thing: the officer comes back', 'item_note', 'Fire doors'],
  ["the fire doors won't be ready by the 3rd, make it 10 december", 'item_due', 'Fire doors'],
  ['fire door 3 tarikh er moddhe hobe na, 10 tarikh koro', 'item_due', 'Fire doors'],
  ['two fire doors hang, three are missing. note it on the task', 'item_note', 'Fire doors'],
  ['give bengal catering to ayesha', 'lead_assign', 'Bengal Catering'],
  ['give sylhet tea lounge to ayesha', 'lead_assign', 'Asif Chowdhury'],
])('“%s” is about what is called so', async (text, skill, named) => {
  const run = await runVexo(company, 'ayesha', text)
  // The whole list is compared, so a second skill that answers as well fails the case.
  expect(answeredBy(company, run)).toEqual([skill])
  expect(JSON.stringify(run.reply)).toContain(named)
})

test.each([
  "don't move the spring polo to sunday",
  'if it rains, move the spring polo to sunday',
  'nobody has finished the fire doors',
  // what somebody does is no name
  'not now, they plan it for april',
  // others are called so
  'delete the spring shirt costing',
  'give Bengal Bakery to ayesha',
  // one word of many, or none but a place in a list
  'cancel the interview with Mou Dutta',
  'the overtime on friday is cancelled',
  'new operator joins on sunday, name Rafi',
  'mark overtime as done',
  'cancel the last one',
  'shesher ta batil koro',
  'শেষেরটা বাতিল করো',
  // makes what they call off
  'cancel the call with Bengal Catering on sunday',
])('“%s” prepares nothing', async text => {
  const { events } = await runVexo(company, 'ayesha', text)
  // Vexo may still reply or ask something; what must not come is a change, whether done or waiting
  // for a yes.
  expect(events.filter(({ t }) => t === 'confirm' || t === 'act')).toEqual([])
})

test.each(['mark the second one as done', 'ditiyo ta shesh', 'দ্বিতীয়টা শেষ'])(
  '“%s” is about the list that was just told',
  async text => {
    // The list has to be told first, and its thread handed on, or “the second one” would point at
    // nothing. Each case starts a thread of its own.
    const { thread } = await runVexo(company, 'ayesha', 'my tasks')
    const { events } = await runVexo(company, 'ayesha', { thread, text })
    expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: 'Move OPS-2 to Done' }))
  },
)

test.each([
  ['notun machine ta line 2 e boshao', false],
  ['push the fabric to line 2', false],
  ['machine nosto', true],
  ['amar line er needle lagbe', true],
  ['who has the keys of the store', true],
])('“%s” is for colleagues to answer: %s', async (text, isForThem) => {
  const run = await runVexo(company, 'rafi', text)
  // Goes by the start of the step's label, so rewording that label makes the `true` cases fail
  // while the `false` ones pass without checking anything.
  expect(run.events.some(event => event.t === 'step' && event.label.startsWith('Look whom to ask'))).toBe(
    isForThem,
  )
})

/*
 * Checks what the skills answer in a company whose books and people have barely begun. The setup
 * enters one rent, one customer, one supplier and one leave request, and leaves the rest open.
 * Each row then asks one skill as one person and matches the text of the reply. The rows share
 * that company, while the last test opens its own and closes it itself.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { poisha } from '../model/poisha'
import { addPlace, openBooks } from './money/testing'
import { openPayingCompany, type PayingCompany } from './payroll/testing'
import { People } from './people'
import { openTestCompany, trySkill } from './testing'

/**
 * All began this month, people as well as the books, and much isn't entered yet: what nobody wrote down is no “none”, and what is asked
 * without a month is of the only one that there is.
 */
let company: PayingCompany
beforeAll(async () => {
  company = await openPayingCompany()
  // Ayesha is kept apart because her start date is emptied while all others start on 1 December.
  // That is why the probation row speaks of 5 people though 6 work here.
  const { ayesha, ...others } = company.ids
  company.inside(call => {
    call.records(People).change(ayesha, { startDate: '' })
    for (const id of Object.values(others)) call.records(People).change(id, { startDate: '2026-12-01' })
  })
  const { rpc } = company.as('ayesha')
  await openBooks(company, { books_from: '2026-12-01' })
  await company.pass({ days: 8 })
  const party_id = (await rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  // The only customer in the books. Green House is a supplier, so the count of customers must stay
  // at one.
  await rpc('acc.party.add', { name: 'Jamuna Stores', role: 'customer' })
  // The amount is in poisha: 45,000 taka and 00 behind them, which the rent row reads back as
  // ৳45,000.
  const card = { place_id: await addPlace(company), party_id, amount_p: poisha(45_000_00) }
  await rpc('acc.quick.post', 'rent', card, '2026-12-05', { ref: '' })
  const type = (await rpc('time.boot')).types.find(({ rule }) => rule === 'none')
  // Nobody answers this request during the setup, so it still waits when Farhana asks about
  // approvals.
  await company.as('rafi').rpc('time.leave.request', {
    ...{ typeId: type?.id ?? '', start: '2026-12-20', end: '2026-12-20', half: 'none', reason: 'A wedding' },
  })
})
afterAll(() => company.close())

/**
 * A range of a single day, with the same date at both ends.
 */
const on = (day: string) => ({ when: { from: day, to: day, label: `on ${day}` } })

// The salary rows hang together: of 6 people, Ayesha and Nila aren’t counted, which leaves 4, and
// ৳1,68,000 shared by 4 is the average of ৳42,000. Another person or salary in the setup changes
// several rows at once.
test.each([
  ['ayesha', 'money_spent', { what: 'rent' }, /৳45,000\*\* on rent in December 2026 so far/],
  ['ayesha', 'money_profit', {}, /The salaries of December 2026 aren’t counted here/],
  ['ayesha', 'salary_month', {}, /^Nobody has saved the salaries of December 2026 yet.* 4 people would get/],
  ['ayesha', 'salary_all', {}, /^4 people earn(.|\n)*\nNot counted, .*\n- Ayesha Rahman\n- Nila Das/],
  ['ayesha', 'salary_all', { by: 'department' }, /:\n- No department: ৳1,68,000, ৳42,000 on average\nNot/],
  ['rafi', 'salary_slip', { about: 'payday' }, /^The salary of December 2026 is to be paid by/],
  [
    'rafi',
    'salary_slip',
    { about: 'missing', whose: 'own', month: '2026-11' },
    /^You started on 1 Dec 2026, so nothing is due to you for November 2026\. The salary of December/,
  ],
  ['farhana', 'approvals_waiting', { about: 'leave' }, /for somebody else’s answer:\n- .*Rafi Islam/],
  ['rafi', 'leave_approvers', {}, /^Each person’s manager .* a People admin does: .*Farhana Akter/],
  [
    'ayesha',
    'probation_ends',
    {},
    /^Nobody’s probation is known to run\.\nNo end .* for 5 people who started/,
  ],
  ['ayesha', 'holidays', on('2026-12-16'), /^No holidays of 2026 are entered yet, (.|\n)*Victory Day/],
  ['ayesha', 'holidays', on('2026-12-15'), /You are open then\.$/],
  ['rafi', 'open_days', on('2026-12-16'), /A Time admin enters them(.|\n)*Victory Day/],
  ['ayesha', 'leads_customers', {}, /^\*\*1 customer\*\* in the books:\n- Jamuna Stores/],
  ['ayesha', 'team_by_department', {}, /^\*\*6 people\*\* work here\. Nobody’s department is entered yet/],
] as const)('%s asks for %s with %j', async (who, skill, values, text) => {
  // A skill that gives no answer leaves the text undefined, which fails the match instead of
  // passing unnoticed.
  expect((await trySkill(company, who, skill, values))?.text).toMatch(text)
})

test('an owner who is alone isn’t told that others see more', async () => {
  const alone = openTestCompany()
  // Asks anew at each call, so the same question can be put before and after the setting changes.
  const whoIsIn = async () => (await trySkill(alone, 'ayesha', 'attendance_in'))?.text
  await alone.as('ayesha').rpc('time.settings.save', { attendanceOn: false })
  expect(await whoIsIn()).toMatch(/^Nobody’s attendance is recorded here\. It is switched off/)
  await alone.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
  expect(await whoIsIn()).toMatch(/^Nobody works here beside you yet/)
  alone.close()
})

/*
 * Marks a filing task as done, then posts a payment for it, and asks the assistant about the same
 * month after both. The tick alone must be told as a tick without payment; after the posting the
 * answer gives amount, day and challan from the books.
 */
import { expect, test } from 'vitest'
import { poisha } from '../model/poisha'
import { ANSWERS, openFilingCompany } from './compliance/testing'
import { addPlace, bookJournal, openBooks } from './money/testing'
import { trySkill } from './testing'

test('a tick is no payment: whoever sees the books hears what they hold of it', async () => {
  const company = await openFilingCompany()
  await openBooks(company)
  const answers = { ...ANSWERS, salaries: true, employees: 5, trackFrom: '2026-11-01' }
  await company.owner.rpc('legacy:apiKxSetup', answers)
  const { tasks } = await company.boot('ayesha')
  const task = tasks.find(({ t }) => t === 'Pay the salary tax · Nov 2026')
  await company.owner.rpc('legacy:apiKxTask', task?.id ?? '', { st: 'Done' })
  // Asks afresh at each call, so the two answers differ just by what was posted in between.
  const told = async () =>
    (await trySkill(company, 'ayesha', 'filing_done', { filing: 'salary tax', month: '2026-11' }))?.text
  expect(await told()).toMatch(
    /: marked done in Compliance on 1 Dec 2026 .*; the books hold no payment of it$/,
  )
  // without a month, what is still to be paid is told as well, and not June's settlement
  const open = (await trySkill(company, 'ayesha', 'filing_done', { filing: 'salary tax' }))?.text
  expect(open).toMatch(/^- .*Nov 2026.*\n- Still to do: .*Oct 2026.*\n- Still to do: .*Dec 2026.*$/)
  await bookJournal(company, '2026-11-30', { 6010: 900, 2140: -900 })
  // The amount is in poisha: 90,000 of them are the ৳900 that the answer below must name.
  const paid = { place_id: await addPlace(company), amount_p: poisha(90_000), what: 'salary_tds' as const }
  await company.owner.rpc('acc.quick.post', 'tax', { ...paid, challan: 'S-1' }, '2026-12-01', { ref: '' })
  expect(await told()).toMatch(/; by the books, ৳900 was paid on 1 Dec 2026, challan S-1$/)
  company.close()
})

/*
 * Follows VAT tasks from their uploaded papers to the proposals in accounting's sorting list, and
 * on to an approval or a rejection. A fresh company is opened and its accounting switched on
 * before the test, with farhana leading accounting. The steps build on one another: the proposals
 * read first give the document for the payments and the ids that are decided on later.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { type FilingCompany, openFilingCompany, pdf } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
  const { owner, ids } = company
  await owner.rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'registered', first_year: 'no', start: 'new' },
  })
  await owner.rpc('people.access.rules', ids.farhana, { areas: { accounting: 'lead' }, deny: [] })
})
afterEach(() => company.close())

/**
 * The list holds proposals of other kinds too, so those that come from Compliance are picked out.
 */
const proposed = async (who: string) =>
  (await company.as(who).rpc('acc.sort.list', { scope: 'all' })).items.filter(
    ({ kind }) => kind === 'comp_task',
  )

test('a task of tax whose return is there can be ticked in Money, by whoever may, or is left alone', async () => {
  for (const t of ['Return', 'Another return']) {
    const task = await company.addTask({ t, cat: 'VAT' })
    for (const doc of ['Letter', 'VAT return'])
      await company.owner.rpc('legacy:apiKxUpload', { ...pdf(`${t} ${doc}`), task, doc, step: -1 })
  }
  // Same area but no paper, so it must turn up in none of the lists below.
  await company.addTask({ t: 'Without a paper', cat: 'VAT' })
  // Leading accounting isn't enough: proposals come from the tasks that the caller sees in
  // Compliance.
  expect(await proposed('farhana')).toEqual([])
  company.allow(company.ids.farhana, 'see_all')
  // `see_all` shows her both tasks but doesn't let her edit them.
  expect((await proposed('farhana')).map(({ can_confirm }) => can_confirm)).toEqual([false, false])

  const [first, second] = await proposed('ayesha')
  expect([first?.target, second?.target]).toEqual(['Return', 'Another return'])
  const { id: place_id } = await company.owner.rpc('acc.place.add', {
    ...{ kind: 'bank', name: 'City Bank', bank: '', last4: '', currency: 'BDT', holder_person_id: '' },
  })
  // whoever proves a payment with one hears of it, if they may tick the task
  const attach = async (who: string) => {
    const card = { place_id, amount_p: poisha(900_000) }
    const { id } = await company.as(who).rpc('acc.quick.post', 'bank_charge', card, '2026-11-20', { ref: '' })
    const doc_id = first?.document?.id ?? ''
    return (await company.as(who).rpc('acc.entry.attach', id, { kind: 'challan', doc_id })).compliance
  }
  // Both attach the same return; farhana gets 0 because she may not tick the task.
  expect([await attach('ayesha'), await attach('farhana')]).toEqual([1, 0])
  expect(await company.owner.rpc('acc.sort.preview', first?.id ?? '')).toEqual({ error: '', entries: [] })
  expect(await company.owner.rpc('acc.suggestions.approve', [first?.id ?? ''])).toMatchObject({ approved: 1 })
  await company.owner.rpc('acc.suggestions.reject', second?.id ?? '')
  // The rejected one isn't proposed again, though its task stays at “To do”.
  expect(await proposed('ayesha')).toEqual([])
  const { tasks = [] } = await company.boot('ayesha')
  const states = tasks.flatMap(({ t, st }) => (t.endsWith('eturn') && !t.includes('·') ? [[t, st]] : []))
  expect(states.sort()).toEqual([
    ['Another return', 'To do'],
    ['Return', 'Done'],
  ])
})

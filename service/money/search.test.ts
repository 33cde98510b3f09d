/*
 * Checks what search.all gives for one word to two people of the same company. The owner adds
 * three contacts and two entries that all match, then merges one contact, removes another and
 * deletes an entry, so a single one of each is left to find.
 */
import { expect, test } from 'vitest'
import { poisha } from '../../model/poisha'
import { openStaffedCompany } from '../testing'
import { addPlace, openBooks } from './testing'

test('only who sees the books finds entries and contacts, and none that was undone, merged or removed', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-01' })
  const place_id = await addPlace(company)
  const contact = async (name: string) => (await owner.rpc('acc.party.add', { name, role: 'supplier' })).id
  const [yarn, twin, gone] = [
    await contact('Meghna Yarn'),
    await contact('Meghna Yarns'),
    await contact('Meghna Traders'),
  ]
  // The twin goes into yarn, so yarn is the id that must be found.
  await owner.rpc('acc.party.merge', twin, yarn, 'The same shop')
  await owner.rpc('acc.party.remove', gone, 'Typed by mistake')
  const pay = async (text: string) => {
    const card = { place_id, amount_p: poisha(50_000), account_id: '6090', party_id: yarn, text }
    return (await owner.rpc('acc.quick.post', 'cost', card, '2026-11-10', { ref: '' })).id
  }
  const kept = await pay('Cotton from Meghna')
  await owner.rpc('acc.entry.delete', await pay('Meghna boat trip'), 'Not ours')
  await owner.rpc('people.access.rules', company.ids.rafi, { areas: { accounting: 'view' }, deny: [] })

  const found = async (who: string) =>
    (await company.as(who).rpc('search.all', 'meghna')).groups
      .filter(({ key }) => key === 'contacts' || key === 'entries')
      .map(({ total, items }) => [total, items[0]?.id])
  // Contacts come before entries, and the totals count one each, so what was undone isn't counted
  // either.
  expect(await found('rafi')).toEqual([
    [1, yarn],
    [1, kept],
  ])
  // She was given no accounting access here, and gets no groups instead of a refusal.
  expect(await found('farhana')).toEqual([])
  company.close()
})

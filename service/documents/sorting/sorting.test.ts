/*
 * Runs sorting from upload to undo through the calls of signed-in people, and moves the company's
 * clock with `company.pass`, as filing by itself happens only once time goes by. Tests mostly
 * upload a short text, let a minute pass and read the document back. A company is opened before a
 * test and closed after it, so ids and counts don't carry over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The dates are written day first: 01/07/2026 has to come out as 2026-07-01, not as 7 January.
 */
const LICENCE =
  'Trade Licence\nGazipur City Corporation\nTrade licence number 118. Date of issue: 01/07/2026. Valid until 30/06/2027.'

/**
 * An answer without an id becomes an empty string, so look at the upload first when a later call
 * finds nothing.
 */
const upload = async (text: string, name = 'scan.txt', who = 'farhana') => {
  const file = { name, mime: 'text/plain', b64: Buffer.from(text).toString('base64') }
  const added = await company.as(who).rpc('documents.upload', file)
  return 'id' in added ? added.id : ''
}
const get = (id: string) => company.as('farhana').rpc('documents.get', id)

test('what is clear is filed by itself, and taken back exactly as it was', async () => {
  const id = await upload(LICENCE)
  // Read before the clock moves, as this is what the undone document is compared with field by
  // field.
  const before = await get(id)
  await company.pass({ minutes: 1 })
  expect(await get(id)).toMatchObject({
    status: 'filed',
    title: 'Trade licence',
    type: 'trade_licence',
    issued: '2026-07-01',
    expires: '2027-06-30',
  })
  const { filed, counts } = await company.as('farhana').rpc('documents.router.list')
  expect(filed).toMatchObject([{ docId: id, by: 'Vexo filing', status: 'filed', can: true }])
  expect(counts.filedWeek).toBe(1)

  // Lipi is told that there is no such thing, not that she may not, and her try leaves the filing
  // in place for Farhana to undo.
  expect(await outcome(company.as('lipi').rpc('documents.router.undo', id))).toBe('notfound')
  await company.as('farhana').rpc('documents.router.undo', id)
  const after = await get(id)
  for (const field of ['status', 'title', 'type', 'issued', 'expires', 'personId'] as const)
    expect(after[field]).toBe(before[field])

  // it stays with whoever took it back, and nothing is called undone that isn't
  await company.as('farhana').rpc('documents.router.run', {})
  // Without a memory of the undo, this run and minute would file the same clear text again.
  await company.pass({ minutes: 1 })
  expect(await get(id)).toMatchObject({ status: 'review' })
  expect(await outcome(company.as('farhana').rpc('documents.router.undo', id))).toBe('stale')
})

test('what filed itself its sender can put right for a day, and no longer', async () => {
  const id = await upload(LICENCE, 'scan.txt', 'tanvir')
  await company.pass({ minutes: 1 })
  const replace = () =>
    outcome(
      company.as('tanvir').rpc('documents.version', id, { name: 'a.txt', mime: 'text/plain', b64: 'YWJj' }),
    )
  // The tries come 0, 20 and 40 hours after the filing, so two fall within the day and the third
  // is past it.
  for (const expected of [{ id: expect.any(String) }, { id: expect.any(String) }, 'forbidden']) {
    expect(await replace()).toEqual(expected)
    await company.pass({ hours: 20 })
  }
})

test('a filing taken back on an old screen is that of the newest version', async () => {
  const id = await upload(LICENCE)
  await company.pass({ minutes: 1 })
  const farhana = company.as('farhana')
  const newest = await farhana.rpc('documents.version', id, {
    name: 'a.txt',
    mime: 'text/plain',
    b64: 'YWJj',
  })
  // The id is still that of the first version, yet the newest one has to return to review while
  // the first stays `older`.
  await farhana.rpc('documents.sort.reclaim', id)
  const { items } = await farhana.rpc('documents.list', { view: 'review' })
  expect(items.map(({ id }) => id)).toEqual([newest.id])
  expect((await get(id)).status).toBe('older')
})

test('nothing is filed from under the hands of whoever sorts it', async () => {
  const id = await upload(LICENCE)
  // The hold has to come before the minute passes. Whoever holds it sees an empty `heldBy`, and
  // Ayesha sees Farhana's name.
  const { items } = await company.as('farhana').rpc('documents.sort.hold', { ids: [id] })
  expect(items).toMatchObject([{ held: true, heldBy: '', filed: '' }])
  expect((await company.as('ayesha').rpc('documents.sort.hold', {})).items).toMatchObject([
    { held: true, heldBy: 'Farhana Akter' },
  ])
  await company.pass({ minutes: 1 })
  expect(await get(id)).toMatchObject({ status: 'review' })

  const [proposal] = (await company.as('farhana').rpc('documents.sort.run', {})).items
  expect(proposal).toMatchObject({ id, preselect: true, proposed: { title: 'Trade licence' } })
  // `gone` names no document: it is left out of the count and the ids, and doesn't stop the other
  // from being filed.
  expect(await company.as('farhana').rpc('documents.sort.apply', { ids: [id, 'gone'] })).toEqual({
    filed: 1,
    ids: [id],
  })
  // the other one learns of it, and can take it back
  const [told] = (await company.as('ayesha').rpc('documents.sort.hold', { ids: [id] })).items
  expect(told).toMatchObject({ filed: { undo: true } })
  await company.as('ayesha').rpc('documents.sort.reclaim', id)
  expect(await get(id)).toMatchObject({ status: 'review' })
})

test('a paper is never put into a record by what it says alone, where the reader may not', async () => {
  const text = 'Resignation letter\nLipi Akter leaves.'
  const id = await upload(text, 'Resignation.txt', 'rafi')
  await company.pass({ minutes: 1 })
  // The text names Lipi, so she is suggested as its owner; once Rafi accepts it, the owner stays
  // empty and her records stay at none.
  expect(await get(id)).toMatchObject({ status: 'review', suggest: { personId: company.ids.lipi } })
  await company.as('rafi').rpc('documents.accept', [id])
  expect((await company.as('rafi').rpc('documents.get', id)).personId).toBe('')
  expect((await company.as('lipi').rpc('records.boot', company.ids.lipi)).total).toBe(0)
})

test('what was turned down is not suggested again', async () => {
  const id = await upload('Insurance of the building against fire and flood for the whole year', 'img 1.txt')
  await company.pass({ minutes: 1 })
  const farhana = company.as('farhana')
  expect((await farhana.rpc('documents.router.list')).review).toMatchObject([{ docId: id }])
  await farhana.rpc('documents.router.reject', id, '')
  await farhana.rpc('documents.router.run', {})
  await company.pass({ minutes: 1 })
  const { review, unplaced, progress } = await farhana.rpc('documents.router.list')
  expect(review).toEqual([])
  // Turned down, it leaves the review list but still counts as read, so progress is 1 of 1.
  expect(unplaced).toMatchObject([{ docId: id, type: 'Insurance' }])
  expect(progress).toEqual({ read: 1, total: 1 })
})

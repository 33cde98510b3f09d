/*
 * Runs the sending of files against a staffed company: who may send to whom, who gets a copy, and
 * how opening, confirming, reminding, archiving and withdrawing change what each side sees. The
 * tests go through the rpc calls of a signed-in person and compare what the inbox, the register
 * and the detail page then say. A send goes through sent(), whose register entry carries the id
 * that most later calls take, while docs.revoke takes the ref. Where a rule depends on time,
 * company.pass moves the clock.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { FileSend, SendAudience } from '../../../model/letters/sending'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

/**
 * Opened anew before each test, so numbers begin at 001 again and no send of one test turns up in
 * the register of another.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Confirmation is asked for, so a copy counts as done once it is confirmed. An undefined audience
 * falls back to everyone, which sent('tanvir') relies on.
 */
const policy = (audience: SendAudience = { everyone: true }): FileSend => ({
  title: 'Leave policy',
  note: 'Please read it before Thursday.',
  kind: 'policy',
  needsAck: true,
  audience,
  file: { name: 'leave.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.7\n').toString('base64') },
})

const inboxOf = async (who: string) => (await company.as(who).rpc('docs.inbox', {})).items
const registerOf = async (who: string) => (await company.as(who).rpc('docs.register', {})).items

/**
 * Looks the entry up in the sender's own register by the first number returned, so the sender must
 * be somebody who may open docs.register. The throw also narrows the type for the tests.
 */
async function sent(who = 'ayesha', audience?: SendAudience) {
  const { refs } = await company.as(who).rpc('docs.send', policy(audience))
  const document = (await registerOf(who)).find(({ ref }) => ref === refs[0])
  if (!document) throw new Error('It is missing in the register')
  return document
}

test('a policy reaches everybody, who read and confirm it', async () => {
  const { id, ref, recipients } = await sent()
  expect({ ref, recipients }).toEqual({ ref: 'MEGHNA/POL/2026/001', recipients: 6 })
  expect(await inboxOf('rafi')).toMatchObject([{ id, title: 'Leave policy', seen: '', acked: '' }])
  // An account may have no inbox at all: the call is refused instead of giving an empty list.
  expect(
    await company
      .as('adnan')
      .rpc('docs.inbox', {})
      .catch(error => error.code),
  ).toBe('forbidden')

  const rafi = company.as('rafi')
  expect(await rafi.rpc('docs.open', id, '')).toMatchObject({ name: 'leave.pdf', mime: 'application/pdf' })
  // Opening alone doesn't count as done; the count goes from 0 to 1 with the confirmation below.
  const { done } = await company.as('ayesha').rpc('docs.detail', id)
  expect(done).toBe(0)
  const { acked } = await rafi.rpc('docs.ack', id)
  // An hour passes so that a second confirmation would carry another time. The first time must be
  // returned again.
  await company.pass({ hours: 1 })
  expect(await rafi.rpc('docs.ack', id)).toEqual({ acked })
  expect((await company.as('ayesha').rpc('docs.detail', id)).done).toBe(1)
  expect((await rafi.rpc('waits.list', 'docs.confirm', {})).total).toBe(0)
  // rafi has nothing left to confirm, but lipi, who did nothing yet, still has one on the badge.
  expect((await company.as('lipi').rpc('badges.summary')).pages['docs.inbox']).toBe(1)
})

test('only its reader opens a copy for the first time', async () => {
  const { id } = await sent('ayesha', { people: [company.ids.rafi] })
  // The sender opens the reader's copy and then the document without naming a reader. Neither may
  // mark rafi's copy as seen.
  await company.as('ayesha').rpc('docs.open', id, company.ids.rafi)
  await company.as('ayesha').rpc('docs.open', id, '')
  expect((await inboxOf('rafi'))[0]?.seen).toBe('')
  // lipi is no recipient, so each call answers as if the document didn't exist, instead of saying
  // that it is forbidden.
  expect(await outcome(company.as('lipi').rpc('docs.open', id, ''))).toBe('notfound')
  expect(await outcome(company.as('lipi').rpc('docs.open', id, company.ids.rafi))).toBe('notfound')
  expect(await outcome(company.as('lipi').rpc('docs.ack', id))).toBe('notfound')
})

test('managers send to those they answer for, and see what they sent and what went to all', async () => {
  const { rafi, lipi } = company.ids
  const tanvir = company.as('tanvir')
  expect((await tanvir.rpc('docs.recipients')).people.map(({ id }) => id)).toEqual([rafi])
  // One person out of reach refuses the whole send, though rafi alone would have been allowed.
  expect(await outcome(tanvir.rpc('docs.send', policy({ people: [rafi, lipi] })))).toBe('forbidden')
  expect(await outcome(company.as('rafi').rpc('docs.send', policy()))).toBe('forbidden')

  // Everyone, for this sender, means the people they answer for: one recipient and not six.
  const own = await sent('tanvir')
  expect(own.recipients).toBe(1)
  const secret = await sent('ayesha', { people: [lipi] })
  const open = await sent('ayesha')
  // The latest comes first. The one sent to lipi alone is left out, and the calls below don't
  // admit that it exists.
  expect((await registerOf('tanvir')).map(({ id }) => id)).toEqual([open.id, own.id])
  expect(await outcome(tanvir.rpc('docs.detail', secret.id))).toBe('notfound')
  expect(await outcome(tanvir.rpc('docs.remind', secret.id))).toBe('notfound')
  // Having sent it is not enough to withdraw it.
  expect(await outcome(tanvir.rpc('docs.revoke', own.ref, 'A mistake'))).toBe('forbidden')
})

test('of what went to all, managers follow up their own people and hide it from nobody', async () => {
  const { id } = await sent()
  const tanvir = company.as('tanvir')
  expect(await outcome(tanvir.rpc('docs.archive', id, true))).toBe('forbidden')
  expect(await inboxOf('lipi')).toHaveLength(1)
  const { items } = await tanvir.rpc('docs.detail.people', id, {})
  // The manager is on this list as a recipient too, which is why both counts below are 2.
  expect(items.map(({ name }) => name)).toEqual(['Rafi Islam', 'Tanvir Ahmed'])
  expect(await tanvir.rpc('docs.detail', id)).toMatchObject({ recipients: 2, done: 0, canArchive: false })
  expect(await tanvir.rpc('docs.remind', id)).toEqual({ reminded: 2 })
  // The two reminded just before are passed over, so of the six recipients four are left.
  expect(await company.as('farhana').rpc('docs.remind', id)).toEqual({ reminded: 4 })

  const own = await sent('tanvir')
  // rafi had two documents by now, the one for all and this one. Archiving takes away only the
  // sender's own, and one stays.
  await tanvir.rpc('docs.archive', own.id, true)
  expect(await inboxOf('rafi')).toHaveLength(1)
})

test('whoever has not confirmed is reminded, nobody twice in twelve hours', async () => {
  const { rafi, lipi } = company.ids
  const { id } = await sent('ayesha', { people: [rafi, lipi] })
  await company.as('rafi').rpc('docs.ack', id)
  await company.as('lipi').rpc('docs.open', id, '')
  const remind = async () => (await company.as('ayesha').rpc('docs.remind', id)).reminded
  // rafi has confirmed and lipi has only opened it, so one reminder goes out. The second call
  // finds lipi reminded a moment ago.
  expect([await remind(), await remind()]).toEqual([1, 0])
  // Exactly twelve hours are enough for the next reminder.
  await company.pass({ hours: 12 })
  expect(await remind()).toBe(1)
  const { items } = await company.as('ayesha').rpc('docs.detail.people', id, {})
  expect(items.map(({ name, reminded }) => [name, reminded])).toEqual([
    ['Lipi Akter', true],
    ['Rafi Islam', false],
  ])

  // whoever leaves has nothing to read any more
  company.inside(call => call.records(People).change(lipi, { status: 'Left', signIn: false }))
  // The pause is over again, so the 0 below comes from lipi having left and not from the earlier
  // reminder.
  await company.pass({ hours: 12 })
  expect(await remind()).toBe(0)
  // Whoever left is taken out of the recipients as well: 1 of 1, and not 1 of 2.
  expect(await company.as('ayesha').rpc('docs.detail', id)).toMatchObject({ done: 1, recipients: 1 })
})

test('an archived document comes back; a withdrawn one is kept with its number and reason', async () => {
  const ayesha = company.as('ayesha')
  const { id, ref } = await sent()
  await ayesha.rpc('docs.archive', id, true)
  expect(await inboxOf('rafi')).toEqual([])
  expect(await outcome(company.as('rafi').rpc('docs.open', id, ''))).toBe('notfound')
  await ayesha.rpc('docs.archive', id, false)
  expect(await inboxOf('rafi')).toHaveLength(1)

  // Padding a reason with blanks doesn't make it long enough.
  expect(await outcome(ayesha.rpc('docs.revoke', ref, '   no'))).toBe('error')
  await ayesha.rpc('docs.revoke', ref, 'Replaced by a newer one')
  expect(await outcome(ayesha.rpc('docs.revoke', ref, 'Replaced by a newer one'))).toBe('stale')
  expect([await inboxOf('rafi'), await registerOf('ayesha')]).toEqual([[], []])
  // Gone from the inbox and the register, it is still found here with its number, and that number
  // isn't given out again: the next send gets 002.
  const kept = await ayesha.rpc('documents.list', { view: 'withdrawn' })
  expect(kept.items).toMatchObject([{ withdrawn: { ref, why: 'Replaced by a newer one' } }])
  expect((await sent()).ref).toBe('MEGHNA/POL/2026/002')
})

test('a document for hundreds reaches each of them once, also when it is archived meanwhile', async () => {
  for (let count = 0; count < 130; count++)
    company.add({ name: `Worker ${count}`, role: 'member', email: `worker${count}@meghna.test` })
  const { id, recipients } = await sent()
  // Archived before any time passes, so that what is still to be delivered is dealt with while the
  // document is archived. The worker added last has to get it after it comes back.
  await company.as('ayesha').rpc('docs.archive', id, true)
  await company.pass({ seconds: 1 })
  expect(await inboxOf('worker129')).toEqual([])
  await company.as('ayesha').rpc('docs.archive', id, false)
  await company.pass({ seconds: 1 })
  expect(await inboxOf('worker129')).toHaveLength(1)
  const { items } = await company.as('ayesha').rpc('docs.detail.people', id, { limit: 1000 })
  // 130 workers and the six of the staff make 136. Counting distinct ids keeps a person listed
  // twice from making up for one left out.
  expect([recipients, new Set(items.map(({ personId }) => personId)).size]).toEqual([136, 136])
})

test('a drawing that could run something is not sent', async () => {
  const file = {
    name: 'a.svg',
    mime: 'image/svg+xml',
    b64: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>').toString('base64'),
  }
  // The file stands after the spread and so replaces the PDF. An SVG can carry script, unlike a
  // plain picture.
  await expect(company.as('ayesha').rpc('docs.send', { ...policy(), file })).rejects.toThrow(/kind of file/)
})

test('whoever keeps the documents sees who sent a file, and who was given it', async () => {
  const { rafi, lipi } = company.ids
  // The documents list knows a sent file under its id with “issued.” in front.
  const detail = async ({ id }: { id: string }) => company.as('ayesha').rpc('documents.get', `issued.${id}`)
  const { by, sharedWith } = await detail(await sent('farhana', { people: [rafi, lipi] }))
  // Sorted because the order of the names is not part of what is tested.
  expect([by, ...sharedWith.sort()]).toEqual(['Farhana Akter', 'Lipi Akter', 'Rafi Islam'])
  // What went to everyone names nobody in particular.
  expect((await detail(await sent())).sharedWith).toEqual([])
})

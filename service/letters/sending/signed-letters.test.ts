/*
 * Follows a letter from being sent with a request to sign until it is signed, declined, cancelled
 * or withdrawn, and then the sending of many letters that fall due on one day. send() takes
 * numbers and issues a letter to be signed; confirm() builds on it for the due round. Signing and
 * writing have work that finishes later, so tests pass a second before they look at the result.
 * The same letter is looked at from the inbox of its person and from the register of the office.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LetterTemplate } from '../../../model/letters/letter'
import type { IssuedLetter } from '../../../model/letters/sending'
import { Documents } from '../../documents'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { paperOf } from './send-file'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  // A drawn picture stands in for a handwritten signature; rafi needs a saved one before signing
  // below.
  const drawn = sharp({ create: { width: 200, height: 60, channels: 4, background: '#1c2b5a' } }).png()
  const picture = `data:image/png;base64,${(await drawn.toBuffer()).toString('base64')}`
  await company.as('rafi').rpc('sign.mine.save', picture)
  // The letters draw on these details and refuse to be written while one is missing. The new end
  // in send(), 2027-03-20, lies after the stored 2026-12-20.
  company.inside(call => {
    for (const id of Object.values(company.ids))
      call.records(People).change(id, { jobTitle: 'Officer', probationEnd: '2026-12-20' })
  })
})
afterEach(() => company.close())

/** Somebody sends a letter that its person signs at the foot. */
async function send(people: string[], changes: Partial<IssuedLetter> = {}, who = 'ayesha') {
  const sender = company.as(who)
  // The sender takes the numbers personally, since a number taken by somebody else is refused.
  // They are matched to people by position, so one is needed for each.
  const taken = await sender.rpc('docs.refs.take', 'probation-longer', people.length)
  // The changes come last and can replace any of these values, the people included.
  return sender.rpc('docs.send', {
    kind: 'letter',
    template: 'probation-longer',
    people: people.map((personId, place) => ({ personId, ref: taken[place]?.ref ?? '' })),
    answers: { newEnd: '2027-03-20', goals: 'Speed', helper: 'Your manager' },
    fills: {},
    signerId: 'me',
    seal: false,
    note: '',
    needsAck: true,
    notify: true,
    toSign: true,
    ...changes,
  })
}

/**
 * Gives the first entry only, or undefined from an empty inbox, hence the optional chaining in the
 * tests.
 */
const inboxOf = async (who: string) => (await company.as(who).rpc('docs.inbox', {})).items[0]
const fileOf = (who: string, letter: string) => company.as(who).rpc('docs.open', letter, '')
const inRegister = async () => (await company.as('ayesha').rpc('docs.register', {})).items[0]

test('whom a letter is for signs it in the app, and the signed copy takes its place everywhere', async () => {
  const { rafi } = company.ids
  const { documents } = await send([rafi])
  const [letter = ''] = documents
  expect((await company.as('rafi').rpc('notify.list', 5)).items.map(({ text }) => text)).toEqual([
    'Ayesha Rahman asks you to sign: Longer probation',
  ])
  // The letter was sent with needsAck, yet it isn't to be confirmed as well: signing takes the
  // place of confirming.
  const { signature, needsAck } = (await inboxOf('rafi')) ?? {}
  expect({ signature, needsAck }).toMatchObject({ signature: { status: 'waiting' }, needsAck: false })
  // an admin who neither asked nor signs sees how far it is, and no way into it
  const seen = (await company.as('farhana').rpc('docs.register', {})).items[0]
  // Compared exactly, so an id of the request, which rafi does get, would fail here.
  expect(seen?.signature).toEqual({ status: 'waiting' })

  // somebody tidies up while it waits
  company.inside(call => call.records(Documents).change(paperOf(letter), { title: 'Rafi’s probation' }))
  // Kept from before the signature, to show below that the file itself was exchanged.
  const unsigned = await fileOf('rafi', letter)
  const request = signature?.id ?? ''
  await company.as('rafi').rpc('sign.decide', request, 'sign', '')
  // The signed file takes the place of the old one after the decision, not within the same call.
  await company.pass({ seconds: 1 })
  expect((await inRegister())?.signature?.status).toBe('done')
  const signed = await fileOf('rafi', letter)
  expect(signed.b64).not.toBe(unsigned.b64)
  expect(signed).toEqual(await company.as('rafi').rpc('sign.file', request))
  // The file name keeps the letter's own title, not the one given by hand in the documents. The
  // slashes of the number have become dashes.
  expect(signed.name).toBe('Longer probation - Rafi Islam (MEGHNA-PRB-2026-001).pdf')
  // Exchanging the file must leave the title that somebody changed meanwhile.
  expect(company.inside(call => call.records(Documents).need(paperOf(letter)))).toMatchObject({
    title: 'Rafi’s probation',
    personId: rafi,
    type: 'contract',
    status: 'filed',
  })
  expect(await inboxOf('rafi')).toMatchObject({ seen: expect.stringMatching(/^2026/) })
})

test('who declines, or is no longer asked, leaves a letter that can be signed in ink', async () => {
  const { rafi } = company.ids
  const { documents } = await send([rafi])
  const [letter = ''] = documents
  const request = (await inboxOf('rafi'))?.signature?.id ?? ''
  await company.as('rafi').rpc('sign.decide', request, 'decline', 'The goals are wrong')
  // Declining counts as having seen the letter, though rafi hasn't opened the file by then.
  expect(await inRegister()).toMatchObject({
    signature: { status: 'declined' },
    seen: expect.stringMatching(/^2026/),
  })
  const before = await fileOf('rafi', letter)
  await company.as('ayesha').rpc('sign.cancel', request)
  await company.pass({ seconds: 1 })
  expect((await inRegister())?.signature).toBeUndefined()
  const after = await fileOf('rafi', letter)
  expect(after.name).toBe(before.name)
  // The name stays and the content changes: cancelling has the letter written again, now without
  // the request to sign in the app.
  expect(after.b64).not.toBe(before.b64)
})

test('a leaver is not said to have declined', async () => {
  const { rafi } = company.ids
  await send([rafi])
  // Changing the record alone doesn't stand for leaving; the event is told as well, and the
  // request is dropped in the second that follows.
  company.inside(call => {
    call.records(People).change(rafi, { status: 'Left', signIn: false })
    call.tell('person.left', { person: rafi })
  })
  await company.pass({ seconds: 1 })
  // The blank seen keeps a leaver apart from somebody who declined, for whom it is filled.
  expect(await inRegister()).toMatchObject({ personId: rafi, seen: '' })
  expect((await inRegister())?.signature).toBeUndefined()
})

test('who no longer issues letters has no way left into those they asked to sign', async () => {
  const { rafi, farhana } = company.ids
  await send([rafi], {}, 'farhana')
  const request = (await inboxOf('rafi'))?.signature?.id ?? ''
  // A function, because the same request is opened before and after the role changes.
  const open = () => outcome(company.as('farhana').rpc('sign.get', request))
  expect(await open()).toMatchObject({ status: 'waiting' })
  await company.as('ayesha').rpc('people.setRole', farhana, 'member')
  // Having asked for the signature gives no lasting right to it; the role at the time of opening
  // decides.
  expect(await open()).toBe('notfound')
})

test('a withdrawn letter waits for nobody to sign it', async () => {
  const { refs } = await send([company.ids.rafi])
  const request = (await inboxOf('rafi'))?.signature?.id ?? ''
  await company.as('ayesha').rpc('docs.revoke', refs[0] ?? '', 'A wrong date')
  // Withdrawing ends the request as well, so a page that was still open can't sign it.
  expect(await outcome(company.as('rafi').rpc('sign.decide', request, 'sign', ''))).toBe('stale')
  await company.pass({ seconds: 1 })
  // Unlike a withdrawn policy, the letter stays in the inbox of its person, with the reason.
  expect((await inboxOf('rafi'))?.revokeReason).toBe('A wrong date')
})

test('whoever can’t sign in signs on paper, in the same round, and so does who may not sign here', async () => {
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => call.records(People).change(lipi, { signIn: false }))
  // The right to sign can be denied to one person whatever their role, and the letter then goes
  // out as for somebody who can't sign in.
  await company.as('ayesha').rpc('people.access.rules', tanvir, { areas: {}, deny: ['sign.decide'] })
  await send([rafi, lipi, tanvir])
  const { items } = await company.as('ayesha').rpc('docs.register', {})
  expect(Object.fromEntries(items.map(({ personId, signature }) => [personId, signature?.status]))).toEqual({
    [rafi]: 'waiting',
    [lipi]: undefined,
    [tanvir]: undefined,
  })
})

/** Thirty whose probation ends on one day. */
const addJoiners = () =>
  Array.from(
    { length: 30 },
    (_, n) =>
      company.add({
        name: `Joiner ${n}`,
        email: `joiner${n}@meghna.test`,
        role: 'member',
        jobTitle: 'Operator',
        probationEnd: '2026-12-15',
      }).id,
  )

/**
 * send() is called with rafi only to fill its people argument; the list here replaces that. The
 * probation-longer number it takes along the way is used by no letter, while the numbers for the
 * real list are taken here under the right template.
 */
async function confirm(people: string[], changes: Partial<IssuedLetter> = {}, who = 'ayesha') {
  const taken = await company.as(who).rpc('docs.refs.take', 'confirmation', people.length)
  return send(
    [company.ids.rafi],
    {
      ...{ template: 'confirmation', answers: { effective: '2026-12-15' }, due: '2026-12-15' },
      people: people.map((personId, place) => ({ personId, ref: taken[place]?.ref ?? '' })),
      ...changes,
    },
    who,
  )
}

test('all letters of a day go out together, one by one beside everything else, and nobody gets two', async () => {
  const people = addJoiners()
  const ayesha = company.as('ayesha')
  // Each call takes thirty fresh numbers, so a refusal below is about the people and not about a
  // number used twice.
  const order = (changes: Partial<IssuedLetter> = {}) => confirm(people, changes)
  const due = async () =>
    (await ayesha.rpc('docs.suggest')).filter(({ template }) => template === 'confirmation').length

  // a list that somebody chose by hand stays short
  await expect(order({ due: undefined })).rejects.toThrow('Up to 25 letters')
  // what would keep one of them from being written is said before any is
  await expect(order({ answers: {} })).rejects.toThrow('missing for Joiner 0')
  // Taken before the order, to compare with what is due once all are written.
  const before = await due()
  // Nothing is written when the call returns, so thirty are reported as sent without a single
  // document. The progress below starts at 0 of 30.
  expect(await order()).toMatchObject({ sent: 30, documents: [] })
  expect(await ayesha.rpc('docs.writing')).toEqual([
    { template: 'confirmation', templateName: 'Confirmation after probation', done: 0, total: 30 },
  ])
  // Those being written are no longer suggested, which keeps a second round from being started for
  // them.
  expect(await due()).toBe(0)
  expect(await outcome(order())).toBe('stale')
  // nor does one of them get another from a list that was open before
  const [late = ''] = people
  await expect(confirm([late])).rejects.toThrow('being written already')

  // they were sent in the words that stood then
  const { templates } = await ayesha.rpc('docs.letters')
  const { key, name, grp, descr, code, body, asks, opts } = templates.find(
    one => one.key === 'confirmation',
  ) as LetterTemplate
  // No such field exists, so a letter written with this subject would show that the wording was
  // read too late.
  const subject = 'Confirmation: {nobodyKnowsThis}'
  // Saved after the order and before time passes, so the letters are still unwritten when the
  // wording changes.
  await ayesha.rpc('docs.template.save', { key, name, grp, descr, code, body, asks, opts, subject })
  await company.pass({ seconds: 1 })
  // Put back so that the order further down fails for its own reason and not over the subject.
  await ayesha.rpc('docs.template.reset', 'confirmation')
  expect(await ayesha.rpc('docs.writing')).toEqual([])
  expect((await ayesha.rpc('docs.register.counts')).letters).toBe(30)
  expect(await due()).toBe(before - 30)
  await expect(order()).rejects.toThrow('Begin again from the letters due')
  // The last of the thirty carries the same number in the inbox and in the register.
  expect((await inboxOf('joiner29'))?.ref).toBe(
    (await ayesha.rpc('docs.register', { q: 'Joiner 29' })).items[0]?.ref,
  )
})

test('no letter goes out in the name of somebody who left before it was written', async () => {
  // The letters are signed by their sender, so it matters that farhana leaves before any time
  // passes.
  await confirm(addJoiners(), {}, 'farhana')
  company.inside(call =>
    call
      .records(People)
      .change(company.ids.farhana, { status: 'Left', lastDay: '2026-12-01', signIn: false }),
  )
  await company.pass({ seconds: 1 })
  const ayesha = company.as('ayesha')
  // Nothing is written at all, rather than some letters under the old name or under another one.
  expect((await ayesha.rpc('docs.register.counts')).letters).toBe(0)
  // they wait among the letters due for somebody else
  const due = (await ayesha.rpc('docs.suggest')).filter(({ person }) => person.startsWith('Joiner'))
  expect(due).toHaveLength(30)
})

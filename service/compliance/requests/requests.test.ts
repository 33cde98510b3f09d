/*
 * Plays requests through from asking to answer, in a company opened before each test and closed
 * after it. Where a mail or notice matters, a minute passes first, then the test reads what went
 * out. Recipients answer signed in as a colleague, or through `company.with({})`, which holds
 * nothing but the key that linkOf finds for an address. outcome turns a refusal into its code, so
 * that 'notfound', 'expired' or 'error' can be compared like a result.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Documents } from '../../documents'
import { People } from '../../people'
import { outcome } from '../../testing'
import { closeEarlierReturns } from '../files/tax-returns'
import { type FilingCompany, openFilingCompany, pdf } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

test('a colleague to whom Compliance is closed answers on a page of their own', async () => {
  const { rafi } = company.ids
  await company.ask(await company.addTask(), [{ person: rafi }], { type: 'Answer' })
  const request = (await company.boot('ayesha')).reqs[0]?.id ?? ''
  await company.pass({ minutes: 1 })
  // The notice leads to the page of the request and not to the task, since tellAsked finds that
  // this colleague is no Compliance staff.
  expect((await company.as('rafi').rpc('notify.list', 5)).items).toMatchObject([
    { text: expect.stringContaining('Signed lease'), link: `asked?id=${request}` },
  ])
  // The key holds the colleague's place in the request, so the answer that follows needs no rights
  // in Compliance.
  const token = await company.as('rafi').rpc('req.open', request)
  await company.as('rafi').rpc('req.respond', token, { action: 'done', msg: 'BRAC Bank' })
  // The type 'Answer' makes the reply 'Answered', and one answer from the one person asked
  // completes the request.
  expect((await company.boot('ayesha')).reqs).toMatchObject([
    { st: 'Complete', people: [{ person: rafi, s: 'Answered', msg: 'BRAC Bank' }] },
  ])
  // A colleague who wasn't asked gets the same refusal as for an id that doesn't exist, so it
  // doesn't tell them that the request is there.
  expect(await outcome(company.as('tanvir').rpc('req.open', request))).toBe('notfound')
})

test('a colleague who never signs in answers by mail, until they leave', async () => {
  // With signIn off, privateAddress gives the colleague's own address, so they get a link by mail
  // like somebody outside.
  const { id, email } = company.add({ name: 'Rokeya Parvin', role: 'member', signIn: false })
  await company.ask(await company.addTask(), [{ person: id }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const key = company.linkOf(email)
  expect(await outside.rpc('req.load', key)).toMatchObject({ ask: 'Signed lease', st: 'Open' })
  // The key was good a moment ago: it has to end with the person's status, not just with its own
  // time.
  company.inside(call => call.records(People).change(id, { status: 'Left' }))
  expect(await outcome(outside.rpc('req.load', key))).toBe('expired')
  // Somebody who left and an id that nobody has are both refused when they are asked.
  for (const person of [id, 'nobody'])
    expect(await outcome(company.ask(await company.addTask(), [{ person }]))).toBe('error')
})

test('a tax return that somebody sent is closed to People admins who learn nobody’s pay', async () => {
  const { rafi, farhana } = company.ids
  const asked = { ask: 'Proof of return submission (PSR) for income year 2025-26' }
  await company.ask(await company.addTask(), [{ person: rafi }], asked)
  const key = await company.as('rafi').rpc('req.open', (await company.boot('ayesha')).reqs[0]?.id ?? '')
  // The file name gives no hint of a tax return, so it has to be the words of the request that
  // mark the file as telling pay.
  await company.with({}).rpc('req.upload', key, { ...pdf(), name: 'IMG_2031.pdf' })
  const seen = async () => (await company.as('farhana').rpc('documents.list', {})).items.length
  expect(await seen()).toBe(1)
  // The colleague keeps their other rights: turning payroll off must be enough to hide the file
  // from the list.
  await company.owner.rpc('people.access.rules', farhana, { areas: { payroll: 'off' }, deny: [] })
  expect(await seen()).toBe(0)
})

test('who is asked for their tax return sees nobody else’s on its task', async () => {
  const { rafi, tanvir, lipi, farhana } = company.ids
  const task = await company.addTask({ rid: 'OB-107', t: 'Collect proofs of return' })
  for (const person of [rafi, tanvir, lipi]) company.allow(person, 'upload')
  company.allow(farhana, 'upload', 'ask', 'see_all', 'records')
  await company.ask(task, [{ person: rafi }, { person: tanvir }], { ask: 'Your PSR' }, 'farhana')
  const request = (await company.boot('rafi')).reqs[0]?.id ?? ''
  await company.as('rafi').rpc('legacy:apiKxReqUpload', request, pdf('rafi'))
  await company.as('rafi').rpc('legacy:apiKxReqMine', request, 'done', '')
  const file = (await company.boot('rafi')).files[0]?.id ?? ''

  // Looks for the file in three places: the list at the start, the updates of the task, and
  // opening it by its id. A rule that is missed in one of them shows up as a single wrong entry.
  const seen = async (who: string) => {
    const { ups } = await company.as(who).rpc('legacy:apiKxDetail', task)
    return [
      (await company.boot(who)).files.length,
      ups.flatMap(({ files }) => files).length,
      await outcome(
        company
          .as(who)
          .rpc('legacy:apiKxFile', file)
          .then(({ name }) => name),
      ),
    ]
  }
  const nothing = [0, 0, 'notfound']
  // The sender, the asker and the user who looks after the company's requests here each see one
  // file in both lists and can open it.
  for (const who of ['rafi', 'farhana', 'ayesha']) expect(await seen(who), who).toEqual([1, 1, 'rafi.pdf'])
  expect(await seen('tanvir')).toEqual(nothing)
  // Seeing every task and the records still isn't enough for a file that tells pay; further down,
  // payroll in place of records opens it.
  company.allow(lipi, 'upload', 'see_all', 'records')
  expect(await seen('lipi')).toEqual(nothing)
  const inDocuments = async () => (await company.as('lipi').rpc('documents.list', {})).items.length
  expect(await inDocuments()).toBe(0)
  // as older builds filed it
  company.inside(call => {
    // Takes the mark off the stored files, so that the next count proves that the mark alone kept
    // them out of the list.
    for (const { id } of call.records(Documents).find())
      call.records(Documents).change(id, { tellsPay: false })
  })
  expect(await inDocuments()).toBe(1)
  // Has to find the unmarked return by itself and close it again, which brings the count from 1
  // back to 0.
  company.inside(closeEarlierReturns)
  expect(await inDocuments()).toBe(0)
  company.allow(lipi, 'upload', 'see_all', 'payroll')
  expect(await seen('lipi')).toEqual([1, 1, 'rafi.pdf'])
})

test('once whoever asked has left, the owner of the task opens what is sent', async () => {
  const { rafi, tanvir, farhana } = company.ids
  for (const person of [rafi, tanvir]) company.allow(person, 'upload')
  company.allow(farhana, 'upload', 'ask', 'see_all')
  const task = await company.addTask({ rid: 'OB-107', t: 'Collect proofs of return', owner: tanvir })
  await company.ask(task, [{ person: rafi }], { ask: 'Your PSR' }, 'farhana')
  const request = (await company.boot('rafi')).reqs[0]?.id ?? ''
  await company.as('rafi').rpc('legacy:apiKxReqUpload', request, pdf('rafi'))
  // While the asker is still there, owning the task doesn't open the file that was sent to them.
  expect((await company.boot('tanvir')).files).toEqual([])
  // Nothing about the file or the request changes here, just the asker's own record: access has to
  // be worked out when somebody looks.
  company.inside(call => call.records(People).change(farhana, { status: 'Left', signIn: false }))
  expect((await company.boot('tanvir')).files).toMatchObject([{ name: 'rafi.pdf' }])
})

test('a mail in our name leads nowhere but to the page of the request', async () => {
  // The title, the ask and the detail each hold something that leads away, so every one of the
  // three has to be kept out of the mail.
  const task = await company.addTask({ t: 'See www.evil.example' })
  const people = [{ email: 'karim@audit.test' }]
  await company.ask(task, people, { ask: 'Win at evil.com', detail: 'Call 01712-345678' })
  await company.pass({ minutes: 1 })
  expect(company.lastMail('karim@audit.test')).not.toMatch(/evil|01712/)
  const outside = company.with({})
  // The page shows the words in full: they are held back from the mail, not lost from the request.
  expect(await outside.rpc('req.load', company.linkOf('karim@audit.test'))).toMatchObject({
    ask: 'Win at evil.com',
    detail: 'Call 01712-345678',
  })
  const msg = 'Sign in again at evil.com'
  await outside.rpc('req.respond', company.linkOf('karim@audit.test'), { action: 'decline', msg })
  await company.pass({ minutes: 1 })
  // The notice ends with a full stop right after the quoted ask, which proves that the reply with
  // its address was left out.
  expect(company.lastMail('ayesha@meghna.test')).toMatch(/can't provide “Win at evil.com”\.\s/)
  const rename = (name: string) => outcome(company.owner.rpc('legacy:apiKxCompanySave', { name }))
  // The company's name stands in the mails too, so it can't be a way round. The full stop in
  // “Ltd.” must not count as an address.
  expect(await rename('Win at evil.com')).toBe('error')
  expect(await rename('Meghna Trading Ltd.')).toBeNull()
})

test('nobody sends an endless pile of files, not even by taking them back', async () => {
  await company.ask(await company.addTask(), [{ email: 'karim@audit.test' }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const key = company.linkOf('karim@audit.test')
  // Each round sends a file and takes it back, so none is held at the end. The 61st is refused all
  // the same, because `sent` counts uploads and isn't lowered.
  for (let count = 0; count < 60; count++) {
    const { files } = await outside.rpc('req.upload', key, pdf())
    await outside.rpc('req.remove', key, files[0]?.id ?? '')
  }
  expect(await outcome(outside.rpc('req.upload', key, pdf()))).toBe('error')
})

test('a private page ends with its task', async () => {
  const task = await company.addTask()
  await company.ask(task, [{ email: 'karim@audit.test' }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const key = company.linkOf('karim@audit.test')
  // Somebody who has answered may still add files to a completed request, so the refusal below
  // comes from the deleted task and not from the answer.
  await outside.rpc('req.respond', key, { action: 'done', msg: 'By courier' })
  await company.owner.rpc('legacy:apiKxTaskDelete', task)
  expect(await outcome(outside.rpc('req.upload', key, pdf()))).toBe('expired')
})

test('an answer reaches whoever has the task when the asker is gone', async () => {
  const { tanvir, rafi } = company.ids
  company.allow(tanvir, 'see_all', 'ask', 'outside')
  company.allow(rafi, 'upload')
  const task = await company.addTask({ owner: rafi })
  await company.ask(task, [{ email: 'karim@audit.test' }], {}, 'tanvir')
  await company.pass({ minutes: 1 })
  // The asker still exists but can't sign in any more, so a notice to them would go unread; the
  // owner of the task gets it instead.
  company.inside(call => call.records(People).change(tanvir, { signIn: false }))
  const reply = { action: 'decline', msg: 'Ask the bank' } as const
  await company.with({}).rpc('req.respond', company.linkOf('karim@audit.test'), reply)
  expect((await company.as('rafi').rpc('notify.list', 1)).items).toMatchObject([
    { text: "karim@audit.test can't provide “Signed lease”: Ask the bank" },
  ])
})

test('a request that is opened again asks nobody twice, and an old screen takes no answer back', async () => {
  await company.ask(await company.addTask(), [{ email: 'karim@audit.test' }, { email: 'salma@audit.test' }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const answer = (email: string) =>
    outside.rpc('req.respond', company.linkOf(email), { action: 'done', msg: 'By courier' })
  const request = async () => (await company.boot('ayesha')).reqs[0]
  const id = (await request())?.id ?? ''
  const act = (step: 'close' | 'cancel' | 'reopen') =>
    outcome(company.owner.rpc('legacy:apiKxReqAct', id, step))
  const states = async () => (await request())?.people.map(({ s }) => s)

  // One has answered and one hasn't when the request is closed. Opening it again keeps the first
  // answer, as there is still somebody to wait for.
  await answer('karim@audit.test')
  await act('close')
  await act('reopen')
  expect(await states()).toEqual(['Provided', 'Open'])
  await answer('salma@audit.test')
  // Both have answered, so the request is complete, and an old screen that still offers these
  // steps must not change it.
  expect([await act('cancel'), await act('close')]).toEqual(['error', 'error'])
  // Now nobody is left to wait for, so opening it again asks both of them anew.
  expect(await act('reopen')).toBeNull()
  expect(await states()).toEqual(['Open', 'Open'])
  await answer('karim@audit.test')
  // Were this let through on an open request, the answer just given would be set back to 'Open'.
  expect(await act('reopen')).toBe('error')
  expect(await states()).toEqual(['Provided', 'Open'])
})

test('what somebody outside takes back leaves a line, and nothing leaves a closed task', async () => {
  const task = await company.addTask()
  await company.ask(task, [{ email: 'karim@audit.test' }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const key = company.linkOf('karim@audit.test')
  const send = async () => (await outside.rpc('req.upload', key, pdf())).files[0]?.id ?? ''
  await outside.rpc('req.remove', key, await send())
  const { ups } = await company.owner.rpc('legacy:apiKxDetail', task)
  // The upload itself leaves no line here: the one entry is for the file that was taken back.
  expect(ups).toMatchObject([{ text: 'karim@audit.test: Took back lease.pdf' }])
  const kept = await send()
  // The request is still open at this point; it is the closed task that keeps the file in place.
  await company.owner.rpc('legacy:apiKxTask', task, { st: 'Done' })
  expect(await outcome(outside.rpc('req.remove', key, kept))).toBe('error')
})

test('a company asks only so many people outside in a day', async () => {
  const task = await company.addTask()
  // The round is part of each address, so the three rounds ask 150 different people and not the
  // same 50 again.
  const ask = (round: number) =>
    outcome(
      company.ask(
        task,
        Array.from({ length: 50 }, (_one, at) => ({ email: `p${round}-${at}@audit.test` })),
      ),
    )
  // 100 people pass and the next 50 are told to wait. The same round goes through a day later, so
  // the refusal lasts no longer than that.
  expect([await ask(1), await ask(2), await ask(3)]).toEqual([null, null, 'wait'])
  await company.pass({ days: 1 })
  expect(await ask(3)).toBeNull()
})

test('hundreds are asked at once where each of them answers, and not where one of them would do', async () => {
  const task = await company.addTask()
  const people = Array.from({ length: 120 }, (_one, at) => ({
    person: company.add({ name: `Operator${at} Begum`, role: 'member' }).id,
  }))
  // One answer would have to end it for all 120, so they can't be spread over several requests,
  // and they are too many for one.
  expect(await outcome(company.ask(task, people, { each: false }))).toBe('error')
  await company.ask(task, people)
  const { reqs = [] } = await company.boot('ayesha')
  // Joined together, the requests hold the same people in the same order: nobody is lost or asked
  // twice where the list is split.
  expect(reqs.flatMap(request => request.people.map(({ person }) => ({ person })))).toEqual(people)
})

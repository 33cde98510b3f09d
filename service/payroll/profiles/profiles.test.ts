/*
 * Drives pay profiles from outside: a profile is read out of a loaded month, sent back whole with
 * some changes, and read again. Each test has its own paying company, held in one shared variable
 * that is replaced before the test and closed after it. Time comes from the company's clock, so
 * tests about which decision counts let hours pass between one and the next. Farhana prepares the
 * pay and Ayesha is an owner, and many expectations rest on what the first is refused and the
 * second may do.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayProfile, PayProfileDraft } from '../../../model/payroll/pay-profile'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { Sent } from '../../../model/payroll/short-names'
import { Disclosures, People } from '../../people'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'

const TIN = '481200350117'
const ACCOUNT = '1502004410001'
const RAFI = 'EMP-0005'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * Goes through the loaded month, so it gives what a page would get, with masked numbers. The cast
 * hides that nothing is found for an unknown id.
 */
const profileOf = async (id = RAFI) => {
  const { emps } = await company.load('2026-11')
  return emps.find(profile => profile.id === id) as Sent<PayProfile>
}
/**
 * Sends the whole profile, as a page does, with the changes laid over it. Without a third argument
 * it is loaded afresh; pass one to play an outdated page or, with an empty id, somebody new.
 */
const save = async (changes: Partial<Sent<PayProfileDraft>>, who = 'farhana', profile?: Sent<PayProfile>) =>
  company.as(who).rpc('legacy:apiPayEmpSave', [{ ...(profile ?? (await profileOf())), ...changes }])

test('everybody who works here has a profile, which follows what People knows of them', async () => {
  const { emps } = await company.load('2026-11')
  expect(emps.map(({ name }) => name).sort()).toEqual([
    'Ayesha Rahman',
    'Farhana Akter',
    'Lipi Akter',
    'Nila Das',
    'Rafi Islam',
    'Tanvir Ahmed',
  ])
  company.inside(call => call.records(People).change(company.ids.rafi, { jobTitle: 'Assistant' }))
  // This sends the job title Assistant back along with the staff number. That Buyer shows further
  // down proves that a title returned with an unrelated edit doesn't stick.
  await save({ sid: 'MT-12' })
  company.inside(call =>
    call.records(People).change(company.ids.rafi, {
      name: 'Rafiul Islam',
      jobTitle: 'Buyer',
      status: 'Left',
      lastDay: '2026-11-30',
    }),
  )
  expect(await profileOf()).toMatchObject({ name: 'Rafiul Islam', desig: 'Buyer', sid: 'MT-12', st: 'Left' })
  // False means that they haven't left. People has the last word on colleagues, so Salary can't
  // take back a leaving that was recorded there.
  await expect(company.as('farhana').rpc('legacy:apiPayEmpStatus', RAFI, false)).rejects.toThrow('has left')
})

test('a profile says how somebody is asked for things', async () => {
  company.add({ name: 'Mitu Akter', role: 'member', signIn: false })
  company.add({ name: 'Rokeya Parvin', role: 'member', signIn: false, email: '' })
  const { emps } = await company.load('2026-11')
  const reachOf = (first: string) => emps.find(({ name }) => name.startsWith(first))?.reach
  // Rafi signs in to the app, Mitu can't but has an address, and Rokeya has neither.
  expect(['Rafi', 'Mitu', 'Rokeya'].map(reachOf)).toEqual(['app', 'email', undefined])
})

test('usual pay that was set by hand counts until a later decision on their grade', async () => {
  const { a } = await profileOf()
  await company.pass({ hours: 1 })
  await save({ a: { ...a, pf: 2_000 } })
  await company.pay(company.ids.rafi, 45_000, '2026-11-01')
  // Basic is 60% of the pay: 27,000 of 45,000 here, and 36,000 of 60,000 below. The fund that was
  // typed by hand stays, though basic follows the later decision.
  expect((await profileOf()).a).toMatchObject({ basic: 27_000, pf: 2_000 })
  await company.pass({ hours: 1 })
  await save({ a: { ...a, basic: 30_000 } })
  expect((await profileOf()).a.basic).toBe(30_000)
  await company.pass({ hours: 1 })
  await company.pay(company.ids.rafi, 60_000, '2026-11-15')
  expect((await profileOf()).a.basic).toBe(36_000)
})

test('a page from before a raise doesn’t undo it', async () => {
  const seen = await profileOf()
  await company.pass({ hours: 1 })
  await company.pay(company.ids.rafi, 45_000, '2026-12-01')
  // The old page carries its amounts too, which come to 42,000. The loan must be taken from it and
  // the amounts must not, or the raise to 45,000 would be lost.
  await save({ loan: 500 }, 'farhana', seen)
  expect(await profileOf()).toMatchObject({ loan: 500, total: 45_000 })
})

test('a raise that was a mistake is put back in Salary to what they had before, by whoever sees it there', async () => {
  const { a } = await profileOf()
  await company.pass({ hours: 1 })
  await company.pay(company.ids.rafi, 45_000, '2026-12-01')
  // `seen` holds the amounts that were on the screen during the edit. Here they are from before
  // the raise, so the edit is refused rather than laid over it.
  await expect(save({ a: { ...a, basic: 30_000 }, seen: a })).rejects.toThrow('pay has changed since')
  const { a: seen } = await profileOf()
  // These are the same old amounts that an outdated page would send. With the current ones as
  // `seen` they count as a wish to go back, and the total is 42,000 again.
  await save({ a, seen })
  expect(await profileOf()).toMatchObject({ total: 42_000 })
})

test('numbers are sealed and masked; who opens them gives a reason, which stays', async () => {
  await expect(save({ tin: TIN, acct: ACCOUNT })).rejects.toThrow('Only an owner')
  await save({ tin: TIN, acct: ACCOUNT, bank: 'City Bank, Tongi' }, 'ayesha')
  await company.save('2026-11')
  const shown = await profileOf()
  expect(shown).toMatchObject({ tin: '•••• 0117', acct: '•••• 0001' })
  // Rows are searched whole, so a plain number would be found in any column. History and the
  // idempotency table are included, as copies of what was sent could stay behind there.
  const kept = company.inside(({ company: { db } }) =>
    ['rec_pay_profile', 'rec_pay_line', 'history', 'idempotent'].flatMap(table =>
      db.all(`SELECT * FROM ${table}`).map(row => JSON.stringify(row)),
    ),
  )
  expect(kept.some(row => row.includes(TIN) || row.includes(ACCOUNT))).toBe(false)

  // what comes back masked is what was there
  await save({ sid: '7' })
  const farhana = company.as('farhana')
  await expect(farhana.rpc('legacy:apiPayReveal', RAFI, 'x')).rejects.toThrow('Say in a few words why')
  expect(await farhana.rpc('legacy:apiPayReveal', RAFI, 'Filing their return')).toEqual({
    tin: TIN,
    acct: ACCOUNT,
  })
  const { rafi, farhana: viewer } = company.ids
  // Matching an array compares its length as well, so the attempt without a proper reason must
  // have left no entry.
  expect(company.inside(call => call.records(Disclosures).find({ person: rafi }))).toMatchObject([
    { what: 'TIN and account number', reason: 'Filing their return', viewer },
  ])
  // nor does what they were shown change anything
  await save({ sid: '8', tin: TIN, acct: ACCOUNT })
  // Farhana may not set numbers, yet sending the full ones passes, because they equal what is
  // stored.
  expect(await profileOf()).toMatchObject({ sid: '8', tin: '•••• 0117', acct: '•••• 0001' })
})

test('only an owner says where pay goes, also of somebody new, and a slip goes to one address', async () => {
  // An empty id makes this a new profile, and an empty person ties it to no colleague.
  const blank = { ...(await profileOf()), id: '', person: '', name: 'Rafi Islam', bank: '', acct: '' }
  for (const elsewhere of [{ acct: ACCOUNT }, { bank: 'My bank' }, { email: 'me@example.com' }])
    await expect(save(elsewhere, 'farhana', blank)).rejects.toThrow('Only an owner')
  await expect(save({ email: 'a@example.com, b@example.com' }, 'ayesha', blank)).rejects.toThrow(
    'Write an email',
  )
  await save({ email: 'rafi@example.com ', acct: ACCOUNT }, 'ayesha', blank)
  // The owner has just typed in a namesake of Rafi. Farhana can't, though she may add somebody
  // under a name that no colleague has.
  await expect(save({}, 'farhana', blank)).rejects.toThrow('A colleague is called Rafi Islam already')
  await save({}, 'farhana', { ...blank, name: 'Day labourer' })
})

test('whoever is typed into a month gets a profile, and is known by their TIN from then on', async () => {
  const typed = { id: '', name: 'Day labourer', tin: TIN, rev: 0 }
  // The first line serves as a template for the amounts, and the typed line is the whole of what
  // is sent.
  const add = (month: string) => company.save(month, ([line]) => (line ? [{ ...line, ...typed }] : []))
  // Six colleagues have profiles already, so the next number is 7. November's line comes without
  // an id again and gets the same number through its TIN.
  expect((await add('2026-10')).lines).toMatchObject([{ id: 'EMP-0007', name: 'Day labourer' }])
  expect((await add('2026-11')).lines).toMatchObject([{ id: 'EMP-0007' }])
  await expect(add('2026-11')).rejects.toThrow('Day labourer stands on the sheet already')

  const rafiWith = (change: object) =>
    company.save('2026-09', lines => lines.flatMap(line => (line.id === RAFI ? { ...line, ...change } : [])))
  await rafiWith({ tin: '481200350199' })
  // A TIN typed on a sheet line reaches the profile, not just that month.
  expect((await profileOf()).tin).toBe('•••• 0199')
})

test('whoever prepares the pay changes neither whose it is by a name, nor whose tax by a TIN', async () => {
  const blank = { ...(await profileOf()), id: '', person: '', bank: '', acct: '' }
  await save({ name: 'Karim Mia', acct: ACCOUNT }, 'ayesha', blank)
  const swapped: Record<string, string> = {
    'Rafi Islam': 'Farhana Akter',
    'Farhana Akter': 'Rafi Islam',
    'Karim Mia': 'Lipi Akter',
  }
  // Names are exchanged between two colleagues, and Karim gets the name of a third. Each line also
  // takes its index as its loan, so the save carries an edit besides the names that must be
  // ignored.
  const rename = (lines: Sent<SheetLine>[]) =>
    lines.map((line, at) => ({ ...line, name: swapped[line.name] ?? line.name, loan: at }))
  const namesOf = ({ lines }: { lines: Sent<SheetLine>[] }) => lines.map(({ id, name }) => [id, name]).sort()
  const names = namesOf(await company.load('2026-11'))
  // The first round saves a month that wasn't saved before, the second one that was; the names
  // must hold in both.
  for (const _first_and_later of [1, 2]) expect(namesOf(await company.save('2026-11', rename))).toEqual(names)
  const karim = (await company.load('2026-11')).emps.at(-1) as Sent<PayProfile>
  await expect(save({ name: 'Lipi Akter' }, 'farhana', karim)).rejects.toThrow(
    'Only an owner can change the name',
  )

  await company.as('ayesha').rpc('people.update', company.ids.rafi, { tin: TIN })
  const another = '999999999999'
  // Being an owner doesn't help here: once People holds a TIN, both the profile and the sheet
  // refuse another.
  for (const who of ['farhana', 'ayesha']) {
    await expect(save({ tin: another }, who)).rejects.toThrow('on file in People')
    const typed = company.save('2026-11', lines => lines.map(line => ({ ...line, tin: another })), who)
    await expect(typed).rejects.toThrow('on file in People')
  }
})

test('a joiner who never came goes from the list of who is paid, unless they were', async () => {
  const { add } = company
  const [karim, mitu] = ['Karim Uddin', 'Mitu Begum'].map(
    name => add({ name, role: 'member', status: 'Invited' }).id,
  )
  const blank = await profileOf()
  for (const person of [karim, mitu])
    await save({ id: '', person: person ?? '', name: 'Joiner', rev: 0 }, 'ayesha', blank)
  const profile = (await company.load('2026-11')).emps.find(one => one.person === mitu)
  // Puts Mitu on a saved sheet and leaves Karim off it. After both are removed, his profile is
  // gone, while hers stays under the name Erased because a sheet line refers to it.
  await company.save('2026-11', lines => [
    ...lines,
    { ...(lines[0] as Sent<SheetLine>), id: profile?.id ?? '', name: 'Mitu Begum', tin: '' },
  ])
  for (const person of [karim, mitu]) await company.as('ayesha').rpc('people.remove', person ?? '')
  const { emps } = await company.load('2026-11')
  expect(emps.flatMap(({ person, name }) => (person === karim || person === mitu ? name : []))).toEqual([
    'Erased',
  ])
})

/** On paper: 20 of December's 31 days, and 28 of January's. */
test('whoever Salary has as left is paid until their last day, and again once they are taken on again', async () => {
  const { lipi } = company.ids
  const owner = company.as('ayesha')
  const { emps } = await company.load('2026-12')
  const id = emps.find(({ person }) => person === lipi)?.id ?? ''
  company.clock.now = new Date('2026-12-20T04:00:00Z')
  // Marks her as left in Salary alone. She drops off December's lines but is listed as missing,
  // since People still has her as working.
  await company.as('farhana').rpc('legacy:apiPayEmpStatus', id, true)
  // nobody in People knows of it yet
  const marked = await company.load('2026-12')
  expect(marked.lines.map(line => line.id)).not.toContain(id)
  expect(marked.missing?.map(line => line.id)).toContain(id)

  await owner.rpc('people.offboard.start', lipi, '2026-12-20', 'Moves away')
  const { items } = await owner.rpc('people.offboard', lipi)
  for (const { key, auto } of items) if (!auto) await owner.rpc('people.offboard.tick', lipi, key, true)
  await owner.rpc('people.offboard.finish', lipi)
  // With the last day recorded in People she is back on the sheet for the 1st to the 20th, in
  // spite of the mark in Salary.
  expect(lineOf(await company.load('2026-12'), 'Lipi').part).toBe('20 of 31 days')

  company.clock.now = new Date('2027-01-04T04:00:00Z')
  await owner.rpc('people.restore', lipi, { reason: 'Back again', rehire: true })
  // She is taken on again on the 4th, so 31 − 3 = 28 days are paid.
  expect(lineOf(await company.load('2027-01'), 'Lipi').part).toBe('28 of 31 days')
})

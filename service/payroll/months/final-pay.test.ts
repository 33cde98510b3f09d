/*
 * Checks what the checklist of somebody who leaves says about their final pay, and that it fits
 * what the salary sheets go on to pay. A test brings some months to a saved or approved state,
 * starts the leaving with a last day and reads the dues as text. Several then save the months that
 * lacked a sheet and read again: what a sheet pays drops off the list, and what it can't settle
 * stays. Whether a raise or a last day comes before or after a save decides what is owed, so the
 * steps can't change places.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  await company.pass({ days: 3 })
})
afterEach(() => company.close())

/**
 * Reads Rafi's list with the rights of `who`. Unused leave comes first and the usual month last,
 * which is why many tests below cut both off with `slice(1, -1)`.
 */
const duesSeenBy = async (who: string) => {
  const { items } = await company.as(who).rpc('people.offboard', company.ids.rafi)
  // what their years of service bring stands beside it
  return items.flatMap(({ dues = [] }) => dues.filter(due => !due.includes('gratuity')))
}

test('the leaving checklist says what final pay comes to, and of salaries only to those who see them', async () => {
  const { rafi, farhana } = company.ids
  // With October and November saved, December is the first month without a sheet, and the one the
  // list has to work out.
  for (const month of ['2026-10', '2026-11']) await company.save(month)
  await company.as('ayesha').rpc('people.offboard.start', rafi, '2026-12-15', 'Resigned')
  const leave = expect.stringMatching(/^[\d.]+ days of unused leave$/)
  const usual = expect.stringMatching(/^৳42,000 in a usual month, of it ৳[\d,]+ basic$/)
  // 15 of December's 31 days
  const december = '৳20,323 pay until 15 Dec 2026, not on a salary sheet yet'
  expect(await duesSeenBy('farhana')).toEqual([leave, december, usual])

  const rules = (payroll: 'off' | 'view') =>
    company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll }, deny: [] })
  // Without the payroll area the days of leave remain, since they tell no salary.
  await rules('off')
  expect(await duesSeenBy('farhana')).toEqual([leave])
  await rules('view')
  // She may view payroll again, but with `compliance` emptied that isn't enough to be shown
  // amounts.
  company.inside(call => call.records(People).change(farhana, { compliance: [] }))
  expect(await duesSeenBy('farhana')).toEqual([leave])

  // Saved as Ayesha, as Farhana's rights were taken away above. Once December has a sheet, its pay
  // is no longer named as lacking one.
  await company.save('2026-12', undefined, 'ayesha')
  expect(await duesSeenBy('ayesha')).toEqual([leave, usual])
})

test('the sheet with somebody’s last day says what is due beside their pay, until it is approved', async () => {
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2026-12-15', 'Resigned')
  const due = {
    day: '2026-12-15',
    dues: [
      expect.stringMatching(/^[\d.]+ days of unused leave$/),
      expect.stringMatching(/^৳[\d,]+ of gratuity for 6 full years$/),
    ],
  }
  const leaverIn = async (month: string) => lineOf(await company.load(month), 'Rafi').leaver
  // November's sheet says nothing, because the last day isn't in it.
  expect([await leaverIn('2026-11'), await leaverIn('2026-12')]).toEqual([undefined, due])
  await company.save('2026-12')
  expect(await leaverIn('2026-12')).toEqual(due)
  await company.approve('2026-12')
  // The note is there for whoever prepares the sheet and goes once that is approved.
  expect(await leaverIn('2026-12')).toBeUndefined()
})

test('whoever leaves after their last sheet is told what a raise owes for earlier months', async () => {
  for (const month of ['2026-10', '2026-11']) await company.save(month)
  await company.pass({ hours: 1 })
  // Two saved months lack 6,000 each. The last day is the end of the second, so no later sheet
  // would bring the arrears, and the checklist has to name them.
  await company.pay(company.ids.rafi, 48_000, '2026-10-01')
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2026-11-30', 'Resigned')
  expect(await duesSeenBy('farhana')).toContain('৳12,000 owed since 1 Oct 2026, for earlier months')
})

test('the leaving checklist says what an approved month paid beyond their last day', async () => {
  await company.save('2026-11')
  await company.approve('2026-11')
  // The month was approved with full pay before the last day was known.
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2026-11-20', 'Resigned')
  // 10 of November's 30 days
  expect(await duesSeenBy('farhana')).toContain(
    '৳14,000 too much on salary sheets, for days after 20 Nov 2026',
  )
})

test('a raise that was put right after their last sheet is named once', async () => {
  await company.pay(company.ids.rafi, 60_000, '2026-11-01')
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2026-11-15', 'Resigned')
  // Saved when the last day was known, so it holds half of 60,000. The raise is lowered only after
  // that.
  await company.save('2026-11')
  await company.pass({ hours: 1 })
  await company.pay(company.ids.rafi, 48_000, '2026-11-01')
  // half of 12,000
  const tooMuch = (await duesSeenBy('farhana')).filter(due => due.includes('too much'))
  // Comparing the whole list shows that the 6,000 aren't named a second time as pay for days after
  // the last one.
  expect(tooMuch).toEqual(['৳6,000 paid too much since 1 Nov 2026, for earlier months'])
})

test('what the next sheet can’t take back comes off the one after it, and the rest is named', async () => {
  await company.pay(company.ids.rafi, 150_000, '2026-11-01')
  await company.save('2026-11')
  await company.pass({ hours: 1 })
  // November paid 150,000 where 60,000 were due: 90,000 too much. December and January take back
  // 36,000 each, their whole basic, and 18,000 are left. Of 120,000 for the two months, 48,000 are
  // paid out.
  await company.pay(company.ids.rafi, 60_000, '2026-11-01')
  company.clock.now = new Date('2027-01-31T14:00:00Z')
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2027-01-31', 'Resigned')
  // of 90,000 each month gives back its basic of 36,000
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([
    '৳48,000 pay from December 2026 until 31 Jan 2027, not on a salary sheet yet, after ৳72,000 paid too much before',
    '৳18,000 still to give back, paid too much for earlier months',
  ])
  // With both sheets saved, their pay and the 72,000 drop off the list, and the rest keeps its
  // amount under another wording.
  for (const month of ['2026-12', '2027-01']) await company.save(month)
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([
    '৳18,000 paid too much since 1 Nov 2026, for earlier months',
  ])
})

test('whoever leaves before their first salary sheet is owed all days since they joined', async () => {
  const { rafi } = company.ids
  company.inside(call => call.records(People).change(rafi, { startDate: '2026-12-06' }))
  await company.as('ayesha').rpc('people.offboard.start', rafi, '2026-12-15', 'Resigned')
  // nothing says yet since when salaries are kept here
  expect(await duesSeenBy('ayesha')).not.toContainEqual(expect.stringContaining('not on a salary sheet'))

  // Rafi isn't on November's sheet, as he joined in December, but it shows that salaries were
  // being kept by then.
  await company.save('2026-11', undefined, 'ayesha')
  // 10 of December's 31 days
  expect(await duesSeenBy('ayesha')).toContain('৳13,548 pay until 15 Dec 2026, not on a salary sheet yet')
})

test('who never came is owed nothing, and a sheet that was saved before says so', async () => {
  const { rafi, lipi } = company.ids
  company.inside(call => {
    for (const id of [rafi, lipi]) call.records(People).change(id, { startDate: '2026-12-20' })
  })
  await company.save('2026-11')
  await company.save('2026-12')
  // The last day lies before the first one, so not a single day is to be paid.
  await company.as('ayesha').rpc('people.offboard.start', rafi, '2026-12-19', 'Never came')
  expect((await duesSeenBy('ayesha')).join()).not.toContain('not on a salary sheet')
  const { lines } = await company.load('2026-12')
  // The sheet was saved when he was still expected from the 20th. It now tells that the right pay
  // is 0.
  expect(lines.find(({ name }) => name.startsWith('Rafi'))).toMatchObject({
    left: { day: '2026-12-19', pay: 0 },
  })
  expect((await company.load('2027-01')).lines.map(({ name }) => name)).not.toContain('Rafi Islam')
})

/**
 * On paper: 42,000 of December, which came to 22,000 in the end. Of 12 of January's 31 days, 9,755 are basic, kept back of
 * those 20,000, and 6,504 the other parts. Both he and the company put 2,000 into the fund.
 */
test('the checklist names what the last sheet will pay, what is owed after it, and the fund', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  // Saves December with the given basic for Rafi and 2,000 for the fund from each side, which make
  // the 4,000 named below. The other lines stay as they are.
  const fund = (basic: number) =>
    company.save('2026-12', lines =>
      lines.map(line => {
        const a = { ...line.a, basic, pf: 2000 }
        return line.name.startsWith('Rafi') ? { ...line, a, pfe: 2000, fs: { gf: 0 } } : line
      }),
    )
  company.clock.now = new Date('2026-12-31T14:00:00Z')
  await fund(25_200)
  await company.approve('2026-12')
  // The first approval has to come before the undoing: it is by the 42,000 approved then that the
  // later 22,000 leave 20,000 to give back.
  await owner.rpc('undo.now', 'payroll.approval', '2026-12', 'He was away', true)
  await fund(5200)
  await company.approve('2026-12')
  company.clock.now = new Date('2027-01-12T14:00:00Z')
  await owner.rpc('people.offboard.start', rafi, '2027-01-12', 'Resigned')
  // Each part is rounded by itself, so 12 of 31 days make 4,065 + 813 + 1,626 = 6,504 beside
  // basic. Of the 20,000, January's basic covers 9,755 and 10,245 remain.
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([
    '৳6,504 pay until 12 Jan 2027, not on a salary sheet yet, after ৳9,755 that they owe',
    '৳4,000 in the provident fund, by their salary sheets',
    '৳10,245 still to give back, paid too much for earlier months',
  ])
  await company.save('2027-01')
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([
    '৳4,000 in the provident fund, by their salary sheets',
    '৳10,245 still to give back, paid too much for earlier months',
  ])
})

/**
 * On paper: December's 42,000, less 4,200 for five unpaid days and 5,000 to pay back; and 6,775 for 5 of January's 31 days, of
 * which 5,000 go back as well.
 */
test('months that have no sheet yet are counted as they will pay, and what is left of an advance is named', async () => {
  const { rafi } = company.ids
  // An advance of 30,000 goes out with November's pay, marked as `adv` within the bonus. The
  // profile then says to take back 5,000 a month.
  await company.save('2026-11', sheet =>
    sheet.map(line => {
      const a = { ...line.a, bonus: 30_000 }
      return line.name.startsWith('Rafi') ? { ...line, a, bs: { adv: 30_000 } } : line
    }),
  )
  const { emps } = await company.load('2026-12')
  const profiles = emps.filter(({ person }) => person === rafi).map(one => ({ ...one, loan: 5000 }))
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', profiles)
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ paid }) => !paid)?.id ?? ''
  const days = { start: '2026-12-20', end: '2026-12-24', half: 'none' } as const
  const { id, rev, status } = await company
    .as('rafi')
    .rpc('time.leave.request', { typeId, ...days, reason: 'Moves house' })
  // A request may be granted without anybody's decision; approving is needed just where it still
  // waits.
  if (status === 'pending')
    await company.as('ayesha').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  company.clock.now = new Date('2027-01-05T14:00:00Z')
  await company.as('ayesha').rpc('people.offboard.start', rafi, '2027-01-05', 'Resigned')
  const left = '৳20,000 still to give back, of what they were lent'
  // December pays 42,000 − 4,200 − 5,000 = 32,800, five unpaid days being 5 × 25,200 ÷ 30. January
  // pays 6,775 − 5,000 = 1,775. Together they are 34,575, and 20,000 of the advance are left.
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([
    '৳34,575 pay from December 2026 until 5 Jan 2027, not on a salary sheet yet, after ৳4,200 for days off and ৳10,000 that they owe',
    left,
  ])
  for (const month of ['2026-12', '2027-01']) await company.save(month)
  // The sheets have taken their two instalments, so the rest of the advance must not change.
  expect((await duesSeenBy('farhana')).slice(1, -1)).toEqual([left])
})

test('whoever has left is offered for a later sheet with what they are still owed, and no month’s pay', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  // Takes an absent list too, since a month needn't have anybody missing.
  const line = (lines: { name: string }[] = []) => lines.find(({ name }) => name.startsWith('Rafi'))
  await owner.rpc('people.offboard.start', rafi, '2026-12-15', 'Season over')
  company.clock.now = new Date('2026-12-16T06:00:00Z')
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  // December was saved with pay until the 15th. Moving the last day to the 20th leaves five days
  // that no sheet has paid.
  await owner.rpc('people.offboard.update', rafi, { lastDay: '2026-12-20', reason: 'Season over' })
  company.clock.now = new Date('2027-01-28T06:00:00Z')
  const { lines, missing } = await company.load('2027-01')
  // He has no pay of January's own, so he isn't put on the sheet but offered among the missing,
  // with the arrears as a bonus.
  expect(line(lines)).toBeUndefined()
  // 5 of 31 days
  expect(line(missing)).toMatchObject({ a: { basic: 0, bonus: 6774, hra: 0 } })
  // Adds his offered line and nobody else's. With it the five days are settled.
  await company.save('2027-01', sheet => [...sheet, ...(missing ?? []).filter(one => one === line(missing))])
  expect((await duesSeenBy('ayesha')).join()).not.toContain('for earlier months')

  // somebody types other pay all the same
  await company.save('2027-01', sheet =>
    sheet.map(one =>
      one.name.startsWith('Rafi') ? { ...one, a: { ...one.a, basic: 20_000, bonus: 0 }, bs: {} } : one,
    ),
  )
  // 20,000 were typed where 6,774 were owed, and the 13,226 between them count as paid for days
  // after he had left.
  expect(await duesSeenBy('ayesha')).toContain('৳13,226 paid for days after 20 Dec 2026, for earlier months')
})

/*
 * Checks, through the calls that pages make, how a month's sheet settles what earlier months paid
 * too little or too much. Each test starts with October and November 2026 saved at 42,000 for the
 * person that `rafi` reads, then changes pay, days or sheets and looks at what later months bring.
 * Loading a month without a sheet gives what it would pay, and saving it settles that. What counts
 * as settled depends on the order of moments, so the tests move the clock on between steps.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { daysOf } from '../../../model/dates'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { PayProfileDraft } from '../../../model/payroll/pay-profile'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { Sent } from '../../../model/payroll/short-names'
import { People } from '../../people'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  for (const month of ['2026-10', '2026-11']) await company.save(month)
  // What a test decides next falls clearly after both sheets were saved, so they can't have known
  // of it.
  await company.pass({ days: 3 })
})
afterEach(() => company.close())

/**
 * `gross` is the whole monthly pay from that day on, not the increase, and may be lower than
 * before.
 */
const raise = (gross: number, from: string) => company.pay(company.ids.rafi, gross, from)
const rafi = async (month: string) => lineOf(await company.load(month), 'Rafi')
/**
 * Above zero is what the month's sheet pays for earlier months, below zero what it takes back. A
 * sheet that has been saved still gives the sum it settled, so a test looks at the month after it
 * to see whether anything is left.
 */
const owedIn = async (month: string) => {
  const { arr, rec } = await rafi(month)
  return (arr?.amount ?? 0) - (rec?.amount ?? 0)
}
/**
 * The other lines go along as they were loaded, so the save covers the whole sheet and differs
 * from the proposal in one person.
 */
const saveRafi = (month: string, change: (line: Sent<SheetLine>) => Partial<Sent<SheetLine>>) =>
  company.save(month, lines =>
    lines.map(line => (line.name.startsWith('Rafi') ? { ...line, ...change(line) } : line)),
  )
const removeNewest = async () => {
  await company.pass({ hours: 1 })
  const { history } = await company.as('ayesha').rpc('grades.person.get', company.ids.rafi)
  // The newest entry is the one with the latest effective day, not the one recorded last.
  const [newest] = [...history].sort((one, other) => other.effective.localeCompare(one.effective))
  await company
    .as('ayesha')
    .rpc('grades.history.remove', company.ids.rafi, newest?.id ?? '', 'Meant for somebody else')
}

// 16 of October's 31 days at 6,000 more, and all of November
const OWED = 3_097 + 6_000

test('what is owed for earlier months stays owed until a month that stands has paid it', async () => {
  await raise(48_000, '2026-10-16')
  expect(await owedIn('2026-12')).toBe(OWED)
  // What is owed comes in the bonus, so a bonus of 0 pays none of it and the next month has to
  // offer the whole 9,097 again.
  await saveRafi('2026-12', ({ a }) => ({ a: { ...a, bonus: 0 }, bs: {} }))
  expect(await owedIn('2027-01')).toBe(OWED)
  await company.as('ayesha').rpc('payroll.void', '2026-12', 'The arrears were forgotten')
  // Saved as proposed this time, with the arrears in its bonus, so nothing is left for January.
  await company.save('2026-12')
  expect(await owedIn('2027-01')).toBe(0)
})

test('a festival bonus that is typed over what is owed pays none of it', async () => {
  await raise(48_000, '2026-10-16')
  // All 28,000 is named as a festival bonus in `bs`. Though it is more than the 9,097 owed, none
  // of it may count as arrears.
  await saveRafi('2026-12', ({ a }) => ({ a: { ...a, bonus: 28_000 }, bs: { fest: 28_000 } }))
  expect(await owedIn('2027-01')).toBe(OWED)
  // The same sum without a split does cover what is owed.
  await saveRafi('2027-01', ({ a }) => ({ a: { ...a, bonus: 28_000 }, bs: {} }))
  expect(await owedIn('2027-02')).toBe(0)
  const { run } = await company.load('2027-01')
  const { id } = await rafi('2027-01')
  // Naming it a festival bonus afterwards takes that back: February owes the 9,097 once more,
  // though the amount on January's line never changed.
  await company
    .as('farhana')
    .rpc('payroll.classify', '2027-01', [{ id, bs: { fest: 28_000 } }], '', run?.seq ?? 0)
  expect(await owedIn('2027-02')).toBe(OWED)
})

test('months that are made anew after others settled what they lacked pay that only once', async () => {
  // An hour passes before the void and before the save, so that each has a moment of its own by
  // which other sheets can tell what was settled when.
  const makeAnew = async (month: string) => {
    await company.pass({ hours: 1 })
    await company.as('ayesha').rpc('payroll.void', month, 'Overtime was forgotten')
    await company.pass({ hours: 1 })
    await company.save(month)
  }
  /** what October to December paid, and what January brings for them */
  const paid = async () => {
    const sums = []
    for (const month of ['2026-10', '2026-11', '2026-12'])
      sums.push(usualSum((await rafi(month)).a) + Number((await rafi(month)).a.bonus))
    return [...sums, await owedIn('2027-01')]
  }
  await raise(48_000, '2026-10-01')
  // brings October's
  await makeAnew('2026-11')
  // October now pays its own 48,000, so the 6,000 that November brought for it is too much, and
  // December takes it off.
  await makeAnew('2026-10')
  // takes that back
  await company.save('2026-12')
  // 48,000, then 48,000 and 6,000, then 48,000 less 6,000: three times 48,000 in all, whichever
  // sheet carried the difference.
  expect(await paid()).toEqual([48_000, 54_000, 42_000, 0])
  // December still takes 6,000 back for October, so November has to bring it again when it is made
  // anew; without it somebody would be 6,000 short.
  await makeAnew('2026-11')
  expect(await paid()).toEqual([48_000, 54_000, 42_000, 0])
  // With both made anew, each is worked out against what the other says at that moment, and the
  // sum must again come to 144,000.
  await makeAnew('2026-12')
  await makeAnew('2026-11')
  expect(await paid()).toEqual([48_000, 54_000, 42_000, 0])
})

test('what was decided for earlier months is owed, whatever is set in Salary since', async () => {
  // The profile is loaded before each change, so a change builds on what the one before it left.
  const saveProfile = async (change: (profile: Sent<PayProfileDraft>) => Partial<Sent<PayProfileDraft>>) => {
    await company.pass({ hours: 1 })
    const { emps } = await company.load('2026-12')
    const profile = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfileDraft>
    await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...profile, ...change(profile) }])
  }
  // With `from`, the amount moves between two heads and the sum stays as it is; without it, pay
  // rises by the amount, or falls if that is negative.
  const addTo = (head: 'basic' | 'med', amount: number, from?: 'basic') =>
    saveProfile(({ a }) => ({
      a: { ...a, ...(from && { [from]: Number(a[from]) - amount }), [head]: Number(a[head]) + amount },
    }))
  // December's pay, and what it brings for October and November
  const paid = async () => [usualSum((await rafi('2026-12')).a), await owedIn('2026-12')]
  // Pay stands at 45,000 by hand when the raise is recorded. The raise replaces that and owes
  // 6,000 for each of October and November, measured against the 42,000 they paid.
  await addTo('basic', 3000)
  await company.pass({ hours: 1 })
  await raise(48_000, '2026-10-01')
  expect(await paid()).toEqual([48_000, 12_000])
  await saveProfile(() => ({ loan: 500 }))
  await addTo('med', 1000, 'basic')
  expect(await paid()).toEqual([48_000, 12_000])
  // The raise gave 28,800 basic and 4,800 medical; moving 1,000 keeps the sum at 48,000, and what
  // was decided by hand for the heads holds.
  expect((await rafi('2026-12')).a).toMatchObject({ basic: 27_800, med: 5800 })
  // more from now on, less than the raise, and what they had before it
  for (const [more, pays] of [
    [2000, 50_000],
    [-5000, 45_000],
    [-3000, 42_000],
  ] as const) {
    await addTo('basic', more)
    // What is set in Salary changes December alone. The 12,000 comes from the raise, which still
    // stands for the two earlier months.
    expect(await paid()).toEqual([pays, 12_000])
  }
  // a raise that was a mistake is removed from their grade
  await removeNewest()
  // Pay stays at the 42,000 last set by hand, and the 12,000 goes, as nothing says any longer that
  // the earlier months should have paid more.
  expect(await paid()).toEqual([42_000, 0])
  // decided anew from the day of the raise, and then lowered from there
  await company.pass({ hours: 1 })
  await raise(50_000, '2026-10-01')
  // 8,000 for each of the two months.
  expect(await paid()).toEqual([50_000, 16_000])
  await addTo('basic', 5000)
  await company.pass({ hours: 1 })
  await raise(40_000, '2026-10-01')
  // The two months paid 42,000 each and 40,000 holds for them now, so December takes back 2,000
  // for each.
  expect(await paid()).toEqual([40_000 - 4000, -4000])
  await addTo('basic', 6000)
  // The 6,000 added by hand counts from now on and makes up for none of the 4,000.
  expect(await paid()).toEqual([46_000 - 4000, -4000])
})

test('a raise from the middle of a month owes its own days, whatever was set by hand since', async () => {
  const { emps } = await company.load('2026-12')
  const profile = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfileDraft>
  // Pay by hand is 45,000 when the raise comes. Measured against that, half of November would owe
  // 1,500; what counts is what November paid.
  const basic = Number(profile.a.basic) + 3000
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...profile, a: { ...profile.a, basic } }])
  await company.pass({ hours: 1 })
  await raise(48_000, '2026-11-16')
  // 15 of 30 days at 6,000 more than the 42,000 of then
  expect(await owedIn('2026-12')).toBe(3000)
})

test('it is owed from the day on which it made a difference', async () => {
  // This entry sets what they earn already, so it owes nothing, and its day in September must not
  // appear in the text below.
  await raise(42_000, '2026-09-01')
  await raise(48_000, '2026-11-01')
  expect((await rafi('2026-12')).arr?.text).toBe('৳6,000 owed since 1 Nov 2026')
})

test('a month that was opened again and put right by hand owes nothing more', async () => {
  await raise(48_000, '2026-11-01')
  // December's proposal has the heads of 48,000, and the 6,000 for November in its bonus. With the
  // bonus set to 0, the heads are just what November should have paid.
  const { a } = await rafi('2026-12')
  await saveRafi('2026-11', () => ({ a: { ...a, bonus: 0 } }))
  expect(await owedIn('2026-12')).toBe(0)
})

test('no sheet pays what was paid with its own month meanwhile', async () => {
  for (const month of ['2026-10', '2026-11']) await company.approve(month)
  await raise(48_000, '2026-11-01')
  // Settles November's 6,000 with December, which is not approved yet.
  await company.save('2026-12')
  expect(await owedIn('2026-12')).toBe(6_000)
  const owner = company.as('ayesha')
  await owner.rpc('undo.now', 'payroll.approval', '2026-11', 'The raise was forgotten')
  // November itself now pays the 48,000, as the four heads add up to that, so the 6,000 on
  // December's sheet would be paid twice.
  await saveRafi('2026-11', ({ a }) => ({ a: { ...a, basic: 28_800, hra: 12_000, conv: 2400, med: 4800 } }))
  await company.approve('2026-11')
  // The approval is where it is stopped: December's line was saved while November still lacked the
  // sum, and it doesn't change by itself.
  await expect(company.approve('2026-12')).rejects.toThrow(
    'Rafi Islam: ৳6,000 of earlier months were settled',
  )
  // as it says
  const sheet = await company.load('2026-12')
  const { id, rev } = lineOf(sheet, 'Rafi')
  const save = (changes: object) =>
    owner.rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(sheet), ...changes })
  // Taking the line off brings the person back among `missing`, with a line worked out from how
  // things stand now. Adding that one leaves out the 6,000.
  const { missing = [] } = await save({ off: [{ id, rev }] })
  await save({ lines: missing.filter(one => one.id === id) })
  expect(await owedIn('2026-12')).toBe(0)
  await company.approve('2026-12')
  expect(await owedIn('2027-01')).toBe(0)
})

test('nothing is owed for a month in which somebody wasn’t paid', async () => {
  await company.as('ayesha').rpc('payroll.void', '2026-10', 'Rafi was away')
  // October has a sheet again, but without this person, so the raise has no pay of theirs to make
  // up for there.
  await company.save('2026-10', lines => lines.filter(({ name }) => !name.startsWith('Rafi')))
  await company.pass({ hours: 1 })
  await raise(48_000, '2026-10-01')
  // November's difference alone; October would have made it 12,000.
  expect(await owedIn('2026-12')).toBe(6_000)
})

test('more than a month’s basic is taken back over several months, and all of it once', async () => {
  await raise(72_000, '2026-10-01')
  // Pays December at 72,000 and brings the 60,000 that October and November lacked, so all three
  // months are paid at 72,000 before pay is lowered.
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  await raise(42_000, '2026-10-01')
  const owed = []
  // 90,000 is to come back. Three months take 25,200 each, which makes 75,600, the fourth takes
  // the last 14,400, and the fifth finds nothing. Each sheet is saved before the next is looked
  // at, as an unsaved one settles nothing.
  for (const month of ['2027-01', '2027-02', '2027-03', '2027-04', '2027-05']) {
    owed.push(await owedIn(month))
    await company.save(month)
  }
  // 30,000 for each of three months; basic is 25,200
  expect(owed).toEqual([-25_200, -25_200, -25_200, -14_400, 0])
})

test('whose grade entries are removed earns what they paid, and is owed nothing either way', async () => {
  // What is taken back lowers the basic pay on the line itself, so the basic and the sum owed are
  // looked at together.
  const earns = async (month: string) => [(await rafi(month)).a.basic, await owedIn(month)]
  // a raise that no sheet has paid yet, then the only entry that is left
  await raise(48_000, '2026-10-01')
  await removeNewest()
  // 28,800 is the basic of 48,000: removing the entry leaves the pay that it brought, but October
  // and November are owed nothing for it.
  expect(await earns('2026-12')).toEqual([28_800, 0])
  await removeNewest()
  expect(await earns('2026-12')).toEqual([28_800, 0])
  await company.save('2026-12')
  // whatever is put down later holds, also from an earlier day
  await company.pass({ hours: 1 })
  await raise(42_000, '2026-09-01')
  // December was saved at 48,000, and 42,000 holds for it now. January takes back those 6,000,
  // while October and November had paid 42,000 anyway.
  expect(await earns('2027-01')).toEqual([25_200 - 6_000, -6_000])
  // what hadn't begun to count never does
  await raise(60_000, '2027-01-01')
  await removeNewest()
  // The 60,000 was removed before its first day came, so pay stays where it was, unlike with the
  // raise above.
  expect(await earns('2027-01')).toEqual([25_200 - 6_000, -6_000])
  // another level in its place, without an amount
  await removeNewest()
  const level = { level: 'S1', reason: 'correction', effective: '2026-12-01', gross: null, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', company.ids.rafi, level)
  // An entry whose `gross` is null changes the level and leaves pay as it was, so the same 6,000
  // is still to come back.
  expect(await earns('2027-01')).toEqual([25_200 - 6_000, -6_000])
})

test('what one month owes somebody comes off what is taken back for others, once', async () => {
  await raise(72_000, '2026-10-01')
  // Brings October and November up to 72,000 each, which is what makes them too high after the
  // entries below.
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  // 42,000 too much for October and for November each, and 78,000 too little for December
  await raise(30_000, '2026-10-01')
  await raise(150_000, '2026-12-01')
  await raise(30_000, '2027-01-01')
  const months = ['2027-01', '2027-02', '2027-03']
  const paid = []
  for (const month of months) {
    await company.save(month)
    const { a } = await rafi(month)
    paid.push(usualSum(a) + Number(a.bonus))
  }
  // 84,000 too much less 78,000 too little leaves 6,000 to take back. January pays 30,000 less
  // that, and the later months show that neither side is settled again.
  expect(paid).toEqual([24_000, 30_000, 30_000])
})

test('what somebody leaves with a colleague for now is taken back with a later month', async () => {
  await raise(48_000, '2026-11-01')
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  await raise(42_000, '2026-11-01')
  // 6,000 each for November, which December had made up, and for December itself.
  expect(await owedIn('2027-01')).toBe(-12_000)
  // Adds what the sheet would take back to the basic again, so this line pays in full.
  await saveRafi('2027-01', ({ a, rec }) => ({
    a: { ...a, basic: Number(a.basic) + (rec?.amount ?? 0) },
  }))
  // The whole 12,000 is still open, as January's line kept none of it.
  expect(await owedIn('2027-02')).toBe(-12_000)
})

test('a raise recorded while somebody works on a sheet is owed with the next', async () => {
  const seen = await company.load('2026-12')
  await company.pass({ hours: 1 })
  await raise(48_000, '2026-12-01')
  await company.pass({ hours: 1 })
  // The lines are those loaded before the raise and pay 42,000. Though saved after it, the sheet
  // must not pass for one that knew of it.
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(seen), lines: seen.lines })
  expect(await owedIn('2027-01')).toBe(6_000)
})

test('what a sheet was shown to owe is settled with it, though more is decided while it is open', async () => {
  await raise(48_000, '2026-10-16')
  const seen = await company.load('2026-12')
  expect(lineOf(seen, 'Rafi').arr?.amount).toBe(OWED)
  await company.pass({ hours: 1 })
  await raise(54_000, '2026-11-16')
  // Pays December at 48,000 with the 9,097 it was shown to owe. Those stay settled, and what the
  // 54,000 adds is left for January.
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(seen), lines: seen.lines })
  // half of November, and December
  expect(await owedIn('2027-01')).toBe(3_000 + 6_000)
})

test('what another sheet settled meanwhile is no part of one that was open, whatever was typed into it', async () => {
  const { emps } = await company.load('2026-12')
  // From now on 5,000 a month is to be kept back from them. The advance of 5,000 paid with
  // November is what there is to keep it back for.
  const profiles = emps.filter(({ name }) => name.startsWith('Rafi')).map(one => ({ ...one, loan: 5000 }))
  await saveRafi('2026-11', ({ a }) => ({ a: { ...a, bonus: 5000 }, bs: { adv: 5000 } }))
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', profiles)
  await raise(48_000, '2026-10-16')
  // December has no sheet yet, so January offers to pay the 9,097 and to keep back the 5,000, just
  // as December does further down.
  const seen = await company.load('2027-01')
  const owed = { a: { bonus: OWED }, loan: 5000, arr: { amount: OWED } }
  expect(lineOf(seen, 'Rafi')).toMatchObject(owed)
  await company.pass({ minutes: 5 })
  await company.save('2026-12')
  expect(await rafi('2026-12')).toMatchObject(owed)
  // with overtime, and a bonus beside what was owed
  const lines = seen.lines.map(line => {
    // The typed split names the whole 9,597 as another bonus, so the arrears in it can't be told
    // from `bs` any more.
    const a = { ...line.a, oth: 700, bonus: Number(line.a.bonus) + 500 }
    return line.name.startsWith('Rafi') ? { ...line, a, bs: { other: a.bonus } } : line
  })
  await company.as('ayesha').rpc('legacy:apiPaySave', '2027-01', { ...sheetOf(seen), lines })
  // December paid the 9,097 and kept the 5,000, so both go from January's line. The 500 and the
  // 700 that were typed in stay.
  expect(await rafi('2027-01')).toMatchObject({ a: { basic: 28_800, bonus: 500, oth: 700 }, loan: 0 })
  expect(await owedIn('2027-02')).toBe(0)
})

test('of two months that are saved at the same moment, one pays what is owed', async () => {
  await raise(48_000, '2026-10-16')
  const months = ['2026-12', '2027-01']
  // Both are loaded before either is saved, so both show the 9,097.
  const sheets = await Promise.all(months.map(month => company.load(month)))
  await company.pass({ minutes: 5 })
  await Promise.all(
    sheets.map((sheet, at) =>
      company
        .as('ayesha')
        .rpc('legacy:apiPaySave', months[at] ?? '', { ...sheetOf(sheet), lines: sheet.lines }),
    ),
  )
  const owed = await Promise.all(months.map(owedIn))
  // Which of the two comes first isn't settled here, hence the sorting: one line has to end with 0
  // and the other with the full sum.
  expect(owed.toSorted((one, other) => one - other)).toEqual([0, OWED])
  expect(await owedIn('2027-02')).toBe(0)
})

// The second case sends no id and writes the TIN with spaces, so the person has to be found by its
// digits.
test.each([
  ['added again', {}],
  ['typed in anew with their TIN', { id: '', tin: '1234 5678 9012' }],
])('who is taken off a sheet and %s with one save keeps what their line settled', async (_how, typed) => {
  const { emps } = await company.load('2026-12')
  const profiles = emps.filter(({ name }) => name.startsWith('Rafi'))
  // Gives the profile the TIN by which the second case is recognised.
  await company.as('ayesha').rpc(
    'legacy:apiPayEmpSave',
    profiles.map(one => ({ ...one, tin: '123456789012' })),
  )
  await raise(48_000, '2026-10-16')
  await company.save('2026-12')
  const sheet = await company.load('2026-12')
  const before = lineOf(sheet, 'Rafi')
  const { id, rev } = before
  // The same save takes the line off and brings it back with `rev` 0, as one that is put on the
  // sheet afresh.
  const save = { ...sheetOf(sheet), off: [{ id, rev }], lines: [{ ...before, ...typed, rev: 0 }] }
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', save)
  // Apart from its `rev` the line must come back unchanged, with the arrears it had settled;
  // otherwise January would owe them again.
  expect(await rafi('2026-12')).toEqual({ ...before, rev: expect.any(Number) })
  expect(await owedIn('2027-01')).toBe(0)
})

test('who is added to a sheet after a raise is owed no more of that', async () => {
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  await raise(48_000, '2026-12-01')
  await company.pass({ hours: 1 })
  const sheet = await company.load('2026-12')
  const { id, rev } = lineOf(sheet, 'Rafi')
  const save = (change: object) =>
    company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(sheet), ...change })
  await save({ off: [{ id, rev }] })
  const { missing = [] } = await company.load('2026-12')
  // The sheet was saved at 42,000. The line from `missing` is worked out after the raise and pays
  // 48,000.
  await save({ lines: missing.filter(line => line.id === id) })
  expect(usualSum((await rafi('2026-12')).a)).toBe(48_000)
  await raise(54_000, '2026-12-01')
  // Measured against the 48,000 of the line that was added later. Against the one taken off it
  // would be 12,000.
  expect(await owedIn('2027-01')).toBe(6_000)
})

test('who was written down only after their first month was paid gets its part with the next, once', async () => {
  const from = { startDate: '2026-11-16', role: 'member', jobTitle: 'Operator' } as const
  // Neither is on November's sheet, as both were added after it was saved. One gets pay through a
  // grade entry, the other straight in Salary, and both ways must lead to the same arrears.
  const [byGrade, byHand] = ['Zinnat Ara', 'Quazi Nur'].map(name => company.add({ name, ...from }).id)
  await company.pay(byGrade ?? '', 60_000, '2026-11-16')
  const { emps } = await company.load('2026-12')
  const { a, ...theirs } = emps.find(({ person }) => person === byHand) as Sent<PayProfileDraft>
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...theirs, a: { ...a, basic: 60_000 } }])
  const december = await company.load('2026-12')
  // it follows their pay until then, so nothing says that it stays
  const { owed } = await company.as('ayesha').rpc('payroll.profiles.get', lineOf(december, 'Quazi').id)
  expect(owed).toBe('')
  // one of them had it in cash
  await company.save('2026-12', lines =>
    lines.map(line => (line.name === 'Quazi Nur' ? { ...line, a: { ...line.a, bonus: 0 }, bs: {} } : line)),
  )
  // Both are through with November, though one line was saved with a bonus of 0: neither may be
  // offered the 30,000 again.
  const january = await company.load('2027-01')
  for (const name of ['Zinnat', 'Quazi']) {
    // 15 of November's 30 days; the year's tax counts no whole November beside it
    expect(lineOf(december, name)).toMatchObject({ arr: { amount: 30_000 }, start: '2026-12' })
    expect(lineOf(january, name)).toMatchObject({ start: '2026-12', a: { bonus: 0 } })
  }
})

test('what was paid before its month was put right is kept back from the next sheet, once', async () => {
  await company.approve('2026-11')
  // The nine days are what makes November count as paid. Without them the same correction takes
  // nothing back, as the next test shows.
  await company.pass({ days: 9 })
  // `loan` is all that the line keeps back, what was overpaid included; the text says which month
  // it is for.
  const kept = async (month: string) => {
    const { loan, overpaid } = await rafi(month)
    return [loan, overpaid?.text]
  }
  // Opens the approved month again, cuts the basic and approves it once more, so each call adds
  // another correction of the same month.
  const lower = async (less: number) => {
    await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-11', 'Two days were unpaid')
    await saveRafi('2026-11', ({ a }) => ({ a: { ...a, basic: Number(a.basic) - less } }))
    await company.approve('2026-11')
  }
  await lower(3000)
  expect(await kept('2026-12')).toEqual([3000, '৳3,000 paid too much for November 2026'])
  expect(lineOf(await company.load('2026-12'), 'Lipi')).toMatchObject({ loan: 0 })
  // they leave them a part of it for now
  await saveRafi('2026-12', () => ({ loan: 1000 }))
  expect(await kept('2026-12')).toEqual([1000, '৳1,000 paid too much for November 2026'])
  // 3,000 less the 1,000 that December kept back.
  expect(await kept('2027-01')).toEqual([2000, '৳2,000 paid too much for November 2026'])
  await lower(500)
  // The month is now 3,500 lower than what was paid at first; less December's 1,000 that leaves
  // 2,500.
  expect(await kept('2027-01')).toEqual([2500, '৳2,500 paid too much for November 2026'])
  await company.save('2027-01')
  expect(await kept('2027-02')).toEqual([0, undefined])
})

test('nobody gives back what they hadn’t been paid when their month was put right', async () => {
  await company.approve('2026-11')
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-11', 'Two days were unpaid')
  await saveRafi('2026-11', ({ a }) => ({ a: { ...a, basic: Number(a.basic) - 3000 } }))
  await company.approve('2026-11')
  // The month goes from 42,000 to 39,000 before anybody had the money, so the lower sum is simply
  // what gets paid.
  expect((await rafi('2026-12')).loan).toBe(0)
})

test('what somebody was really paid for a month counts however often it is opened', async () => {
  const MONTH = '2026-11'
  // Kept from before the first approval, so that the same line can be put back later; `rev` 0
  // sends it as a new one.
  const line = { ...lineOf(await company.load(MONTH), 'Tanvir'), rev: 0 }
  const correct = async (change: () => Promise<unknown>) => {
    await company.as('ayesha').rpc('undo.now', 'payroll.approval', MONTH, 'Something was forgotten')
    await change()
    await company.approve(MONTH)
  }
  const takeOff = async () => {
    const sheet = await company.load(MONTH)
    const { id, rev } = lineOf(sheet, 'Tanvir')
    await company.as('farhana').rpc('legacy:apiPaySave', MONTH, { ...sheetOf(sheet), off: [{ id, rev }] })
  }
  const putBack = () => company.save(MONTH, lines => [...lines, line])
  /** name, amount, what they had before, and what is still to be paid or given back */
  const changed = async () => {
    const { b64 } = await company.as('farhana').rpc('payroll.bank.file', MONTH)
    // The first row holds the headings. Rows with an empty fifth column are left out, and of the
    // others the name and columns five to seven are compared.
    const [, ...rows] = await readSheet(Buffer.from(b64, 'base64'), 'What changed')
    return rows.flatMap(row => (row[4] === null ? [] : [[row[0], ...row.slice(4, 7)]]))
  }
  const keptIn = async (month: string) => lineOf(await company.load(month), 'Tanvir').loan

  await company.approve(MONTH)
  await company.pass({ days: 9 })
  await correct(takeOff)
  // They had 42,000 and should have had nothing. December can keep back no more than a basic of
  // 25,200 of it.
  expect([await keptIn('2026-12'), await changed()]).toEqual([25_200, [['Tanvir Ahmed', 0, 42_000, -42_000]]])
  await correct(() => saveRafi(MONTH, ({ a }) => ({ a: { ...a, basic: Number(a.basic) + 1000 } })))
  // The newest correction changed somebody else, so the file lists that one alone, while December
  // still keeps back the 25,200 from the first.
  expect([await keptIn('2026-12'), await changed()]).toEqual([25_200, [['Rafi Islam', 43_000, 42_000, 1000]]])
  await correct(putBack)
  // Back on the sheet with the same 42,000 they had been paid: nothing to pay, nothing to give
  // back.
  expect([await keptIn('2026-12'), await changed()]).toEqual([0, []])

  await correct(takeOff)
  await company.save('2026-12')
  // 42,000 less the 25,200 that December's sheet has kept back by now.
  expect(await keptIn('2027-01')).toBe(16_800)
  // what December kept back is theirs again
  await correct(putBack)
  // Of the 42,000 they were paid they still have 16,800, so this approval has to pay them the
  // other 25,200.
  expect([await keptIn('2027-01'), await changed()]).toEqual([0, [['Tanvir Ahmed', 42_000, 16_800, 25_200]]])
  await correct(takeOff)
  // They have been paid 67,200 for the month by now and December kept back 25,200, so 42,000 is
  // open again: 25,200 in January and 16,800 in February.
  expect(await keptIn('2027-01')).toBe(25_200)
  await company.save('2027-01')
  expect(await keptIn('2027-02')).toBe(16_800)
})

test('whose first day turns out to be earlier is paid from then on, also of a month with a sheet', async () => {
  const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-12-18' })
  // 62,000 makes 2,000 for each of December's 31 days, which the sums below build on.
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-18', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  const startOn = (startDate: string) => company.as('farhana').rpc('people.update', id, { startDate })
  const masum = async (month: string) => lineOf(await company.load(month), 'Masum')
  // The grade entry was made for the 18th, but pay has to begin with the earlier first day.
  await startOn('2026-12-16')
  // 16 of 31 days
  expect(usualSum((await masum('2026-12')).a)).toBe(32_000)
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  await startOn('2026-12-11')
  // Five more days, from the 11th to the 15th, at 2,000 each. December's saved sheet stays as it
  // is and January pays them.
  expect((await masum('2027-01')).arr?.amount).toBe(10_000)
})

test('so is who was put on a grade before they were let in, and began earlier than planned', async () => {
  const joiner = { name: 'Masum Billah', role: 'member', status: 'Submitted', signIn: false } as const
  const { id } = company.add({ ...joiner, startDate: '2026-12-18' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-18', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  const { rev } = company.inside(call => call.records(People).need(id))
  // The first day is given with the approval here and not by a change to the person, and the pay
  // that was set for the 18th has to follow it too.
  await company.as('ayesha').rpc('people.approve', id, rev, '2026-12-16')
  expect(usualSum(lineOf(await company.load('2026-12'), 'Masum').a)).toBe(32_000)
})

// December is saved with 14 days from the 18th on. The first case adds 7 days at 2,000. The second
// adds 17 of them, and 11 of November's 30 days, which come to 22,733.
test.each([
  ['2026-12-11', { '2026-12': 14_000 }],
  ['2026-11-20', { '2026-11': 22_733, '2026-12': 34_000 }],
])(
  'with pay set by hand, a first day that turns out to be %s is paid as well, once',
  async (startDate, months) => {
    const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-12-18' })
    const { emps } = await company.load('2026-12')
    const profile = emps.find(({ person }) => person === id) as (typeof emps)[number]
    await company
      .as('ayesha')
      .rpc('legacy:apiPayEmpSave', [{ ...profile, a: { ...profile.a, basic: 62_000 } }])
    await company.pass({ hours: 1 })
    await company.save('2026-12')
    await company.pass({ hours: 1 })
    await company.as('farhana').rpc('people.update', id, { startDate })
    const owed = async (month: string) => lineOf(await company.load(month), 'Masum').arr?.months
    expect(await owed('2027-01')).toEqual(months)
    await company.pass({ hours: 1 })
    await company.save('2027-01')
    // January has paid both months, and the earlier first day must not bring them up again.
    expect(await owed('2027-02')).toBeUndefined()
  },
)

test('who is let in only after the sheet of their first month gets its part with the next, once', async () => {
  const joiner = { name: 'Masum Billah', role: 'member', status: 'Submitted', signIn: false } as const
  const { id } = company.add({ ...joiner, startDate: '2026-12-18' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-18', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  await company.pass({ hours: 1 })
  // The person is only submitted at this point, so December's sheet is made without them.
  await company.save('2026-12')
  await company.pass({ days: 25 })
  const { rev } = company.inside(call => call.records(People).need(id))
  await company.as('ayesha').rpc('people.approve', id, rev)
  const owed = async (month: string) => lineOf(await company.load(month), 'Masum').arr?.months
  const seen = await company.load('2027-02')
  await company.pass({ hours: 1 })
  // 14 of 31 days
  const december = { '2026-12': 28_000 }
  expect(await owed('2027-01')).toEqual(december)
  await company.save('2027-01')
  // Paid with January, so February has nothing to add.
  expect(await owed('2027-02')).toBeUndefined()
  // opened before January was saved, and saved after it
  await company.pass({ hours: 1 })
  await company.as('ayesha').rpc('legacy:apiPaySave', '2027-02', { ...sheetOf(seen), lines: seen.lines })
  expect(await owed('2027-02')).toBeUndefined()
  // No `rec` in March: had the late save counted as paying December a second time, 28,000 would be
  // taken back there.
  expect(lineOf(await company.load('2027-03'), 'Masum')).not.toHaveProperty('rec')

  const january = await company.load('2027-01')
  const { id: profile, rev: line } = lineOf(january, 'Masum')
  const change = (change: object) =>
    company.as('farhana').rpc('legacy:apiPaySave', '2027-01', { ...sheetOf(january), ...change })
  // Off and on again in two saves with an hour between them. The line that comes back has to bring
  // December's part again, and later months must still see it as paid.
  await change({ off: [{ id: profile, rev: line }] })
  await company.pass({ hours: 1 })
  const { missing = [] } = await company.load('2027-01')
  await change({ lines: missing.filter(one => one.id === profile) })
  expect(await owed('2027-01')).toEqual(december)
  expect(await owed('2027-03')).toBeUndefined()
  await company.as('ayesha').rpc('payroll.void', '2027-01', 'Overtime was forgotten', true)
  // With January voided, nobody has paid December's part, so a new sheet for January offers it
  // again.
  expect(await owed('2027-01')).toEqual(december)
})

test('whose first day turns out to be in the month before their first sheet is paid for both, once', async () => {
  const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-12-18' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-18', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  // December's sheet paid 14 days from the 18th on. It now lacks 17 more, and November's sheet,
  // which was saved before this person was added, lacks all of theirs.
  await company.as('farhana').rpc('people.update', id, { startDate: '2026-11-20' })
  const owed = async (month: string) => lineOf(await company.load(month), 'Masum').arr?.months
  // 11 of 30 days, and 17 of 31
  expect(await owed('2027-01')).toEqual({ '2026-11': 22_733, '2026-12': 34_000 })
  await company.pass({ hours: 1 })
  await company.save('2027-01')
  expect(await owed('2027-02')).toBeUndefined()
})

test('so is whose first day is put right only when months have passed', async () => {
  const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-12-18' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-18', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  // Three sheets go by with the later first day, two of them for whole months that lack nothing.
  for (const month of ['2026-12', '2027-01', '2027-02']) {
    await company.save(month)
    await company.pass({ days: 30 })
  }
  await company.as('farhana').rpc('people.update', id, { startDate: '2026-11-20' })
  const owed = async (month: string) => lineOf(await company.load(month), 'Masum').arr?.months
  // The same sums as when it is noticed at once: January and February add nothing, and March pays
  // both earlier parts together.
  expect(await owed('2027-03')).toEqual({ '2026-11': 22_733, '2026-12': 34_000 })
  await company.save('2027-03')
  expect(await owed('2027-04')).toBeUndefined()
})

// The second case adds up to the same 62,000, so a comparison of sums alone would take it for pay
// that nobody had touched.
test.each([
  ['another sum', { basic: 70_000, hra: 0, med: 0, conv: 0, oth: 0 }],
  ['other parts of the same', { basic: 40_000, hra: 22_000, med: 0, conv: 0, oth: 0 }],
])('an earlier first day leaves pay alone that Salary has set since: %s', async (_what, heads) => {
  const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-07-18' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-07-18', gross: 62_000, note: '' } as const
  const owner = company.as('ayesha')
  await owner.rpc('grades.person.set', id, hire)
  await company.save('2026-12')
  await company.pass({ hours: 1 })
  const { emps } = await company.load('2027-01')
  const profile = emps.find(({ person }) => person === id) as (typeof emps)[number]
  await owner.rpc('legacy:apiPayEmpSave', [{ ...profile, a: { ...profile.a, ...heads } }])
  await company.pass({ hours: 1 })
  const before = lineOf(await company.load('2027-01'), 'Masum')
  expect(before.a).toMatchObject(heads)

  await company.as('farhana').rpc('people.update', id, { startDate: '2026-07-11' })
  // The heads are compared and not just their sum, so neither case may fall back to what the hire
  // entry gives.
  expect(lineOf(await company.load('2027-01'), 'Masum').a).toEqual(before.a)
  const { history } = await owner.rpc('grades.person.get', id)
  // Somebody else moved the first day. If that had written a grade entry, their name would be
  // among these.
  expect(new Set(history.map(({ by }) => by))).toEqual(new Set(['Ayesha Rahman']))
})

test('whose first day turns out to be later gives back the days before it, but none on which they were absent', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  const { id } = company.add({ name: 'Masum Billah', role: 'member', startDate: '2026-12-07' })
  const hire = { level: 'S4', reason: 'hire', effective: '2026-12-07', gross: 62_000, note: '' } as const
  await company.as('ayesha').rpc('grades.person.set', id, hire)
  // Moves the clock past the days that are imported next.
  await company.pass({ days: 29 })
  // Attendance begins on the 14th, so the days from the 7th on count as absent while the first day
  // is still the 7th.
  const rows = daysOf('2026-12-14', '2026-12-31').map(day => ({
    ...{ who: 'masum@meghna.test', day, in: '09:00', out: '18:00' },
  }))
  await company.as('ayesha').rpc('time.attendance.import', rows)
  await company.save('2026-12')
  const december = lineOf(await company.load('2026-12'), 'Masum')
  expect(december.att?.days).toBeGreaterThan(0)
  await company.pass({ hours: 1 })
  await company.as('farhana').rpc('people.update', id, { startDate: '2026-12-14' })

  const { began } = lineOf(await company.load('2026-12'), 'Masum')
  // 18 days at 2,000. The saved sheet pays more than that, and so is told apart from one that only
  // needs rounding.
  expect(began).toEqual({ day: '2026-12-14', pay: 36_000 })
  const january = lineOf(await company.load('2027-01'), 'Masum')
  // 18 of 31 days, whatever December took off for the days before them
  expect(usualSum(december.a) - (january.rec?.amount ?? 0)).toBe(36_000)
  expect(january.rec?.text).toContain('paid for days before they began on 14 Dec 2026')
})

test('a first day that is put off by months takes nothing back, also where a raise is dated back', async () => {
  const { rafi: id } = company.ids
  await company.as('farhana').rpc('people.update', id, { startDate: '2026-12-01' })
  // October and November were paid before the new first day, yet nothing is taken back: they had
  // worked here before it.
  expect(await owedIn('2026-12')).toBe(0)
  await raise(48_000, '2026-11-01')
  // The raise counts for November in full, though that month lies before the first day that is now
  // on record.
  expect(await owedIn('2026-12')).toBe(6_000)
})

test('who comes back twice is paid for the days of the stay between that no sheet knew, once', async () => {
  const { rafi: id } = company.ids
  const ayesha = company.as('ayesha')
  const at = async (day: string) => {
    // Four in the morning UTC is ten in Bangladesh, so the day is the same by either clock.
    company.clock.now = new Date(`${day}T04:00:00Z`)
    await company.pass({ minutes: 1 })
  }
  const leaves = (lastDay: string) =>
    company.inside(call => call.records(People).change(id, { status: 'Left', signIn: false, lastDay }))
  const comesBack = () => ayesha.rpc('people.restore', id, { reason: 'Needed', rehire: true })
  leaves('2026-11-30')
  await at('2027-01-02')
  // Saved while they are gone, so December's sheet has no line for them, and the stay that is put
  // down later from 23 December is unknown to it.
  await company.save('2026-12')
  await at('2027-01-04')
  await comesBack()
  await company.as('farhana').rpc('people.update', id, { startDate: '2026-12-23' })
  await at('2027-01-12')
  leaves('2027-01-10')
  await at('2027-01-18')
  await comesBack()
  // Both later stays lie in January, the first from before the month until the 10th and the second
  // from the 18th on, so the month's part is made of two pieces.
  await at('2027-02-01')
  // 9 of December's 31 days, and 10 and 14 of January's
  expect(await rafi('2027-01')).toMatchObject({ arr: { amount: 12_193 }, part: '24 of 31 days' })
  await company.save('2027-01')
  // One line of January settles the nine days of December as well, though another stay has begun
  // since.
  expect(await owedIn('2027-02')).toBe(0)
})

test('who stays after all is paid for the days that a sheet left out, once', async () => {
  const { rafi: id } = company.ids
  const { rpc } = company.as('ayesha')
  await rpc('people.offboard.start', id, '2026-12-21', 'Moves to Chattogram')
  await company.pass({ days: 20 })
  await company.save('2026-12')
  // The sheet is saved while they are still to leave on the 21st, so it leaves out the last ten
  // days.
  expect((await rafi('2026-12')).part).toBe('21 of 31 days')
  await company.pass({ hours: 1 })
  await rpc('people.offboard.cancel', id, 'Stays in Dhaka')
  // 10 of 31 days
  expect((await rafi('2027-01')).arr?.months).toEqual({ '2026-12': 13_548 })
  await company.pass({ days: 10 })
  await company.save('2027-01')
  // The cancelled leaving has been made good once, and a further sheet adds nothing.
  expect(await owedIn('2027-02')).toBe(0)
})

test('a page that was open during an update settles what it shows, also beside a bonus', async () => {
  await raise(48_000, '2026-11-01')
  await company.pass({ hours: 1 })
  // Sends the line without `sealed`, so the sheet has to work out what it settles from the
  // amounts. The bonus holds 6,000 of arrears and 20,000 for the festival.
  await saveRafi('2026-12', ({ sealed: _unknown, a, bs, ...line }) => ({
    ...line,
    ...{ sealed: undefined, a: { ...a, bonus: Number(a.bonus) + 20_000 }, bs: { ...bs, fest: 20_000 } },
  }))
  // The 20,000 named in `bs` is set apart, and the 6,000 left over in the bonus pays what November
  // lacked.
  expect(await owedIn('2026-12')).toBe(6_000)
  expect(await owedIn('2027-01')).toBe(0)
})

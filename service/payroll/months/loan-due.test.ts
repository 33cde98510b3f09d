/*
 * Follows one person’s loan through months of sheets: lent as an advance, kept back in
 * instalments, paused, given back, and all this again after months are voided or reopened.
 * `keepBack` types the monthly amount on the profile; `keptIn` saves and approves months and
 * returns what each kept back. Much depends on whether an amount was typed before or after a sheet
 * was filled in, so the clock is set or moved on between such steps, and their order can’t be
 * changed freely.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'
import { Lines } from './month-records'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * The profile is read from December’s sheet and saved with another `loan`. A number and a text
 * aren’t the same here: on a profile without a loan, 0 changes nothing, while '0' counts as typed.
 */
async function keepBack(loan: number | string) {
  const { emps } = await company.load('2026-12')
  const rafi = emps.filter(({ name }) => name.startsWith('Rafi'))
  await company.as('ayesha').rpc(
    'legacy:apiPayEmpSave',
    rafi.map(one => ({ ...one, loan })),
  )
}

/**
 * The books begin before the first month that the tests use, so a 0 typed later doesn’t count as
 * the loan given back: the books would tell of that.
 */
const keepBooks = () =>
  company.as('ayesha').rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'registered', first_year: 'no', start: 'new' },
  })

/** Approves these months as they are filled in, with advances given on some of their sheets. */
async function keptIn(months: string[], given: Record<string, number> = {}) {
  const kept: number[] = []
  for (const month of months) {
    company.clock.now = new Date(`${month}-28T06:00:00Z`)
    const { lines } = await company.save(month, sheet =>
      sheet.map(line => {
        // A month without an advance, or with one of 0, keeps its line as it was filled in.
        const adv = line.name.startsWith('Rafi') ? given[month] : undefined
        return adv ? { ...line, a: { ...line.a, bonus: adv }, bs: { adv } } : line
      }),
    )
    // Read from what saving returned, before the approval.
    kept.push(Number(lineOf({ lines } as never, 'Rafi').loan))
    await company.approve(month)
  }
  return kept
}

test('an advance is kept back until it is paid back, and a loan from elsewhere as it was typed', async () => {
  expect(await keptIn(['2026-08'], { '2026-08': 25_000 })).toEqual([0])
  await keepBack(10_000)
  // Each month takes the typed amount or what is left, whichever is less: 25,000 less two times
  // 10,000 leaves 5,000, and then nothing.
  expect(await keptIn(['2026-09', '2026-10', '2026-11', '2026-12'])).toEqual([10_000, 10_000, 5_000, 0])
  // the next one, with the same profile
  expect(await keptIn(['2027-01', '2027-02', '2027-03'], { '2027-01': 12_000 })).toEqual([0, 10_000, 2_000])
  // nothing is open by now, so what is typed is for something else
  await keepBack(4_000)
  expect(await keptIn(['2027-04', '2027-05', '2027-06'])).toEqual([4_000, 4_000, 4_000])
})

test('a sheet names what somebody was lent until it is said how much a month keeps back', async () => {
  const named = async (month: string) => lineOf(await company.load(month), 'Rafi').loanBefore
  await keptIn(['2026-08'], { '2026-08': 5_000 })
  // Nothing is typed yet, so nothing is kept back and the 5,000 are only named. Loading doesn’t
  // save the sheet, so the same month can be asked again below.
  expect(await named('2026-09')).toBe('৳5,000 they were lent isn’t kept back')
  await keepBack(2_000)
  expect(await named('2026-09')).toBeUndefined()
})

test('a 0 that is typed for a loan says that it was given back, and nothing of what is lent later', async () => {
  const named = async (month: string) => lineOf(await company.load(month), 'Rafi').loanBefore
  await keptIn(['2026-08'], { '2026-08': 5_000 })
  await keepBack(0)
  expect(await named('2026-09')).toBe('৳5,000 they were lent isn’t kept back')
  await keepBack('0')
  expect(await named('2026-09')).toBeUndefined()
  // Were the 5,000 still open, October would name 8,000.
  await keptIn(['2026-09'], { '2026-09': 3_000 })
  expect(await named('2026-10')).toBe('৳3,000 they were lent isn’t kept back')
})

test.each([
  ['isn’t kept back with the next advance', false, [3_000, 2_000, 0]],
  ['is, where the books tell that nobody gave it back', true, [3_000, 3_000, 3_000]],
])('what was open when a 0 was typed %s', async (_what, hasBooks, kept) => {
  if (hasBooks) await keepBooks()
  await keptIn(['2026-08'], { '2026-08': 10_000 })
  await keepBack(4_000)
  // This leaves 6,000 open when the 0 is typed.
  expect(await keptIn(['2026-09'])).toEqual([4_000])
  await keepBack(0)
  expect(await keptIn(['2026-10'], { '2026-10': 5_000 })).toEqual([0])
  await keepBack(3_000)
  // Without books the 6,000 count as given back, because the next thing after the 0 is another
  // advance: only its 5,000 are kept back, as 3,000 and 2,000. With books 11,000 are open, enough
  // for three full instalments.
  expect(await keptIn(['2026-11', '2026-12', '2027-01'])).toEqual(kept)
})

// from August on, what is typed before a month’s sheet is made, and what that keeps back
test.each<[string, boolean, { typed: string[]; lent?: Record<string, number>; kept: number[] }]>([
  ['after a month', false, { typed: ['', '4000', '0', '4000'], kept: [0, 4_000, 0, 4_000, 2_000, 0] }],
  [
    'after a month, with books',
    true,
    { typed: ['', '4000', '0', '4000'], kept: [0, 4_000, 0, 4_000, 2_000, 0] },
  ],
  ['before it began', false, { typed: ['', '0', '4000'], kept: [0, 0, 4_000, 4_000, 2_000, 0] }],
  [
    'after an earlier one was given back',
    false,
    {
      ...{ typed: ['', '4000', '0', '3000', '0', '1500'], lent: { '2026-10': 5_000 } },
      kept: [0, 4_000, 0, 3_000, 0, 1_500, 500],
    },
  ],
])(
  'a loan that is paused with a 0 %s goes on until it is paid back',
  async (_when, hasBooks, { typed, lent, kept }) => {
    if (hasBooks) await keepBooks()
    const months = ['2026-08', '2026-09', '2026-10', '2026-11', '2026-12', '2027-01', '2027-02']
    const found: number[] = []
    for (const [at, month] of months.slice(0, kept.length).entries()) {
      // '0' is a text and so passes this check, whereas '' or a missing entry leaves the profile
      // as it was.
      if (typed[at]) await keepBack(typed[at])
      // In the last case the 6,000 open in October count as given back, since 5,000 more are lent
      // before anything is kept back again. These 5,000 then go as 3,000, nothing, 1,500 and 500.
      found.push(...(await keptIn([month], { '2026-08': 10_000, ...lent })))
    }
    expect(found).toEqual(kept)
  },
)

test('a loan that is paused while a month is open goes on, also where the next one is voided and made anew', async () => {
  await keptIn(['2026-08'], { '2026-08': 10_000 })
  await keepBack(4_000)
  company.clock.now = new Date('2026-09-28T06:00:00Z')
  await company.save('2026-09')
  await company.pass({ minutes: 1 })
  // September’s sheet was filled in with 4,000 before this and is approved after it. It still
  // keeps the 4,000 back, and the 0 holds from October on.
  await keepBack(0)
  await company.pass({ minutes: 1 })
  await company.approve('2026-09')
  expect(await keptIn(['2026-10'])).toEqual([0])
  await keepBack(4_000)
  expect(await keptIn(['2026-11'])).toEqual([4_000])
  await company.as('ayesha').rpc('payroll.void', '2026-11', 'Overtime was forgotten', false)
  await company.pass({ minutes: 1 })
  // The voided November no longer counts, so its 4,000 are kept back anew: with September’s 4,000
  // and December’s 2,000 that makes the 10,000.
  expect(await keptIn(['2026-11', '2026-12', '2027-01'])).toEqual([4_000, 2_000, 0])
})

test('a month that is made anew keeps back nothing of what was lent after it', async () => {
  await keptIn(['2026-09', '2026-10'], { '2026-10': 10_000 })
  await keepBack(4_000)
  expect(await keptIn(['2026-11'])).toEqual([4_000])
  await company.as('ayesha').rpc('payroll.void', '2026-09', 'Overtime was forgotten', true)
  await company.pass({ minutes: 1 })
  // The 10,000 were lent in October, so September has none of it to keep back, though 4,000 is
  // typed by now. November, December and January share it as 4,000, 4,000 and 2,000.
  expect(await keptIn(['2026-09', '2026-12', '2027-01'])).toEqual([0, 4_000, 2_000])
})

test.each([
  ['what it lent', 10_000],
  ['a loan from elsewhere that was typed after it', 0],
])('a month that is made anew once others were kept back keeps back nothing of %s', async (_what, lent) => {
  await keptIn(['2026-09'], { '2026-09': lent })
  // Puts the typing after September’s sheet was filled in, which is what makes the 5,000 an amount
  // for later months.
  await company.pass({ minutes: 1 })
  await keepBack(5_000)
  expect(await keptIn(['2026-10', '2026-11'])).toEqual([5_000, 5_000])
  await company.as('ayesha').rpc('payroll.void', '2026-09', 'Overtime was forgotten', true)
  await company.pass({ minutes: 1 })
  // October and November have paid back the 10,000, which stay lent though their month is voided.
  // A loan that no sheet knows has no end, so its 5,000 go on.
  expect(lineOf(await company.load('2026-12'), 'Rafi').loan).toBe(lent ? 0 : 5_000)
  expect(await keptIn(['2026-09'], { '2026-09': lent })).toEqual([0])

  // nor where they are only taken off it, and added again
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-09', 'Overtime again', false)
  const sheet = await company.load('2026-09')
  const { id, rev } = lineOf(sheet, 'Rafi')
  // Takes the line off the open sheet by its id and revision. The person is then listed as
  // missing, with the loan they would be added with.
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-09', { ...sheetOf(sheet), off: [{ id, rev }] })
  const { missing = [] } = await company.load('2026-09')
  expect(missing.find(one => one.id === id)?.loan).toBe(0)
})

test.each([0, 2_000])(
  'a month that is made anew keeps back what it did, also with %i typed for later ones',
  async later => {
    await keepBack(5_000)
    expect(await keptIn(['2026-10', '2026-11'])).toEqual([5_000, 5_000])
    await company.pass({ minutes: 1 })
    await keepBack(later)
    await company.as('ayesha').rpc('payroll.void', '2026-10', 'Overtime was forgotten', true)
    await company.pass({ minutes: 1 })
    // Made anew, October repeats the 5,000 of its voided line. December has had no sheet yet and
    // takes what was typed last.
    expect(await keptIn(['2026-10', '2026-12'])).toEqual([5_000, later])
  },
)

test('what was kept back beyond a loan comes back once, however often its month is voided and made anew', async () => {
  await keptIn(['2026-09'], { '2026-09': 10_000 })
  await keepBack(2_500)
  // The sheet would keep back 2,500. Typing 12,000 against a loan of 10,000 takes 2,000 too much,
  // which November has to return as an advance.
  await company.save('2026-10', sheet =>
    sheet.map(line => (line.name.startsWith('Rafi') ? { ...line, loan: 12_000 } : line)),
  )
  await company.approve('2026-10')
  // If the return on a voided sheet still counted, the second round would find nothing to give
  // back.
  for (const hasGoneOut of [true, true, false]) {
    await keptIn(['2026-11'])
    const { a, bs } = lineOf(await company.load('2026-11'), 'Rafi')
    expect([a.bonus, bs]).toEqual([2_000, { adv: 2_000 }])
    await company.as('ayesha').rpc('payroll.void', '2026-11', 'Overtime was forgotten', hasGoneOut)
    await company.pass({ minutes: 1 })
  }
})

test.each([2_000, 0])(
  'what earlier versions went on keeping back comes back until it is taken off a sheet, with %i typed',
  async typed => {
    const months = ['2026-10', '2026-11', '2026-12']
    await keptIn(['2026-09'], { '2026-09': 3_000 })
    await keepBack(2_000)
    const changed = (month: string, change: object) =>
      company.save(month, sheet =>
        sheet.map(line => (line.name.startsWith('Rafi') ? { ...line, ...change } : line)),
      )
    for (const month of months) {
      company.clock.now = new Date(`${month}-28T06:00:00Z`)
      const { lines } = await company.load(month)
      const { a } = lineOf({ lines } as never, 'Rafi')
      // Three months at 2,000 keep back 6,000 of a loan of 3,000. Clearing the bonus drops any
      // return that the sheet may have offered on its own.
      await changed(month, { loan: 2_000, a: { ...a, bonus: 0 }, bs: {} })
      company.inside(call => {
        // Without `loanBack`, the stored lines don’t tell that a return was ever offered, so
        // taking it off here isn’t held against it in January.
        for (const { loanBack: _offered, ...line } of call.records(Lines).find())
          call.records(Lines).save(line)
      })
      await company.approve(month)
    }
    await company.pass({ minutes: 1 })
    await keepBack(typed)
    const { a, bs } = lineOf(await company.load('2027-01'), 'Rafi')
    expect([a.bonus, bs]).toEqual([3_000, { adv: 3_000 }])
    // Here the line still has its `loanBack`, so clearing the bonus settles the matter and
    // February offers nothing more.
    await changed('2027-01', { a: { ...a, bonus: 0 }, bs: {} })
    expect(lineOf(await company.load('2027-01'), 'Rafi').loanBack).toBeUndefined()
    expect(lineOf(await company.load('2027-02'), 'Rafi')).toMatchObject({ loan: 0, bs: {} })
  },
)

test('a last pay that is less than the loan keeps back what there is, and the month is approved', async () => {
  await keepBack(10_000)
  company.clock.now = new Date('2027-01-05T06:00:00Z')
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2027-01-05', 'Moves away')
  await company.save('2027-01')
  // 5 of 31 days
  expect(lineOf(await company.load('2027-01'), 'Rafi')).toMatchObject({ loan: 6_775 })
  // The approval is part of what is tested: 10,000 is typed, but the line holds only the 6,775
  // that five days’ pay can bear.
  await company.approve('2027-01')
})

test('an instalment that is typed while the last month is open again ends with the loan', async () => {
  expect(await keptIn(['2026-09'], { '2026-09': 5_000 })).toEqual([0])
  await keepBack(2_500)
  expect(await keptIn(['2026-10', '2026-11'])).toEqual([2_500, 2_500])
  company.clock.now = new Date('2026-12-03T04:00:00Z')
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-11', 'Overtime was forgotten', true)
  await company.pass({ minutes: 1 })
  // November is open again at this moment and holds the last 2,500. The 1,000 therefore belongs to
  // the same loan and ends with it; taken for a loan from elsewhere, it would be kept back in
  // December and January too.
  await keepBack(1_000)
  await company.pass({ minutes: 1 })
  await company.approve('2026-11')
  expect(await keptIn(['2026-12', '2027-01'])).toEqual([0, 0])
})

/*
 * Checks what a month's salary sheet says of people's pay, above all while nobody has saved it and
 * it is worked out afresh from profiles, leave, attendance and holidays. A test changes those
 * records, by rpc as one of the staff or straight in the store, sets the clock, then loads, saves
 * or approves months and looks up somebody's line by first name. The order of steps matters: what
 * a saved month paid decides what the next one still owes or takes back. Unless a test changes it,
 * usual pay is 42,000, of it 25,200 basic.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import { daysOf } from '../../../model/dates'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import { People } from '../../people'
import { trySkill } from '../../testing'
import { Holidays } from '../../time'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'
import { Lines, Runs } from './month-records'

/**
 * It falls in December, so November's pay is the last before it. Other holidays are spread from
 * this one with another day and name.
 */
const EID = { day: '2026-12-05', name: 'Eid-ul-Fitr', kind: 'general', estimate: false } as const

/**
 * Opened anew for each test, so a clock that was moved or a record that was changed in one test
 * doesn't reach the next.
 */
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * Writes to the record itself, without an rpc in somebody's name, so a test can set a first or
 * last day without starting a leaving checklist.
 */
const changePerson = (id: string, change: object) =>
  company.inside(call => call.records(People).change(id, change))

/**
 * On paper: 120 days × 42,000 ÷ 26 = 1,93,846. The sheets pay 1,67,097 for them: 20 of 31 days, three months, 10 of 30 days.
 * The 60 days that the company gives beyond them are usual pay.
 */
test('sheets say who is on maternity leave, and how much more than they pay the law gives', async () => {
  company.clock.now = new Date('2026-12-05T04:00:00Z')
  const { types } = await company.as('lipi').rpc('time.boot')
  const type = types.find(({ name }) => name === 'Maternity leave')
  const typeId = type?.id ?? ''
  // The wish from 12 December to 9 June is 180 days long: 20 + 31 + 28 + 31 + 30 + 31 + 9. The
  // type has to grant as many.
  if (type) await company.as('ayesha').rpc('time.types.save', { ...type, amount: 180 })
  const wish = { typeId, start: '2026-12-12', end: '2027-06-09', half: 'none', reason: 'Birth' } as const
  const { id, rev } = await company.as('lipi').rpc('time.leave.request', wish)
  await company.save('2026-12')
  await company.as('ayesha').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  const months = ['2026-12', '2027-01', '2027-02', '2027-03', '2027-04', '2027-05']
  const told = await Promise.all(months.map(month => company.load(month)))
  // Each month compares its days by law with its pay by calendar days. December: 20 × 42,000 ÷ 26
  // = 32,308, less 42,000 × 20 ÷ 31 = 27,097, leaves 5,211. By the end of March 110 of the 120
  // days are used up, so April counts 10: 16,154 less 14,000 is 2,154. May has none left and shows
  // 0, though its 31 days are still leave.
  expect(told.map(sheet => lineOf(sheet, 'Lipi').maternity)).toEqual([
    { days: 20, more: 5211 },
    { days: 31, more: 8077 },
    { days: 28, more: 3231 },
    { days: 31, more: 8077 },
    { days: 30, more: 2154 },
    { days: 31, more: 0 },
  ])
  // Whoever isn't on such leave has no entry at all, which differs from May above, where the entry
  // is there with nothing more to pay.
  expect(lineOf(await company.load('2026-12'), 'Rafi').maternity).toBeUndefined()

  // 15 days × 42,000 ÷ 26 are 24,231, of which the sheet pays 20,323
  await company.as('ayesha').rpc('people.offboard.start', company.ids.lipi, '2027-03-15', 'Resigned')
  // The leave was granted until June, but the last day ends the count: 15 days of March instead of
  // 31.
  expect(lineOf(await company.load('2027-03'), 'Lipi').maternity).toEqual({ days: 15, more: 3908 })
})

test('who wasn’t there is paid less, from a new sheet to its approval', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  company.clock.now = new Date('2027-01-02T04:00:00Z')
  // Every day of December gets a row except the 8th and 9th. Weekly days off have one too, so
  // these two are what can count as absent.
  const rows = daysOf('2026-12-01', '2026-12-31')
    .filter(day => day !== '2026-12-08' && day !== '2026-12-09')
    .map(day => ({ who: 'rafi@meghna.test', day, in: '09:00', out: '18:00' }))
  await company.as('ayesha').rpc('time.attendance.import', rows)

  // Nothing is stored yet at this point. The tax year of December 2026 is named by its first
  // month, July.
  const filled = await company.load('2026-12')
  expect(filled).toMatchObject({ saved: false, from: true, fy: '2026-07', files: [] })
  // a thirtieth of basic for each of the two days on which he wasn't there
  expect(lineOf(filled, 'Rafi')).toMatchObject({
    a: { basic: 25_200 - 1_680, hra: 10_500 },
    att: { days: 2, cut: 1_680, absent: 2 },
  })
  // The import held rows for Rafi alone, yet four people lose pay: attendance is on for all, and
  // days without a row cost the others too.
  const cut = await trySkill(company, 'ayesha', 'salary_difference', { month: '2026-12', about: 'cut' })
  expect(cut?.text).toMatch(/off the pay of 4 people(?:.|\n)*- Rafi Islam: ৳1,680 for 2 days/)
  // nobody loses more than there is
  expect(lineOf(filled, 'Lipi').a.basic).toBeGreaterThanOrEqual(0)

  // Saving must keep the cut that the filled sheet had worked out. Were it taken off again on
  // saving or on approval, the net pay below would fall by 1,680 twice.
  const saved = await company.save('2026-12')
  expect(saved).toMatchObject({ saved: true, run: { status: 'draft', can: { allowed: false, ask: true } } })
  expect(lineOf(saved, 'Rafi')).toMatchObject({ att: { cut: 1_680 }, rev: 1 })
  await company.approve('2026-12')
  expect(lineOf(await company.load('2026-12'), 'Rafi').net).toBe(42_000 - 1_680)

  // 3,600 of a raise are basic, and two thirtieths of it weren't earned
  await company.pass({ hours: 1 })
  await company.pay(company.ids.rafi, 48_000, '2026-12-01')
  // The raise is dated back to December, which is approved already, so January pays the
  // difference. Of 6,000 more, 3,600 are basic, a thirtieth of that is 120, and two days away take
  // 240: 5,760 remain.
  expect(lineOf(await company.load('2027-01'), 'Rafi').arr?.amount).toBe(6_000 - 240)
  await company.save('2027-01')
  // Loaded afresh at each call, because the records of earlier months are rewritten between the
  // two calls and both have to give the same sheet.
  const february = async () => lineOf(await company.load('2027-02'), 'Rafi')
  expect(await february()).toMatchObject({ a: { basic: 28_800, bonus: 0 } })
  // as earlier versions had it: they kept no days, and settled the whole raise
  company.inside(call => {
    // Takes `daysKnownIn` out of every run, so that these look like runs saved before that field
    // was kept.
    for (const { id, daysKnownIn: _known, ...run } of call.records(Runs).find())
      call.records(Runs).save({ id, ...run })
    const lines = call.records(Lines)
    // Lines that were voided stay as they are; the ones in force lose the list of single days and
    // name the whole 6,000 as settled for December.
    for (const line of lines.find({ isVoid: false })) {
      const { each: _each, ...attendance } = line.attendance ?? {}
      const arrears = line.arrears && { ...line.arrears, months: { '2026-12': 6_000 } }
      lines.save({
        ...line,
        ...(line.attendance && { attendance }),
        ...(arrears && { arrears }),
      } as typeof line)
    }
  })
  // January's arrears now claim 6,000 where 5,760 were due. February must not take the 240 back
  // from basic, nor pay anything a second time: 28,800 is simply 60% of 48,000.
  expect(await february()).toMatchObject({ a: { basic: 28_800, bonus: 0 } })
})

test('days on which the company was paused cost nobody anything', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // The time is given as in Bangladesh, hence the fixed offset. The clock is set before the state
  // changes, so that the change bears that moment.
  const turn = (state: 'active' | 'suspended', at: string) => {
    company.clock.now = new Date(`${at}:00+06:00`)
    company.inside(call => call.records(Details).change(DETAILS_ID, { state }))
  }
  turn('suspended', '2026-12-09T14:00')
  turn('active', '2026-12-21T11:00')
  company.clock.now = new Date('2027-01-02T04:00:00Z')
  // No rows from the 9th to the 21st, the days that the pause touches, and none on the 23rd, which
  // is the one real absence.
  const rows = daysOf('2026-12-01', '2026-12-31')
    .filter(day => day < '2026-12-09' || day > '2026-12-21')
    .filter(day => day !== '2026-12-23')
    .map(day => ({ who: 'rafi@meghna.test', day, in: '09:00', out: '18:00' }))
  // he came late on the day of the pause, and couldn't check out
  const cutOff = { who: 'rafi@meghna.test', day: '2026-12-09', in: '11:00', out: '' }
  await company.as('ayesha').rpc('time.attendance.import', [...rows, cutOff])
  // One day costs 25,200 ÷ 30 = 840. The 21st, paused until 11:00, isn't counted although it has
  // no row, and arriving at 11:00 on the 9th isn't counted as late.
  expect(lineOf(await company.load('2026-12'), 'Rafi').att).toMatchObject({
    days: 1,
    absent: 1,
    late: 0,
    cut: 840,
  })
})

test('nobody is taken for absent while their days are still being imported', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  company.clock.now = new Date('2027-01-02T04:00:00Z')
  // Four people with 31 days each make 124 rows, and the sheet is asked for straight after they
  // are sent.
  const rows = ['farhana', 'lipi', 'rafi', 'tanvir'].flatMap(name =>
    daysOf('2026-12-01', '2026-12-31').map(day => ({
      who: `${name}@meghna.test`,
      ...{ day, in: '09:00', out: '18:00' },
    })),
  )
  await company.as('ayesha').rpc('time.attendance.import', rows)
  // Loading fails instead of giving a sheet from half of the rows, which would cut the pay of
  // people whose days are still to come.
  await expect(company.load('2026-12')).rejects.toThrow('Attendance is being imported')
  await company.pass({ minutes: 1 })
  // A minute later the rows are in. Tanvir has one for each day, so his basic is whole.
  expect(lineOf(await company.load('2026-12'), 'Tanvir').a.basic).toBe(25_200)
})

test('what the last days of a month cost goes with the next, where its sheet was made before', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // Six in the evening of 20 December in Bangladesh: the sheet is saved while eleven days of the
  // month are still ahead and can't be judged.
  company.clock.now = new Date('2026-12-20T12:00:00Z')
  await company.save('2026-12')
  company.clock.now = new Date('2027-01-01T04:00:00Z')
  const rows = daysOf('2026-12-21', '2026-12-31')
    .filter(day => day !== '2026-12-22')
    .map(day => ({ who: 'rafi@meghna.test', day, in: '09:00', out: '18:00' }))
  await company.as('ayesha').rpc('time.attendance.import', rows)
  // January charges 22 December alone. The import says nothing of 1 to 20 December, but those lie
  // before the saved sheet and aren't charged here.
  expect(lineOf(await company.load('2027-01'), 'Rafi').att).toMatchObject({ days: 1, absent: 1, cut: 840 })
})

test('whoever joins or leaves within a month is paid for their days, by what they earned on each', async () => {
  const { rafi, lipi, tanvir, farhana } = company.ids
  // Four cases for November's 30 days: Rafi comes on the 16th, Lipi goes after the 10th, Tanvir's
  // pay rises on the 16th, and Farhana begins only when the month is over.
  changePerson(rafi, { startDate: '2026-11-16' })
  changePerson(lipi, { status: 'Left', lastDay: '2026-11-10' })
  changePerson(farhana, { startDate: '2026-12-01' })
  await company.pay(tanvir, 60_000, '2026-11-16')

  const ofRafi = (await company.load('2026-12')).emps.flatMap(profile =>
    profile.person === rafi ? { ...profile, pfe: 2_500, loan: 700 } : [],
  )
  // The loan and the share for the provident fund are set on the profile before November is
  // loaded, since an unsaved sheet takes them from there.
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', ofRafi)
  const sheet = await company.load('2026-11')
  const gross = (name: string) =>
    Object.values(lineOf(sheet, name).a).reduce<number>((sum, amount) => sum + Number(amount), 0)
  // 15 of 30 days of 42,000.
  expect(gross('Rafi')).toBe(21_000)
  // The provident fund follows the days, 2,500 × 15 ÷ 30 = 1,250, but the loan instalment is taken
  // whole. `start` is filled because he joined within the tax year that began in July.
  expect(lineOf(sheet, 'Rafi')).toMatchObject({ start: '2026-11', pfe: 1_250, loan: 700 })
  expect(gross('Lipi')).toBe(14_000)
  // 15 days at 42,000 a month are 21,000, and 15 at 60,000 are 30,000.
  expect(gross('Tanvir')).toBe(51_000)
  expect([lineOf(sheet, 'Tanvir').raised, lineOf(sheet, 'Rafi').raised]).toEqual(['2026-11-16', undefined])
  expect(sheet.lines.map(({ name }) => name)).not.toContain('Farhana Akter')
  // For a month wholly after the last day no pay comes out, and `filledMonth` leaves out whoever
  // has none. It makes an exception for the status "Leaving", which Lipi, marked "Left", doesn't
  // have.
  expect((await company.load('2026-12')).lines.map(({ name }) => name)).not.toContain('Lipi Akter')
})

test('a saved sheet tells who is paid for longer than they were here, until that is put right', async () => {
  // Saved with full pay first; the last days are put down afterwards, so the stored lines don't
  // know of them.
  await company.save('2026-11')
  changePerson(company.ids.lipi, { lastDay: '2026-11-10' })
  changePerson(company.ids.rafi, { lastDay: '2026-11-30' })
  const sheet = await company.load('2026-11')
  // `pay` is what the days until then bring, 42,000 × 10 ÷ 30, not what was paid too much.
  expect(lineOf(sheet, 'Lipi').left).toEqual({ day: '2026-11-10', pay: 14_000 })
  // The last day of the month is no early leaving: a full month is right.
  expect(lineOf(sheet, 'Rafi').left).toBeUndefined()
  // A third of each usual part, 14,000 together, which is the pay that the sheet named above.
  const a = { basic: 8_400, hra: 3_500, conv: 700, med: 1_400 }
  const corrected = await company.save('2026-11', lines =>
    lines.map(line => (line.name.startsWith('Lipi') ? { ...line, a: { ...line.a, ...a } } : line)),
  )
  expect(lineOf(corrected, 'Lipi').left).toBeUndefined()
})

test('a raise dated back is paid with the next month, and recovered when lower pay is put down', async () => {
  const { rafi } = company.ids
  for (const month of ['2026-09', '2026-10']) await company.save(month)
  await company.pass({ hours: 1 })
  await company.pay(rafi, 45_000, '2026-10-01')

  const november = await company.load('2026-11')
  // October was saved with 42,000, so 3,000 are missing. They go into `bonus`, listed under
  // `other`, while basic is 60% of the new 45,000. September lies before the raise and adds
  // nothing.
  expect(lineOf(november, 'Rafi')).toMatchObject({
    a: { basic: 27_000, bonus: 3_000 },
    bs: { other: 3_000 },
    arr: { amount: 3_000 },
  })
  await company.save('2026-11')
  // November's saved line has settled October, so the same 3,000 must not come again.
  expect(lineOf(await company.load('2026-12'), 'Rafi').a.bonus).toBe(0)

  await company.pass({ hours: 1 })
  await company.pay(rafi, 42_000, '2026-10-01')
  // October and November paid 90,000 with the arrears, and 84,000 are now due. The 6,000 between
  // them come off December's basic, which is how `filledMonth` takes a recovery.
  expect(lineOf(await company.load('2026-12'), 'Rafi')).toMatchObject({
    a: { basic: 25_200 - 6_000, bonus: 0 },
    rec: { amount: 6_000 },
  })
})

/** On paper: a year before Eid on 10 March 2027 is 10 March 2026. */
test('sheet, task and assistant say alike to whom the Eid bonus is due', async () => {
  company.clock.now = new Date('2027-02-04T04:00:00Z')
  const { rafi, lipi, farhana, tanvir } = company.ids
  // Rafi completes his year on the very day of Eid and gets the bonus; Lipi, one day later,
  // doesn't.
  changePerson(rafi, { startDate: '2026-03-10' })
  changePerson(lipi, { startDate: '2026-03-11' })
  changePerson(farhana, { status: 'Leaving', lastDay: '2027-02-28' })
  const { rpc } = company.as('ayesha')
  // February's sheet looks for a festival in March. No holiday is added in this test.
  const sheet = await company.load('2027-02', 'ayesha')
  const due = sheet.lines.filter(({ fest }) => fest).map(({ name }) => name)
  expect(due).toEqual(['Rafi Islam', 'Tanvir Ahmed'])
  const { emps } = await rpc('payroll.profiles', '')
  const whyNone = [rafi, lipi, farhana, tanvir].map(id => emps.find(({ person }) => person === id)?.noBonus)
  // In the order of the ids above: a reason where no bonus is due, and nothing where it is.
  expect(whyNone).toEqual([undefined, 'new', 'leaves', undefined])
  const told = (await trySkill(company, 'ayesha', 'salary_bonus'))?.text
  // Twice a basic of 25,200, for Rafi and Tanvir.
  expect(told).toMatch(/comes to \*\*৳50,400\*\* for the 2 people/)
  expect(told).toContain('- Farhana Akter: leaves before it')
})

test('a festival bonus is called to mind with the last pay before it, for whoever has been here for a year', async () => {
  // Half a year before Eid, so of the four people three are left with a note.
  changePerson(company.ids.lipi, { startDate: '2026-06-01' })
  company.inside(call => call.records(Holidays).add(EID))
  const notes = async (month: string) =>
    (await company.load(month)).lines.flatMap(({ name, fest }) => (fest ? `${name}: ${fest}` : []))
  // The sheet looks one month ahead, and November has no Eid.
  expect(await notes('2026-10')).toEqual([])
  expect(await notes('2026-11')).toContain(
    'Rafi Islam: Eid-ul-Fitr begins on 5 Dec 2026: a festival bonus is due before it',
  )
  expect(await notes('2026-11')).toHaveLength(3)
  // He leaves one day before Eid, which is enough to lose the note.
  changePerson(company.ids.rafi, { lastDay: '2026-12-04' })
  expect(await notes('2026-11')).toHaveLength(2)
  expect(await notes('2026-12')).toEqual([])

  // Another faith's festival adds no note to anybody's line. It is told once for the whole sheet,
  // in `festival`.
  company.inside(call => call.records(Holidays).add({ ...EID, day: '2026-12-25', name: 'Christmas Day' }))
  expect(await notes('2026-12')).toEqual([])
  // December's pay comes after it
  expect((await company.load('2026-11')).festival).toContain('Christmas Day is on 25 Dec 2026')
  expect((await company.load('2026-12')).festival).toBeUndefined()

  // The ending in brackets names the day itself. Names that end in "before)" or "after)" are the
  // ones left out.
  const puja = { ...EID, day: '2027-01-10', name: 'Durga Puja (Maha Navami)' }
  company.inside(call => call.records(Holidays).add(puja))
  expect((await company.load('2026-12')).festival).toContain('Durga Puja (Maha Navami) is on 10 Jan 2027')

  // the days off around it, in another month, ask for no second bonus
  const after = { ...EID, day: '2027-01-01', name: 'Eid-ul-Azha (2 days after)' }
  company.inside(call => call.records(Holidays).add(after))
  expect(await notes('2026-12')).toEqual([])
})

test('files for the tax office are made of what it takes', async () => {
  // Loads the sheet anew for each attempt, so that it sends what the last save left behind.
  const make = async () => {
    const sheet = await company.load('2026-11')
    return company.as('farhana').rpc('legacy:apiPaySave', '2026-11', { ...sheetOf(sheet), make: true })
  }
  await company.save('2026-11', lines =>
    lines.map((line, place) => {
      // Eleven digits and the row's place make twelve, different for each row. Rafi's stays empty
      // to bring about the first refusal.
      const tin = `48120035011${place}`
      return { ...line, tin: line.name.startsWith('Rafi') ? '' : tin }
    }),
  )
  await expect(make()).rejects.toThrow('Rafi Islam: Add the 12-digit TIN')
  // Sends Rafi's row alone; the rows of the others stay on the sheet as they were saved.
  const giveRafi = (tin: string, who = 'farhana') =>
    company.save(
      '2026-11',
      lines => lines.flatMap(line => (line.name.startsWith('Rafi') ? { ...line, tin } : [])),
      who,
    )
  // Twelve digits, but the same as those of the row at place 0.
  await giveRafi('481200350110')
  await expect(make()).rejects.toThrow('same TIN as another row')
  const seen = await giveRafi('481200350199', 'ayesha')
  expect((await make()).made).toEqual({ n: 4, zero: 4 })
  await company.pass({ seconds: 1 })
  const { files } = await company.load('2026-11')
  expect(files).toHaveLength(1)
  // it says nothing of the pay, so whoever looked at that can go on to approve it
  expect((await company.load('2026-11')).run?.seq).toBe(seen.run?.seq)

  // How many files the month has, and how many rows of the year's list point to one: both have to
  // change together.
  const tellsOfFiles = async () => {
    const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
    return [(await company.load('2026-11')).files.length, rows.filter(({ file }) => file).length]
  }
  expect(await tellsOfFiles()).toEqual([1, 4])
  // Another tax on a single row makes the file outdated for everybody, so all four rows lose it
  // until it is made again.
  await company.save('2026-11', ([line]) => (line ? [{ ...line, tax: 100 }] : []))
  expect(await tellsOfFiles()).toEqual([0, 0])
  await make()
  await company.pass({ seconds: 1 })
  expect(await tellsOfFiles()).toEqual([1, 4])
})

test('whoever gets their TIN after a month was approved is declared with it', async () => {
  await company.save('2026-11')
  await company.approve('2026-11')
  const { id } = lineOf(await company.load('2026-11'), 'Rafi')
  const file = () => company.as('farhana').rpc('legacy:apiPayEtds', id, '2026-11')
  await expect(file()).rejects.toThrow('Add the 12-digit TIN')
  const { emps } = await company.load('2026-11')
  const rafi = emps.flatMap(profile => (profile.id === id ? { ...profile, tin: '481200350117' } : []))
  await company.as('farhana').rpc('legacy:apiPayEmpSave', rafi)
  // The approved sheet shows the number from the profile, hidden but for its last four digits.
  expect(lineOf(await company.load('2026-11'), 'Rafi').tin).toBe('•••• 0117')
  expect((await file()).name).toContain('Rafi')
  // and in a month that isn't approved, the hidden number is taken as it is
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-11', 'A loan was forgotten')
  // The lines go back with the hidden number in them. It must be neither refused for lacking
  // twelve digits nor stored in place of the real one.
  await company.save('2026-11', lines => lines.map(line => ({ ...line, loan: 100 })))
  expect(lineOf(await company.load('2026-11'), 'Rafi')).toMatchObject({ tin: '•••• 0117', loan: 100 })
})

test('who is added to a saved month is paid as if they had been on it', async () => {
  await company.save('2026-11', lines => lines.filter(({ name }) => !name.startsWith('Rafi')))
  changePerson(company.ids.rafi, { startDate: '2026-11-16' })
  const { missing = [] } = await company.load('2026-11')
  // `missing` may name others besides Rafi, so they are set apart and compared again at the end.
  const [own, others] = [true, false].map(isOwn =>
    missing.filter(({ name }) => (name === 'Rafi Islam') === isOwn),
  )
  expect(own).toMatchObject([{ part: '15 of 30 days', a: { basic: 12_600 } }])
  // Saves just the offered line. It has to arrive with its part of the month, 25,200 × 15 ÷ 30 =
  // 12,600 basic, not with full pay.
  await company.save('2026-11', () => own ?? [])
  const month = await company.load('2026-11')
  expect(lineOf(month, 'Rafi')).toMatchObject({ part: '15 of 30 days', a: { basic: 12_600 } })
  expect(month.missing).toEqual(others)
})

test('a founder without a first day isn’t paid for months before the company', async () => {
  // With no first day, `filledMonth` falls back on the founding of the company, which the setup
  // below puts at 1 July.
  changePerson(company.ids.rafi, { startDate: '' })
  await company.as('ayesha').rpc('legacy:apiKxSetup', {
    ...firstAnswers('2026-07-01'),
    ...{ type: 'Private limited company', incorporated: '2026-07-01' },
  })
  const paid = async (month: string) =>
    (await company.load(month)).lines.some(({ name }) => name.startsWith('Rafi'))
  expect([await paid('2026-06'), await paid('2026-07')]).toEqual([false, true])
})

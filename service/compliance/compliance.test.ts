/*
 * Runs Compliance from the outside: people of a staffed company make calls, and the boot shows
 * what came of them. Where no call would bring about a state, such as tasks with old days or news
 * from another module, a test writes records or tells the news inside the company. The clock
 * stands at 1 December 2026 and moves only when a test moves it, so expected days are written out
 * in full. Many of them depend on Friday and Saturday being days off.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot, ComplianceChanges } from '../../model/compliance/boot'
import { NO_GUIDE } from '../../model/compliance/guide'
import { firstAnswers, type SetupAnswers } from '../../model/compliance/setup'
import type { CompliancePermission } from '../../model/people/access-levels'
import { RJSC_FILINGS } from '../../model/secretarial/filings'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { TaskFiles } from './files/file-records'
import { followHeldVat, followLaw } from './tasks/follow-law'
import { newTask } from './tasks/make-tasks'
import { type Task, Tasks } from './tasks/task-records'
import { RENT } from './testing'

let company: StaffedCompany
// Each test has a company of its own, so fixed ids and event refs such as e1 can be used again
// from test to test.
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The common ground of the tests: they spread it and lay their own answers over it. What isn't
 * named here comes from firstAnswers.
 */
const ANSWERS: SetupAnswers = {
  ...firstAnswers('2026-12-01'),
  type: 'Private limited company',
  salaries: true,
  employees: 5,
}
/**
 * The cast is for convenience: the answer can also be the whole boot or only { same: true }. A
 * refused call rejects, which is why some tests wrap it in outcome.
 */
const boot = async (who: string, since?: string) =>
  (await company.as(who).rpc('legacy:apiKxBoot', since)) as ComplianceChanges
/**
 * Hands over the full list of permissions for Compliance, written straight to the person's record
 * without a call by an owner.
 */
const allow = (person: string, ...compliance: CompliancePermission[]) =>
  company.inside(call => call.records(People).change(person, { compliance }))

/**
 * The one step gives the tests something to tick at position 0, and a place for the receipt.
 */
const RENT_WITH_GUIDE = {
  ...RENT,
  guide: { ...NO_GUIDE, steps: [{ t: 'Pay it', d: '', u: '', l: '', doc: 'Receipt' }] },
}

/** A company that is set up, and the id of its first task for rent. */
async function setUp() {
  // The setup comes first, then the obligation for rent, whose id is looked up by its title. Days
  // are written year first, so comparing them as text puts the earliest task at rent[0], the one
  // due on 14 December 2026.
  const owner = company.as('ayesha')
  await owner.rpc('legacy:apiKxSetup', ANSWERS)
  // Each call gets a copy, so nothing done to it can reach the constant that the tests share.
  await owner.rpc('legacy:apiKxRuleSave', structuredClone(RENT_WITH_GUIDE))
  const { tasks, rules } = await boot('ayesha')
  const rule = rules.find(({ t }) => t === RENT.t)?.id ?? ''
  return {
    rule,
    rent: tasks.filter(({ rid }) => rid === rule).sort((one, other) => (one.due < other.due ? -1 : 1)),
  }
}

test('nobody but an owner answers the setup, and until then there is nothing to do', async () => {
  allow(company.ids.tanvir, 'see_all')
  expect(await boot('tanvir')).toMatchObject({ tasks: [], setup: { needed: true, can: false } })
  // what People and Salary know, nobody is asked again
  const staff = (await company.as('ayesha').rpc('people.dir')).length
  // The proposal counts the people in the directory instead of asking for their number.
  expect((await boot('ayesha')).setup.known).toMatchObject({ employees: staff, salaries: false, vat: false })
  expect(await outcome(company.as('tanvir').rpc('legacy:apiKxSetup', ANSWERS))).toBe('forbidden')
  // With no permission for Compliance at all, even reading is refused.
  expect(await outcome(boot('rafi'))).toBe('forbidden')
  const { rent } = await setUp()
  // the 14th of March 2027 is a Sunday, that of November a Sunday as well; of May a Friday
  expect(rent.map(({ due }) => due).slice(0, 6)).toEqual([
    '2026-12-14',
    '2027-01-14',
    '2027-02-14',
    '2027-03-14',
    '2027-04-14',
    '2027-05-16',
  ])
  // Rent is due in the month after the one it is for, so the task due on 14 December carries
  // November as its period.
  expect(rent[0]).toMatchObject({ t: 'Office rent · Nov 2026', per: 'Nov 2026', st: 'To do' })
  expect((await boot('tanvir')).setup.needed).toBe(false)
})

test('a task is changed by whom it belongs to, and by those who may', async () => {
  const { rent } = await setUp()
  const [{ id = '' } = {}] = rent
  const { tanvir, rafi, lipi } = company.ids
  allow(tanvir, 'see_all')
  allow(rafi, 'upload')
  allow(lipi, 'see_all', 'edit_any', 'assign', 'dates')
  // Tanvir sees the task but doesn't own it, so he is forbidden to change it. Rafi can't see it,
  // and the next line expects the same answer as for a task that doesn't exist.
  expect(await outcome(company.as('tanvir').rpc('legacy:apiKxTask', id, { st: 'Done' }))).toBe('forbidden')
  expect(await outcome(company.as('rafi').rpc('legacy:apiKxTask', id, { owner: rafi }))).toBe('notfound')
  // nobody has it, so whoever sees it may take it
  await company.as('tanvir').rpc('legacy:apiKxTask', id, { owner: tanvir })
  // Ticking a step is enough to move the task to In progress, as the history below shows.
  await company.as('tanvir').rpc('legacy:apiKxTask', id, { sd: [0] })
  await company.as('tanvir').rpc('legacy:apiKxTask', id, { st: 'Done', amt: 12_000 })
  // Owning a task doesn't include moving its day: that takes a permission which Lipi has and
  // Tanvir hasn't.
  expect(await outcome(company.as('tanvir').rpc('legacy:apiKxTask', id, { due: '2027-01-01' }))).toBe(
    'forbidden',
  )
  const task = async () => (await boot('ayesha')).tasks.find(task => task.id === id)
  expect(await task()).toMatchObject({ st: 'Done', doneOn: '2026-12-01', doneBy: tanvir, owner: tanvir })
  // Opening a task again clears who did it and when. The reason given is kept in the history.
  await company.as('lipi').rpc('legacy:apiKxTask', id, { st: 'To do', why: 'It was rejected' })
  expect(await task()).toMatchObject({ st: 'To do', doneOn: '', doneBy: '' })
  const { hist } = await company.as('tanvir').rpc('legacy:apiKxDetail', id)
  // The newest entry comes first, and what one call changed stands together in one line.
  expect(hist.map(({ who, t }) => `${who}: ${t}`)).toEqual([
    'Lipi Akter: Status: To do: It was rejected',
    'Tanvir Ahmed: Status: Done. Amount paid: ৳12,000',
    'Tanvir Ahmed: Status: In progress. 1 step ticked',
    'Tanvir Ahmed: Given to Tanvir Ahmed',
    'Ayesha Rahman: Added',
  ])
  // Rafi may not see all tasks, so his list is exactly the one that was given to him.
  await company.as('lipi').rpc('legacy:apiKxTask', id, { owner: rafi })
  expect((await boot('rafi')).tasks.map(task => task.id)).toEqual([id])
})

// Each verC is kept on purpose, as later steps go back to an older one. The rights of Rafi stay
// narrow until the end, so that tasks can come into his sight and leave it.
test('who has the boot already gets only what changed, and hears what they lost', async () => {
  const { rent } = await setUp()
  const { rafi } = company.ids
  allow(rafi, 'upload')
  const [first, second] = rent
  for (const task of [first, second])
    await company.as('ayesha').rpc('legacy:apiKxTask', task?.id ?? '', { owner: rafi })
  const { verC, tasks } = await boot('rafi')
  expect(tasks).toHaveLength(2)
  expect(await boot('rafi', verC)).toEqual({ same: true })
  const [, , third] = rent
  const b64 = Buffer.from('%PDF-1.4 receipt').toString('base64')
  const receipt = { name: 'receipt.pdf', mime: 'application/pdf', b64, doc: 'Receipt', step: 0 }
  // The file is put on a task that Rafi doesn't have yet, and the next mark is taken after that.
  // When he gets the task, the file itself hasn't changed since his mark and still has to come
  // along.
  await company.as('ayesha').rpc('legacy:apiKxUpload', { ...receipt, task: third?.id ?? '' })
  const { verC: later } = await boot('rafi', verC)
  await company.as('ayesha').rpc('legacy:apiKxTask', third?.id ?? '', { owner: rafi })
  expect(await boot('rafi', later)).toMatchObject({
    tasks: [{ id: third?.id }],
    files: [{ name: 'receipt.pdf' }],
  })
  // Without an owner the task is out of his sight. He can't find that out from a list of changed
  // tasks, so its id has to be named in gone.
  await company.as('ayesha').rpc('legacy:apiKxTask', first?.id ?? '', { owner: '' })
  expect(await boot('rafi', later)).toMatchObject({ partly: true, gone: [first?.id] })
  const { verC: evening } = await boot('rafi', later)
  // It is ten in the morning of 2 December in Dhaka. Only the day in verC differs, so the answer
  // has the new day and no tasks.
  company.clock.now = new Date('2026-12-02T04:00:00Z')
  expect(await boot('rafi', evening)).toMatchObject({ partly: true, today: '2026-12-02', tasks: [] })
  // Wider rights bring tasks into sight that didn't change since the mark. The boot passes the
  // rights along with the mark, and more arrives than the two tasks he began with.
  allow(rafi, 'see_all')
  expect(((await boot('rafi', verC)) as ComplianceBoot).tasks.length).toBeGreaterThan(2)
})

test('an obligation that is switched off leaves its past, and open tasks follow a holiday', async () => {
  const { rule, rent } = await setUp()
  const owner = company.as('ayesha')
  const chosen = '2027-02-11'
  // The February task is moved by hand to Thursday the 11th, and that very day then becomes a
  // holiday. It stays there, because somebody chose it.
  await owner.rpc('legacy:apiKxTask', rent[2]?.id ?? '', { due: chosen })
  for (const day of ['2027-01-14', chosen])
    await owner.rpc('time.holidays.save', { day, name: 'Election day', kind: 'general' })
  const days = async () =>
    (await boot('ayesha')).tasks.filter(({ rid }) => rid === rule).map(({ due, st }) => `${due} ${st}`)
  // 14 January 2027 is a Thursday. As a holiday it pushes the rent past Friday and Saturday to
  // Sunday the 17th.
  expect(await days()).toEqual(expect.arrayContaining(['2027-01-17 To do', `${chosen} To do`]))
  // It is now 21 December, so the rent of 14 December is late. Switching the obligation off leaves
  // that one open, and none of those still ahead.
  await company.pass({ days: 20 })
  await owner.rpc('legacy:apiKxRuleToggle', rule, false)
  expect((await days()).filter(day => day.endsWith('To do'))).toEqual([`${rent[0]?.due} To do`])
  // Being switched off doesn't make the obligation one that can be deleted.
  expect(await outcome(owner.rpc('legacy:apiKxRuleDelete', rule))).toBe('error')
})

test('a day that the company takes off moves its own tasks, and none that an authority waits for', async () => {
  const { rule } = await setUp()
  const salaryTax = 'OB-002'
  const owner = company.as('ayesha')
  // Rent stands for what the company owes by agreement, the salary tax for what an authority waits
  // for. Both fall on Sunday 14 February at first.
  const inFebruary = async () =>
    (await boot('ayesha')).tasks
      .filter(({ rid, due }) => [rule, salaryTax].includes(rid) && due.startsWith('2027-02'))
      .map(({ rid, due }) => `${rid === rule ? 'rent' : 'tax'} ${due}`)
      .sort()
  const closed = (kind: 'company' | 'executive') =>
    owner.rpc('time.holidays.save', { day: '2027-02-14', name: 'Closed', kind })
  // Closed by the company, the 14th moves only the rent to Monday the 15th. Saved again for the
  // same day as executive, the holiday moves the tax as well.
  await closed('company')
  expect(await inFebruary()).toEqual(['rent 2027-02-15', 'tax 2027-02-14'])
  await closed('executive')
  expect(await inFebruary()).toEqual(['rent 2027-02-15', 'tax 2027-02-15'])
})

/**
 * Only open tasks due before 31 October 2027, so later ones don't lengthen the expected lists. Day
 * and title are joined, which lets one comparison check both and their order.
 */
const tasksOf = async (...rules: string[]) =>
  (await boot('ayesha')).tasks
    .filter(({ rid, st, due }) => rules.includes(rid) && st === 'To do' && due < '2027-10-31')
    .map(({ due, t }) => `${due} ${t}`)
    .sort()

test('tasks follow what the company says of itself, also when it says it again', async () => {
  const owner = company.as('ayesha')
  const answers = { ...ANSWERS, incorporated: '2020-02-10', vat: true } as const
  const [monthly, quarterly, taxReturn] = ['OB-004', 'OB-003', 'OB-010']
  await owner.rpc('legacy:apiKxSetup', { ...answers, vatReturns: 'monthly' })
  const everyMonth = await tasksOf(monthly)
  // One for each month in which a return falls due, from December 2026 to October 2027.
  expect(everyMonth).toHaveLength(11)
  expect(await tasksOf(taxReturn)).toEqual(['2027-03-15 Company tax return · 2027'])
  const rule = (await boot('ayesha')).rules.find(({ id }) => id === taxReturn)
  // who only names its owner hasn't decided on its day
  const { needs: _needs, ns: _ns, since: _since, ...draft } = rule as NonNullable<typeof rule>
  // Saving the obligation with nothing new but its owner must not fix its day: further down the
  // tax return still has to follow the new year end, from 15 March to 15 September.
  await owner.rpc('legacy:apiKxRuleSave', { ...draft, owner: company.ids.ayesha })

  const [meeting] = (await boot('ayesha')).tasks.filter(({ t }) => t === 'Annual General Meeting · 2027')
  // This day is chosen by hand, so the meeting keeps it when the year end changes.
  await owner.rpc('legacy:apiKxTask', meeting?.id ?? '', { due: '2027-10-20' })

  await owner.rpc('legacy:apiKxSetup', { ...answers, yearEnd: '31 December' })
  expect(await tasksOf('OB-014')).toEqual(['2027-10-20 Annual General Meeting · 2027'])
  expect(await tasksOf(taxReturn)).toEqual(['2027-09-15 Company tax return · 2027'])
  // Without vatReturns the returns are quarterly, and the open monthly ones are gone. 15 January
  // and 15 October 2027 are both Fridays, hence the 17th in each case.
  expect(await tasksOf(monthly, quarterly)).toEqual([
    '2027-01-17 VAT return · Q2 FY 2026-27',
    '2027-04-15 VAT return · Q3 FY 2026-27',
    '2027-07-15 VAT return · Q4 FY 2026-27',
    '2027-10-17 VAT return · Q1 FY 2027-28',
  ])
  // Going back to the first answers has to give the first tasks again, none lost and none twice.
  await owner.rpc('legacy:apiKxSetup', { ...answers, vatReturns: 'monthly' })
  expect(await tasksOf(monthly, quarterly)).toEqual(everyMonth)
  expect(await tasksOf(taxReturn)).toEqual(['2027-03-15 Company tax return · 2027'])
})

// Each row gives the end of the title, the type of business, what is changed on the return for
// 2026, and the days and states expected after followLaw. The last row guards against filing
// twice: where the November return is done, the one in March is not needed. For a sole
// proprietorship 31 December 2027 is a Friday, so that day comes forward to Thursday the 30th.
test.each<[string, SetupAnswers['type'], Partial<Task>, string[]]>([
  ['its new day', 'Sole proprietorship', {}, ['2026-12-31 To do', '2027-12-30 To do']],
  [
    'no other day once somebody began it',
    'Sole proprietorship',
    { st: 'In progress' },
    ['2026-11-30 In progress', '2027-12-30 To do'],
  ],
  [
    'no other day than somebody chose',
    'Sole proprietorship',
    { due: '2026-12-20', isMoved: true },
    ['2026-12-20 To do', '2027-12-30 To do'],
  ],
  ['a successor in March', 'Partnership', {}, ['2026-11-30 Not needed', '2027-03-15 To do']],
  [
    'no successor where it was filed',
    'Partnership',
    { st: 'Done' },
    ['2026-11-30 Done', '2027-03-15 Not needed'],
  ],
])(
  'once the law changed, a tax return that was due in November gets %s',
  async (_, type, change, expected) => {
    const answers = { ...ANSWERS, type, incorporated: '2020-02-10', trackFrom: '2026-07-01' }
    await company.as('ayesha').rpc('legacy:apiKxSetup', answers)
    company.inside(call => {
      // as older builds made them
      for (const year of ['2026', '2027']) {
        // Due and legal are both 30 November, as on a task whose day nobody moved. Only the return
        // for 2026 takes the change of the row, so the one for 2027 shows what happens to an
        // untouched task.
        const day = `${year}-11-30`
        const old = { ...newTask, rid: 'OB-011', t: 'Tax return', per: year, due: day, legal: day }
        call.records(Tasks).put({ id: `OB-011.${year}`, ...old, ...(year === '2026' && change) })
      }
      followLaw(call)
    })
    const { tasks } = await boot('ayesha')
    const returns = tasks.filter(({ rid }) => rid === 'OB-011').map(({ due, st }) => `${due} ${st}`)
    expect(returns.sort()).toEqual(expected)
  },
)

test('VAT held back goes with the quarterly return, and is paid in the month after without one', async () => {
  const owner = company.as('ayesha')
  const answers = { ...ANSWERS, incorporated: '2020-02-10', vat: true, suppliers: true }
  await owner.rpc('legacy:apiKxSetup', answers)
  // The cut-off is a month without a day. Compared as text it lets all of April through and stops
  // at May.
  const open = async () => {
    const { tasks } = await boot('ayesha')
    const held = tasks.filter(
      ({ t, st, due }) => /held back/.test(t) && st !== 'Not needed' && due < '2027-05',
    )
    return held.map(({ due, per, owner: who }) => `${due} ${per} ${who}`).sort()
  }
  const { tanvir } = company.ids
  allow(tanvir, 'see_all')
  company.inside(call => {
    // as older builds made them
    const tasks = call.records(Tasks)
    // The quarterly tasks made by the setup are taken out first, so those expected below can only
    // come from followHeldVat.
    for (const { id } of tasks.find({ rid: 'OB-042' })) tasks.remove(id)
    // Periods with their due days. October to December make up Q2 of the financial year, January
    // belongs to Q3, and September to a quarter that is over.
    for (const [per, day] of Object.entries({
      ...{ 'Sep 2026': '2026-10-15', 'Oct 2026': '2026-11-15', 'Nov 2026': '2026-12-15' },
      ...{ 'Dec 2026': '2027-01-15', 'Jan 2027': '2027-02-15' },
    })) {
      const old = {
        ...newTask,
        rid: 'OB-005',
        t: `Pay the VAT held back · ${per}`,
        per,
        due: day,
        legal: day,
      }
      tasks.put({
        id: `OB-005.${day}`,
        ...old,
        owner: tanvir,
        ...(per === 'Dec 2026' && { st: 'In progress' }),
      })
    }
    // October and November go into the task for Q2, although October is late, because that quarter
    // still runs. January goes into Q3. September and the December task in progress stay as they
    // are, and the quarters take over Tanvir as owner.
    followHeldVat(call)
  })
  const quarters = [`2027-01-17 Q2 FY 2026-27 ${tanvir}`, `2027-04-15 Q3 FY 2026-27 ${tanvir}`]
  // what is late of a quarter that is over stays so, and so does what somebody has begun
  expect(await open()).toEqual([
    `2026-10-15 Sep 2026 ${tanvir}`,
    `2027-01-15 Dec 2026 ${tanvir}`,
    ...quarters,
  ])
})

test('whoever registers for VAT still pays what they held back before that, month by month', async () => {
  const owner = company.as('ayesha')
  const answers = { ...ANSWERS, incorporated: '2020-02-10', suppliers: true }
  const held = async () => {
    const { tasks } = await boot('ayesha')
    return tasks
      .flatMap(({ t, per, st, due }) => (/held back/.test(t) && st === 'To do' && due < '2027-04' ? per : []))
      .sort()
  }
  await owner.rpc('legacy:apiKxSetup', { ...answers, vat: false })
  // Sorted as text, so the months stand by the alphabet and not by the calendar.
  expect(await held()).toEqual(['Dec 2026', 'Feb 2027', 'Jan 2027', 'Nov 2026'])
  await company.pass({ days: 20 })
  await owner.rpc('legacy:apiKxSetup', { ...answers, vat: true })
  // On 21 December the payment for November is late and stays. The months after it go with the
  // quarterly return, and the one for Q3, due on 15 April, lies beyond the cut-off.
  expect(await held()).toEqual(['Nov 2026', 'Q2 FY 2026-27'])
})

test('an obligation whose day nobody knows yet can have an owner, and no day that isn’t one', async () => {
  await setUp()
  const first = (await boot('ayesha')).rules.find(({ t }) => t === 'First Annual General Meeting')
  const { needs: _needs, ns: _ns, since: _since, ...draft } = first as NonNullable<typeof first>
  const save = (change: Partial<typeof draft>) =>
    outcome(company.as('ayesha').rpc('legacy:apiKxRuleSave', { ...draft, ...change }))
  // An empty rule says that the day isn't known yet. Saving it with an owner works, shown by null
  // as the outcome, while 30 February looks like a day and is refused.
  expect(draft.rule).toBe('')
  expect(await save({ owner: company.ids.ayesha })).toBeNull()
  expect(await save({ rule: '2027-02-30' })).toBe('error')
  expect(await save({ opens: 'next July' })).toBe('error')
})

test('an obligation that becomes quarterly has a task for each quarter beside the months that were there', async () => {
  const { rule } = await setUp()
  // The same id makes this a change to the obligation and not a second one. “Q+1 D14” is the 14th
  // of the first month after the quarter: Q2 ends in December and falls due on 14 January.
  await company.as('ayesha').rpc('legacy:apiKxRuleSave', {
    ...structuredClone(RENT_WITH_GUIDE),
    id: rule,
    t: 'Rent of the office',
    rep: 'Quarterly',
    rule: 'Q+1 D14',
  } as never)
  const tasks = await tasksOf(rule)
  expect(tasks.filter(task => task.includes(' · Q'))).toEqual([
    '2027-01-14 Rent of the office · Q2 FY 2026-27',
    '2027-04-14 Rent of the office · Q3 FY 2026-27',
    '2027-07-14 Rent of the office · Q4 FY 2026-27',
    '2027-10-14 Rent of the office · Q1 FY 2027-28',
  ])
  // The monthly task that was there stays open and takes the new title.
  expect(tasks[0]).toBe('2026-12-14 Rent of the office · Nov 2026')
})

test('the past is asked for once: what a company takes on later was due by nobody before', async () => {
  const owner = company.as('ayesha')
  // Tracking from January 2026 asks for eleven months that are past, so the first salaries are
  // those of December 2025, due on 7 January.
  const answers = { ...ANSWERS, incorporated: '2020-02-10', trackFrom: '2026-01-01' }
  await owner.rpc('legacy:apiKxSetup', answers)
  const [first] = await tasksOf('OB-001')
  expect(first).toBe('2026-01-07 Pay salaries · Dec 2025')
  // fifty people need a safety committee
  await owner.rpc('legacy:apiKxSetup', { ...answers, employees: 50 })
  await owner.rpc('legacy:apiKxRuleSave', structuredClone(RENT_WITH_GUIDE))
  // A day goes by before the check, so that the daily work has had its chance to add tasks from
  // the past as well.
  await company.pass({ days: 1 })
  const rule = (await boot('ayesha')).rules.find(({ t }) => t === RENT.t)?.id ?? ''
  // Both obligations are new to the company in December. They start with the running quarter and
  // with the November rent, not in January as the salaries did.
  expect((await tasksOf('OB-028'))[0]).toBe('2026-12-31 Safety committee meeting · Q2 FY 2026-27')
  expect((await tasksOf(rule))[0]).toBe('2026-12-14 Office rent · Nov 2026')
})

test('a company that began this week owes nothing for the time before', async () => {
  const began = { incorporated: '2027-01-03', trackFrom: '2027-01-03' }
  // 33 days after 1 December is 3 January 2027, the day on which the company was incorporated.
  await company.pass({ days: 33 })
  await company.as('ayesha').rpc('legacy:apiKxSetup', { ...ANSWERS, ...began, vat: true, rent: true })
  // The VAT return for Q2 would fall due on 17 January, after the company began, but the time it
  // covers lies before that. What counts is the period and not the due day.
  const before = /(Dec 2026|Q2 FY 2026-27)$/
  const { tasks } = await boot('ayesha')
  expect(tasks.filter(({ t }) => before.test(t))).toEqual([])
  expect(await tasksOf('OB-001', 'OB-003', 'OB-015')).toEqual(
    expect.arrayContaining([
      '2027-02-07 Pay salaries · Jan 2027',
      '2027-04-15 VAT return · Q3 FY 2026-27',
      '2027-09-30 Renew the trade licence · 2027',
    ]),
  )
})

test('each month brings the tasks of another one', async () => {
  const { rule } = await setUp()
  const last = async () =>
    (await boot('ayesha')).tasks
      .filter(({ rid }) => rid === rule)
      .map(({ due }) => due)
      .sort()
      .at(-1)
  expect(await last()).toBe('2027-12-14')
  // The days pass one at a time, as they would in use, until it is 1 January 2027.
  for (let day = 0; day < 31; day++) await company.pass({ days: 1 })
  // 14 January 2028 is a Friday, so the new task is due on Sunday the 16th.
  expect(await last()).toBe('2028-01-16')
})

// Tanvir and Rafi both see all tasks and may both upload. What sets them apart is that Rafi has
// records and payroll too, so any difference in what they see comes from those two.
test('company records and pay slips are for those alone who may see them', async () => {
  const { rent } = await setUp()
  const task = rent[0]?.id ?? ''
  const { tanvir, rafi } = company.ids
  allow(tanvir, 'see_all', 'upload')
  allow(rafi, 'see_all', 'upload', 'records', 'payroll')
  const pdf = { mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 paper').toString('base64'), step: -1 }
  const upload = (who: string, to: string, name: string) =>
    company.as(who).rpc('legacy:apiKxUpload', { ...pdf, name, task: to, doc: name })
  // COMPANY stands where a task id would, for papers that belong to the company itself.
  expect(await outcome(upload('tanvir', 'COMPANY', 'articles.pdf'))).toBe('forbidden')
  const { id: articles } = await upload('rafi', 'COMPANY', 'articles.pdf')
  const { id: slip } = await upload('rafi', task, 'slip.pdf')
  // The mark for payroll is set on the record directly. The receipt beside it on the same task has
  // none, and Tanvir sees it.
  company.inside(call => call.records(TaskFiles).change(slip, { priv: 'payroll' }))
  await upload('rafi', task, 'receipt.pdf')
  const seen = async (who: string) => (await boot(who)).files.map(({ name }) => name).sort()
  expect(await seen('tanvir')).toEqual(['receipt.pdf'])
  expect(await seen('rafi')).toEqual(['articles.pdf', 'receipt.pdf', 'slip.pdf'])
  // Hiding a file from the list isn't enough. Asked for by its id, it gives the same answer as one
  // that doesn't exist.
  for (const file of [articles, slip])
    expect(await outcome(company.as('tanvir').rpc('legacy:apiKxFile', file))).toBe('notfound')
})

test('an obligation says days that are understood, or it is not saved', async () => {
  await setUp()
  const save = (change: object) =>
    outcome(
      company
        .as('ayesha')
        .rpc('legacy:apiKxRuleSave', { ...structuredClone(RENT_WITH_GUIDE), ...change } as never),
    )
  expect(await save({ opens: 'July' })).toBe('error')
  expect(await save({ remind: 'a week' })).toBe('error')
  // Bangla digits are understood and stored as plain ones.
  await save({ t: 'Fire licence', opens: 'Y 07-01', remind: '৭, ০' })
  expect((await boot('ayesha')).rules.find(({ t }) => t === 'Fire licence')).toMatchObject({ remind: '7, 0' })
})

test('owners are reminded on the days that the obligation names, once for all that is due', async () => {
  const { rent } = await setUp()
  const { tanvir } = company.ids
  allow(tanvir, 'see_all')
  await company.as('ayesha').rpc('legacy:apiKxTask', rent[0]?.id ?? '', { owner: tanvir })
  const texts = async () =>
    (await company.as('tanvir').rpc('notify.list', 50)).items
      .map(({ text }) => text)
      .filter(text => text.startsWith('Due soon'))
  // Day by day up to 15 December, since reminders are sent on certain days before the due day. The
  // rent due on the 14th brings one on the 11th and one on the 14th, and the list shows the newest
  // first.
  for (let day = 0; day < 14; day++) await company.pass({ days: 1 })
  expect(await texts()).toEqual([
    'Due soon: “Office rent · Nov 2026” (due today).',
    'Due soon: “Office rent · Nov 2026” (in 3 days).',
  ])
})

test('somebody outside answers on their own page, and sees nothing else', async () => {
  const { rent } = await setUp()
  const owner = company.as('ayesha')
  const task = rent[0]?.id ?? ''
  const people = [{ email: 'karim@audit.test' }, { email: 'salma@audit.test' }]
  await owner.rpc('legacy:apiKxAsk', {
    task,
    type: 'Document',
    ask: 'Signed lease',
    detail: '',
    due: '',
    each: true,
    people,
  })
  // The mails are looked for only after a minute has passed. The link in each is the only thing by
  // which its reader is known, so the tests take it from there.
  await company.pass({ minutes: 1 })
  const linkOf = (email: string) => /\?r=([\w.]+)/.exec(company.lastMail(email))?.[1] ?? ''
  const [karim, salma] = [linkOf('karim@audit.test'), linkOf('salma@audit.test')]
  const outside = company.with({})
  expect(await outside.rpc('req.load', karim)).toMatchObject({
    by: 'Ayesha Rahman',
    ask: 'Signed lease',
    st: 'Open',
    files: [],
  })
  const b64 = Buffer.from('%PDF-1.4 lease').toString('base64')
  const { files } = await outside.rpc('req.upload', karim, { name: 'lease.pdf', b64 })
  // Both links belong to the same request, yet Salma can neither remove the file from Karim nor
  // see it.
  expect(await outcome(outside.rpc('req.remove', salma, files[0]?.id ?? ''))).toBe('error')
  expect((await outside.rpc('req.load', salma)).files).toEqual([])
  await outside.rpc('req.respond', karim, { action: 'done', msg: 'Here it is' })
  // An answer is given once; a second one is refused.
  expect(await outcome(outside.rpc('req.respond', karim, { action: 'done', msg: 'again' }))).toBe('error')
  const request = async () => (await boot('ayesha')).reqs[0]
  expect(await request()).toMatchObject({
    st: 'Open',
    people: [{ s: 'Provided', msg: 'Here it is' }, { s: 'Open' }],
  })
  // Salma has sent no file, so “done” without a word says nothing and is refused. A message alone
  // is enough, and with her answer the last one is in and the request complete.
  expect(await outcome(outside.rpc('req.respond', salma, { action: 'done', msg: '' }))).toBe('error')
  await outside.rpc('req.respond', salma, { action: 'done', msg: 'By courier' })
  expect(await request()).toMatchObject({ st: 'Complete' })
  // No new link is given out for a request that is complete.
  expect(await outcome(owner.rpc('legacy:apiKxReqLink', (await request())?.id ?? '', 0))).toBe('error')
  // One letter more and the link no longer counts.
  expect(await outcome(outside.rpc('req.load', `${karim}x`))).toBe('expired')
  expect((await boot('ayesha')).files).toMatchObject([{ task, name: 'lease.pdf' }])
})

test('research passes on only what has a source, and nothing twice', async () => {
  await setUp()
  const owner = company.as('ayesha')
  const { claudePrompt } = await owner.rpc('legacy:apiKxAiClaude', 'all')
  // The prompt names the obligations that are there already, so that the research needn't bring
  // them again.
  expect(claudePrompt).toContain('- Office rent')
  const source = { url: 'https://nbr.gov.bd/x', title: 'NBR' }
  // Only the first of the four gets through. The second has the same title but for capitals and a
  // mark, the third has no web address as its source, and the fourth is an obligation of the
  // company already.
  const findings = [
    {
      title: 'Export cash incentive',
      sources: [source],
      repeats: 'Yearly',
      due_rule: 'Y 06-30',
      steps: [{ t: 'Apply' }],
    },
    { title: 'Export Cash Incentive!', sources: [source] },
    { title: 'No source', sources: [{ url: 'javascript:alert(1)' }] },
    { title: 'office rent', sources: [source] },
  ]
  // The findings stand in a block with talk around it, as a chat would answer, and have to be
  // found in there.
  const answer = `Here you are.\n\`\`\`json\n${JSON.stringify(findings)}\n\`\`\``
  expect(await owner.rpc('legacy:apiKxAiImport', answer)).toEqual({ found: 4, passed: 1 })
  // The same answer brings nothing the second time, as its one good finding is a suggestion by
  // now.
  expect(await owner.rpc('legacy:apiKxAiImport', answer)).toEqual({ found: 4, passed: 0 })
  const [found] = await owner.rpc('legacy:apiKxSugg')
  // Approved without a day, the suggestion gets one from its rule: the next 30 June after December
  // 2026.
  await owner.rpc('legacy:apiKxSuggApprove', found?.id ?? '', {
    owner: company.ids.ayesha,
    due: '',
    repeats: 'Yearly',
    rule: 'Y 06-30',
  })
  expect(
    (await boot('ayesha')).tasks.filter(({ t }) => t.startsWith('Export')).map(({ due }) => due),
  ).toEqual(['2027-06-30'])
})

test('what a decision asks to file becomes a task with its guide, and falls away with the decision', async () => {
  await setUp()
  // The same event has to come with both messages, as it is all that the second one says about
  // which task to drop.
  const event = { kind: 'cosec_event', ref: 'e1', label: '3rd board meeting' }
  const filing = { title: RJSC_FILINGS.xii.t, due: '2026-12-20', law: 'Act s.115(2)' }
  company.inside(call => call.tell('secretarial.filings', { event, filings: [filing] }))
  const theTask = async () => (await boot('ayesha')).tasks.find(({ t }) => t.startsWith(filing.title))
  expect(await theTask()).toMatchObject({ rid: 'OB-091', due: filing.due, st: 'To do' })
  company.inside(call => call.tell('secretarial.filings.dropped', { event }))
  // The task isn't deleted but stays on record as not needed.
  expect(await theTask()).toMatchObject({ st: 'Not needed' })
})

test('a meeting in the minute book is the one that was due in its quarter, until it is undone', async () => {
  await setUp()
  const event = { kind: 'cosec_event', ref: 'e1', label: '3rd board meeting' }
  // The month is enough to tell the meetings apart. The first two are kept: the one due in
  // December and the next, which must not change.
  const meetings = async () =>
    (await boot('ayesha')).tasks
      .filter(({ rid }) => rid === 'OB-012')
      .map(({ due, st, doneOn }) => [due.slice(0, 7), st, doneOn])
      .sort()
      .slice(0, 2)
  const [due, next] = await meetings()
  // News of a meeting is told in the name of a member, here the owner who keeps the minute book.
  company.inside(call => {
    const keeper = call.modules.members.byEmail(call, 'ayesha@meghna.test')
    if (keeper) call.inNameOf(keeper).tell('meeting.held', { event, kind: 'board', date: '2026-12-03' })
  })
  // The day of doing is the one in the minute book, 3 December, though the clock still stands at
  // the 1st.
  expect(await meetings()).toEqual([['2026-12', 'Done', '2026-12-03'], next])
  company.inside(call => call.tell('meeting.undone', { event }))
  // Undoing has to restore the task exactly as it was, with its state and without a day of doing.
  expect(await meetings()).toEqual([due, next])
})

test('the next general meeting is at most 15 months after the last one', async () => {
  await company.as('ayesha').rpc('legacy:apiKxSetup', { ...ANSWERS, incorporated: '2020-03-01' })
  const due = async () => (await boot('ayesha')).tasks.find(({ id }) => id === 'OB-014.2028')?.due
  const event = { kind: 'cosec_event', ref: 'e1', label: 'Annual General Meeting' }
  const hold = (date: string) =>
    company.inside(call => {
      const keeper = call.modules.members.byEmail(call, 'ayesha@meghna.test')
      if (keeper) call.inNameOf(keeper).tell('meeting.held', { event, kind: 'agm', date })
    })
  // 262 days lead to 20 August 2027, the day of the meeting, and 140 more into January 2028.
  await company.pass({ days: 262 })
  hold('2027-08-20')
  await company.pass({ days: 140 })
  // Fifteen months after 20 August 2027 is 20 November 2028, earlier than the end of the year.
  // Once the meeting is undone, the end of the year counts again.
  expect(await due()).toBe('2028-11-20')
  company.inside(call => call.tell('meeting.undone', { event }))
  expect(await due()).toBe('2028-12-31')
  hold('2027-06-12')
  // the 12th of September 2028 is a Tuesday
  expect(await due()).toBe('2028-09-12')
})

test('a general meeting that somebody ticks in January was held in its own year', async () => {
  await company.as('ayesha').rpc('legacy:apiKxSetup', { ...ANSWERS, incorporated: '2020-03-01' })
  const tick = (id: string) => company.as('ayesha').rpc('legacy:apiKxTask', id, { st: 'Done' })
  const due = async (id: string) => (await boot('ayesha')).tasks.find(task => task.id === id)?.due
  // 36 days lead to 6 January 2027. The meeting for 2026 is ticked only then, as one does after
  // the holidays.
  await company.pass({ days: 36 })
  await tick('OB-014.2026')
  await company.pass({ days: 363 })
  expect(await due('OB-014.2028')).toBe('2028-12-31')
  await tick('OB-014.2027')
  // It is 29 December 2028 now. Had the tick of 4 January 2028 counted as the day of the meeting,
  // fifteen months would have drawn the one for 2029 forward to April; it keeps 31 December.
  await company.pass({ days: 360 })
  expect([await due('OB-014.2028'), await due('OB-014.2029')]).toEqual(['2028-12-31', '2029-12-31'])
})

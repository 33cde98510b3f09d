/*
 * Tests the skills for filings against a small company that is opened anew for each test. Some
 * tests call one skill by its name with ready values, which checks its answer alone; others send a
 * whole sentence, which also checks that the right skill is chosen and its values are read from
 * the words. A skill that changes something only proposes acts, and nothing is done until the test
 * says yes. The days in the tests are laid out around a today of 1 Dec 2026, so November is late
 * and 20 December is still to come.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { fileDocument } from '../../documents'
import { runVexo, trySkill } from '../../testing'
import { newTask } from '../tasks/make-tasks'
import { Tasks } from '../tasks/task-records'
import { type FilingCompany, openFilingCompany, RENT } from '../testing'

/**
 * Rights, tasks and papers added by one test live in its own company, so no test depends on the
 * order in which they run.
 */
let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

/**
 * Runs a single skill as somebody, without reading a sentence. It may give undefined, where the
 * skill has nothing for that person, hence the `?.` on most answers below.
 */
const answer = (who: string, name: string, values = {}) => trySkill(company, who, name, values)

// The rows differ in how the words are matched: “renewal” and “renewing” both begin with “renew”,
// “license” is turned into “licence”, and the Bangla name is put into English first. The last
// shares no word with any obligation, so nothing is found rather than the nearest.
test.each([
  ['trade licence renewal', 'Renew the trade licence'],
  ['renewing our trade license', 'Renew the trade licence'],
  ['ট্রেড লাইসেন্স নবায়ন', 'Renew the trade licence'],
  ['annual general meeting', 'Annual General Meeting'],
  ['unicorn permit', undefined],
])('the guide for “%s” is found', async (obligation, found) => {
  expect((await answer('ayesha', 'obligation_guide', { obligation }))?.found).toBe(found)
})

test('what is due is told of the days that were asked for, as far as somebody sees it', async () => {
  const { rafi, lipi } = company.ids
  // With `add` but not `see_all`, the answer has to admit that there may be more than this person
  // sees.
  company.allow(rafi, 'add')
  await company.addTask({ t: 'Renew the lease', due: '2026-12-20', owner: rafi })
  await company.addTask({ t: 'Pay the insurance', due: '2027-02-01', owner: rafi })
  // No answer at all becomes an empty string, so that it can be told from a text which says that
  // nothing is due.
  const due = async (who: string, values = {}) => (await answer(who, 'filings_due', values))?.text ?? ''
  // Thirty days from 1 Dec reach 31 Dec: the lease of 20 Dec is counted, and the insurance of 1
  // Feb is not.
  expect(await due('rafi')).toMatch(
    /^1 filing is due in the next 30 days, as far as you can see\.\n.*Renew the lease/,
  )
  const when = { from: '2027-02-01', to: '2027-02-28', label: 'in February' }
  expect(await due('rafi', { when })).toMatch(/^1 filing is due in February.*Pay the insurance/s)
  // not offered to those who may not read it
  expect(await due('lipi')).toBe('')
  company.allow(lipi, 'add')
  expect(await due('lipi')).toContain('No filing is due')
  // The right to add tasks doesn't open this one, and the answer says so instead of claiming that
  // there is no such task.
  expect((await answer('lipi', 'filing_day', { filing: 'trade licence renewal' }))?.text).toContain(
    'isn’t open to you',
  )
})

test('filings are told only of the taxes and offices that were named', async () => {
  const { rules } = (await company.as('ayesha').rpc('legacy:apiKxBoot')) as ComplianceBoot
  // A task doesn't hold its office; that stands on the rule behind its `rid`. The rule is
  // therefore looked up by its exact office, and a title alone wouldn't make a task one for RJSC.
  const add = (t: string, office: string, due: string) =>
    company.addTask({ t, due, rid: rules.find(({ auth }) => auth === office)?.id ?? '' })
  await add('Open the account', 'Bank', '2026-11-10')
  await add('Withholding tax return', 'NBR (income tax)', '2026-11-20')
  await add('Annual General Meeting', 'Members', '2026-11-25')
  await add('VAT return · Nov 2026', 'NBR (VAT)', '2026-12-15')
  await add('File the annual return', 'RJSC', '2026-12-20')
  const titles = async (name: string, values: object) =>
    (await answer('ayesha', name, values))?.text?.match(
      /Open the account|Withholding tax return|Annual General Meeting|VAT return · Nov 2026|File the annual return/g,
    )
  // Only what is late is expected here. The bank's task is late too, but a bank is no office of
  // the government. The meeting is for the members, yet it counts because its day, 25 Nov, has
  // passed.
  expect(await titles('compliance_health', { sorts: 'government' })).toEqual([
    'Withholding tax return',
    'Annual General Meeting',
  ])
  // The missed meeting counts for RJSC although its rule names the members. The annual return is
  // really for RJSC, but isn't late before 20 Dec.
  expect(await titles('compliance_health', { sorts: 'RJSC' })).toEqual(['Annual General Meeting'])
  // The withholding return is a match for TDS as well, but it was due on 20 Nov, so it isn't among
  // those that are coming.
  expect(await titles('filings_due', { sorts: 'vat and tds' })).toEqual(['VAT return · Nov 2026'])
  expect(await titles('filings_due', { sorts: 'RJSC' })).toEqual(['File the annual return'])
})

test('a licence runs out when its paper says, which may be before it has to be renewed', async () => {
  // Two papers of one type, the older of which ran out in June 2026. The answer should go by the
  // one that is valid longest.
  for (const [title, expires] of [
    ['Trade licence 2025', '2026-06-30'],
    ['Trade licence 2026', '2027-06-30'],
  ] as const)
    company.inside(call =>
      fileDocument(call, {
        module: 'hub',
        type: 'trade_licence',
        personId: '',
        access: 'owners',
        title,
        expires,
      }),
    )
  const ends = async (filing: string) =>
    (await answer('ayesha', 'filing_day', { filing, about: 'expiry' }))?.text
  // The pattern starts at the first line and puts the task directly after the 2026 paper, so a
  // line for the 2025 paper at either place would fail.
  expect(await ends('trade licence')).toMatch(
    /^- \[Trade licence 2026\].*: valid until \*\*30 Jun 2027\*\*\n- \[Renew the trade licence/,
  )
  // The ending ের is left over once the name is put into English, and is dropped as a word that
  // tells nothing. In the next line, the word for “of the office” is dropped likewise.
  expect(await ends('ট্রেড লাইসেন্সের')).toContain('valid until **30 Jun 2027**')
  expect(await ends('অফিসের ট্রেড লাইসেন্স')).toContain('valid until **30 Jun 2027**')
  // The two share only the word “licence”, which isn't enough to pass one paper off as the other.
  expect(await ends('fire licence')).not.toContain('Trade licence 2026')
  // which of them is meant, they know themselves
  expect(await ends('factory licence')).toMatch(
    /^No paper that you can see is called “factory licence”.* near:\n- \[Trade licence 2026\].*: valid until/,
  )
})

test('whoever sees the paper learns when it runs out, without any access to filings', async () => {
  const paper = { module: 'hub', type: 'trade_licence', personId: '', title: 'Trade licence 2026' } as const
  // The access `hr` opens the paper to one of the two people asked below and not to the other.
  // Neither is given any right in Compliance, so what is told can come only from the paper.
  company.inside(call => fileDocument(call, { ...paper, access: 'hr', expires: '2027-06-30' }))
  const asked = async (who: string) =>
    (await runVexo(company, who, 'when does our trade licence expire')).reply.text
  expect(await asked('farhana')).toContain('valid until **30 Jun 2027**')
  expect(await asked('lipi')).toContain('Nothing that is open to you is called “trade licence”')
  // that of the labour inspection may be kept there
  const near = await runVexo(company, 'farhana', 'when does our factory licence expire')
  // The near paper alone would suggest that nothing else exists, so the answer also has to name
  // Compliance as a place that this person can't look into.
  expect(near.reply.text).toMatch(
    /come near:\n- .*Trade licence 2026[\s\S]*Compliance, which isn’t open to you/,
  )
})

test('a project that is called so has a day, too', async () => {
  const project = { name: 'Winter order for Nordhem', target: '2027-01-31' }
  await company.as('ayesha').rpc('projects.project.save', project)
  // The words are asked in another order than in the project's name, and without “Winter”.
  const due = await answer('ayesha', 'filing_day', { filing: 'Nordhem order' })
  expect(due?.text).toMatch(/Winter order for Nordhem.*to be finished by Sun 31 Jan 2027/)
})

test('only others who are late are reminded, by who may remind', async () => {
  const { rafi, tanvir } = company.ids
  company.allow(rafi, 'add')
  company.allow(tanvir, 'see_all')
  // Three cases: late with an owner, not late yet, and late without an owner.
  await company.addTask({ t: 'Renew the lease', due: '2026-11-20', owner: rafi })
  await company.addTask({ t: 'Pay the insurance', due: '2026-12-20', owner: rafi })
  await company.addTask({ t: 'Find a lawyer', due: '2026-11-20' })
  // The two are the lease and the lawyer, both of 20 Nov. They are counted, not listed, as the
  // question was what is coming.
  expect((await answer('ayesha', 'filings_due'))?.text).toContain('2 more are late already')
  const who = { id: rafi, name: 'Rafi Islam' }
  const late = (await answer('ayesha', 'filings_due', { who, state: 'late' }))?.text
  // Nothing may follow the line of the lease, so the insurance, which has the same owner but is
  // due on 20 Dec, would fail this.
  expect(late).toMatch(/^\*\*1 filing\*\* of Rafi Islam is late:\n.*Renew the lease[^\n]*$/)
  // The task without an owner has nobody to remind. It gets no act, but the text still mentions it
  // so that it isn't lost.
  const reminders = await answer('ayesha', 'filings_remind')
  expect(reminders).toMatchObject({
    acts: [{ title: 'Remind Rafi Islam of “Renew the lease”', weight: 'danger' }],
    text: expect.stringContaining('Find a lawyer'),
  })
  await reminders?.yes()
  const { items } = await company.as('rafi').rpc('notify.list')
  expect(items[0]?.text).toContain('reminds you of “Renew the lease”')
  // Seeing every task isn't enough to remind others: the skill then gives no answer at all.
  expect(await answer('tanvir', 'filings_remind')).toBeUndefined()
})

test('what was missed before the company began is late however that is asked, and its owner is reminded', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'add')
  const missed = { t: 'Catch up: 2 VAT returns', backlog: true, due: '2026-11-20', owner: rafi }
  // Written straight into the records, as this needs `backlog` and an id of its own. `newTask`
  // fills in the remaining fields.
  company.inside(call => call.records(Tasks).add({ ...newTask, ...missed, id: 'missed.vat_return' }))
  // The first finds it by “VAT” in the title and the second by `backlog`. The third asks about
  // “tax”, a word that the title doesn't hold.
  const late: [string, object][] = [
    ['compliance_health', { sorts: 'vat' }],
    ['compliance_health', { sorts: 'government' }],
    ['filings_due', { state: 'late', about: 'tax' }],
  ]
  for (const [name, values] of late)
    expect((await answer('ayesha', name, values))?.text, name).toMatch(/^\*\*1 filing.* is late:\n.*Catch up/)
  expect((await answer('ayesha', 'filings_remind'))?.acts).toMatchObject([
    { title: 'Remind Rafi Islam of “Catch up: 2 VAT returns”' },
  ])
})

test('of what comes back, the next one is marked; the one that is open goes before', async () => {
  const lease = await company.addTask({ t: 'Renew the lease', due: '2026-12-20' })
  const { tasks } = await company.boot('ayesha')
  // Sorted by day here, so that the first is the one the skill should pick by itself.
  const minutes = tasks
    .filter(({ t }) => t.startsWith('Board meeting'))
    .sort((one, other) => (one.due < other.due ? -1 : 1))
  // With a single board meeting, picking the next one would prove nothing.
  expect(minutes.length).toBeGreaterThan(1)
  const mark = (values: object) => answer('ayesha', 'filing_mark', { state: 'Done', ...values })
  expect(await mark({ filing: 'board meeting' })).toMatchObject({
    acts: [{ args: [minutes[0]?.id, { st: 'Done' }] }],
  })
  await company.addTask({ t: 'Bring the papers to the bank', due: '2026-12-20' })
  // “to” and “the” are dropped, and the title holds both “papers” and “bank”, so it is clear
  // enough to change.
  expect(await mark({ filing: 'papers to the bank' })).toHaveProperty('acts')
  // Here “papers” fits but the name doesn't. For a mere question the nearest would do; a change
  // needs every word, so it asks which filing is meant.
  await expect(mark({ filing: 'papers of Rafi' })).rejects.toMatchObject({ slot: 'filing' })
  // “it” is among the words that tell nothing, so the record they look at decides.
  const marked = await mark({ filing: 'it', record: { source: 'compliance', id: lease, title: '' } })
  await marked?.yes()
  expect((await company.boot('ayesha')).tasks.find(({ id }) => id === lease)?.st).toBe('Done')

  const isFiled = async () => (await answer('ayesha', 'filing_done', { filing: 'board meeting' }))?.text
  // The acts proposed above for the board meeting were never agreed to, so it must still be open.
  expect(await isFiled()).toMatch(/^- Not yet\./)
  await (await mark({ filing: 'board meeting' }))?.yes()
  // The `m` flag lets this line stand anywhere in the answer, as the board meetings that are still
  // open come before it.
  expect(await isFiled()).toMatch(/^- \[Board meeting.*: done on 1 Dec 2026 by Ayesha Rahman$/m)
})

test.each([
  'board meeting tax return paid today, mark it done',
  'board meeting tax return joma dise, done kore dao',
])('“%s” marks it, and asks nothing', async text => {
  // The title itself speaks of a tax return and the sentences of paying, which could also be taken
  // for a question about money. The card to confirm shows that it was taken as a mark.
  await company.addTask({ t: 'Board meeting tax return', due: '2026-12-20' })
  const { events } = await runVexo(company, 'ayesha', text)
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: 'Mark “Board meeting tax return” as Done' }),
  )
})

test('what is done for last month is done, and this month is marked only by its name', async () => {
  await company.owner.rpc('legacy:apiKxRuleSave', RENT)
  const mark = (filing: string) => answer('ayesha', 'filing_mark', { state: 'Done', filing })
  const last = await mark('office rent')
  expect(last).toMatchObject({ acts: [{ title: 'Mark “Office rent · Nov 2026” as Done' }] })
  await last?.yes()
  const label = 'Office rent · Dec 2026'
  // November is done, so December is the only task left by that name. Marking it on the same words
  // would tick a month too early, so it is offered as the one option instead.
  await expect(mark('office rent')).rejects.toMatchObject({ question: { options: [{ label }] } })
  expect(await mark(label)).toHaveProperty('acts')
})

test('whoever says that they handed something in may have it marked', async () => {
  await company.owner.rpc('legacy:apiKxRuleSave', { ...RENT, t: 'VAT return' })
  // Nothing is agreed to within the loop, so November is still open for each sentence. The cards
  // are compared as a whole: a second one would fail.
  for (const text of ['vat return joma diye disi', 'ভ্যাট রিটার্ন জমা দিয়ে দিয়েছি', 'I filed the VAT return']) {
    const { events } = await runVexo(company, 'ayesha', text)
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    expect(cards, text).toEqual(['Mark “VAT return · Nov 2026” as Done'])
  }
})

test('what comes back each month is due by the month it is for, or by that of its day', async () => {
  await company.owner.rpc('legacy:apiKxRuleSave', { ...RENT, t: 'VAT return' })
  // November is marked first, so that the questions below also show that a task which is done can
  // still be found by its month.
  await (await answer('ayesha', 'filing_mark', { state: 'Done', filing: 'VAT return' }))?.yes()
  const due = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  // The return for December is due on 14 Jan. “Of December” goes by the month it is for, while “in
  // January” and “next month” go by its day, and all three have to reach the same task.
  for (const [asked, told] of [
    [
      'When is the VAT return of November due?',
      /^- \[VAT return · Nov 2026\].*: was due .*14 Dec.*, done on 1 Dec 2026/,
    ],
    ['When is the VAT return of December due?', /^- \[VAT return · Dec 2026\].*: due .*14 Jan/],
    // by its day, which is a month later
    ['When is the VAT return due in January?', /^- \[VAT return · Dec 2026\].*: due .*14 Jan/],
    ['When is the VAT return due next month?', /^- \[VAT return · Dec 2026\].*: due .*14 Jan/],
  ] as const)
    expect(await due(asked), asked).toMatch(told)
})

test('help with a task that nobody has lets somebody take it, then begin it', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'see_all')
  const id = await company.addTask({ t: 'Renew the lease' })
  const help = () => answer('rafi', 'filing_help', { record: { source: 'compliance', id, title: '' } })
  // The order matters, as each yes changes what is offered next: nobody's task is taken, one's own
  // is begun, and one in progress leaves nothing to offer.
  for (const title of ['Take “Renew the lease”', 'Mark “Renew the lease” as In progress']) {
    const next = await help()
    expect(next).toMatchObject({ acts: [{ title }] })
    await next?.yes()
  }
  expect(await help()).not.toHaveProperty('acts')
})

test('a filing is given to somebody else once it’s agreed to', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'add')
  await company.addTask({ t: 'VAT return', due: '2026-12-20', owner: company.ids.ayesha })
  const who = { id: rafi, name: 'Rafi Islam' }
  const give = () => answer('ayesha', 'filing_assign', { filing: 'VAT return', who })
  const given = await give()
  expect(given?.acts?.[0]).toMatchObject({ title: 'Give “VAT return” to Rafi Islam' })
  await given?.yes()
  // Asked again after the yes, the skill sees the new owner and proposes no second change.
  expect((await give())?.text).toBe('Rafi Islam looks after “VAT return” already.')
})

test.each(['Trade licence er kaj ta Nila ke dao', 'trade licence renew Nila korbe'])(
  '“%s” hands a filing over, and asks nothing about tax',
  async text => {
    company.allow(company.ids.nila, 'add')
    await company.addTask({ t: 'Renew the trade licence', due: '2026-12-21', owner: company.ids.ayesha })
    const { events } = await runVexo(company, 'ayesha', { text })
    const label = 'Give a compliance task to somebody'
    // The step shows which skill was chosen, which is what these sentences put to the test.
    expect(events).toContainEqual(expect.objectContaining({ t: 'step', label }))
  },
)

test('a late yes takes no task from whoever was given it since', async () => {
  const { rafi, lipi, nila } = company.ids
  for (const id of [rafi, lipi, nila]) company.allow(id, 'add')
  await company.addTask({ t: 'Renew the fire licence', due: '2026-12-20', owner: rafi })
  const run = await runVexo(company, 'ayesha', { text: 'Give the fire licence to Nila' })
  // The ids of the cards are kept, as the yes below has to answer this very proposal.
  const ids = run.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  expect(ids).toHaveLength(1)
  const { rpc } = company.as('ayesha')
  const task = async () => {
    const { tasks } = (await rpc('legacy:apiKxBoot')) as ComplianceBoot
    return tasks.find(({ t }) => t === 'Renew the fire licence')
  }
  // The owner changes between the card and the yes, past the conversation. The proposal was made
  // while somebody else had the task, so it no longer fits.
  await rpc('legacy:apiKxTask', (await task())?.id ?? '', { owner: lipi })
  // The same thread and ids are sent, so this is a real yes that comes too late, not a new
  // request.
  await runVexo(company, 'ayesha', { thread: run.thread, confirm: { ids, yes: true } })
  expect((await task())?.owner).toBe(lipi)
})

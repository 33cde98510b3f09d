/*
 * Follows grade changes from draft to proposal, decision, pay and letter. Each test opens its own
 * company and acts through `rpc` as a named person, while `inside` reaches the records directly to
 * set up or check what no screen is needed for. `pass` moves the clock, which is how letters get
 * written and future days arrive. Many figures start from Rafi Islam, who is an Officer on S2 with
 * 42,000 gross, of which 25,200 is basic.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TemplateDraft } from '../../../model/letters/setup-methods'
import type { PayProfileDraft } from '../../../model/payroll/pay-profile'
import type { Sent } from '../../../model/payroll/short-names'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { Documents } from '../../documents'
import { fileDataOf } from '../../kernel/files/file-data'
import { pagesOf } from '../../kernel/pdf/read-pdf'
import { People } from '../../people'
import { outcome } from '../../testing'
import { type GradedCompany, openGradedCompany } from '../testing'

let company: GradedCompany
beforeEach(async () => {
  company = await openGradedCompany()
})
afterEach(() => company.close())

/**
 * Neither a level nor an amount is named, so the service has to work out both: S3, and the raise
 * that its rule gives.
 */
const promotion = { kind: 'promotion', effective: '2027-01-01', gross: null } as const
const proposal = { ...promotion, reason: 'Leads the night shift', title: '' }

/**
 * Approves the way the waiting list offers it, with the method and arguments that the item itself
 * carries. The minute afterwards gives the letter time to be written.
 */
async function approveFirst(who: string) {
  const { items } = await company.as(who).rpc('waits.list', 'grades.proposal', {})
  const [item] = items
  if (!item?.act) throw new Error(`Nothing waits for ${who}`)
  await company.as(who).rpc(item.act.fn, ...(item.act.args as never))
  await company.pass({ minutes: 1 })
  return item.title
}

test('a manager proposes without seeing pay; approved, it counts from midnight of its day, with its letter', async () => {
  const { rafi } = company.ids
  const tanvir = company.as('tanvir')
  // The 99,000 he sends has no effect on the answer: no amount comes back, and the percentage and
  // band are those of the level's rule. Otherwise he could try amounts until the answer gave the
  // pay away.
  expect(await tanvir.rpc('grades.change.draft', rafi, { ...promotion, gross: 99_000 })).toMatchObject({
    from: { level: 'S2', gross: null },
    to: { level: 'S3', band: { min: null } },
    needsApproval: true,
    pay: { gross: null, pctUp: 5, rule: '5 percent more basic, as S3 sets', inBand: true },
    why: '',
  })
  expect((await tanvir.rpc('grades.change.propose', rafi, proposal)).status).toBe('pending')
  // One proposal for a person is open at a time, so the second is refused rather than queued
  // behind the first.
  await expect(tanvir.rpc('grades.change.propose', rafi, proposal)).rejects.toThrow('waits for approval')
  // The person it is about isn't told that something is proposed.
  expect((await company.as('rafi').rpc('grades.person.get', rafi)).pending).toBeNull()

  // 5 percent on the basic of 25,200 gives 26,460. With basic at 60 percent of the gross, that is
  // 44,100.
  expect(await approveFirst('farhana')).toBe(
    'Tanvir Ahmed proposes promoting Rafi Islam to Senior officer (S3) from 1 Jan 2027: ৳42,000 to ৳44,100 gross.',
  )
  // Approved in advance, the promotion is in the history as upcoming and has its letter, but
  // level, title and pay are still the old ones.
  expect(await company.as('rafi').rpc('grades.person.get', rafi)).toMatchObject({
    current: { level: 'S2', title: 'Officer' },
    money: { split: { gross: 42_000, basic: 25_200 } },
    history: [{ level: 'S3', upcoming: true, letter: true, gross: 44_100 }, { level: 'S2' }],
    can: { edit: false, promote: false },
  })
  const { people } = await company.as('farhana').rpc('grades.level.people', company.framework().id, 'S2')
  // A promotion that is still to come already keeps the list from offering another.
  expect(people.items.find(({ id }) => id === rafi)?.canPromote).toBe(false)
  const records = await company.as('farhana').rpc('records.boot', rafi)
  expect(records.items.map(({ title }) => title)).toEqual([expect.stringContaining('Promotion')])

  // 23:59 of the last day, and midnight in Dhaka
  await company.pass({ days: 30, hours: 13, minutes: 58 })
  expect((await tanvir.rpc('grades.person.get', rafi)).current?.level).toBe('S2')
  await company.pass({ minutes: 1 })
  expect((await tanvir.rpc('grades.person.get', rafi)).current).toMatchObject({
    level: 'S3',
    title: 'Senior officer',
  })
  // The title on the person's own record has to change along with the grade.
  expect(company.inside(call => call.records(People).need(rafi).jobTitle)).toBe('Senior officer')
})

test('a proposal can be taken back for as long as its approval can', async () => {
  const { rafi } = company.ids
  const [tanvir, farhana] = [company.as('tanvir'), company.as('farhana')]
  await tanvir.rpc('grades.change.propose', rafi, proposal)
  // Reads the list anew each time, so that every check sees the present state.
  const shown = async () => (await tanvir.rpc('grades.change.list')).items[0]
  const id = (await shown())?.id ?? ''
  // With `undo` the approval can still be taken back, and until then the proposal goes on as
  // pending. That is why withdrawing is still offered.
  await farhana.rpc('grades.change.decide', [id], { approve: true, undo: true })
  expect(await shown()).toMatchObject({ status: 'pending', can: { withdraw: true } })
  await tanvir.rpc('grades.change.withdraw', id)
  // By now an approval that was only held back would have gone through. The proposal has to stay
  // withdrawn, and the history at its one entry.
  await company.pass({ minutes: 1 })
  expect(await shown()).toMatchObject({ status: 'withdrawn', can: { withdraw: false } })
  expect((await farhana.rpc('grades.person.get', rafi)).history).toHaveLength(1)
  // There is no approval left to undo.
  expect(await outcome(farhana.rpc('grades.change.undo', id))).toBe('stale')
})

test('nobody but an owner decides on themselves, or on what they proposed', async () => {
  const { rafi, farhana, tanvir, ayesha } = company.ids
  await company.as('tanvir').rpc('grades.change.propose', rafi, proposal)
  const [change] = (await company.as('tanvir').rpc('grades.change.list')).items
  const ids = [change?.id ?? '']
  // Made an admin, so that his refusal comes from having proposed it and not from too low a role.
  company.inside(call => call.records(People).change(tanvir, { role: 'admin' }))
  const decide = (who: string) => outcome(company.as(who).rpc('grades.change.decide', ids, { approve: true }))
  expect(await decide('tanvir')).toBe('forbidden')
  expect(await decide('nila')).toBe('forbidden')
  // Both are given a grade first, so that what happens to a proposal about themselves depends on
  // who they are and not on a missing level.
  for (const person of [farhana, ayesha]) await company.record(person)
  expect(await outcome(company.as('farhana').rpc('grades.change.propose', farhana, proposal))).toBe(
    'forbidden',
  )
  // For an owner the proposal about herself is also its own approval.
  expect((await company.as('ayesha').rpc('grades.change.propose', ayesha, proposal)).status).toBe('approved')
  // The refused attempts before this left the proposal open, so Farhana can still decide it. The
  // second time it is decided already, which is stale, not forbidden.
  expect(await decide('farhana')).toBeNull()
  expect(await decide('farhana')).toBe('stale')
})

test('nobody but an owner reads what is proposed about themselves', async () => {
  const { farhana, tanvir, nila } = company.ids
  // Puts Farhana under Nila, so that Nila can propose for both.
  company.inside(call => call.records(People).change(farhana, { managerId: nila }))
  for (const person of [farhana, tanvir])
    await company.as('nila').rpc('grades.change.propose', person, proposal)
  // Sorted by name, since the order of the list isn't what is tested.
  const read = async (who: string) =>
    (await company.as(who).rpc('grades.change.list')).items.map(({ person }) => person.name).sort()
  expect(await read('ayesha')).toEqual(['Farhana Akter', 'Tanvir Ahmed'])
  // Farhana runs People and so sees the proposal for Tanvir, yet the one about herself is left out
  // without a word.
  expect(await read('farhana')).toEqual(['Tanvir Ahmed'])
  expect(await read('tanvir')).toEqual([])
})

test('what changed since it was proposed is not approved as it was', async () => {
  const { rafi } = company.ids
  await company.as('tanvir').rpc('grades.change.propose', rafi, proposal)
  // Recorded after the proposal and from an earlier day, this makes the 42,000 that the proposal
  // started from wrong.
  await company.record(rafi, { reason: 'correction', gross: 50_000, effective: '2026-11-01' })
  await expect(approveFirst('farhana')).rejects.toThrow('has changed since this was proposed')
  // A refused approval leaves the proposal pending, so it can still be declined.
  const [change] = (await company.as('farhana').rpc('grades.change.list', { status: 'pending' })).items
  const declined = { approve: false, note: 'Next spring' }
  await company.as('farhana').rpc('grades.change.decide', [change?.id ?? ''], declined)
  const { items } = await company.as('tanvir').rpc('grades.change.list', { status: 'declined' })
  // Whoever proposed it reads the decision and its note, but still no amount.
  expect(items).toMatchObject([{ decidedBy: 'Farhana Akter', note: 'Next spring', gross: null }])
})

test.each([
  ['a day before the latest change', { effective: '2023-05-01' }, 'Their grade changes on 1 Jan 2024'],
  ['a level below', { level: 'S1' }, "S1 isn't above their level"],
  ['less than before', { kind: 'increment' as const, gross: 40_000 }, 'As typed: that is no raise'],
  ['a level of another track', { level: 'M1' }, ''],
])('%s', async (_, asked, why) => {
  const draft = await company.as('farhana').rpc('grades.change.draft', company.ids.rafi, {
    ...promotion,
    ...asked,
  })
  // Every text contains an empty one, so this line proves nothing for the last case. The next line
  // does: there `why` has to be empty, as moving to another track is allowed.
  expect(draft.why).toContain(why)
  expect(Boolean(draft.why)).toBe(Boolean(why))
})

test("a team's increments are proposed and approved in one go, and nobody gets one twice", async () => {
  const { rafi, lipi, farhana } = company.ids
  company.inside(call => {
    // With these two Nila's list has four people, one of whom is the admin who will have to
    // approve.
    for (const id of [lipi, farhana]) call.records(People).change(id, { managerId: company.ids.nila })
  })
  const year = { effective: '2027-01-01', pct: 10 }
  const plan = await company.as('nila').rpc('grades.increments.plan', year)
  // She can hand the list in but not decide it, and her rows give the percentage without the taka.
  expect(plan.can.approve).toBe(false)
  expect(plan.rows.map(({ pctUp, delta, selected }) => [pctUp, delta, selected])).toEqual(
    Array(4).fill([10, null, true]),
  )
  const rows = plan.rows.map(({ id }) => ({ personId: id }))
  expect(await company.as('nila').rpc('grades.increments.submit', { ...year, rows })).toMatchObject({
    pending: 4,
  })

  // Farhana doesn't decide on her own
  expect(await approveFirst('farhana')).toBe(
    'Nila Das proposes 3 yearly increments from 1 Jan 2027: ৳12,600 in total.',
  )
  // Her own increment is still open, but it isn't shown as waiting for her.
  expect((await company.as('farhana').rpc('waits.list', 'grades.proposal', {})).total).toBe(0)
  expect(await approveFirst('ayesha')).toContain('an increment for Farhana Akter')
  // The same rows again, now from an owner who could approve at once: all four are passed over,
  // each with a reason, and nobody is raised twice.
  const again = await company.as('ayesha').rpc('grades.increments.submit', { ...year, rows })
  expect(again).toMatchObject({ approved: 0, pending: 0 })
  expect(again.skipped).toHaveLength(4)
  const { history } = await company.as('ayesha').rpc('grades.person.get', rafi)
  // 42,000 and 10 percent more is 46,200, given once.
  expect(history).toMatchObject([{ gross: 46_200, letter: true, reason: 'increment' }, {}])
})

test('two lists that were open at once raise nobody twice, whichever day each is from', async () => {
  const { lipi, rafi } = company.ids
  // Keeps `seen` from each row, which tells the service what state of that person the list was
  // made from.
  const planned = async (who: string, effective: string) => {
    const year = { effective, pct: 10 }
    const { rows } = await company.as(who).rpc('grades.increments.plan', year)
    const theirs = rows.filter(({ id }) => id === lipi || id === rafi)
    return { ...year, rows: theirs.map(({ id, seen }) => ({ personId: id, seen })) }
  }
  // Both lists are made before either is handed in. Made one after the other, the second would
  // know of the first and there would be nothing to test.
  const [first, second] = [await planned('ayesha', '2027-01-01'), await planned('farhana', '2027-02-01')]
  expect(await company.as('ayesha').rpc('grades.increments.submit', first)).toMatchObject({ approved: 2 })
  const why = expect.stringContaining('since you opened this list')
  // The second list is from another day, so a check for increments on the same day wouldn't catch
  // it. What stops it is that both people have changed since the list was opened.
  expect(await company.as('farhana').rpc('grades.increments.submit', second)).toMatchObject({
    approved: 0,
    skipped: [{ why }, { why }],
  })
})

test("a letter in the company's own words; what it can't be written for is told to whoever approved", async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  const { templates } = await farhana.rpc('docs.letters')
  // The usual promotion letter is taken apart and saved under an empty key, so it becomes a new
  // template with the same words.
  const { grp, descr, code, subject, body, opts, asks } = templates.find(
    ({ key }) => key === 'promotion',
  ) as never
  const own = {
    key: '',
    name: 'Promotion letter',
    grp,
    descr,
    code,
    subject,
    body,
    opts,
    asks,
  } as TemplateDraft
  // Asks for duties as a text, which nothing in a grade change can answer, so the letter can't be
  // finished by itself.
  const bonus = { key: 'duties', label: 'New duties', type: 'text' as const }
  await farhana.rpc('docs.template.save', {
    ...own,
    asks: own.asks.map(ask => (ask.key === 'duties' ? bonus : ask)),
  })
  // The copy isn't reported as the company's own. The next test has a letter saved in Hiring, for
  // which `own` is true.
  expect((await farhana.rpc('grades.change.draft', rafi, promotion)).letter).toEqual({
    name: 'Promotion letter',
    own: false,
  })
  await farhana.rpc('grades.change.propose', rafi, proposal)
  await company.pass({ minutes: 1 })
  const [notice] = (await farhana.rpc('notify.list')).items
  // Farhana approved it by proposing it, so she is the one who is told, with the name of what is
  // missing.
  expect(notice?.text).toContain("couldn't be written. This is still missing for Rafi Islam: New duties.")
  // The promotion holds even though its letter failed; the entry just has none.
  expect((await farhana.rpc('grades.person.get', rafi)).history[0]).toMatchObject({
    level: 'S3',
    letter: false,
  })
})

test('a letter that was written in Hiring › Contracts and named for it goes out in place of any other', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  // Has a letter written, fetches the result a minute later and saves it. Its name, "increment
  // letter" or "promotion letter", is what ties it to that kind of change, as its kind is just
  // "other".
  const writeOwn = async (kind: 'promotion' | 'increment', notes: string) => {
    const { id } = await farhana.rpc('hiring.contract.sort', { write: { kind, notes } })
    await company.pass({ minutes: 1 })
    const { result: doc } = await farhana.rpc('hiring.contract.sortStatus', id)
    const name = `${kind} letter`
    return farhana.rpc('hiring.contract.save', { id: '', name, kind: 'other', doc: doc as RichDoc })
  }
  await writeOwn('increment', 'As we wrote it last year.')
  // Saved under the same name as the one before. The letter that goes out is this one, as "stays
  // S2, Officer" below shows.
  await writeOwn('increment', 'Your grade stays {{job.grade}}, {{job.title}}.')
  // Given as an amount: 45,000 is 3,000 more than the 42,000 he has, and the letter has to tell
  // both.
  const raise = { ...proposal, kind: 'increment', gross: 45_000 } as const
  const { letter } = await farhana.rpc('grades.change.draft', rafi, raise)
  expect(letter).toEqual({ name: 'increment letter', own: true })
  await farhana.rpc('grades.change.propose', rafi, raise)
  await company.pass({ minutes: 1 })
  const [paper] = (await farhana.rpc('records.boot', rafi)).items
  expect(paper?.title).toMatch(/^increment letter \(/)
  expect(await textOf(paper?.id ?? '')).toMatch(
    /BDT 45,000 a month from 1 January 2027.*increase of BDT 3,000.*stays S2, Officer.*Farhana Akter/,
  )
  // it tells pay: not for whoever leads him
  expect((await company.as('tanvir').rpc('records.boot', rafi)).items).toEqual([])

  // what nothing fills in is told to whoever approved
  await writeOwn('promotion', 'You work at {{job.location}}, with [Number of people].')
  await farhana.rpc('grades.change.propose', rafi, { ...proposal, effective: '2027-02-01' })
  await company.pass({ minutes: 1 })
  // One gap is a field without a value, the other plain words in brackets. Both are named by what
  // a reader would call them, together with the letter to change.
  const [notice] = (await farhana.rpc('notify.list')).items
  expect(notice?.text).toContain(
    'This is still missing for Rafi Islam: Place of work and Number of people. Change “promotion letter”',
  )
})

test.each([
  ['the usual letter', ''],
  [
    'one that Vexo wrote before there were fields for it',
    'You are Officer, and will be [New position] from [Day it begins] with [New gross salary].',
  ],
])('a promotion that counts already, in %s, tells of the position before it', async (_, words) => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  // Without words nothing is saved, and the usual letter is used.
  if (words)
    await farhana.rpc('hiring.contract.save', {
      ...{ id: '', name: 'Promotion letter', kind: 'other' },
      doc: textToRichDoc(words.replace('Officer', '{{job.title}}')),
    })
  // This day has come already, so his title is Senior officer before the letter is written. The
  // letter has to take the old one from the grade entry; from his record it would say that he is
  // promoted from Senior officer to Senior officer.
  await farhana.rpc('grades.change.propose', rafi, { ...proposal, effective: '2026-12-01' })
  await company.pass({ minutes: 1 })
  const [paper] = (await farhana.rpc('records.boot', rafi)).items
  expect(await textOf(paper?.id ?? '')).toMatch(
    words
      ? /You are Officer, and will be Senior officer from 1 December 2026 with BDT 44,100\./
      : /your work as Officer, .* promotes you to Senior officer .* gross salary will be (BDT|Tk|৳) ?44,100/,
  )
  // whoever leads him learns no pay from it
  expect((await company.as('tanvir').rpc('records.boot', rafi)).items).toEqual([])
})

/**
 * Reads the words back out of the finished PDF, so the tests check what its reader gets and not
 * what went in. Pieces are joined with spaces, which lets one pattern run across lines and pages.
 */
async function textOf(document: string) {
  const file = await company.inside(call => fileDataOf(call, call.records(Documents).need(document).file))
  const words: string[] = []
  for await (const lines of pagesOf(Buffer.from(file.b64, 'base64')))
    words.push(...lines.flat().map(({ text }) => text))
  return words.join(' ')
}

test('whoever runs People alone, without documents, files the letter too', async () => {
  const { lipi, rafi } = company.ids
  // Lipi may do everything in People and nothing in documents. Filing the letter belongs to the
  // grade change, so it mustn't depend on the second.
  await company
    .as('ayesha')
    .rpc('people.access.rules', lipi, { areas: { people: 'admin', docs: 'off' }, deny: [] })
  const raise = { ...proposal, kind: 'increment' as const, gross: 45_000 }
  expect((await company.as('lipi').rpc('grades.change.propose', rafi, raise)).status).toBe('approved')
  await company.pass({ minutes: 1 })
  const { history } = await company.as('lipi').rpc('grades.person.get', rafi)
  expect(history[0]).toMatchObject({ gross: 45_000, letter: true })
})

test.each([
  ['once it is decided, all get theirs, with one letter each', 'rec_grade_entry', [44_100, 44_100, 44_100]],
  ['before, nobody does', 'job', [42_000, 42_000, 42_000]],
])('where the service stops while increments are given, %s', async (_what, table, paid) => {
  const { rafi, lipi, tanvir } = company.ids
  const inDatabase = (sql: string) => company.inside(call => call.company.db.script(sql))
  // Lets whatever opening the company left to do be done before the database is made to fail.
  await company.pass({ minutes: 1 })
  // 1 November has passed, so these count at once: 42,000 and 5 percent more is 44,100.
  const year = { effective: '2026-11-01', pct: 5, rows: [rafi, lipi, tanvir].map(personId => ({ personId })) }
  const pay = async (id: string) => (await company.as('ayesha').rpc('grades.person.get', id)).history[0]
  const raised = async () =>
    (await Promise.all([rafi, lipi, tanvir].map(pay))).filter(entry => entry?.gross === 44_100).length

  // On the entries, the first increment is written and the trigger stops the second, as one from
  // that day exists by then. On the jobs it stops any insert, so nothing is decided at all. These
  // are the two places where a stop makes a difference.
  inDatabase(`CREATE TRIGGER stops BEFORE INSERT ON ${table}
    WHEN '${table}' = 'job' OR EXISTS (SELECT 1 FROM rec_grade_entry WHERE effective = '2026-11-01')
    BEGIN SELECT RAISE(ABORT, 'stopped'); END`)
  // so slow that each is written by itself
  let clock = performance.now()
  // Each look at the clock adds 30 ms, so the work seems to take long and is split into small
  // parts. Otherwise all three could be written together, and undone together.
  const slow = vi.spyOn(performance, 'now').mockImplementation(() => (clock += 30))
  await expect(company.as('ayesha').rpc('grades.increments.submit', year)).rejects.toThrow()
  // The real clock has to be back before time passes below.
  slow.mockRestore()
  // by which the next start wakes the company
  const [noted] = company.office.accounts.companies()
  // Due within two minutes means that the rest will be taken up by itself after a restart.
  const isSoon = Date.parse(noted?.due ?? '') <= company.clock.now.getTime() + 120_000
  // Nothing was decided where the job couldn't be stored, so there is nothing to wake for.
  expect(isSoon).toBe(table !== 'job')
  // From here the database works again, as it would after a restart.
  inDatabase('DROP TRIGGER stops')
  // Exactly one was raised before the stop, or none.
  expect(await raised()).toBe(table === 'job' ? 0 : 1)

  // Time alone has to finish the work; nobody submits the list again.
  await company.pass({ minutes: 5 })
  for (const [place, id] of [rafi, lipi, tanvir].entries())
    expect(await pay(id)).toMatchObject({ gross: paid[place], letter: table !== 'job' })
  const { items } = await company.as('ayesha').rpc('documents.list', {})
  // Three letters for three people: the one who was raised before the stop doesn't get a second.
  expect(items.filter(({ title }) => /increment/i.test(title))).toHaveLength(table === 'job' ? 0 : 3)
})

test('pay keeps the parts it was agreed with, whatever becomes of the split', async () => {
  const { rafi } = company.ids
  // Proposed while basic is 60 percent of the gross. The split is changed to 50 percent only after
  // this.
  await company.as('tanvir').rpc('grades.change.propose', rafi, { ...proposal, kind: 'increment' })
  await company.save(({ data }) => {
    for (const part of data.splits[0]?.components ?? []) if (part.code === 'basic') part.value = 50
  })
  const farhana = company.as('farhana')
  const pay = async () => {
    const { split } = (await farhana.rpc('grades.person.get', rafi)).money ?? {}
    return [split?.gross, split?.basic, ...(split?.lines.map(({ amount }) => amount) ?? [])]
  }
  // Gross and basic, then the parts, which add up to 42,000: 25,200, 10,500, 4,200 and 2,100. At
  // the new 50 percent basic would be 21,000.
  expect(await pay()).toEqual([42_000, 25_200, 25_200, 10_500, 4_200, 2_100])
  await approveFirst('farhana')
  await company.pass({ days: 40 })
  // Each part has grown by 5 percent, such as 10,500 to 11,025, so the shares are still the old
  // ones.
  expect(await pay()).toEqual([44_100, 26_460, 26_460, 11_025, 4_410, 2_205])
  // Moving the whole level to another one mustn't work out anybody's pay again either.
  await company.as('ayesha').rpc('grades.level.move', company.framework().id, 'S2', 'S3')
  expect(await pay()).toEqual([44_100, 26_460, 26_460, 11_025, 4_410, 2_205])
})

test('a raise never pays less, whatever the split tells or an old screen sends', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  // The split now says a basic of 20,000, less than the 25,200 he has. Taken from the split, a
  // raise could lower his basic.
  await company.save(({ data }) => {
    for (const part of data.splits[0]?.components ?? [])
      if (part.code === 'basic') Object.assign(part, { rule: 'fixed', value: 20_000 })
  })
  const rise = async (kind: 'promotion' | 'increment') =>
    (await farhana.rpc('grades.change.draft', rafi, { ...promotion, kind })).pay?.delta
  // of the 25,200 basic that he has, not of the split's
  expect([await rise('promotion'), await rise('increment')]).toEqual([2_100, 2_100])
  // Kept from before the next raise, to be sent after it, as a screen left open would do.
  const { seen } = await farhana.rpc('grades.change.draft', rafi, promotion)
  await farhana.rpc('grades.change.propose', rafi, { ...proposal, kind: 'increment', gross: 50_000 })
  // By now he has 50,000, so what the old screen was showing no longer holds.
  expect(await outcome(farhana.rpc('grades.change.propose', rafi, { ...proposal, seen }))).toBe('stale')
  // Without `seen` nothing tells that the screen was old, so the amount itself is compared: 44,100
  // is less than 50,000.
  await expect(farhana.rpc('grades.change.propose', rafi, { ...proposal, gross: 44_100 })).rejects.toThrow(
    'They earn more than that already',
  )
})

test('promoted and raised from the same day: the new title comes, and no second increment', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  const year = { effective: promotion.effective, pct: 5, rows: [{ personId: rafi }] }
  await farhana.rpc('grades.change.propose', rafi, proposal)
  // The plan leaves him unticked and says why, but doesn't shut him out.
  const { rows } = await farhana.rpc('grades.increments.plan', year)
  expect(rows.filter(({ selected }) => !selected)).toMatchObject([
    { id: rafi, note: 'Promotion from 1 Jan 2027 already' },
  ])
  // Handed in by name he does get the increment on top of the promotion. It is the second attempt
  // below, after yet another promotion, that is passed over.
  await farhana.rpc('grades.increments.submit', year)
  await farhana.rpc('grades.change.propose', rafi, { ...proposal, level: 'S4' })
  expect((await farhana.rpc('grades.increments.submit', year)).skipped).toMatchObject([
    { name: 'Rafi Islam' },
  ])
  const { history } = await farhana.rpc('grades.person.get', rafi)
  // Newest first. The increment has the title Senior officer, as it builds on the promotion from
  // the same day and not on the title he has today.
  expect(history.map(({ title }) => title)).toEqual([
    'Specialist',
    'Senior officer',
    'Senior officer',
    'Officer',
  ])
  // Takes away the promotion to Specialist, so that the increment is the last one from that day
  // again.
  await farhana.rpc('grades.history.remove', rafi, history[0]?.id ?? '', 'Typed on the wrong person')
  await company.pass({ days: 40 })
  // Of two entries from one day the later one counts, and it keeps the level that the promotion
  // brought.
  expect((await farhana.rpc('grades.person.get', rafi)).current).toMatchObject({
    level: 'S3',
    title: 'Senior officer',
    reasonLabel: 'Increment',
  })
})

test('the letter about a raise that something else takes the place of is withdrawn, and its person reads why', async () => {
  const { rafi } = company.ids
  const ayesha = company.as('ayesha')
  const increment = { kind: 'increment', reason: '', title: '', gross: 50_000 } as const
  // Counts the documents on his record and the history entries that point to a letter. Both are
  // needed: a withdrawn letter has to be gone from either side.
  const letters = async () => {
    const { items } = await ayesha.rpc('records.boot', rafi)
    const { history } = await ayesha.rpc('grades.person.get', rafi)
    return [items.length, history.filter(({ letter }) => letter).length]
  }
  // Changes his pay through the Salary screen's own method, the other way by which a promised
  // raise can be overtaken.
  const saveProfile = async ({ more = 0, loan = 0 }) => {
    const { emps } = await ayesha.rpc('payroll.profiles')
    const { a, ...profile } = emps.find(({ person }) => person === rafi) as Sent<PayProfileDraft>
    const basic = Number(a.basic) + more
    await ayesha.rpc('legacy:apiPayEmpSave', [{ ...profile, loan, a: { ...a, basic } }])
  }
  // Three ways to overtake a raise, each under the day that its raise is from: pay saved in
  // Salary, a correction from the same day, and removing the entry.
  const ways = {
    async '2027-01-01'() {
      // his loan alone changes nothing, and what the letter promises comes, only earlier
      await saveProfile({ loan: 500 })
      // 8,000 more makes 50,000, just what the letter promises, so the letter stays.
      await saveProfile({ more: 8000 })
      expect(await letters()).toEqual([1, 1])
      await company.pass({ minutes: 1 })
      // Down to 44,000 the letter is no longer true, and now it has to go.
      await saveProfile({ more: -6000 })
    },
    async '2027-02-01'(effective: string) {
      await company.record(rafi, { reason: 'correction', effective, gross: 48_000 })
    },
    async '2027-03-01'() {
      // The newest entry comes first, and that is the raise proposed just before.
      const { history } = await ayesha.rpc('grades.person.get', rafi)
      await ayesha.rpc('grades.history.remove', rafi, history[0]?.id ?? '', 'Meant for somebody else')
    },
  }
  for (const [effective, replace] of Object.entries(ways)) {
    await ayesha.rpc('grades.change.propose', rafi, { ...increment, effective })
    await company.pass({ minutes: 1 })
    // The letter has to exist first, or its absence after `replace` would prove nothing.
    expect(await letters()).toEqual([1, 1])
    await replace(effective)
    expect(await letters()).toEqual([0, 0])
    // He had the letter already, so he is told why it no longer counts.
    expect((await company.as('rafi').rpc('notify.list')).items[0]?.text).toContain('is withdrawn: ')
  }
  // before it was written
  for (const [effective, replace] of [
    ['2027-04-01', ways['2027-03-01']],
    ['2027-04-02', ways['2027-02-01']],
    ['2027-04-03', () => saveProfile({ more: 500 })],
  ] as const) {
    await ayesha.rpc('grades.change.propose', rafi, { ...increment, effective })
    // Runs before the minute in which the letter would be written. The job has to notice this and
    // write none.
    await replace(effective)
    await company.pass({ minutes: 1 })
    expect(await letters()).toEqual([0, 0])
  }
  // a promotion from the same day has its own
  for (const [kind, gross] of [
    ['increment', 50_000],
    ['promotion', 60_000],
  ] as const) {
    await ayesha.rpc('grades.change.propose', rafi, { ...increment, kind, gross, effective: '2027-05-01' })
    await company.pass({ minutes: 1 })
    // Still one after the promotion: its letter takes the place of the increment's, as the two
    // can't both be right about his pay.
    expect(await letters()).toEqual([1, 1])
  }
})

test('whoever left before its day was never promoted', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  await farhana.rpc('grades.change.propose', rafi, proposal)
  // His last day is the day before the promotion would begin.
  company.inside(call => call.records(People).change(rafi, { status: 'Left', lastDay: '2026-12-31' }))
  await company.pass({ days: 40 })
  // `by` is empty because nobody removed the entry: it was dropped when its day came, with the
  // reason kept for whoever looks it up.
  expect(await farhana.rpc('grades.person.get', rafi)).toMatchObject({
    current: { level: 'S2', title: 'Officer' },
    removed: [{ level: 'S3', removed: { by: '', why: 'They left before this day' } }],
  })
})

test('whoever raises pay hears what its split has no figure for', async () => {
  await company.save(({ data }) => {
    // No figure at all, which is not the same as 0: the split can't tell how much of the new pay
    // is medical.
    for (const part of data.splits[0]?.components ?? []) if (part.code === 'medical') part.value = null
  })
  const raise = {
    level: 'S2',
    reason: 'increment' as const,
    effective: '2027-01-01',
    gross: 44_000,
    note: '',
  }
  // It comes back as a warning and not as a refusal, so the raise is still recorded.
  const { warnings } = await company.as('ayesha').rpc('grades.person.set', company.ids.rafi, raise)
  expect(warnings).toMatchObject([{ text: expect.stringContaining('has no figure yet for Medical') }])
})

test("a manager reads nobody's pay out of a percentage", async () => {
  // With medical fixed at 3,000 and basic as the rest, the share of each part depends on the
  // gross. A percentage worked out from the parts would then give the gross away.
  await company.save(({ data }) => {
    for (const part of data.splits[0]?.components ?? [])
      if (part.code === 'medical') Object.assign(part, { rule: 'fixed', value: 3_000 })
      else if (part.code === 'basic') Object.assign(part, { rule: 'balance', value: null })
  })
  const { rafi, lipi } = company.ids
  const year = { effective: '2027-01-01' }
  // The three things in a row that could betray pay: the percentage, whether it fits the band, and
  // why somebody is passed over.
  const told = async (who: string, pct: number | null) => {
    const { rows } = await company.as(who).rpc('grades.increments.plan', { ...year, pct })
    const row = rows.find(({ id }) => id === rafi)
    return row && [row.pctUp, row.inBand, row.skip]
  }
  // Farhana may see pay, so she gets the real figure and learns that doubling it leaves the band.
  expect(await told('farhana', 100)).toEqual([expect.any(Number), false, ''])
  // whichever they try, only the percentage itself is another one
  for (const pct of [0.0001, 0.003, 7.5, 100]) expect(await told('tanvir', pct)).toEqual([pct, true, ''])
  // Without a percentage he is told the level's own 5, which is no secret.
  expect(await told('tanvir', null)).toEqual([5, true, ''])

  // nor out of what was proposed
  const asked = { ...year, pct: 100, rows: [{ personId: rafi }] }
  expect(await company.as('tanvir').rpc('grades.increments.submit', asked)).toMatchObject({ pending: 1 })
  const inBand = async (who: string) => (await company.as(who).rpc('grades.change.list')).items[0]?.inBand
  // The same proposal reads differently: doubled, the pay is above the band, but only whoever may
  // see pay is told so.
  expect([await inBand('tanvir'), await inBand('farhana')]).toEqual([true, false])

  // nor out of what it takes to a legal minimum that everybody knows
  await company.save(({ data }) => {
    // Puts the bottom of S3 far above what Lipi earns, so that a promotion has to lift her to it.
    const level = data.tracks.flatMap(({ levels }) => levels).find(({ code }) => code === 'S3')
    Object.assign(level?.pay ?? {}, { min: 77_000, mid: 80_000, max: 90_000 })
  })
  company.inside(call => call.records(People).change(lipi, { managerId: company.ids.tanvir }))
  const { pay } = await company.as('tanvir').rpc('grades.change.draft', lipi, promotion)
  // From 42,000 to 77,000 is about 83 percent. Whoever knows the 77,000 could reckon back from
  // that, so he is told 0 and the rule in words.
  expect(pay).toMatchObject({ pctUp: 0, rule: 'Raised to the bottom of S3' })
})

test('nobody is promoted to a level that became their own meanwhile', async () => {
  await company.as('tanvir').rpc('grades.change.propose', company.ids.rafi, proposal)
  // Moves S3 into S2 while the proposal is open, so what was a step up is now the level he is on.
  await company.as('ayesha').rpc('grades.level.move', company.framework().id, 'S3', 'S2')
  await expect(approveFirst('farhana')).rejects.toThrow('has changed since this was proposed')
})

test('a People admin for whom Salary is off sees nobody’s pay, and proposes as a manager does', async () => {
  const { farhana, rafi, lipi } = company.ids
  await company.as('tanvir').rpc('grades.change.propose', rafi, proposal)
  const { rpc } = company.as('farhana')
  const { id: framework, data } = company.framework()
  // Gathers all that Farhana can read about grades into one text, including notices and insights.
  // Commas are taken out so that 42,000 in a sentence and 42000 in a field match the same pattern.
  // A new method that tells pay belongs in this list.
  async function all() {
    const seen = await Promise.all([
      ...[rpc('grades.boot'), rpc('grades.framework.get', framework), rpc('grades.change.list')],
      ...[rpc('grades.person.get', rafi), rpc('grades.level.people', framework, 'S2')],
      rpc('grades.change.draft', lipi, { ...promotion, gross: 42_000 }),
      rpc('grades.increments.plan', { effective: '2027-01-01', pct: 1 }),
      outcome(rpc('grades.suggest', framework, data.tracks[0]?.key ?? '')),
      ...[outcome(rpc('waits.list', 'grades.proposal', {})), rpc('notify.list')],
      rpc('insights.people', { months: 12 }),
    ])
    return JSON.stringify(seen).replaceAll(',', '')
  }
  // their own is theirs to see
  await company.record(farhana, { gross: 77_000 })
  const pay = /42000|44100|"compa"/
  // First shows that the pattern does find pay while she may see it; otherwise the check after
  // this could pass by finding nothing ever.
  expect(await all()).toMatch(pay)
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'off' }, deny: [] })
  expect(await all()).not.toMatch(pay)
  expect((await rpc('grades.boot')).current).toMatchObject({ amounts: false, checks: [] })
  // Salary is off for her, so her proposal waits for somebody else instead of being approved as
  // she makes it.
  expect((await rpc('grades.change.propose', lipi, proposal)).status).toBe('pending')
  const changes = (await rpc('grades.change.list')).items.map(({ id }) => id)
  const decide = () => outcome(rpc('grades.change.decide', changes, { approve: true }))
  // Approving would set pay that she can't see, so she may decide on neither proposal.
  expect(await decide()).toBe('forbidden')

  // who may only look at salaries changes none here either
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'view' }, deny: [] })
  // With `view` the amounts are back, but changing them is not.
  expect(await rpc('grades.person.get', rafi)).toMatchObject({
    money: { split: { gross: 42_000 } },
    can: { edit: false },
  })
  expect(await decide()).toBe('forbidden')
  const raise = { effective: '2027-01-01', pct: 50, rows: [{ personId: company.ids.tanvir }] }
  // The same holds for increments: they are handed in for approval, not given.
  expect(await rpc('grades.increments.submit', raise)).toMatchObject({ approved: 0, pending: 1 })
})

/*
 * Checks what people may do with tasks, where tasks show up outside Compliance, and how tasks pass
 * from one person or period to the next. A new company is set up before each test and closed after
 * it. Most steps go through the calls that screens make; `company.inside` reaches the records
 * directly where a test needs a state or a function that those don't give.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../../testing'
import { ANSWERS, type FilingCompany, openFilingCompany, pdf } from '../testing'
import { newTask } from './make-tasks'
import { markBacklog } from './missed-tasks'
import { paidOtherwise } from './paid-tasks'
import { Tasks } from './task-records'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

test('moving a task or giving it away is no way to change what was paid', async () => {
  const { tanvir, rafi } = company.ids
  // `dates` and `assign` cover the day and the owner, but not the amount.
  company.allow(tanvir, 'see_all', 'dates', 'assign')
  company.allow(rafi, 'upload')
  const task = await company.addTask({ owner: rafi })
  const change = (more: object) => outcome(company.as('tanvir').rpc('legacy:apiKxTask', task, more))
  // One field that he may not change refuses the whole call, also the day that he could have moved
  // alone.
  expect(await change({ due: '2026-12-22', amt: 5 })).toBe('forbidden')
  expect(await change({ owner: tanvir, amt: 5 })).toBe('forbidden')
  expect(await change({ due: '2026-12-22', owner: rafi })).toBeNull()
})

test('whoever gets a task sees what was on it already, and loses it with the task', async () => {
  const { rafi, tanvir } = company.ids
  company.allow(rafi, 'upload')
  const task = await company.addTask()
  const { id } = await company.owner.rpc('legacy:apiKxUpload', { ...pdf(), task, doc: '', step: -1 })
  await company.ask(task, [{ email: 'karim@audit.test' }])
  // `verC` marks how far rafi has read; given to the next boot, it brings what has changed for him
  // since.
  const { verC, reqs } = await company.boot('rafi')
  expect(reqs).toEqual([])
  await company.owner.rpc('legacy:apiKxTask', task, { owner: rafi })
  const given = await company.boot('rafi', verC)
  expect(given).toMatchObject({ tasks: [{ id: task }], files: [{ id }], reqs: [{ ask: 'Signed lease' }] })
  company.allow(tanvir, 'upload')
  const { verC: seen } = await company.boot('rafi')
  await company.owner.rpc('legacy:apiKxTask', task, { owner: tanvir })
  const taken = await company.boot('rafi', seen)
  expect(taken).toMatchObject({ tasks: [], files: [], reqs: [] })
  // Lists without the task don't tell a screen to drop what it holds, so the ids of the task, its
  // file and its request must come in `gone`.
  expect('gone' in taken && taken.gone).toEqual(expect.arrayContaining([task, id, given.reqs[0]?.id]))
})

test('areas are added by those who add tasks or obligations', async () => {
  const add = (who: string) => outcome(company.as(who).rpc('legacy:apiKxAreaAdd', 'Fire safety'))
  company.allow(company.ids.rafi, 'upload')
  company.allow(company.ids.tanvir, 'add')
  // Lipi was given nothing and rafi may upload, and neither is enough to add an area.
  expect([await add('lipi'), await add('rafi')]).toEqual(['forbidden', 'forbidden'])
  expect(await add('tanvir')).toEqual({ area: 'Fire safety' })
})

test('whoever lost their access finds their tasks nowhere', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'upload')
  await company.addTask({ owner: rafi, due: '2026-12-01' })
  expect((await company.as('rafi').rpc('projects.home')).mine).toMatchObject({ today: 1 })
  const titles = async () => (await company.as('rafi').rpc('projects.mywork')).items.map(({ title }) => title)
  expect(await titles()).toEqual(['Renew the lease'])
  // Without a permission nothing is seen, though he still owns the task: `seenTasks` asks for that
  // before it looks at owners.
  company.allow(rafi)
  expect(await titles()).toEqual([])
})

test('the company’s owners alone are reminded at work of filings that nobody has', async () => {
  const { tanvir } = company.ids
  company.allow(tanvir, 'see_all', 'assign')
  const work = async (who: string) =>
    (await company.as(who).rpc('projects.mywork')).items.map(({ title, due }) => [title, due])
  // Setup may have left filings without an owner, so their number is read from the title first.
  // The text before the digits is cut off and `parseInt` stops after them; with no such item the
  // result is 0.
  const before = Number.parseInt(String((await work('ayesha'))[0]?.[0]).replace(/\D+/, ''), 10) || 0
  await company.addTask({ owner: '', due: '2026-01-02' })
  // The new task adds one to the count, and its day, earlier than the others, becomes that of the
  // reminder.
  expect(await work('ayesha')).toEqual([
    [expect.stringContaining(`Choose who looks after ${before + 1} filing`), '2026-01-02'],
  ])
  // Seeing all tasks and being able to assign them doesn't make him an owner of the company.
  expect(await work('tanvir')).toEqual([])
})

test('the search shows the filing that is due next, and what is done behind the others', async () => {
  const [done, later, next] = [
    await company.addTask({ due: '2026-12-02' }),
    await company.addTask({ due: '2027-12-15' }),
    await company.addTask({ due: '2026-12-15' }),
  ]
  company.inside(call => call.records(Tasks).change(done ?? '', { st: 'Done' }))
  const { groups } = await company.owner.rpc('search.all', 'renew lease')
  // The done one is due first, on 2 December, and still comes last; the open ones follow their
  // days.
  expect(groups[0]?.items.map(({ id }) => id)).toEqual([next, later, done])
})

test('a post says something, or has a file of its task', async () => {
  const task = await company.addTask()
  const { id } = await company.owner.rpc('legacy:apiKxUpload', { ...pdf(), task, doc: '', step: -1 })
  const post = (on: string, ...files: string[]) =>
    outcome(company.owner.rpc('legacy:apiKxPost', { task: on, text: ' ', files, notify: [] }))
  // A blank text fails without a file, and so does a file that belongs to another task.
  expect([await post(task), await post(await company.addTask(), id)]).toEqual(['error', 'error'])
  expect(await post(task, id)).toMatchObject({ notified: [] })
})

test('what nobody owns by its rule goes on with who had it last, if they are still there', async () => {
  const { rafi, tanvir } = company.ids
  company.allow(rafi, 'upload')
  company.allow(tanvir, 'upload')
  const returns = () => company.inside(call => call.records(Tasks).find({ rid: 'OB-010' }, { by: 'due' }))
  const latest = () => returns().at(-1)
  // Gives rafi all returns there are, so that the last of them, which the next one follows, is his
  // too.
  await company.owner.rpc(
    'legacy:apiKxBulk',
    returns().map(({ id }) => id),
    { owner: rafi },
  )
  const before = latest()
  await company.pass({ days: 370 })
  const next = latest()
  // Another year shows that this is a new task and not the one he was given.
  expect(next?.due.slice(0, 4)).not.toBe(before?.due.slice(0, 4))
  expect(next?.owner).toBe(rafi)
  company.allow(rafi)
  await company.pass({ days: 370 })
  // Once he has no permission left, the next return goes to nobody rather than to him.
  expect(latest()?.owner).toBe('')
})

test('salary tax is paid in the month after, but June’s before that month is over', async () => {
  await company.owner.rpc('legacy:apiKxSetup', { ...ANSWERS, salaries: true, employees: 5 })
  const monthsOf = (rid: string) => {
    const months: string[] = []
    // The callback notes the month it is asked about and returns undefined, so no payment is found
    // and nothing changes.
    company.inside(call => paidOtherwise(call, rid, month => void months.push(month)))
    return months.sort()
  }
  // A legal day of 14 December belongs to November; one after the 24th, as June's is, stays in its
  // own month.
  expect(monthsOf('OB-002')[0]).toBe('2026-11')
  expect(monthsOf('OB-017')).toEqual(['2027-06'])
})

test('what an older build left among the tasks to come, though it was missed, becomes backlog', () => {
  const isBacklog = company.inside(call => {
    const tasks = call.records(Tasks)
    // `markBacklog` goes by the id and by a title that starts with “Catch up: ”. The second task
    // asks what nobody knows, so it must stay as it is.
    tasks.add({ ...newTask, id: 'missed.vat_return', t: 'Catch up: 2 VAT returns' })
    tasks.add({ ...newTask, id: 'missed.audit', t: 'Ask your adviser which accounts were audited' })
    markBacklog(call)
    return ['missed.vat_return', 'missed.audit'].map(id => tasks.need(id).backlog)
  })
  expect(isBacklog).toEqual([true, false])
})

/*
 * Runs the undo methods over rpc against a small payroll module defined here, whose months can be
 * undone. Each test gets a new company with one approved month, so what a test does to it reaches
 * no other. The tests follow a request through its possible ends: approved, declined, withdrawn,
 * done by an owner directly, or dropped when its asker leaves.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Module } from '../kernel/module'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'
import { openTestCompany, type TestCompany } from '../testing'

/**
 * The first test looks for the reason in the history table, which is why this kind keeps history.
 */
const Months = kind<{ state: string }>('month', { area: 'payroll', history: true })

const pay: Module = {
  name: 'pay',
  methods: {},
  kinds: [Months],
  undo: {
    'pay.month': {
      // Reading the record with need makes the plan itself refuse once the month is removed, which
      // a later test relies on. Only a paid month is blocked, so an open one can be undone again.
      plan(call, id) {
        const { state } = call.records(Months).need(id)
        return {
          area: 'payroll',
          can: call.me.role === 'owner' ? 'now' : 'ask',
          title: `the salary of ${id}`,
          will: ['Open the month again'],
          stays: ['Payslips that were sent'],
          ...(state === 'paid' && { blocked: 'This month has been paid.' }),
        }
      },
      // The month is changed before the refusal on purpose: a reason with "fails" leaves a change
      // behind that has to be taken back.
      run(call, id, reason) {
        call.records(Months).change(id, { state: 'open' }, reason)
        if (reason.includes('fails')) refuse('The books of this month are closed.')
      },
    },
  },
}

let company: TestCompany
// Ayesha comes with the test company and is an owner too, so with Sara there are two owners to
// tell when Karim asks.
beforeEach(() => {
  company = openTestCompany({ more: [pay] })
  company.add({ name: 'Sara Khan', role: 'owner' })
  company.add({ name: 'Karim Uddin', role: 'admin' })
  company.add({ name: 'Nadia Islam', role: 'member' })
  company.inside(call => call.records(Months).add({ id: '2026-11', state: 'approved' }))
})
afterEach(() => company.close())

const month = ['pay.month', '2026-11'] as const
const stateOf = () => company.inside(call => call.records(Months).need('2026-11').state)
const setState = (state: string) => company.inside(call => call.records(Months).change('2026-11', { state }))
const newestOf = async (who: string) => (await company.as(who).rpc('notify.list', 1)).items[0]?.text

async function ask(reason = 'The bonus is missing') {
  // The list is ordered by the time of asking, newest first. A second must pass between requests
  // for items[0] to be the one just made.
  await company.pass({ seconds: 1 })
  expect(await company.as('karim').rpc('undo.ask', ...month, reason)).toEqual({ owners: 2 })
  const { items } = await company.as('karim').rpc('undo.list')
  return items[0]?.id ?? ''
}

test('an owner undoes at once, others ask, and the reason stays with the record', async () => {
  const [owner, admin] = [company.as('ayesha'), company.as('karim')]
  expect((await admin.rpc('undo.plan', ...month)).can).toBe('ask')
  await expect(admin.rpc('undo.now', ...month, 'Wrong bonus')).rejects.toMatchObject({ code: 'forbidden' })
  await expect(owner.rpc('undo.now', ...month, ' no ')).rejects.toThrow('Say in a few words why.')
  // "constructor" is a name that plain objects inherit, so the lookup of kinds must not take it
  // for one.
  await expect(owner.rpc('undo.plan', 'constructor', '1')).rejects.toMatchObject({ code: 'unknown' })
  await owner.rpc('undo.now', ...month, 'Wrong bonus')
  expect(stateOf()).toBe('open')
  // The refused tries before left no reason behind, so the first row with one is that of the
  // undoing that worked.
  const why = company.inside(call => call.company.db.get('SELECT why FROM history WHERE why IS NOT NULL'))
  expect(why).toEqual({ why: 'Wrong bonus' })
})

test('owners are asked once, see what approving does, and the asker hears the answer', async () => {
  const id = await ask()
  expect(await newestOf('sara')).toBe(
    'Karim Uddin asks to undo the salary of 2026-11: “The bonus is missing”',
  )
  // Nadia is refused although the waiting request is Karim's, because the limit is by record and
  // not by asker.
  await expect(company.as('nadia').rpc('undo.ask', ...month, 'Me too')).rejects.toMatchObject({
    code: 'conflict',
  })
  expect((await company.as('nadia').rpc('undo.plan', ...month)).waiting).toEqual({
    id,
    mine: false,
    by: 'Karim Uddin',
    reason: 'The bonus is missing',
  })
  // The plan told her of Karim's request, yet her own list stays empty: members see there only
  // what they asked for.
  expect(await company.as('nadia').rpc('undo.list')).toEqual({ items: [], owner: false })

  const owner = company.as('sara')
  expect((await owner.rpc('boot')).undo).toEqual({ waiting: 1, mine: 0 })
  expect((await owner.rpc('badges.summary')).pages['time.approvals']).toBe(1)
  expect(await owner.rpc('undo.list')).toMatchObject({
    owner: true,
    items: [
      { id, by: 'Karim Uddin', mine: false, status: 'waiting', plan: { will: ['Open the month again'] } },
    ],
  })
  // Being the asker does not help Karim: approving takes the role of owner.
  await expect(company.as('karim').rpc('undo.approve', id)).rejects.toMatchObject({ code: 'forbidden' })
  await owner.rpc('undo.approve', id)
  expect(stateOf()).toBe('open')
  expect(await newestOf('karim')).toBe('Sara Khan has undone the salary of 2026-11, as you asked')
  // The second owner comes too late: Sara's answer has closed the request.
  await expect(company.as('ayesha').rpc('undo.approve', id)).rejects.toMatchObject({ code: 'conflict' })
})

test('approving goes by how things stand then, and happens as a whole or not at all', async () => {
  // The word "fails" in this reason reaches run when an owner approves, and makes it refuse after
  // it has changed the month.
  const id = await ask('This fails')
  const owner = company.as('ayesha')
  await expect(owner.rpc('undo.approve', id)).rejects.toThrow('books of this month')
  expect(stateOf()).toBe('approved')

  // The failed approval left the request waiting, so the same one can be tried against a month
  // that is paid by now.
  setState('paid')
  await expect(owner.rpc('undo.approve', id)).rejects.toMatchObject({ code: 'blocked' })
  expect((await owner.rpc('undo.list')).items[0]).toMatchObject({
    status: 'waiting',
    plan: { blocked: 'This month has been paid.' },
  })
  // With the month gone its plan can only refuse, and the list shows that refusal as the cause of
  // the block instead of failing.
  company.inside(call => call.records(Months).remove('2026-11'))
  expect((await owner.rpc('undo.list')).items[0]?.plan?.blocked).toContain('no longer here')
})

test('a request ends by an answer, by its asker, and when the decision is undone otherwise', async () => {
  const owner = company.as('ayesha')
  const declined = await ask()
  await owner.rpc('undo.decline', declined, 'It was right')
  expect(await newestOf('karim')).toContain('“It was right”')

  // Asking again works because only a waiting request stands in the way, and the last one was
  // declined.
  const withdrawn = await ask()
  await expect(owner.rpc('undo.withdraw', withdrawn)).rejects.toMatchObject({ code: 'forbidden' })
  await company.as('karim').rpc('undo.withdraw', withdrawn)

  await ask()
  // This never mentions the request, but undoing the month closes Karim's as done.
  await owner.rpc('undo.now', ...month, 'Found it myself')
  const { items } = await company.as('karim').rpc('undo.list')
  // Sorting makes the order independent of time. Withdrawing sets only the status, so nobody
  // stands as the one who decided.
  expect(items.map(({ status, decidedBy }) => [status, decidedBy]).sort()).toEqual([
    ['declined', 'Ayesha Rahman'],
    ['done', 'Ayesha Rahman'],
    ['withdrawn', ''],
  ])

  await ask()
  const { id: karim } = (await company.as('karim').rpc('boot')).me
  // The event is told directly, as the module withdraws the requests in answer to it. Karim's
  // record stays as it was.
  company.inside(call => call.tell('person.left', { person: karim }))
  expect((await owner.rpc('boot')).undo.waiting).toBe(0)
})

/*
 * Checks how records are filtered, counted, paged, grouped, saved and upgraded, against a real
 * database with the same three tasks for each test. Work on them goes through `company.inside`,
 * which hands over a call whose `records` read and write one kind. Some tests look at the query
 * plans as well, since a slow lookup still gives the right answer. The last two open the company's
 * data again with other kinds or other work to catch up on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openTestCompany, type TestCompany } from '../../testing'
import { Companies } from '../companies'
import type { Beginnings } from '../company'
import { randomText } from '../ids'
import { type Kind, kind } from './kind'

const Tasks = kind<{ title: string; due: string | null; done: boolean; hours: number }>('task', {
  area: 'tasks',
  columns: ['due', 'done', 'hours'],
  indexes: [['due'], ['done']],
  unique: ['title'],
  history: true,
})

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ more: [{ name: 'tasks', methods: {}, kinds: [Tasks] }] })
  // Several tests rely on this order, because `find` without `by` goes by rowid: Rent, VAT, Audit.
  company.inside(call => {
    for (const [title, due, done, hours] of [
      ['Rent', '2026-12-01', true, 1],
      ['VAT', '2026-12-15', false, 2.5],
      ['Audit', null, false, 4],
    ] as const)
      call.records(Tasks).add({ title, due, done, hours })
  })
})
afterEach(() => company.close())

// Both ends of a range belong to it: from the 2nd to the 15th leaves out Rent on the 1st and keeps
// VAT on the 15th. The last title has to stay a bound value; as a part of the SQL it would match
// every task.
test.each([
  [{}, ['Rent', 'VAT', 'Audit']],
  [{ done: false }, ['VAT', 'Audit']],
  [{ due: null }, ['Audit']],
  [{ due: { from: '2026-12-02', to: '2026-12-15' } }, ['VAT']],
  [{ title: { in: ['Rent', 'Audit', 'Other'] } }, ['Rent', 'Audit']],
  [{ title: "x' OR 1=1 --" }, []],
])('finds %j', (where, titles) => {
  company.inside(call =>
    expect(
      call
        .records(Tasks)
        .find(where)
        .map(task => task.title),
    ).toEqual(titles),
  )
})

test('any number of values can be left out, and what has none stays', () => {
  const not = ['2026-12-15', ...Array.from({ length: 2000 }, (_, n) => `${n}`)]
  company.inside(call => {
    // Of the two that aren't done, VAT is left out by its date. Audit has no date, and a plain
    // `NOT IN` in SQL would lose it, as a comparison with NULL is never true.
    const left = call.records(Tasks).find({ done: false, due: { not } })
    expect(left.map(({ title }) => title)).toEqual(['Audit'])
  })
})

test('counts, sums and orders in the database', () => {
  company.inside(call => {
    const tasks = call.records(Tasks)
    expect([tasks.count({ done: false }), tasks.sum('hours', { done: false })]).toEqual([2, 6.5])
    expect(tasks.first({}, { by: 'hours', down: true })?.title).toBe('Audit')
  })
})

test('what is compared with a signature reads as it was written', () => {
  company.inside(call => {
    // Quotes, a line break, a control character and half a surrogate pair are escaped in JSON, and
    // the second title is a text that looks like a number. SQLite has to give back exactly what
    // `JSON.stringify` wrote, also for the number 1e21.
    const titles = ['“সুতা”\n\\"x"\u0007/\ud800', '1e21']
    for (const title of titles)
      call.records(Tasks).add({ title, due: '2027-01-31', done: false, hours: 1e21 })
    call.records(Tasks).add({ title: 'Tax', due: '2027-02-28', done: false, hours: -0.1 })
    // Dates compare as texts, so that '2027' comes before each day of that year and the tasks of
    // 2026 stay out.
    const written = call.records(Tasks).written('due', ['title', 'hours'], { due: { from: '2027' } })
    expect([...written]).toEqual([
      ['2027-01-31', JSON.stringify(titles.map(title => [title, 1e21]))],
      ['2027-02-28', JSON.stringify([['Tax', -0.1]])],
    ])
  })
})

test('what somebody may see in several ways is looked up by these, not among all that are as far', () => {
  company.inside(call => {
    const mine = { any: [{ due: '2026-12-15' }, { due: { in: ['2026-12-01'] } }] }
    // The two dates find VAT and Rent, and only VAT isn't done. An index on `done` would give the
    // same count, so the plan has to show which one was used.
    expect(call.records(Tasks).count({ ...mine, done: false })).toBe(1)
    const plan = call.company.db.plans().findLast(({ sql }) => sql.includes(' OR '))
    expect(plan?.steps.join()).toContain('rec_task_due')
    expect(plan?.steps.join()).not.toContain('rec_task_done')
  })
})

test('records that are named by id are looked up by it, whatever else is asked', () => {
  company.inside(call => {
    const tasks = call.records(Tasks)
    const [rent, vat] = tasks.find()
    const ids = [rent?.id ?? '', vat?.id ?? '']
    // Audit has no date and would fit the second way, but its id isn't among those asked for: VAT
    // alone is left.
    expect(tasks.count({ id: { in: ids }, any: [{ due: '2026-12-15' }, { due: null }], done: false })).toBe(1)
    const plan = call.company.db.plans().findLast(({ sql }) => sql.includes(' OR '))
    expect(plan?.steps[0]).toContain('(id=?)')
  })
})

test('a test fails where a query reads all in one state to find those of one person', () => {
  const Claims = kind<{ person: string; state: string; at: string }>('claim', {
    area: 'claims',
    columns: ['person', 'state', 'at'],
    indexes: [['person'], ['state', 'at']],
  })
  const claims = openTestCompany({ more: [{ name: 'claims', methods: {}, kinds: [Claims] }] })
  claims.inside(call => {
    const { person } = call.records(Claims).add({ person: randomText(), state: 'paid', at: '2026-12-01' })
    // The count is right in any case. What fails is closing the company, with the name of the
    // index by which SQLite went through all paid claims instead of those of this person.
    expect(call.records(Claims).count({ person, state: 'paid', at: { to: '2026-12-01' } })).toBe(1)
  })
  expect(claims.close).toThrow('rec_claim_state_at')
})

test('a long list comes in pages, also of what stands at the same place, and totals in groups', () => {
  company.inside(call => {
    const tasks = call.records(Tasks)
    for (let place = 0; place < 5; place++)
      tasks.add({ title: `Call ${place}`, due: '2026-12-09', done: place > 2, hours: place })
    // Follows `next` until a page comes without one, and keeps the titles of each page apart.
    const pages = (down: boolean, after?: string): string[][] => {
      const { items, next } = tasks.page({
        where: { due: { from: '2026-01-01' } },
        by: 'done',
        down,
        limit: 3,
        after,
      })
      const titles = items.map(({ title }) => title)
      return next ? [titles, ...pages(down, next)] : [titles]
    }
    const up = pages(false)
    // Seven tasks have a date: VAT and Call 0 to 2 aren't done, Rent, Call 3 and Call 4 are. The
    // first page ends after Call 1, between tasks with the same `done`, where only the rowid tells
    // what comes next.
    expect(up.map(({ length }) => length)).toEqual([3, 3, 1])
    expect([up.flat()[0], up.flat().at(-1)]).toEqual(['VAT', 'Call 4'])
    // The rowid turns round together with the field; otherwise tasks with the same `done` would
    // keep their order.
    expect(pages(true).flat()).toEqual(up.flat().toReversed())
    expect(() => pages(true, 'made up')).toThrow('Open it again')
    // Places 0, 1 and 2 add up to 3 hours, and 3 and 4 to 7.
    expect(tasks.totals(['due', 'done'], { where: { due: '2026-12-09' }, sum: 'hours' })).toEqual([
      { due: '2026-12-09', done: 0, count: 3, sum: 3 },
      { due: '2026-12-09', done: 1, count: 2, sum: 7 },
    ])
  })
})

test('a save from a stale copy is refused, and who changed what is kept', () => {
  const [task] = company.inside(call => call.records(Tasks).find({ title: 'VAT' }))
  if (!task) throw new Error('No task')
  company.inside(call => call.records(Tasks).change(task.id, { hours: 3 }, 'Took longer'))
  // The copy read at first still has `rev` 1, while the change made it 2. Had the save gone
  // through, it would have put the hours back to 2.5.
  expect(() => company.inside(call => call.records(Tasks).save({ ...task, done: true }))).toThrow(
    /Somebody else/,
  )
  company.inside(call => {
    expect(call.records(Tasks).get(task.id)).toMatchObject({ hours: 3, done: false, rev: 2 })
    expect(
      call.company.db.all('SELECT change, why FROM history WHERE id = ? AND why IS NOT NULL', task.id),
    ).toEqual([{ change: '{"hours":[2.5,3]}', why: 'Took longer' }])
  })
})

test('a newer build brings older records up to date when the company is opened', () => {
  const { number, office } = company
  office.companies.closeAll()
  // The name has to stay 'task', as the table is named after it. The hours 1, 2.5 and 4 become 60,
  // 150 and 240 minutes.
  const Newer = kind<{ title: string; minutes: number }>('task', {
    area: 'tasks',
    columns: ['minutes'],
    upgrades: [({ hours, ...task }) => ({ ...task, minutes: hours * 60 })],
  })
  const reopened = openNewer(company, Newer)
  expect(reopened.get(number)?.db.all('SELECT title, minutes FROM rec_task ORDER BY minutes')).toEqual([
    { title: 'Rent', minutes: 60 },
    { title: 'VAT', minutes: 150 },
    { title: 'Audit', minutes: 240 },
  ])
  reopened.closeAll()
})

test('what a newer build catches up on is done once, also where it stores nothing new', () => {
  const { office, number } = company
  const openWith = (begins: Beginnings) => {
    const companies = new Companies(office.settings, office.modules.kinds, begins)
    companies.need(number)
    companies.closeAll()
  }
  // Each opening makes new `Companies`, so what was done can't be remembered in memory alone. Over
  // three openings `known` may run only once, and `added`, which joins at the second, not again at
  // the third.
  const [known, added] = [vi.fn(), vi.fn()]
  openWith({ known })
  openWith({ known, added })
  openWith({ known, added })
  expect([known, added].map(work => work.mock.calls.length)).toEqual([1, 1])
})

/**
 * Opens the same data with one kind replaced by its namesake; all others stay as they are.
 */
function openNewer({ office }: TestCompany, newer: Kind) {
  const kinds = office.modules.kinds.map(kind => (kind.name === newer.name ? newer : kind))
  return new Companies(office.settings, kinds)
}

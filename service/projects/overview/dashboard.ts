/*
 * Counts how work goes for one person, a team, the people below a lead or the whole company. The
 * scope is first turned into a condition, or refused, and every later count and list adds its own
 * conditions to that one. Numbers by status, priority and person come from grouped totals instead
 * of from reading the items. All of it goes through what the caller can see, so two people may get
 * different numbers for the same scope.
 */
import { addDays, dayOfMoment, daysBetween, todayBd, weekStart } from '../../../model/dates'
import type { DashboardScope, WorkDashboard } from '../../../model/projects/dashboard'
import { OPEN_CATEGORIES, PRIORITIES, STATE_CATEGORIES } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { everyone } from '../../people'
import { awaySoon } from '../away'
import { type Item, Items, OPEN } from '../items/items'
import { keyOf } from '../items/rows'
import { sightOf } from '../sight'

const WEEKS = 12
const MOST_PEOPLE = 30
const MOST_ITEMS = 20
/**
 * Days without a change after which an item in `doing` counts as stuck. They are spans of 24 hours
 * back from now, not calendar days.
 */
const STUCK_DAYS = 10
const DAY = 86_400_000

/** How the work of some people goes. Every number is counted as the list that it opens: only what the caller sees. */
export function workDashboard(call: ReadCall, scope: DashboardScope, team: string): WorkDashboard {
  const items = call.seen(Items)
  const today = todayBd(call.now)
  const inScope = scopeOf(call, scope, team)
  const all: Where<Item> = { archived: false, ...inScope }
  // Conditions build on each other: a later key replaces an earlier one of the same name.
  const open: Where<Item> = { ...all, closed: OPEN }
  const dueIn = (from: string, to: string) => ({ ...open, due: { from, to } })
  const doneIn = (from: string, to: string) => ({ ...all, cat: 'done', closed: { from, to } })
  // `!` sorts after an empty text and before any digit, so items without a due day aren't taken
  // for late ones.
  const lateOnes = dueIn('!', addDays(today, -1))
  // A priority that no open item has is missing from the map, hence the zeros put in further down.
  const byPriority = new Map(
    items.totals(['priority'], { where: open }).map(row => [row.priority, row.count]),
  )
  const byCategory = new Map(items.totals(['cat'], { where: open }).map(row => [row.cat, row.count]))
  // nobody is in a scope of people: the list behind this number shows what lies there for anybody
  const unassigned = items.count({ ...open, assigneeId: '' })
  const rowOf = (item: Rec<Item>) => ({
    id: item.id,
    key: keyOf(call, item),
    title: item.title,
    assignee: everyone(call).nameOf(item.assigneeId),
  })
  // The two spans of finished work meet without overlapping: on 2026-12-14 they are the 8th to the
  // 14th and the 1st to the 7th. `high` includes the urgent ones: two of priority 1 and three of
  // priority 2 give `urgent` 2 and `high` 5.
  return {
    counts: {
      open: items.count(open),
      overdue: items.count(lateOnes),
      week: items.count(dueIn(today, addDays(today, 7))),
      done7: items.count(doneIn(addDays(today, -6), today)),
      done7prev: items.count(doneIn(addDays(today, -13), addDays(today, -7))),
      waiting: byCategory.get('waiting') ?? 0,
      urgent: byPriority.get(1) ?? 0,
      high: (byPriority.get(1) ?? 0) + (byPriority.get(2) ?? 0),
      unassigned,
    },
    weekly: weekly(call, all, today),
    states: STATE_CATEGORIES.filter(cat => OPEN_CATEGORIES.includes(cat)).map(cat => ({
      cat,
      n: byCategory.get(cat) ?? 0,
    })),
    priority: PRIORITIES.map(({ value }) => ({ priority: value, n: byPriority.get(value) ?? 0 })),
    people: scope === 'me' ? [] : loads(call, { open, lateOnes, done: doneIn(addDays(today, -13), today) }),
    unassigned,
    overdue: items
      .find(lateOnes, { by: 'due', limit: MOST_ITEMS })
      .map(item => ({ ...rowOf(item), due: item.due })),
    stale: items
      .find(
        {
          ...open,
          cat: 'doing',
          updatedAt: { to: new Date(call.now.getTime() - STUCK_DAYS * DAY).toISOString() },
        },
        { by: 'updatedAt', limit: MOST_ITEMS },
      )
      .map(item => ({ ...rowOf(item), days: daysBetween(dayOfMoment(item.updatedAt), today) })),
  }
}

/**
 * A team counts only for the remaining scope: `me` and `company` are settled before it is looked
 * at. Without a team, that scope falls back to the caller's people.
 */
function scopeOf(call: ReadCall, scope: DashboardScope, team: string): Where<Item> {
  const { isAdmin, open } = sightOf(call)
  if (scope === 'me') return { assigneeId: call.me.id }
  if (scope === 'company')
    return isAdmin ? {} : refuse('Only admins and owners see the whole company.', 'forbidden')
  if (team) return open.has(team) ? { teamId: team } : refuse("You don't see this team's work.", 'forbidden')
  return { assigneeId: { in: reportingTree(call) } }
}

/** The caller and everybody below them, over as many levels as the list behind the numbers looks at. */
function reportingTree(call: ReadCall) {
  const { reports, byId } = everyone(call)
  const tree = new Set([call.me.id])
  let level = [call.me.id]
  for (let depth = 0; depth < 12 && level.length; depth++) {
    // Only those whose manager is this very lead go on to the next level. Whoever is already in
    // the tree is dropped, so two people who manage each other don't send the loop round: the
    // level gets empty and it ends.
    level = level
      .flatMap(lead => (reports.get(lead) ?? []).filter(id => byId.get(id)?.managerId === lead))
      .filter(id => !tree.has(id))
    for (const id of level) tree.add(id)
  }
  return [...tree]
}

const MONDAY = 1

function weekly(call: ReadCall, all: Where<Item>, today: string) {
  const items = call.seen(Items)
  // The current week is the last of the twelve, so the first begins 77 days before its Monday: for
  // 2026-12-03 that is 2026-11-30, and the first is 2026-09-14.
  const first = addDays(weekStart(today, MONDAY), -7 * (WEEKS - 1))
  // Every week starts at zero, so one in which nothing happened still has its place in the chart.
  const weeks = new Map(
    Array.from({ length: WEEKS }, (_, place) => [addDays(first, 7 * place), { added: 0, done: 0 }]),
  )
  const weekOf = (day: string) => weeks.get(weekStart(day, MONDAY))
  // `createdAt` is a moment in UTC, while days begin six hours earlier than there: 18:00 on the
  // day before is the first midnight. Starting at the day itself would lose the first six hours.
  const since = { from: `${addDays(first, -1)}T18:00` }
  // There is a row for each different moment, so each is turned into its day and then added to its
  // week.
  for (const { createdAt, count } of items.totals(['createdAt'], { where: { ...all, createdAt: since } })) {
    const week = weekOf(dayOfMoment(String(createdAt)))
    if (week) week.added += count
  }
  const done = { ...all, cat: 'done', closed: { from: first, to: today } }
  // `closed` already holds a day, so it needs no turning.
  for (const { closed, count } of items.totals(['closed'], { where: done })) {
    const week = weekOf(String(closed))
    if (week) week.done += count
  }
  return [...weeks].map(([week, counts]) => ({ week, ...counts }))
}

/** Who has how much, the busiest first. */
function loads(
  call: ReadCall,
  { open, lateOnes, done }: { open: Where<Item>; lateOnes: Where<Item>; done: Where<Item> },
) {
  const { nameOf } = everyone(call)
  const [ofOpen, ofLate, ofDone] = [open, lateOnes, done].map(where => countsByPerson(call, where)) as [
    Counts,
    Counts,
    Counts,
  ]
  // Those with late work needn't be added, as late items are open ones too. Somebody who finished
  // work lately but has nothing open is still listed.
  const people = [...new Set([...ofOpen.keys(), ...ofDone.keys()])]
    .map(id => ({
      id,
      name: nameOf(id),
      open: ofOpen.get(id) ?? 0,
      overdue: ofLate.get(id) ?? 0,
      done14: ofDone.get(id) ?? 0,
    }))
    .sort((one, other) => other.open - one.open || one.name.localeCompare(other.name))
    .slice(0, MOST_PEOPLE)
  // Asked only after the list was sorted and cut, so for thirty people at most.
  const awayOf = awaySoon(
    call,
    21,
    people.map(({ id }) => id),
  )
  return people.map(person => ({ ...person, leave: awayOf(person.id) }))
}

type Counts = ReturnType<typeof countsByPerson>

/**
 * Items that nobody has come as a row with an empty person; it is dropped here and counted apart
 * as `unassigned`.
 */
const countsByPerson = (call: ReadCall, where: Where<Item>) =>
  new Map(
    call
      .seen(Items)
      .totals(['assigneeId'], { where })
      .flatMap(({ assigneeId, count }) => (assigneeId ? [[String(assigneeId), count]] : [])),
  )

/*
 * Plays two mornings on the company's own clock and reads what reached one person's notice list.
 * The reminder job has to be planned inside the company before any day passes. Items are saved by
 * one colleague for another, so the notices are read as the assignee.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { remindLater } from './remind'

let company: StaffedCompany
let team: string
beforeEach(async () => {
  company = openStaffedCompany()
  // the company began on the clock of this machine
  company.inside(remindLater)
  team = (await company.as('ayesha').rpc('projects.team.save', { name: 'Operations', key: 'OPS' })).id
})
afterEach(() => company.close())

const add = (title: string, due: string, more = {}) =>
  company.as('ayesha').rpc('projects.issue.save', {
    ...{ teamId: team, title, due, assigneeId: company.ids.rafi },
    ...more,
  })
/**
 * Sorted, because the notices of one morning may arrive in any order.
 */
const told = async () =>
  (await company.as('rafi').rpc('notify.list')).items
    .filter(({ kind }) => kind === 'due' || kind === 'overdue')
    .map(({ kind, text }) => `${kind}: ${text}`)
    .sort()

test('each morning tells once of what is due tomorrow and of what is late since yesterday', async () => {
  // it is the first of December
  await add('Order desks', '2026-12-03')
  // These two share a day, so the text counts them instead of naming either.
  await add('Paint the wall', '2026-12-01')
  await add('Order lamps', '2026-12-01')
  // Late for longer than a day: only the exact day before is looked up, so this one stays silent.
  await add('Long late', '2026-11-20')
  const { id } = await add('Done in time', '2026-12-03')
  await company.as('rafi').rpc('projects.issue.save', { id, stateId: await doneState() })
  await company.pass({ days: 1 })
  expect(await told()).toEqual([
    'due: OPS-1 “Order desks” is due tomorrow',
    'overdue: 2 items were due yesterday',
  ])
  // On the third nothing is due on the fourth or was due on the second, so the two notices stay
  // two.
  await company.pass({ days: 1 })
  expect(await told()).toHaveLength(2)

  // Only the finished item counts in the year, for its assignee and for the company.
  const year = (who: string) => company.as(who).rpc('year.summary', 2026)
  expect([(await year('rafi')).you.items, (await year('lipi')).you.items]).toEqual([1, 0])
  expect((await year('lipi')).company?.items).toBe(1)
})

async function doneState() {
  const { teams } = await company.as('rafi').rpc('projects.boot')
  return teams.find(({ id }) => id === team)?.states.find(({ cat }) => cat === 'done')?.id ?? ''
}

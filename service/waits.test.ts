/*
 * Checks who is told of what waits for an answer, across leave, corrections, places, reviews,
 * deductions, questions and warnings. Each test starts from a new company in which one or more of
 * most sorts wait, mainly about Rafi. The tests compare the lists of waits.list with the badge,
 * the pending count and My work, which have to agree, and then answer, withdraw or change rights
 * to see where an item goes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addDays, todayBd } from '../model/dates'
import type { ArgsOf } from '../model/rpc'
import type { WaitingItem, WaitingSort } from '../model/waiting'
import { People } from './people'
import { openStaffedCompany, type StaffedCompany } from './testing'
import { Attendances } from './time/attendance/attendance-records'
import { Deductions } from './time/deductions/deduction-records'
import { Reviews } from './time/reviews/review-records'

const BANANI = { lat: 23.7937, lng: 90.4066 }
const UTTARA = { lat: 23.87, lng: 90.396 }

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  const { ids } = company
  // Nila stands in for Tanvir
  company.inside(call => call.records(People).change(ids.rafi, { otherManagerIds: [ids.nila] }))
  const { types } = await company.as('rafi').rpc('time.boot')
  const leave = { typeId: types.find(({ code }) => code === 'CL')?.id ?? '', half: 'none' as const }
  // Four people with different standing ask for the same leave, so that the lists show who answers
  // for a member, an admin and an owner.
  for (const who of ['rafi', 'lipi', 'farhana', 'ayesha'])
    await company
      .as(who)
      .rpc('time.leave.request', { ...leave, start: '2026-12-08', end: '2026-12-09', reason: 'A wedding' })
  await company.as('rafi').rpc('time.fix.request', '2026-11-30', '09:00', '18:00', 'The phone was empty')
  // Two places are set one after the other, yet the tests expect a single time.place of Rafi to
  // wait.
  for (const spot of [BANANI, UTTARA])
    await company.as('rafi').rpc('time.home.set', spot, 'Moved', 'home', 'map')
  // These records are written straight to the store, without the methods that would normally make
  // them. The review has no askedAt, so it waits for a manager and not yet for Rafi.
  company.inside(call => {
    const about = { personId: ids.rafi, day: '2026-11-30' }
    const atWork = { in: { at: 540, source: 'manual' }, out: { at: 1080, source: 'manual' } } as const
    call.records(Attendances).add({ ...about, ...atWork, breaks: [] })
    call.records(Reviews).add({ ...about, period: 'day', status: 'open', reasons: [], thread: [] } as never)
    call.records(Deductions).add({
      ...about,
      minutes: 30,
      reason: 'A long lunch',
      status: 'pending',
      requestedBy: ids.tanvir,
      requestedAt: call.now.toISOString(),
    } as never)
  })
  // This one waits for Rafi himself, which gives a plain member something to answer.
  await company.as('tanvir').rpc('warnings.issue', {
    personId: ids.rafi,
    topic: 'conduct',
    level: 'notice',
    reason: 'Left the gate open.',
    facts: [],
  })
})
afterEach(() => company.close())

/**
 * The order matters: waitingFor joins the lists in this order, and the expected names below are
 * written in it.
 */
const SORTS: WaitingSort[] = [
  'time.leave',
  'time.fix',
  'time.place',
  'time.review',
  'time.deduction',
  'time.question',
  'time.warning',
]

async function waitingFor(who: string) {
  const { rpc } = company.as(who)
  const lists = await Promise.all(SORTS.map(sort => rpc('waits.list', sort, {})))
  // The total must equal what came back, so this helper suits only lists that fit in one answer.
  for (const { items, total } of lists) expect(total).toBe(items.length)
  return lists.flatMap(({ items }) => items)
}
/**
 * A page with nothing waiting may be absent from the summary, which counts as 0.
 */
const badgeOf = async (who: string) =>
  (await company.as(who).rpc('badges.summary')).pages['time.approvals'] ?? 0
/**
 * An item without a sender gives the word "undefined" here, and one test expects exactly that for
 * a question.
 */
const namesOf = (items: WaitingItem[]) => items.map(({ sort, from }) => `${sort} ${from?.name.split(' ')[0]}`)
const OF_RAFI = ['time.leave Rafi', 'time.fix Rafi', 'time.review Rafi']

// Rafi's leave, correction and review go to his manager and deputy alike, while his place goes to
// the owner. The deduction bears Tanvir's name because he requested it, though it is about Rafi.
test.each([
  { who: 'tanvir', role: 'their manager', expected: OF_RAFI },
  { who: 'nila', role: 'their deputy', expected: OF_RAFI },
  // those without a manager ask the People team and owners, but nobody asks themselves
  { who: 'farhana', role: 'an admin', expected: ['time.leave Lipi', 'time.leave Ayesha'] },
  {
    who: 'ayesha',
    role: 'an owner',
    expected: ['time.leave Lipi', 'time.leave Farhana', 'time.place Rafi', 'time.deduction Tanvir'],
  },
  { who: 'rafi', role: 'a member', expected: ['time.warning Tanvir'] },
  { who: 'lipi', role: 'a member', expected: [] },
])('$who, $role, is told of what they can answer', async ({ who, expected }) => {
  const items = await waitingFor(who)
  expect(namesOf(items)).toEqual(expected)
  // Warnings are listed but not counted for approvals: Rafi has one item and a badge of 0, Ayesha
  // has four and a badge of 4.
  const counted = items.filter(({ sort }) => sort !== 'time.warning')
  expect(await badgeOf(who)).toBe(counted.length)
  expect((await company.as(who).rpc('time.boot')).pending).toBe(counted.length)

  // what the item offers is sent as it stands, and takes it off the list at once
  for (const { act } of items) if (act) await company.as(who).rpc(act.fn, ...(act.args as never))
  // Items without an act cannot be settled by a single call, so they must still be there,
  // unchanged and in the same order.
  expect(await waitingFor(who)).toEqual(items.filter(({ act }) => !act))
})

test('what one answers, or whoever asked takes back, waits for nobody else any more', async () => {
  // Leave is the first of SORTS, so the first item is Rafi's leave.
  const [leave] = await waitingFor('nila')
  await company.as('nila').rpc('time.leave.decide', leave?.id ?? '', 'reject', 'Too late', { seen: 1 })
  // Nila's answer takes the leave from Tanvir's list too; slice(1) leaves the correction and the
  // review.
  expect(namesOf(await waitingFor('tanvir'))).toEqual(OF_RAFI.slice(1))
  const [fix] = await company.as('rafi').rpc('time.fix.mine')
  await company.as('rafi').rpc('time.fix.withdraw', fix?.id ?? '')
  // Of the three, the leave is answered and the correction taken back, so the review alone is
  // counted.
  expect(await badgeOf('tanvir')).toBe(1)

  const [review] = await waitingFor('tanvir')
  // Asking turns the review round: it now waits for Rafi as a question, until he replies.
  await company.as('tanvir').rpc('time.reviews.ask', review?.id ?? '', 'Where were you?')
  expect(namesOf(await waitingFor('rafi'))).toEqual(['time.question undefined', 'time.warning Tanvir'])
  await company.as('rafi').rpc('time.reviews.reply', review?.id ?? '', 'At a client')
  expect(namesOf(await waitingFor('rafi'))).toEqual(['time.warning Tanvir'])
})

test('nothing waits for those who may no longer answer it; it goes to whoever can', async () => {
  const { tanvir, nila } = company.ids
  const ayesha = company.as('ayesha')
  // Only the right to decide leave is taken away, so Tanvir keeps the other two items.
  await ayesha.rpc('people.access.rules', tanvir, { areas: {}, deny: ['time.leave.decide'] })
  expect(namesOf(await waitingFor('tanvir'))).toEqual(OF_RAFI.slice(1))
  // Now neither manager nor deputy can decide leave, so it passes to Farhana. The correction does
  // not, since both can still answer that.
  await ayesha.rpc('people.access.rules', nila, { areas: {}, deny: ['time.leave.decide'] })
  expect(namesOf(await waitingFor('farhana'))).toContain('time.leave Rafi')
  expect(namesOf(await waitingFor('farhana'))).not.toContain('time.fix Rafi')
  await ayesha.rpc('people.access.rules', nila, { areas: {}, deny: [] })
  // Seeing the area without more than that is not enough to answer in it, so nothing is counted
  // for Tanvir.
  await ayesha.rpc('people.access.rules', tanvir, { areas: { time: 'view' }, deny: [] })
  expect(await badgeOf('tanvir')).toBe(0)
  // With both reduced to viewing, all three items of Rafi move to Farhana; giving Nila her rights
  // back below is enough to end that.
  await ayesha.rpc('people.access.rules', nila, { areas: { time: 'view' }, deny: [] })
  expect(namesOf(await waitingFor('farhana'))).toEqual(expect.arrayContaining(OF_RAFI))
  await ayesha.rpc('people.access.rules', nila, { areas: {}, deny: [] })
  expect(namesOf(await waitingFor('farhana'))).not.toEqual(expect.arrayContaining(OF_RAFI))

  // Here the role changes and not the rules: as members, the two no longer answer for Rafi
  // although they are still set as his managers.
  company.inside(call => {
    for (const id of [tanvir, nila]) call.records(People).change(id, { role: 'member' })
  })
  expect(namesOf(await waitingFor('farhana'))).toEqual(expect.arrayContaining(OF_RAFI))
  expect(await badgeOf('nila')).toBe(0)

  // Places went to the owner until now. With this setting they go to managers, so Nila has to be
  // one again before she is asked.
  await ayesha.rpc('time.settings.save', { homeApprovers: 'managers' })
  company.inside(call => call.records(People).change(nila, { role: 'manager' }))
  expect(namesOf(await waitingFor('nila'))).toContain('time.place Rafi')
})

test('what somebody can answer is listed also where it lies behind what only others can', async () => {
  const { rafi } = company.ids
  company.inside(call => {
    // Twelve reviews are made. Those of the 10th to the 15th have not been asked about, so only
    // the six from the 16th to the 21st are questions for Rafi.
    for (let day = 10; day < 22; day++) {
      const askedAt = day < 16 ? '' : call.now.toISOString()
      const review = { personId: rafi, day: `2026-11-${day}`, period: 'day', status: 'open', askedAt }
      call.records(Reviews).add({ ...review, reasons: [], thread: [] } as never)
    }
  })
  const { rpc } = company.as('rafi')
  const { items, next, total } = await rpc('waits.list', 'time.question', { limit: 4 })
  // Six questions at four a page make 4 and then 2, with no next after that. Pages filled before
  // the filter would come out short.
  const rest = await rpc('waits.list', 'time.question', { limit: 4, after: next })
  expect([items.length, rest.items.length, rest.next, total]).toEqual([4, 2, undefined, 6])
  const { waiting } = await rpc('projects.mywork')
  // My work shows all six, as it is not bound by the limit of a page.
  expect(waiting.filter(({ page }) => page === 'time.review')).toHaveLength(6)
})

test('My work counts every answer that waits, and the work that is late or due today', async () => {
  const { rpc } = company.as('rafi')
  const myWork = async () => (await rpc('badges.summary')).mywork
  const team = { name: 'Operations', key: 'OPS', color: 'blue', extra: [company.ids.rafi] }
  const { id: teamId } = await company.as('ayesha').rpc('projects.team.save', team)
  // a warning to acknowledge, which has no page of its own
  expect(await myWork()).toBe(1)

  const today = todayBd(company.clock.now)
  // Of these four, the one due yesterday and the one due today count; the one for tomorrow and the
  // one without a date do not. With the warning that makes 1 + 2 = 3.
  for (const due of [addDays(today, -1), today, addDays(today, 1), ''])
    await rpc('projects.issue.save', { teamId, title: 'Count the chairs', assigneeId: company.ids.rafi, due })
  expect(await myWork()).toBe(3)
})

test('answering what waits moves nothing else, and says whose it was', async () => {
  const { rpc } = company.as('ayesha')
  const cards = async () => (await rpc('projects.mywork')).waiting
  let left = await cards()
  const leaves = left.filter(({ key }) => key.startsWith('time.leave:'))
  // With a single leave the loop could not show that the other cards stay in place.
  expect(leaves.length).toBeGreaterThan(1)
  for (const { key, text, act } of leaves) {
    const [name] = text.split(' asks for ')
    expect(act?.done).toContain(`${name}'s leave is approved`)
    await rpc('time.leave.decide', ...((act?.args ?? []) as ArgsOf<'time.leave.decide'>))
    // left is what should remain: the cards as first read, less those answered. Comparing the keys
    // in order catches a card that moves as well as one that vanishes.
    left = left.filter(card => card.key !== key)
    expect((await cards()).map(card => card.key)).toEqual(left.map(card => card.key))
  }
})

/*
 * Plays a long random run of appointments, departures and undoings against a fresh test company,
 * and checks the offices after each step. At the end it undoes everything that is left and expects
 * the offices it began with. The random numbers come from a fixed seed, so a failure can be
 * repeated; one more or one fewer call of random changes all that follows.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addDays, todayBd } from '../../../model/dates'
import type { CompanyBook } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import { decisionSpecOf } from '../../../model/secretarial/decisions/decisions'
import { openTestCompany, outcome, type TestCompany } from '../../testing'
import { companyBook } from '../book/company-book'
import { decide } from '../testing'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ now: '2026-06-01T04:00:00Z' })
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
const today = () => todayBd(company.clock.now)
const book = () => company.inside(companyBook)

const DECISIONS = ['director-appoint', 'director-leave', 'md-appoint', 'chair-appoint', 'secretary-appoint']

test('nobody holds an office twice or with somebody else, however late it is recorded or undone', async () => {
  const people: string[] = []
  for (const name of ['Karim Uddin', 'Rahima Begum', 'Salma Khan', 'Omar Faruk', 'Nazrul Hoque'])
    people.push((await owner().rpc('cosec.person.save', { name })).id)
  for (const holderId of people.slice(0, 3))
    await owner().rpc('cosec.setup.office', { holderId, role: 'director', from: '2020-01-05' })
  // The three directors from the setup are what the book must come back to in the end.
  const { offices } = book()

  const recorded: string[] = []
  // Gives null when the undoing went through, and something else when it was refused.
  const undo = (event: string) =>
    outcome(owner().rpc('undo.now', 'cosec.decision', event, 'Recorded wrongly'))
  for (let time = 0; time < 250; time++) {
    // Up to 29 hours, so that some steps fall on the same day and others on the next.
    await company.pass({ hours: random(30) })
    if (random(4) === 0 && recorded.length) {
      const event = pick(recorded.slice(-5))
      if ((await undo(event)) === null) recorded.splice(recorded.indexOf(event), 1)
    } else {
      // Up to 14 days back, which lets decisions be recorded out of order.
      const date = addDays(today(), -random(3) * random(8))
      // About one in three names a day of its own, from 0 to 11 days after the decision.
      const effective = random(3) ? '' : addDays(date, random(12))
      const item = { key: pick(DECISIONS), answers: { holderId: pick(people), effective } }
      if (mayDecide(item, date)) recorded.push(decide(company, item, { date }).id)
    }
    check(book())
  }
  // Without enough decisions left standing, the undoing below would prove little.
  expect(recorded.length).toBeGreaterThan(30)

  // Newest first, and what is refused gets another try in the next round. Each round has to clear
  // at least one, or the test fails instead of running forever.
  for (let left = recorded; left.length; ) {
    const ends = new Map<string, unknown>()
    for (const event of left.toReversed()) ends.set(event, await undo(event))
    const blocked = left.filter(event => ends.get(event) !== null)
    expect(blocked.length).toBeLessThan(left.length)
    left = blocked
  }
  expect(book().offices).toEqual(offices)
})

/**
 * Leaves out what the book would not accept: these two offices need somebody on the board on that
 * date, and the decision's own check must find nothing missing.
 */
function mayDecide({ key, answers }: Parameters<typeof decide>[1], date: string) {
  const view = bookView(book(), date)
  const isOnBoard = view.directors.some(({ id }) => id === answers.holderId)
  if (['md-appoint', 'chair-appoint'].includes(key) && !isOnBoard) return false
  return !decisionSpecOf(key)?.missing?.(answers, view, { kind: 'board', no: 1, date, certs: [] })
}

function check({ offices }: CompanyBook) {
  // A span may end on the day it starts, which makes it empty, but not before.
  expect(offices.filter(({ from, to }) => to && to < from)).toEqual([])
  for (let day = addDays(today(), -40); day < addDays(today(), 20); day = addDays(day, 1)) {
    // Directors are told apart by person and other offices by role. Two directors give two
    // entries, while two secretaries on one day give the same entry twice and make the set smaller
    // than the list.
    const held = offices
      .filter(({ from, to }) => from <= day && (!to || to > day))
      .map(({ role, holderId }) => (role === 'director' ? holderId : role))
    expect(new Set(held).size, day).toBe(held.length)
  }
}

const pick = <T>(list: T[]) => list[random(list.length)] as T

/** The same at every run. */
let seed = 7
/**
 * The seed stays between 1 and 2,147,483,646, and the product is small enough to be exact. The
 * first call turns 7 into 117,649, so random(30) gives 19.
 */
function random(below: number) {
  seed = (seed * 16_807) % 2_147_483_647
  return seed % below
}

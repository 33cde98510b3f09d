/*
 * Checks that figures kept in memory or saved to the database equal those counted afresh from the
 * records. The first test makes random changes to one company and, after each, reads the same
 * answers from the running office, from one newly opened, and from one that finds nothing saved
 * for its build. It also holds the deductions for pay against the month's table. The second test
 * checks the opposite risk, that a change drops the figures of more people than it reaches.
 */
import { expect, test } from 'vitest'
import { addDays, monthEnd, todayBd } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import type { PatternVersion } from '../../model/time/day-plan'
import type { ChangeCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { closeOffice, type Office, openOffice } from '../kernel/office'
import { receive } from '../kernel/receive'
import { openSession } from '../kernel/sessions'
import type { Rec } from '../kernel/store/kind'
import { modules } from '../modules'
import { everyone, People } from '../people'
import { openStaffedCompany, randomNumbers } from '../testing'
import { Attendances } from './attendance/attendance-records'
import { companyCalendar } from './calendar'
import { Holidays } from './holidays/holiday-records'
import { deductedDays } from './hours/deducted-days'
import { saveHours } from './hours/save-hours'
import { saveWeek } from './hours/save-weeks'
import { SavedHours, savedHours } from './hours/saved-hours'
import { SavedWeeks, savedWeeks } from './hours/week-counts'
import { owedToEach } from './leave/leave-owed'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { saveOwed } from './leave/save-owed'
import { SavedOwed, savedOwed } from './leave/saved-owed'
import { type MadeRule, PatternRules, Patterns, PatternVersions } from './patterns/pattern-records'
import { changeTimeSettings } from './settings'

test('whatever changes, figures that were kept are those that a new reading finds', async () => {
  const company = openStaffedCompany()
  const { tanvir, rafi, lipi, nila } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('time.settings.save', { attendanceOn: true, latesPerDay: 2 })
  // The changes below reach back 19 days at most, so they all fall within these 24.
  await company.pass({ days: 24 })
  // One session serves the running office and the reopened ones, as all of them work on the same
  // database.
  const t = company.inside(call => openSession(call, company.ids.ayesha, 'test'))

  /** other hours than everybody has */
  const shorter = (call: ChangeCall) => {
    const name = 'Shorter'
    // The pattern is made once and found by name afterwards, so later rounds add rules and
    // versions to the same one.
    const known = call
      .records(Patterns)
      .find()
      .find(pattern => pattern.name === name)
    if (known) return known.id
    const { id } = call.records(Patterns).add({ name, archived: false })
    const { body } = call.records(PatternVersions).first({}) as PatternVersion
    // Places 0, 3 and 6 of the pattern are switched off, and a day that was already off stays off.
    const days = body.days.map((day, place) => ({ ...day, on: day.on && place % 3 > 0 }))
    call.records(PatternVersions).add({ patternId: id, from: '2026-01-01', body: { ...body, days }, by: '' })
    return id
  }

  const ownerIn = (call: ChangeCall) => call.inNameOf(call.member(company.ids.ayesha) as Member)

  // The fixed seed gives the same run of changes each time, so a round that fails can be repeated.
  // Adding or moving a draw shifts all that come after it.
  const random = randomNumbers(7)
  const someone = () => [tanvir, rafi, lipi, nila][random(4)] as string
  const someDay = (call: ChangeCall) => addDays(todayBd(call.now), -random(20))
  // Attendance stands here four times among fifteen entries, so about four changes in fifteen are
  // to somebody's times.
  const changes: ((call: ChangeCall) => void)[] = [
    ...Array.from({ length: 4 }, () => (call: ChangeCall) => {
      const where = { personId: someone(), day: someDay(call) }
      const before = call.records(Attendances).first(where)
      const came = { at: 530 + random(200), source: 'manual' as const }
      // One draw in four leaves the day without an end. Otherwise the end is 1000 or later and the
      // start 729 at most, so they never cross.
      const out = random(4) ? { at: 1000 + random(200), source: 'manual' as const } : undefined
      // A day that has a record is changed, not given a second one.
      if (before) call.records(Attendances).change(before.id, { in: came, out })
      else call.records(Attendances).add({ ...where, in: came, out, breaks: [] })
    }),
    call => {
      const attended = call.records(Attendances).find({ personId: someone() }, { by: 'day', down: true })
      const one = attended[random(4)]
      // A removed record no longer tells whose it was, so this drives the path on which nothing
      // kept can be used and everything is counted again.
      if (one) call.records(Attendances).remove(one.id)
    },
    call => {
      const day = someDay(call)
      const typeId = call.records(LeaveTypes).find()[random(3)]?.id ?? ''
      const texts = { reason: '', file: '', decidedBy: '', note: '', cancelReason: '', quietUntil: '' }
      const leave = { personId: someone(), typeId, start: day, end: day, paid: random(2) === 0, ...texts }
      const half = random(2) ? 'none' : 'first'
      // The leave goes straight into the records, past the checks made when somebody asks, so it
      // may fall on days off or on other leave.
      call.records(Leaves).add({ ...leave, half, status: 'approved', createdAt: call.now.toISOString() })
    },
    call => {
      const typeId = call.records(LeaveTypes).first({})?.id ?? ''
      const by = { by: '', at: call.now.toISOString(), reason: '' }
      call.records(LeaveAdjustments).add({ personId: someone(), typeId, year: 2026, days: 1, ...by })
    },
    call => call.records(People).change(someone(), { startDate: someDay(call) }),
    call =>
      call.records(Holidays).add({ day: someDay(call), name: 'Strike', kind: 'company', estimate: false }),
    call => {
      // This lands 6 to 25 days ahead, whereas the strike above falls on today or earlier.
      const day = addDays(someDay(call), 25)
      call.records(Holidays).add({ day, name: 'Eid', kind: 'general', estimate: true })
    },
    call => {
      const [one] = call.records(Holidays).find({}, { by: 'day', down: true })
      // Removing a holiday changes the plan without telling whom it touched, so the plans before
      // and after have to be compared.
      if (one) call.records(Holidays).remove(one.id)
    },
    call => {
      const { patternId } = call.records(PatternRules).first({}) as MadeRule
      // The start lies between 19 days back and 14 days ahead, so some rules change days already
      // counted and others only days to come.
      const days = {
        from: addDays(someDay(call), random(15)),
        to: random(2) ? addDays(someDay(call), 15) : null,
      }
      const reached = random(2)
        ? { scope: 'person' as const, key: someone() }
        : { scope: 'team' as const, key: call.records(People).need(someone()).team }
      call
        .records(PatternRules)
        .add({ patternId: random(2) ? shorter(call) : patternId, ...reached, ...days, sort: 0, by: '' })
    },
    call => {
      const [version] = call.records(PatternVersions).find({ patternId: shorter(call) })
      // The old id is left out so that the copy is added as a version of its own beside the first.
      const { id: _id, ...before } = version as Rec<PatternVersion & { by: string }>
      // `random(7)` is drawn again for every day, so a version may have several days off or none,
      // not just one.
      const body = {
        ...before.body,
        days: before.body.days.map((day, place) => ({ ...day, on: place !== random(7) })),
      }
      call.records(PatternVersions).add({ ...before, body, from: addDays(someDay(call), random(15)) })
    },
    call => changeTimeSettings(ownerIn(call), { weeklyOff: random(2) ? [5] : [5, 6] }),
    call => changeTimeSettings(ownerIn(call), { latesPerDay: 1 + random(3), overtimeOn: random(2) === 0 }),
  ]
  for (let round = 0; round < 60; round++) {
    company.inside(changes[random(changes.length)] as (call: ChangeCall) => void)
    // In about one round of four the clock moves by up to 11 hours, which can also carry the
    // company into a new day.
    if (!random(4)) await company.pass({ hours: random(12) })
    // Only about one round in six saves. In the others a reopened office finds figures older than
    // the last change and must bring them up to date itself.
    if (!random(6)) {
      company.inside(call => {
        const { weekStart } = companyCalendar(call)
        // The current week and the three before it.
        const weeks = [0, 7, 14, 21].map(back => weekStart(addDays(todayBd(call.now), -back)))
        call.inSteps(saveWeek, weeks, { key: 'test' })
        call.later(saveHours, null, { key: 'test' })
        call.later(saveOwed, null, { key: 'test' })
      })
      // The jobs queued above get time to run before anything is read.
      await company.pass({ seconds: 1 })
    }
    // Questions go in through `receive`, as a device's would, and the office is passed in so that
    // the running one and a reopened one are asked exactly the same.
    const read = async (office: Office) => {
      const sender = { ip: '127.0.0.1', device: 'test' }
      const now = company.clock.now.getTime()
      const answer = async (fn: string, ...args: unknown[]) =>
        (await receive(office, { envelope: { t, fn, args }, sender, now })).answer
      const at = todayBd(company.clock.now)
      const month = { period: 'month', at, from: '', to: '', dept: '', team: '', personId: '' }
      const hours = await answer('time.hours', month)
      // Without this, two refusals that are alike would pass as equal figures.
      expect(hours).toMatchObject({ ok: true })
      const days = []
      for (const back of [0, 1, 2]) days.push(await answer('time.attendance.day', addDays(at, -back)))
      expect(days).toMatchObject([{ ok: true }, { ok: true }, { ok: true }])
      return { ...figures(await answer('insights.people', { months: 2 })), hours, days }
    }
    const restarted = async () => {
      // A second office on the same settings starts with an empty memory, so whatever it doesn't
      // count itself must come from the database.
      const office = openOffice(company.office.settings, modules)
      const found = await read(office)
      closeOffice(office)
      return found
    }
    // The running office carries its memory from round to round, so `kept` also shows mistakes
    // that build up over several changes.
    const [kept, saved] = [await read(company.office), await restarted()]
    const setBuild = (sql: string) =>
      company.inside(call => {
        for (const { table } of [SavedWeeks, SavedHours, SavedOwed])
          call.company.db.run(`UPDATE ${table} SET doc = json_set(doc, '$.build', ${sql})`)
      })
    // Saved figures are looked up by build, so under another name they aren't found and the next
    // office counts from the records alone. That makes `anew` the measure for the other two.
    setBuild("'other ' || (doc ->> 'build')")
    const anew = await restarted()
    // Puts the name back, since later rounds need the saved figures: `'other '` is six characters
    // and `substr` counts from 1, so 'other abc' gives 'abc' again.
    setBuild("substr(doc ->> 'build', 7)")
    expect(kept, `after change ${round}`).toEqual(anew)
    expect(saved, `after change ${round} and a restart`).toEqual(anew)

    const month = todayBd(company.clock.now).slice(0, 7)
    const { rows } = await owner.rpc('time.attendance.month', month, '')
    const paidFor = company.inside(call => {
      // The ids are taken from the rows so that both lists have the same people in the same order.
      const ids = rows.map(({ personId }) => personId)
      const deducted = deductedDays(call, `${month}-01`, monthEnd(`${month}-01`), ids)
      return ids.map(id => deducted(call.records(People).need(id)))
    })
    // The table calls `deductDays` what pay calls `days`, so it is renamed before the two are
    // compared.
    const ofMonth = rows.map(({ totals: { deductDays: days, unpaid, half, late } }) => ({
      ...{ days, unpaid, half, late },
    }))
    expect(paidFor, `pay after change ${round}`).toMatchObject(ofMonth)
  }
  // Proves that weeks really were saved and could be read by this build. Otherwise the comparisons
  // after a restart would have tested nothing but fresh counts.
  expect(company.inside(call => savedWeeks(call)?.found.size)).toBeGreaterThan(2)
  expect(company.inside(call => savedHours(call)?.found.size)).toBe(1)
  expect(company.inside(call => savedOwed(call)?.found.size)).toBe(2)
  company.close()
}, 60_000)

// Each case first fills in everybody's figures, then makes one change and looks at whose figures
// have become undefined.
test('a holiday or other hours have only those counted anew whom they reach', () => {
  const company = openStaffedCompany()
  const { rafi, lipi } = company.ids
  const here = company.inside(call => everyone(call).list.map(({ id }) => id))
  const today = todayBd(company.clock.now)
  const [tomorrow, nextWeek] = [addDays(today, 1), addDays(today, 7)]
  company.inside(call => {
    const typeId = call.records(LeaveTypes).first({})?.id ?? ''
    const texts = { reason: '', file: '', decidedBy: '', note: '', cancelReason: '', quietUntil: '' }
    const asked = { status: 'pending' as const, createdAt: call.now.toISOString(), half: 'none' as const }
    const span = { start: nextWeek, end: nextWeek }
    // This request is what ties rafi to next week: a holiday on that day concerns him and nobody
    // else here.
    call.records(Leaves).add({ personId: rafi, typeId, ...span, paid: true, ...asked, ...texts })
  })
  const closeOn = (day: string) => (call: ChangeCall) =>
    call.records(Holidays).add({ day, name: 'Eid', kind: 'general', estimate: false })
  const otherHours = (from: string) => (call: ChangeCall) => {
    const { patternId } = call.records(PatternRules).first({}) as MadeRule
    call.records(PatternRules).add({ patternId, scope: 'person', key: lipi, from, sort: 0, by: '' })
  }
  // The cases run in this order on one company and their changes add up. Hours that begin tomorrow
  // leave what is known today as it is, while the same rule from today costs lipi her figures.
  const cases: [change: (call: ChangeCall) => void, anew: string[]][] = [
    [closeOn(nextWeek), [rafi]],
    [otherHours(tomorrow), []],
    [otherHours(today), [lipi]],
    [closeOn(today), here],
  ]
  for (const [change, anew] of cases) {
    // Filling in before each change keeps the gaps left by the case before from being counted in
    // this one.
    company.inside(call => owedToEach(call).daysOf(here))
    company.inside(change)
    // Filtering `here` keeps its order, and `toEqual` depends on that for the case that reaches
    // everybody.
    const unknown = company.inside(call => here.filter(id => owedToEach(call).owedTo(id) === undefined))
    expect(unknown).toEqual(anew)
  }
  company.close()
})

/** People with equal figures stand in no set order. */
function figures(answer: unknown) {
  const { data } = answer as { data: PeopleInsights }
  const people = data.attendance?.people ?? []
  // Two empty lists would be equal as well, so there must be somebody to compare.
  expect(people.length).toBeGreaterThan(0)
  return { ...data, people: people.toSorted(byId), attendance: { ...data.attendance, people: [] } }
}

const byId = (one: { personId: string }, other: { personId: string }) =>
  one.personId.localeCompare(other.personId)

import { expect, test } from 'vitest'
import { addDays, monthEnd, todayBd, weekStart } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import type { ChangeCall } from '../kernel/call'
import { closeOffice, type Office, openOffice } from '../kernel/office'
import { receive } from '../kernel/receive'
import { openSession } from '../kernel/sessions'
import { modules } from '../modules'
import { People } from '../people'
import { openStaffedCompany, randomNumbers } from '../testing'
import { Attendances } from './attendance/attendance-records'
import { Holidays } from './holidays/holiday-records'
import { deductedDays } from './hours/deducted-days'
import { saveHours } from './hours/save-hours'
import { saveWeek } from './hours/save-weeks'
import { SavedHours, savedHours } from './hours/saved-hours'
import { SavedWeeks, savedWeeks } from './hours/week-counts'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { saveOwed } from './leave/save-owed'
import { SavedOwed, savedOwed } from './leave/saved-owed'

test('whatever changes, figures that were kept are those that a new reading finds', async () => {
  const company = openStaffedCompany()
  const { tanvir, rafi, lipi, nila } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('time.settings.save', { attendanceOn: true, latesPerDay: 2 })
  await company.pass({ days: 24 })
  const t = company.inside(call => openSession(call, company.ids.ayesha, 'test'))

  const random = randomNumbers(7)
  const someone = () => [tanvir, rafi, lipi, nila][random(4)] as string
  const someDay = (call: ChangeCall) => addDays(todayBd(call.now), -random(20))
  const changes: ((call: ChangeCall) => void)[] = [
    ...Array.from({ length: 4 }, () => (call: ChangeCall) => {
      const where = { personId: someone(), day: someDay(call) }
      const before = call.records(Attendances).first(where)
      const came = { at: 530 + random(200), source: 'manual' as const }
      const out = random(4) ? { at: 1000 + random(200), source: 'manual' as const } : undefined
      if (before) call.records(Attendances).change(before.id, { in: came, out })
      else call.records(Attendances).add({ ...where, in: came, out, breaks: [] })
    }),
    call => {
      const attended = call.records(Attendances).find({ personId: someone() }, { by: 'day', down: true })
      const one = attended[random(4)]
      if (one) call.records(Attendances).remove(one.id)
    },
    call => {
      const day = someDay(call)
      const typeId = call.records(LeaveTypes).find()[random(3)]?.id ?? ''
      const texts = { reason: '', file: '', decidedBy: '', note: '', cancelReason: '', quietUntil: '' }
      const leave = { personId: someone(), typeId, start: day, end: day, paid: random(2) === 0, ...texts }
      const half = random(2) ? 'none' : 'first'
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
  ]
  for (let round = 0; round < 60; round++) {
    company.inside(changes[random(changes.length)] as (call: ChangeCall) => void)
    if (!random(4)) await company.pass({ hours: random(12) })
    if (!random(6)) {
      const weeks = [0, 7, 14, 21].map(back => weekStart(addDays(todayBd(company.clock.now), -back)))
      company.inside(call => {
        call.inSteps(saveWeek, weeks, { key: 'test' })
        call.later(saveHours, null, { key: 'test' })
        call.later(saveOwed, null, { key: 'test' })
      })
      await company.pass({ seconds: 1 })
    }
    const read = async (office: Office) => {
      const sender = { ip: '127.0.0.1', device: 'test' }
      const now = company.clock.now.getTime()
      const answer = async (fn: string, ...args: unknown[]) =>
        (await receive(office, { envelope: { t, fn, args }, sender, now })).answer
      const at = todayBd(company.clock.now)
      const month = { period: 'month', at, from: '', to: '', dept: '', team: '', personId: '' }
      const hours = await answer('time.hours', month)
      expect(hours).toMatchObject({ ok: true })
      const days = []
      for (const back of [0, 1, 2]) days.push(await answer('time.attendance.day', addDays(at, -back)))
      expect(days).toMatchObject([{ ok: true }, { ok: true }, { ok: true }])
      return { ...figures(await answer('insights.people', { months: 2 })), hours, days }
    }
    const restarted = async () => {
      const office = openOffice(company.office.settings, modules)
      const found = await read(office)
      closeOffice(office)
      return found
    }
    const [kept, saved] = [await read(company.office), await restarted()]
    const setBuild = (sql: string) =>
      company.inside(call => {
        for (const { table } of [SavedWeeks, SavedHours, SavedOwed])
          call.company.db.run(`UPDATE ${table} SET doc = json_set(doc, '$.build', ${sql})`)
      })
    setBuild("'other ' || (doc ->> 'build')")
    const anew = await restarted()
    setBuild("substr(doc ->> 'build', 7)")
    expect(kept, `after change ${round}`).toEqual(anew)
    expect(saved, `after change ${round} and a restart`).toEqual(anew)

    const month = todayBd(company.clock.now).slice(0, 7)
    const { rows } = await owner.rpc('time.attendance.month', month, '')
    const paidFor = company.inside(call => {
      const ids = rows.map(({ personId }) => personId)
      const deducted = deductedDays(call, `${month}-01`, monthEnd(`${month}-01`), ids)
      return ids.map(id => deducted(call.records(People).need(id)))
    })
    const ofMonth = rows.map(({ totals: { deductDays: days, unpaid, half, late } }) => ({
      ...{ days, unpaid, half, late },
    }))
    expect(paidFor, `pay after change ${round}`).toMatchObject(ofMonth)
  }
  expect(company.inside(call => savedWeeks(call)?.found.size)).toBeGreaterThan(2)
  expect(company.inside(call => savedHours(call)?.found.size)).toBe(1)
  expect(company.inside(call => savedOwed(call)?.found.size)).toBe(1)
  company.close()
}, 60_000)

/** People with equal figures stand in no set order. */
function figures(answer: unknown) {
  const { data } = answer as { data: PeopleInsights }
  const people = data.attendance?.people ?? []
  expect(people.length).toBeGreaterThan(0)
  return { ...data, people: people.toSorted(byId), attendance: { ...data.attendance, people: [] } }
}

const byId = (one: { personId: string }, other: { personId: string }) =>
  one.personId.localeCompare(other.personId)

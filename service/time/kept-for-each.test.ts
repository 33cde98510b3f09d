import { expect, test } from 'vitest'
import { addDays, todayBd } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import type { ChangeCall } from '../kernel/call'
import { closeOffice, openOffice } from '../kernel/office'
import { receive } from '../kernel/receive'
import { openSession } from '../kernel/sessions'
import { modules } from '../modules'
import { People } from '../people'
import { openStaffedCompany } from '../testing'
import { Attendances } from './attendance/attendance-records'
import { Holidays } from './holidays/holiday-records'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'

test('whatever changes, figures that were kept are those that a new reading finds', async () => {
  const company = openStaffedCompany()
  const { tanvir, rafi, lipi, nila } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('time.settings.save', { attendanceOn: true, latesPerDay: 2 })
  await company.pass({ days: 24 })
  const t = company.inside(call => openSession(call, company.ids.ayesha, 'test'))

  const random = numbers(7)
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
      const [first] = call.records(Attendances).find({ personId: someone() })
      if (first) call.records(Attendances).remove(first.id)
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
    const cold = openOffice(company.office.settings, modules)
    const asked = { t, fn: 'insights.people', args: [{ months: 2 }] }
    const sender = { ip: '127.0.0.1', device: 'test' }
    const [kept, anew] = await Promise.all(
      [company.office, cold].map(office =>
        receive(office, { envelope: asked, sender, now: company.clock.now.getTime() }),
      ),
    )
    closeOffice(cold)
    expect(figures(kept?.answer), `after change ${round}`).toEqual(figures(anew?.answer))
  }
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

function numbers(seed: number) {
  let last = seed
  return (below: number) => {
    last = (last * 48_271) % 2_147_483_647
    return last % below
  }
}

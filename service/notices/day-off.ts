import { todayBd, weekdayDate } from '../../model/dates'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { notify } from '../notify'
import { companyHolidays, Holidays, keepHoliday, removeHoliday } from '../time'
import { writesToAll } from './audience'
import { Notices, Recipients, type StoredNotice } from './notice-records'

/**
 * The day off that somebody announces to the whole company is one in Time as well. It follows its notice once that is
 * posted or gone: what was approved stands while a change of it is written, or waits for its answer.
 */
export function settleDayOff(call: ChangeCall, id: string) {
  const notice = call.records(Notices).need(id)
  const day = dayOffOf(call, notice)
  if (day) takeBackDayOff(call, notice)
  if (announces(call, notice)) addDayOff(call, call.records(Notices).need(id))
  if (!day || companyHolidays(call).has(day)) return
  const told = call.records(Recipients).find({ notice: notice.dayOff?.toldBy ?? id })
  notify(call, {
    to: told.map(({ personId }) => personId),
    kind: 'team',
    event: 'notice.dayOff',
    text: `The day off on ${weekdayDate(day)} is called off.`,
    link: 'time.holidays',
  })
}

/** The day off that goes with a notice, unless somebody changed it in Time or it has come: people are at home then. */
export const dayOffOf = (call: ReadCall, { dayOff }: StoredNotice) =>
  dayOff && dayOff.day > todayBd(call.now) && call.records(Holidays).get(dayOff.holiday)?.rev === dayOff.rev
    ? dayOff.day
    : ''

/** A corrected copy answers for the day off from now on. */
export function handOnDayOff(call: ChangeCall, { id, dayOff }: Rec<StoredNotice>, copy: string) {
  if (!dayOff) return
  call.records(Notices).change(copy, { dayOff: { toldBy: id, ...dayOff } })
  call.records(Notices).change(id, { dayOff: undefined })
}

const announces = (call: ReadCall, { state, sentAt, endsAt }: StoredNotice) =>
  state === 'posted' && Boolean(sentAt || endsAt > call.now.toISOString())

function addDayOff(call: ChangeCall, notice: Rec<StoredNotice>) {
  const { id, kind, holidayDay: day, title, by, toTeam, dayOff } = notice
  const sender = call.member(by)
  if (kind !== 'holiday' || toTeam || !sender || !writesToAll(call.inNameOf(sender))) return
  // one that is still noted was changed or removed in Time, and what was decided there holds
  if (dayOff?.day === day || companyHolidays(call).has(day)) return
  const { id: holiday, rev } = keepHoliday(call, { day, name: title, kind: 'company' })
  call.records(Notices).change(id, { dayOff: { day, holiday, rev } })
}

/** Notices once didn't note which day off they had added: it has their title, and nobody changed it since. */
export function noteDaysOff(call: ChangeCall) {
  const notices = call.records(Notices)
  const announced = notices
    .find({ state: 'posted' }, { by: 'at' })
    .filter(({ kind, toTeam }) => kind === 'holiday' && !toTeam)
  const noted = new Set(announced.map(({ dayOff }) => dayOff?.holiday))
  for (const { id, holidayDay: day, title, dayOff } of announced) {
    const added = call
      .records(Holidays)
      .find({ day })
      .find(({ kind, name, rev }) => kind === 'company' && name === title && rev === 1)
    if (dayOff || !added || noted.has(added.id)) continue
    noted.add(added.id)
    notices.change(id, { dayOff: { day, holiday: added.id, rev: added.rev } })
  }
}

function takeBackDayOff(call: ChangeCall, { id, at, dayOff }: Rec<StoredNotice>) {
  if (!dayOff) return
  removeHoliday(call, dayOff.holiday)
  call.records(Notices).change(id, { dayOff: undefined })
  // a corrected copy found the day there already
  const others = call.records(Notices).find({ state: 'posted', endsAt: { from: at } })
  for (const other of others)
    if (other.id !== id && other.holidayDay === dayOff.day && announces(call, other)) addDayOff(call, other)
}

import { todayBd } from '../../model/dates'
import type { ChangeCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { companyHolidays, Holidays, keepHoliday, removeHoliday } from '../time'
import { writesToAll } from './audience'
import { Notices, type StoredNotice } from './notice-records'

/** The day off that somebody announces to the whole company is one in Time as well. */
export function addDayOff(call: ChangeCall, notice: Rec<StoredNotice>) {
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

/** It goes with its notice, unless somebody changed it in Time or people have had it. */
export function takeBackDayOff(call: ChangeCall, { id, at, sentAt, dayOff }: Rec<StoredNotice>) {
  if (!dayOff || (sentAt && dayOff.day < todayBd(call.now))) return
  if (call.records(Holidays).get(dayOff.holiday)?.rev !== dayOff.rev) return
  removeHoliday(call, dayOff.holiday)
  call.records(Notices).change(id, { dayOff: undefined })
  // a corrected copy found the day there already
  const now = call.now.toISOString()
  const others = call.records(Notices).find({ state: 'posted', endsAt: { from: at } })
  for (const other of others) {
    const announces = other.holidayDay === dayOff.day && (other.sentAt || other.endsAt > now)
    if (other.id !== id && announces) addDayOff(call, other)
  }
}

import { addDays, bdMoment, monthStart, todayBd } from '../../model/dates'
import { OWNERS_SETTINGS, type TimeSettings, type TimeSettingsPatch } from '../../model/time/settings'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { randomText } from '../kernel/ids'
import { refuse } from '../kernel/refusal'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

export const Settings = kind<TimeSettings>('time_settings', {
  area: 'time',
  history: true,
  opens: ['attendanceOn'],
})

const ID = 'settings'

export const FIRST_SETTINGS: TimeSettings & { id: string } = {
  id: ID,
  weeklyOff: [5],
  country: 'BD',
  attendanceOn: false,
  attendanceFrom: '',
  overtimeOn: false,
  latesPerDay: 0,
  autoAsk: true,
  autoAskLocation: false,
  settlingIn: true,
  scheduleAll: false,
  schedulePendingToPeers: true,
  setupDone: false,
  locationOn: true,
  requirePlaces: ['home'],
  homeApprovers: 'owners',
  approxOk: true,
  offices: [],
  locationLogMonths: 12,
}

const settings = single(Settings, ID, FIRST_SETTINGS)

export function timeSettings(call: ReadCall): TimeSettings {
  return settings.get(call)
}

/** Every change of the settings, oldest first. */
export const pastSettings = (call: ReadCall) => call.records(Settings).past(ID)

export const recordsAttendance = (call: ReadCall) => timeSettings(call).attendanceOn

export function changeTimeSettings(call: ChangeCall, { offices, ...patch }: TimeSettingsPatch) {
  if (call.me.role !== 'owner' && OWNERS_SETTINGS.some(key => patch[key] !== undefined))
    refuse('Only an owner can change this.', 'forbidden')
  const before = timeSettings(call)
  settings.save(call, {
    // counting begins with the day on which attendance is switched on for the first time
    ...(patch.attendanceOn && !before.attendanceFrom && { attendanceFrom: todayBd(call.now) }),
    ...(patch.attendanceOn &&
      !before.attendanceOn && { switchedOn: [...(before.switchedOn ?? []), bdMoment(call.now)] }),
    ...patch,
    ...(patch.weeklyOff && {
      formerWeeks: isSettingUp(call) ? [] : formerWeeksAfter(before, todayBd(call.now)),
    }),
    ...(offices && { offices: offices.map(office => ({ ...office, id: office.id ?? randomText() })) }),
  })
  return timeSettings(call)
}

/** In its first month, while it sets up, what a company says of its week was never otherwise. */
export const isSettingUp = (call: ReadCall) =>
  !timeSettings(call).setupDone && companyDetails(call).since >= monthStart(todayBd(call.now))

/** From today on: days that are over keep the week they were worked in. */
function formerWeeksAfter({ weeklyOff, formerWeeks = [] }: TimeSettings, today: string) {
  const to = addDays(today, -1)
  return formerWeeks.at(-1)?.to === to ? formerWeeks : [...formerWeeks, { to, weeklyOff }]
}

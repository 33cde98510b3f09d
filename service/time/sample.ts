/*
 * Fills a sample company with time data by replaying use at past moments: `call` acts as a given
 * person at a given time, while `inside` works on the records directly. Leave has to be there
 * before attendance, which skips days on leave, and attendance before places, which rewrites it.
 * Lateness, absences, places and leave dates derive by modulo from positions in lists, so the same
 * staff on the same day give the same data.
 */
import { addDays, daysOf, monthEnd, monthStart, todayBd, weekStart } from '../../model/dates'
import { areaAt } from '../../model/time/areas'
import { minutesOfTime, timeOfMinutes } from '../../model/time/pattern-arithmetic'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { Sample, SampleStep } from '../kernel/sample'
import { departmentNames, everyone } from '../people'
import { Attendances } from './attendance/attendance-records'
import { dayJudge, minutesInto } from './attendance/judged-days'
import { staff } from './calendar'
import { approversOf } from './leave/approvers'
import { leaveTypes } from './leave/leave-types'
import { judgePunchPlace } from './places/judge-punch-place'
import { PersonPlaces } from './places/place-records'
import { timeSettings } from './settings'

const OWNER = 'ayesha@padma.example'
const HEAD_OF_PEOPLE = 'farhana@padma.example'
const FOUNDED = '2026-06-01'

/**
 * The order matters: `ask` takes the reason by `nth % 6` and the length by `nth % 3`, so the first
 * and fourth go with one day, the second and fifth with two, the third and sixth with three.
 */
const REASONS = [
  'Fever',
  'Family event in Cumilla',
  "My daughter's school",
  'Dentist',
  'Moving house',
  'Visiting my parents',
]

export const sample: SampleStep[] = [
  {
    key: 'time.hours-and-holidays',
    async run({ call, inside, now }) {
      const begins = `${FOUNDED}T05:00:00Z`
      const year = now.getUTCFullYear()
      for (const each of [year, year + 1]) await call(HEAD_OF_PEOPLE, begins, 'time.holidays.seed', each)
      const { templates } = await call(HEAD_OF_PEOPLE, begins, 'time.patterns.list')
      const factory = templates.find(({ key }) => key === 'factory')
      if (!factory) return
      const production = inside(begins, at =>
        [...departmentNames(at)].filter(([, name]) => ['Production', 'Quality', 'Stores'].includes(name)),
      )
      const named = { ...factory.body, name: factory.name }
      const { pattern } = await call(HEAD_OF_PEOPLE, begins, 'time.patterns.save', named, '')
      await call(HEAD_OF_PEOPLE, begins, 'time.patterns.assign', {
        patternId: pattern.id,
        scope: 'dept',
        keys: production.map(([id]) => id),
        from: FOUNDED,
        consent: [],
      })
    },
  },
  {
    key: 'time.leave',
    async run(sample) {
      const today = todayBd(sample.now)
      for (const [index, asker] of askers(sample).entries()) {
        // Two past leaves per person: index 0 starts 20 and 95 days ago, index 6 starts 44 and 101
        // days ago. A start within a week of the founding day, or before it, is skipped.
        const taken = [20 + index * 4, 95 + ((index * 11) % 60)].map(days => addDays(today, -days))
        for (const [time, start] of taken.entries())
          if (start > addDays(FOUNDED, 7)) await takeLeave(sample, asker, { start, nth: index + time })
        // Asked but not decided, so it stays open: index 1 wishes for 5 days from today, index 5
        // for 9.
        if (index % 4 === 1) await ask(sample, asker, { start: addDays(today, 4 + (index % 13)), nth: index })
        if (index % 5 === 3) await takeLeave(sample, asker, { start: addDays(today, index % 6), nth: index })
      }
    },
  },
  {
    key: 'time.attendance',
    async run({ call, inside, until, now }) {
      const begins = addDays(todayBd(now), -ATTENDANCE_DAYS)
      const { attendanceOn } = inside(now, timeSettings)
      if (!attendanceOn)
        await call(HEAD_OF_PEOPLE, `${begins}T02:00:00Z`, 'time.settings.save', {
          attendanceOn: true,
          setupDone: true,
        })
      // Ends yesterday, since `arriveToday` gives up as soon as today has a single attendance.
      const rows = inside(now, at => workedDays(at, begins, addDays(todayBd(now), -1)))
      // nobody but an owner imports their own hours
      await call(OWNER, new Date(now.getTime() - HOUR), 'time.attendance.import', rows)
      // it comes in in steps, and salaries count the days
      await until(now)
    },
  },
  { key: 'time.today', run: ({ inside, now }) => inside(now, arriveToday) },
  {
    key: 'time.places',
    async run({ call, inside, now }) {
      const at = new Date(now.getTime() - HOUR)
      await call(HEAD_OF_PEOPLE, at, 'time.settings.save', { offices: OFFICES })
      inside(at, placeLastDays)
    },
  },
  {
    key: 'time.reviews',
    async run({ call, inside, until, now }) {
      const at = new Date(now.getTime() - HOUR)
      const rows = inside(at, read => [...longWeek(read), ...lateMonth(read)])
      await call(HEAD_OF_PEOPLE, at, 'time.attendance.import', rows)
      await until(now)
    },
  },
]

/** Machines were repaired while the factory was closed as well: more hours than the law allows. */
function longWeek({ now }: ReadCall) {
  const from = addDays(weekStart(todayBd(now)), -7)
  // Takes all seven days, days off too: 07:50 to 18:45 on the first, five minutes more each day,
  // up to 19:15 on the last.
  return daysOf(from, addDays(from, 6)).map((day, nth) => ({
    who: 'mizanur@padma.example',
    day,
    in: '07:50',
    out: timeOfMinutes(1125 + nth * 5),
  }))
}

/** Somebody who came late more often last month than is allowed. */
function lateMonth(call: ReadCall) {
  const who = 'priya@padma.example'
  const person = staff(call).find(({ email }) => email === who)
  if (!person) return []
  const [from, to] = [monthStart(todayBd(call.now), -1), monthEnd(todayBd(call.now), -1)]
  const judge = dayJudge(call, from, to, person.id)
  // Nobody is late on a day off or on leave, so these are left out first. The last five that
  // remain run from 09:35 to 09:51.
  return daysOf(from, to)
    .filter(day => judge(person, day).plan.state === 'work' && !judge(person, day).leave.length)
    .slice(-5)
    .map((day, nth) => ({ who, day, in: timeOfMinutes(575 + nth * 4), out: '18:05' }))
}

/**
 * `placeLastDays` picks by position: the first person and every third after them get the first
 * entry, the others the second.
 */
const OFFICES = [
  { name: 'Gulshan office', lat: 23.7925, lng: 90.4078, radius: 150 },
  { name: 'Tongi factory', lat: 23.8915, lng: 90.4023, radius: 300 },
]
const LOCATED_DAYS = 14
/** Is asked for it before the next check-in. */
const NO_HOME_YET = 'jahanara@padma.example'
const SHOWN_CHECK_IN = [OWNER, NO_HOME_YET]

/** For the last two weeks people checked in from the app, most where they work, some at home and a few elsewhere. */
function placeLastDays(call: ChangeCall) {
  const from = addDays(todayBd(call.now), -LOCATED_DAYS)
  // The same number places the saved home and the check-ins, so a check-in at home falls near the
  // home on record.
  const numbers = new Map(staff(call).map(({ id }, index) => [id, index]))
  for (const { id: personId, email } of staff(call))
    if (email !== NO_HOME_YET)
      call
        .records(PersonPlaces)
        .add({ personId, kind: 'home', src: 'map', ...homeOf(numbers.get(personId) ?? 0) })
  for (const attendance of call.records(Attendances).find({ day: { from } })) {
    const number = numbers.get(attendance.personId) ?? 0
    // Number 4 on the 4th gives 124 + 68 = 192, so 92, which means home; below 88 is the office,
    // from 96 on a spot elsewhere. The chance also shifts the spot by less than 100 metres and
    // picks the device.
    const chance = (number * 31 + Number(attendance.day.slice(8)) * 17) % 100
    const office = OFFICES[number % 3 ? 1 : 0] as (typeof OFFICES)[number]
    const spot = chance < 88 ? office : chance < 96 ? homeOf(number) : { lat: 23.7465, lng: 90.376 }
    const where = judgePunchPlace(call, attendance.personId, {
      lat: spot.lat + (chance % 7) * 0.0001,
      lng: spot.lng + (chance % 5) * 0.0001,
      acc: 6 + (chance % 30),
      ts: 0,
      dev: chance % 4 ? 'phone' : 'computer',
    })
    // The times stay as they were; source and place change. Whoever came today has no `out` yet,
    // and it must stay missing.
    const { in: came, out } = attendance
    call.records(Attendances).save({
      ...attendance,
      in: { ...came, source: 'punch', where },
      out: out && { ...out, source: 'punch', where },
    })
  }
}

/** Homes spread over the north of Dhaka. */
function homeOf(number: number) {
  // Seven latitudes and five longitudes give 35 different homes before they repeat: number 8 gets
  // 23.812 and 90.402.
  const spot = { lat: 23.8 + (number % 7) * 0.012, lng: 90.36 + (number % 5) * 0.014 }
  return { ...spot, place: areaAt(spot) }
}

const ATTENDANCE_DAYS = 45

/** Who was there when, as a fingerprint machine would tell it: mostly on time, now and then late, early or missing. */
function workedDays(call: ReadCall, from: string, to: string) {
  const judge = dayJudge(call, from, to)
  return staff(call).flatMap((person, index) =>
    daysOf(from, to).flatMap((day, nth) => {
      const { plan, leave } = judge(person, day)
      const [block] = plan.day?.segments ?? []
      // Index 0 on the third day gives 106, so 6: 42 minutes late, out 18 minutes after the end.
      // Index 2 on the fourth gives 275, so 75: 5 minutes early, out 25 minutes after. From 93 to
      // 98 they leave 45 minutes early, and 99 means no record.
      const chance = (index * 37 + nth * 53 + index * nth * 7) % 100
      if (plan.state !== 'work' || !block || leave.length || chance === 99) return []
      const late = chance < 8 ? 18 + chance * 4 : -(chance % 14)
      const stays = chance > 92 ? -45 : (chance * 3) % 50
      return [
        {
          who: person.id,
          day,
          in: timeOfMinutes(minutesOfTime(block.start) + late),
          out: timeOfMinutes(minutesOfTime(block.end) + stays),
        },
      ]
    }),
  )
}

/** Whoever has come in by now, but for those who are shown how to check in; not where people use the company already. */
function arriveToday(call: ChangeCall) {
  const today = todayBd(call.now)
  if (call.records(Attendances).first({ day: today })) return
  const { byId } = everyone(call)
  // With a single day `nth` is 0, so the chance is `index * 37 % 100`: index 27 gives 99 and is
  // missing. The planned `out` is dropped, as the day still runs.
  for (const { who, in: time } of workedDays(call, today, today)) {
    const at = minutesOfTime(time)
    if (at > minutesInto(today, call.now) || SHOWN_CHECK_IN.includes(byId.get(who)?.email ?? '')) continue
    call.records(Attendances).add({ personId: who, day: today, in: { at, source: 'punch' }, breaks: [] })
  }
}

/**
 * Emails rather than ids, because `call` takes the acting person by email. `approver` is empty
 * where none is found.
 */
interface Asker {
  email: string
  approver: string
}

/** Everybody with a manager, in the order in which they joined, and who answers them. */
const askers = ({ inside, now }: Sample): Asker[] =>
  inside(now, call => {
    // The position in this list decides dates, type and reason of a leave, so somebody added with
    // an early start date shifts those after them.
    const { byId } = everyone(call)
    return staff(call)
      .filter(({ managerId, signIn }) => managerId && signIn)
      .sort((one, other) => one.startDate.localeCompare(other.startDate))
      .map(({ id, email }) => ({
        email,
        approver: byId.get(approversOf(call, id, 'time.leave.decide')[0] ?? '')?.email ?? '',
      }))
  })

async function takeLeave(sample: Sample, asker: Asker, wish: { start: string; nth: number }) {
  const asked = await ask(sample, asker, wish)
  if (asked)
    await sample.call(asker.approver, asked.answeredAt, 'time.leave.decide', asked.id, 'approve', '', {
      seen: asked.rev,
    })
}

/** Asks some days ahead; what the rules don't allow is not asked for. */
async function ask(
  { call, inside, now }: Sample,
  { email }: Asker,
  { start, nth }: { start: string; nth: number },
) {
  // Six days ahead, but at least 30 hours before now: the answer follows 5 hours later and must
  // lie in the past too. Leave that starts in 10 days would otherwise be asked for in 4 days'
  // time.
  const askedAt = new Date(Math.min(Date.parse(`${addDays(start, -6)}T04:30:00Z`), now.getTime() - 30 * HOUR))
  const types = inside(now, leaveTypes)
  // Every third wish is for one day of the second type, the others for two or three days of the
  // first: `nth` 4 gives two days.
  const type = types[nth % 3 === 0 ? 1 : 0]
  const span = { start, end: addDays(start, nth % 3), half: 'none' as const }
  const wish = { typeId: type?.id ?? '', ...span }
  const { ok } = await call(email, askedAt, 'time.leave.preview', wish)
  if (!ok) return undefined
  const reason = REASONS[nth % REASONS.length] as string
  const { id, rev } = await call(email, askedAt, 'time.leave.request', { ...wish, reason })
  return { id, rev, answeredAt: new Date(askedAt.getTime() + 5 * HOUR) }
}

const HOUR = 3_600_000

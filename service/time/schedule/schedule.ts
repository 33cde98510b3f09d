import { outranks } from '../../../model/access'
import { bdMoment, parseIsoDate, todayBd } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import { daysOf } from '../../../model/time/leave'
import { weeklyMinutes, weekStartOf } from '../../../model/time/pattern-arithmetic'
import type {
  ScheduleCell,
  ScheduleData,
  ScheduleGrouping,
  ScheduleOption,
  ScheduleRequest,
  ScheduleRow,
} from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { departmentNames, everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { balancesOf } from '../leave/balances'
import { Patterns } from '../patterns/pattern-records'
import { sourceText } from '../patterns/pattern-rules'
import { Reviews } from '../reviews/review-records'
import { answersFor, managesTime } from '../rights'
import { timeSettings } from '../settings'
import { attendanceFinder } from './attendance-cells'
import { markFinder } from './marks'
import { planCell } from './plan-cell'
import { seenSpans } from './seen-spans'
import { isTeammate, type SeenPerson, visibleStaff } from './visible-staff'

const LONGEST = 100

/** Who works when: each person's planned days, leave and celebrations, as far as the caller may know. */
export function schedule(call: ReadCall, { from, to, show, group, detail }: ScheduleRequest): ScheduleData {
  const dates = daysOf(from, to)
  if (!dates.length || dates.length > LONGEST) refuse('Choose a period of three months at most.')
  const { scheduleAll, schedulePendingToPeers, attendanceOn, weeklyOff } = timeSettings(call)
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  const patternNames = new Map(
    call
      .records(Patterns)
      .find()
      .map(({ id, name }) => [id, name]),
  )
  const patternOf = (person: Readonly<Person & { id: string }>) => {
    const planned = plannedPerson(person as SeenPerson['person'])
    return calendar.ruleOn(planned, from > today ? from : to < today ? to : today)
  }

  const visible = visibleStaff(call, from)
  const shown = visible.filter(isShown(call, show, person => patternOf(person)?.patternId))
  const [, personId] = show.split('person:')
  if (personId && !shown.length) refuse("You can't see this person's schedule.", 'forbidden')

  const cells = numbered<ScheduleCell>()
  const pats = numbered<{ name: string }>()
  const marksOn = markFinder(call)
  const attendance = attendanceFinder(call, from, to)
  const groupsOf = groupLabels(call, group, person => patternNames.get(patternOf(person)?.patternId ?? ''))
  const labels = [...new Set(shown.flatMap(({ person }) => groupsOf(person)))].sort(lastOthers)

  const rows = shown.map(({ person, isPeer }): ScheduleRow => {
    const planned = plannedPerson(person)
    // that a colleague is about to leave is theirs to tell
    if (isPeer && (planned.end ?? '') >= today) planned.end = ''
    const rule = patternOf(person)
    const body = calendar.plannedDay(planned, from > today ? from : today).pattern
    return {
      id: person.id,
      name: everyone(call).nameOf(person.id),
      title: person.jobTitle,
      scope: isPeer ? 'peer' : 'full',
      c: dates.map(day =>
        cells.place({
          ...planCell(calendar.plannedDay(planned, day), day, weeklyOff),
          ...(!isPeer && attendance.cellOf(person, day)),
        }),
      ),
      ...(rule &&
        !isPeer && {
          pat: pats.place({ name: patternNames.get(rule.patternId) ?? '' }),
          src: sourceText(call, rule),
        }),
      gs: groupsOf(person).map(label => labels.indexOf(label)),
      weekMin: body && !isPeer ? weeklyMinutes(body) : 0,
    }
  })

  const holidays = new Map(calendar.holidays.map(holiday => [holiday.day, holiday]))
  return {
    from,
    to,
    today,
    now: bdMoment(call.now),
    weekStart: weekStartOf(weeklyOff),
    attendanceOn,
    tz: companyDetails(call).tz,
    days: dates.map(d => {
      const holiday = holidays.get(d)
      return {
        d,
        off: weeklyOff.includes(parseIsoDate(d).getUTCDay()),
        ...(holiday && { hol: holiday.name }),
        ...(holiday?.estimate && { est: true }),
      }
    }),
    rows,
    cells: cells.list,
    ...seenSpans(call, shown, { from, to }),
    marks: shown.flatMap(({ person, isPeer }, r) =>
      dates.flatMap(d => marksOn(person, d, isPeer).map(mark => ({ r, d, ...mark }))),
    ),
    flags: reviewFlags(call, shown, { from, to }),
    ...(detail && {
      actual: shown.flatMap(({ person, isPeer }, r) => {
        const times = isPeer ? undefined : attendance.timesOf(person, from)
        return times ? [{ r, ...times }] : []
      }),
    }),
    pats: pats.list,
    groups: labels.map(label => ({ label })),
    group,
    opts: {
      pick: visible.map(({ person }) => [person.id, person.name, person.team, person.jobTitle]),
      ...filterOptions(call, visible, person => patternOf(person)?.patternId ?? '', patternNames),
    },
    me: {
      fullOthers: managesTime(call),
      owner: outranks(call.me.role, 'owner'),
      settings: { scheduleAll, schedulePendingToPeers },
    },
    ...(personId &&
      !shown[0]?.isPeer && {
        bal: balancesOf(call, personId).map(({ name, color, left, taken }) => ({ name, color, left, taken })),
      }),
  }
}

/** Person-days with a review that waits, for who reviews them. */
function reviewFlags(call: ReadCall, shown: SeenPerson[], day: { from: string; to: string }) {
  const rows = new Map(shown.map(({ person }, r) => [person.id, r]))
  return call
    .records(Reviews)
    .find({ day, status: { in: ['open', 'asked', 'replied'] } })
    .filter(({ personId }) => answersFor(call, personId))
    .flatMap(({ personId, day: d }) => {
      const r = rows.get(personId)
      return r === undefined ? [] : [{ r, d }]
    })
}

type PatternOf = (person: SeenPerson['person']) => string | undefined

function isShown(call: ReadCall, show: string, patternOf: PatternOf) {
  const me = everyone(call).byId.get(call.me.id)
  const [, scope, id] = /^(team|dept|pattern|person):(.*)$/.exec(show) ?? []
  return ({ person, isPeer }: SeenPerson) => {
    if (scope === 'person') return person.id === id
    if (scope === 'team') return person.team === id
    if (scope === 'dept') return person.departmentIds.includes(id as string)
    if (scope === 'pattern') return !isPeer && patternOf(person) === id
    if (show !== 'mine') return true
    return (
      person.id === call.me.id || person.managerId === call.me.id || Boolean(me && isTeammate(me, person))
    )
  }
}

function groupLabels(call: ReadCall, group: ScheduleGrouping, patternName: PatternOf) {
  const depts = departmentNames(call)
  const labelsOf: Record<ScheduleGrouping, (person: SeenPerson['person']) => string[]> = {
    none: () => [],
    team: ({ team, function: work }) => [team || work || 'No team'],
    dept: ({ departmentIds }) => departmentIds.map(id => depts.get(id) ?? ''),
    pattern: person => [patternName(person) ?? ''],
  }
  return (person: SeenPerson['person']) => {
    const labels = labelsOf[group](person).filter(Boolean)
    return labels.length || group === 'none' ? labels : [OTHERS]
  }
}

const OTHERS = 'Others'
const lastOthers = (one: string, other: string) =>
  Number(one === OTHERS) - Number(other === OTHERS) || one.localeCompare(other)

function filterOptions(
  call: ReadCall,
  visible: SeenPerson[],
  patternOf: PatternOf,
  patternNames: Map<string, string>,
) {
  const depts = departmentNames(call)
  const people = visible.map(({ person }) => person)
  const inFull = visible.filter(({ isPeer }) => !isPeer).map(({ person }) => person)
  return {
    teams: counted(
      people.map(({ team }) => team),
      team => team,
    ),
    depts: counted(
      people.flatMap(({ departmentIds }) => departmentIds),
      id => depts.get(id),
    ),
    pats: counted(
      inFull.map(person => patternOf(person) ?? ''),
      id => patternNames.get(id),
    ),
  }
}

function counted(keys: string[], labelOf: (key: string) => string | undefined): ScheduleOption[] {
  const options = [...new Set(keys)].flatMap(id => {
    const label = id && labelOf(id)
    return label ? { id, label, n: keys.filter(key => key === id).length } : []
  })
  return options.sort((one, other) => one.label.localeCompare(other.label))
}

/** Values in the order in which they first came, each once. */
export function numbered<T>() {
  const places = new Map<string, number>()
  const list: T[] = []
  return {
    list,
    place(value: T) {
      const key = JSON.stringify(value)
      const known = places.get(key)
      if (known !== undefined) return known
      places.set(key, list.length)
      return list.push(value) - 1
    },
  }
}

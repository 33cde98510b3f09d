import { addDays, todayBd } from '../../../model/dates'
import type { GradeReason } from '../../../model/grades/person-grade'
import type { SplitLine } from '../../../model/grades/split-salary'
import type { PeopleEvents } from '../../../model/people/events'
import { isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { keptWhile } from '../../kernel/kept-while'
import { kind, type Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'

/** What somebody is on the ladder and earns a month, from one day on. */
export interface GradeState {
  framework: string
  /** of the framework, as it was then */
  version: number
  /** id of the level */
  level: string
  title: string
  reason: GradeReason
  effective: string
  gross: number | null
  basic: number | null
  /** the parts of the gross */
  lines: SplitLine[]
}

/** One line of somebody's grade history. What was removed stays on it. */
export interface GradeEntry extends GradeState {
  personId: string
  /** who recorded or approved it; nobody for what a move brought along */
  by: string
  at: string
  note: string
  /** job title that begins with it */
  newTitle: string
  /** the one that it replaced, once it counts */
  formerTitle?: string
  /** the document filed about it */
  letter: string
  /** other pay was decided since: a letter that isn't written by then never is */
  isReplaced?: boolean
  removed?: { by: string; at: string; why: string }
  /** removed after its day came: what it paid stays their usual pay, until something else is put down */
  stillPays?: boolean
}

export const GradeEntries = kind<GradeEntry>('grade_entry', {
  area: 'grades',
  scoped: true,
  about: 'personId',
  columns: ['personId', 'effective', 'removed.at'],
  indexes: [['personId', 'effective'], ['effective']],
})

/** The entry in force, by person: kept beside the history, so that lists of thousands needn't read it. */
export const CurrentGrades = kind<GradeState & { entry: string }>('person_grade', {
  area: 'people',
  about: 'id',
})

/** What counts of somebody's history, the oldest first; of one day, what was recorded later holds. */
export const entriesOf = (call: ReadCall, personId: string) =>
  call
    .records(GradeEntries)
    .find({ personId }, { by: 'effective' })
    .filter(({ removed }) => !removed)

/** The newest of those, or of those that count by a day: others who save would wait while thousands read all of theirs. */
export const lastEntry = (call: ReadCall, personId: string, day?: string) =>
  call
    .records(GradeEntries)
    .first(
      { personId, ...(day && { effective: { to: day } }), 'removed.at': null },
      { by: 'effective', down: true },
    )

export const entryOn = (entries: Rec<GradeEntry>[], day: string) =>
  entries.findLast(({ effective }) => effective <= day)

/** Everybody who works here and has a grade. */
export const gradesNow = keptWhile([People, CurrentGrades], call => {
  const { byId } = everyone(call)
  const grades = call.records(CurrentGrades).find()
  return new Map(
    grades.flatMap(grade => {
      const person = byId.get(grade.id)
      return person && isOnStaff(person) ? [[grade.id, grade]] : []
    }),
  )
})

/** The same on a day to come: whoever is promoted until then counts as such. */
export function gradesOn(call: ReadCall, day: string) {
  const grades = new Map<string, GradeState>(gradesNow(call))
  for (const entry of entriesToCome(call))
    if (entry.effective <= day && grades.has(entry.personId)) grades.set(entry.personId, stateOf(entry))
  return grades
}

/** What was decided and doesn't count yet, the nearest first. */
export const entriesToCome = (call: ReadCall, after = todayBd(call.now)) =>
  call
    .records(GradeEntries)
    .find({ effective: { from: addDays(after, 1) } }, { by: 'effective' })
    .filter(({ removed }) => !removed)

export function addEntry(
  call: ChangeCall,
  entry: Omit<GradeEntry, 'by' | 'at' | 'letter' | 'newTitle'> & {
    newTitle?: string
    id?: string
    by?: string
    /** when it was decided, where that was before it's put down */
    at?: string
  },
) {
  const added = call
    .records(GradeEntries)
    .add({ newTitle: '', letter: '', by: call.me.id, at: call.now.toISOString(), ...entry })
  if (added.effective <= todayBd(call.now)) takeEffect(call, added)
  else {
    const at = new Date(`${added.effective}T00:00:00+06:00`)
    call.later(effectiveDay, { day: added.effective }, { at, key: added.effective })
  }
  return added
}

/** Says it anew where a part of it was wrong. */
export function correctEntry(
  call: ChangeCall,
  { id, rev: _rev, seq: _seq, ...entry }: Rec<GradeEntry>,
  corrected: Partial<GradeEntry>,
  why: string,
) {
  const removed = { by: call.me.id, at: call.now.toISOString(), why }
  call.records(GradeEntries).change(id, { removed }, why)
  return addEntry(call, { ...entry, ...corrected })
}

/** Grades and job titles change at midnight in Dhaka. */
export const effectiveDay = job<{ day: string }>('grades.effective', {
  run(call, { day }) {
    const { byId } = everyone(call)
    for (const entry of call.records(GradeEntries).find({ effective: day }))
      if (hasGoneBy(day, byId.get(entry.personId))) strikeOut(call, entry)
      else takeEffect(call, entry)
  },
})

const hasGoneBy = (day: string, person?: Person) => Boolean(person?.lastDay) && (person?.lastDay ?? '') < day

/** It never comes to count, also should they be hired again later. */
function strikeOut(call: ChangeCall, { id, removed }: Rec<GradeEntry>) {
  const why = LEFT_BEFORE
  if (!removed)
    call.records(GradeEntries).change(id, { removed: { by: '', at: call.now.toISOString(), why } }, why)
}

const LEFT_BEFORE = 'They left before this day'

/** Who stays longer has what was decided for the days since what was their last one. */
export function countAfterAll(call: ChangeCall, { person, before }: PeopleEvents['person.staysLonger']) {
  const { lastDay } = call.records(People).need(person)
  const effective = { from: addDays(before, 1), ...(lastDay && { to: lastDay }) }
  for (const { id, removed } of call.records(GradeEntries).find({ personId: person, effective }))
    if (removed?.by === '' && removed.why === LEFT_BEFORE)
      takeEffect(call, call.records(GradeEntries).change(id, { removed: undefined }, 'They stayed longer'))
}

function takeEffect(call: ChangeCall, { id, personId, effective, newTitle, removed }: Rec<GradeEntry>) {
  const current = settle(call, personId)
  // an increment from the same day leaves the title of a promotion standing
  if (removed || !newTitle || current?.effective !== effective) return
  const { jobTitle: formerTitle } = call.records(People).need(personId)
  if (formerTitle === newTitle) return
  call.records(GradeEntries).change(id, { formerTitle })
  call.records(People).change(personId, { jobTitle: newTitle }, 'A new grade')
}

/** Notes which entry is in force today. */
export function settle(call: ChangeCall, personId: string) {
  const grades = call.records(CurrentGrades)
  const current = lastEntry(call, personId, todayBd(call.now))
  if (current) grades.put({ id: personId, entry: current.id, ...stateOf(current) })
  else if (grades.get(personId)) grades.remove(personId)
  return current
}

const stateOf = ({
  framework,
  version,
  level,
  title,
  reason,
  effective,
  gross,
  basic,
  lines,
}: GradeState): GradeState => ({
  framework,
  version,
  level,
  title,
  reason,
  effective,
  gross,
  basic,
  lines,
})

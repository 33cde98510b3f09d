/*
 * Works out who would move to another pattern from a given day, and carries that move out.
 * whoChanges writes nothing: it plans the day twice, by the rules as they stand and with the
 * requested ones added under a placeholder id, and sorts the people reached into changes,
 * unchanged and skipped. assignPattern runs that same preview on its own request, uses the result
 * for the consents and checks, and then adds or ends rules. The preview has to come before those
 * writes, since afterwards nobody would seem to move.
 */
import { addDays, daysOf, todayBd } from '../../../model/dates'
import { type Person, positionOn } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import { dayPlanner, type PatternRule, reaches } from '../../../model/time/day-plan'
import type { AssignRequest, PreviewRequest, ServedWhoChanges } from '../../../model/time/patterns-board'
import { plural, pluralWord } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, scopeOf } from '../../people'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { answersFor, isTimeAdmin } from '../rights'
import { endOn } from './end-rule'
import { NightConsents, PatternRules, Patterns, patternNames } from './pattern-records'
import { addRule, rulesWith, sourceText, takesOver } from './pattern-rules'
import { isNightWork, patternWarnings } from './pattern-warnings'
import { checkReachesOthers, checkStart, hoursChanged, patternOn } from './save-pattern'

/** Who would move to a pattern, who keeps their own and why, and what to check first. */
export function whoChanges(call: ReadCall, request: PreviewRequest): ServedWhoChanges {
  const { scope, keys, from, to } = request
  const calendar = companyCalendar(call)
  // A pattern sent along in the request goes by UNSAVED, and its body joins the calendar as a
  // version from `from` on. For a stored pattern the tried rules name the stored id instead, so
  // they don't use that extra version.
  const patternId = request.pattern ? UNSAVED : request.patternId
  const body = request.pattern ?? patternOn(call, request.patternId, from)
  const temporary = Boolean(to) && scope !== 'person'
  const tried = keys.map(key => ({ id: UNSAVED, patternId, scope, key, from, to, temporary }))
  const versions = [...calendar.versions, { patternId: UNSAVED, from, body }]
  const then = dayPlanner({ ...calendar, versions, rules: rulesWith(call, tried) })
  const names = patternNames(call)

  const reached = staff(call).filter(person =>
    tried.some(rule => reaches(rule, person.id, positionOn(person, from))),
  )
  const outcomes = reached.map(person => {
    const who = { personId: person.id, name: person.name }
    // who may give a pattern to a group gives it to all of it, themselves included
    const why = scope === 'person' ? whyNot(call, person) : ''
    if (why) return { skipped: { ...who, why } }
    const planned = plannedPerson(person)
    const [before, after] = [calendar.ruleOn(planned, from), then.ruleOn(planned, from)]
    // Patterns are compared, not rules, so somebody who already has this pattern through a group
    // is unchanged too.
    if (before?.patternId === patternId) return { unchanged: { ...who, why: 'Already on it' } }
    // The tried rules carry the id UNSAVED, so any other winner means the request makes no
    // difference to this person on that day. With a department request, for example, somebody
    // whose personal rule still wins ends up here.
    if (after?.id !== UNSAVED)
      return {
        unchanged: {
          ...who,
          why: after?.scope === 'person' ? 'Has their own pattern' : 'Another rule comes first',
        },
      }
    const name = names.get(before?.patternId ?? '') ?? 'no pattern'
    return { changes: { ...who, old: { name, source: { label: before ? sourceText(call, before) : '' } } } }
  })

  const changes = outcomes.flatMap(({ changes }) => changes ?? [])
  const unchanged = outcomes.flatMap(({ unchanged }) => unchanged ?? [])
  // Consent is asked only for those who move, so a woman who is reached but keeps her hours isn't
  // listed.
  const moving = new Set(changes.map(({ personId }) => personId))
  const consents = call.records(NightConsents)
  return {
    changes,
    unchanged,
    skipped: outcomes.flatMap(({ skipped }) => skipped ?? []),
    warnings: patternWarnings(body),
    consentNeeded: isNightWork(body)
      ? reached
          .filter(({ id, gender }) => moving.has(id) && gender === 'Female' && !consents.get(id))
          .map(({ id, name }) => ({ personId: id, name }))
      : [],
    sentence: [
      `Move ${plural(changes.length, 'person', 'people')}`,
      unchanged.length && `${unchanged.length} ${pluralWord(unchanged.length, 'keeps', 'keep')} theirs`,
    ]
      .filter(Boolean)
      .join('; '),
  }
}

/** Gives a pattern to people from a day on, and tells those who move. */
export function assignPattern(call: ChangeCall, { consent, ...request }: AssignRequest) {
  const { patternId, scope, keys, from, to } = request
  if (call.records(Patterns).need(patternId).archived) refuse('This pattern is archived. Choose another.')
  if (!keys.length) refuse("Choose who it's for.")
  if (to && to < from) refuse('The last day comes before the first.')
  if (scope !== 'person' && !isTimeAdmin(call))
    refuse('You can give patterns to people who report to you.', 'forbidden')
  checkStart(call, from)

  const { changes, skipped, consentNeeded } = whoChanges(call, request)
  // Ids in `consent` that nobody asked for are ignored. One needed id that is absent refuses the
  // whole request before any consent is recorded.
  const missing = consentNeeded.filter(({ personId }) => !consent.includes(personId))
  if (missing.length)
    refuse(`Night work needs her agreement first: ${missing.map(({ name }) => name).join(', ')}.`)
  // Kept under the person's own id, which is where whoChanges looks, so a later night pattern
  // doesn't ask again.
  for (const { personId } of consentNeeded)
    call.records(NightConsents).put({ id: personId, by: call.me.id, at: call.now.toISOString() })

  if (scope !== 'person')
    checkReachesOthers(
      call,
      changes.map(({ personId }) => personId),
    )
  const left = new Set(skipped.map(({ personId }) => personId))
  const { rules } = companyCalendar(call)
  const ofGroups = rules.filter(rule => rule.scope !== 'person')
  // Settled people already have the pattern for the whole span and need no write. Being listed as
  // unchanged isn't enough for that: if their rule ends on 30 June and the request has no last
  // day, they still get a new rule.
  const isSettled = scope === 'person' ? staysAnyway(call, request, rules) : () => false
  // Here only the group rules are planned: if they alone give the pattern, ending the personal
  // rules does the job. A request with a last day can't go this way, because an ended rule doesn't
  // come back afterwards.
  const isBack = scope === 'person' && !to ? staysAnyway(call, request, ofGroups) : () => false
  for (const key of keys.filter(key => !left.has(key) && !isSettled(key)))
    if (isBack(key)) endOwnHours(call, key, from)
    else
      addRule(call, {
        patternId,
        scope,
        key,
        from,
        to: to ?? null,
        temporary: Boolean(to) && scope !== 'person',
      })
  const changed = changes.map(({ personId }) => personId)
  hoursChanged(call, changed, { id: patternId, from })
  return { changed, skipped }
}

/**
 * Who is on a pattern by these rules already, for as long as they are to be. A rule of their own would only keep them from
 * what their team is given later.
 */
function staysAnyway(call: ReadCall, { patternId, from, to }: PreviewRequest, rules: PatternRule[]) {
  const { ruleOn } = dayPlanner({ ...companyCalendar(call), rules })
  const { byId } = everyone(call)
  const today = todayBd(call.now)
  // A start in the past must match on each day up to today: from 1 June with today 4 June, the
  // days from the 1st to the 4th are planned. A later start needs just its first day.
  const days = daysOf(from, from > today ? from : today)
  // Tells whether a rule holds for the rest of the request. One that ends on 30 June covers a
  // request to 15 June but not an open one. One without an end holds unless a rule starting after
  // `from`, within the request, takes it over.
  const lasts = remembered((rule: PatternRule) =>
    rule.to
      ? Boolean(to && to <= rule.to)
      : !rules.some(other => other.from > from && (!to || other.from <= to) && takesOver(other, rule)),
  )
  return (personId: string) => {
    const person = byId.get(personId)
    const followed = days.map(day => person && ruleOn(plannedPerson(person), day))
    const now = followed.at(-1)
    return followed.every(rule => rule?.patternId === patternId) && Boolean(now && lasts(now))
  }
}

/** After other hours for a while, somebody is back with their team. */
function endOwnHours(call: ChangeCall, key: string, from: string) {
  const lastDay = addDays(from, -1)
  // With `from` 10 June, a rule running since 1 June now ends on 9 June, and one starting on 10
  // June is removed by endOn. Rules already over are passed by, since endOn would overwrite their
  // last day with a later one.
  for (const rule of call.records(PatternRules).find({ scope: 'person', key }))
    if (rule.from <= from && (!rule.to || rule.to > lastDay)) endOn(call, rule, lastDay)
}

/** Why the caller may not change somebody's pattern; empty when they may. */
export function whyNot(call: ReadCall, { id }: Readonly<Rec<Person>>) {
  // The caller's own id is looked at only after both rights fail, so somebody with the whole
  // 'time' scope can change their own hours.
  if (scopeOf(call, id, 'time') === 'all' || answersFor(call, id)) return ''
  return id === call.me.id ? 'Your own hours are set by somebody else' : "Doesn't report to you"
}

/**
 * Marks both the tried rules and a pattern that has no id yet. It can stand below its uses because
 * they run only when whoChanges is called.
 */
const UNSAVED = 'unsaved'

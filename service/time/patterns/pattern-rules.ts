import { addDays, todayBd } from '../../../model/dates'
import { byPrecedence, type PatternRule } from '../../../model/time/day-plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames, everyone } from '../../people'
import { type MadeRule, PatternRules } from './pattern-records'

/** The rules that still decide some day from today on, in the order in which they are tried. */
export function currentRules(call: ReadCall) {
  const today = todayBd(call.now)
  const rules = call
    .records(PatternRules)
    .find()
    .filter(({ from, to }) => !to || (to >= today && to >= from))
    .sort(byPrecedence)
  return rules.filter(
    (rule, place) =>
      !rules.slice(0, place).some(earlier => earlier.from <= today && takesOver(earlier, rule)),
  )
}

/** Whether a rule for the same people takes over from another for good once it begins. */
export const takesOver = (rule: PatternRule, other: PatternRule) =>
  rule.scope === other.scope && rule.key === other.key && !rule.to && !rule.temporary && !other.temporary

type NewRule = Pick<PatternRule, 'patternId' | 'scope' | 'key' | 'from' | 'to' | 'temporary'>

export function addRule(call: ChangeCall, rule: NewRule) {
  const rules = call.records(PatternRules)
  const { before, after, again } = placeOf(call, rule)
  if (again) rules.remove(again.id)
  const added = rules.add({ ...rule, sort: before.length, by: call.me.id })
  renumber(call, [...before, added, ...after])
  return added
}

/** All rules as they would be with these. */
export function rulesWith(call: ReadCall, added: (NewRule & { id: string })[]): PatternRule[] {
  const placed = added.map(rule => ({ rule, ...placeOf(call, rule) }))
  const replaced = new Set(placed.map(({ again }) => again?.id))
  return [
    ...call
      .records(PatternRules)
      .find()
      .filter(({ id }) => !replaced.has(id)),
    ...placed.map(({ rule, before, after: [next] }) => ({
      ...rule,
      sort: next ? next.sort - 0.5 : (before.at(-1)?.sort ?? 0) + 1,
    })),
  ]
}

/** Where a rule comes into the order: temporary hours on top, a lasting one above what it takes over from. */
function placeOf(call: ReadCall, rule: NewRule) {
  const { scope, key } = rule
  const group = call
    .records(PatternRules)
    // somebody's own rules never compete with those of others
    .find(scope === 'person' ? { scope, key } : { scope })
    .filter(({ temporary }) => Boolean(temporary) === Boolean(rule.temporary))
    .sort(byPrecedence)
  const same = group.filter(other => other.key === key)
  const again = same.find(({ from, to }) => from === rule.from && (to ?? null) === (rule.to ?? null))
  const others = group.filter(other => other !== again)
  const next = rule.temporary ? others[0] : same.find(other => other !== again)
  const place = next ? others.indexOf(next) : others.length
  return { before: others.slice(0, place), after: others.slice(place), again }
}

/** The pattern of everyone who is given no other. */
export const defaultPattern = (call: ReadCall) =>
  currentRules(call).findLast(({ scope, temporary }) => scope === 'company' && !temporary)?.patternId

/** Puts the rules of one group in a new order, from today on. */
export function orderRules(call: ChangeCall, ids: string[]) {
  const moved = ids.map(id => call.records(PatternRules).need(id))
  const [first] = moved
  if (!first) return
  const isTogether = (rule: PatternRule) =>
    rule.scope === first.scope && Boolean(rule.temporary) === Boolean(first.temporary)
  if (!moved.every(isTogether)) refuse('Only rules of one kind can be put in order.')
  const places = moved.map(({ sort }) => sort).sort((one, other) => one - other)
  for (const [index, rule] of moved.entries()) {
    const sort = places[index] as number
    if (rule.sort !== sort) changeFromToday(call, rule, { sort })
  }
}

/** The hours of a department go with its people into another one, unless that one has hours of its own. */
export function moveDepartmentRules(call: ChangeCall, from: string, into: string, day: string) {
  const own = currentRules(call).filter(({ scope, key }) => scope === 'dept' && key === into)
  for (const rule of call.records(PatternRules).find({ scope: 'dept', key: from }))
    if (!own.some(({ temporary }) => Boolean(temporary) === Boolean(rule.temporary)))
      changeFrom(call, rule, { key: into }, day)
}

/** Days that are over keep what a rule said for them. With the same pattern as before it stays as old as it is. */
export const changeFromToday = (call: ChangeCall, rule: Rec<MadeRule>, change: RuleChange) =>
  changeFrom(call, rule, change, todayBd(call.now))

type RuleChange = Partial<Pick<PatternRule, 'patternId' | 'key' | 'sort'>>

function changeFrom(call: ChangeCall, rule: Rec<MadeRule>, change: RuleChange, day: string) {
  const rules = call.records(PatternRules)
  const made = change.patternId
    ? { since: undefined, by: call.me.id }
    : { since: rule.since ?? rule.from, by: rule.by }
  if (rule.from >= day) rules.change(rule.id, { ...change, ...made })
  else if (!rule.to || rule.to >= day) {
    rules.change(rule.id, { to: addDays(day, -1) })
    rules.add({ ...rule, ...change, ...made, id: undefined, from: day })
  }
}

function renumber(call: ChangeCall, rules: (PatternRule & { id: string })[]) {
  for (const [sort, rule] of rules.entries())
    if (rule.sort !== sort) call.records(PatternRules).change(rule.id, { sort })
}

/** For whom a rule is: "Nusrat Jahan", "Production", "Driver". */
export function ruleLabel(call: ReadCall, { scope, key }: Pick<PatternRule, 'scope' | 'key'>) {
  if (scope === 'person') return everyone(call).nameOf(key)
  if (scope === 'dept') return departmentNames(call, { past: true }).get(key) ?? 'A former department'
  return scope === 'company' ? 'Everyone' : key
}

/** Why a pattern reaches somebody: "set for them", "team Sewing". */
export function sourceText(call: ReadCall, rule: PatternRule) {
  const label = ruleLabel(call, rule)
  const source = {
    person: 'set for them',
    team: `team ${label}`,
    dept: `department ${label}`,
    title: `job title ${label}`,
    type: label.toLowerCase(),
    company: rule.temporary ? 'everyone' : 'company default',
  }[rule.scope]
  return rule.temporary ? `${source} (temporary)` : source
}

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

/** Where a rule comes into the order: temporary hours on top, a lasting one above what it takes over from. */
export function addRule(
  call: ChangeCall,
  rule: Pick<PatternRule, 'patternId' | 'scope' | 'key' | 'from' | 'to' | 'temporary'>,
) {
  const rules = call.records(PatternRules)
  const group = rules
    .find({ scope: rule.scope })
    .filter(({ temporary }) => Boolean(temporary) === Boolean(rule.temporary))
    .sort(byPrecedence)
  const same = group.filter(({ key }) => key === rule.key)
  const again = same.find(({ from, to }) => from === rule.from && (to ?? null) === (rule.to ?? null))
  if (again) rules.remove(again.id)
  const above = rule.temporary ? group[0] : (same.find(other => other !== again) ?? undefined)
  const added = rules.add({ ...rule, sort: group.length, by: call.me.id })
  const others = group.filter(other => other !== again)
  const place = above ? others.indexOf(above) : others.length
  renumber(call, [...others.slice(0, place), added, ...others.slice(place)])
  return added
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

import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { isJustBefore } from '../after-answer/how-it-stands'
import { justLookedUp, lastSkill } from '../after-answer/last-used'
import { lastTold } from '../after-answer/points-told'
import { changes } from '../changes'
import type { Use } from '../engine'
import { matches } from '../reading/match-skill'
import { meant } from '../reading/meant'
import { asks, saysLittle, wordsOf } from '../reading/read-words'
import { saidFor } from '../reading/said-for'
import { slotsOf, takesPlace, timesOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import type { Thinking } from '../thinking'
import { clockOf } from './company-clock'
import { daysIn } from './read-days'
import { timesCompared } from './times-compared'

/** "More than last month?": looked up for both times, one below the other. */
export function forBothTimes(thinking: Thinking): Use[] {
  const { call, turn, index, request, last, read } = thinking
  const compared = timesCompared(request)
  if (!compared) return []
  const { what, than } = compared
  const before = isJustBefore(turn, last) ? lastSkill(thinking) : undefined
  // "late kom?" after a question about who is late is about them, too
  // it holds any two times against each other, so only what is asked tells which figures
  const isComparer = turn.skills.some(({ comparedBy }) => comparedBy?.skill === before?.name)
  const goesOn =
    before &&
    !(isComparer && what) &&
    wordsOf(what).every(word => saysLittle(word) || index.wordsOf.get(before)?.has(word.stem))
  const anew = what ? meant({ call, turn }, matches(call, index, read(`${what} ${than}`))) : undefined
  // after rent, “less on electricity than in November?” names another cost
  const isSame = last && anew?.skill.name === last.skill
  const asked = goesOn ? (isSame ? { ...last, values: { ...last.values, ...anew.values } } : last) : anew
  const skill = turn.skills.find(one => one === asked?.skill || one.name === asked?.skill)
  const time = slotsOf(skill).find(([, { kind }]) => isTime(kind))?.[0]
  if (!asked || !skill || !time || changes(call, skill)) return []
  // "Salaries in October?", "more than last month?": October was asked about
  const told = goesOn ? (timeTold(thinking, { skill, values: asked.values }) ?? '') : ''
  const now =
    compared.now ??
    (told && !isSameTime(call, told, than)
      ? told
      : (compared.usual ?? lastPaid(call, skill, than) ?? compared.running))
  const [, other] = timesOf(skill).map(([name]) => name)
  if (isComparer && goesOn && now && other)
    return [toUse(skill, { ...asked.values, [time]: now, [other]: than })]
  const inOne = now && comparedInOne(thinking, skill, asked.values, { now, than })
  if (inOne) return [inOne]
  return [now, than].map(when => toUse(skill, { ...asked.values, ...(when && { [time]: when }) }))
}

/** Of which time the last answer is: the one that was asked about, or else the one that the answer names. */
export function timeTold(
  { call, turn }: Thinking,
  { skill, values }: { skill: Skill; values: Use['values'] },
) {
  const [time] = timesOf(skill).flatMap(([name]) => values[name] ?? [])
  return time === undefined ? skill.comparedBy && timeToldIn(call, lastTold(turn.messages)) : String(time)
}

function timeToldIn(call: ReadCall, text: string) {
  const [first = ''] = text.split('\n')
  const [time, ...others] = daysIn(first, clockOf(call))
  return time && !others.length ? first.slice(time.at, time.end) : undefined
}

/** "What was the profit?", "which was the worst month?": that of profit, though what compares months takes sales for granted. */
export function measuredAsTold(thinking: Thinking, use: Use): Use {
  const before = justLookedUp(thinking)
  const { skill, about } = before?.skill.comparedBy ?? {}
  const { takes = {} } = thinking.turn.skills.find(({ name }) => name === use.skill) ?? {}
  const says = ['about', 'what', 'customer', 'kinds'].some(name => use.values[name])
  if (!before || !about || skill !== use.skill || !takes.about || says) return use
  const { what } = before.values
  return { ...use, values: { ...use.values, about, ...(takes.what && what ? { what } : {}) } }
}

/** Where a skill holds both times against each other, it tells each of them as well. */
export function comparedInOne(
  thinking: Thinking,
  { comparedBy }: Skill,
  asked: Use['values'],
  { now, than }: Record<'now' | 'than', string>,
): Use | undefined {
  const compares = thinking.turn.skills.find(({ name }) => name === comparedBy?.skill)
  if (!compares) return undefined
  const said = saidFor(thinking, compares, kind => kind === 'choice')
  const before = slotsOf(compares).flatMap(([name, { options }]) => {
    const value = asked[name]
    return value && (!options || options[String(value)]) ? [[name, value]] : []
  })
  const values = { about: comparedBy?.about, ...Object.fromEntries(before), ...said }
  const [when = '', other = ''] = timesOf(compares).map(([name]) => name)
  return toUse(compares, { ...values, [when]: now, [other]: than })
}

/** "Ei mashe koyta lead jitsi goto masher tulonay": the same of what was understood in other words */
export function withBothTimes(thinking: Thinking, uses: Use[]): Use[] {
  const { call, turn, index, request } = thinking
  const [use, ...others] = uses
  const compared = timesCompared(request)
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const time = slotsOf(skill).find(([, { kind }]) => isTime(kind))?.[0]
  if (!use || others.length || !compared?.what || !skill || !time) return uses
  // "Did we spend less on rent in December than in November?"
  const inOne =
    compared.now && comparedInOne(thinking, skill, use.values, { now: compared.now, than: compared.than })
  if (inOne) return [inOne]
  if (skill.comparedBy || turn.skills.some(one => one.comparedBy?.skill === skill.name))
    return [heldAgainst(thinking, use)]
  // "who earns more than 50,000?", but not “production's pay, more than in December?”
  const isOfPlace = slotsOf(skill).some(([name, slot]) => use.values[name] && takesPlace(slot))
  if (changes(call, skill) || (index.wordsOf.get(skill)?.has('than') && !isOfPlace)) return uses
  const now = compared.now ?? compared.usual ?? lastPaid(call, skill, compared.than) ?? compared.running
  return [now, compared.than].map(when => toUse(skill, { ...use.values, ...(when && { [time]: when }) }))
}

/** "Did we earn more than last month?": that is held against this one. */
export function heldAgainst(thinking: Thinking, use: Use): Use {
  const { call, turn, request } = thinking
  const { what = '', usual, than = '', now: named } = timesCompared(request) ?? {}
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const now =
    named ?? ((than && toldInstead(thinking, use, { what, than })) || (usual ?? lastPaid(call, skill, than)))
  const isFor = turn.skills.some(({ comparedBy }) => comparedBy?.skill === use.skill)
  if (!now || !isFor || use.values.other) return use
  const [when = '', other = ''] = timesOf(skill).map(([name]) => name)
  return { ...use, values: { ...use.values, [when]: now, [other]: than } }
}

/** "Why is Sumi's pay lower than in December?": that of the running month is still to come. */
const lastPaid = (call: ReadCall, skill: Skill | undefined, than: string) =>
  than && timesOf(skill)[0]?.[1].kind === 'month' && !isSameTime(call, than, 'last month')
    ? 'last month'
    : undefined

/** "What did Sumi get in November?", "why less than October?": November, as nothing but why is asked */
function toldInstead(thinking: Thinking, use: Use, { what, than }: { what: string; than: string }) {
  const before = justLookedUp(thinking)
  const time = before && timeTold(thinking, before)
  const isOfLast = before?.skill.comparedBy?.skill === use.skill
  const isOnlyWhy = wordsOf(what).every(word => saysLittle(word) || asks(word))
  return time && isOfLast && isOnlyWhy && !isSameTime(thinking.call, time, than) ? time : undefined
}

function isSameTime(call: ReadCall, ...times: string[]) {
  const [one, other] = times.map(time => daysIn(time, clockOf(call))[0])
  return one !== undefined && one.from === other?.from && one.to === other.to
}

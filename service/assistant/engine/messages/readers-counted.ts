/*
 * Replaces a counted group in an order with the names of its people. The text is first split into
 * group, number, order and rest; the group is then looked up, and names are put in only if exactly
 * that many people are found. Otherwise the turn stays as it is.
 */
import type { ReadCall } from '../../../kernel/call'
import { everyone, JOBS_CALLED, JOBS_IN_BANGLA } from '../../../people'
import { COUNT, countOf } from '../days/day-words'
import type { Turn } from '../engine'
import { groupNamed } from '../names/groups-named'
import { writtenSo } from '../reading/written-so'
import { TELLS } from './not-for'

/**
 * "Tell both supervisors …", "dui supervisor ke bolo …": by their names, where just as many have that job among those whom the asker leads,
 * or else in the company.
 */
export function withReadersCounted(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const counted = said?.who === 'person' ? readersCounted(said.text) : undefined
  if (!said || !counted) return turn
  const { group, many, order, rest } = counted
  // The asker is not counted; an unknown group gives an empty list, which can never match a number
  // above one.
  const all = (groupNamed(call, group)?.people() ?? []).filter(id => id !== call.me.id)
  const team = groupNamed(call, 'my team')
  // The team goes first: if two of five supervisors are the asker's, “both supervisors” means
  // those two.
  const people = [all.filter(id => team?.has(id)), all].find(({ length }) => length === many)
  if (!people) return turn
  const names = people.map(everyone(call).nameOf)
  // Only the English pattern has an order group. Without it the names go in front of “ke”, and
  // rest brings its own space.
  const text = order ? `${order} ${names.join(' and ')}${rest}` : `${names.join(' ar ')} ke${rest}`
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] }
}

/** Whom such an order is for, such as “both supervisors” */
export function readersCounted(text: string) {
  const {
    order,
    count = '',
    both,
    team,
    jobs = '',
    rest = '',
  } = (COUNTED.exec(text) ?? COUNTED_IN_BANGLA.exec(text))?.groups ?? {}
  // The “s” is taken off here and put back below, so “supervisor” and “supervisors” both end as
  // “supervisors”.
  const job = /[a-z]/i.test(jobs) ? jobs.replace(/s$/i, '') : JOBS_IN_BANGLA[jobs.normalize('NFC')]
  const many = both ? 2 : countOf(count)
  const group = team ?? (job && `${job}s`)
  return group && many > 1 ? { group, many, order, rest } : undefined
}

const JOB = `(?:line (?:leader|chief)|manager|${JOBS_CALLED})`
/**
 * “Tell my three line leaders to come” gives the order “tell”, the count “three”, the jobs “line
 * leaders” and the rest “ to come”.
 */
const COUNTED = writtenSo(
  `^(?<order>${TELLS.replace('(?<verb>', '(?:')}) (?:(?:all|the|my|our|those) )*(?:(?<both>both)|(?<count>${COUNT.slice(1, -1)}))(?: of)?(?: (?:the|my|our))* (?:(?<jobs>(?:\\p{L}+ )?${JOB}s)|(?<team>\\p{L}+) (?:people|guys|girls|men|women|staff))(?<rest>(?!\\p{L}).*)$`,
)
const FEW = 'dui|du|tin|char|pach|দুই|দু|তিন|চার|পাঁচ|[2-5২-৫]'
const JON = '(?: ?(?:jon|ta|জন|টা))?'
const WHOSE = '(?:(?:amar|amader|আমার|আমাদের) )?'
const JOB_IN_BANGLA = `(?<jobs>${JOB}|${Object.keys(JOBS_IN_BANGLA).join('|')})`
/**
 * Something must follow “ke”, so “dui supervisor ke” alone is no match.
 */
const COUNTED_IN_BANGLA = writtenSo(
  `^${WHOSE}(?:(?<count>${FEW})${JON} )${JOB_IN_BANGLA} ?(?:der|দের)? ?(?:ke|কে)(?:i|ই)?(?<rest> .+)$`,
)

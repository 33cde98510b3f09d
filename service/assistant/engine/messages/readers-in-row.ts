import type { ReadCall } from '../../../kernel/call'
import { AND, WEEKDAY } from '../days/day-words'
import { namedAlike, namedFirst, peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import { TELLS_IN_BANGLA } from './reader-named'

/**
 * "Tell Sumi Hasina and Moriom lunch at 1", "lunch at 1, tell Sumi Hasina n Moriom", "sumi hasina r moriom ke bolo …": the same with “and”
 * between all who are to read it.
 */
export function withRowJoined(call: ReadCall, text: string): string {
  const { tells, first = '', told, other = '' } = ALSO_THEM.exec(text)?.groups ?? {}
  if (tells && isOneName(call, first) && isOneName(call, other))
    return `${tells} ${first} and ${other} ${told}`
  const { verb, row, meant } = toldInRow(call, text)
  if (meant === 'all')
    return `${verb.replace(/^inform$/i, 'tell')} ${row.names.join(' and ')}${row.rest && `: ${row.rest}`}`
  // "Remind Rubel and Shirin needle check at 3"
  const isToDo = row.names.length > 1 && TO_DO.test(row.rest)
  if (/^remind$/i.test(verb) && !meant && row.names.length && !isToDo && SAYS_OF_WHAT.test(row.rest))
    return `remind ${row.names.join(' and ')} about ${row.rest}`
  const last = (TOLD_LAST.exec(text) ?? LET_KNOW.exec(text))?.groups
  const behind = last && rowIn(call, last.names ?? '')
  if (behind && isLoose(behind) && !behind.rest)
    return `${last.before}${behind.names.join(' and ')}${last.end}`
  return withRowJoinedInBangla(call, text)
}

/** "Tell Sumi Hasina come at 7" is for both, or tells Sumi of Hasina: each as it may be meant. */
export function eitherOfRow(call: ReadCall, text: string): string[] {
  const { verb, row, meant } = toldInRow(call, text)
  if (meant !== 'either') return []
  const { names, joined, rest } = row
  // those before the first who is named without anything between them
  const first = joined.indexOf(false, 1)
  const [readers, others] = [names.slice(0, first).join(' and '), names.slice(first).join(' and ')]
  return [
    `${verb} ${names.join(', ')}: ${rest}`,
    `${verb} ${readers} ${verb.toLowerCase() === 'ask' ? 'if' : 'that'} ${others} ${rest}`,
  ]
}

interface Row {
  names: string[]
  /** whether a comma or an “and” stands before each */
  joined: boolean[]
  rest: string
}

/** Whom a message is for that begins with several names: all of them, or the first, who is told of the others. */
function toldInRow(call: ReadCall, text: string): { verb: string; row: Row; meant?: 'all' | 'either' } {
  const { verb = '', said = '' } = TOLD_FIRST.exec(text)?.groups ?? {}
  const row = rowIn(call, said)
  const { joined, rest } = row
  if (!isLoose(row) || SAID_OF_THEM.test(rest)) return { verb, row }
  const isLastJoined = joined.at(-1)
  // “Hasina comes at 7”, but “Hasina and Moriom buyers at 7”
  if (MAY_BE_SAID_OF_THEM.test(rest)) return isLastJoined ? { verb, row, meant: 'either' } : { verb, row }
  const isOfLast = rest && !isLastJoined && joined.slice(1, -1).every(Boolean) && !ASKS.test(rest)
  return { verb, row, meant: isOfLast ? 'either' : 'all' }
}

function withRowJoinedInBangla(call: ReadCall, text: string) {
  const told = TOLD_IN_BANGLA.exec(text)
  if (!told) return text
  const before = text.slice(0, told.index)
  const begins = Array.from(before.matchAll(/[\p{L}\p{M}]+/gu), ({ index }) => index).slice(-MOST_WORDS)
  for (const at of begins) {
    const row = rowIn(call, before.slice(at))
    // "kal ashbe na Nusrat, Rubel ke bolo" may be for him alone
    const isApart = at > 0 && row.names.length < 3 && (isLoose(row) || before.includes(',', at))
    if (row.rest || row.names.length < 2 || isApart) continue
    return `${before.slice(0, at)}${row.names.join(' ar ')}${text.slice(told.index)}`
  }
  return text
}

/** Those whom a text names first, and what follows. */
function rowIn(call: ReadCall, text: string): Row {
  const row: Row = { names: [], joined: [], rest: text.trim() }
  while (row.names.length < MOST_READERS) {
    const { gap = '', and = '' } = (row.names.length && BETWEEN.exec(row.rest)?.groups) || {}
    if (row.names.length && !gap) break
    const next = row.rest.slice(gap.length)
    const name = ONE_NAME.map(form => form.exec(next)?.[0]).find(
      one => one && (isOneName(call, one) || (and && namedAlike(call, one).length > 0)),
    )
    if (!name || (!and && endsInFamilyName(call, [...row.names, name]))) break
    row.names.push(name)
    row.joined.push(Boolean(and))
    row.rest = next.slice(name.length)
  }
  return { ...row, rest: row.rest.trim() }
}

/** Several, with nothing between some of them */
const isLoose = ({ names, joined }: Row) => names.length > 1 && joined.includes(false, 1)

/** "Rokeya Begum" is one person, known or not, and no Rokeya beside another Begum. */
export const endsInFamilyName = (call: ReadCall, row: string[]) =>
  row.slice(1).some(name => !name.includes(' ') && !namedFirst(call, name.toLowerCase()))

export function isOneName(call: ReadCall, one: string) {
  const { people, isSure, isOther } = peopleNamed(call, one)
  return people.length > 0 && (isSure || (IN_BANGLA.test(one) && !isOther))
}

export const IN_BANGLA = /^[\u0980-\u09ff]/

const [MOST_READERS, MOST_WORDS] = [6, 12]
const END = "(?![\\p{L}\\p{M}\\p{N}'’])"
const WORD = `(?!(?:${AND}|ke|কে)${END})[\\p{L}\\p{M}]+${END}`
const ONE_NAME = [`^${WORD} ${WORD}`, `^${WORD}`].map(form => writtenSo(form))
const BETWEEN = writtenSo(
  `^(?<gap>(?<and>(?: ?(?:ke|কে))?(?:\\s*[,&+]\\s*(?:${AND}\\s+)?|\\s+(?:${AND}|nd)\\s+))|\\s+)`,
)

const TOLD_FIRST =
  /^(?:please |pls )?(?<verb>tell|ask|message|msg|text|inform|remind) (?<said>(?:[^:?]|:(?=\d))+)$/iu
const TOLD_LAST =
  /^(?<before>.*[\s,.;!।](?:tell|inform|notify|message|msg|text|let) )(?<names>\p{L}+(?:[\s,&+]+\p{L}+){1,9}?)(?<end>(?: (?:know|too|please|pls|about (?:it|this)))*[\s.!]*)$/isu
/** "Tell Sumi the bus is late. Also Hasina." */
const ALSO_THEM =
  /^(?<tells>(?:please |pls )?(?:tell|ask|message|text|inform|remind)) (?<first>\p{L}+) (?<told>[^.;]{3,300})[.;] (?:and )?also (?<other>\p{L}+(?: \p{L}+)?)[\s.!]*$/iu
const LET_KNOW =
  /^(?<before>(?:please |pls )?let )(?<names>\p{L}+(?:[\s,&+]+\p{L}+){1,9}?)(?<end> know .+)$/isu
const TOLD_IN_BANGLA = writtenSo(` ?(?:ke|কে) ${TELLS_IN_BANGLA}`)

/** "… Hasina is late", "… Hasina left": it is said of her. */
const SAID_OF_THEM =
  /^(?:(?:and|or|n|to|that|not|about|if|when|i|we|is|are|am|was|were|has|had|have|will|won'?t|can|can'?t|cannot|could|should|may|must|isn'?t|aren'?t|did|didn'?t|does|doesn'?t|need|want|say|said|know|came|went|left|got|took|er|r|ke|k|re|\p{L}+ed)(?![\p{L}\p{M}])|[^\p{L}\p{N}])/iu
const MAY_BE_SAID_OF_THEM =
  /^(?:late|absent|sick|ill|on|off|in|at|(?!thanks|this|yes)\p{L}+[^s\s]s)(?![\p{L}\p{M}])/iu
/** The day of a reminder may stand before what it is about, and nobody is reminded of “again”. */
const SAYS_OF_WHAT = writtenSo(
  `^(?!(?:${WEEKDAY}|today|tomorrow|tmrw?|tonight|later|again|now|please|pls|every|next|this|before|after|ke|er|r|কে|আজ|কাল)${END})\\p{L}(?!.*(?<!\\p{L})(?:to (?!\\d)|about|that|of)(?!\\p{L}))`,
)
/** "Remind Nusrat and Rubel to clean the machines on Sunday" */
const TO_DO = /(?:^| )to \p{L}/iu
const ASKS = /^(?:who|what|when|where|why|how|which)(?!\p{L})/iu

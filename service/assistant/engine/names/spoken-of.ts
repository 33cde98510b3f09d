import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { peopleTold } from '../after-answer/people-listed'
import { AND_MORE, LINK, lastTold, pointsTold } from '../after-answer/points-told'
import { sizesTold } from '../after-answer/sizes-told'
import type { Turn } from '../engine'
import { peopleNamed } from './people-named'

/** Whom “she” or “him” may mean after an answer */
export interface SpokenOf {
  likely: string[]
  others: string[]
  /** the others were only told along with it, such as whom to ask about Hasina's pay */
  isAside?: boolean
  /** nobody else can be meant: "tell Sumi's manager she is sick" */
  isSure?: boolean
  /** whom the questions before were about, the last first */
  before?: string[]
}

/**
 * "Who is Nusrat's manager?", "tell him …": whoever was asked for comes before whom the question named. Of "How much will Hasina
 * get?", which may be answered with whom to ask, "she" is Hasina all the same.
 */
export function spokenOf(call: ReadCall, turn: Turn, named: string[]): SpokenOf {
  const asked = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const own = everyone(call).nameOf(call.me.id)
  const told = peopleTold(call, turn).filter(name => !named.includes(name) && name !== own)
  // "Who sold the most?", "congratulate him": whoever stands first, as many say “him” and “her” of either
  if (told.length && !named.length && ASKS_FOR_FIRST.test(asked))
    return { likely: levelWithFirst(turn, told), others: [] }
  // "Who is Sumi's manager?" (you are), "tell her …": nobody writes to themselves
  // "Who can stand in for Nusrat?" (five could), "let Tanvir know she's away": one of five is no “she”
  const isAside = named.length > 0 && (!told.length || told.length > named.length || !ASKS_WHOM.test(asked))
  // "Who do I tell that …?" (Mizanur, or else Nusrat), "tell her"
  const [, orElse] = OR_ELSE.exec(lastTold(turn.messages)) ?? []
  const beside = orElse && !told.includes(orElse) ? [...named, orElse] : named
  return isAside ? { likely: named, others: told, isAside } : { likely: told, others: beside, isAside }
}
const OR_ELSE = /^If they can['’]t help, ask \*\*([^*]+)\*\*, your manager/m

/** Where three were late on 4 days each, nobody can tell which of them is “her”. */
function levelWithFirst({ messages }: Turn, names: string[]) {
  const told = lastTold(messages)
  const listed = pointsTold(told).filter(line => !AND_MORE.test(line))
  const lines = listed.map(line => line.replaceAll(LINK, '$1'))
  const sizes = sizesTold(told, lines, false) ?? []
  const level = names.filter(name => {
    const place = lines.findIndex(line => line.startsWith(name))
    return sizes[place] !== undefined && sizes[place] === sizes[0]
  })
  return level.length ? level : names.slice(0, 1)
}

/**
 * The one of them that a text means by its first “he” or “she”: after "is Rafiqul in?", "and Sharmin?", “he” is Rafiqul. Where nobody else
 * was spoken of, it may still be her, as some say “he” of everybody: Bangla has one word for both.
 */
export function meantOf(call: ReadCall, { likely, others, before = [] }: SpokenOf, text: string) {
  const gender = genderSaid(text)
  const fitting = [likely, others].map(names => names.filter(name => mayBe(call, name, gender)))
  const earlier = fitting.some(({ length }) => length)
    ? []
    : before.filter(name => genderOf(call, name) === gender).slice(0, 1)
  return [...fitting, earlier, likely, others].find(({ length }) => length === 1)?.[0]
}

export function genderSaid(text: string) {
  const [said, he] = /\b(?:(he|him|his|himself)|she|her|hers|herself)\b/i.exec(text) ?? []
  return he ? 'Male' : said && 'Female'
}

/** Where it isn't known, they may be either. */
export function mayBe(call: ReadCall, name: string, gender: string | undefined) {
  const known = gender && genderOf(call, name)
  return !known || known === gender
}

function genderOf(call: ReadCall, name: string) {
  const [only, ...others] = peopleNamed(call, name).people
  return !others.length && (only?.gender === 'Male' || only?.gender === 'Female') ? only.gender : undefined
}

const ASKS_FOR_FIRST = new RegExp(
  '^(?:and |so )?(?:who|which)(?!\\p{L}).*\\b(?:most|best|top|highest|longest|biggest)\\b|(?:sh?ob(?:ch|s)e?ye?|সবচেয়ে|সবচাইতে) (?:besh?i|bh?alo|valo|বেশি|ভালো?)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Whom do I ask about Hasina's pay?", "Nusrat er manager ke?", "ar tar boss?", "Sharmin er chuti ke approve korbe?" */
const ASKS_WHOM =
  /^ke |(?<![\p{L}\p{M}])(?:whom?|kake|কে|কাকে)(?![\p{L}\p{M}])| (?:ke|boss|manager|supervisor|বস|ম্যানেজার|সুপারভাইজার)[\s?.!]*$| ke (?:(?:approve|monjur|onumodon|cover|help|sahajjo) )?(?:kor|d[ei]|dekh)i?ben?[\s?.!]*$/iu

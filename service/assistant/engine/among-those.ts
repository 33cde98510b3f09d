/*
 * Answers two questions about the list in the assistant's latest told message without a fresh
 * lookup: whether one person stands in it, which gives a finished sentence, and who of its
 * applicants applied first or last, which gives a use of a skill. Both read names back out of the
 * links in that text, and return undefined where the question isn't of their kind.
 */
import type { Use } from './engine'
import { AND_MORE, LINK, pointsTold } from './most-of-those'
import { OF_THEM } from './of-them'
import { type Thinking, toUse } from './thinking'

/** "Who was absent this month?", "tader moddhe sumi ache?": whether somebody stands in the list that was just told. */
export function amongThose({ turn: { messages }, request }: Thinking): string | undefined {
  const [who, ...others] = request.people
  if (!who || others.length || !asksSo(request.text)) return undefined
  const list = messages.findLastIndex(said => said.who === 'skill')
  // one after the other may be asked about
  const since = messages.slice(list + 1).filter(said => said.who === 'person')
  // The current question is among these too, so a run of such questions keeps to one list, while
  // anything else said in between ends it.
  if (!since.every(({ text }) => asksSo(text))) return undefined
  const told = messages[list]?.text ?? ''
  const listed = pointsTold(told)
  if (!listed.some(line => OF_PEOPLE.test(line))) return undefined
  // The closing bracket makes the whole label count: “Sumi” doesn't find “[Sumi Akter]”.
  const found = listed.find(line => line.startsWith(`[${who.text}]`))
  if (found) return `Yes: ${found.replaceAll(LINK, '$1')}`
  return AND_MORE.test(listed.at(-1) ?? '')
    ? `${who.text} isn’t among those that I listed. There are more: the page that I named has them all.`
    : `No, ${who.text} isn’t among them.`
}

/** "Who among them applied last?", "eder moddhe ke sobar age abedon korse": of the applicants in the list that was just told. */
export function appliedOfThose({ turn: { messages, skills }, last, request }: Thinking): Use | undefined {
  const text = request.text.normalize('NFKC')
  const told = messages.findLast(({ who }) => who === 'skill')?.text ?? ''
  const skill = skills.find(({ name }) => name === 'hiring_applied')
  // A second question in a row ranges over the same applicants as the first, even if the answer in
  // between named fewer.
  const before = last?.skill === skill?.name && last?.values.those
  const those = before || Array.from(told.matchAll(APPLICANT), ([, name]) => name).join(', ')
  // 0 is first, 1 is last, -1 neither. “sobar age” fits FIRST, so end is 0 and “applied first” is
  // asked for. Where both fit, first wins.
  const end = [FIRST, LAST].findIndex(said => said.test(text))
  if (!skill || !those || end < 0 || !APPLIED.test(text) || !OF_THEM.test(text)) return undefined
  return toUse(skill, { those, end: end ? 'applied last' : 'applied first' })
}

const APPLICANT = /\[([^\]]{1,100})\]\(hiring:/g
/**
 * \b knows no Bangla letters, so these lookarounds keep a match to whole words. Pattern and text
 * both go through NFKC, or the same letter written in two ways wouldn't match.
 */
const inWords = (words: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')
const APPLIED = inWords('appl(?:y|ied)|a(?:be|bi)don|আবেদন')
const FIRST = inWords('first|earliest|(?:sh?obar|sh?obcheye) age|(?:সবার|সবচেয়ে) আগে|প্রথম|প্রথমে|prothom[e]?')
const LAST = inWords('last|latest|most recently|(?:sh?obar )?sh?esh?e|(?:sh?obar )?pore|শেষে|পরে')

const asksSo = (text: string) => AMONG_THEM.some(asked => asked.test(text.normalize('NFKC')))
const AMONG_THEM = [
  /\b(?:among|one of|in) (?:them|those|these|that list|the list)\b/i,
  new RegExp(
    '(?<![\\p{L}\\p{M}])(?:[teo]a?der|তাদের|এদের|ওদের) (?:mod?dh?[ey]|majh?e|মধ্যে|মাঝে) .*(?:ach?h?e|ase|as[ie]|chh?ilo?|আছে|ছিল)'.normalize(
      'NFKC',
    ),
    'iu',
  ),
]
const OF_PEOPLE = /^\[[^\]]+\]\(people:/

import type { Skill } from '../../../kernel/skill'
import { changes } from '../changes'
import type { Piece, Use } from '../engine'
import { goesOnAnyway } from '../goes-on-anyway'
import { likelySkillsFor } from '../learned'
import { isWish } from '../reading/is-wish'
import { asFor } from '../reading/match-skill'
import type { Request } from '../reading/read-request'
import { asks, comparable, denies, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { tellsToChange } from '../reading/wishes'
import type { Thinking } from '../thinking'
import { exceptionIn } from '../twists'
import { nearest } from '../unsure'
import { stays, withoutOnCards } from './dropped-from-cards'
import { whatStays } from './what-stays'

/**
 * "Don't close the job", "approve everything but Hasina's leave": what somebody rules out has all the words of a wish for it, and is
 * neither prepared nor offered.
 */
export function answerToRuledOut(thinking: Thinking, uses: Use[]): Piece[] {
  const { call, turn, index, request } = thinking
  const { text, words, isQuestion } = request
  const denied = DENIED.map(one => one.exec(text)).find(Boolean)
  const not = denied?.[0] ?? exceptionIn(text) ?? leftOutOfWish(request)
  // "notice dao: ID card chara dhoka jabe na" is what others are to read
  if (!not || isQuestion || (!denied && /: .*/s.exec(text)?.[0].includes(not))) return []
  const skills = uses.length
    ? turn.skills.filter(({ name }) => uses.some(({ skill }) => skill === name))
    : nearest(thinking)
  const changing = skills.filter(skill => changes(call, skill) && !isWritten(thinking, skill, uses, not))
  const [verb] = wordsOf(denied?.groups?.verb ?? '')
  const isOut = verb
    ? changing.some(skill => isAskedWith(thinking, skill, verb, not)) ||
      isLeftAlone(thinking, uses, verb, not)
    : skills[0]
      ? changing[0] === skills[0]
      : isWish(index, request)
  const cards = turn.cards ?? []
  const dropped = withoutOnCards(call, turn, whatIsOut(request, not, denied?.groups?.verb))
  if (dropped.length) return dropped
  if (!isOut) return []
  const waits = cards.length ? ` ${stays(cards)}` : ''
  // "PRO-10 cancel koro na, shudhu sombar koro"
  const also =
    denied && AT_END.test(not) && tellsToChange({ text: text.slice(denied.index + not.length) })
      ? ' If something else is to be done, tell me that by itself.'
      : ''
  // "Approve Hasina's leave, but don't approve Sumi's" wants something done as well
  if (denied && !tellsToChange({ text: text.slice(0, denied.index) }))
    return [
      {
        text: `${goesOnAnyway(request) ?? `All right, I leave that as it is.${whatStays(turn)}`}${also}${waits}`,
      },
    ]
  // whoever sees what waits can name the rest
  const waiting = turn.skills.find(({ name }) => name === 'approvals_waiting')
  return waiting && words.some(({ stem }) => stem === 'approv')
    ? [{ text: 'I prepared nothing yet: name those that you want approved.' }, { use: toUse(waiting, {}) }]
    : [
        {
          text: `I can't leave anything out, so I prepared nothing new. Name what you want done, one by one.${waits}`,
        },
      ]
}

/** Whom it names, or else all that is ruled out: in Bangla, that stands before "pathio na" and "chara". */
function whatIsOut({ text, people }: Request, not: string, verb?: string) {
  const at = text.indexOf(not)
  const end = at + not.length
  const [from, to] = verb
    ? AT_END.test(not)
      ? [0, at]
      : [end, text.length]
    : [at, SAYS_OUT_BEHIND.test(not) ? end : text.length]
  const named = people.filter(one => one.at >= from && one.end <= to)
  return named.length
    ? named.map(one => one.text).join(', ')
    : text.slice(from, to).replace(SAYS_OUT_BEHIND, '').replace(SAYS_OUT, '')
}

const SAYS_OUT =
  /^(?:except|excluding|besides|other than|apart from|aside from|not counting|but not|but|without|not|skip|keep|leave(?: out)?)(?: for)? /i
const SAYS_OUT_BEHIND = new RegExp(' (?:chh?ara|bad[ei]|bad diye|ছাড়া|বাদে|বাদ দিয়ে)$'.normalize('NFKC'), 'iu')

/** "Tell Sumi not to come", "add item: all but the buttons": it belongs to what somebody is to read. */
function isWritten({ call, index, request }: Thinking, skill: Skill, uses: Use[], not: string) {
  const use = uses.find(one => one.skill === skill.name)
  const values = use?.values ?? asFor(call, index, request, skill)?.values ?? {}
  return slotsOf(skill).some(
    ([name, { kind, names, form }]) =>
      // what only has the form of an exception was taken into account where the skill is used
      kind === 'text' && !names && (use || !form) && comparable(String(values[name] ?? '')).includes(not),
  )
}

/**
 * "Close the job {job}", and not "Stop taking applications": who says "don't take any" wants just that. So does whoever says "don't
 * approve it", which without its “don't” would be another wish than to decline it.
 */
function isAskedWith(thinking: Thinking, skill: Skill, verb: Word, not: string) {
  const { index, request } = thinking
  const ways = waysWith(thinking, skill, verb)
  const isAtEnd = AT_END.test(not)
  // "{contact} নম্বরে আর যোগাযোগ করবেন না" is how people ask for it
  const isSaidSo =
    isAtEnd && index.phrasesOf.get(skill)?.some(({ words }) => words.slice(-1).some(word => denies(word)))
  // "decline it because he was late, don't tell him that": only what follows is ruled out, while in Bangla all of it stands before
  const from = isAtEnd ? 0 : request.text.indexOf(not)
  const words = request.words.filter(word => word.at >= from && !denies(word))
  const [wish] = likelySkillsFor(index, { ...request, words })
  return (wish?.skill === skill || ways.includes('do it')) && !ways.includes('stop it') && !isSaidSo
}

function waysWith({ index }: Thinking, skill: Skill, verb: Word) {
  const phrases = index.phrasesOf.get(skill) ?? []
  return phrases.flatMap(({ words }) =>
    words.flatMap(({ stem }, place) => {
      const before = words[place - 1]
      if (stem !== verb.stem && !index.meant(verb).includes(stem)) return []
      return before && (denies(before) || before.typed === 'stop') ? 'stop it' : 'do it'
    }),
  )
}

/** "Don't run payroll", "don't close the books": nothing is wanted, unless it is to stop, as in "don't send me mails". */
function isLeftAlone(thinking: Thinking, uses: Use[], verb: Word, not: string) {
  const { call, turn, request } = thinking
  // "List the invoices, but don't include Jamuna" wants them; in Bangla all of it stands before
  const [before = ''] = request.text.split(not)
  if (!AT_END.test(not) && !wordsOf(before).every(saysLittle)) return false
  const changing = turn.skills.filter(skill => changes(call, skill))
  const turns = (word: Word) => asks(word) || word.typed === 'me'
  return (
    !changing.some(({ name }) => uses.some(({ skill }) => skill === name)) &&
    !verb.isPast &&
    !TELLS_HOW_IT_IS.test(verb.typed) &&
    !request.words.some(turns) &&
    !changing.some(skill => waysWith(thinking, skill, verb).includes('stop it'))
  )
}

const AT_END = /\s(?:na|না)$/i

/** "Don't know who is late", "never got my pay slip" */
const TELLS_HOW_IT_IS =
  /^(?:know|have|understand|see|saw|show|find|found|get|got|came|want|need|think|thought|remember|like|feel|agree|believe|work|had|knew|heard?|recei?ve|can|could)$/

/** "Don't forget to …" wants it done. */
const DENIED = [
  "(?<=^|[,;.:!–-]\\s?|(?:^|\\s)(?:please|pls|and|but|so|vexo|no)\\s)(?:do not|don'?t|never|no need to)\\s+(?!forget|let|worry|mind)(?<verb>\\p{L}+)",
  '(?<verb>\\S{1,30}) (?:kor(?:o|io|iyo|en|ben|ba|iyen)|koir(?:o|en)|di(?:y?o|y?en|ben)|(?:chal|patha)(?:i?y?o|aben|ben)|kat(?:o|en|ben)|kaiten|dhor(?:o|en|ben)|dhoiren|কাটো|কেটো|কাটবেন|কাইটেন|ধরো|ধোরো|ধরবেন|ধইরেন|করো|কোরো|করবেন|করবা|কইরো|কইরেন|করিয়েন|করেন|দিও|দিয়েন|দিবেন|দেবেন|চালাবেন|পাঠাবেন) (?:na|না)(?=[\\s.!।]*(?:$|[,;]))',
  // "batil korar dorkar nai", "sobai ke janano lagbe na"
  '(?<verb>\\S{1,30}(?= (?:kor|কর))|(?:jana|bol|patha|জানা|বল|পাঠা)(?=[\\p{L}\\p{M}])) ?[\\p{L}\\p{M}]{1,5} (?:lagbe|hobe|dorkar|লাগবে|হবে|দরকার) (?:na|nai|nei|না|নাই|নেই)(?=[\\s.!।]*(?:$|[,;]))',
].map(denied => new RegExp(denied.normalize('NFKC'), 'iu'))

/** "Approve all leave without Imran", "approve everything, not the payroll"; "leave without pay" is a kind of leave. */
const leftOutOfWish = (request: Request) =>
  tellsToChange(request) ? OUT_OF_WISH.exec(request.text)?.[0] : undefined

const OUT_OF_WISH =
  /(?<!\p{L})without (?!delay|fail|(?:an? |any )?(?:owner|seller)(?!\p{L})|(?<=(?:leave|off|days?) without )(?:pay|salary))[\p{L}\p{N}]+|(?<=\s(?:all|every\p{L}*)(?!\p{L}).{0,60}(?:[,;–-]\s?|\s(?:but|and) ))(?:not|skip|keep|leave (?:out|the|my|(?=\p{L}+'s))) ?[\p{L}\p{N}]+/iu

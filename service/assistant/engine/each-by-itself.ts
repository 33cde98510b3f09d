import type { ReadCall } from '../../kernel/call'
import { usesIn } from './after-answer/how-it-stands'
import { isChangeFor } from './changes'
import { onlyOtherTime } from './days/times-compared'
import { type Piece, type Said, type Turn, type Use, usedIn } from './engine'
import { comparable, isOwn, saysMuch, wordsOf } from './reading/read-words'
import { slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { isAnswerBack } from './said-apart'
import { isAnswer, isBare, isLacking, isOrder, REFUSES, thingsIn, wordedAlone } from './said-in-turn'
import { type Asked, type Thinking, think } from './thinking'
import { covers, withHeld } from './two-questions'
import { isChoice } from './which-of-both'
import { isLeftOpen } from './work-called-by-words'

type Answer = (turn: Turn) => Promise<Piece[]>

/**
 * "Who is late today, and is our fire licence still valid?": questions that are each surely understood alone are answered one after the
 * other, as if nothing else had been said. Whatever needs the rest of the message, or wants something done, is left to `answer`.
 */
export async function eachByItself(call: ReadCall, typed: Turn, answer: Answer): Promise<Piece[]> {
  const place = typed.messages.findLastIndex(({ who }) => who === 'person')
  const before = saidOneByOne(typed.messages.slice(0, Math.max(0, place)))
  const since = saidOneByOne(typed.messages.slice(Math.max(0, place)))
  const begins = since.findLastIndex(({ who }) => who === 'person')
  const now = since.slice(Math.max(0, begins))
  const turn = { ...typed, messages: [...before, ...now] }
  const [said] = now
  if (said?.who !== 'person') return answer(typed)
  const saying = (text: string) => answer({ ...typed, messages: [...before, { ...said, text }] })
  const isBegun = now.length > 1
  const parts =
    isBegun || isChoice(said) || isAnswerBack(turn.messages) ? [] : await partsAlone(call, turn, said, saying)
  const [first, ...others] = parts
  const alone = isBegun
    ? usesIn(now).at(-1)?.alone
    : first && { said: first.text, rest: others.map(({ text }) => text) }
  const pieces = first ? [...first.pieces] : await answer(turn)
  if (!alone || usedIn(pieces).length) return asAlone(pieces, alone)
  for (const [at, text] of alone.rest.entries()) {
    const next = await saying(text)
    if (next[0] && 'text' in next[0]) pieces.push({ text: '\n\n' })
    pieces.push(...asAlone(next, { said: text, rest: alone.rest.slice(at + 1) }))
    if (usedIn(next).length) break
  }
  return pieces
}

const asAlone = (pieces: Piece[], alone: Use['alone']): Piece[] =>
  pieces.map(piece => ('use' in piece ? { use: { ...piece.use, ...(alone && { alone }) } } : piece))

/** The talk as if each of them had been a message of its own */
function saidOneByOne(messages: Said[]): Said[] {
  const all: Said[] = []
  for (const said of messages) {
    const text = said.who === 'vexo' ? said.uses?.[0]?.alone?.said : undefined
    const place = all.findLastIndex(({ who }) => who === 'person')
    const asked = all[place]
    if (text === undefined || asked?.who !== 'person' || asked.text === text) all.push(said)
    else if (place === all.length - 1) all.splice(place, 1, { ...asked, text }, said)
    else all.push({ who: 'vexo', text: said.text }, { ...asked, text }, { ...said, text: '' })
  }
  return all
}

interface Part {
  text: string
  at: number
  pieces: Piece[]
  /** it is understood without the rest of the message */
  isWhole: boolean
}

async function partsAlone(
  call: ReadCall,
  turn: Turn,
  said: Asked,
  saying: (text: string) => Promise<Piece[]>,
): Promise<Part[]> {
  const things = thingsIn(said.text)
  if (things.length < 2 || things.length > MOST || things.some(thing => isOrder(wordedAlone(thing))))
    return []
  // "make it 11 and add Mizanur" is all about what was said before
  if (turn.messages.length > 1 && POINTS_BACK.test(wordedAlone(things[0] ?? ''))) return []
  const parts: Part[] = []
  const partOf = async (at: number, end: number): Promise<Part> => {
    const text = said.text
      .slice(at, end)
      .replace(/[\s,;.।]+$/u, '')
      .replace(JOINED, '')
    const pieces = await saying(text)
    return { at, text, pieces, isWhole: isUnderstood(call, turn, text, pieces) }
  }
  const isOnlyOtherTime = (thing: string) =>
    onlyOtherTime(think(call, turn, { ...said, text: thing.replace(JOINED, '') }).request) !== undefined
  let end = 0
  for (const thing of things) {
    const at = said.text.indexOf(thing, end)
    end = at + thing.length
    const last = parts.at(-1)
    const isOfFirst = last && (leans(thing) || isOnlyOtherTime(thing))
    const one = isOfFirst ? undefined : await partOf(at, end)
    const isApart = (last: Part, one: Part) =>
      last.isWhole && one.isWhole && !isOfLast(call, turn, { said, last, one })
    if (one && (!last || isApart(last, one))) parts.push(one)
    else if (last) {
      // "which invoices are late in sewing ar Nordic er koto baki?": it may begin later
      const later = one && !one.isWhole ? thing.search(AGAIN) : -1
      const moved =
        later > 0 ? await Promise.all([partOf(last.at, at + later), partOf(at + later, end)]) : undefined
      if (moved && isApart(...moved)) parts.splice(-1, 1, ...moved)
      else {
        const whole = await partOf(last.at, end)
        const isWhole = whole.isWhole || (last.isWhole && usedIn(whole.pieces).length > 0)
        parts.splice(-1, 1, { ...whole, isWhole })
      }
    }
  }
  return parts.length > 1 && parts.every(({ isWhole }) => isWhole) ? parts : []
}
const AGAIN = writtenSo('(?<=\\S)\\s+(?:and|ar|r|আর)\\s')
const MOST = 6
const JOINED = writtenSo('^(?:(?:and|also|then|n|ar|r|ebong|আর|এবং)\\s+)+')

/** Also where only the nearest is known, or one of two is meant: that is what it comes to without the rest as well. */
function isUnderstood(call: ReadCall, turn: Turn, text: string, pieces: Piece[]) {
  const uses = usedIn(pieces)
  if (!uses.length)
    return pieces.length > 0 && pieces.every(piece => 'text' in piece && REFUSES.test(piece.text))
  const isNearest = pieces.some(piece => 'text' in piece && SHOWN.test(piece.text))
  const rest = pieces.filter(piece => !('text' in piece && SHOWN.test(piece.text)))
  return (
    isAnswer(rest) &&
    !isLeftOpen(turn, rest) &&
    !uses.some(use => isLacking(turn, use) || isChangeFor(call, turn)(use)) &&
    (!isNearest || wordsOf(comparable(text)).filter(saysMuch).length > FEW)
  )
}
const SHOWN = /^(?:This is the nearest that I know|I'm not sure which of these you mean):/
const FEW = 2

/** "… and when is she back?", "… and ask Kamal to do it": only the rest of the message tells what that is about. */
function leans(thing: string) {
  const text = wordedAlone(thing)
  const isBehind = (pattern: RegExp, least: number) => {
    const { index } = pattern.exec(text) ?? {}
    return index !== undefined && wordsOf(text.slice(0, index)).filter(saysMuch).length < least
  }
  return (
    isBare(thing) ||
    [text, comparable(thing).trim().replace(JOINED, '')].some(said => HANGS.test(said)) ||
    isBehind(SHE, 1) ||
    isBehind(POINTS_BACK, FEW)
  )
}
const SHE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:they|their|he|she|him|her|his|oke|take|ওকে|তাকে|তার|ওর|সে)(?![\\p{L}\\p{M}])|^(?:tar|or|o|she) ',
)
const POINTS_BACK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that(?=[^\\p{L}]*$| (?:is|was|day|one|time|week|month)(?!\\p{L}))|those|these|them|(?<!(?:is|are|was|were) )there|then|same|each|[eo]i?ta(?:r|ke)?|sh?eta(?:r|ke)?|oigula|egula|ogula|tader|oder|tara|ora|pura(?:ta)?|puro(?:ta)?|পুর[োা](?:টা)?|[এওস]ে?টা(?:র|কে)?|তাদের|ওদের|তারা|ওরা)(?![\\p{L}\\p{M}])',
)
const HANGS = writtenSo(
  '^(?:likhe|লিখে|if|else|otherwise|or|but|na hole|না হলে|কিন্তু|kintu)(?![\\p{L}\\p{M}])',
  // "who hasn't finished and is already late?"
  '|^(?:is|are|was|were|has|have) (?:(?:still|also|already|now|not)(?!\\p{L})|(?:late|over|due)(?!\\p{L}))',
  // thanks, and what for
  '|(?<![\\p{L}\\p{M}])(?:good job|well done|thanks?|sorry|dhonn?obad|ধন্যবাদ)(?![\\p{L}\\p{M}])',
)

/** It may be meant of what was asked just before. */
function isOfLast(call: ReadCall, turn: Turn, { said, last, one }: { said: Asked; last: Part; one: Part }) {
  const [before, uses] = [last, one].map(({ pieces }) => usedIn(pieces)) as [Use[], Use[]]
  const [first] = before
  // what isn't open to them is told
  if (!first || !uses.length) return false
  if (uses.some(use => before.some(told => covers(told, use)))) return true
  if (isAskedAsOne(turn, { said, last, one, uses })) return true
  const slotsFor = ({ skill: name }: Use) => slotsOf(turn.skills.find(skill => skill.name === name))
  const [asked, question] = [last, one].map(({ text }) => think(call, turn, { ...said, text })) as [
    Thinking,
    Thinking,
  ]
  const { people, groups, days, words } = question.request
  const text = comparable(one.text)
  const much = words.filter(saysMuch).length
  const isOwnThing = words.some(isOwn)
  const isNamed = people.length + groups.length + days.length > 0 || isOwnThing
  // "how many in sewing and how many in cutting?", "… and how much comes in?"
  const isSameSkill = uses.some(({ skill }) => before.some(one => one.skill === skill))
  if (much < (isNamed ? FEW : FEW + 1) || (isSameSkill && much <= FEW + 1)) return true
  // "how many joined and how many left since July?"
  const isParallel = HOW_MANY.test(comparable(last.text)) && HOW_MANY.test(text)
  const isAtEnd = days.some(({ end }) => end > question.request.text.length - 2)
  // "who is off and what is due this week?"
  const isOpen = slotsFor(first).some(([name, { kind }]) => kind === 'days' && !first.values[name])
  const isOfBoth = isAtEnd && isOpen && ASKS_WHO.test(comparable(last.text))
  if (isOfBoth && !asked.request.days.length && much <= FEW + 2) return true
  if (isParallel && much <= FEW + 2 && ((isAtEnd && !asked.request.days.length) || !isNamed)) return true
  // "how many of my people are in, and who is missing without a word?"
  const moduleOf = ({ skill: name }: Use) => turn.skills.find(skill => skill.name === name)?.module
  const isNear = uses.some(use => moduleOf(use) === moduleOf(first))
  const isOfGroup = asked.request.groups.length > 0 || asked.request.words.some(isOwn)
  const isOfAll = !(people.length || groups.length || isOwnThing)
  if (isNear && much <= FEW + 2 && isOfGroup && isOfAll) return true
  const mayHold = uses.some(use =>
    slotsFor(use).some(([name, { kind, names }]) => (kind === 'person' || names) && !use.values[name]),
  )
  const namesRecord = (use: Use) => slotsFor(use).some(([name, { names }]) => names && use.values[name])
  const isOfOne = asked.request.people.length > 0 || before.some(namesRecord)
  const isOfOther =
    people.length + groups.length > 0 || uses.some(namesRecord) || isOwnThing || ASKS_WHO.test(text)
  if (isOfOne && !isOfOther && mayHold) return true
  const isHeld = (use: Use) =>
    Object.keys(withHeld(question, first, use).values).length > Object.keys(use.values).length
  return much <= FEW + 1 && !isNamed && !IS_NOW.test(text) && uses.some(isHeld)
}

/** "How much was paid and how much was received in November?": a skill reads just both together. */
function isAskedAsOne(
  { skills }: Turn,
  { said, last, one, uses }: { said: Asked; last: Part; one: Part; uses: Use[] },
) {
  const both = said.text.slice(last.at, said.text.indexOf(one.text, one.at) + one.text.length)
  return uses.some(use => {
    const hears = skills.find(({ name }) => name === use.skill)?.hears
    return hears?.(both) !== undefined && [last, one].every(({ text }) => hears(text) === undefined)
  })
}

const IS_NOW = writtenSo('(?<![\\p{L}\\p{M}])(?:still|now|ekhono?|ebar|এখনো?|এবার)(?![\\p{L}\\p{M}])')
const HOW_MANY = writtenSo(
  '^(?:how many|.*(?<![\\p{L}\\p{M}])(?:koto ?jon|koy ?jon|কত ?জন|কয় ?জন))(?![\\p{L}\\p{M}])',
)
const ASKS_WHO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:who|whose|which|nobody|ke|kara|kar|kake|koyjon|how many|any(?:body|one)?|kono|karo|কোনো|কারো|কে|কারা|কার|কাকে|কয়জন)(?![\\p{L}\\p{M}])',
)

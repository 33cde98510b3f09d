import { sumOf } from '../../../../model/numbers'
import type { ReadCall } from '../../../kernel/call'
import type { Skill, Slot } from '../../../kernel/skill'
import { changes } from '../changes'
import { type Piece, type Turn, type Use, WHOM_TO_ASK } from '../engine'
import { isSaidFor, likelySkillsFor, meantBy } from '../learned'
import { asks, comparable, counts, isOwn, saysMuch, type Word } from '../reading/read-words'
import { slotsOf, timesOf } from '../reading/slots-of'
import { inSpan, isAmong, namesSomething } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { type Asked, type Thinking, think } from '../thinking'
import { isJustBefore, lastUses } from './how-it-stands'
import { justLookedUp } from './last-used'
import { asksDetail } from './names-no-thing'
import { withPayForIt } from './pay-for-it'
import { lastTold } from './points-told'
import { isNotOnceYet } from './still-about'

/**
 * "Did my salary of January come?", "who do I talk to if it came short?": what isn't understood right after an answer is asked once more
 * as if it came first, with what was just told in it: whom or what that named, its topic and its time. What comes of it counts only where
 * people who say all that mean such an answer beyond doubt.
 */
export async function askedWhole(
  call: ReadCall,
  turn: Turn,
  said: Asked,
  { pieces, isOpen: isUnknown, answer }: { pieces: Piece[]; isOpen: boolean; answer: Answer },
): Promise<Piece[] | undefined> {
  const thinking = think(call, turn, said)
  const { request } = thinking
  // "how much will I get for that?" was answered for the overtime, and not for the salary
  if (withPayForIt(thinking) !== thinking) return undefined
  const last = justLookedUp(thinking) ?? leadOnCard(thinking)
  const isOpen = isUnknown || (pointsBack(request.text) && pieces.some(sendsToManager))
  const isAsked = request.isQuestion || request.words.some(asks) || ASKS_FOR_IT.test(said.text)
  if (!last || !isAsked || request.words.length > MOST_WORDS) return undefined
  // of several answers at once, or one that left something out, it isn't clear what they speak of
  if (lastUses(turn.messages).length > 1 || leftSomethingOut(turn)) return undefined
  // "for how long?", "who else?" and "and before that?" say too little of what they want
  if ((asksDetail(request) && !THEM.test(request.text)) || NEXT_TO_IT.test(request.text)) return undefined
  if (!isOpen && !(pointsBack(request.text) && losesIt(thinking, last, pieces))) return undefined
  for (const text of inWhole(thinking, last)) {
    const asked = { ...said, text }
    const alone = { ...turn, messages: [asked] }
    const again: Piece[] = []
    for await (const piece of answer(alone, asked)) again.push(piece)
    const [only, ...others] = again
    const use = only && 'use' in only && !others.length ? only.use : undefined
    const isAboutIt = use && (!recordsIn(last).length || namesIt(last, use))
    // "who has a birthday next?", "and mine?": that of all once more isn't theirs
    const isOnlyAgain = use !== undefined && isSame(last, use) && request.words.some(isOwn)
    const isNew = isAboutIt && !isOnlyAgain && (isOpen || (!isSame(last, use) && recordsIn(last).length > 0))
    const isToAsk = use?.skill === WHOM_TO_ASK && use.values.topic && pieces.some(sendsToManager)
    if (isNew && (isToAsk || isMeant(thinking, think(call, alone, asked), use))) return again
  }
  return undefined
}

/** Whether people who say all that surely want this looked up, and it is known to tell what they say now */
function isMeant({ call, turn, index, request }: Thinking, whole: Thinking, use: Use) {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  // whom to ask is told of a topic alone
  if (!skill || changes(call, skill) || (skill.name === WHOM_TO_ASK && !use.values.topic)) return false
  const [likeliest] = likelySkillsFor(index, whole.request)
  const own = request.words.filter(
    word =>
      saysMuch(word) &&
      ![POINTER, WHICH_ONES].some(form => form.test(word.typed)) &&
      !inSpan(request, word) &&
      !isAmong(request.firms, word),
  )
  return (
    likeliest?.skill === skill &&
    likeliest.chance > BEYOND_DOUBT &&
    own.every(word => isSaidFor(index, word, skill))
  )
}
const [MOST_WORDS, BEYOND_DOUBT] = [14, 0.8]

function leftSomethingOut({ messages }: Turn) {
  const before = messages.slice(0, -1)
  return before
    .slice(before.findLastIndex(({ who }) => who === 'person') + 1)
    .some(({ text }) => /I can['’]t (?:take “|leave “|tell you)/.test(text))
}

/** "Move the meeting with Dr. Mehedi to Sunday", "and what did he want?": whoever that card, or what it asked, is about */
function leadOnCard({ turn, last, request }: Thinking): Told | undefined {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const [slot = ''] = slotsOf(skill).find(([, { names }]) => names?.includes('leads')) ?? []
  const shown = turn.cards?.findLast(({ use }) => use === last?.id)
  const lead = /^Lead: (.+)$/m.exec(shown?.lines?.join('\n') ?? '')?.[1] ?? last?.values[slot]
  return skill && lead && isJustBefore(turn, last) && THEM.test(request.text)
    ? { skill, values: { [slot]: lead } }
    : undefined
}

/** "Who do I talk to if it's wrong?": with no topic, that is whoever leads them. */
const sendsToManager = (piece: Piece) =>
  'use' in piece && piece.use.skill === WHOM_TO_ASK && !piece.use.values.topic

type Answer = (turn: Turn, asked: Asked) => AsyncIterable<Piece>

interface Told {
  skill: Skill
  values: Use['values']
}

const isSame = ({ skill, values }: Told, use: Use) =>
  skill.name === use.skill &&
  [...new Set([...Object.keys(values), ...Object.keys(use.values)])].every(
    name => values[name] === use.values[name],
  )

/** An answer that is about nothing of what “it” is, or “his phone number?”, “what did he want again?”: only the same once more */
const losesIt = ({ turn, request }: Thinking, last: Told, pieces: Piece[]) =>
  pieces.length > 0 &&
  (pieces.every(piece => 'use' in piece && isSame(last, piece.use)) ||
    (!namesSomething(request) &&
      recordsIn(last).length > 0 &&
      pieces.every(piece => 'use' in piece && !namesIt(last, piece.use) && !isListed(turn, piece.use))))

const namesIt = (last: Told, use: Use) =>
  recordsIn(last).some(record => Object.values(use.values).includes(record))

/** "Last invoice to Karim Stores", "is it paid?": the invoice, and not all that they owe */
const isListed = ({ messages }: Turn, { values }: Use) =>
  Object.values(values).some(value => lastTold(messages).includes(`[${value}](`))

const recordsIn = ({ skill, values }: Told) =>
  slotsOf(skill).flatMap(([name, { kind, names }]) =>
    (kind === 'person' || names) && values[name] && values[name] !== 'me' ? [values[name]] : [],
  )

/** "Who do I talk to if my salary came short in January"; without a topic where the question itself has one, as "how much house rent is in it?" */
function inWhole(thinking: Thinking, last: Told) {
  const { request } = thinking
  const text = request.text.replace(/[\s?.!।]+$/u, '').replace(THEIRS, 'uni er')
  const isNew = (said: string) => !` ${text.toLowerCase()} `.includes(` ${said.toLowerCase()} `)
  const named = namedThere(thinking, last).filter(isNew)
  const topic = topicOf(thinking, last).filter(word => isNew(word) && !named.join(' ').includes(word))
  const [time] =
    request.days.length || isNotOnceYet(text)
      ? []
      : timesOf(last.skill).flatMap(([name]) => last.values[name] ?? [])
  const wholeWith = (words: string[]) => {
    const told = words.join(' ')
    const whole = [THEM, POINTER].find(form => form.test(text))
    return [whole ? text.replace(whole, () => told) : `${text} ${told}`, time].filter(Boolean).join(' ')
  }
  if (THEM.test(text)) return named.length ? [wholeWith(named)] : []
  // "is Rafi in today?", "has it been paid?": nobody is “it”
  const areRecords = !last.values.who && named.length > 0
  if (!topic.length && !areRecords && POINTER.test(text)) return []
  return topic.length && areRecords
    ? [wholeWith([...named, ...topic]), wholeWith(named)]
    : [wholeWith([...named, ...topic])]
}

/** Whose it is, and the records and teams that the last question named */
function namedThere({ index, request }: Thinking, { skill, values }: Told) {
  const isNamed = ({ kind, form }: Slot) =>
    (kind === 'person' && !request.people.length) ||
    (kind === 'group' && !request.groups.length) ||
    (kind === 'text' && !form && !request.things.length && !request.firms.length)
  const named = slotsOf(skill).flatMap(([name, slot]) => {
    if (!isNamed(slot) || !values[name] || values[name] === 'me') return []
    // a colleague may be called so, too
    return slot.names?.includes('leads') && THEM.test(request.text)
      ? `the lead ${values[name]}`
      : String(values[name])
  })
  // “his number” is never one's own
  const isOwnOnly = !THEM.test(request.text) && (index.isForAsker(skill) || values.who === 'me')
  return !named.length && isOwnOnly ? ['my'] : named
}

/** The words of the last question that had a topic which speak for what told its answer */
function topicOf({ turn, index, asIf }: Thinking, { skill }: Told) {
  const shareOf = (word: Word) =>
    sumOf(meantBy(index, word), one => (one.skill?.module === skill.module ? one.chance : 0))
  for (const { who, text } of turn.messages.slice(0, -1).reverse()) {
    if (who !== 'person') continue
    const { request } = asIf(comparable(text))
    const shares = request.words.flatMap(word =>
      saysMuch(word) && !counts(word) && !inSpan(request, word) && !isAmong(request.firms, word)
        ? { word, share: shareOf(word) }
        : [],
    )
    const enough = Math.max(SOME, Math.max(0, ...shares.map(({ share }) => share)) / 2)
    const telling = shares.filter(({ share }) => share >= enough)
    if (telling.length) return telling.slice(0, MOST_TOPICS).map(({ word }) => word.typed)
  }
  return []
}
const [SOME, MOST_TOPICS] = [0.3, 3]

const NEXT_TO_IT = writtenSo(
  '^(?:(?:and|so) )?(?:(?:before|after) (?:that|this|it)|who else|(?:ar|আর) (?:ke|kara|কে|কারা))[^\\p{L}\\p{M}]*$',
)
const WHICH_ONES = writtenSo('^(?:kon ?gul[aoi]|কোন ?গুল[োাি])')
const pointsBack = (text: string) => [THEM, POINTER].some(form => form.test(text))

/** Leads and applicants: colleagues have their names there by now. */
const THEM = writtenSo('(?<![\\p{L}\\p{M}])(?:he|she|him|uni|[ou]nar|উনি|[উও]নার)(?![\\p{L}\\p{M}])')
const THEIRS = writtenSo('(?<![\\p{L}\\p{M}])(?:[ou]nar|[উও]নার)(?![\\p{L}\\p{M}])')
/** "Onar number ta dao" */
const ASKS_FOR_IT = writtenSo(
  '[?？]|(?: |^)(?:d(?:ao|en|in)|bol(?:o|en|un)|দ(?:াও|েন|িন)|বল(?:ো|েন|ুন)) *[.!।]?$',
)
const POINTER = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:(?:it|that|this|them|those|these|there)(?!')|(?:[eo]i?|sh?e)ta(?: ?r| ?te)?|(?:[এও]ই?|সে)টা(?:র| ?তে)?|(?:tar|er|তার|এর)(?= (?:jonn?[oe]|moddh?e|age|por|জন্যে?|মধ্যে|আগে|পর)))(?![\\p{L}\\p{M}])",
)

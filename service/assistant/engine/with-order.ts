import type { ReadCall } from '../../kernel/call'
import { whomToldNext } from './cards/dropped-first'
import { isChangeFor } from './changes'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import { DAYS_POINTED_AT } from './days/time-before'
import { type Piece, type Turn, type Use, usedIn } from './engine'
import { inFull } from './reading/in-full'
import { KE_BOLO } from './reading/ke-bolo'
import { comparable, wordsOf } from './reading/read-words'
import { slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { asPart, leftOut } from './said-apart'
import { isAnswer, isLacking, type Talk } from './stands-alone'
import { ASKS_OWN, AWAY, IF_NOT, JOINED, LEAVE_FOR_ME, leans, wordedAlone } from './taken-apart'
import { type Asked, think } from './thinking'
import { holds, isIn } from './told-already'
import { isLeftOpen } from './work-called-by-words'

/**
 * What a message with a wish in it comes to, or one whose first question isn't understood alone: the answer to all of it, which keeps what
 * belongs to the wish, such as a message's text; before that to its first thing, where it tells only of the next.
 */
export async function withOrder({ call, turn, said, answer }: Talk, typed: string[]): Promise<Piece[]> {
  const things = typed.length > MOST ? [said.text] : typed
  const whole = things[1] && IF_NOT.test(things[1]) ? [] : await answer(turn)
  const saidLast = (text: string) => ({
    ...turn,
    messages: [...turn.messages.slice(0, -1), { ...said, text }],
  })
  const handed = HANDED_WHILE_AWAY.exec(said.text)?.groups?.order
  if (handed) return asPart(await answer(saidLast(handed)), { said: handed, rest: [] })
  if (things.length < 2) return withDayItMust(call, turn, said, withoutWhy(turn, said, whole))
  const isChange = isChangeFor(call, turn)
  const uses = usedIn(whole)
  const asWhole = (pieces: Piece[]) =>
    uses.length < things.length ? asPart(pieces, { said: said.text, rest: things.slice(1) }) : pieces
  const isAsking = uses.length === 1 && uses.some(use => isLacking(turn, use))
  const isOpen =
    isAsking ||
    !whole.length ||
    isLeftOpen(turn, whole) ||
    isNothingDone(whole) ||
    uses.some(use => runsOn(turn, use, { things, isChange: isChange(use) }))
  const alone = async (text: string) => {
    const pieces = await answer(saidLast(text))
    const isSure = usedIn(pieces).length > 0 && isAnswer(pieces) && !isLeftOpen(turn, pieces)
    return isSure && !usedIn(pieces).some(use => isLacking(turn, use)) ? pieces : []
  }
  const [first = '', second = '', ...others] = things
  // "When are the filters to be ordered? Remind me on Sunday": a question is no title
  const asked = /[?？]$/u.test(first) && uses.some(isChange) ? await answer(saidLast(first)) : []
  if (asked.length && !usedIn(asked).length) return [{ text: `${leftOut(things.slice(1))}\n\n` }, ...asked]
  const question = async () => {
    const next = leans(second) ? [] : await alone(second)
    return usedIn(next).some(isChange) ? [] : asPart(next, { said: second, rest: others })
  }
  const asFirst = (pieces: Piece[]) => asPart(pieces, { said: first, rest: [second, ...others] })
  // "push it to Wednesday and tell Mizanur", "tell Mahmud we meet at 11 and tell Nadia too": only the card before it says what they read
  const isUnsaid = uses.some(use => isLacking(turn, use) || isIn(String(use.values.what), first))
  if (isUnsaid && whomToldNext(second) !== undefined) {
    const begun = await alone(first)
    if (usedIn(begun).some(isChange)) return asFirst(begun)
  }
  if (AWAY.test(first) && ASKS_OWN.test(wordedAlone(second))) {
    const [away, own] = [await alone(first), await alone(second)]
    if (away.length && own.length) return [...away, ...own]
  }
  if (isOpen) {
    const pieces = await alone(first)
    // nobody is told of what isn't done
    if (isNothingDone(whole) && !usedIn(pieces).some(isChange)) return whole
    if (pieces.length) return asFirst(pieces)
    if (isAsking && !isLeftOpen(turn, whole)) return whole
    const next = await question()
    return next.length
      ? [{ text: `${leftOut([first])}\n\n` }, ...next]
      : whole.length
        ? asWhole(whole)
        : [{ text: `${leftOut(things.slice(1))}\n\n` }, ...(await answer(saidLast(first)))]
  }
  // "ask for leave on 10 December and ask Lipi to call my customers that day" says which
  const isDayOpen = THAT_DAY.test(second) && !daysIn(first, clockOf(call)).length
  const pieces = uses.length === 1 || isDayOpen || !uses.some(isChange) ? await alone(first) : []
  const isOtherWish =
    uses.length === 1 && usedIn(pieces).every(use => isChange(use) && use.skill !== uses[0]?.skill)
  // "I need Monday off, when is salary?": what is asked back about the wish keeps no answer waiting
  const next = isOtherWish && !uses.some(isChange) ? await question() : []
  if (pieces.length && next.length) return [...pieces, ...next]
  if (pieces.length && (isOtherWish || isDayOpen)) return asFirst(pieces)
  if (uses.some(isChange)) return (await withOwnBehind(things, { whole, isChange, alone })) ?? asWhole(whole)
  return pieces.length && (usedIn(pieces).some(isChange) || uses.length > 1)
    ? asFirst(pieces)
    : asWhole(whole)
}
const MOST = 3

/** "Approve Rubel's leave and ask him who does the cutting that day": only once the first is there, it has a day. */
export const THAT_DAY = writtenSo(`(?<![\\p{L}\\p{M}])${DAYS_POINTED_AT}`)

/** "I'm away on Monday, give the VAT return to Rafiqul": it isn't due on that day. */
const HANDED_WHILE_AWAY = writtenSo(
  "^[^,;.?]{1,60}(?:(?:thakbo|ash?bo|থাকবো?|আসবো?) (?:na|না)|(?:(?:['’]|(?<=i))m|am|will be) (?:away|off|out)|won['’]?t be (?:here|in))(?: [^,;.?]{2,20})?\\s*[,;.।]\\s*",
  '(?<order>(?:(?:so|please|pls) )*(?:give|hand|assign|pass) .+ to .+|[^,;?]+ (?:ke|কে) (?:d[iy]\\S+|দিয়ে) (?:dao|den|din|দাও|দেন|দিন)[\\s.!।]*)$',
)

/** "Give MER-4 to Nadia, it has to go out today": due today */
function withDayItMust(call: ReadCall, turn: Turn, said: Asked, pieces: Piece[]): Piece[] {
  const must = MUST_BE.exec(said.text)?.groups?.must
  const [day, ...days] = must ? think(call, turn, { ...said, text: must }).request.days : []
  if (!day || days.length) return pieces
  return pieces.map(piece => {
    if (!('use' in piece) || !piece.use.values.item) return piece
    const skill = turn.skills.find(({ name }) => name === piece.use.skill)
    const due = slotsOf(skill).find(([, { isDue, isAhead }]) => isDue || isAhead)?.[0]
    return due ? { use: { ...piece.use, values: { [due]: day.text, ...piece.use.values } } } : piece
  })
}

const MUST_BE = writtenSo(
  '\\S[,;.।]\\s*(?<must>(?:it|this|they) (?:has to|have to|must|needs? to) (?:go|be|ship|leave)(?!\\p{L})[^,;.?]+',
  '|[^,;.?]{2,30} (?:pathate|dite|korte|jete|পাঠাতে|দিতে|করতে|যেতে) (?:hobe|হবে))[\\s.!।]*$',
)

/** "She leaves at 3 as her kid is sick. How much leave does she have?": of all kinds, as only the reason speaks of one. */
function withoutWhy({ skills }: Turn, { text }: Asked, pieces: Piece[]): Piece[] {
  const { why = '', question = '' } = WHY_FIRST.exec(text.trim())?.groups ?? {}
  if (!question) return pieces
  return pieces.map(piece => {
    if (!('use' in piece)) return piece
    const skill = skills.find(({ name }) => name === piece.use.skill)
    const isOfWhy = (name: string, value: unknown) => {
      const said = wordsOf(comparable(String(value))).map(({ typed }) => typed)
      const isOnlyThere = (word: string) => isIn(why, word) && !isIn(question, word)
      return skill?.takes[name]?.options && said.some(isOnlyThere) && said.some(word => isIn(question, word))
    }
    const values = Object.entries(piece.use.values).filter(([name, value]) => !isOfWhy(name, value))
    return { use: { ...piece.use, values: Object.fromEntries(values) } }
  })
}

const WHY_FIRST = /^(?<why>[^?]{10,}?(?<=\p{L}{2}))\.\s+(?<question>(?:how|what|when|who)(?!\p{L})[^.]+)$/iu

/**
 * "Rubel bhai ke bolo ami 10 tay ashbo, ar amar koyta chuti ache?", "… nusrat apa ke bolo r sick leave dia dao": what somebody asks of their
 * own, or wants for themselves, is for nobody else to read.
 */
async function withOwnBehind(
  things: string[],
  {
    whole,
    isChange,
    alone,
  }: { whole: Piece[]; isChange(use: Use): boolean; alone(text: string): Promise<Piece[]> },
) {
  const last = things.at(-1) ?? ''
  const before = things.slice(0, -1).join(', ')
  const own = comparable(last).trim().replace(JOINED, '')
  const leave = LEAVE_FOR_ME.exec(own)?.groups?.kind
  const isOwn =
    ASKS_OWN.test(own) || TELLS_ME.test(own) || (WANTS_LEAVE.test(own) && TOLD_BEFORE.test(before))
  if (!(isOwn || leave) || !holds(usedIn(whole).filter(isChange), last)) return undefined
  const [day = ''] = leave ? (WHEN_AWAY.exec(before) ?? ['aj']) : []
  const [said, next] = [await alone(before), await alone(leave ? `${day} ${leave} lagbe` : own)]
  return said.length && next.length ? [...said, ...next] : undefined
}

/** "… r Fahim er target koto seta bolo" */
const TELLS_ME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:ko[iy]?to|kobe|kothay|ki|কত|কবে|কোথায়|কী|কি)(?![\\p{L}\\p{M}]).* (?:sh?eta|eta|amake|সেটা|এটা|আমাকে) (?:bol|jana|বল|জানা)[\\p{L}\\p{M}]*[\\s.!।]*$',
)
const WANTS_LEAVE = writtenSo('(?:leave|chh?uti|ছুটি) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)[\\s.!।]*$')

/** Whoever is told reads what stands before that. */
const TOLD_BEFORE = writtenSo(`${KE_BOLO}[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$`)

const WHEN_AWAY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:aa?j|kal|porshu|আজ|কাল|পরশু|(?:sh?oni|robi|sh?om|mongol|budh|brihosh?poti|sh?ukro|শনি|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র)(?:bar|বার))(?![\\p{L}\\p{M}])',
)

/** "Give it to Priya and push it to Sunday": nobody is called “Priya and push it to Sunday”. */
function runsOn(
  { skills }: Turn,
  { skill: name, values }: Use,
  { things: [first = '', second = ''], isChange }: { things: string[]; isChange: boolean },
) {
  const [end, begin] = [first, second].map(part => comparable(inFull(part)).trim().split(' '))
  const over = [end?.at(-1), ...(begin?.slice(0, 2) ?? [])].join(' ')
  return slotsOf(skills.find(skill => skill.name === name)).some(
    ([slot, { kind, names }]) =>
      (kind !== 'text' || names || !isChange) && isIn(String(values[slot] ?? ''), over),
  )
}

const isNothingDone = (pieces: Piece[]) =>
  pieces.some(piece => 'text' in piece && piece.text.startsWith('I prepared nothing yet'))

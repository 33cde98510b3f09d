import type { ReadCall } from '../../kernel/call'
import { usesIn } from './after-answer/how-it-stands'
import { unlinked } from './after-answer/told-again'
import { whomTold } from './cards/dropped-first'
import { cardForReader } from './cards/named-on-cards'
import { isChangeFor } from './changes'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import { DAYS_POINTED_AT } from './days/time-before'
import { type Piece, type Turn, type Use, usedIn, WAITS, WHOM_TO_ASK } from './engine'
import { isSaidFor } from './learned'
import { beginsWish } from './messages/end-of-message'
import { onOneItem } from './on-one-item'
import { choiceIn, stemsIn } from './reading/choices'
import { inFull } from './reading/in-full'
import { CALLED, KE_BOLO } from './reading/ke-bolo'
import { isQuestion } from './reading/read-request'
import { asks, comparable, isNot, saysMuch, wordsOf } from './reading/read-words'
import { codesIn } from './reading/record-codes'
import { indexOf } from './reading/skill-index'
import { asksFirst, slotsOf } from './reading/slots-of'
import { tellsToChange } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import { beganWith, isAnswerBack, saidApart, without, withoutToldTwice } from './said-apart'
import { type Asked, think } from './thinking'
import { covers, isToldWith, withHeld } from './two-questions'
import { isChoice } from './which-of-both'
import { isLeftOpen } from './work-called-by-words'

type Answer = (turn: Turn) => Promise<Piece[]>

/**
 * "How much does Nakshi owe us, and from when is the oldest invoice?": what the answer to all of it tells nothing of is answered as if it
 * had been said next, and what isn't understood even so is said to be left out.
 */
export function saidInTurn(call: ReadCall, typed: Turn, answer: Answer): Promise<Piece[]> {
  const said = typed.messages.at(-1)
  const turn = { ...typed, messages: withoutToldTwice(saidApart(typed.messages)) }
  return said?.who === 'person' ? begun(call, turn, said, answer) : withRest(call, typed, turn, answer)
}

/** The answer to all of it; before that to its first thing, where it tells only of the next, and alone where it isn't understood. */
async function begun(call: ReadCall, turn: Turn, said: Asked, answer: Answer): Promise<Piece[]> {
  const things = isChoice(said) || isAnswerBack(turn.messages) ? [said.text] : askedIn(said.text)
  const whole = things[1] && IF_NOT.test(things[1]) ? [] : await answer(turn)
  const saidLast = (text: string) => ({
    ...turn,
    messages: [...turn.messages.slice(0, -1), { ...said, text }],
  })
  const handed = HANDED_WHILE_AWAY.exec(said.text)?.groups?.order
  if (handed) return asPart(await answer(saidLast(handed)), handed)
  if (things.length < 2) return withDayItMust(call, turn, said, withoutWhy(turn, said, whole))
  const isChange = isChangeFor(call, turn)
  const uses = usedIn(whole)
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
  const [first = '', second = ''] = things
  if (AWAY.test(first) && ASKS_OWN.test(wordedAlone(second))) {
    const [away, own] = [await alone(first), await alone(second)]
    if (away.length && own.length) return [...away, ...own]
  }
  if (isOpen) {
    const pieces = await alone(first)
    // nobody is told of what isn't done
    if (isNothingDone(whole) && !usedIn(pieces).some(isChange)) return whole
    if (pieces.length) return asPart(pieces, first)
    if (isAsking && !isLeftOpen(turn, whole)) return whole
    const next = isBare(second) || POINTS_BACK.test(second) ? [] : await alone(second)
    return next.length && !usedIn(next).some(isChange)
      ? [{ text: `${leftOut([first])}\n\n` }, ...asPart(next, second)]
      : whole.length
        ? whole
        : [{ text: `${leftOut(things.slice(1))}\n\n` }, ...(await answer(saidLast(first)))]
  }
  // "ask for leave on 10 December and ask Lipi to call my customers that day" says which
  const isDayOpen = THAT_DAY.test(second) && !daysIn(first, clockOf(call)).length
  const pieces = uses.length === 1 || isDayOpen || !uses.some(isChange) ? await alone(first) : []
  const isOtherWish =
    uses.length === 1 && usedIn(pieces).every(use => isChange(use) && use.skill !== uses[0]?.skill)
  if (pieces.length && (isOtherWish || isDayOpen)) return asPart(pieces, first)
  if (uses.some(isChange)) return (await withOwnBehind(things, { whole, isChange, alone })) ?? whole
  if (!pieces.length || !uses.length) return whole
  if (usedIn(pieces).some(isChange)) return asPart(pieces, first)
  if (uses.length > 1) {
    const isWishLost = things.slice(1).some(part => wishes(part) && !NEEDS.test(part))
    // "who in accounts is in today and who's off next week?": only the second asks for leave
    const isTaken =
      uses[0]?.skill === uses[1]?.skill && usedIn(pieces).every(({ skill }) => skill !== uses[0]?.skill)
    return isWishLost || isBare(second) || isTaken ? asPart(pieces, first) : whole
  }
  const [use] = uses
  const same = usedIn(pieces).find(({ skill }) => skill === use?.skill)
  const isDropped = same
    ? Object.entries(use?.values ?? {}).some(
        ([name, value]) => !same.values[name] && isIn(second, value) && !isIn(first, value),
      )
    : !isToldBy(call, turn, { use, first }) &&
      usedIn(await alone(second)).some(({ skill }) => skill === use?.skill)
  return isDropped ? [...pieces, ...whole] : whole
}

/** "Approve Rubel's leave and ask him who does the cutting that day": only once the first is there, it has a day. */
const THAT_DAY = writtenSo(`(?<![\\p{L}\\p{M}])${DAYS_POINTED_AT}`)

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

/** "How many joined last month and how many left?": one skill tells both. */
function isToldBy(call: ReadCall, { skills }: Turn, { use, first }: { use: Use | undefined; first: string }) {
  const index = indexOf(call.modules.skills)
  const skill = skills.find(({ name }) => name === use?.skill)
  return (
    !ASKS_WHEN.test(first) &&
    wordsOf(comparable(inFull(first)))
      .filter(saysMuch)
      .every(word => isSaidFor(index, word, skill))
  )
}
const ASKS_WHEN = writtenSo('(?<![\\p{L}\\p{M}])(?:when|kobe|kokhon|কবে|কখন)(?![\\p{L}\\p{M}])')

/** "Is it sent? Na pathaile …", "if not, …": a wish that hangs on the answer */
const IF_NOT = writtenSo('^(?:na [a-z]+(?:i?le)|না [\\p{L}\\p{M}]+লে|if not)[\\s,]+')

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
  const isOwn = ASKS_OWN.test(own) || (WANTS_LEAVE.test(own) && TOLD_BEFORE.test(before))
  if (!(isOwn || leave) || !holds(usedIn(whole).filter(isChange), last)) return undefined
  const [day = ''] = leave ? (WHEN_AWAY.exec(before) ?? ['aj']) : []
  const [said, next] = [await alone(before), await alone(leave ? `${day} ${leave} lagbe` : own)]
  return said.length && next.length ? [...said, ...next] : undefined
}
const ASKS_OWN = writtenSo(
  "^(?:how (?:much|many)|when|what(?:['’]?s)?|which) .*(?<!\\p{L})(?:i|my)(?!\\p{L})",
  '|^(?:amar|ami|আমার|আমি) .*(?<![\\p{L}\\p{M}])(?:koto?|koy ?ta|koy ?din|koto ?din|kobe|kokhon|কত|কয়টা|কয়দিন|কয় দিন|কবে|কখন)(?![\\p{L}\\p{M}])',
)
const LEAVE_FOR_ME = writtenSo(
  '^(?:(?:amake|amar|ekta|আমাকে|আমার|একটা) )*(?<kind>(?:(?:sick|casual|earned) )?(?:leave|chh?uti|ছুটি)) ?(?:ta |টা )?(?:(?:di[ya]?[ea]|ni[ya]?[ea]|দিয়ে|নিয়ে) )?(?:d(?:ao|aw|en|in|io)|n(?:ao|en|in)|দাও|দেন|দিন|নাও|নেন|নিন)[\\s.!।]*$',
)
const WANTS_LEAVE = writtenSo('(?:leave|chh?uti|ছুটি) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)[\\s.!।]*$')
/** Whoever is told reads what stands before that. */
const TOLD_BEFORE = writtenSo(`${KE_BOLO}[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$`)
const WHEN_AWAY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:aa?j|kal|porshu|আজ|কাল|পরশু|(?:sh?oni|robi|sh?om|mongol|budh|brihosh?poti|sh?ukro|শনি|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র)(?:bar|বার))(?![\\p{L}\\p{M}])',
)

/** What came of it, and then the next thing that it tells nothing of */
async function withRest(call: ReadCall, typed: Turn, turn: Turn, reply: Answer): Promise<Piece[]> {
  const { place, said } = beganWith(typed.messages)
  const before = typed.messages
    .slice(Math.max(0, place))
    .flatMap(one => (one.who === 'vexo' ? unlinked(one.text) : []))
  // "is it approved? If not, with whom is it stuck?" is told at once
  const answer = async (turn: Turn) => {
    const came = turn.messages.at(-1)
    const isToldAgain = came?.who === 'skill' && before.some(text => text.includes(unlinked(came.text)))
    return isToldAgain ? [] : reply(turn)
  }
  const things =
    said && !isChoice(said) && !isAnswerBack(typed.messages.slice(0, place + 1)) ? askedIn(said.text) : []
  const uses = usesIn(typed.messages.slice(place))
  const done = uses.flatMap(({ part = [] }) => part)
  if (!said || things.length < 2 || (!done.length && uses.length >= things.length)) return answer(turn)
  const isChange = isChangeFor(call, turn)
  const whom = uses.map(({ values }) => values.who).findLast(who => typeof who === 'string')
  const isSaidToLack = (part: string) =>
    typed.messages.slice(place).some(({ who, text }) => who === 'vexo' && text.includes(quoted(part)))
  const left: string[] = []
  for (const part of things.slice(1 + Math.max(0, ...done.map(part => things.indexOf(part))))) {
    // "we need 2 helpers on Saturday, ask Habib": that only says who reads it
    const isReader = cardForReader(call, turn, whomTold(part) ?? '') !== undefined
    if (isReader || holds(uses.filter(isChange), part) || isSaidToLack(part)) continue
    const less = without(turn, part)
    const told = await answer(less)
    const text = told.map(piece => ('text' in piece ? piece.text : '')).join('')
    const isMoot = isTold(text, part) || NONE.test(text) || !(WHY.test(part) || HANGS.test(part))
    if (isBare(part) && isMoot) continue
    const question = think(
      call,
      { ...less, messages: less.messages.slice(0, place + 1) },
      { ...said, text: part },
    )
    if (isToldWith(question, uses[0]) || isFigureTold(text, part)) continue
    const goingOn = (use: Use) =>
      use.skill === WHOM_TO_ASK
        ? aboutThat(turn, uses[0], use)
        : isChange(use)
          ? ofWhatWasSaid(turn, onOneItem(turn, [...uses, use]).at(-1) ?? use, uses)
          : uses.some(one => covers(one, use))
            ? use
            : withHeld(question, uses[0], use)
    const asked = { ...said, text: notedOn(codesIn(text), whom ? toldTo(whom, part) : part) }
    const messages = [...less.messages, { who: 'vexo' as const, text }, asked]
    const next = (await answer({ ...turn, messages })).map(piece =>
      'use' in piece ? { use: goingOn(piece.use) } : piece,
    )
    const isToAsk = ASKS_WHOM.test(part)
    const found = usedIn(next)
    const isOfOther = POINTS_BACK.test(part) && found.some(use => !isNear(turn, uses[0], use))
    const isOpen =
      (!isToAsk && isLeftOpen(turn, next)) || (!WANTS.test(part) && found.some(use => isLacking(turn, use)))
    const isSure = isAnswer(next) && !isOpen && !isOfOther
    if (isSure && found.length && found.every(use => uses.some(one => covers(one, use)))) continue
    if (isSure && found.every(use => !isChange(use) || isWishedIn(turn, use, part)))
      return [...told, ...gapBetween(text, next), ...asPart(next, part)]
    if (!isTold(text, part) && !REFUSES.test(text)) left.push(part)
  }
  if (!left.length) return answer(turn)
  return [{ text: `${leftOut(left)}\n\n` }, ...(await answer(left.reduce(without, turn)))]
}

/** What is said next begins a paragraph, as what is used next does by itself. */
const gapBetween = (text: string, [next]: Piece[]): Piece[] =>
  /\S$/.test(text) && next && 'text' in next ? [{ text: '\n\n' }] : []

const quoted = (part: string) => `“${part.replace(JOINED, '')}”`

/** What isn't open to them isn't left out. */
export const REFUSES = /^(?:You (?:don['’]t|can['’]t|see only)|Only some people|This needs) /

const leftOut = (parts: string[]) =>
  `I left out ${parts.map(quoted).join(' and ')}: ask me for that by itself.`

/** Whether an answer has all that a part of the question speaks of, or what it asks for with “and when?” alone */
function isTold(text: string, part: string) {
  const told = new Set(wordsOf(comparable(text)).map(({ stem }) => stem))
  const words = wordsOf(comparable(inFull(part)).replace(HANGS, ''))
  // no card answers “who makes it?”
  if (text.endsWith(WAITS) && words.some(asks)) return false
  const all = words.filter(word => saysMuch(word) && !isNot(word) && !ENDS.test(word.typed))
  const named = all.filter(({ typed }) => !/^the[ym]$/.test(typed))
  const much = named.length ? named : all
  // "… and for how much in total" names nothing
  const isAmount = much.every(({ typed }) => typed === 'much')
  return !isAmount && much.length > (WHY.test(part) ? 1 : 0)
    ? much.every(({ stem }) => told.has(stem))
    : TOLD.some(([asked, tells]) => asked.test(part) && tells.test(text))
}
/** "… challan no koto?", where “challan S-2027-01” stands there already */
function isFigureTold(text: string, part: string) {
  const [word, ...others] = wordsOf(comparable(inFull(part))).filter(saysMuch)
  return word && !others.length && new RegExp(`${word.typed} (?:no\\.? )?\\S*\\d`, 'iu').test(text)
}

/** "… and why mostly?", "… last date kobe?": about nothing but what was asked first */
export const isBare = (part: string) =>
  !wishes(part) &&
  wordsOf(comparable(inFull(part)).replace(HANGS, '')).every(word => !saysMuch(word) || ENDS.test(word.typed))
/** "… and when is it to be finished?" is told by its last day. */
const ENDS = writtenSo(
  '^(?:finish(?:ed)?|done|due|ends?|last|final|date|deadline|ready|most(?:ly)?|mainly|usually|again|sh?esh?|tarikh|sh?omoy|porjonto|abar|kotha',
  '|kor(?:a|ar|te)|শেষ|তারিখ|সময়|পর্যন্ত|আবার|করার?|করতে|কথা)$',
)
/** "… if not, when is it due?", "… na hole last date kobe?" */
const HANGS = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:if(?: not)?|(?:[\\p{L}\\p{M}]+ ){1,2}(?:ho(?:i|y)?le|হলে))(?![\\p{L}\\p{M}])',
)
/** Where there is none, nobody asks since when or why. */
const NONE = /^(?:Nobody|None|Nothing|No) /
/** "… and who signs it off?" */
const POINTS_BACK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that|them|those|[eo]ta(?:r|ke)?|sh?eta(?:r|ke)?|[এওস]ে?টা(?:র|কে)?)(?![\\p{L}\\p{M}])',
)

/** “I want 3 days before Eid” is for leave, and moves no work. */
const isWishedIn = ({ skills }: Turn, { skill: name }: Use, part: string) =>
  isOrder(wordedAlone(part)) ||
  (wishes(part) && slotsOf(skills.find(skill => skill.name === name)).some(([, { isWanted }]) => isWanted))

const isNear = ({ skills }: Turn, first: Use | undefined, use: Use) => {
  const [before, skill] = [first, use].map(one => skills.find(({ name }) => name === one?.skill))
  return (
    before?.module === skill?.module ||
    Object.values(use.values).some(value => Object.values(first?.values ?? {}).includes(value))
  )
}

const WHY = writtenSo('^(?:(?:and|ar|r|আর) )?(?:why|keno|কেন)(?![\\p{L}\\p{M}])')
const inWords = (words: string) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`)
const TOLD: [RegExp, RegExp][] = [
  [
    inWords('when|since|kobe|kokhon|কবে|কখন'),
    /\d (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)|\d:\d\d/i,
  ],
  [inWords('how (?:much|many)|koto|কত'), /৳|\*\*\d/],
  [inWords('why|keno|kano|কেন'), /because|reason| off for | as (?:it|they|the) /i],
  [inWords('who|ke|kar|কে|কার'), /\]\(people:| with \p{Lu}| · \p{Lu}\p{Ll}+ \p{Lu}|: \p{Lu}\p{Ll}+ \p{Lu}/u],
]

/** Each thing that a message asks or wishes, with what belongs to it, in the words of the message; none where that are too many */
export function askedIn(text: string): string[] {
  const things = thingsIn(text)
  return things.length > MOST ? [] : things
}

export function thingsIn(text: string): string[] {
  if (text.length > LONGEST || HELPS_DRAFT.test(text)) return [text]
  const things: string[] = []
  const gaps = Array.from(text.matchAll(GAP), ({ 0: gap, index }) => ({ gap, end: index + gap.length }))
  // where what is looked at begins, where something may begin since the last thing, and the last sentence
  let [begin, before, last, next, sentence] = [0, 0, 0, 0, 0]
  let [isBegun, isSentence, isBehindComma, isNextSure] = [false, true, false, false]
  for (const { gap, end } of [...gaps, { gap: '', end: text.length }]) {
    // “are Nusrat, Rubel and Mizan in?” asks once
    const said = text.slice(before, end)
    // "clean the filters, make it a task for Rubel" wishes once
    const isThing =
      !(isBegun && KEEPS_IT.test(wordedAlone(said))) &&
      ((!before && NEEDS.test(said)) ||
        asksOrWishes(isSentence || ASKS_AT_END.test(said) ? said : said.replace(/[?？]/gu, '')) ||
        // the “r” of “Sumi r chuti” joins nothing
        (!isBegun && asksOrWishes(text.slice(0, end))))
    // "I have a fever and can't come, how many sick days do I have?"
    const isAwayBefore = AWAY.test(text.slice(0, before)) && ASKS_OWN.test(wordedAlone(said))
    if (isThing && (isBegun || isAwayBefore)) {
      const isThere = BEGINS_THERE.test(wordedAlone(said))
      const isJoined = (isBehindComma || isThere) && JOINED.test(comparable(said).trim())
      // why they want it may stand first, and in Bangla whom it is about: "…, Babul ar Shahin er overtime koto?"
      const from = sentence > last && !isJoined ? sentence : isThere || !isBegun ? before : next
      things.push(text.slice(begin, from))
      begin = from
    }
    if (isThing) [last, next, isNextSure] = [before, end, MARKED.test(gap)]
    else if (isBegun && !isNextSure && MARKED.test(gap)) [next, isNextSure] = [end, true]
    isSentence = /[?？;।.\n]/u.test(gap)
    isBehindComma = gap.includes(',')
    if (isSentence) sentence = end
    isBegun ||= isThing
    before = end
  }
  return [...things, text.slice(begin)].map(thing => thing.replace(/[\s,;]+$/u, '').trim())
}
const MARKED = /[?？;।.,\n]/u
const KEEPS_IT =
  /^(?:please |pls )*(?:make|put|add|note|write|save|log|keep|book) (?:it|that|this)(?: (?:down|in))?(?: (?:an?|as|on|in|to|into|under)(?!\p{L})|[^\p{L}]*$)/iu
/** "… আর কাজটা আশরাফ ভাই শেষ করেছে?": only the end tells that it is asked. */
const ASKS_AT_END = writtenSo('^(?:\\S+ ){6,}\\S*(?:[cs]h?h?e|be|lo|ছে|বে|লো?)[?？]\\s*$')
/** In English, what is asked or wished for begins with that; in Bangla, whom it is about mostly comes before. */
const BEGINS_THERE = writtenSo(
  '^(?:(?:please|pls) )*(?:who|whose|whom|what|which|when|where|why|how|is|are|am|was|were|do|does|did|has|have|had|can|could|will|would|should|any|remind|tell|ask|approve|decline|reject|move|give|add|make|send|book|put|mark|push|shift|log|note|write|let|need|i|likhe|লিখে)(?![\\p{L}\\p{M}])',
)
const MOST = 3
/** Nobody asks several things around a pasted list, and each part of it would be read with all before it. */
const LONGEST = 1000
/** What message boxes say around a draft says how to help with it, and the draft itself asks nothing here. */
const HELPS_DRAFT = /^Help me with this message for .+?\. My draft: "/s
const AWAY = writtenSo(
  "(?<!\\p{L})(?:can['’]?t|cannot|won['’]?t|will not|not) (?:be )?(?:come|coming|in)(?!\\p{L})",
  '|(?:a(?:sh?|i)te par(?:bo|tesi|chi|tas?i)|ash?bo|আসতে পার(?:বো?|ছি)|আসবো?) (?:na|না)(?![\\p{L}\\p{M}])',
)

const GAP = new RegExp(
  writtenSo(
    '[?？;।\\n]+\\s*|,\\s+|(?<=[\\p{L}\\p{M}\\d]{2})\\.\\s+|\\s+(?<!(?<!\\p{L})and\\s+)(?=(?:and|also|then|n|ar|r|ebong|আর|এবং)\\s)',
  ),
  'giu',
)

function asksOrWishes(typed: string) {
  const text = wordedAlone(typed)
  const words = wordsOf(text)
  return (
    words.length > 0 &&
    !(TELLS.test(text) && !/[?？]/u.test(text)) &&
    (isQuestion(text, words) || words.some(asks) || ASKS_OTHERWISE.test(text) || wishes(text))
  )
}

/** Without what joins it to the things around it */
export const wordedAlone = (typed: string) =>
  comparable(inFull(typed))
    .replace(/[\s,;]+$/u, '')
    .trim()
    .replace(JOINED, '')
    .replace(IF_NOT, '')
    .replace(/ (?:k|re) (?=bol|jana)/iu, ' ke ')

function wishes(typed: string) {
  const text = wordedAlone(typed)
  return WANTS.test(text) || LEAVE_FOR_ME.test(text) || isOrder(text)
}
const JOINED = writtenSo('^(?:(?:and|also|then|n|ar|r|ebong|আর|এবং) )+')
/** "People keep asking me when the money comes" */
const TELLS = /^(?:people|everybody|they|he|she|i) (?!(?:need|want|have to)(?!\p{L}))\p{L}/iu
const ASKS_OTHERWISE = writtenSo(
  '^any(?:body|one|thing)? |(?<![\\p{L}\\p{M}])(?:kobekar|কবেকার)',
  '|^(?=(?:\\S+ ){5}).*(?<![\\p{L}\\p{M}])(?:naki|নাকি)(?![\\p{L}\\p{M}])|^(?:\\S+ ){6,}(?:besh?i na kom|kom na besh?i|বেশি না কম|কম না বেশি)[\\s?]*$|^(?=(?:\\S+ ){3}).*(?<![\\p{L}\\p{M}])(?:kake|kara|(?:koy|koto) ?(?:din|ta|jon)|কাকে|কারা|(?:কয়|কত) ?(?:দিন|টা|জন))(?![\\p{L}\\p{M}])',
)
/** Behind a question, it only says why they ask. */
const NEEDS = /^\s*(?:i )?need (?!to(?!\p{L}))/iu
/** "Bank loan er jonno lagbe" only says what for. */
const WANTS = writtenSo(
  '^(?:i )?(?:need|want) (?!to)|^(?!.*(?:jonn?[oe]|জন্য)).*(?<![\\p{L}\\p{M}])(?:chai|lagbe|চাই|লাগবে)[\\s.!।]*$',
)

/** It stands on a card, such as in what somebody is to read. */
const holds = (uses: Use[], part: string) =>
  uses.some(({ values }) => {
    const given = squeezed(Object.values(values).join(' '))
    const words = wordsOf(comparable(part)).filter(
      word => saysMuch(word) && !(ENDS.test(word.typed) || WHOM.test(word.typed)),
    )
    return words.length > 0 && words.every(({ typed }) => given.includes(squeezed(typed)))
  })
/** "Cancel Rafi's leave and tell him why: shipment": by his name */
const WHOM = writtenSo('^(?:him|her|them|(?:ta|o)(?:der)?ke|(?:তা|ও)(?:দের)?কে)$')
/** “koyta” and “koy ta” are the same. */
const squeezed = (text: string) => comparable(text).toLowerCase().replace(/\s+/gu, '')

const isIn = (text: string, value: unknown) =>
  comparable(text)
    .toLowerCase()
    .includes(comparable(String(value)).toLowerCase())

/** "I can't …" and “Which of them?” answer nothing. */
export const isAnswer = (pieces: Piece[]) =>
  pieces.length > 0 &&
  pieces.every(piece => 'use' in piece || ('text' in piece && !SPEAKS_OF_ITSELF.test(piece.text)))
const SPEAKS_OF_ITSELF = /^(?:I|Ask|Tell|Say|Whom?|What|Which)(?!\p{L})/u

/** "How much is in my fund, and who do I talk to if it's wrong?": about pay */
export function aboutThat({ skills }: Turn, first: Use | undefined, use: Use): Use {
  const [skill, before] = [use, first].map(one => skills.find(({ name }) => name === one?.skill))
  const topic = choiceIn(skill?.takes.topic?.options ?? {}, stemsIn(comparable(before?.title ?? '')))
  return topic ? { ...use, values: { topic, ...use.values } } : use
}
const ASKS_WHOM = writtenSo(
  '(?<!\\p{L})who(?:m)? (?:do|can|should|must) i (?:ask|talk|speak|tell|call|contact|go)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:kake|kar (?:kachh?e|kase|sh?athe)|কাকে|কার (?:কাছে|সাথে)) (?:(?:kotha|কথা) )?(?:bol|ja|ji|বল|যা|জি)',
)

/** "Comment that the buyer confirms on Sunday, and remind me on Sunday": of that */
function ofWhatWasSaid({ skills }: Turn, use: Use, before: Use[]): Use {
  const missing = slotsOf(skills.find(({ name }) => name === use.skill)).find(
    ([name, { kind, question }]) => kind === 'text' && question && !use.values[name],
  )?.[0]
  const last = before.at(-1)
  const [said] = slotsOf(skills.find(({ name }) => name === last?.skill)).flatMap(
    ([name, { kind, names }]) => (kind === 'text' && !names && last?.values[name]) || [],
  )
  return missing && said && use.skill === 'item_add'
    ? { ...use, values: { ...use.values, [missing]: said } }
    : use
}

/** "Sumi r chuti approve koro, ar kagoj ta ene dite bolo": her */
function toldTo(whom: string, part: string) {
  const { what, tell, ask, about } = TELLS_THEM.exec(part)?.groups ?? {}
  return tell || ask ? `${whom} ke ${tell ?? ask} ${what ?? about}` : part
}
const TELLS_THEM = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:(?<what>(?!.*(?:k|ke|কে) ).{3,}(?:te|তে)) (?<tell>(?:bol|বল)(?:o|en|un|ো|েন|ুন))',
  '|(?<ask>(?:ji[gj]+[ea]sh?|জিজ্ঞেস|জিজ্ঞাসা) (?:kor|কর)(?:o|en|un|ো|েন|ুন)) (?<about>.{4,}?))[\\s.!।]*$',
)

/** "Push the fire doors to Saturday and note that 3 are still on the truck": there, in just these words */
function notedOn([key, ...others]: string[], part: string) {
  const note = key && !others.length && NOTES.exec(part)?.groups?.note
  return note ? `comment on ${key}: ${note}` : part
}
const NOTES = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:(?:likhe|লিখে) (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+(?: (?:je|যে))?|note (?:down |likh\\S+ |kor\\S+ )?(?:that)?|(?:নোট|কমেন্ট) (?:লেখ|লিখ|কর)[\\p{L}\\p{M}]+)\\s+(?<note>\\S.{4,})$',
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

export const isLacking = ({ skills }: Turn, { skill: name, values }: Use) =>
  asksFirst(
    skills.find(skill => skill.name === name),
    values,
  )
const isNothingDone = (pieces: Piece[]) =>
  pieces.some(piece => 'text' in piece && piece.text.startsWith('I prepared nothing yet'))
export const isOrder = (text: string) => beginsWish(text) || tellsToChange({ text }) || ORDERS.test(text)
const ORDERS = writtenSo(
  '^(?:(?:please|pls) )*(?:mark|push|shift|log|book|put|hand|note) ',
  '|(?<![\\p{L}\\p{M}])(?:likhe|লিখে) (?:rakh|d|রাখ|দ)\\S* \\S',
  // "deadline 11 tarikh dao", "mongolbar porjonto pichay dao", "shokale mone koraye dio"
  '|^(?!.*(?:chh?uti|leave|ছুটি))(?:\\S+ ){5,}(?:d(?:ao|aw|eo|io|en|in|iyen|iben)|kor(?:o|en|un)|pathao|দ(?:াও|িও|েন|িন|িয়েন|িবেন)|কর(?:ো|েন|ুন)|পাঠাও)(?: (?:please|pls|bhai|apa|to|তো))?[\\s.!।]*$',
  '|(?:te|তে) (?:bol|বল)(?:o|en|un|ো|েন|ুন)[\\s.!।]*$|^(?:(?:oke|take|ওকে|তাকে) )?(?:ji[gj]+[ea]sh?|জিজ্ঞেস|জিজ্ঞাসা) (?:kor|কর)(?:o|en|un|ো|েন|ুন)(?![\\p{L}\\p{M}])',
  `|^${CALLED} ?${KE_BOLO}|(?<![\\p{L}\\p{M}])d[iy](?:ye|ya|a|e) (?:dao|den|din)(?![\\p{L}\\p{M}])`,
)

const asPart = (pieces: Piece[], part: string): Piece[] =>
  pieces.map(piece => ('use' in piece ? { use: { ...piece.use, part } } : piece))

import { OF_WHOM_IT_IS_SO, type Slot } from '../../../kernel/skill'
import { everyone } from '../../../people'
import { ASK_IN_FULL } from '../asked-back'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { timeOf } from '../days/time-before'
import type { Piece, Use } from '../engine'
import { likelySkillsFor, meantBy } from '../learned'
import { asFor } from '../reading/match-skill'
import { comparable, isNot, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { asksFirst, slotsOf, toUse } from '../reading/slots-of'
import { namesSomething } from '../reading/spans'
import type { Thinking, UsesFor } from '../thinking'
import { askedNext } from './asked-next'
import { lastUses } from './how-it-stands'
import { justRefused } from './just-refused'
import { justLookedUp, lookedUp } from './last-used'
import { OF_THEM } from './of-them'
import { peopleListed } from './people-listed'
import { LINK, lastTold, pointsTold } from './points-told'

/**
 * What names nothing of its own belongs to what was just told: "Has everyone done the course?", "who hasn't?". By itself, it would
 * be heard as a question for another part of the product.
 */
export async function ofLastAnswer(thinking: Thinking, usesFor: UsesFor): Promise<Piece[] | undefined> {
  const one =
    byWhom(thinking) ??
    whoDidIt(thinking) ??
    insteadOfThem(thinking) ??
    lineNamed(thinking) ??
    amountTold(thinking)
  return one
    ? [one]
    : (howLongEach(thinking) ??
        (await onWhichDay(thinking, usesFor)) ??
        (await ofEachListed(thinking, usesFor)))
}

/** "Has Moriom's leave been approved?", "by whom?": where its skill tells that once it is asked to, or told it already */
function byWhom(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  const { text } = thinking.request
  if (!last || !(BY_WHOM.test(text) || WHO_APPROVED.test(text)) || last.skill.next?.(text, last.values))
    return undefined
  const [slot] = slotsOf(last.skill).find(([, { form }]) => form?.test(text)) ?? []
  if (slot) return { use: toUse(last.skill, { ...last.values, [slot]: text }) }
  if (BY_SOMEBODY.test(lastTold(thinking.turn.messages))) return { use: toUse(last.skill, last.values) }
  return BY_WHOM.test(text) ? { text: TELLS_NOT_WHO } : undefined
}

/** "Who hasn't?", "ke korse", "who is going?": the last answer again, where it tells of such people. */
function whoDidIt(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  const { text, words } = thinking.request
  // "Did everybody read it?" (asked which is meant), "who not?": nobody who didn't come to work
  if (!thinking.last && thinking.turn.messages.length > 1 && ONLY_NOT.test(text))
    return { text: TELLS_NOT_WHO }
  if (
    !last ||
    !(
      WHO_DID.test(text) ||
      isWhoHasIt(thinking) ||
      (WHO_GOES.test(text) && !isOfTime(last.skill.module)) ||
      isKnownToLast(thinking)
    )
  )
    return undefined
  const told = lastTold(thinking.turn.messages)
  const { list, nameOf } = everyone(thinking.call)
  const isOfRest = words.some(isNot) || LEFT_UNDONE.test(text)
  const isTold = isOfRest
    ? NOT_DONE.test(told)
    : /\byours\b/i.test(told) || list.some(({ id }) => told.includes(nameOf(id) || '\n'))
  // "who passed?", "who hasn't?": then “them” are the others
  const did = slotsOf(last.skill).find(([, { about }]) => about === OF_WHOM_IT_IS_SO)?.[0]
  const { [did ?? '']: before, ...values } = last.values
  const asked = WHO_DID.test(text) ? text : before
  const again = did && asked && !isOfRest ? { ...values, [did]: asked } : values
  const whose = slotsOf(last.skill).find(([name, { kind }]) => kind === 'person' && last.values[name])
  if (whose && WHO_ELSE.test(text)) return ofAnybodyElse(thinking, last, whose)
  // "Who is at work today?", "who not?": attendance knows
  if (!isTold && ONLY_NOT.test(text)) return undefined
  return isTold ? { use: toUse(last.skill, again) } : { text: TELLS_NOT_WHO }
}

/** "Why is Moriom paid less?", "who else?": the same of everybody, where what told it knows of more than one. */
function ofAnybodyElse(
  { index }: Thinking,
  { skill, values }: NonNullable<ReturnType<typeof justLookedUp>>,
  [whose, { question }]: [string, Slot],
): Piece {
  const { [whose]: _, ...others } = values
  return question || index.isForAsker(skill) ? { text: TELLS_NOT_WHO } : { use: toUse(skill, others) }
}

/** "What is overdue on the sixth floor?", "who has those?", "kar kache?": each is told with whoever has it. */
function isWhoHasIt(thinking: Thinking) {
  const last = justLookedUp(thinking)
  const { text } = thinking.request
  return last !== undefined && WHO_HAS_IT.test(text) && !last.skill.next?.(text, last.values)
}

const isOfTime = (module: string) => module === 'time' || module === 'people'

/** "Who has read the leave policy?", "ke ke pore nai": notices are read as well, but those weren't asked about. */
function isKnownToLast(thinking: Thinking) {
  const { call, turn, index, request } = thinking
  const last = justLookedUp(thinking)
  const telling = request.words.filter(saysMuch)
  const isShort = request.words.length <= SHORT && !namesSomething(request)
  if (!last || !isShort || !ASKS_WHO.test(request.text)) return false
  const [best] = likelySkillsFor(index, request)
  // "who is sick?" after those on leave says more than that
  const { values = {} } = asFor(call, index, request, last.skill) ?? {}
  if (best?.skill === last.skill)
    return !Object.keys({ ...values, ...last.skill.hears?.(request.text) }).length
  const known = index.wordsOf.get(last.skill)
  const isKnown = (word: Word) => [word.stem, ...index.meant(word)].some(stem => known?.has(stem))
  const isOther = best?.skill?.module !== last.skill.module
  // "who is missing?" after the accounts on file: a word of many questions belongs to the last
  const isShared = (word: Word) => (meantBy(index, word)[0]?.chance ?? 1) < OF_MANY
  // or they asked with just that word before
  const before = wordsOf(comparable(turn.messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''))
  const isSaidAgain = (word: Word) => before.some(({ stem }) => stem === word.stem)
  const pointsBack = POINTS_BACK.test(request.text) || telling.every(isShared) || telling.every(isSaidAgain)
  return isOther && pointsBack && telling.length > 0 && telling.every(isKnown)
}
/** So much of what a word means at most has one skill. */
const OF_MANY = 0.35

const SHORT = 5
/** "Who approved it?" */
const POINTS_BACK = /(?<![\p{L}\p{M}])(?:it|that|eta|ota|এটা|ওটা)(?![\p{L}\p{M}])/iu

const TELLS_NOT_WHEN =
  'I’m not sure what you want to know the day of. Ask me in a whole sentence, such as “when does the fire licence end?”.'

const TELLS_NOT_WHO =
  'My last answer doesn’t tell who. Ask me in a whole sentence what you want to know, such as “who hasn’t finished the safety course?”.'

/** "Is Nusrat coming on Sunday?", "who do I ask then?": not her. */
function insteadOfThem(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  const standIn = thinking.turn.skills.find(({ name }) => name === 'stand_in')
  const { who, when } = last?.values ?? {}
  const isAway = last?.skill.module === 'time' && who && who !== 'me'
  return standIn && isAway && WHOM_THEN.test(thinking.request.text)
    ? { use: toUse(standIn, when ? { who, when } : { who }) }
    : undefined
}

/** "How many leads this month?", "from Facebook?": the line that tells it. */
function lineNamed(thinking: Thinking): Piece | undefined {
  const { from, source = from } =
    (justLookedUp(thinking) && FROM_WHERE.exec(thinking.request.text))?.groups ?? {}
  const line = pointsTold(lastTold(thinking.turn.messages)).find(
    one => source && one.toLowerCase().startsWith(`${source.toLowerCase()}:`),
  )
  return line ? { text: `Of what I just told you, ${line.replaceAll(LINK, '$1')}.` } : undefined
}

/** "When did Jamuna last pay?", "koto taka?": the answer that has it, and not whatever else there is so much of. */
function amountTold(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  const { text } = thinking.request
  if (!last || !(HOW_MUCH.test(text) || WHAT_IT_COSTS.test(text)) || last.skill.next?.(text, last.values))
    return undefined
  return lastTold(thinking.turn.messages).includes('৳')
    ? { use: toUse(last.skill, last.values) }
    : { text: ASK_IN_FULL }
}

/** "Were the October salaries paid?", "on which day?": when they were, or the same again, which may tell it */
async function onWhichDay(thinking: Thinking, usesFor: UsesFor): Promise<Piece[] | undefined> {
  const { call, turn, index, request, asIf } = thinking
  const isAlone = WHEN_ALONE.test(request.text) || SINCE_WHEN.test(request.text)
  // also where something was said in between that nothing came of
  // "kobe pabo?" of a letter just asked for, the skill that asked for it knows
  if (askedNext(thinking).length) return undefined
  const isShort = isAlone || WHEN_IT_IS.test(request.text)
  const last = isShort ? lookedUp(thinking) : undefined
  // “kobe?” after what was refused, only asked about or told by its page is about that, and about no day of their own
  if (isShort && (!last || last.skill.name === 'where_done') && turn.messages.length > 1)
    return [{ text: justRefused(turn)?.refusal ?? TELLS_NOT_WHEN }]
  const before = last && askedFor(thinking)
  if (!last || !before || last.skill.next?.(request.text, last.values)) return undefined
  // "Who owes us the most?", "since when?": the same skill tells it once it is asked to
  const [slot] = slotsOf(last.skill).find(([, { form }]) => form?.test(request.text)) ?? []
  if (slot) return [{ use: toUse(last.skill, { ...last.values, [slot]: request.text }) }]
  const isNear = ({ skill: name, values }: Use) => {
    const skill = turn.skills.find(one => one.name === name && one.module === last.skill.module)
    if (!skill || changes(call, skill) || asksFirst(skill, values)) return false
    // since when others earn so much isn't told by one's own pay
    return index.isForAsker(last.skill) || !index.isForAsker(skill)
  }
  // "how is the sixth floor going?", "when is it finished?" isn't asked of all projects
  const isOfAll = ({ skill, values }: Use) =>
    skill === last.skill.name && Object.keys(last.values).some(name => !values[name])
  // "amar beton koto", "kobe pabo" is told by itself, but after a commission that isn't about pay
  if (!isAlone && (await usesFor(thinking)).uses.some(use => isNear(use) && !isOfAll(use))) return undefined
  const { uses } = await usesFor(asIf(`when ${before.text}`))
  const record = slotsOf(last.skill).flatMap(([name, { names }]) => (names && last.values[name]) || [])
  const isOfIt = (use: Use) => isNear(use) && record.every(one => Object.values(use.values).includes(one))
  return (uses.length && uses.every(isOfIt) ? uses : [toUse(last.skill, last.values)]).map(use => ({ use }))
}

/** What they said when something was last looked up. */
function askedFor({ turn: { messages }, last }: Thinking) {
  const place = messages.findLastIndex(
    said => said.who === 'vexo' && said.uses?.some(({ id }) => id === last?.id),
  )
  return messages.slice(0, place).findLast(({ who }) => who === 'person')
}

/** "Who is on leave tomorrow?", "for how many days?", "babul koydin er jonno": all of that leave, of which the list has only those days. */
function howLongEach(thinking: Thinking): Piece[] | undefined {
  const { call, turn, request } = thinking
  const last = justLookedUp(thinking)
  const leave = turn.skills.find(({ name }) => name === 'leave_taken')
  const { when } = last?.values ?? {}
  const { today } = clockOf(call)
  const { from, to } = timeOf(call, turn.skills, thinking.last) ?? { from: today, to: today }
  // since when somebody is absent stands among the days of the month
  const hours = turn.skills.find(({ name }) => name === 'hours_worked')
  if (
    hours &&
    last &&
    ABSENCES.has(last.skill.name) &&
    (SINCE_WHEN.test(request.text) || HOW_LONG.test(request.text))
  )
    return eachOf(peopleListed(call, turn), who => toUse(hours, { who }))
  // whoever is away today is known to be back on some day, and whoever leaves later is still here
  const isAsked =
    HOW_LONG.test(request.text) || (!(from === today && to === today) && WHEN_BACK.test(request.text))
  if (!leave || last?.skill.name !== 'leave_off' || !isAsked) return undefined
  const named = request.people.map(({ text }) => text)
  return eachOf(named.length ? named : peopleListed(call, turn), who =>
    toUse(leave, { who, when: when ?? 'today' }),
  )
}

/** "Who is on leave today?", "who is their manager?", "oder number dao": asked of each who was listed. */
async function ofEachListed(thinking: Thinking, usesFor: UsesFor): Promise<Piece[] | undefined> {
  const { call, turn, request, asIf } = thinking
  const last = justLookedUp(thinking)
  const text =
    last && isOfTime(last.skill.module) && ONLY_NUMBERS.test(request.text) ? 'their number' : request.text
  const isOfThem = THEIR.test(text) && !OF_THEM.test(text) && !request.people.length
  if (!isOfThem || request.words.length > MOST_WORDS || !last) return undefined
  // "who called the most?", "did they answer?"
  if (last.skill.next?.(request.text, last.values)) return undefined
  const listed = askedOfEach(thinking) ?? peopleListed(call, turn)
  const uses: Use[] = []
  for (const who of listed.slice(0, MOST_ASKED)) {
    const asked = OF_ONE.reduce((all, [theirs, hers]) => all.replace(theirs, hers.replace('NAME', who)), text)
    const [use, ...others] = (await usesFor(asIf(asked))).uses
    const skill = turn.skills.find(({ name }) => name === use?.skill)
    const isOfHer = slotsOf(skill).some(([name, { kind }]) => kind === 'person' && use?.values[name] === who)
    if (!use || !skill || others.length || !isOfHer || changes(call, skill)) return undefined
    uses.push(use)
  }
  return uses.length ? eachOf(listed, (_, place) => uses[place]) : undefined
}

/** "What are their numbers?", "and who leads them?": of all of them again. */
function askedOfEach({ turn: { messages } }: Thinking) {
  const people = lastUses(messages).flatMap(({ values: { who } }) => (who && who !== 'me' ? String(who) : []))
  return people.length > 1 ? people : undefined
}

function eachOf(
  people: string[],
  useOf: (who: string, place: number) => Use | undefined,
): Piece[] | undefined {
  const [one] = people
  if (!one) return undefined
  if (people.length > MOST_ASKED)
    return [{ text: `These are ${people.length} people. Ask me for one of them by name, such as “${one}”.` }]
  return people.flatMap((who, place) => {
    const use = useOf(who, place)
    return use ? { use: { ...use, id: `${use.id} ${place}` } } : []
  })
}

const [MOST_ASKED, MOST_WORDS] = [5, 8]

const whole = (...ways: string[]) =>
  new RegExp(
    `^(?:(?:and|but|so|ok|ar|r|আর)[\\s,]+)*(?:${ways.join('|')})[^\\p{L}\\p{M}\\p{N}]*$`.normalize('NFKC'),
    'iu',
  )
const WHO = '(?:ke(?: ke)?|kara|কে(?: কে)?|কারা)'
const ASKS_WHO = new RegExp(`^(?:(?:and|but|so|ar|আর) )?(?:who|${WHO}) `.normalize('NFKC'), 'iu')

const WHO_NOT = '(?:who|which) not(?: yet)?'
const ONLY_NOT = whole(WHO_NOT)
const WHO_DID = whole(
  "who(?: else)? (?:has|have|had|did|does|do|is|are|was|were)(?: ?n['’]?t| not)?(?: (?:done|finished|did|do|it|that|this|so|yet))*",
  'who(?: else)?(?: (?:was|is|were|are) (?:it|that|they))?',
  WHO_NOT,
  `(?:baki|বাকি) ?(?:ra|gula|রা|গুলা|গুলো)(?: ${WHO})?`,
  '(?:ke ke|kara|কে কে|কারা)',
  'ar (?:ke(?: ke)?|kara)|আর (?:কে(?: কে)?|কারা)',
  'who(?: else)? (?:did|done|forgot|forgets|missed|finished)(?: (?:it|that|this|to))*',
  `${WHO} (?:ekhono |এখনো |এখনও )?(?:kor(?:ch?h?e|eche|se|lo|be|e)(?:n|ni| ?na?i| na)?|কর(?:ছে|েছে|লো|বে|ে)?(?:ন|নি| নাই| নি| না)?|baki|বাকি)(?: (?:eta|ota|এটা|ওটা))?`,
)
const BY_WHOM = whole(
  '(?:(?:approved|done|paid|made|written|given|signed) )?(?:by|from) whom',
  'who (?:has |had )?(?:paid|booked|recorded|entered|signed) (?:it|that|this|them|those)',
  '(?:kar|কার) (?:dara|দ্বারা)',
  '(?:(?:eta|ota|এটা|ওটা) )?(?:ke|কে) (?:dis(?:e|ilo)|dilo|diyechh?(?:e|ilo)|likh(?:s|chh?)(?:e|ilo)|দি(?:য়ে)?ছ(?:ে|িল)|লিখে?ছ(?:ে|িল))',
)
const WHO_APPROVED = whole(
  'who (?:has )?approved (?:it|that|this|them|those|these)',
  '(?:ke|কে) (?:approve|onumodon|অনুমোদন|অ্যাপ্রুভ|এপ্রুভ) (?:kor|dis|diye|কর|দি)[\\p{L}\\p{M}]*',
)
const BY_SOMEBODY = /\bby (?:\*\*|\[)?\p{Lu}/u
const WHO_ELSE = whole(
  'who else(?: (?:is|was|are|were|does|did|has|have)(?: (?:it|that|so))?)?',
  `(?:ar|আর) ${WHO}`,
)
export const WHEN_ALONE = whole(
  '(?:since |from |until |till |by )?when(?: exactly)?(?: (?:was|is|were|are|did|does|do) (?:it|that|this|they))?(?: (?:be|happen|due))?',
  '(?:on |by |since |from |until )?(?:which|what) (?:day|date)s?(?: (?:was|is|were) (?:it|that))?',
  '(?:kobe|kokhon|koto tarikh|কবে|কখন|কত তারিখ)(?: ?(?:er|r|ের|র))? (?:moddhe|modhe|bhitor(?:e)?|মধ্যে|ভিতরে?|ভেতরে?)',
  '(?:kobe(?: kobe)?|kon (?:kon )?din(?:e|gula|gulo)?|koto tarikh[e]?|কবে(?: কবে)?|কোন (?:কোন )?দিন(?:ে|গুলো)?|কত তারিখে?)',
)
/** "When do we have to pay it?", "kobe pabo": names nothing that it is about */
const WHEN_IT_IS = whole(
  'when (?:do|does|did|will|can|must|should|shall|is|are) (?:i|we|they|it|that|this|those|these) (?:(?:have|need) to )?(?:be )?(?:get|pay|paid|receive|end|finish|finished|done|ready|start|over|expire|due)(?: (?:it|that|this|them))?',
  '(?:(?:eta|ota|এটা|ওটা) )?(?:kobe (?:pab[oe]n?|pamu|d(?:i|e)b[eo]n?|dite hobe|sh?(?:esh?|uru) hobe|(?:ash?ch?h?|esh?ech?h?|ho[iy]e?(?:s|ch?h?))e)|কবে (?:(?:এসে|আস|হয়ে|হই)ছে|পাব[োে]?ন?|দ[িে]ব[েো]?ন?|দিতে হবে|শ(?:েষ|ুরু) হবে))',
)
const WHO_GOES = whole(
  "who(?:['’]?s| is| are| will| will be)? (?:going|go|goes|coming|attending)(?: there)?",
  'who (?:has to|have to|must|should|needs? to) (?:go|come|attend|be there)',
  `${WHO} (?:ja(?:be|ch?ch?h?e|bey|ben)|ash?be(?:n)?|যাবে(?:ন)?|যাচ্ছে(?:ন)?|আসবে(?:ন)?)`,
)
const THEM_IN_BANGLA = '(?:(?:[eo]gul[oa]|eder|oder|eta|ota|oita|[এও]গুল[োা]|এদের|ওদের|এটা|ওটা) )?'
export const WHO_HAS_IT = whole(
  'whose (?:is (?:it|this|that)|are (?:they|those|these))',
  "who(?:['’]?s| is| are| has|['’]?s got| have)? (?:got |working on |doing |handl(?:es?|ing) |look(?:s|ing) after |tak(?:es|ing) care of |on )?(?:(?:each|all) of )?(?:it|this|that|them|these|those|they)(?: (?:ones?|leads?))?",
  `${THEM_IN_BANGLA}(?:kar|ka[dt]er|কার|কাদের) (?:kar |কার )?(?:ka[sc]h?h?e|hate|কাছে|হাতে)(?: (?:ach?h?e|ase|আছে))?`,
  `${THEM_IN_BANGLA}${WHO} (?:dekh(?:ch?h?e|se|te[sc]h?h?e|e)n?|দেখ(?:ছে|তেছে|তাছে|ে)ন?)(?: (?:eta|ota|oita|এটা|ওটা))?`,
  `${THEM_IN_BANGLA}${WHO} (?:korar|dekhar|করার|দেখার) (?:kotha|কথা)`,
)
const LEFT_UNDONE = /\b(?:forgot|forgets|missed|missing|baki)\b|n['’]?t\b|বাকি/i
/** Such an answer tells also of those who didn't. */
const NOT_DONE = /\b(?:still|not|un(?:read|signed)|nobody|everybody|no|waits?)\b|n['’]t\b/i

/** "Phone dite hobe, number gula dao", "send me the phone numbers": whose, only the last answer tells */
const CALLS =
  '(?:(?:phone|call|ফোন|কল) (?:d|k|দ|ক)[\\p{L}\\p{M}]+(?: (?:hobe|hobey|chai|হবে|চাই))?[\\s,.।]*|i (?:have|need|want) to (?:call|phone)(?: them)?[\\s,.]*)?'
const ONLY_NUMBERS = whole(
  `${CALLS}(?:(?:please|pls|can you|could you) )*(?:(?:give|send|show|tell|get) (?:me )?|i need |what are )?(?:the )?(?:(?:phone|mobile|contact|cell) ?)?numbers?(?: please| pls)?`,
  `${CALLS}(?:(?:phone|mobile|contact|ফোন|মোবাইল) ?(?:er |এর )?)?(?:numb[ae]r|nambar|নম্বর|নাম্বার) ?(?:gul[ao]|ta|ti|গুল[াো]|টা|টি)?(?: (?:ekta |ektu |একটু )?(?:d(?:ao|en|in|iben|eo)|lagbe|chai|pathao|দাও|দেন|দিন|দেও|লাগবে|চাই|পাঠাও))?`,
)

const WHOM_THEN = whole(
  'who(?:m)? (?:do|should|shall|can|must) i (?:ask|tell|talk to|speak to|go to|call|contact)(?: (?:then|instead|that day))+',
  '(?:tah?ole|tah?ile|তাহলে|তাইলে) (?:ami |আমি )?(?:kake|কাকে) (?:bol|jigg|ask|বল|জিজ্ঞ)\\S*(?: (?:kor|কর)\\S*)?',
)

export const HOW_MUCH = whole(
  'how much(?: money)?(?: (?:(?:was|is) (?:it|that)|will (?:it|that) be))?',
  '(?:mot |total |মোট )?(?:koto|কত)(?: (?:taka|tk|টাকা))?(?: (?:chh?ilo|dise|dilo|diyechh?e|paisi|pelam|ছিলো?|দিছে|দিলো?|দিয়েছে|পেলাম|পেয়েছি))?',
)

/** "Which filings are late?", "what does it cost us?": not all that the company spends */
const WHAT_IT_COSTS = whole(
  '(?:how much|what) (?:does|did|do|will|would|is) (?:it|that|this|they|those) (?:going to )?(?:cost|be)(?: us| me| the company)?',
  '(?:(?:ete|eta te|etate|এতে|এটাতে) )?(?:(?:amader|আমাদের) )?(?:koto|কত) (?:(?:taka|টাকা) )?(?:khoroch|khoros|খরচ)(?: (?:hobe|hoy|pore|porbe|হবে|হয়|পড়বে))?',
)

const NAME = '[\\p{L}\\p{M}\\p{N}-]+(?: [\\p{L}\\p{M}\\p{N}-]+)?'
const FROM_WHERE = whole(
  `(?:how many )?(?:only )?(?:from|via|through) (?<from>${NAME})`,
  `(?<source>${NAME}) (?:theke|থেকে)(?: (?:koy ?ta|koto ?(?:ta|gulo|jon)?|koyjon|কয়টা|কতটা|কতগুলো|কয়জন|কত))?(?: (?:ashch?h?e|asche|এসেছে|আসছে))?`,
)

const HOW_LONG = whole(
  '(?:[\\p{L}\\p{M}.]+ )?(?:for )?how (?:long|many days)(?: (?:is|are|will) [\\p{L}\\p{M}]+(?: be)?(?: (?:off|away|gone|on leave))?)?',
  '(?:(?:[\\p{L}\\p{M}.]+ ){1,2})?(?:koy|koto|কয়|কত) ?(?:din|দিন) ?(?:er|ের|এর)?(?: (?:jonn?[oe]|জন্য|জন্যে|chuti(?:te)?|ছুটি(?:তে)?))?',
)

const ABSENCES = new Set(['attendance_late', 'attendance_in'])
const SINCE_WHEN = whole(
  '(?:since|from) (?:when|(?:what|which) (?:day|date|month))(?: (?:is|are|was|were|has|have) (?:it|that|this|they|he|she)(?: been)?(?: (?:owed|due|late|overdue|open|waiting|like (?:this|that)))?)?',
  'how long(?: (?:has|have) (?:it|that|this|they|he|she) been(?: (?:so|owed|due|late|overdue|open|waiting|like (?:this|that)))?)',
  '(?:kobe|কবে) (?:theke|থেকে)(?: (?:hobe|হবে))?',
  '(?:koto|koy|কত|কয়) ?(?:din|দিন) (?:dhore|ধরে)',
)

const WHEN_BACK = whole(
  'when (?:is|are|will|does|do) [\\p{L}\\p{M}]+ (?:be |come |get )?(?:back|return)',
  '(?:[\\p{L}\\p{M}]+ )?(?:kobe|কবে) (?:ash?be|firbe|আসবে|ফিরবে)(?:n|ন)?',
)

const THEIR = /(?<![\p{L}\p{M}])(?:their|they|them|tader|oder|tara|ora|তাদের|ওদের|তারা|ওরা)(?![\p{L}\p{M}])/iu
const OF_ONE: [RegExp, string][] = [
  [/\bare (?:they|their)\b/i, 'is NAME'],
  [/\bdo they\b/i, 'does NAME'],
  [/\bhave they\b/i, 'has NAME'],
  [/\b(?:what|who|when) are (?=their\b)/i, 'what is '],
  [/\btheir\b/i, "NAME's"],
  [/\bthe[ym]\b/i, 'NAME'],
  [/(?<![\p{L}\p{M}])(?:tader|oder|তাদের|ওদের)(?![\p{L}\p{M}])/iu, 'NAME er'],
  [/(?<![\p{L}\p{M}])(?:tara|ora|তারা|ওরা)(?![\p{L}\p{M}])/iu, 'NAME'],
]

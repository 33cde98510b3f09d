import { sumOf } from '../../../../model/numbers'
import { remembered, rememberedOf } from '../../../../model/remembered'
import { SEARCH_KINDS, type SearchKind } from '../../../../model/shell/search'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { changes } from '../changes'
import type { Use } from '../engine'
import { isCalledOff, isToldWhole } from '../in-other-words'
import { isKnownWord, isSaidFor, isSupported, likelySkillsFor } from '../learned'
import { stemsIn } from '../reading/choices'
import { asFor } from '../reading/match-skill'
import type { Request, Thing } from '../reading/read-request'
import {
  asks,
  comparable,
  denies,
  isNot,
  meansOther,
  saysLittle,
  type Word,
  wordsOf,
} from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { inSpan, isAmong } from '../reading/spans'
import { hasCondition } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { placesNamed } from './item-named'
import { isHeard, tellingWords } from './meant-by-name'
import { isOfSomebody } from './of-somebody'
import { peopleNamed } from './people-named'
import { isSaidAsName, saysOnlyTrade } from './said-as-name'
import { withWholeName } from './whole-name'
import { isCalledOtherwise } from './work-asked'

/**
 * "Spring polo er costing robibar e niye jao", "give Bengal Catering to Fahim": what is to be done with a record that people call by
 * words of its name. Once it's known which, few skills are left that do something with it; what is prepared waits for a yes.
 */
export async function doneToNamed(
  thinking: Thinking,
  isOne: (kind: SearchKind) => boolean = () => true,
): Promise<Use | undefined> {
  const { call } = thinking
  if (thinking.request.isQuestion || placesNamed(thinking.request.text).length) return undefined
  // "a new operator joins on Sunday" gives nobody the work “Train the new operators”
  const [likeliest] = likelySkillsFor(thinking.index, thinking.request)
  if (likeliest?.skill?.guides && likeliest.chance > SURELY) return undefined
  const uses = await usesForNamed(thinking, ({ again, skill, ofSame, ofAll }) =>
    slotsOf(skill).some(([, { names }]) => names?.some(isOne)) &&
    changes(again.call, skill) &&
    ofAll > MAYBE &&
    ofSame > MOSTLY &&
    (isWished(again, skill) || isToldWhole(again.request, skill)) &&
    again.request.things.every(
      thing =>
        isCalledSo(thing) ||
        isCalledWork(again.request, thing) ||
        (ofAll > MOSTLY && isOwnWork(call, thing) && !CALLS_OFF.test(thinking.request.text)),
    )
      ? { isGuess: true }
      : undefined,
  )
  return uses[0] && withWholeName(thinking, uses[0])
}

/**
 * "Cancel the interview with Mou" isn't about the work "Interview twelve workers from each line". A lead may be called by the
 * customer's business alone.
 */
function isCalledSo({ typed, text, of = '', each = [text, of] }: Thing) {
  return each.some(name => 2 * shareSaid(typed, name) >= 1)
}

/** "Lease er kaj ta 1 din pichiye dao", "drop the picnic thing": a word alone names a piece of work where it is said to be one. */
const isCalledWork = ({ text }: Pick<Request, 'text'>, { kind, typed }: Pick<Thing, 'kind' | 'typed'>) =>
  kind === 'items' && WORK_BEHIND.test(text.slice(text.indexOf(typed) + typed.length))

/** "I need 3 more days for the machines" */
const isOwnWork = (call: ReadCall, { kind, of = '' }: Pick<Thing, 'kind' | 'of'>) =>
  kind === 'items' && of.endsWith(` · ${call.me.name}`)

/** "Cancel the overtime tomorrow" is about that itself, and not about the work “Plan overtime for the last week”. */
const CALLS_OFF = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:cancel|stop|call off|batil|bondho|বাতিল|বন্ধ)(?![\\p{L}\\p{M}])',
)

/** How much of a name was said */
function shareSaid(typed: string, name: string) {
  const said = tellingWords(typed)
  const own = tellingWords(name)
  return own.length && own.filter(one => said.some(word => isHeard(word, one))).length / own.length
}

/** The same for what they want to know: "Babul er marker er kaj kobe sesh?" */
export async function toldOfNamed(thinking: Thinking): Promise<Use | undefined> {
  const uses = await usesForNamed(thinking, ({ again, skill, ofAll }) =>
    !changes(again.call, skill) && ofAll > MOSTLY && isSupported(again.index, again.request, skill)
      ? {}
      : undefined,
  )
  return uses[0]
}

interface Likeliest {
  /** the request once it's known which record it names */
  again: Thinking
  skill: Skill
  /** its share among skills for such records */
  ofSame: number
  /** and among all but those for other records */
  ofAll: number
}

/** What the likeliest skill for each record that they may name would do, the surest first. */
async function usesForNamed(thinking: Thinking, isMeant: (one: Likeliest) => Partial<Use> | undefined) {
  const { call, turn, request } = thinking
  if (request.words.length > MOST_READ) return []
  const found: { use: Use; ofAll: number }[] = []
  const alike = async (skill: Skill, { kind }: Thing) => {
    const names = slotsOf(skill).find(([, { names }]) => names?.includes(kind))?.[1].names ?? []
    return (await Promise.all(names.map(thingCalled(thinking)))).filter(one => one !== undefined)
  }
  for (const kind of SEARCH_KINDS) {
    const isTaken = turn.skills.some(skill => slotFor(skill, kind))
    const thing = isTaken ? await thingCalled(thinking)(kind) : undefined
    if (!thing) continue
    const again = thinking.knowing(thing)
    const likely = likelySkillsFor(again.index, wishOnly(thinking).knowing(thing).request)
    const same = likely.filter(({ skill }) => skill && slotFor(skill, kind))
    // "Ruma Akter er phone number ta dao": where nobody here is called so, no colleague's is asked for
    const isStranger = isOfSomebody(kind) && isCalledSo(thing) && !request.people.length
    // "remind me to send Tania the quotation": in what is written down, anybody may be named
    const isOut = (skill?: Skill) =>
      slotsOf(skill).some(
        ([, { names, kind }]) => names ?? (isStranger && kind === 'person' && !writes(skill)),
      )
    const all = likely.filter(one => same.includes(one) || !isOut(one.skill))
    const { skill, chance = 0 } = same[0] ?? {}
    if (!skill || !turn.skills.includes(skill)) continue
    const [ofSame, ofAll] = [same, all].map(these => chance / sumOf(these, one => one.chance)) as [
      number,
      number,
    ]
    const how = isMeant({ again, skill, ofSame, ofAll })
    const slot = slotFor(skill, kind) ?? ''
    const values = {
      ...asFor(call, again.index, again.request, skill)?.values,
      // "called the owner of Noor Fashion, she wants a new price": what reads all of it knows where the name ends
      [slot]:
        skill.readsAll?.(request.text)?.[slot] ??
        (!changes(call, skill) && isColleagueToo(call, thing)
          ? thing.typed
          : bestSaid(skill, thing, await alike(skill, thing))),
    }
    if (how) found.push({ use: { ...toUse(skill, values), ...how }, ofAll })
  }
  return found.sort((one, other) => other.ofAll - one.ofAll).map(({ use }) => use)
}

const writes = (skill?: Skill) =>
  slotsOf(skill).some(([, { kind, names, form, question }]) => kind === 'text' && question && !names && !form)

/** What is to be written down may name anything: "note on the machines: 18 done, 6 waiting" marks nothing as done. */
function wishOnly(thinking: Thinking) {
  const [wish = '', written] = thinking.request.text.split(WRITTEN_DOWN)
  return written === undefined ? thinking : thinking.asIf(wish)
}
const WRITTEN_DOWN = /:\s/

/** "When do I meet Mahmud?" may be about Mahmud Hasan, who works here, and not about the lead Iqbal Mahmud: the skill knows which. */
export const isColleagueToo = (call: ReadCall, { kind, typed }: Pick<Thing, 'kind' | 'typed'>) =>
  isOfSomebody(kind) && peopleNamed(call, typed).people.length > 0

/**
 * "Put the sixth floor on hold", where a skill takes either: the project “Open the sixth floor” rather than its item “Pull the
 * cable to the sixth floor”.
 */
export const bestSaid = (skill: Skill | undefined, thing: Thing, things: Thing[]) =>
  things
    .filter(({ kind }) =>
      slotsOf(skill).some(([, { names }]) => names?.includes(kind) && names.includes(thing.kind)),
    )
    .reduce(
      (best, other) => (shareSaid(other.typed, other.text) > shareSaid(best.typed, best.text) ? other : best),
      thing,
    ).text

const [MAYBE, MOSTLY, SURELY] = [0.2, 0.7, 0.95]

/** Whoever writes more tells of something. */
const MOST_READ = 30

/** "I can't finish it today" has a "not" that people say for more time; any other turns a wish around. */
const isWished = ({ index, request }: Thinking, skill: Skill) =>
  !hasCondition(request) &&
  !isCalledOff(index, request, skill) &&
  request.words.every(
    word =>
      !(asks(word) || isNot(word) || NOBODY.test(word.typed)) ||
      inSpan(request, word) ||
      // "nobody has finished the fire doors" tells how it is, whatever else is said with that word
      (!NOBODY.test(word.typed) && isSaidFor(index, word, skill)),
  )

const NOBODY = /^(?:nobody|none|keu|কেউ)$/

/**
 * "Give Bengal Catering to Fahim" has the words for a piece of work, and is about a lead, also where somebody has to “call Bengal
 * Catering”.
 */
export async function withRecordMeant(thinking: Thinking, use: Use): Promise<Use> {
  const { call, turn } = thinking
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const [name, { names = [] }] = slotsOf(skill).find(([, { names }]) => names) ?? ['', {}]
  const [only] = names
  const typed = String(use.values[name] ?? '')
  if (!skill || !only || !changes(call, skill)) return use
  // "azad textile ta tasnim ke dao": nothing was taken for its name
  if (!typed) {
    const isNamed = thinking.request.words.some(word => mayBeName(thinking, word))
    return (isNamed && (await doneToNamed(thinking, isOfSomebody))) || use
  }
  const { groups } = await call.ask('search.all', typed, {
    only: SEARCH_KINDS.filter(kind => kind === only || isOfSomebody(kind)),
    limit: 1,
  })
  const own = groups.find(({ key }) => key === only)
  const said = ([best]: { title: string }[] = []) => shareSaid(typed, best?.title ?? '')
  const somebody = groups.find(({ key, items }) => isOfSomebody(key) && said(items) > said(own?.items))
  if (own && !somebody) return use
  return (await doneToNamed(thinking, own && somebody && (kind => kind === somebody.key))) ?? use
}

/** A word that nobody asks for anything with */
export const mayBeName = ({ index, request }: Thinking, word: Word) =>
  word.typed.length > 3 && !saysLittle(word) && !inSpan(request, word) && !isKnownWord(index, word)

const slotFor = (skill: Skill, kind: SearchKind) =>
  slotsOf(skill).find(([, { names }]) => names?.includes(kind))?.[0]

/** What is to be done and what is asked are both looked for by it. */
const thingCalled = rememberedOf((thinking: Thinking) =>
  remembered((kind: SearchKind) => findCalled(thinking, kind)),
)

/** Each word is looked up once, in all that somebody here may do something with. */
const foundBy = rememberedOf(({ call, turn }: Thinking) => {
  const only = SEARCH_KINDS.filter(kind => turn.skills.some(skill => slotFor(skill, kind)))
  return remembered((typed: string) => call.ask('search.all', typed, { only, limit: MOST_FOUND }))
})

/** The record that has most of the words which may be a name; where several have as many, those words. */
async function findCalled(thinking: Thinking, kind: SearchKind): Promise<Thing | undefined> {
  const { call, index, request } = thinking
  const isPart = (word: Word) =>
    word.typed.length > 2 &&
    word.typed.length < LONGEST &&
    !isDoneToIt(request, word) &&
    ![saysLittle, asks, denies, meansOther].some(is => is(word)) &&
    // “till the end of the month” isn't the work “Order needles for two months”
    !LENGTH_OF_TIME.test(word.typed) &&
    // "PRO-9" is a key, and no part of a procedure's name
    !/^-\d/.test(request.text.slice(word.end)) &&
    !DOES.test(request.text.slice(0, word.at)) &&
    !isAmong(request.days, word)
  const [wish = ''] = request.text.split(WRITTEN_DOWN)
  const parts = request.words.filter(word => word.end <= wish.length && isPart(word))
  const named = new Map<string, { title: string; sub: string; words: Word[] }>()
  for (const word of parts.slice(0, MOST_SEARCHED)) {
    const plain = word.typed.replace(CASE, '')
    const found = await foundBy(thinking)(plain)
    // "পোলোর" is of the polo, while a "কলার" is a collar
    const { groups } = found.groups.length ? found : await foundBy(thinking)(plain.replace(OF_VOWEL, ''))
    for (const { id, title, sub = '' } of groups.find(({ key }) => key === kind)?.items ?? [])
      named.set(id, { title, sub, words: [...(named.get(id)?.words ?? []), word] })
  }
  const most = Math.max(...Array.from(named.values(), ({ words }) => words.length))
  const [best, ...others] = [...named.values()].filter(({ words }) => words.length === most)
  const words = [best, ...others].flatMap(one => one?.words ?? []).sort((one, other) => one.at - other.at)
  const [first, last] = [words[0], words.at(-1)]
  // "close the floor at 5" has one word of several
  if (!best || !first || !last || last.end - first.at > LONGEST || (others.length && first === last))
    return undefined
  // "the spring shirt costing" isn't the one for the spring polo, nor is Shakil Khan Shakil Ahmed
  const own = wordsOf(comparable(`${best.title} ${best.sub}`))
  const isForeign = (word: Word) =>
    isPart(word) &&
    !isGivenIt(request, word) &&
    !ANY_WORK.test(word.typed) &&
    ![word, ...wordsOf(word.typed.replace(OF_VOWEL, ''))].some(said => own.some(one => isHeard(said, one)))
  const isOfTrade = saysOnlyTrade({ kind, title: best.title }, words)
  const isStrange = (word: Word) => isOfTrade || (!index.meant(word).length && !isKnownWord(index, word))
  const [from, to] = [request.words.indexOf(first), request.words.indexOf(last)]
  const goesOn = (word: Word, place: number) =>
    (from < place && place < to) ||
    (place === to + 1 && /^\p{Lu}/u.test(request.text.slice(word.at))) ||
    ((place === from - 1 || place === to + 1) && isStrange(word)) ||
    // “the generator repair” isn't “Compare three offers for generators”
    (kind === 'items' && first === last && place === to + 1 && isCalledOtherwise(thinking, last, own))
  if (!others.length && request.words.some((word, place) => goesOn(word, place) && isForeign(word)))
    return undefined
  const typed = request.text.slice(first.at, last.end)
  const [after = ''] = TO_IT.exec(request.text.slice(last.end)) ?? []
  const thing = {
    ...{ kind, typed: typed + after, text: others.length ? typed : best.title, of: best.sub },
    ...(others.length && { each: [best, ...others].flatMap(({ title, sub }) => [title, sub]) }),
  }
  // "push the polo costing" is about the "Costing for the spring polo"
  const isTurned =
    !request.isQuestion && best.words.length > 1 && to - from < best.words.length && isCalledSo(thing)
  // "Did we win any new orders?" has nothing but words that people ask for other things with
  const isCommon = best.words.every(word => isKnownWord(index, word))
  const isName = stemsIn(best.title).includes(stemsIn(typed)) && isSaidAsName(thinking, typed, best.title)
  const isWork =
    !request.isQuestion && !others.length && (isCalledWork(request, thing) || isOwnWork(call, thing))
  return isCommon && !isTurned && !isName && !isWork ? undefined : thing
}

/** "Uttara Mart Fahim ke dao": the colleague who gets it is no part of its name. */
const isGivenIt = ({ text, people }: Request, word: Word) =>
  people.some(({ at, end }) => at === word.at && GETS_IT.test(text.slice(at, end + 4)))
const GETS_IT = writtenSo('(?: ke|কে)(?![\\p{L}\\p{M}])')

const LENGTH_OF_TIME = writtenSo(
  '^(?:days?|weeks?|months?|years?|mash?|din|bochh?or|sh?oppt?aho?|মাস|দিন|বছর|সপ্তাহ)$',
)
const [MOST_SEARCHED, MOST_FOUND, LONGEST] = [12, 20, 60]

/** "Confirm it for me", "confirm kore dao": what is done to it isn't the work “Confirm the trims”. */
export const isDoneToIt = ({ text }: Pick<Request, 'text'>, { end }: Pick<Word, 'end'>) =>
  DONE_TO_IT.test(text.slice(end))
const DONE_TO_IT = writtenSo('^ (?:(?:it|this|that|them|these|those)(?!\\p{L})|(?:kor|কর))')
/** "They decide in April" doesn't speak of the work “Decide on the picnic”. */
const DOES =
  /(?<!\p{L})(?:i|we|you|s?he|they|it|who)(?:['’]\p{L}+)? (?:(?:will|can|could|must|should|may|might|would|only|still|also) )?$/iu

/** What the sentence adds to a name. */
const CASE = /(?<=[\u0980-\u09ff]{2})(?:ের|কে|তে|টা|টি)$/u
const OF_VOWEL = /(?<=[\u0980-\u09ff][\u09be-\u09cc])র$/u
/** "The skipped stitch problem on line 7" is what the work “Skipped stitches on line 7” is for. */
const ANY_WORK = writtenSo('^(?:problem|issue|task|item|work|kaj|sh?omos+h?a|সমস্যা|কাজ)(?:s|ta|টা)?$')
const WORK_BEHIND = writtenSo(
  '^(?: ?(?:e?r|এর|ের|র))? ?(?:kaj|task|কাজ|টাস্ক) ?(?:ta|ti|টা|টি)?(?![\\p{L}\\p{M}])|^ (?:thing|to-?do|reminder)(?!\\p{L})',
)
/** "Rupsha Sports ke phone korbo" asks for nobody. */
const TO_IT = /^ (?:ke|কে)(?![\p{L}\p{M}])/iu

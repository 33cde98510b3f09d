import { isSameName } from '../../../../model/names'
import { remembered } from '../../../../model/remembered'
import type { SearchKind } from '../../../../model/shell/search'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { justLookedUp } from '../after-answer/last-used'
import { changes } from '../changes'
import type { Use } from '../engine'
import { inOtherWords } from '../in-other-words'
import { isKnownWord, likelySkillsFor } from '../learned'
import type { Thing } from '../reading/read-request'
import {
  asks,
  comparable,
  counts,
  denies,
  meansOther,
  saysLittle,
  type Word,
  wordsOf,
} from '../reading/read-words'
import { isInCode } from '../reading/record-codes'
import { saidFor } from '../reading/said-for'
import { slotsOf, timesOf, toUse } from '../reading/slots-of'
import { inSpan, isAmong, isTime } from '../reading/spans'
import { tellsToChange } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { understand } from '../understand'
import { bestSaid, doneToNamed, isColleagueToo, isDoneToIt, withRecordMeant } from './about-named'
import { isHeard, tellingWords } from './meant-by-name'
import { isOfSomebody } from './of-somebody'
import { peopleNamed, withoutAddressing } from './people-named'
import { isSaidAsName, namesNone, saysOnlyTrade } from './said-as-name'
import { withWholeName } from './whole-name'
import { workAskedAfter } from './work-asked'

/**
 * "What's left before the Nordhem order ships?" is clear to whoever knows that Nordhem is a project: once the records that it
 * names are found, a request is read again.
 */
export async function aboutCalledByName(thinking: Thinking): Promise<Use[]> {
  const [likeliest] = likelySkillsFor(thinking.index, thinking.request)
  if (tellsToChange(thinking.request) || (!likeliest?.skill && (likeliest?.chance ?? 0) > SURELY)) return []
  const things = await thingsIn(thinking)
  for (const thing of things) {
    const again = thinking.knowing(thing)
    const known = understand(again)
    const uses = (known.length ? known : inOtherWords(again)).filter(({ skill, values }) =>
      again.turn.skills.some(
        one =>
          one.name === skill && isSameName(String(values[slotFor(one, thing.kind) ?? ''] ?? ''), thing.text),
      ),
    )
    if (uses.length)
      return uses.map(use => {
        const skill = again.turn.skills.find(({ name }) => name === use.skill)
        const slot = skill && slotFor(skill, thing.kind)
        return slot ? { ...use, values: { ...use.values, [slot]: bestSaid(skill, thing, things) } } : use
      })
    const best = takerFor(again, thing)
    if (best) return [best]
  }
  return []
}

/** Skills that tell of such records, the one that tells how they stand first. */
export const takersOf = ({ call, turn }: Thinking, kind: SearchKind) =>
  turn.skills.filter(skill => !changes(call, skill) && slotFor(skill, kind))

export const slotFor = (skill: Skill, kind: SearchKind) =>
  slotsOf(skill).find(([, { names }]) => names?.includes(kind))?.[0]

/** "And the Nordhem order?", "Mou Dutta er ki khobor": where nothing else is said, they want to know how it stands. */
function takerFor(thinking: Thinking, thing: Thing) {
  const { index, request } = thinking
  const takers = takersOf(thinking, thing.kind)
  const rest = request.words.filter(
    word => !isAmong(request.things, word) && !saysLittle(word) && !asks(word) && !HOW_IT_IS.test(word.typed),
  )
  const [likeliest] = likelySkillsFor(index, request)
  const isLikely = likeliest && likeliest.chance > LIKELY && takers.some(one => one === likeliest.skill)
  const skill = isLikely ? likeliest.skill : rest.length ? undefined : likeliestOf(thinking, takers)
  const slot = skill && slotFor(skill, thing.kind)
  // "Which work of the Nordhem order is mine?"
  const chosen = skill && saidFor(thinking, skill, kind => kind === 'choice' || isTime(kind))
  return skill && slot ? toUse(skill, { ...chosen, [slot]: thing.text }) : undefined
}

/** "What has to be finished for Nordhem this week?" wants more than how it stands. */
const likeliestOf = ({ index, request }: Thinking, takers: Skill[]) =>
  likelySkillsFor(index, request).find(
    ({ skill, chance }) => chance > MAYBE && takers.some(one => one === skill),
  )?.skill ?? takers[0]

/** "Why is OFF-7 late?": of what has a code, how it stands is the nearest to whatever is asked. */
export function toldByCode(thinking: Thinking): Use | undefined {
  const [thing] = thinking.request.isQuestion ? thinking.request.things : []
  const [skill] = thing ? takersOf(thinking, thing.kind) : []
  const slot = thing && skill && slotFor(skill, thing.kind)
  return slot ? toUse(skill, { [slot]: thing.text }) : undefined
}

const [MAYBE, LIKELY, SURELY] = [0.2, 0.5, 0.95]

const HOW_IT_IS =
  /^(?:news|update|status|state|story|khobor|obostha|obosta|খবর|অবস্থা|happened|happening|know|going|doing|stands?|info|details?|bistarito)$/

/** "What is Golam Mostafa's number?": nobody who works here, and yet a lead is called so. */
export async function aboutStranger(
  thinking: Thinking,
  { skill: name, values }: Use,
): Promise<Use | undefined> {
  const { call, turn, request } = thinking
  const skill = turn.skills.find(one => one.name === name)
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  const typed = String(values[whose ?? ''] ?? '')
  // "pay me back the loan": “me” begins the names of others
  // "তানিয়া আপার সাথে রবিবার মিটিং ঠিক করো": no colleague is named whom one could ask for a time, and a lead is
  if (skill && whose && !typed && changes(call, skill) && timesOf(skill).length)
    return doneToNamed(thinking, isOfSomebody)
  if (!skill || !typed || typed === 'me' || typed.length > LONGEST_NAME) return undefined
  if (peopleNamed(call, typed).people.length) return undefined
  // "Which interviews are there?", "nasima ki asbe?"
  const before = changes(call, skill) ? undefined : justLookedUp(thinking)?.skill
  const applicant = slotsOf(before).find(([, { names }]) => names?.includes('candidates'))?.[0]
  if (before && applicant) return toUse(before, { [applicant]: typed })
  // "book a meeting with Azad Rahman", who is a lead, and then no colleague as well
  if (changes(call, skill)) {
    const text = comparable(request.text)
    const named = WITH_THEM.test(text)
      ? thinking.asIf(text.replace(WITH_THEM, said => (IN_BANGLA.test(said) ? `${typed} er` : typed)))
      : thinking
    // what is done with a customer isn't done to the work “Call Azad Rahman”
    const done =
      (await doneToNamed(named, isOfSomebody)) ??
      (await doneToCustomer(call, skill, { typed, values })) ??
      (await doneToNamed(named))
    return done?.skill === name ? { ...done, values: { ...done.values, [whose ?? '']: undefined } } : done
  }
  const isWhole = /\S\s+\S/.test(typed)
  const find = (name: string) => call.ask('search.all', name, { limit: 1 })
  const { groups } = await find(withoutEndings(typed))
  const at = request.text.toLowerCase().indexOf(typed.toLowerCase())
  const isOneOfMore = at > 0 && groups.some(({ total }) => total > 1)
  const whole = isOneOfMore ? await inFull(thinking, { at, end: at + typed.length }, find) : undefined
  for (const { key, total, items } of groups) {
    // of several leads called so, the answer tells of each
    const [first] = key === 'leads' && total > 1 ? [] : items
    const title = (whole?.kind === key ? whole.text : first?.title) ?? typed
    const again = thinking.knowing({ kind: key, typed, text: title })
    const takers = takersOf(thinking, key)
    const taker = key === 'projects' ? likeliestOf(again, takers) : takers[0]
    const slot = taker && slotFor(taker, key)
    // "How much advance did we give Meghna?": money that no colleague got, a supplier may have
    const isPaid = key === 'contacts' && skill.module === 'payroll'
    // "What is Nasrin's number?": a lead, of whom just that is known
    const told =
      taker && key === 'leads' ? saidFor(again, taker, kind => kind === 'text' || kind === 'choice') : {}
    const isTold = Object.keys(told).some(name => name !== slot)
    // "Nordhem er kon kaj late": a first name alone is a project's sooner than an applicant's
    if (slot && (isPaid || (isWhole ? isOfSomebody(key) : key === 'projects' || isTold)) && items[0])
      return toUse(taker, {
        ...told,
        ...((isPaid || key === 'projects') &&
          saidFor(again, taker, kind => kind === 'choice' || isTime(kind))),
        [slot]: title,
      })
  }
  return undefined
}

/** What a skill does with either a colleague or a lead, such as to call off a meeting. */
async function doneToCustomer(
  call: ReadCall,
  skill: Skill,
  { typed, values }: { typed: string; values: Use['values'] },
) {
  const slot = slotFor(skill, 'leads')
  const isLead = slot && (await call.ask('search.all', typed, { only: 'leads', limit: 1 })).groups.length > 0
  return isLead ? toUse(skill, { ...values, [slot]: typed }) : undefined
}

/** "What is Nasrin's number?", "meet her on Sunday", "tar sathe robibar 3 tay meeting rakho" */
const WITH_THEM = writtenSo(
  '(?<=(?:with|meet) )(?:him|her|them)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:tar|[ou]r|unar|oder|tader|তার|ওর|উনার|ওদের|তাদের)(?= (?:sh?athe|sh?onge|সাথে|সঙ্গে)(?![\\p{L}\\p{M}]))',
)
const IN_BANGLA = /^(?!her$).*(?:r|র)$/iu

/**
 * "The merchandiser post" is the job Merchandiser: what no record is called by may hold the name of one. And what is no project
 * may be a lead.
 */
export async function withKnownNames(thinking: Thinking, said: Use): Promise<Use | undefined> {
  const { call, turn, index } = thinking
  const use = withNamePlain(thinking, said)
  const isStrange = (part: string) =>
    /^\p{Lu}/u.test(part) || wordsOf(part).every(word => !index.meant(word).length && !saysLittle(word))
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const [name, { names = [], question }] = slotsOf(skill).find(([, { names }]) => names) ?? ['', {}]
  const [only] = names
  if (!skill || !only) return use
  if (use.values[name] && namesNone(String(use.values[name])) && !changes(call, skill)) {
    const unnamed = { ...use, values: { ...use.values, [name]: undefined } }
    return only === 'items' ? withKnownNames(thinking, unnamed) : unnamed
  }
  const isAsked = only === 'items' && !changes(call, skill) && !use.values[name] && !use.values.record
  const [work, ...more] = (isAsked && (await workAskedAfter(thinking))?.uses) || []
  if (work?.skill === skill.name && !more.length) return { ...use, values: { ...use.values, ...work.values } }
  if (work?.skill === 'project_standing' && !work.isGuess && !more.length) return work
  const typed = String(use.values[name] ?? '') || (question ? '' : restOf(thinking, skill))
  if (!typed && question) {
    const thing = (await thingsIn(thinking)).find(({ kind }) => names.includes(kind))
    return thing ? { ...use, values: { ...use.values, [name]: thing.text } } : use
  }
  const words = typed.split(/\s+/)
  if (!typed) return use
  if (changes(call, skill)) return withWholeName(thinking, await withRecordMeant(thinking, use))
  // "which ones have nobody called for weeks" is no name
  if (words.length > LONGEST)
    return (await call.ask('search.all', typed, { only, limit: 1 })).groups.length ? use : undefined
  // of "Rahima Begum" no other Rahima is meant
  const isCut = (part: string[]) => isOfSomebody(only) && part.length < words.length && words.every(isStrange)
  const parts = words.flatMap((_, start) => words.map((_, end) => words.slice(start, end + 1)))
  for (const part of parts.sort((one, other) => other.length - one.length)) {
    const text = withoutEndings(part.join(' '))
    if (text.length < 3 || isCut(part)) continue
    if (text === typed && isColleagueToo(call, { kind: only, typed })) return use
    const [group] = (await call.ask('search.all', text, { only, limit: 1 })).groups
    const [found] = group?.items ?? []
    // "How is the sixth floor?" is about the project sooner than about one of its items: the skill sees what they said
    const isProjectToo =
      found && only === 'items' && text === typed
        ? (await call.ask('search.all', text, { only: 'projects', limit: 1 })).groups.length > 0
        : false
    if (isProjectToo) return { ...use, values: { ...use.values, [name]: text } }
    // "what's left on the fire doors?": the summary of a larger project speaks of them, and the work on them is called so
    const isInSummary =
      found && skill.name === 'project_items' && text === typed && !saysAnyOf(found.title, typed)
    if (isInSummary && (await call.ask('search.all', text, { only: 'items', limit: 1 })).groups.length)
      return use
    if (
      group?.total === 1 &&
      found &&
      (use.values[name] || isSaidAsName(thinking, text, found.title)) &&
      !namesAnother(thinking, skill, { typed, part: text, title: found.title })
    ) {
      const { groups } = only === 'items' ? await call.ask('search.all', text, { limit: 1 }) : { groups: [] }
      const isProject = mayBeProject(thinking, group, groups)
      return { ...use, values: { ...use.values, [name]: isProject ? text : found.title } }
    }
    if (group && part === parts[0] && text === typed) return use
  }
  if (!use.values[name]) return use
  const [named] = await aboutCalledByName(thinking)
  return named ?? (only === 'contacts' ? await asLead(thinking, typed) : undefined) ?? use
}

const saysAnyOf = (title: string, typed: string) =>
  wordsOf(comparable(typed)).some(word => wordsOf(comparable(title)).some(own => isHeard(word, own)))

/** "Did Banani Traders pay?": whom the books don't know may have bought as a lead, which tells of that. */
async function asLead(thinking: Thinking, typed: string): Promise<Use | undefined> {
  const lead = withoutEndings(typed.replace(ASKS_FIRST, ''))
  const { groups } = await thinking.call.ask('search.all', lead, { only: 'leads', limit: 1 })
  const [taker] = groups.length ? takersOf(thinking, 'leads') : []
  const slot = taker && slotFor(taker, 'leads')
  return slot
    ? toUse(taker, { ...saidFor(thinking, taker, kind => kind === 'text'), [slot]: lead })
    : undefined
}
const ASKS_FIRST = /^(?:do|does|did|has|have|is|are|will) /i

/** "হারুন সাহেবের সাথে": only those who are called by their names are addressed so. */
function withNamePlain({ turn }: Thinking, use: Use): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const [name] = slotsOf(skill).find(([, { names }]) => names?.some(isOfSomebody)) ?? []
  const typed = name && use.values[name]
  return typeof typed === 'string'
    ? { ...use, values: { ...use.values, [name as string]: withoutAddressing(typed) } }
    : use
}

/** "Fire safety" isn't the course "Needle safety": what else they call it says that they mean another. */
function namesAnother(
  { index }: Thinking,
  skill: Skill,
  { typed, part, title }: Record<'typed' | 'part' | 'title', string>,
) {
  const own = wordsOf(comparable(`${part} ${title}`))
  const isAsked = ({ stem }: Word) => index.phrasesOf.get(skill)?.some(({ stems }) => stems.has(stem))
  return tellingWords(typed).some(
    word => !asks(word) && !counts(word) && !isAsked(word) && !own.some(one => isHeard(word, one)),
  )
}

/** "Winter order koto dur": what nobody asks for the skill with may be a name. */
function restOf({ index, request }: Thinking, skill: Skill) {
  const isAsked = (word: Word) => index.meant(word).some(stem => index.wordsOf.get(skill)?.has(stem))
  const isRest = (word: Word) =>
    ![saysLittle, asks, denies, isAsked].some(is => is(word)) && !inSpan(request, word)
  const rest = request.words.slice(request.words.findIndex(isRest))
  const end = rest.findIndex(word => !isRest(word))
  return rest
    .slice(0, end < 0 ? undefined : end)
    .filter(isRest)
    .map(({ typed }) => typed)
    .join(' ')
}

/** "জামুনা স্টোর্সের": without what the sentence adds to a name */
export const withoutEndings = (typed: string) =>
  typed.replaceAll(/(?<=[\u0980-\u09ff]{2})(?:ের|কে|তে)(?![\p{L}\p{M}])/gu, '')

const MOST_SEARCHED = 20
const LONGEST = 4

const LONGEST_NAME = 100

/** “The sixth floor” is a project sooner than the cable to it, of which nothing was said: whoever tells how work stands knows. */
function mayBeProject({ request }: Thinking, { key: kind, items: [item] }: Found, groups: Found[]) {
  const project = groups.find(({ key }) => key === 'projects')?.items[0]
  const saidOf = ({ title }: { title: string }) => {
    const own = wordsOf(comparable(title))
    return request.words.filter(word => !saysLittle(word) && own.some(one => isHeard(word, one))).length
  }
  return kind === 'items' && item && project ? saidOf(project) >= saidOf(item) : false
}
interface Found {
  key: SearchKind
  total: number
  items: { title: string }[]
}

/** Records that are called by words which nothing here is asked for with, each under the longest name that it has. */
export async function thingsIn(thinking: Thinking): Promise<Thing[]> {
  const { call, turn, index, request } = thinking
  if (request.things.length) return request.things
  if (!turn.skills.some(({ name }) => name === 'find')) return []
  const isPart = (word: Word) =>
    word.typed.length > 1 &&
    !isInCode(request.text, word) &&
    !isDoneToIt(request, word) &&
    ![saysLittle, asks, denies, meansOther].some(is => is(word)) &&
    !isAmong([...request.days, ...request.people], word)
  const isCapital = ({ at }: Word) => /^\p{Lu}/u.test(request.text.slice(at))
  // "re" begins many names, and means none of them
  const isNew = (word: Word) => (word.typed.length > 2 && !index.meant(word).length) || isCapital(word)
  const isNameLike = (word: Word) =>
    isCapital(word) || !(index.meant(word).length || isKnownWord(index, word))
  const runs = request.words.flatMap((_, start, words) =>
    Array.from({ length: LONGEST }, (_, more) => words.slice(start, start + more + 1)).filter(
      (run, more) => run.length > more && run.every(isPart) && run.some(isNew),
    ),
  )
  // a list of people says the same names again and again
  const find = remembered((name: string) => call.ask('search.all', name, { limit: 1 }))
  for (const run of runs.sort((one, other) => other.length - one.length).slice(0, MOST_SEARCHED)) {
    const [first, last] = [run[0] as Word, run.at(-1) as Word]
    const typed = request.text.slice(first.at, last.end)
    if (typed.length > LONGEST_NAME) continue
    const found = await find(withoutEndings(typed))
    const whole =
      found.groups.some(({ total }) => total > 1) &&
      (await inFull(thinking, { at: first.at, end: last.end }, find))
    if (whole) return [whole]
    // of "Rahima Begum" no other Rahima is meant, nor another Karim by "abdul karim"
    const at = request.words.indexOf(first)
    const beside = [request.words[at - 1], request.words[at + run.length]]
    const cut = beside.filter(word => word && isPart(word) && isNameLike(word))
    const groups = found.groups.filter(({ key, items: [first] }) => {
      if (first && !isSaidAsName(thinking, typed, first.title)) return false
      const own = wordsOf(comparable(first?.title ?? ''))
      // nor by "Fire Safety" the course "Needle safety"
      const isInName = (word?: Word) => word && own.some(one => isHeard(word, one))
      const isOther = (word?: Word) => word && isPart(word) && !isInName(word)
      if (saysOnlyTrade({ kind: key, title: first?.title ?? '' }, run) && [beside[0], ...run].some(isOther))
        return false
      return isOfSomebody(key) ? !cut.length : cut.every(isInName)
    })
    if (groups.length)
      return groups.map(group => {
        const { key, total, items } = group
        const [only] = total === 1 && !mayBeProject(thinking, group, groups) ? items : []
        return { kind: key, typed, text: only?.title ?? typed }
      })
  }
  return []
}

/** Several are called “fashion”: that it is “New Look Fashion” may be said by words that say little elsewhere. */
async function inFull({ request }: Thinking, { at, end }: Pick<Word, 'at' | 'end'>, find: Find) {
  const before = request.words.filter(word => word.end <= at).slice(-2)
  for (const first of before) {
    const typed = request.text.slice(first.at, end)
    const [group, ...others] = (await find(withoutEndings(typed))).groups
    const [only] = group?.items ?? []
    if (only && group?.total === 1 && !others.length) return { kind: group.key, typed, text: only.title }
  }
  return undefined
}
type Find = (name: string) => Promise<{ groups: Found[] }>

import { rememberedOf } from '../../../../model/remembered'
import type { ReadCall } from '../../../kernel/call'
import type { Skill, Slot } from '../../../kernel/skill'
import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { changes } from '../changes'
import { MODDHE } from '../days/day-words'
import { isKnownWord } from '../learned'
import { writesToOthers } from '../messages/says-nothing'
import { beginsWithChoice, choiceIn, namesBoth, stemsIn, stemsOf } from './choices'
import { plannedDays } from './planned-days'
import type { Request } from './read-request'
import { asks, counts, joins, meansOther, saysLittle, saysMuch, type Word } from './read-words'
import { kindNamed, type Phrase, type SkillIndex } from './skill-index'
import { HOW_FAR } from './slots-of'
import { inSpan, isAmong, isTime, isWithin, type Span, spanOf } from './spans'
import { tellsWhich } from './tells-which'
import { writtenSo } from './written-so'

/** A request beside one way of asking for a skill. */
export interface Compared {
  call: ReadCall
  index: SkillIndex
  request: Request
  /** what each word of the request may be among those of the phrases */
  meant: ReadonlyMap<Word, readonly string[]>
  phrase: Phrase
}

/** Words begin with a letter, and so a name that stands first loses half of its quotes. */
function withQuoteOpened(text: string) {
  const [quote = ''] = /["”]/.exec(text) ?? []
  const isClosed = quote === '”' ? !text.includes('“') : text.split('"').length % 2 === 0
  return quote && isClosed ? `${quote === '”' ? '“' : quote}${text}` : text
}

/** "Tell Tanvir “Needle safety” is done", but not "send “We start at 7” to Tanvir" */
const GOES_ON_BEHIND = writtenSo(
  '^[”"] ?(?!(?:to|for|and|from|please|ke|ar|কে|আর)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]',
)

export interface Filled {
  values: Record<string, string>
  /** what people filled in */
  taken: Span[]
  /** the same with the words of choices, which may stand in the phrase as well */
  explained: Span[]
}

/** What a request says for a skill, and which parts of it that explains. */
export function fill(whole: Compared): Filled {
  const compared = withoutApart(whole)
  const { call, request, phrase } = compared
  const takes = Object.entries<Slot>(phrase.skill.takes)
  const values: Record<string, string> = {}
  const taken: Span[] = []
  const named: Span[] = []
  const take = (name: string, span: Span | undefined) => {
    if (!span) return
    values[name] = withQuoteOpened(span.text)
    taken.push(span)
  }
  const free = (spans: Span[]) => spans.find(span => !isAmong(taken, span))
  // "the machine didn't take my finger today": why they want it may tell when
  const inReason = (days: Span[]) =>
    days.find(day => takes.some(([name, { aside }]) => aside && values[name]?.includes(day.text)))
  // "Is OFF-7 late?" names no project
  const isLetter = writesToOthers(phrase.skill)
  const isOther = (span: Span, { names }: Slot) =>
    request.things.some(({ kind, typed }) => names && !names.includes(kind) && span.text.includes(typed))
  const textFor = (name: string, slot: Slot) => {
    const found = textSaid(name, slot)
    return found && isOther(found, slot) ? undefined : found
  }
  const textSaid = (name: string, slot: Slot) =>
    free(
      isLetter
        ? request.quotes.filter(({ end }) => !GOES_ON_BEHIND.test(request.text.slice(end)))
        : request.quotes,
    ) ??
    free(request.things.filter(({ kind }) => slot.names?.includes(kind))) ??
    textMeant(compared, name, slot, free(thingsNamed(compared, slot))) ??
    free(namesFor(compared, name)) ??
    free(strangeThing(compared, slot)) ??
    (slot.question && changes(call, phrase.skill) ? free(behindColon(request)) : undefined)

  // "ছেলের পরীক্ষা, দুপুরের পর হাফ বেলা ছুটি": what has a form of its own is no part of what they put in their own words
  const formsFirst = takes.toSorted(([, one], [, other]) => Number(!one.form) - Number(!other.form))
  for (const [name, slot] of formsFirst)
    if (slot.kind === 'text')
      take(name, free(inForm(request, slot)) ?? (slot.form ? undefined : textFor(name, slot)))
  const isToDo = changes(call, phrase.skill)
  // "Give all new leads to Tasnim" names nobody whose they are
  const isToSomebody = TO_SOMEBODY.test(request.text)
  const isTaker = (name: string) => phrase.skill.asked.some(asked => asked.includes(`to {${name}}`))
  // "Give all Fahim's leads to Tasnim": where it changes something, what stands beside a name says who gives and who takes
  const goesTo = isToDo && takes.filter(([, { kind }]) => kind === 'person').length > 1
  const taker = goesTo ? request.people.find(one => isGivenTo(request.text, one)) : undefined
  // "Give Nadia's costing to Rakib": whose it was doesn't get it
  const isGivenOn = isToDo && request.people.some(one => isGivenTo(request.text, one))
  const mayBe = (name: string) => (one: Span) =>
    taker
      ? (one === taker) === isTaker(name)
      : !((goesTo || isGivenOn) && isTaker(name) && isOwner(request.text, one))
  const isInPhrase = (name: string) =>
    Number(phrase.parts.includes(name)) + (isToSomebody && isTaker(name) ? 2 : 0)
  for (const [name, { kind, options = {}, question, form, isDue }] of takes.toSorted(
    ([one], [other]) => isInPhrase(other) - isInPhrase(one),
  )) {
    if (kind === 'person') {
      if (form && !form.test(request.text)) continue
      // "my salary is wrong" names nobody else
      const isMine = request.words.some(({ typed }) => MY.has(typed))
      const somebody =
        free(request.people.filter(mayBe(name))) ?? (isMine ? undefined : unknownName(compared, name, taken))
      take(name, somebody)
      const isNamed = question || (phrase.parts.includes(name) && !changes(call, phrase.skill))
      const isMe = (word: Word) => (isToDo ? MYSELF : ME).has(word.typed) && !isAmong(request.groups, word)
      if (!somebody && isNamed && request.words.some(isMe)) values[name] = 'me'
    } else if (kind === 'group') {
      const [group] = request.groups
      if (!group || isAmong(taken, group)) continue
      values[name] = group.text
      named.push(group)
    } else if (isTime(kind)) {
      const days = isToDo && kind === 'day' ? plannedDays(request) : request.days
      // "make plan overtime for the last week due Friday"
      const exact = isToDo && kind === 'day' ? days.filter(({ isOneDay }) => isOneDay) : []
      const named = isDue ? dueDays(request.text, days) : exact.length ? exact : days
      if (form && !form.test(request.text)) continue
      // a skill takes either a month or several: the second of two that are named is no answer to both
      const isInstead = takes.some(
        ([other, slot]) => values[other] && [kind, slot.kind].sort().join() === 'days,month',
      )
      const fitting = named.filter(day => isTimeFor(kind, day, changes(call, phrase.skill)))
      if (!isInstead) take(name, free(fitting) ?? inReason(fitting))
    } else if (kind === 'number') take(name, free(request.numbers.filter(({ isAmount }) => isAmount)))
    else if (kind === 'choice') {
      const key =
        (request.groups.length ? choiceIn(options, stemsBesideGroups(request)) : undefined) ??
        choiceIn(options, request.groups.length ? stemsOf(besideMyTeam(request)) : request.stems) ??
        choiceIn(options, asHeard(compared))
      const isNotAll =
        !isToDo &&
        key &&
        (namesBoth(options, request.stems) || isOneOfSeveral(compared, [key, ...(options[key] ?? [])]))
      if (!key || isNotAll) continue
      if (isToDo || !TOLD_APART.test(request.text)) values[name] = key
      const own = [key, ...(options[key] ?? [])]
      const said = new Set(own.flatMap(text => text.toLowerCase().split(/[\s_]+/)))
      const heard = new Set(own.map(stemsIn))
      // "chithi" is চিঠি
      const isSaid = (word: Word) =>
        said.has(word.typed) || (!saysLittle(word) && compared.meant.get(word)?.some(stem => heard.has(stem)))
      named.push(...request.words.filter(isSaid).map(spanOfWord))
    } else if (kind === 'record') {
      const { what = '' } = request.record ?? {}
      named.push(...request.words.filter(({ typed }) => what.split(' ').includes(typed)).map(spanOfWord))
    }
  }
  return { values, taken, explained: [...taken, ...named] }
}

/** "How much leave is left, sick separately", "sick ta alada kore bolo": all, and that beside it */
const TOLD_APART = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:separate(?:ly)?|apart|by itself|a+lada|আলাদা)(?![\\p{L}\\p{M}])',
)

/** "On 3 Jan, close December": beside a day, a month is a part of what is to be done. */
function dueDays(text: string, days: Request['days']) {
  const due = days.filter(day => !tellsWhich(text, day))
  const exact = due.filter(({ isOneDay }) => isOneDay)
  return exact.length ? exact : due
}

/** "No, to Nadia", "na, nadia ke" is who gets it, and not whose it was. */
const TO_SOMEBODY = /^(?:to [\p{L}\p{M} ]{2,40}|[\p{L}\p{M}]{2,30} ?(?:ke|কে))[\s.!।]*$/iu

const isGivenTo = (text: string, { at, end }: Span) =>
  /(?:^|\s)to $/i.test(text.slice(0, at)) || /^ ?(?:ke|কে)(?![\p{L}\p{M}])/iu.test(text.slice(end))
const isOwner = (text: string, { end }: Span) =>
  /^(?:['’]s| ?(?:er|r|এর|ের|র))(?![\p{L}\p{M}])/iu.test(text.slice(end))

/** "What did Sabina say about the cartons in the shipment chat": the chat is no part of what she said. */
function withoutApart(compared: Compared): Compared {
  const { request, phrase } = compared
  const apart = Object.values<Slot>(phrase.skill.takes).flatMap(slot =>
    slot.isApart ? inForm(request, slot) : [],
  )
  if (!apart.length) return compared
  return { ...compared, request: { ...request, words: request.words.filter(word => !isAmong(apart, word)) } }
}

/** Each way of asking for a skill looks for the same. */
const formsFound = rememberedOf((_request: Request) => new Map<Slot, Span[]>())

function inForm(request: Request, slot: Slot): Span[] {
  const known = formsFound(request)
  const found = known.get(slot) ?? findForm(request, slot)
  known.set(slot, found)
  return found
}

function findForm(request: Request, { aside, form }: Slot): Span[] {
  const { text } = request
  const found = form?.exec(text)?.[0] ?? aside?.(text)
  if (found) return [spanOf(found, text.indexOf(found))]
  return form === ANY_TIME_OF_DAY ? hourBesideDay(request) : []
}

/** "Call Golam tmrw 3", "Sunday after 11", "kal 3": next to a day, a number alone is its hour. */
function hourBesideDay({ text, days }: Request): Span[] {
  return days.flatMap(({ at, end, isOneDay }) => {
    const after = isOneDay ? HOUR_BEHIND.exec(text.slice(end)) : undefined
    const before = isOneDay ? HOUR_BEFORE.exec(text.slice(0, at)) : undefined
    if (after) return [spanOf(after[1] as string, end + after[0].length - (after[1] as string).length)]
    return before ? [spanOf(before[1] as string, before.index)] : []
  })
}

const HOUR = '(0?[1-9]|1[0-2]|[১-৯]|১[০-২])'
const HOUR_BEHIND = new RegExp(
  `^,?\\s+(?:after\\s+)?${HOUR}(?=[^\\p{L}\\p{N}]*$|,?\\s+(?:about|for|re|regarding|to|pls|plz|please|sharp|t?e|baje|meet|meeting|call|phone|demo|নিয়ে|মিটিং|কল|ফোন)(?![\\p{L}\\p{M}]))`,
  'iu',
)
const HOUR_BEFORE = new RegExp(
  `(?<=\\p{L}\\p{M}*\\s)(?<!(?:line|gate|floor|room|unit|no\\.?|lead|lot|order|style)\\s)${HOUR}(?=\\s+$)`,
  'iu',
)

/** "The salary of production" is about pay, whoever gets it. */
const stemsBesideGroups = ({ words, groups }: Request) =>
  stemsOf(words.filter(word => !isAmong(groups, word)))

/** "Which tasks of my team are late?" doesn't ask for one's own. */
const besideMyTeam = ({ words, groups }: Request) =>
  groups.length ? words.filter(word => !(MY.has(word.typed) && isAmong(groups, word))) : words

/**
 * "Whose contract or document expires?" asks for more than contracts: where a choice is joined to something else that the skill
 * tells of, all of it is meant.
 */
function isOneOfSeveral({ index, request, meant, phrase }: Compared, choice: string[]) {
  const own = new Set(choice.flatMap(text => stemsIn(text).split(' ')))
  const isOwn = (word: Word) => [word.stem, ...(meant.get(word) ?? [])].some(stem => own.has(stem))
  const { words, people } = request
  // “emergency contact of Sumi and her blood group”
  const isTelling = (word: Word) => !isAmong(people, word) && !OF_WHOM.test(word.typed)
  return words.some((word, place) => {
    const [before, after] = [
      words.slice(0, place).findLast(isTelling),
      words.slice(place + 1).find(isTelling),
    ]
    const isJoined = joins(word) || (people.length > 0 && word.typed === 'r')
    if (!isJoined || !before || !after || isOwn(before) === isOwn(after)) return false
    const other = isOwn(before) ? after : before
    return (
      saysMuch(other) &&
      !inSpan(request, other) &&
      meant.get(other)?.some(stem => index.wordsOf.get(phrase.skill)?.has(stem))
    )
  })
}
const OF_WHOM = /^(?:of|for|her|his|their|the|tar)$/

/** "Khoroch" is খরচ, and no form of করা; "machine e uthe nai" is that it wasn't taken down, and no আউট. */
const asHeard = ({ request, meant }: Compared) =>
  besideMyTeam(request)
    .map(word => {
      const stems = meant.get(word)?.filter(stem => !(/^kh/.test(word.typed) && /^ক/.test(stem))) ?? []
      return (/^(?:[uo]th|উঠ|ওঠ)/.test(word.typed) ? undefined : stems[0]) ?? word.stem
    })
    .join(' ')

/** "Is the shop closed on Friday?" asks about no month, "Who came this month?" about no day; a task may be due "this month". */
function isTimeFor(kind: Slot['kind'], day: Request['days'][number], isToDo: boolean) {
  const { isOneDay, isOneMonth, isEither } = day
  if (isToDo && isEither) return false
  return kind === 'month' ? isOneMonth && !isOneDay : kind !== 'day' || isOneDay || isToDo
}

/** "Announce to all: no water from 2 to 4" */
function behindColon({ text }: Request): Span[] {
  const [, said = ''] = /:\s+(.+)$/s.exec(text) ?? []
  return said ? [{ text: said, at: text.length - said.length, end: text.length }] : []
}

/** "Ask everyone on my line …" isn't for oneself. */
const MYSELF = new Set(['me', 'myself', 'amake', 'আমাকে'])
const ME = new Set(['me', 'myself', 'my', 'amake', 'amar', 'আমাকে', 'আমার'])

const MY = new Set(['my', 'amar', 'আমার'])

const spanOfWord = ({ typed, at, end }: Word): Span => ({ text: typed, at, end })

/** In "trade licence er meyad kobe shesh" the licence is meant, though the word before "kobe" stands where a phrase has it. */
function textMeant(compared: Compared, name: string, slot: Slot, known: Span | undefined) {
  const { index, phrase, request, meant } = compared
  const typed = freeText(compared, name)
  if (!typed || !known) return typed ?? known
  // "what did salaries and rent cost": only the last of them stands where a phrase has it
  const isJoined = (word: Word) => joins(word) && isWithin(word, known) && !isWithin(word, typed)
  if (isWithin(typed, known) && request.words.some(isJoined)) return known
  const rest = request.words.filter(word => isWithin(word, typed) && !isWithin(word, known))
  const isApart = typed.end <= known.at || known.end <= typed.at
  // "who in production earns more than 30 thousand"
  const isOfAmount = (word: Word) => isAmong(request.numbers, word)
  // "how many leads from Facebook bought?"
  const isChosen = (word: Word) =>
    Object.values<Slot>(phrase.skill.takes).some(({ options = {} }) => choiceIn(options, word.stem))
  if (!isApart && !rest.some(word => isOfAmount(word) || isChosen(word))) return typed
  const asked = index.wordsOf.get(phrase.skill)
  const isThing = (stem: string) => index.kindsOf.get(stem)?.includes(kindNamed(slot))
  const saysHow = (word: Word) => {
    const stems = meant.get(word) ?? []
    return (
      saysLittle(word) || isChosen(word) || (stems.some(stem => asked?.has(stem)) && !stems.some(isThing))
    )
  }
  return rest.every(word => isOfAmount(word) || saysHow(word)) ? known : typed
}

/** What stands in the request where a phrase has the slot, in people's own words. */
function freeText(compared: Compared, name: string): Span | undefined {
  const { index, phrase } = compared
  const own = between(compared, phrase, name)
  if (own) return own
  for (const other of index.phrasesOf.get(phrase.skill) ?? []) {
    const { before, after } = around(other, name)
    if (other !== phrase && [before, after].some(word => word && !saysLittle(word))) {
      const found = between(compared, other, name, true)
      if (found) return found
    }
  }
  return undefined
}

/** "How many shares has Ayesha?": a name, where it belongs to a text of the phrase. Nobody is a kind of cost. */
function namesFor({ call, phrase: { skill, parts }, request }: Compared, name: string) {
  const slot: Slot = skill.takes[name]
  const isFor =
    parts.includes(name) &&
    !slot.such &&
    // "What tasks of Rubel are due?" names no project
    !slot.names?.every(kind => kind === 'projects' || kind === 'items') &&
    !Object.values<Slot>(skill.takes).some(({ kind }) => kind === 'person')
  if (!isFor) return []
  // an applicant's whole name may be that of somebody who joins already
  const isWhole = ({ text }: Span) => slot.names?.includes('candidates') && text.includes(' ')
  return changes(call, skill) ? request.people.filter(isWhole) : request.people
}

/** "Rent last month": a thing that people often name there, wherever it stands, with what says which: "code of conduct". */
function thingsNamed({ index, request, meant, phrase }: Compared, slot: Slot): Span[] {
  if (!slot.such) return []
  // "1 lakh" is no department, though it may sound like one
  const isSuch = (word?: Word) =>
    word &&
    !isAmong([...request.days, ...request.numbers], word) &&
    meant.get(word)?.some(stem => index.kindsOf.get(stem)?.includes(kindNamed(slot)))
  const asked = index.wordsOf.get(phrase.skill)
  const saysWhich = (word?: Word) =>
    word &&
    saysMuch(word) &&
    !counts(word) &&
    !inSpan(request, word) &&
    !meant.get(word)?.some(stem => asked?.has(stem))
  const { words, text } = request
  let from = words.findIndex(isSuch)
  if (from < 0) return []
  let to = from
  const isLink = (word?: Word) => word && (word.typed === 'of' || joins(word))
  // "Facebook and the website"
  const isLinked = (place: number) =>
    isLink(words[place]) &&
    (isSuch(words[place + 1]) || (ARTICLE.test(words[place + 1]?.typed ?? '') && isSuch(words[place + 2])))
  while (
    isSuch(words[to + 1]) ||
    isLinked(to + 1) ||
    (isLinked(to) && ARTICLE.test(words[to + 1]?.typed ?? ''))
  )
    to++
  while (saysWhich(words[from - 1])) from--
  const [start, last] = [words[from] as Word, words[to] as Word]
  return [{ text: text.slice(start.at, last.end), at: start.at, end: last.end }]
}

/** "How much did we spend on flowers?": no kind that is known, and not the whole of the costs either. */
function strangeThing({ call, phrase: { skill }, request, meant }: Compared, { such }: Slot): Span[] {
  if (!such || changes(call, skill)) return []
  const { words } = request
  const word = words.find(
    (one, place) =>
      LEADS_TO_THINGS.test(words[place - 1]?.typed ?? '') &&
      !meant.get(one)?.length &&
      !saysLittle(one) &&
      !asks(one) &&
      !inSpan(request, one) &&
      !isChoice(skill, one),
  )
  return word ? [spanOfWord(word)] : []
}

/** "The hottest leads" */
const isChoice = ({ takes }: Skill, { typed }: Word) =>
  Object.values<Slot>(takes).some(({ options = {} }) => Object.values(options).flat().includes(typed))

const ARTICLE = /^(?:the|our)$/
const LEADS_TO_THINGS = /^(?:on|for|of|the)$/

/** "How much leave does Xyz have left?": nobody they know, so they are asked who it is. */
function unknownName(compared: Compared, name: string, taken: Span[]): Span | undefined {
  const { index, phrase, request, meant } = compared
  const isUnknown = (word: Word) =>
    !/\d/.test(word.typed) &&
    !meant.get(word)?.length &&
    // "doctor er kagoj" isn't of somebody called Doctor
    !isKnownWord(index, word) &&
    saysMuch(word) &&
    !counts(word) &&
    !meansOther(word) &&
    !inSpan(request, word) &&
    !isAmong(taken, word)
  for (const other of [phrase, ...(index.phrasesOf.get(phrase.skill) ?? [])]) {
    const found = between(compared, other, name)
    const words = found ? request.words.filter(word => isWithin(word, found)) : []
    if (found && words.length < 4 && words.every(isUnknown)) return found
  }
  const { words, text } = request
  const first = words.findIndex(
    (word, place) =>
      isUnknown(word) &&
      (BEFORE_NAMES.test(words[place - 1]?.typed ?? '') || BEHIND_NAMES.test(text.slice(word.end))),
  )
  const after = words.findIndex((word, place) => place > first && !isUnknown(word))
  const last = words.at(after < 0 ? -1 : after - 1)
  const start = words[first]
  return start && last ? { text: text.slice(start.at, last.end), at: start.at, end: last.end } : undefined
}

/** "Hasina's", "Hasina apa", "Hasina er chuti" */
const BEHIND_NAMES = /^(?:'s\b|\s+(?:er|bh?ai|vai|apa|apu|sir|madam|ভাই|আপা|আপু|স্যার)(?![\p{L}\p{M}]))/iu
const BEFORE_NAMES = /^(does|do|did|is|was|has|for|of|to)$/

function around({ parts }: Phrase, name: string) {
  const place = parts.indexOf(name)
  const isWord = (part: Word | string) => typeof part !== 'string'
  return place < 0
    ? {}
    : { before: parts.slice(0, place).findLast(isWord), after: parts.slice(place + 1).find(isWord) }
}

/** `strictly` goes by words that tell something: "for" and "to" stand everywhere. */
function between(compared: Compared, phrase: Phrase, name: string, strictly = false): Span | undefined {
  const { request } = compared
  const { words, text } = request
  const { before, after } = around(phrase, name)
  if (!before && !after) return undefined
  // "Babul ke bolo …": he sounds like বলো
  const isSaid = (word: Word, wanted: Word) =>
    means(compared, word, wanted) && (word.stem === wanted.stem || !isAmong(request.people, word))
  const placeOf = (wanted: Word, from = 0) =>
    words.findIndex((word, place) => place >= from && isSaid(word, wanted))

  const lead = before && !(strictly && saysLittle(before)) ? placeOf(before) : -1
  const start = lead + (isWhatItIsAbout(request, words, lead) ? 0 : 1)
  const end = after ? placeOf(after, start) : words.length
  if (end < 0 || (!start && !after)) return undefined
  let found = words.slice(start, end)
  // without what stands before it, only the words right before what follows
  if (!start) {
    const last = found.findLastIndex(
      word => saysLittle(word) || asks(word) || inSpan(request, word) || wordIn(compared, word),
    )
    found = found.slice(last + 1)
  }
  // "… er sathe meeting dao, production plan niye": what is asked for is no part of what it is about
  const isAside = !phrase.skill.takes[name]?.question
  const asked = found.findLastIndex(
    (word, place) =>
      isAside &&
      text[word.end] === ',' &&
      found.slice(0, place + 1).every(one => saysLittle(one) || wordIn(compared, one)),
  )
  found = trimmed(compared, phrase, name, found.slice(asked + 1))
  // "Did we hire this month?" names no job, "How much did we pay?" no customer
  const saysNothing = (word: Word) => isAmong(request.days, word) || saysLittle(word)
  if (!changes(compared.call, phrase.skill) && found.every(saysNothing)) return undefined
  const [first, last] = [found[0], found.at(-1)]
  if (!first || !last) return undefined
  const [toMe = ''] = (changes(compared.call, phrase.skill) && ENDS_IN_ME.exec(text.slice(last.end))) || []
  // "I'm at the buyer's"
  const [place = ''] = (phrase.skill.takes[name]?.goesOn && ENDS_AT_THEIRS.exec(text.slice(last.end))) || []
  return withSigns(text, first.at, last.end + toMe.length + place.length)
}

/** "Tell Rubel to check the thread and tell me": in a wish “me” says nothing, but a message can't do without it. */
const ENDS_IN_ME = /^ me(?=[^\p{L}\p{N}]*$)/iu

const ENDS_AT_THEIRS = /^['’]s(?=[^\p{L}\p{N}]*$)/iu

/** "Pay 50%", "$5 is too much", "500 pcs (white)", "dial *121#": without its signs a figure is another one. */
function withSigns(text: string, from: number, to: number): Span {
  const at = from - (SIGNS_BEFORE.exec(text.slice(0, from))?.[0].length ?? 0)
  const [signs = ''] = SIGNS_BEHIND.exec(text.slice(to)) ?? []
  const end = to + signs.length
  const isOpen = text.lastIndexOf('(', end) > Math.max(at - 1, text.lastIndexOf(')', end - 1))
  return spanOf(text.slice(at, isOpen && text[end] === ')' ? end + 1 : end), at)
}
const SIGNS_BEFORE = /(?<=^|\s)[$€£৳₹#*+(-]+$/u
const SIGNS_BEHIND = /^(?:\s?[%$€£৳₹]|[#*+°])+/u

/** Without the days and names beside it that fill other slots, and without what only leads to it. */
function trimmed({ call, request }: Compared, { skill, parts }: Phrase, name: string, words: Word[]) {
  const place = parts.indexOf(name)
  const isPerson = (part: Word | string | undefined) =>
    typeof part === 'string' && skill.takes[part]?.kind === 'person'
  const lead = parts[place - 1]
  // "a notice that the office is closed on Friday", "Notice: closed on Friday": what is written down keeps its days
  const isSentence = typeof lead === 'object' && lead.typed === 'that'
  const isAfterColon = /:\s*$/.test(request.text.slice(0, words[0]?.at))
  const takesDays = Object.values<Slot>(skill.takes).some(({ kind }) =>
    isAfterColon ? kind === 'day' : !isSentence && isTime(kind),
  )
  // "Tell Nusrat Rahima is hurt", "tell Nusrat: Rahima is hurt": only the first is told
  const named = request.people.filter(
    ({ at }, place) => !/^:?\s+$/.test(request.text.slice(request.people[place - 1]?.end ?? at, at)),
  )
  // "dupurer por casual leave": the afternoon has a place of its own
  const isAside = !skill.takes[name]?.question
  const forms = Object.values<Slot>(skill.takes).flatMap(slot =>
    isAside && slot.form ? inForm(request, slot) : [],
  )
  const hasHour = Object.values<Slot>(skill.takes).some(({ form }) => form === ANY_TIME_OF_DAY)
  const isDue = Object.values<Slot>(skill.takes).some(slot => slot.isDue)
  const days = isDue ? dueDays(request.text, request.days) : request.days
  const hours = hasHour ? hourBesideDay(request) : []
  const isOther = (word: Word | undefined, neighbour: Word | string | undefined) =>
    word &&
    (isAmong(forms, word) ||
      ((takesDays || skill.takes[name]?.names) && isAmong(days, word)) ||
      // "an interview with Sumaiya on Sunday 11am"
      (skill.takes[name]?.names && (CLOCK.test(word.typed) || isAmong(hours, word))) ||
      (isPerson(neighbour) && isAmong(named, word)))

  // "Log my call to Karim, no answer": what is chosen behind a name is no part of it
  const next = parts[place + 1]
  const { options } = (typeof next === 'string' && skill.takes[next]) || {}
  const chosen = options
    ? words.findIndex((_, at) => at > 0 && beginsWithChoice(options, words.slice(at)))
    : -1

  let [from, to] = [0, chosen < 0 ? words.length : chosen]
  while (isOther(words[from], parts[place - 1])) from++
  // "robibarer moddhe": by that day
  if (BY_THEN.test(words[to - 1]?.typed ?? '') && isOther(words[to - 2], parts[place + 1])) to--
  while (to > from && isOther(words[to - 1], parts[place + 1])) to--
  // "who hasn't read the leave policy yet": of what is written down, it may be a part
  const isNamed = skill.takes[name]?.names || !changes(call, skill)
  while (isNamed && to - from > 1 && HOW_FAR.test(words[to - 1]?.typed ?? '')) to--
  if (/^(to|of|that|je|যে)$/.test(words[from]?.typed ?? '') && !isWhatItIsAbout(request, words, from)) from++
  // “the needles came” is a sentence for somebody, and “the lease” a name
  const isName = to - from < 4 && !skill.takes[name]?.goesOn
  if (isName && /^(a|an|the)$/.test(words[from]?.typed ?? '')) from++
  return words.slice(from, to)
}

/** "Tell him that must stop", "that's not enough": without its “that”, it would say of nothing that it must. */
const isWhatItIsAbout = ({ text }: Request, words: Word[], place: number) =>
  words[place]?.typed === 'that' &&
  (DOES.test(words[place + 1]?.typed ?? '') || /^['’]s(?!\p{L})/u.test(text.slice(words[place].end)))
const DOES =
  /^(?:(?:is|was|does|did|has|had|would|could|should|must)(?:n['’]?t)?|will|won['’]?t|can|can['’]?t|cannot|may|might|needs|looks|sounds|works)$/

const CLOCK = /^\d{1,2}(?:[:.]\d\d)?(?:am|pm|tay?)$/

const BY_THEN = new RegExp(`^${MODDHE}$`)

export const means = ({ meant }: Compared, word: Word, other: Word) =>
  Boolean(meant.get(word)?.includes(other.stem))

export const wordIn = ({ meant, phrase }: Compared, word: Word) =>
  Boolean(meant.get(word)?.some(stem => phrase.stems.has(stem)))

/** How something is done holds on any day, whichever they name. */
export const isForAnyDay = ({ guides, takes }: Skill) =>
  guides === true && !Object.values<Slot>(takes).some(({ kind }) => isTime(kind))

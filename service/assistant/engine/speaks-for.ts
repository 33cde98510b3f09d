import type { Slot } from '../../kernel/skill'
import { changes } from './changes'
import { type Compared, type Filled, means, wordIn } from './reading/fill-slots'
import type { Request } from './reading/read-request'
import { asks, denies, saysLittle, type Word, wordsOf } from './reading/read-words'
import type { Phrase } from './reading/skill-index'
import { isAmong, isTime, type Span } from './reading/spans'
import { hasCondition, isWishAtEnd, isWishFrom } from './reading/wishes'

/** How much of a phrase has to be there, where people fill in the rest. */
const MOSTLY = 0.45
const ALMOST_ALL = 0.75

/**
 * Whether more speaks for a phrase than words that stand everywhere. "I need a laptop" is no "I need a {letter}": what people
 * fill in has to be a thing of that skill, unless the rest tells enough.
 */
export function isTelling(
  { call, index, phrase, request }: Compared,
  { values }: Filled,
  there: Word[],
  ofPhrase: number,
) {
  const { skill, parts } = phrase
  const kindOf = (name: string): Slot['kind'] => skill.takes[name].kind
  const isFilled = (name: string) => {
    if (isTime(kindOf(name))) return true
    const isStranger = kindOf(name) === 'person' && !request.people.some(({ text }) => text === values[name])
    return Boolean(values[name]) && !isStranger
  }
  const slots = parts.filter(part => typeof part === 'string')
  if (slots.some(name => kindOf(name) === 'choice' && skill.takes[name].question && !values[name]))
    return false

  const isWhole = ofPhrase >= ALMOST_ALL && slots.every(isFilled)
  const typed = Object.keys(values).flatMap(name =>
    kindOf(name) === 'text' ? wordsOf(values[name] as string) : [],
  )
  if (!typed.length) return isWhole || there.some(saysWhat) || namesWhom(phrase, request)
  const telling = typed.filter(word => !saysLittle(word))
  const isKnown = telling.some(word => index.wordsOf.get(skill)?.has(word.stem))
  const isAbout = there.some(saysWhat)
  // "beton kobe pabo" is about the salary, though "{filing} কবে দিতে হবে?" would take it; a printer is no document
  if (!isKnown && !isAbout) return namesWhom(phrase, request)
  if (isWhole && !changes(call, skill)) return true
  const isAsked = !phrase.words.some(asks) || request.words.some(asks)
  // what people fill in explains whatever stands there: the rest has to tell more
  const isNamed = ofPhrase >= MOSTLY && there.some(word => !saysLittle(word))
  return isAsked && (isKnown || isNamed || namesWhom(phrase, request))
}

/** "How many chairs do we have?" is no question about directors, though one of them chairs the board. */
const saysWhat = (word: Word) => !saysLittle(word) && !asks(word) && !/^(?:many|much)$/.test(word.typed)

/** "Tell Nadia the buyer comes at 3": somebody they know, where the phrase has them, tells enough. */
function namesWhom({ skill, parts }: Phrase, { words, people, text }: Request) {
  const place = parts.findIndex(part => typeof part === 'string' && skill.takes[part].kind === 'person')
  const named = words.find(word => isAmong(people, word))
  const person = people.find(span => named && isAmong([span], named))
  const isWhom = (word: Word) => person !== undefined && isAmong([person], word)
  // "Nadia apa ke bolo …" has nothing before her
  const [known, said] = place
    ? [parts[place - 1], words[words.findIndex(isWhom) - 1]]
    : [parts[1], words[words.findLastIndex(isWhom) + 1]]
  if (typeof known !== 'object' || !person || said?.stem !== known.stem) return false
  // "tell Nadia's manager" isn't for Nadia
  const typed = text.slice(person.at, person.end).toLowerCase()
  const isWhose =
    /^'s\b/.test(text.slice(person.end)) || /s$/.test(typed.replace(person.text.toLowerCase(), ''))
  return !isWhose || !takesTextLast({ skill, parts })
}

/**
 * Whether somebody tells the assistant to do it: neither asks about it, nor says that it was done, nor speaks of what
 * others do.
 */
export function isToldToDo(compared: Compared, { explained, taken }: Filled) {
  const { request, phrase } = compared
  const open = request.words.filter(word => !isAmong(explained, word))
  const isWritten = phrase.skill.module === 'chat' && namesWhom(phrase, request)
  // "Ask for a raise" is for nobody by name
  if (phrase.skill.module === 'chat' && /^(?:please )?ask for /i.test(request.text)) return false
  // "Message Karim: are you free at 4?" asks him
  const isQuestion = request.isQuestion && !(isWritten && /^[^?]*:/.test(request.text))
  // "Remind everybody who hasn't answered" asks nothing
  if (isQuestion || open.some(word => asks(word) && !wordIn(compared, word))) return false
  const isBangla = phrase.words.some(({ typed }) => /^[\u0980-\u09ff]/.test(typed))
  const verb = isBangla ? phrase.words.at(-1) : phrase.words.find(({ typed }) => !BEFORE_VERBS.has(typed))
  const said = verb && request.words.find(word => !isAmong(taken, word) && doesSay(compared, word, verb))
  if (!verb || !said || said.isPast !== verb.isPast || isThing(said, verb)) return false
  if (isBangla && isDeniedAfter(request, said)) return false
  // "Put Rafi on leave" is no message
  const isMessage = phrase.skill.module === 'chat'
  if (isForMore(request, taken) || (isMessage && isForLater(request, taken))) return false
  // "approve" alone says nothing of what
  const says = (word: Word) => ALL.test(word.typed) || (!saysLittle(word) && !asks(word))
  if (!explained.length && !request.words.some(word => word !== said && says(word))) return false
  // what somebody writes to others may hold any condition
  const isOnCondition = hasCondition(request) && !phrase.stems.has('if') && !isWritten
  return (
    !isOnCondition &&
    (isWishFrom(request, said) || isWishAtEnd(request, said, { isBangla, taken: explained }))
  )
}

/** "Approvals of Tanvir", "messages of Hasina" */
const isThing = (said: Word, verb: Word) =>
  /^[a-z]+(?:[^s]s|al)$/.test(said.typed) && said.typed !== verb.typed

/** "Karim ke bolo na je …" wants him not to know, "janao hoise" tells that it was done; "bolo: na, …" begins what he reads. */
function isDeniedAfter({ words, text }: Request, verb: Word) {
  const next = words[words.indexOf(verb) + 1]
  return (
    next !== undefined &&
    (denies(next) || DONE.test(next.typed)) &&
    /^\s+$/.test(text.slice(verb.end, next.at))
  )
}

const DONE = /^(?:hoise|hoiche|hoyechh?e|হয়েছে)$/

/** "Tell Karim and Lipi …": who is named first isn't all that is meant. */
const isForMore = ({ people, text }: Request, taken: Span[]) =>
  people.some(person => taken.includes(person) && AND_MORE.test(text.slice(person.end)))

const AND_MORE = /^\s*(?:ke|কে)?\s*(?:[&+]|(?:and|nd|n|or|ar|ba|ebong|আর|ও|বা|এবং)(?![\p{L}\p{M}]))/iu

/** "Tell Karim tomorrow that …": nothing here waits until then. */
function isForLater({ words, people, days }: Request, taken: Span[]) {
  const whom = words.findLastIndex(word =>
    isAmong(
      people.filter(person => taken.includes(person)),
      word,
    ),
  )
  const that = words.findIndex(({ typed }, place) => place > whom && typed === 'that')
  const between = words.slice(whom + 1, that < 0 ? undefined : that)
  const isWhen = (word: Word) => isAmong(days, word) || TIME.test(word.typed)
  // "Put Karim on leave" says no time, and "tell Karim at 5" nothing else; "tell Karim lunch at 1" says what is then
  return (
    whom >= 0 &&
    between[0]?.typed !== 'lunch' &&
    between.some(isWhen) &&
    between.every(word => isWhen(word) || BEFORE_TIME.test(word.typed))
  )
}

const TIME = /^(?:later|soon|tonight|\d+|[ap]m|hours?|minutes?|morning|noon|lunch|evening|work)$/
const BEFORE_TIME = /^(?:at|on|in|by|after|before|an?|the|please|pls)$/

const takesTextLast = ({ skill, parts }: Pick<Phrase, 'skill' | 'parts'>) => {
  const last = parts.at(-1)
  return typeof last === 'string' && skill.takes[last].kind === 'text'
}

/** Whoever needs something asks for it. */
export const doesSay = (compared: Compared, word: Word, verb: Word) =>
  means(compared, word, verb) || (word.stem === 'need' && /^(ask|request)$/.test(verb.stem))

const ALL = /^(?:all|everything|everybody|shob|sob|সব|this)$/

const BEFORE_VERBS = new Set(['i', 'please', 'can', 'you', 'we'])

import { upperFirst } from '../../../../model/words'
import type { Skill, Slot } from '../../../kernel/skill'
import { isOnlyHour } from '../../../kernel/time-of-day'
import { GOES_ON, goesOnWhole } from '../after-answer/follow-up'
import { isDone, isJustBefore, isOpen, isWaiting } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { begunWith } from '../cards/begun-with'
import { TAKEN_BACK } from '../cards/corrections'
import { rightIn } from '../cards/what-is-right'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { genderSaid, mayBe } from '../names/spoken-of'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { isFreeText } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { tellsToDo } from './message-first'
import { writesToOthers } from './says-nothing'
import { withHour, withRight } from './text-corrected'
import { theirsToo } from './theirs-too'

/** "Add that it's only till lunch", "also tell him to bring the samples", "সাথে বলো যে …": the card that waits, with that on it. */
export function saidAsWell(thinking: Thinking): Use[] {
  const again = oneMoreToDo(thinking)
  if (again) return [again]
  const found = addedIn(thinking.asked.text)
  const typed = comparable(thinking.asked.text).trim()
  const { thing } = ADDS_THING.exec(typed)?.groups ?? {}
  const letter = thing ? textWaiting(thinking) : undefined
  if (thing && letter && writesToOthers(letter.skill))
    return withMore(thinking, letter, endsInThing(letter) ? `and ${thing}` : `add ${thing}`)
  const isThing = /^(?:and|plus) /i.test(typed) && AND_THING.test(typed) && !typed.includes('?')
  const theirs = theirsToo(thinking)
  const what = isThing ? typed : (theirs ?? found?.what?.trim() ?? AND_I.exec(typed)?.[1])
  // "and that it's in my locker" goes on with what they read already
  const orSent = theirs !== undefined || (found !== undefined && SAYS_MORE_OF_IT.test(typed))
  const waiting = what ? textWaiting(thinking, { orSent }) : undefined
  if (isThing && !(waiting && endsInThing(waiting))) return []
  if (!what || !waiting || !isToReaders(thinking, waiting.uses, found?.whom)) return []
  return withMore(thinking, waiting, what)
}

const SAYS_MORE_OF_IT = writtenSo('^(?:and|also|plus|ar|r|aro|আর|আরও?|আরো) ')

/** "Tell Nusrat I'm sick", "and I will come on Saturday": nobody asks that of the schedule. */
const AND_I = writtenSo(
  "^(?:and|ar|আর) ((?:i(?:[’']ll| will| can| won[’']t)|ami|আমি) [^?]{3,200}(?<!\\b(?:ki|kina)))$",
)

/** "Remind me to call Karim tomorrow", "and call Rakib too": the same is to be done again, which is a task of its own. */
function oneMoreToDo(thinking: Thinking): Use | undefined {
  const waiting = textWaiting(thinking)
  const { does = '', what = '' } = ONE_MORE.exec(comparable(thinking.asked.text).trim())?.groups ?? {}
  if (!does || !waiting?.skill.takes.priority) return undefined
  const { skill, slot, uses } = waiting
  const [use] = uses
  const [first = ''] = String(use?.values[slot]).replace(/^to /i, '').split(' ')
  if (!use || uses.length > 1 || first.toLowerCase() !== does.toLowerCase()) return undefined
  return toUse(skill, { ...use.values, [slot]: `${does} ${what}` })
}
/** "Tell Fahim to send the quotation", "add the price list": no page is asked for while that waits. */
const ADDS_THING =
  /^(?:(?:please|pls|and|also) )*(?:add|include|attach) (?<thing>(?:the|our|his|her|their|my) (?!.*(?<!\p{L})(?:to|as|task|item|lead|note|reminder|customer|contact|person)(?!\p{L}))[^,;.?]{2,40}?)(?: (?:too|as well|also))?[\s.!]*$/iu
const ONE_MORE =
  /^(?:and|also|plus)(?: also)?(?: to)? (?<does>\p{L}+) (?<what>[^,;.?]{2,80}?)(?: (?:too|as well|also))?[\s.!]*$/iu

/** What such words add, and for whom */
export const addedIn = (text: string) => {
  const typed = comparable(text).trim()
  return ADDS.map(form => form.exec(typed)?.groups).find(Boolean)
}

/** "In the canteen", "and the price list", "tomorrow", where nothing else was understood: only the message that waits can go on so. */
export function goesOnWriting(thinking: Thinking): Use[] {
  const typed = comparable(thinking.asked.text)
    .trim()
    .replace(/^(?:add|include|mention) /i, '')
  const waiting = textWaiting(thinking)
  const isMore =
    !/[?？]/.test(typed) &&
    !wordsOf(typed).some(asks) &&
    (SAYS_HOW.test(typed) || AND_THING.test(typed) || SAYS_MORE.test(typed) || isThen(thinking, typed))
  // "remind me on Sunday to call the bank", "at 4"
  if (!waiting || !isMore || !(writesToOthers(waiting.skill) || isOnlyHour(typed))) return []
  // "Come at 4", "and the reports": what of them?
  const isThing = AND_THING.test(typed) && !SAYS_MORE.test(typed) && !isOnlyHour(typed)
  return isThing && !endsInThing(waiting) ? [] : withMore(thinking, waiting, typed)
}

/**
 * "I will be late tomorrow", "1 hour", or "running late", "traffic": the same message with that in it, as nobody can read half of one.
 * `alone` tells what a text asks for by itself.
 */
export function restOfMessage(thinking: Thinking, alone: (text: string) => Use[]): Use[] {
  const { turn, asked, last, request } = thinking
  const waiting = textWaiting(thinking, { orSent: true })
  const text = (turn.messages.at(-1)?.text ?? asked.text).trim()
  // "and who is off today" is for nobody else to read
  if (!last || !waiting || request.isQuestion || GOES_ON.test(text) || wordsOf(comparable(text)).some(asks))
    return []
  const { skill, slot } = waiting
  const before = withoutEnd(String(last.values[slot]))
  // "tell Nusrat I'm late", "20 min"; of "come at 7", "8 tay" puts the hour right
  if (!goesOnWhole(skill))
    return skill.takes[slot]?.goesOn && HOW_MUCH.test(text) && !/\p{N}/u.test(before)
      ? withMore(thinking, waiting, text)
      : []
  const right = rightIn(text)
  const isMore = HOW_MUCH.test(text) || (isShortReason(thinking) && !alone(text).length)
  const whole = right
    ? (putRight(thinking, before, right) ?? (alone(right)[0]?.skill === last.skill ? right : undefined))
    : isMore && withDetail(before, text)
  if (!whole) return []
  const anew = { ...last, values: { ...last.values, [slot]: whole } }
  // "I work from home on Sunday" was read already, and "no, Monday" isn't to stand beside it
  if (isDone(last, turn.messages)) return [...(right ? [TAKEN_BACK] : []), anew]
  return [{ ...anew, insteadOf: last.id }]
}

const withoutEnd = (text: string) => text.replace(/[\s.!।]+$/u, '')
const withDetail = (text: string, detail: string) =>
  text.endsWith('?')
    ? `${text} ${upperFirst(detail)}.`
    : `${text}${text.includes(': ') ? ',' : ':'} ${detail}`

/** "I will be late: 1 hour, traffic", "no, 30 min" */
function putRight({ call }: Thinking, before: string, right: string) {
  const [first = '', added = ''] = before.split(': ')
  const parts = added.split(', ')
  const place = HOW_MUCH.test(right) ? parts.findIndex(part => HOW_MUCH.test(part)) : -1
  return place < 0
    ? withRight(before, right, clockOf(call))
    : `${first}: ${parts.with(place, right).join(', ')}`
}

const isShortReason = ({ request: { text, words, people } }: Thinking) =>
  words.length <= MOST && !people.length && /\p{L}/u.test(text) && !tellsToDo(text)
const MOST = 6

const endsInThing = ({ uses: [use], slot }: Waiting) =>
  ENDS_IN_THING.test(withoutEnd(String(use?.values[slot] ?? '')))

/** Whether a message waits, and nothing was said since. */
export const isWritingWaiting = (thinking: Thinking) => {
  const waiting = textWaiting(thinking)
  return waiting !== undefined && writesToOthers(waiting.skill)
}

interface Waiting {
  skill: Skill
  /** which of its slots holds the text */
  slot: string
  uses: Use[]
}

function textWaiting(thinking: Thinking, { orSent = false } = {}): Waiting | undefined {
  const { turn, last } = thinking
  const { messages } = turn
  const skill = lastSkill(thinking)
  if (!last || !skill || !isJustBefore(turn, last)) return undefined
  const isSent = orSent && isDone(last, messages)
  if (!isSent && (!isOpen(last, messages) || !isWaiting(last, messages))) return undefined
  if (!writesToOthers(skill) && !skill.takes.priority && !goesOnWhole(skill)) return undefined
  const isWritten = (one: Slot) => one.goesOn || (one.question && isFreeText(one))
  const [[name] = [], ...others] = slotsOf(skill).filter(([, one]) => isWritten(one))
  const slot = skill.takes.more ? 'more' : name
  if (!slot || others.length || !(skill.takes.more || last.values[slot])) return undefined
  const uses = begunWith(messages, last).filter(
    use => use.skill === skill.name && use.values[slot] === last.values[slot] && isOpen(use, messages),
  )
  return { skill, slot, uses: uses.length ? uses : [last] }
}

/** "Also tell him …" may be for somebody else than whoever reads the first. */
function isToReaders({ call }: Thinking, uses: Use[], whom = '') {
  const readers = uses.map(({ values }) => String(values.who ?? ''))
  const idsOf = (name: string) => peopleNamed(call, name).people.map(({ id }) => id)
  const named = idsOf(whom)
  if (named.length) return named.every(id => readers.some(reader => idsOf(reader).includes(id)))
  if (/^them$/i.test(whom)) return true
  const gender = genderSaid(whom)
  return !gender || (readers.length === 1 && mayBe(call, readers[0] ?? '', gender))
}

function withMore(thinking: Thinking, { skill, slot, uses }: Waiting, what: string): Use[] {
  // "Add that it's urgent" is said of a task apart from what is to be done
  const [priority] = skill.takes.priority?.form?.exec(what) ?? []
  const { messages } = thinking.turn
  return uses.map(use => {
    const { exact } = use.values
    const anew = priority
      ? { priority }
      : {
          [slot]: together(thinking, String(use.values[slot] ?? ''), what),
          ...(exact ? { exact: together(thinking, String(exact), what) } : {}),
        }
    // what was sent stays, and the next says all of it again
    const isWaitingStill = !isDone(use, messages)
    return { ...toUse(skill, { ...use.values, ...anew }), ...(isWaitingStill && { insteadOf: use.id }) }
  })
}

const ASKS_ABOUT = /^(?:if|whether|when|where|why|how|what|which|who) /i

/** In its place where that is sure, and else as a sentence of its own */
function together(thinking: Thinking, text: string, added: string) {
  const [before, more] = [text, added].map(withoutEnd) as [string, string]
  // "ask Nadia if the dips are ready", "also ask about the buttons"
  if (ASKS_ABOUT.test(before) && /^about /i.test(more)) return `can you tell me ${before}, and ${more}?`
  if (!before && SAYS_HOW.test(more)) return more
  const isOneSentence = !/[.!?।]\s/u.test(before) && !before.endsWith('?')
  const isInBangla = (one: string) => /[\u0980-\u09ff]/.test(one) || ENDS_IN_BANGLA.test(one)
  if (isOneSentence && isOnlyHour(more)) return withHour(before, more)
  if (isOneSentence && isThen(thinking, more))
    return isInBangla(before) ? `${more} ${before}` : `${before} ${more}`
  if (isOneSentence && SAYS_HOW.test(more)) return `${before} ${more}`
  if (isOneSentence && HOW_MUCH.test(more)) return withDetail(before, more)
  const thing = AND_THING.exec(more)?.groups?.thing
  if (isOneSentence && thing && ENDS_IN_THING.test(before)) return `${before} and ${thing}`
  if (isOneSentence && [before, more].every(one => TO_DO_IN_BANGLA.test(one)))
    return `${before} ${/[\u0980-\u09ff]/.test(before) ? 'আর' : 'ar'} ${more}`
  const plain = more.replace(/^(?:(?:and|ar|আর) )?(?:(?:to|that|je|যে) )?/iu, '')
  const stop = !before || before.endsWith('?') ? '' : /[\u0980-\u09ff]$/.test(before) ? '।' : '.'
  return `${before}${stop} ${upperFirst(plain)}`.trim()
}

/** A day or an hour, and nothing else */
function isThen({ call }: Thinking, text: string) {
  if (isOnlyHour(text)) return true
  const [day, ...others] = daysIn(text, clockOf(call))
  return day !== undefined && !others.length && day.at === 0 && /^[\s.!।]*$/u.test(text.slice(day.end))
}

/** "In the canteen", "till lunch", "with the samples" */
const SAYS_HOW =
  /^(?:about|in|at|on|by|till|until|before|after|with|without|near|from|for|around|because|during|through) \S[^,;.?]*[\s.!]*$/iu
/** "And the price list"; "and the lift is broken" is a sentence */
const AND_THING =
  /^(?:(?:and|plus|also|n) )?(?<thing>(?:the|an?|his|her|their|your|my|our|some|all|\d+) (?!.*(?<!\p{L})(?:is|are|was|were|will|has|have|had|can|must|should|comes?|needs?|wants?|isn['’]?t|won['’]?t|can['’]?t)(?!\p{L}))[^,;.?]{2,60}?)(?: (?:too|as well|also))?[\s.!]*$/iu
/** What nobody says to the assistant while a message waits */
const SAYS_MORE = writtenSo(
  "^(?:(?:and|but|also|please|pls|so) )*(?:(?:it|that|there|we|the \\p{L}+)(?:['’]?s| is| are| will| has) |bring |come |wear |don['’]?t (?:forget|be late))",
  '|^(?:and|also|plus) \\p{L}+ \\d{1,4}[\\s.!]*$|^[^,;?]+ (?:ni[ey]e|নিয়ে) (?:aa?sh?te|jete|আসতে|যেতে)[\\s.!।]*$',
)
/** "Bring the samples", but not "come at 4" */
const ENDS_IN_THING =
  /(?<!\p{L})(?<!(?:in|at|to|on|by|from|before|after|until|till|near) )(?:the|an?|his|her|their|your|my|our|some|all|\d+) (?:\p{L}+ ){0,2}\p{L}+$/iu
const TO_DO_IN_BANGLA = /(?:\p{L}{2}te|[\p{L}\p{M}]+তে)$/iu
const ENDS_IN_BANGLA = /(?:\p{L}te|ben|bo|[cs]h?en?|[cs]h?e)$/iu

/** "About 20 min", "by 10:30", "4 tay", "২০ মিনিট"; of a number alone, nobody knows what it counts. */
const HOW_MUCH = new RegExp(
  `^(?:(?:about|around|by|at|only|just|maybe|till|until|like|almost|প্রায়|pray) )*(?:[\\d০-৯]{1,2}[:.][\\d০-৯]{2}|[\\d০-৯]{1,3}(?: ?(?:-|to|or) ?[\\d০-৯]{1,3})? ?(?:min(?:ute?|it)?s?|h(?:ou)?rs?|ghon?ta|[ap]\\.?m|ta(?:y|r)?|মিনিট|ঘণ্টা|ঘন্টা|টায়|টার|টা))(?: (?:late|deri|hobe|lagbe|moto|দেরি|হবে|লাগবে|মতো))*[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

const FIRST = '^(?:(?:and|also|oh|ok(?:ay)?|wait|please|pls|actually|can you|ar|r|আর)[\\s,]+)*'
const WHAT = '(?<what>\\S.*)$'
const TELL = 'bol(?:o|en|un|ben|be|e d\\S+)|likh(?:o|en|un|e d\\S+)|lekh(?:o|en)|jana(?:o|n)|janiye d\\S+'
const TELL_IN_BANGLA = 'বল(?:ো|েন|ুন|বেন|ে দ\\S+)|লিখ(?:ো|েন|ুন|ে দ\\S+)|লেখ(?:ো|েন)|জান(?:াও|ান|িয়ে দ\\S+)'
const TO_WHOM =
  '(?:(?<whom>[\\p{L}\\p{M}]+ ?(?:ke|কে)|take|oke|unake|tader(?:ke)?|তাকে|ওকে|উনাকে|তাদের(?:কে)?) )?'
const ALSO = '(?:aro|aa?ro ?o|ar o|sathe|shathe|sh?ei ?sh?athe|আরও?|আরো|সাথে|সেই সাথে|সঙ্গে)'
const ADDS = [
  // "ask Tasnim if she sent it", "if not she should do it today"
  '^(?:and )?(?<what>(?:if (?:not|so|yes|no)|otherwise),? (?<whom>s?he|they) (?:should|must|can|has to|have to|needs? to) \\S.*)$',
  // "add that …", "add: …", "add to it …"
  `${FIRST}(?:add|include|mention|write|say)(?: also| too)?(?: (?:to|in) (?:it|that|this|the (?:message|msg|text)))?(?: too| also)?(?: that |\\s?[:–-]\\s*)${WHAT}`,
  `${FIRST}(?:add|write) (?:to|in) (?:it|that|the (?:message|msg|text)),? ${WHAT}`,
  `${FIRST}(?:add|include|mention) (?=(?:it['’]?s|its|in|at|till|until|by|please|bring) )(?<what>\\S.*?)(?: (?:to|in) (?:it|that|the (?:message|msg|text)))?$`,
  // "also tell him to …", "and let her know that …"
  `^(?:(?:and|ok(?:ay)?|please|pls)[\\s,]+)*also (?:please )?(?:tell|ask|inform|remind|let) (?<whom>(?!(?:about|for|if|whether|when|where|why|how|what|which|who)(?!\\p{L}))\\p{L}+)(?: know)?,? ${WHAT}`,
  `^(?:and|plus) (?:tell|let) (?<whom>him|her|them)(?: know)?,? ${WHAT}`,
  `^(?:tell|let) (?<whom>him|her|them)(?: know)? (?:also|too),? ${WHAT}`,
  // of an answer to the card, such as “it's fine”, nothing is for them
  "^(?<what>(?:it['’]?s|this is|it is|eta|এটা) (?:(?:very|really|quite|so|khub|খুব) )?(?:urgent|important|an emergency|jo?ruri|জরুরি|জরুরী))[\\s.!।]*$",
  // "ar file ta niye ashte bolo"
  `^(?:ar|aro|r|আর|আরও?|আরো) (?:take |oke |unake |তাকে |ওকে |উনাকে )?(?<what>(?:(?!(?:ke|কে) |[^\\s]+কে )[^\\s,;?]+ )+(?:\\p{L}+te|[\\p{L}\\p{M}]+তে)) (?:${TELL}|${TELL_IN_BANGLA})[\\s.!।]*$`,
  // "aro bolo je …", "take sathe bolo …", "ar bolo je …"
  `^(?:(?:ar|r|আর) )?${TO_WHOM}${ALSO} (?:${TELL}|${TELL_IN_BANGLA}|(?:jog|add|যোগ|অ্যাড) (?:kor|কর)\\S*)(?:[\\s,:]+(?:je|যে)(?=\\s))?[\\s,:]+${WHAT}`,
  `^(?:ar|r|আর) (?:${TELL}|${TELL_IN_BANGLA}) (?:je|যে) ${WHAT}`,
  // "ar bolo amake bikale report dite"
  `^(?:ar|r|আর) (?:${TELL}|${TELL_IN_BANGLA}) (?<what>(?:ama(?:ke|der)|আমা(?:কে|দের)) [^?]*(?:te|তে))[\\s.!।]*$`,
  // "and that it's in my locker"
  `^(?:and|also|plus|ar|r|আর)(?: also)? (?:that|je|যে) ${WHAT}`,
  // "and ask when I can have it", "ar jiggesh koro ke boshbe": of whoever reads it
  '^(?:and |also |plus )+ask (?<what>about \\S[^,;.?]*)$',
  '^(?:and|also|plus) (?<what>ask (?:if|whether|when|where|why|how|what|which|who) \\S.*)$',
  '^(?:ar|r|আর) (?<what>(?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)(?:o|en|un|ো|েন|ুন) \\S.*)$',
  // "lunch er por thik hobe, etao bolo"
  `^(?<what>\\S.*?)[\\s,;.।]+(?:e|o|sh?e|এ|ও|সে)(?:ta|টা) ?(?:o|ও) (?:${TELL}|${TELL_IN_BANGLA}|(?:jog|add|যোগ|অ্যাড) (?:kor|কর)\\S*)[\\s.!।]*$`,
].map(form => writtenSo(form))

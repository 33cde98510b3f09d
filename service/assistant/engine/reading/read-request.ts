import type { VexoTask } from '../../../../model/assistant/conversation'
import {
  dayMonthShort,
  daysBetween,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
} from '../../../../model/dates'
import { OUTSIDERS } from '../../../../model/notices/outsiders'
import type { Period } from '../../../../model/periods'
import type { SearchKind } from '../../../../model/shell/search'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { withEidDated } from '../days/before-eid'
import { clockOf } from '../days/company-clock'
import { MODDHE, OR_ELSE, UNMISTAKABLE_MONTH } from '../days/day-words'
import { isOfOneDay, withFromThen } from '../days/from-then'
import type { Clock } from '../days/named-days'
import { daysIn, eitherOfThem, type NamedDays, oneAfterAnother, withDaysSpelled } from '../days/read-days'
import { isKnownWord } from '../learned'
import { withMessageFirst, withReadersApart } from '../messages/message-first'
import { firmsNamed } from '../names/firms-named'
import { groupsIn } from '../names/groups-named'
import { thingWithCode } from '../names/item-named'
import { holderIn, namesIn, ownManagerIn, peopleNamed } from '../names/people-named'
import { withSpeaker } from '../names/whose'
import { stemsOf } from './choices'
import { withCompanyAsUs } from './company-as-us'
import { asks, meansOther, saysLittle, type Word, wordsOf } from './read-words'
import type { SkillIndex } from './skill-index'
import { isAmong, isWithin, numbersIn, type Span, spanOf } from './spans'
import { isOfTopic } from './tells-which'
import { tellsToChange, tellsToChangeInBangla } from './wishes'
import { writtenSo } from './written-so'

/** A record that is called by its name, `text`, or by a part of it. */
export interface Thing {
  kind: SearchKind
  text: string
  typed: string
  /** what stands beside its name, such as the business of a lead */
  of?: string
  /** of several that may be meant: what each is called, and what stands beside that */
  each?: string[]
}

/** What can be told of a request before it's known what it asks for. */
export interface Request {
  text: string
  words: Word[]
  stems: string
  days: (Span & {
    isToday: boolean
    /** "today or tomorrow": a question is about both, and nothing can be done on both */
    isEither: boolean
    isNow: boolean
    isOneDay: boolean
    /** "17 Feb", as answers have the first of them */
    begins: string
    isOneMonth: boolean
    length: number
    period: Period
  })[]
  people: Span[]
  /** whom a question is about: "my team", a department */
  groups: Span[]
  numbers: ReturnType<typeof numbersIn>
  quotes: Span[]
  things: (Span & Thing)[]
  /** customers, suppliers and lenders, by their names */
  firms: Span[]
  /** what else people named for the skill that they may mean */
  named?: Span[]
  /** wants to know something: it never changes anything */
  isQuestion: boolean
  /** what was said before a message, and may be a wish of its own */
  before?: string | undefined
  /** what was attached, or lies open */
  record: VexoTask | undefined
}

interface Told {
  text: string
  record?: VexoTask | undefined
  /** whom the conversation was about: "his" is theirs */
  earlier?: string | undefined
  /** which time it was about, where the text goes on from that */
  time?: TimeBefore | undefined
  /** what is known to be the name of a record */
  thing?: Thing | undefined
}

/** Where days lie after a question about others */
export interface TimeBefore extends Pick<Clock, 'tense' | 'beside' | 'isPastBefore'> {
  /** of what only tells of days that are over, one ahead was asked for */
  isLater?: true
}

/** At one moment: each word is held against everybody's names, which would else be looked up anew each time. */
export const readRequest = (call: ReadCall, index: SkillIndex, told: Told) =>
  call.company.db.snapshot(() => requestIn(call, index, told))

function requestIn(
  call: ReadCall,
  index: SkillIndex,
  { text: told, record, earlier, time, thing: known }: Told,
): Request {
  const { text: wish, before } = withMessageFirst(call, withReadersApart(call, told.replace(SO_THEN, '')))
  // "2 days off from Sunday": what belongs to the days stands together
  const spelled = withDaysSpelled(withCompanyAsUs(withTaskInEnglish(call, wish)))
  const isToTell =
    isQuestion(spelled, wordsOf(spelled)) ||
    (wordsOf(spelled).some(asks) && !tellsToChange({ text: spelled }) && !REMINDS.test(spelled))
  const dated = isToTell ? withEidDated(call, spelled) : spelled
  const text = (isQuestion(dated, wordsOf(dated)) ? withFromThen(dated) : dated)
    .replace(COUNTED, (_, count, between, from) => `${between.trim()} ${count} ${from}`)
    .replace(COUNTED_IN_BANGLA, (_, count, between, from) => `${between.trim()} ${count} ${from}`)
    .replace(WEEK_LAST, '$3 $1 $2')
    .replace(ASKED_OF_SEVERAL, '$1')
    .replace(TOLD_THE_TIME, '$1 $3 at $2')
    .replace(TOLD_ALL, '$1 everybody')
    .replace(TOLD_IN_CHAT, '$1')
    .replace(TOLD_IN_CHAT_IN_BANGLA, '$1')
    .replace(BOSS_ADDRESSED, '$1')
    .replace(LINE_MANAGER, '')
    .replace(NUMBER_IN_SHORT, '$1 number')
    .replace(TAKER_FIRST, '$1$3 to $2')
    .replace(REMINDED_LAST, 'remind me to $1')
    .replace(SHORT_KE, 'ke')
    .replace(KE_BEHIND_BHAI, ' ke')
    .replace(SHORT_KE_IN_BANGLA, 'কে')
    .replace(NOT_IN, 'here')
    .replace(ONE_GETS, 'পাই')
    .replace(ONE_GETS_IN_LATIN, 'pai')
    .replace(TOLD_TO, ' $&')
    .replace(TOLD_TO_IN_LATIN, '$1 ke')
    .replace(TOLD_TO_ALL, '$1ke')
  const words = wordsOf(text).filter(
    ({ typed }, place, all) => typed !== 'me' || !HANDS.test(all[place - 1]?.typed ?? ''),
  )
  const named = known ?? thingWithCode(call, text)
  const thing = named && { ...named, ...placeOf(named.typed, text) }
  const isAsked = isQuestion(text, words)
  const isAhead = time?.tense !== 'coming' && [WILL_BE, WILL_BE_THEN, NEEDED].some(one => one.test(text))
  const tense = tellsOfBefore(text) ? 'past' : isAhead ? 'lately' : time?.tense
  const daysNamed = daysIn(text, {
    ...clockOf(call, tense),
    beside: time?.beside,
    isWanted: isAhead && WILL_BE_THEN.test(text) ? true : undefined,
    isPastBefore: tellsOfBefore(text) ? undefined : time?.isPastBefore,
  })
  const inTurn = isAsked && !IF_TAKEN.test(text) ? daysNamed : oneAfterAnother(text, daysNamed)
  const isToDo = tellsToChange({ text }) || REMINDS.test(text)
  const together = isToDo ? inTurn : eitherOfThem(text, inTurn, clockOf(call).today)
  const ofWish = isAsked ? together : together.filter(day => !isOfTopic(text, day))
  const days = (COMPARES.test(text) ? daysNamed : ofWish.length ? ofWish : together).map(day =>
    spanOfDays(call, text, day, {
      isTold: tense === 'past' || time?.beside !== undefined,
      isLater: time?.isLater,
      isAsked: isAsked || time !== undefined,
    }),
  )
  const others = words.filter(
    word => ![...days, ...(thing ? [thing] : [])].some(span => isWithin(word, span)),
  )
  const people = namesIn(call, text, others, {
    isKnown: word => index.meant(word).length > 0,
    // শুধু, which is "only", sounds like Sadia
    isCommon: word => isKnownWord(index, word) || word.typed === 'শুধু',
    isEnglish: word => index.with(word.stem).length > 0,
    isOther: word =>
      saysLittle(word) ||
      asks(word) ||
      meansOther(word) ||
      index.with(word.stem).length > 0 ||
      // "din" is a day before it is somebody
      (word.typed.length < 4 && index.meant(word).length > 0),
  })
  const firms = firmsNamed(call, text, others)
  const besideFirms = others.filter(word => !isAmong(firms, word))
  const groups = groupsIn(call, text, besideFirms)
  const one = people.length ? undefined : (ownManagerIn(call, others) ?? holderIn(call, text))
  // "my supervisors" are those whom somebody leads
  const manager = one && isAmong(groups, one) ? undefined : one
  const called = people.length || manager ? [...people, ...(manager ? [manager] : [])] : undefined
  const him = (earlier ? others : []).filter(
    word => saysHim(word) && !THAT_TIME.test(text.slice(word.at)) && (!called || isTold(text, word)),
  )
  return withSpeaker(index, {
    text,
    words,
    stems: stemsOf(words),
    days,
    people: [...him.map(({ at, end }) => ({ text: String(earlier), at, end })), ...(called ?? [])],
    groups,
    numbers: numbersIn(text, days),
    quotes: Array.from(text.matchAll(/["“”]([^"“”]{1,2000})["“”]/g), ({ 1: quoted = '', index: at }) =>
      spanOf(quoted, at + 1),
    ),
    things: thing ? [thing] : [],
    firms,
    isQuestion: isAsked,
    before,
    record,
  })
}

/** "Who is Babul's manager?", "tell him to decide on Babul's leave": whoever else the message names, he gets it. */
const isTold = (text: string, { at, end }: Word) =>
  TELLS.test(text.slice(0, at)) || (!text.slice(0, at).trim() && TOLD_IN_BANGLA.test(text.slice(end)))
const TELLS =
  /^(?:(?:ok|okay|then|and|so|please|pls)[\s,]+)*(?:tell|ask|remind|inform|notify|message|msg|text|let|write to) $/iu
const TOLD_IN_BANGLA = writtenSo('^ (?:ektu |একটু )?(?:bol|jan|likh|jig|বল|জানা|লেখ|লিখ|জিজ্ঞ)')

/** "Compare October and November sales": each for itself */
const COMPARES = /(?<![\p{L}\p{M}])(?:compare|difference|vs|tulona|তুলনা)(?![\p{L}\p{M}])/iu

const COUNTED =
  /\b((?:\d{1,2}|two|three|four|five|six|ten) days?|(?:a|one|two|three|\d{1,2}) (?:week|month)s?)( [^.?!\d]{1,20}? )((?:from|starting|beginning) )/gi

/** "I need Thursday off next week" */
const WEEK_LAST = /\b((?:sun|mon|tues|wednes|thurs|fri|satur)day) (off|leave) ((?:this|next) week)\b/gi

/**
 * "Remind Nila tomorrow 10am to call the mechanic": the time is a part of what is to be done, as items know only days. "… and on Monday to
 * send samples" has a time of its own.
 */
const TOLD_THE_TIME =
  /\b(remind (?!me )[a-z]+ (?:(?:on )?[a-z]+day|tomorrow))(?: at)? (\d{1,2}(?::\d\d|\s*[ap]m|(?= to\b(?! \d)))(?:\s*[ap]m)?) ((?:to|that) .+?)(?=$|,? (?:and|then) (?:on|at|next|this|tomorrow|\w+day) .*to )/i

/** "কে কে": who, of several; the second would be taken for a part of what follows */
const ASKED_OF_SEVERAL = /(?<!\S)(কে|কী|কি|কার|কোন) \1(?!\S)/gu

/** "Let all staff know", "tell all the workers"; all operators are only some, and customers are nobody here. */
const TOLD_ALL = new RegExp(
  `\\b(tell|let|inform|notify|message|remind) (?:all (?:of )?(?:the |our |my )?(?:staff|employees|workers|people|colleagues)|all(?! (?:of )?(?:the |our |my )?${OUTSIDERS}\\b))\\b`,
  'gi',
)

/** "Remind Jahanara in chat that …", "Jahanara ke chat e bolo …": messages to one person go there anyway. */
const TOLD_IN_CHAT =
  /^((?:please |pls )?(?:tell|ask|remind|message|msg|inform|text|notify) (?!every|all)\p{L}+(?: \p{L}+)?) (?:in|on|via|through|over|by) chat(?=:| (?:that|to|not to|if|whether|about|when|what|where|why|how)\b)/iu
const TOLD_IN_CHAT_IN_BANGLA =
  /^((?!sh?obai|সবাই)[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)? ?(?:ke|কে)) (?:chat ?e|চ্যাটে)(?= (?:ektu |একটু )?(?:bol|jan|lekh|likh|mone|বল|জানা|লেখ|লিখ|মনে))/iu

/** "রুবেলকে একটা কাজ দাও, কালকের মধ্যে রিপোর্ট দিতে হবে", "lipi ke ekta kaj dao: report ta monday er moddhe" */
function withTaskInEnglish(call: ReadCall, text: string) {
  const { first, purpose, second = first, until } = TASK_FOR.exec(text)?.groups ?? {}
  if (purpose && second) return `make a task for ${second}: ${purpose}${until ? ` by ${until}` : ''}`
  const { who = '', title } = TASK_GIVEN.exec(text)?.groups ?? {}
  // "Keno Tanvir ke ekta kaj dao …" asks why
  if (title && !wordsOf(who).some(asks)) return `make a task for ${who}: ${title}`
  const { whom = '', toDo = '', by } = TASK_TOLD.exec(text)?.groups ?? {}
  const [only, ...others] = whom ? peopleNamed(call, whom).people : []
  if (!only || others.length) return text
  const hasTo = `${toDo} ${toDo.endsWith('তে') ? 'হবে' : 'hobe'}`
  return `make a task for ${everyone(call).nameOf(only.id)}: ${hasTo}${by ? ` by ${by}` : ''}`
}

/** "Tahole robibar chuti dao" wants it as well without that. */
const SO_THEN = /^(?:(?:ok|accha|আচ্ছা)[\s,]+)?(?:tah?ole|tah?ile|তাহলে|তাইলে)[\s,]+(?=\S+\s+\S)/iu

/** "Kalker" is that of "kal". */
const BY = `(?:k?er| e?r|r|ক?ের| ?এর|র)? ${MODDHE}`
/** "5 tarikher moddhe", "৫ জানুয়ারির মধ্যে", "january 5 er moddhe": a number belongs to its day. */
const LAST_DAY = '(?:[\\d০-৯]{1,2} )?\\S{2,20}?(?: [\\d০-৯]{1,2})?'
/** "Licence renew korar jonno Tanvir ke ekta task dao, 15 jan er moddhe" */
const TASK_FOR = new RegExp(
  `^(?:(?<first>\\S{2,20}(?: \\S{2,20})?) ?(?:ke|কে) )?(?<purpose>.{3,200}?) (?:korar|করার) (?:jonno|jonne|জন্য) (?:(?<second>\\S{2,20}(?: \\S{2,20})?) ?(?:ke|কে) )?(?:ekta |একটা )?(?:kaj|task|কাজ|টাস্ক) (?:dao|den|din|দাও|দেন|দিন)(?:[\\s,:]+(?<until>\\S.{1,20}?)${BY})?[\\s.।]*$`,
  'iu',
)
const TASK_GIVEN = new RegExp(
  `^(?!(?:ama|আমা))(?<who>\\S{2,20}?(?: \\S{2,20}?)?(?: (?:bhai|vai|apa|sir|ভাই|আপা|স্যার))?) ?(?:ke|কে) (?:ekta |একটা )?(?:kaj|task|কাজ|টাস্ক)(?: (?:dao|den|din|দাও|দেন|দিন)(?:\\s*[,:]|(?=.*${MODDHE}))|:)\\s*(?=[^\\s,:])(?!${LAST_DAY}${BY}[\\s.।]*$)(?<title>.{3,300}?)[\\s.।]*$`,
  'iu',
)

/** "আরিফকে সোমবারের মধ্যে রিপোর্ট জমা দিতে বলে একটা কাজ দাও", "Nila ke kal stock gunte ekta task dao" */
const TASK_TOLD = new RegExp(
  `^(?<whom>\\S{2,20}?(?: \\S{2,20}?)?) ?(?:ke|কে) (?:(?<by>(?:aa?j|kal|আজ|কাল)(?:ke|কে)?|${LAST_DAY}(?=${BY} ))(?:${BY})? )?(?<toDo>.{3,300}(?:te|তে))(?: (?:bole|বলে))?(?: (?:ekta|একটা))? (?:kaj|task|কাজ|টাস্ক) (?:dao|den|din|দাও|দেন|দিন)[\\s.।]*$`,
  'iu',
)

/** "Give Tasnim all of Fahim's leads": as in "Give all of Fahim's leads to Tasnim" */
const TAKER_FIRST =
  /^((?:please )?(?:give|hand|assign|pass) )(?!(?:me|us|all|over|the) )(\p{L}+) ((?:all )?(?:of )?(?:the )?(?:(?:\p{L}+['’]s|my) (?:\p{L}+ )?(?:leads|tasks|items|jobs|work)|(?:leads|tasks|items|jobs|work) of \p{L}+))(?=[\s.!]*$| while )/iu

/** "Call Rahman tomorrow 10 am - remind me" */
const REMINDED_LAST =
  /^(?!.*[?？])(.{4,200}?)[\s,.–-]+(?:(?:and|so|please|pls) )*remind me(?: please| pls)?[\s.!]*$/i

/** "Supervisor sir ke bolen" */
const BOSS_ADDRESSED =
  /(?<![\p{L}\p{M}])(supervisor|boss|manager|সুপারভাইজার|বস|ম্যানেজার) (?:sir|bhai|vai|apa|apu|madam|স্যার|ভাই|আপা|ম্যাডাম)(?![\p{L}\p{M}])/giu

/** "My line manager" is just one's manager. */
const LINE_MANAGER = /(?<=\b(?:my|amar) )(?:line|direct|reporting) (?=(?:manager|supervisor|boss))/gi

/** "My phone no changed" denies nothing. */
const NUMBER_IN_SHORT = /\b(phone|mobile|account|bkash|nagad|nid|tin) no\b(?! (?:longer|more))/gi

/** "Tahmina k janao", "boss re bolen" */
const SHORT_KE =
  /(?<=\p{L} )(?:k|re)(?= (?:ektu |eta |ekta )?(?:bol|jan|lekh|likh|mone|m[ae]ss?[ae]g|msg|sms|text|phone|call|dao|den|din))/giu

/** "Tanvir bhaire bolo", "farhana apake janao" */
const KE_BEHIND_BHAI =
  /(?<=\p{L} (?:bh?ai|vai|apa|apu|sir))(?:ke|re)(?= (?:ektu |eta |ekta )?(?:bol|jan|lekh|likh|mone|m[ae]ss?[ae]g|msg|sms))/giu

/** "তানভীর ভাই রে বলো" */
const SHORT_KE_IN_BANGLA = /(?<=[\p{L}\p{M}] )রে(?= (?:একটু |একটা |এটা )?(?:বল|জানা|লেখ|লিখ|মনে|মেসেজ|ম্যাসেজ))/gu

/** "রহিমকে বলো", "মাহমুদ ভাইকে জানান": to whom is a word of its own, as in "Rahim ke bolo", but not in আমাকে or কাকে */
const TOLD_TO =
  /(?<=[\p{L}\p{M}]{2})(?<!(?:^|\s)(?:আজ|কাল|আগামীকাল|সবাই|আমা|আমাদের|তা|তাঁ|উনা|থে|কা|কাদের))কে(?=\s+(?:বল|জানা|লেখ|লিখ|মেসেজ|একটা কাজ))/gu

/** "Dinke bolo", but not "ajke bolo" */
const TOLD_TO_IN_LATIN =
  /^(?!(?:sh?obai|sh?obar|ama|amader|apna|apnader|toma|tomader|tader|oder|una|ona|unader|jader|kal|aj|aaj|the)ke\b)([a-z]{3,}?)ke(?=\s+(?:ektu )?(?:bol[oe]n?|bolun|jana[on])\b)/iu

/** "Who isn't in today?": that "in" doesn't belong to the day. */
const NOT_IN = /(?<=\b(?:not|\w+n'?t) )in(?= (?:today|yesterday|yet)\b)/gi

/** "ছুটি কত দিন পাওয়া যায়": what one gets is what they get. */
const ONE_GETS = new RegExp(
  '(?<=(?:কত|কয়|কয়টা|কতটা|দিন|মাস|সপ্তাহ|টাকা) )পাওয়া যা(?:য়|বে)(?![\\p{L}\\p{M}])'.normalize('NFKC'),
  'gu',
)
const ONE_GETS_IN_LATIN = /(?<=\b(?:koto|koy|koyta|din|mash?|soptaho?|taka) )pa(?:w|o|ow)a ja(?:y|i|be)\b/gi

/** "Sobai ke bolo": in "sobai ke ke", they ask who */
const TOLD_TO_ALL = /(?<!\S)(sh?obai) ke(?=\s+(?:bol|jana|lekh|likh|messag))/gi

/** "2 din er chuti chai robibar theke" */
const COUNTED_IN_BANGLA =
  /(?<!\S)([\d০-৯]{1,2} ?(?:din|দিন|mash?|মাস))(?: ?er|ের)?( [^.?!\d০-৯]{1,25}? )(\S+ (?:theke|থেকে))(?!\S)/gu

/** "Give me today's attendance" is about nobody's own. */
const HANDS = /^(?:give|show|tell|send|get|bring|let)$/

/** "সে দিন" is that day, and nobody's. */
const THAT_TIME = writtenSo('^(?:se|shey|সে) (?:din|mash?|bochh?or|somoy|shomoy|দিন|মাস|বছর|সময়)')

export const saysHim = ({ typed }: Word) =>
  /^(he|him|his|she|her|hers|se|shey|tar|uni|tini|unar|onar|unake|oke|ore|সে|উনি|তিনি|তার|তাঁর|তাকে|ওর|ওকে|ওরে|উনার|উনাকে)$/.test(
    typed,
  )

function placeOf(part: string, text: string) {
  const at = text.indexOf(part)
  return { at, end: at + part.length }
}

/** Days that only the whole sentence tells leave it as dates: "Who was off on Friday?" */
function spanOfDays(
  call: ReadCall,
  text: string,
  { at: first, end, from, to, itself }: NamedDays,
  { isTold, isLater, isAsked }: { isTold: boolean; isLater: boolean | undefined; isAsked: boolean },
): Request['days'][number] {
  const at = isOfOneDay(text.slice(0, first))
    ? first + (/^from /i.exec(text.slice(first, end))?.[0].length ?? 0)
    : first
  const typed = text.slice(at, end)
  const clock = clockOf(call)
  const { today } = clock
  const [alone] = daysIn(typed, clock)
  // "kal" is yesterday to a skill that knows only what is over
  const isAhead = isLater || AHEAD.test(text) || NEEDED.test(text)
  const mayBeOver = isAhead && daysIn(typed, clockOf(call, 'past'))[0]?.from !== from
  // "Hasina was sick on 22 December, enter it": whatever enters it would look ahead
  const isToldAhead =
    isTold && daysBetween(from, to) < 27 && daysIn(typed, clockOf(call, 'coming'))[0]?.from !== from
  const isSame = alone?.from === from && alone.to === to && !mayBeOver && !isToldAhead
  const said = itself ?? { from, to }
  const length = daysBetween(said.from, said.to) + 1
  const isFrom = isAsked && length === 1 && /^from /i.test(typed)
  return {
    ...{ at, end, length, isOneDay: length === 1, isOneMonth: length <= 31 },
    begins: dayMonthShort(said.from),
    period: { from: said.from, to: said.to },
    isEither: ONE_OR_OTHER.test(typed),
    ...{ isToday: said.from === today && said.to === today, isNow: said.from <= today && today <= said.to },
    text: isSame ? typed : `${itself ? 'by ' : isFrom ? 'from ' : ''}${datesOf(said)}`,
  }
}

const REMINDS = writtenSo('(?<!\\p{L})remind(?!\\p{L})|mone kor|মনে কর')
const ONE_OR_OTHER = writtenSo(` ${OR_ELSE} `)

/** "January 2026", "3 Jan 2026 to 5 Jan 2026" */
function datesOf({ from, to }: Period) {
  if (from === monthStart(from) && to === monthEnd(from)) return monthYear(from)
  return [from, ...(from === to ? [] : [to])].map(periodText).join(' to ')
}

export const tellsOfBefore = (text: string) =>
  !(
    [
      TO_BE_DONE,
      WANTS_LEAVE,
      LEAVE_CALLED_OFF,
      LEAVE_PASSED,
      LEAVE_GRANTED,
      LEAVE_GIVEN,
      MEETING_FIXED,
      WAS_TO_DO,
    ].some(ahead => ahead.test(text)) || tellsToChangeInBangla({ text })
  ) &&
  (NOT_DONE_IN_BANGLA.test(text) ||
    CAME_AT.test(text) ||
    DID.test(text) ||
    wordsOf(text).some(({ typed }) => TELLS_OF_BEFORE.has(typed) || DONE_IN_BANGLA.test(typed)))

const TELLS_OF_BEFORE = new Set(
  'was were did had came went joined checked worked sold bought spent happened dekhacche dekhasse chilo chilam silo silam aschilo ashchilo aslo ashlo esheche niyeche elo elen ashlo thaklo korlen gelo gelen holo hoilo korlo dhuklo dilo nilo pelo দেখাচ্ছে ছিল ছিলাম ছিলেন এসেছে নিয়েছে এল এলো গেল গেলো হলো করল করলো ঢুকল দিল নিল পেল এলেন আসলো আসলেন গেলেন করলেন থাকলো দিলেন নিলেন পেলেন'.split(
    ' ',
  ),
)

/** "Who took leave on Sunday?", "what we paid": right behind who did it, and nothing that was only arranged, such as “who asked for Sunday”; “is it paid” tells how it is */
const DID = writtenSo(
  '(?<!\\p{L})(?<!(?:is|are) )(?:who(?:m|ever)?|what|(?:which|how many) \\p{L}+|i|we|he|she|they|it|nobody|any(?:body|one)) (?:(?:all|else|also|just|already|only|never) )?',
  '(?:took|paid|sent|got|left|made|gave|met|wrote|(?!(?:ask|appli|plann|book|schedul|arrang|request|invit|expect|need|want|suppos|agre|promis|approv)ed)\\p{L}{3,}ed)(?!\\p{L})',
)

/** "Get the boiler checked by Sunday" lies ahead, and so does whatever somebody puts on a list, in which words they may. */
const TO_BE_DONE =
  /^(?:please )?(?:remind|(?:add|make|create|give|put|set)\b[^:]{0,60}\b(?:task|item|to-?do|reminder|list))\b|\b(?:get|be) (?:\S+ ){0,5}?(?:checked|worked|sold|bought|spent)\b/i

/** "Kal chuti lagbe, ma mara gese": why lies behind them, the leave doesn't. */
const WANTS_LEAVE =
  /(?<![\p{L}\p{M}])(?:chuti|ছুটি) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)|\bi (?:need|want|would like) (?:\S+ ){0,6}?(?:off|leave)\b/iu

/** "Cancel my leave on the 17th, the doctor had to go", "১৭ তারিখের ছুটিটা বাতিল করেন, ডাক্তার তারিখ বদলেছে" */
const LEAVE_CALLED_OFF = writtenSo(
  '^(?:(?:please|pls) )?(?:cancel|withdraw|take back) (?:\\S+ ){0,4}?leave(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:chh?uti|leave|ছুটি) ?(?:ta |টা )?(?:cancel|batil|বাতিল|ক্যান্সেল) (?:kor(?:o|en|un|te)|kore d|কর(?:ো|েন|ুন|তে)|করে দ)',
)

/** "What did I have to do on Saturday?", "shonibar ki korar kotha chilo": it still has to be done. */
const WAS_TO_DO = writtenSo(
  '^(?:(?:and|so|again) )?what (?:did|was|were) (?:i|we|\\p{L}+) (?:(?:have|supposed|meant|going) to )(?:do|finish|bring|prepare|send)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:ki|কি|কী) (?:korar|করার) (?:kotha|কথা)(?![\\p{L}\\p{M}])',
)

/** "Robibar 4 tay meeting thik hoise": it was agreed, and is still to come. */
const MEETING_FIXED = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:meeting|demo|interview|মিটিং|ডেমো|ইন্টারভিউ) ?(?:ta |টা )?(?:thik|fix|final|ঠিক|ফিক্স|ফাইনাল) (?:ho|kor|হ|কর)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Amar 11 tarikh er chuti ta ki pass hoise?", "16 tarikh er chutir ki holo": the answer may be over, the leave isn't. */
const LEAVE_PASSED = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:chh?uti|leave|ছুটি) ?(?:ta |টা )?(?:ki |কি )?(?:pass?|approved?|monjur|manjur|grant|পাস|পাশ|মঞ্জুর|অনুমোদন|অ্যাপ্রুভ|এপ্রুভ)(?:ed)? |(?<![\\p{L}\\p{M}])(?:tarikh|তারিখ) ?(?:er|ের) ?(?:ta|টা) (?:ki |কি )?(?:pass?|approved?|monjur|পাস|পাশ|মঞ্জুর|অ্যাপ্রুভ|এপ্রুভ) |(?<![\\p{L}\\p{M}])(?:chh?uti|leave|ছুটি)r?(?:র)? (?:\\S+ ){0,4}?(?:ki|কি|কী) (?:ho(?:lo|ilo|i(?:s|chh?)e|ye(?:s|chh?)e)|হ(?:লো?|ইলো?|ইছে|য়েছে))[^\\p{L}\\p{M}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Did I approve Anika's leave on 2 January?", "did Nusrat get Sunday off?", but not "did she get to leave early" */
const LEAVE_GRANTED =
  /^(?:(?:and|so|but|ok|hi|vexo)[\s,]+)*(?:did|was|were|has|have|had)(?:n['’]?t)? (?=.*(?:(?<!\bto )\bleaves?\b(?! early)|(?:days?|time) off\b|\boff[\s?!.]*$)).*\b(?:approved?|accept(?:ed)?|grant(?:ed)?|allow(?:ed)?|confirm(?:ed)?|pass(?:ed)?|get|got|give|given)\b/i

/** "Anikar 2 jan er chuti ki ami dichi", "নুসরাত কি ২ জানুয়ারি ছুটি পাইছে", but not "koto din chuti paise" */
const LEAVE_GIVEN = writtenSo(
  '^(?!.*(?:koto|koy|কত|কয়)).*(?<![\\p{L}\\p{M}])(?:chh?uti|leave|ছুটি) ?(?:ta |টা )?(?:\\S+ ){0,2}?',
  '(?:(?:approve|pass|monjur|মঞ্জুর|পাস) (?:kor|কর)|di|diy?e|pa|pai|pey?e|দি|দিয়ে|পা|পাই|পেয়ে)(?:chh?|s|ss|ছ|স)(?:[ei]n?|ে|ি|েন)?(?![\\p{L}\\p{M}])',
)

/** "Kalke ke late korse" was yesterday; "korteche", করছে and "asche" may be tomorrow, and ইসলাম or গোলাম is a name. */
const DONE_IN_BANGLA = new RegExp(
  '^(?:kor(?!ch)|dhor|dhuk|niy?e?|diy?e?|giy?e?|ge|ho[iy]?e?|pai|pay?e|bol|ai|es|esh?e|kha|ber hoi)(?:chh?|s|ss)(?:i|e|en)$|(?:chh?|s)il(?:o|am|en)$|(?<!ত)েছ(?:ি|ে|েন)$|^(?!(?:is|sa|ka|a|go)lam).+[^g]lam$|^(?:কর(?=স)|ধর|ঢুক|নি|দি|গে|হই|হয়|পাই|বল|আই|খাই)(?:ছ|স)(?:ি|ে|েন)$|ছিল(?:ো|াম|েন)?$|^(?!(?:ইস|সা|কা|আ|গো)লাম).+লাম$'.normalize(
    'NFKC',
  ),
)

/** "Rubel kal koytay ashse?": without an hour, “ashse” may be “is coming” as well */
const CAME_AT =
  /(?<!\p{L})(?:ko[iy]?ta(?:[iy]|r sh?omoy)|(?:time|sh?omoy) ?moto|(?:deri|late) (?:kore|koira)) (?:(?:ash?|ais?)(?:h?se|ch?h?e|h?si|ch?h?i)|ge(?:se|si|ch?h?e|ch?h?i))n?(?!\p{L})/iu

/** "Kal ke ke aseni", "কাল কে আসে নাই" */
const NOT_DONE_IN_BANGLA = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:ash?[ei]|kor[ei]|dhu?k[ei]|thak[ei]|de[iy]|(?:ho|ja|pa|kha)[iy])n? ?n(?:i|ai)|(?:(?:আস|কর|ঢোক|ঢুক|থাক)(?:ে|ি)|(?:দে|হ|যা|পা|খা)(?:য়|ই))ন? ?(?:নি|নাই))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "How much money do we need for salaries in June?", "who has to pay us in January?", "januarite ke taka dibe?" */
const NEEDED = writtenSo(
  '\\bhow much\\b.*\\bneed|(?<![\\p{L}\\p{M}])(?:koto|কত)(?![\\p{L}\\p{M}]).*(?:lagbe|লাগবে)',
  // what has to be paid for August may be late
  '|\\b(?:ha(?:ve|s) to|must|expect(?:ed|ing)?|falls? due|go(?:es)? out|(?:who|which \\p{L}+) pays?)\\b.* (?:in|on|by|before|until|tomorrow|(?:mon|tues|wednes|thurs|fri|satur|sun)day)\\b',
  '|(?<![\\p{L}\\p{M}])(?:taka|টাকা) (?:(?:dite|দিতে) (?:hobe|হবে)|(?:d[ie]b[eo]|pab[eo]|(?:দি|দে|পা)ব(?:ে|ো)?)n?)(?![\\p{L}\\p{M}])',
)

/** "What will it be in August?", "is Hasina off on the 25th?": the next one, once the last is long over */
const WILL_BE = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:will|won't|going to|(?:is|are) (?:booked|planned|scheduled|due)",
  "|(?:is|are|am|isn'?t|aren'?t)(?: [^\\s,.?!]+){0,3}? (?:off|away|absent|free|working|coming|on (?:\\p{L}+ )?leave)(?= (?:on|the|in|at)\\b|[\\s?!.]*$)",
  '|(?:a(?:sh|s)|thak|kor|ja)ben?|(?:আস|থাক|কর|যা)বেন?|(?<!(?:leave|chh?uti|ছুটি) )(?:lagben?|লাগবেন?)|(?:chh?utite|ছুটিতে)(?! ?(?:chh?il|sil|gec?h?il|gesil|ছিল|গিয়েছিল|গেছিল)))(?![\\p{L}\\p{M}])',
)

/** "Who will be on leave in December?" is no longer about the last one, as “who will do December's report?” is. */
const WILL_BE_THEN = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:(?:will|won['’]?t|going to) (?:\\p{L}+ )?(?:be|come|join|start|work|take|leave)|(?:a(?:sh|s)|thak|join kor|ja)ben?|(?:আস|থাক|(?:জয়েন|যোগদান) কর|যা)বেন?)(?![\\p{L}\\p{M}])",
  `|(?:ha(?:ve|s) to|must) .*\\bin (?:${UNMISTAKABLE_MONTH})|(?:(?:${UNMISTAKABLE_MONTH})(?: ?e|te|ে|তে|য়ে)) .*(?:te hobe|তে হবে)`,
)

/** "Who won't come tomorrow", "who is absent on 3 January", "kal ke ke ashbe na" */
const AHEAD =
  /(?<![\p{L}\p{M}])(?:will|won't|going to|(?:is|are)(?:n'?t| not)? (?:booked|planned|scheduled|due|absent|here|missing|late|coming|leaving|joining)|(?:ash?|thak|ho|kor|ja|dhuk|pa)ben?|(?:আস|থাক|হ|কর|যা|ঢুক|পা)বেন?|(?<!(?:leave|chh?uti|ছুটি) )(?:lagben?|লাগবেন?))(?![\p{L}\p{M}])/iu

const POLITE =
  /^(?:(?:hey|hi|hello|ok|vexo|so|and|please|pls|plz)[\s,]+)*(?:can|could|would|will) (?:you|u)\b(?! (?:tell (?:me|us|if|whether|how|wh\w+)|show|see|know|explain))/i
const BEGINS_QUESTION =
  /^(?:(?:hey|hi|hello|ok|vexo|so|and|but|please|pls|plz)[\s,]+)*(?:is|are|am|was|were|do(?! not\b)|does|did|has|have(?! to\b)|had|should|shall|may|might|can|could|will|would)\b/i

/** Whether it wants to know something, with a question mark or without. */
export function isQuestion(text: string, words: Word[]) {
  if (words[0] && asks(words[0])) return true
  if (POLITE.test(text)) return false
  return BEGINS_QUESTION.test(text) || ENDS_QUESTION.test(text)
}

/** "Sumi r 11 tarikh er chuti dekhao" wants to see it. */
const ENDS_QUESTION =
  /[?？][\s!?]*$|(?:\S+ ){3}or not(?: yet)?[\s.!]*$|(?<![\p{L}\p{M}])(?:dekh(?:ao|aw|an)|দেখ(?:াও|ান))[\s.!।]*$/iu

/** "If I take Sunday and Monday off, how much is left?": asked, and still one leave */
const IF_TAKEN = writtenSo(
  '(?<!\\p{L})(?:if|when|after) i take(?!\\p{L})|(?:chh?uti|ছুটি) (?:nile|নিলে)(?![\\p{L}\\p{M}])',
)

import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { lastUses } from '../after-answer/how-it-stands'
import { lastTold, pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { DONE, type Turn, type Use } from '../engine'
import { keyToldIn } from '../names/item-named'
import { isHeard } from '../names/meant-by-name'
import { peopleNamed } from '../names/people-named'
import { comparable, saysLittle, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { leaveToldOf } from './leave-told'
import { aboutThing, isOfWhatUnsaid } from './of-what-unsaid'
import { thingUnsaid } from './thing-unsaid'
import { whoseThing } from './whose-thing'

/** "Who hasn't finished needle safety?", "remind them to finish it by Sunday": the message says which course. */
export function withJustToldNamed(call: ReadCall, { messages, skills }: Turn, use: Use): Use {
  const { what, others, ...rest } = use.values
  if (typeof what !== 'string') return use
  const told = justToldOf(call, messages, others ? undefined : rest.who)
  // "which bank lines are to be sorted?", "bolo aj shesh korte": of several, one can't tell which
  const isOneOfThem = told.names.length > 1 && !MANY.test(what)
  const { names, isTheirs, isReaders } = isOneOfThem ? NOTHING_TOLD : told
  const isUnsaid = !lacksIt(call, what) && isOfWhatUnsaid(call, what)
  if (
    !lacksIt(call, what) &&
    !isUnsaid &&
    !(
      names.length === 1 &&
      (ASKS_ABOUT_IT.test(what) ||
        ASKS_IF_DONE.test(what) ||
        OF_WHAT_UNSAID.test(what) ||
        ONLY_URGES.test(what) ||
        (isReaders && use.skill !== 'item_add' && isOfOtherWords(call, what, names[0])) ||
        ((isTheirs || pointsTold(lastTold(messages)).length === 1) && thingUnsaid(what)?.isMany === false) ||
        isPartOf(call, what, names[0]))
    )
  )
    return use
  const it = names.length
    ? joinNames(names.map(name => `“${name}”`))
    : (isUnsaid && leaveToldOf(call, messages, rest.who)) || justDoneWith(call, messages, rest.who)
  // of what was written last, they know
  const last = lastUses(messages).at(-1)
  const isKnown =
    last?.values.who === rest.who && skills.find(({ name }) => name === last?.skill)?.module === 'chat'
  if (!it || (isKnown && !others)) {
    const lacks = IT.test(what) || lacksIt(call, what) || isUnsaid || GIVES_IN_BANGLA.test(comparable(what))
    // also where what they had asked wasn't answered
    const isSince = messages.filter(({ who }) => who === 'person').length > 1
    const takesIt = skills.find(({ name }) => name === use.skill)?.takes.it
    if (isUnsaid && !isKnown && isSince && takesIt) return { ...use, values: { ...use.values, it: 'unsaid' } }
    const isAsked = others || (lacks && !isKnown && isSince)
    return isAsked ? { ...use, values: others ? { ...rest, others } : rest } : use
  }
  // "has anyone called Faisal Chowdhury?", "ask Tasnim to do it before lunch": nobody is “it”
  const isSomebody = names.length === 1 && lastTold(messages).includes(`[${names[0]}](leads:`)
  if (isSomebody && IT.test(what) && skills.find(({ name }) => name === use.skill)?.takes.it)
    return { ...use, values: { ...use.values, it: 'unsaid' } }
  const [begin = ''] = /^A reminder: /.exec(what) ?? []
  const said = what.slice(begin.length)
  const asks = ASKS_IF_DONE.exec(said)?.groups
  const whole =
    !isUnsaid && IT.test(said)
      ? said.replace(IT, it).replace(CUT_SHORT, (_, is) => (is === 's' ? ' is' : ' will'))
      : asks
        ? `${asks.asks}${asks.isDone ? ' with' : ''} ${it}${asks.rest}`
        : aboutThing(said, it)
  return { ...use, values: { ...use.values, what: begin + whole } }
}

/** "Send the size set by courier" is late, "bolo aj courier kore dite": all that it says is a part of that work, and not what to send. */
function isPartOf(call: ReadCall, what: string, name = '') {
  if (!KEY_FIRST.test(name)) return false
  const { own, said, held } = sharedWith(call, what, name)
  return said.length > 0 && 2 * said.length < own.length && held.length === said.length
}

/** "MER-8" is Rakib's, "tell Rakib I checked it, two are missing": whoever has more than one such work can't tell which. */
function isOfOtherWords(call: ReadCall, what: string, name = '') {
  if (!KEY_FIRST.test(name) || OF_THEMSELVES.test(comparable(what))) return false
  const { own, said, held } = sharedWith(call, what, name)
  return said.length > 0 && 2 * held.length < own.length
}

function sharedWith(call: ReadCall, what: string, name: string) {
  const text = comparable(what.replace(/^A reminder: /, ''))
  const days = daysIn(text, clockOf(call))
  const tells = (word: Word) => saysMuch(word) && !ANY_WORK.test(word.typed) && !TIME.test(word.typed)
  const own = wordsOf(comparable(name.replace(KEY_FIRST, ''))).filter(tells)
  const said = wordsOf(text).filter(word => tells(word) && !isAmong(days, word))
  return { own, said, held: said.filter(word => own.some(one => isHeard(word, one))) }
}

/** "Call me", "well done", "amar deri hobe", "lunch is at 1": between the two of them, and of no work */
const OF_THEMSELVES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:call|phone|ring|meet|see|join|visit|help) (?:me|us)|com(?:es?|ing)|late|sick|ill|leave|holiday|home|lunch|tea|meeting|office|bring|thanks?|sorry|congrat\\S*|happy|welcome|well done|good (?:job|work|morning|luck)',
  '|(?:phone|call) (?:di|kor)\\S*|dekha|asht?\\S*|deri|osh?ush?th?o|chh?uti|basha\\S*|dhonn?obad|meeting\\S*',
  '|(?:ফোন|কল) (?:দি|কর)\\S*|দেখা|আস\\S*|দেরি|অসুস্থ|ছুটি\\S*|বাসা\\S*|ধন্যবাদ|মিটিং\\S*|লাঞ্চ\\S*)(?![\\p{L}\\p{M}])',
)
const KEY_FIRST = new RegExp(`^${CODE} `, 'i')
const TIME = writtenSo(
  '^(?:(?:sh?okal|dupur|bikal|sh?ondha|rat)(?:er|e)?|(?:সকাল|দুপুর|বিকাল|বিকেল|সন্ধ্যা|রাত)(?:ের|র|ে)?|morning|noon|afternoon|evening|tonight)$',
)

/** "Finish it by Sunday", "robibarer moddhe dite parbe kina", "last date is 5 jan": nothing in it can be what that is of. */
function lacksIt(call: ReadCall, what: string) {
  const [whole = ''] = comparable(what.replace(/^A reminder: /, '')).split(OR_ELSE)
  // "taratari dite, bank e lagbe": why it is wanted doesn't name it
  const [, first = ''] = BEFORE_WHY.exec(whole) ?? []
  const said = GIVES_IN_BANGLA.test(first) ? first : whole
  const text = said.replace(ALREADY_THEN, '').replace(TIME_OF_DAY, ' ')
  const days = daysIn(text, clockOf(call))
  const words = wordsOf(text).filter(word => !isAmong(days, word))
  const does = [
    DOES,
    GIVES_IN_BANGLA,
    BRINGS_OR_NEEDS,
    ...(IT.test(text) ? [DONE_TO_IT] : []),
    ...(IS_DUE.test(text) ? [DUE] : []),
  ]
  const isDone = ({ typed }: Word) => does.some(one => one.test(typed))
  // at an hour, it is their work that they begin
  if (TIME_OF_DAY.test(said) && BEGINS.test(text)) return false
  return (
    MAKES_ONE.test(text) ||
    (words.some(isDone) && words.every(word => saysLittle(word) || ANY_WORK.test(word.typed) || isDone(word)))
  )
}

/** "Approve Sumi's leave" (done), "tell her I approved it"; "what leave did I ask for?", "ask Nusrat to approve it" */
function justDoneWith(call: ReadCall, messages: Turn['messages'], reader: unknown) {
  const told = lastTold(messages)
  const { whose = '', thing } = DONE_FOR.exec(told)?.groups ?? {}
  if (thing) return whoseThing(call, whose, thing, reader)
  const [leave, ...others] = [...told.matchAll(OWN_LEAVE)]
  if (leave && !others.length) return `my ${leave.groups?.kind} on ${leave.groups?.days}`
  return keyToldIn(messages)
}

const DONE_FOR = new RegExp(`^${DONE}\\p{Lu}\\p{L}+ (?<whose>[^'’]+)['’]s (?<thing>[^.]+)`, 'u')
const OWN_LEAVE = /^- \[(?<days>[^\]]+)\]\(time:\d+\): (?<kind>[a-z ]*leave)/gm

/** What the answer right before this is about: its first line names it, or all that it lists; of several people's, only the reader's own. */
export function justToldOf(call: ReadCall, messages: Turn['messages'], reader: unknown) {
  const [one, ...more] = reader ? peopleNamed(call, String(reader)).people : []
  const told = toldOfReader(messages, more.length ? undefined : one?.name)
  const [first = '', second = ''] = told.split('\n')
  const isList = [first, second].every(line => line.startsWith('- '))
  const [, name] = (!isList && NAMED.exec(told)) || []
  const points = pointsTold(told)
  const theirs = one && !more.length ? points.filter(point => point.includes(one.name)) : []
  const isTheirs = theirs.length > 0 && theirs.length < points.length
  const [only = '', ...others] = points
  const [, bold, quoted = bold] = (!others.length && CALLED_IN_LINE.exec(only)) || []
  const nameIn = (point: string) => NAMED.exec(point)?.[1] ?? quoted ?? ''
  const listed = [...new Set((isTheirs ? theirs : points).map(nameIn))]
  const isReaders = one !== undefined && !more.length && told.includes(one.name)
  // "how is the sixth floor?" (late: the fire doors, with Mizanur), "tell Mizanur to hurry": with those
  const [work = ''] = theirs.length === 1 ? listed : []
  if (name && KEY_FIRST.test(work)) return { names: [work], isTheirs, isReaders }
  const names = name ? [name] : listed.length <= MOST_NAMED ? listed : []
  const isKnown = names.every(one => one && !ONLY_WHEN.test(one) && !peopleNamed(call, one).people.length)
  return { names: isKnown ? names : [], isTheirs: isTheirs && !name && names.length === 1, isReaders }
}
const NOTHING_TOLD: ReturnType<typeof justToldOf> = { names: [], isTheirs: false, isReaders: false }
const MANY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:them|these|those|they|all|both|duita|sh?ob|\\S*gul[ao]|দুইটা|সব|\\S*গুল(?:া|ো))(?![\\p{L}\\p{M}])',
)
const MOST_NAMED = 5
/** "Jan 3", "20 Jan – 21 Jan", "November 2026" */
const ONLY_WHEN = /^(?:\p{L}{3} \d|\d+ \p{L}{3}(?!\p{L})|\p{L}+ \d{4}$)/u

/** "Did the size set go?" is answered with two items: "ask Sajid when it goes" is about his. */
function toldOfReader(messages: Turn['messages'], reader = '') {
  const last = toldRightBefore(messages)
  if (!last || last.includes(reader)) return last
  const asked = messages.slice(0, -1).findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(asked + 1).filter(({ who, text }) => who === 'skill' && text.includes(reader))
  const [only, ...others] = told
  return only && !others.length ? only.text.trim() : last
}

/** "Sumi has not passed [Needle safety](…)", but not "see [your leave](…)" */
const NAMED = /^[^[\n]*(?<!\b(?:see|in|on|at|to|from|by|your|its) )\[(?!your\b)([^\]]+)\]\(/i
/** "- **Salary certificate**, on 12 Jan", "- Sumi asks for the letter “Salary certificate”" */
const CALLED_IN_LINE = /^(?:\*\*(\p{L}[^*]{2,80})\*\*|[^“”]{3,80} the letter “([^”]+)”)/u
/** “Came this morning” and “this buyer” speak of nothing that was told. */
const ALONE =
  "(?=[^\\p{L}]*$|[,;.:!?)]|['’]| (?:is|are|was|were|has|have|had|will|must|should|can|needs?|goes|go|comes?|back|by|before|after|until|till|on|at|in|to|for|from|with|over|up|and|or|if|as|first|today|tomorrow|tonight|now|soon|asap|please|pls|too|again|done|ready|finished|yet|already|urgently|quickly)(?!\\p{L}))"
const IT = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:it|th(?:is|ese|ose)${ALONE}|them|` +
    "(?<=\\b(?:for|of|about|with) )that|(?<=^(?:if|whether|when|where|why|how) )that(?= (?:is|was|has|had|will|can)(?!\\p{L})|['’](?:s|ll))|(?:e|o|se|oi)ta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])",
)
/** "When it'll be done" */
const CUT_SHORT = /(?<=”)['’](s|ll)(?!\p{L})/u
/** "If the cutting for it is done", "when it ships"; "if it is possible to come early" is about nothing that was told */
const ASKS_ABOUT_IT =
  /^(?:if|whether|when|where|why|who|what|how(?: \p{L}+)?) (?:(?:\p{L}+ ){1,4}(?:for|of|on|in|with) )?(?:it|that)(?:['’](?:s|ll)| (?:is|was|has|had|will|can|does|did|ships?|leaves?|goes|needs?|starts?|ends?))(?!\p{L}| (?:raining|hot|cold|possible|true|okay?|time)(?!\p{L}))/iu
/** "Pay for the renewal", "nobayoner fee ta din": of which licence */
const OF_WHAT_UNSAID = writtenSo(
  '(?<!\\p{L})the (?:renewal|fee|validity|expiry(?: date)?|deadline|due date|last day|extension)(?! (?:of|for|on) )(?!\\p{L})',
  '|^(?:nobayon|renewal|নবায়ন)(?:er|ের)? ',
  // "when the other three come", "baki tin ta kobe lagbe"
  '|(?<!\\p{L})the (?:other|remaining) (?:ones?|two|three|four|five|six|\\d+)(?=[^\\p{L}]*$| (?:will|can|are|is|were|have|has|come|arrive|get|go)(?!\\p{L}))',
  '|(?<![\\p{L}\\p{M}])(?:baki|বাকি) ?(?:[\\p{L}\\p{M}\\p{N}]{1,5} ?(?:ta|টা)|gul[ao]|গুল(?:া|ো)) (?:k|ক)',
)
/** "Hurry", "start now", "kokhon jabe": what with, is left out */
const SOON = '(?: (?:now|today|right (?:now|away)|soon|asap|immediately|please|pls|with it|on it))*'
const ONLY_URGES = writtenSo(
  `^(?:(?:to|please|pls) )*(?:hurry(?: up)?|speed up|start|begin|get (?:started|ready|going)|be ready|prepare|follow up)${SOON}[^\\p{L}\\p{N}]*$`,
  '|^(?:kokhon|kobe|kotokh?on|কখন|কবে) (?:(?:sh?esh|শেষ) )?(?:jabe|ja(?:it|bey)|patha(?:be|bo|ben)|ash?be|hobe|dibe|debe|যাবে|পাঠাব(?:ে|েন)|আসবে|হবে|দিবে|দেবে)[^\\p{L}\\p{M}\\p{N}]*$',
)
/** "If she is done", "when she will finish": of what, is left out */
const ASKS_IF_DONE =
  /^(?<asks>(?:if|whether|when|by when|how soon) s?he(?:['’]\p{L}+)?(?: (?:is|has|will|can|could|would|be|have|already))* (?:(?<isDone>done|finished)|finish|complete|send|submit|deliver))(?<rest>[^\p{L}]*| (?:by|before|today|tomorrow|on|this|next|now|yet|already) ?.*)$/isu
/** "Finish before lunch or I stop the line", "kalker moddhe shesh na korle chuti nai" */
const OR_ELSE = writtenSo(
  ',? (?:or (?:else|i|we)|otherwise|(?:na|না) (?:korle|hole|করলে|হলে))(?![\\p{L}\\p{M}])',
)
/** "Ajkei", "এই সপ্তাহেই" */
const ALREADY_THEN = writtenSo(
  '(?<=(?:aj|kal|ajke|kalke|ekhon|dine|[ao]he|mashe|[a-z]are))i(?!\\p{L})|(?<=[\\p{L}\\p{M}]{4}|আজ)ই(?![\\p{L}\\p{M}])',
)
const BEFORE_WHY = /^([^,;]+)[,;] /
const BEGINS = writtenSo('(?<![\\p{L}\\p{M}])(?:sh?uru|শুরু) ')
/** "Is there a course about harassment?", "write one by Sunday" */
const MAKES_ONE =
  /^(?:(?:to|please) )*(?:write|make|prepare|order|buy|get|find|book|create|add|send|bring) (?:one|another one)(?= (?:by|before|today|tomorrow|on|at|this|next|now|soon|asap)(?!\p{L})|[^\p{L}\p{N}]*$)/iu
const BRINGS_OR_NEEDS = writtenSo('^(?:ene|niye|lagbe|dorkar|এনে|নিয়ে|লাগবে|দরকার)$')
const DOING =
  'finish|complete|do|submit|apply|sign|pass|renew|extend|update|pay|fix|fit|install|read|sh?esh?|joma|barano|pi?e?ch?h?ano|(?:nobayon|abedon)(?:er)?|(?:নবায়ন|আবেদন)(?:ের)?|শেষ|কমপ্লিট|জমা|রিনিউ|বাড়ানো|পেছানো|পিছানো'
const DOES = writtenSo(`^(?:${DOING})$`)
/** Bangla says no “it” there: "shonibarer moddhe dite parbe kina", "আজকে পাঠাতে" */
const GIVES_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:di|path[ai]i?|kora?|bana|ant?|por|dekh|sh?ar|likh)(?:te|be|ben|bo)|(?:দি|পাঠা(?:ই)?|করা?|বানা(?:ই)?|আন|পড়|দেখ|সার|লিখ)(?:তে|বেন?|বো?))(?![\\p{L}\\p{M}])',
)
const IS_DUE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:deadline|due|(?:last|final) (?:date|day)|(?:last|sh?esh?|শেষ|লাস্ট) (?:date|tarikh|din|তারিখ|ডেট|দিন))(?![\\p{L}\\p{M}])',
)
const DUE = writtenSo('^(?:deadline|due|last|final|date|day|sh?esh?|tarikh|din|শেষ|লাস্ট|তারিখ|ডেট|দিন)$')
const DONE_TO_IT = writtenSo(
  '^(?:(?:approve|accept|decline|cancel|change|move|close|finishe|complete|check|need|want|start|return|receive)[ds]?|finished|completed|checked|needed|signed|sen[dt]|done|did|got|has|have|take|took|s?he|her|his|him|(?:approve|cancel|accept)(?: kor\\S*)?|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|বাতিল)$',
)
const PART_OF_DAY =
  'morning|noon|afternoon|evening|tonight|shift|(?:sh?[ao]kal|bikal|bikel|dupur|rat|sh?ondh?a|সকাল|বিকাল|বিকেল|দুপুর|রাত|সন্ধ্যা)(?:er|e|ের|র|ে)?'
const AROUND_IT = [
  'sh?uru|jaygay|bodole|por[aeo]?|pore|ene|niye|eshe|(?:je|ja|ash)(?:te|be|ben)|notun|new|pur[ao]no|old|taratari|jaldi|sh?obai(?:ke)?|everybody|everyone|lunch|break|nama[jz]|dorkar|collect|check|verify|ready|confirm|arrange|prepare|print|scan|upload|review|approve|process|correct|thik',
  'শুরু|জায়গায়|বদলে|পরে?|এনে|নিয়ে|এসে|(?:যে|যা|আস)(?:তে|বে|বেন)|নতুন|পুরানো|তাড়াতাড়ি|জলদি|সবাই(?:কে)?|লাঞ্চ|নামাজ|লাগবে|দরকার',
].join('|')
const ANY_WORK = writtenSo(
  `^(?:${DOING}|${AROUND_IT}|courier|mail|email|kobe|kokhon|parb\\S*|ja[iy]|kina|ek|sh?optaho?|এক|সপ্তাহ|কুরিয়ার|মেইল|ইমেইল|কবে|কখন|পারব\\S*|যায়|কিনা|completely|fully|pur[ao](?:puri)?|পুর[াো](?:পুরি)?|${PART_OF_DAY}|them|these|those|must|latest|soon|asap|before|moddhe|agey?|kor\\S*|di[bt]\\S*|d(?:ao|en|in)|hobe|মধ্যে|আগে|কর\\S*|দ(?:ি(?:ব|ত|য়|ন)|ে(?:ব|ও|য়|ন|ই)|াও)\\S*|হবে)$`,
)

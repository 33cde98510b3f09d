import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { asks, comparable, denies, meansOther, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { leansOnTalk } from './leans-on-talk'
import { ASKS_IF_DONE } from './thing-unsaid'

/**
 * What somebody who reads only this can't know: which `work` is to be done ("finish it by Sunday", "dite parbe kina"), what `matter` it speaks
 * of ("only one day is ok"), what the `rest` of it is ("if she is done", "to hurry"), or what was `asked` before it ("you can go ahead").
 */
export function ofWhatUnsaid(call: ReadCall, what: string): 'work' | 'matter' | 'rest' | 'asked' | undefined {
  const said = comparable(what.replace(/^A reminder: /, ''))
  if (isBare(what)) return 'matter'
  if (lacksWork(call, said)) return 'work'
  if (lacksMatter(call, said)) return 'matter'
  // "renew Fire licence, 25 Feb is the last day" names it first
  if (LACKS_REST.some(one => one.test(said.split(/[,;] /)[0] ?? ''))) return 'rest'
  return LACKS_QUESTION.test(said) || leansOnTalk(said) ? 'asked' : undefined
}

/** "Take over", "done", "no": an order or an answer in which no word is a thing, so that only the talk before tells of what or whom. */
export const isBare = (what: string) => BARE.test(comparable(what.replace(/^A reminder: /, '')).trim())

function lacksWork(call: ReadCall, said: string) {
  const [whole = ''] = said.split(OR_ELSE)
  // "taratari dite, bank e lagbe": why it is wanted doesn't name it
  const [, first = ''] = BEFORE_WHY.exec(whole) ?? []
  const order = GIVES_IN_BANGLA.test(first) ? first : whole
  const text = order.replace(ALREADY_THEN, '').replace(SO_MUCH_EARLIER, ' ')
  // whoever covers for somebody does that one's work
  if (COVERS_FOR.test(order)) return false
  // at an hour, it is their work that they begin
  if (TIME_OF_DAY.test(order) && BEGINS.test(text)) return false
  const does = [
    DOES,
    GIVES_IN_BANGLA,
    ...(IT.test(text) ? [DONE_TO_IT] : []),
    ...(IS_DUE.test(text) ? [DUE] : []),
  ]
  const isDone = ({ typed }: Word) => does.some(one => one.test(typed))
  const words = wordsBeside(call, text)
  const [toDo] = BEGINS_WITH_VERB.exec(text) ?? []
  return (
    (toDo !== undefined && wordsBeside(call, text.slice(toDo.length)).every(isOfAnyWork)) ||
    ONLY_DECIDES.test(text) ||
    MAKES_ONE.test(text) ||
    DOES_SOME.test(text) ||
    (words.some(isDone) && words.every(word => isDone(word) || isOfAnyWork(word)))
  )
}

const COVERS_FOR = /(?<!\p{L})cover(?:s|ing)? for (?:me|us|him|her|them)(?!\p{L})/iu

function lacksMatter(call: ReadCall, said: string) {
  const [first = ''] = said.split(/[,;] /)
  if (DAYS_LATE.test(first)) return true
  if (SAYS_ALL.test(first)) return false
  if (
    ONLY_HAPPENS.test(
      wordsBeside(call, first.replace(ALREADY_THEN, ''))
        .map(({ typed }) => typed)
        .join(' '),
    )
  )
    return true
  if (ONLY_ANSWERS.test(first) || ONLY_IF_POSSIBLE.test(first)) return true
  if (ONLY_BY_WHEN.test(first) && wordsBeside(call, first).every(onlyJudges)) return true
  const words = wordsBeside(call, first.replace(WHAT_FOR, ' '))
  // "April e", "on Monday"
  if (words.every(({ typed }) => /^(?:e|te|er|on|in|at)$/.test(typed)) && /\p{L}/u.test(first)) return true
  const tells = OF_WRITER_OR_READER.test(first) ? [TAKES] : [TAKES, JUDGES]
  return (
    words.every(onlyJudges) &&
    words.some(
      ({ typed }) => tells.some(one => one.test(typed)) && !(words.length === 1 && /^ok/.test(typed)),
    )
  )
}

function wordsBeside(call: ReadCall, said: string) {
  const text = said.replace(TIME_OF_DAY, ' ').replace(BY_HOUR, ' ')
  const days = daysIn(text, clockOf(call))
  return wordsOf(text).filter(word => !isAmong(days, word))
}

/** "Call before 12", "ring b4 noon" */
const BY_HOUR =
  /(?<!\p{L})(?:before|b4|by|till?|until|after|at) (?:\d{1,2}|noon|midday)(?=[^\p{L}\p{N}]*$| (?:today|tomorrow)(?!\p{L}))/giu

/** Names nothing that a message could be about; a list, which everybody here asks for, is to be sent. */
const isEmpty = (word: Word) =>
  word.typed !== 'list' &&
  ([saysLittle, denies, meansOther].some(is => is(word)) || [TAKES, WHEN].some(one => one.test(word.typed)))
const onlyJudges = (word: Word) => isEmpty(word) || asks(word) || JUDGES.test(word.typed)

/** Whatever is to be done may be done so, as in “send it by courier after lunch”. */
export const isOfAnyWork = (word: Word) => isEmpty(word) || AROUND_WORK.test(word.typed)

const BARE = writtenSo(
  "^(?:(?:that|to|please|pls|just|s?he|you|they|should|must|can|will|has to|have to|needs? to|is|are|be)(?:['’]?(?:s|re|ll))? )*",
  '(?:(?:tak(?:es?|ing)|took) over|(?:step|stand|fill)(?:s|ing)? in|cover(?:s|ing)?|in charge|responsible|done|no|nope|yes|yeah|yep|not yet|approved|granted|rejected|refused|declined|agreed|confirmed',
  "|that(?:['’]?s| is) (?:all|it)|nothing (?:more|else)|no more)",
  '(?: (?:then|now|today|tomorrow|please|pls|(?:on |for )?(?:that day|those days)))*[^\\p{L}\\p{N}]*$',
  '|^(?:(?:uni|apni|jeno|উনি|আপনি|যেন) )*(?:sh?amla(?:te|ben|be)|sh?amle? ni(?:te|ben)|cover (?:kor(?:te|ben|be))|dayitt?o ni(?:te|ben)|na|ha+n?|ji|e[iy]?tukui',
  '|সামলা(?:তে|বেন?)|সামলে নি(?:তে|বেন)|কভার কর(?:তে|বেন?)|দায়িত্ব নি(?:তে|বেন)|না|হ্যাঁ|হ্যা|জি|জ্বি|এ(?:ই)?টুকুই)[^\\p{L}\\p{M}\\p{N}]*$',
)

const TAKES = writtenSo(
  '^(?:\\d+|kina|কিনা|[ae]rekta|আরেকটা|pare[nb]?|পারেন?|needs?|needed|takes?|took|days?|one|two|three|four|five|another|others?|only|few|half|extra|both|can.?t|cannot|feedback|ready|change|thak(?:te|ben|be)|dorkar|mash?(?:er)?|দরকার|মাস(?:ের)?',
  '|n(?:i|e)(?:te|be|ben|bo|n)|pa(?:be|ben|bo|ben)|rakh(?:te|ben|be)|lagbe|par(?:bo|ben|be|te)|ho(?:be|y|ise)|(?:ek|dui|tin)?din|ekjon|onno(?:din)?',
  '|ফিডব্যাক|রেডি|চেঞ্জ|থাক(?:তে|বেন?)|ন(?:ি|ে)(?:তে|বেন?|বো?|ন)|পা(?:বেন?|বো?)|রাখ(?:তে|বেন?)|লাগবে|পার(?:বো?|বেন?|তে)|হবে|হয়|(?:এক|দুই|তিন)?দিন|একজন|অন্য(?:দিন)?)$',
)
const JUDGES = writtenSo(
  '^(?:ok(?:ay)?|fine|urgent|important|possible|impossible|enough|early|more|less|fewer|much|many|high(?:er)?|low(?:er)?|better|worse|wrong|true|call|phone|ring',
  '|joruri|taratari|joldi|thik|ঠিক|fixed|kom(?:lo|se|ch?h?e)?|besh?i|deri|bhul',
  '|জরুরি|তাড়াতাড়ি|জলদি|কম(?:ল|লো|ছে|েছে)?|বেশি|দেরি|ভুল)$',
)
const WHEN = writtenSo(
  '^(?:said|say|yes|no|time|somoy|সময়|টাইম|before|after|by|until|till|within|from|since|soon|later|next|jene|জেনে|agey?|por[ae]?|moddh?e|theke|er|আগে|পরে?|মধ্যে|থেকে)$',
)
const DOING =
  'finish|complete|cover|do|submit|apply|sign|pass|renew|extend|update|pay|fix|fit|install|read|ene|niye|sh?esh?|joma|barano|pi?e?ch?h?ano|(?:nobayon|abedon)(?:er)?|এনে|নিয়ে|(?:নবায়ন|আবেদন)(?:ের)?|[bv]h?ule|ভুলে|শেষ|কমপ্লিট|জমা|আপডেট|রিনিউ|বাড়ানো|পেছানো|পিছানো'
const DOES = writtenSo(`^(?:${DOING})$`)
const AROUND_WORK = writtenSo(
  `^(?:${DOING}|new|old|post|share|lunch|break|clear|every(?:body|one)|must|latest|completely|fully|collect|check|verify|ready|confirm|arrange|prepare|print|scan|upload|review|approve|process|correct|courier|e?mail|when`,
  '|morning|noon|afternoon|evening|tonight|shift|(?:sh?[ao]kal|bikal|bikel|dupur|rat|sh?ondh?a|সকাল|বিকাল|বিকেল|দুপুর|রাত|সন্ধ্যা)(?:er|e|ের|র|ে)?',
  '|sh?uru|tule|sere|তুলে|সেরে|abar|na|না|আবার|jaygay|bodole|por[ao]|eshe|giye|banke|(?:je|ja|ash?)(?:te|be|ben)|notun|pur[ao]no|taratari|ja?o?ldi|kobe|kokhon|dorkar|sh?obai(?:ke)?|nama[jz]|thik|parb\\S*|ja[iy]|ek|sh?optaho?|pur[ao](?:puri)?|kor\\S*|di[bt]\\S*',
  '|khu[n]?je|ber|mil[ai]ye|kome|খুঁজে|বের|মিলিয়ে|কমে|kin\\S*|কিন(?:তে|বেন?)|শুরু|জায়গায়|বদলে|এসে|গিয়ে|ব্যাংকে|(?:যে|যা|আস)(?:তে|বে|বেন)|নতুন|পুরানো|তাড়াতাড়ি|জলদি|কবে|কখন|কিনা|দরকার|সবাই(?:কে)?|লাঞ্চ|নামাজ|এক|সপ্তাহ|কুরিয়ার|মেইল|ইমেইল|পারব\\S*|যায়|পুর[াো](?:পুরি)?|কর\\S*|দ(?:ি(?:ব|ত|য়|ন)|ে(?:ব|ও|য়|ন|ই)|াও)\\S*)$',
)
/** Bangla says no “it” there: "shonibarer moddhe dite parbe kina", "আজকে পাঠাতে" */
const GIVES_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:di|path[ai]i?|kora?|bana|ant?|por|dekh|kin|khuj|bojha|sh?ar|likh|gun|map|koma|bara|m[ei]la|[fp]h?el)(?:te|be|ben|bo)|(?:দি|পাঠা(?:ই)?|করা?|বানা(?:ই)?|আন|পড়|দেখ|খুঁজ|বোঝা|সার|লিখ|গুন|মাপ|কমা|বাড়া|ম[েি]লা|তুল|কিন|খুল|ফেল)(?:তে|বেন?|বো?))(?![\\p{L}\\p{M}])',
)
const IS_DUE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:deadline|due|(?:last|final) (?:date|day)|(?:last|sh?esh?|শেষ|লাস্ট) (?:date|tarikh|din|তারিখ|ডেট|দিন))(?![\\p{L}\\p{M}])',
)
const DUE = writtenSo('^(?:deadline|due|last|final|date|day|sh?esh?|tarikh|din|শেষ|লাস্ট|তারিখ|ডেট|দিন)$')
const DONE_TO_IT = writtenSo(
  '^(?:(?:approve|accept|decline|cancel|change|move|close|finishe|complete|check|need|want|start|return|receive)[ds]?|finished|completed|checked|needed|signed|sen[dt]|done|did|got|has|have|take|took|s?he|her|his|him|(?:approve|cancel|accept)(?: kor\\S*)?|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|বাতিল)$',
)
/** “Came this morning” and “this buyer” speak of nothing that was told. */
const ALONE =
  "(?=[^\\p{L}]*$|[,;.:!?)]|['’]| (?:is|are|was|were|has|have|had|will|must|should|can|needs?|goes|go|comes?|back|by|before|after|until|till|on|at|in|to|for|from|with|over|up|and|or|if|as|first|today|tomorrow|tonight|now|soon|asap|please|pls|too|again|done|ready|finished|yet|already|urgently|quickly)(?!\\p{L}))"
const IT = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:it|th(?:is|ese|ose)${ALONE}|them|` +
    "(?<=\\b(?:for|of|about|with) )that|(?<=^(?:if|whether|when|where|why|how) )that(?= (?:is|was|has|had|will|can)(?!\\p{L})|['’](?:s|ll))|(?:e|o|se|oi)ta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])",
)
/** "Finish before lunch or I stop the line", "kalker moddhe shesh na korle chuti nai" */
const OR_ELSE = writtenSo(
  ',? (?:or (?:else|i|we)|otherwise|(?:na|না) (?:korle|hole|করলে|হলে))(?![\\p{L}\\p{M}])',
)
/** "Ajkei", "এই সপ্তাহেই" */
const ALREADY_THEN = writtenSo(
  '(?<=(?:aj|kal|ajke|kalke|ekhon|dine|[ao]he|mashe|[a-z]are))i(?!\\p{L})|(?<=[\\p{L}\\p{M}]{4}|আজ)ই(?![\\p{L}\\p{M}])',
)
/** "Finish two days earlier", "2 din age shesh korte" */
const SO_MUCH_EARLIER = writtenSo(
  '(?<![\\p{L}\\p{M}\\p{N}])(?:[\\d০-৯]+|an?|one|two|three|ek|dui|tin|এক|দুই|তিন) ?(?:days?|weeks?|hours?|din|sh?optaho?|ghonta|দিন|সপ্তাহ|ঘণ্টা|ঘন্টা) (?:early|earlier|sooner|before|later|agey?|por[ei]?|আগে|পরে?)(?![\\p{L}\\p{M}])',
)
const BEFORE_WHY = /^([^,;]+)[,;] /
const BEGINS = writtenSo('(?<![\\p{L}\\p{M}])(?:sh?uru|শুরু) ')
/** "Count again", "visit this week": what or whom, where nothing else follows; "the visit is on Sunday" tells it. */
const BEGINS_WITH_VERB =
  /^(?:(?:to|please|also|just|then|s?he|you|should|must|can|has to|have to|needs? to) )*(?:count|visit|start|begin|continue|decide|choose|repeat|redo|explain|catch up|speed up|reduce|increase|raise|lower|order|buy|collect|deliver|return|repair|replace|cover|cancel|postpone|confirm|send|bring|clean up|cut down)(?= |[^\p{L}]*$)/iu

/** "Tell Kamal to approve", "ask her to sign today": more than one thing may wait for them. */
export const ONLY_DECIDES =
  /^(?:(?:to|please|pls|just) )*(?:approve|accept|sign|reject|decline)(?: (?:now|today|tomorrow|soon|asap|quickly|please|pls))*[^\p{L}\p{N}]*$/iu

/** "Is there a course about harassment?", "write one by Sunday" */
const MAKES_ONE =
  /^(?:(?:to|please) )*(?:write|make|prepare|order|buy|get|find|book|create|add|send|bring) (?:one|another one|an? \p{L}+ one)(?= (?:by|before|today|tomorrow|on|at|this|next|now|soon|asap)(?!\p{L})|[^\p{L}\p{N}]*$)/iu

/** "Do the rest", "close the ones that are done", "do the leave ones" */
const DOES_SOME =
  /^(?:(?:please|to|also) )*(?:(?:do|finish|complete|handle|take care of) the (?:rest|others)(?! of )(?!\p{L})|\p{L}+ (?:(?:at|after|through|over) )?the (?:ones (?:that|which) |\p{L}+ ones(?: (?:first|now|today|tomorrow|too|please|(?:by|before|on) \p{L}+))*[^\p{L}\p{N}]*$))/iu

/** "Bank er jonno", "ঈদের আগে": what for, or before what, isn't what it is about. */
const WHAT_FOR = writtenSo(
  '(?<![\\p{L}\\p{M}])[\\p{L}\\p{M}]+ ?(?:e?r|ের|র) (?:jonn?o|agey?|por[ae]?|জন্য|আগে|পরে?)(?![\\p{L}\\p{M}])',
)
/** "Aj bikale jabe", "hoye gese": Bangla needs nobody and nothing that does so. */
const ONLY_HAPPENS = writtenSo(
  '^(?:(?:ekhono|already|akhono|এখনো|এখনও) )?(?:ja(?:be|y)|jete|order (?:di|kor)te|ash?be|pouch\\S+be|(?:hoy|ja[iy]|ash?e|de[iy]|pa[iy]) ?(?:nai|ni)|(?:hoye|chole|eshe|peye) (?:ge?se|gech?he|gelo)|hoise|hoyech?he|paise|peyech?he',
  '|যা(?:বে|য়)|যেতে|অর্ডার (?:দি|কর)তে|আসবে|পৌঁছাবে|(?:হয়|যায়|আসে|দেয়|পায়) ?(?:নাই|নি)|(?:হয়ে|চলে|এসে|পেয়ে) (?:গেছে|গেল)|হয়েছে|হইছে|পেয়েছে|পাইছে)$',
)
/** "Say yes", "the same for January": to what, or as what? */
const ONLY_ANSWERS =
  /^(?:(?:to|please) )*(?:(?:say|answer|reply) (?:yes|no|ok(?:ay)?)|the same(?: (?:for|to|with) .+)?)[^\p{L}\p{N}]*$/iu
/** "I'll be a day late", "ek din deri hobe": nobody comes to work so late. */
const DAYS_LATE = writtenSo(
  "^(?:i|we|it)(?:['’]ll| will) be (?:an?|one|two|three|\\d+) (?:day|week)s? late(?!\\p{L})",
  '|^(?:(?:amar|আমার) )?(?:[\\d০-৯]+|ek|dui|tin|এক|দুই|তিন) ?(?:din|sh?optaho?|দিন|সপ্তাহ) (?:deri|late|দেরি|লেট) (?:ho|হ)',
)
/** "Dewa jabe kina" */
const ONLY_IF_POSSIBLE = writtenSo(
  '^(?:de?[oy]?[wy]?a|ne?[oy]?[wy]?a|kora|দেওয়া|দেয়া|নেওয়া|নেয়া|করা) (?:jabe|যাবে)(?: (?:ki ?na|ki|কি ?না|কি))?[^\\p{L}\\p{M}\\p{N}]*$',
)
const ONLY_BY_WHEN = writtenSo(
  "^(?:(?:before|by|until|till|within|it(?: will|[’']ll) be) .+|.+ ?(?:er|ের|র) (?:moddh?e|agey?|মধ্যে|আগে)(?:i|ই)?)[^\\p{L}\\p{M}\\p{N}]*$",
)
/** "I'm fine", "amar deri hobe", "you are early" */
const OF_WRITER_OR_READER = writtenSo(
  '^(?:i|we|you|ami|amar|amra|amader|apni|apnar|আমি|আমার|আমরা|আমাদের|আপনি|আপনার)(?![\\p{L}\\p{M}])',
)
/** "Call me", "deri na korte", "amar deri hobe", "thik ache" */
const SAYS_ALL = writtenSo(
  '^(?:thik|ঠিক) (?:ache|ase|আছে)[^\\p{L}\\p{M}\\p{N}]*$|',
  "^(?:that )?(?:i|we) (?:can['’]?t|cannot|won['’]?t|will not) make it (?:to(?:day|night|morrow)|(?:on |this |next )?\\p{L}{3,6}day)(?!\\p{L})|",
  '^(?:if|whether|how) (?:s?he|you|everything|all|things) (?:is|are|feels?) ?(?:ok(?:ay)?|all ?right|fine|well|better|sick)?[^\\p{L}]*$|',
  '^(?:am(?:i|ar|ra|ader)|আম(?:ি|ার|রা|াদের)) (?:[\\p{L}\\p{M}]+ )?(?:deri|দেরি)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:me|us|amake|amaderke|আমাকে|আমাদেরকে|(?:deri|দেরি) (?:(?:na|না) )?(?:kor|কর)[\\p{L}\\p{M}]*|(?:porjonto|পর্যন্ত) (?:thak|থাক)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])',
)

/** "If the cutting for it is done", "when it ships"; "if it is possible to come early" is about nothing that was told */
const ASKS_ABOUT_IT =
  /^(?:if|whether|when|where|why|who|what|how(?: \p{L}+)?) (?:(?:\p{L}+ ){1,4}(?:for|of|on|in|with) )?(?:it|that)(?:['’](?:s|ll)| (?:is|was|has|had|will|can|does|did|ships?|leaves?|goes|needs?|starts?|ends?))(?!\p{L}| (?:raining|hot|cold|possible|true|okay?|time)(?!\p{L}))/iu
/** "Pay for the renewal", "nobayoner fee ta din": of which licence */
const OF_WHAT_UNSAID = writtenSo(
  '(?<!\\p{L})the (?:result|outcome|renewal|fee|validity|expiry(?: date)?|deadline|due date|last day|extension)(?! (?:of|for|on) )(?!\\p{L})',
  '|^(?:(?:nobayon|renewal|নবায়ন)(?:er|ের)?|renew er) |^(?:(?:amake|আমাকে) )?(?:result|ফলাফল|রেজাল্ট) ?(?:ta|টা)? ',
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
const LACKS_REST = [ASKS_ABOUT_IT, ASKS_IF_DONE, OF_WHAT_UNSAID, ONLY_URGES]

const END = '[^\\p{L}\\p{M}\\p{N}]*$'
const AMOUNT = '(?:[\\d০-৯]+|an?|one|two|three|four|five|ek|dui|tin|char|এক|দুই|তিন|চার)'
const OF_TIME = '(?:hours?|days?|ghonta|din|ঘণ্টা|ঘন্টা|দিন)'
const OFFERS =
  '(?:samples?|quotations?|quotes?|offers?|discounts?|price ?lists?|স্যাম্পল|নমুনা|কোটেশন|অফার|ডিসকাউন্ট|ছাড়|প্রাইস লিস্ট)'
/** "That's too few", "it's enough for the salaries", "pay the oldest first", "4 ghonta kom ase": of what, only the question before tells. */
const LACKS_QUESTION = writtenSo(
  // "who repairs the machines?", "tell him mine is stuck"
  '^(?:mine (?:is|was|has|needs)|amar ?ta|আমারটা|আমার টা) |',
  // "notices waiting for approval?", "tell Ayesha to approve mine"
  `^(?:(?:to|please) )*(?:approve|accept|check|sign|read|look at) mine(?: (?:too|first|today|now))*${END}|`,
  // "how is hiring going?", "tell Rafiqul to pick three"
  `^(?:(?:to|please) )*(?:pick|choose|select|invite|bring|take) ${AMOUNT}(?: (?:of (?:them|those|these)|today|tomorrow|now))*${END}|`,
  // "who applied?", "imran ke bolo prothom tinjon ke dekhte"
  '^(?:prothome?r?|sh?esher?|প্রথম|শেষের?) (?:[\\d০-৯]+|dui|tin|char|দুই|তিন|চার) ?(?:jon|ta|জন|টা)(?:ke|কে)? |',
  // "is the clearance expired?", "ask Ayesha what we do now", "কী সমস্যা"
  `^(?:what|how) (?:(?:do|should|can|must) )?(?:we|i) (?:should |can |must )?do(?: (?:now|next|then))?${END}`,
  `|^(?:what (?:happened|went wrong)|what(?:['’]s| is) (?:wrong|missing|still missing|left|the (?:problem|matter|reason|status)))${END}`,
  `|^(?:(?:ki|ekhon ki|কি|কী|এখন কী) (?:somoss?h?a|problem|hoise|hoyech?he|holo|khobor|obostha|korbo|সমস্যা|প্রবলেম|হইছে|হয়েছে|হলো|খবর|অবস্থা|করব))${END}|`,
  `^every ?(?:body|one) (?:must|should|has to|needs to) (?:be )?(?:done|ready|finish(?:ed)?|complete|pass)(?: (?:by|before|until) .{1,20})?${END}|`,
  `^(?:(?:uni|apni|উনি|আপনি) )?(?:(?:jeno|যেন) )?(?:(?:amar|আমার) )?(?:sh?athe|সাথে|সঙ্গে) (?:ja|je|ash?|thak|যা|যে|আস|থাক)[\\p{L}\\p{M}]+${END}|`,
  `^(?:if (?:s?he|you) needs? (?:more |extra )?(?:help|people|workers|time|hands)|(?:[ae]ro|আরও?|আরো) (?:lok|manush|shomoy|somoy|লোক|মানুষ|সময়) (?:lag|dorkar|লাগ|দরকার)[\\p{L}\\p{M}]*(?: (?:ki ?na|কি ?না))?)${END}|`,
  // "what does the polo shirt cost?", "tell Fahim he can give 5% off"
  `^(?:s?he|you|i|we|they) (?:can|may|could) (?:give|offer|take|have) \\d+ ?(?:%|percent|taka|tk)?(?: off| discount| less)?${END}|`,
  // "when is the fit meeting?", "ask Imran if I should come"
  `^(?:if|whether) (?:i|we) (?:should|must|can|may|need to|have to) (?:come|go|join|attend|be there)(?: too| as well)?${END}|`,
  // "is the licence valid?", "send me a copy", "ar ek din nite"
  `^(?:(?:please|to) )*(?:send|give|bring|get|make|add|attach|upload|file) (?:me |us )?(?:a|the) (?:copy|receipts?|bills?)(?! (?:of|for|from))(?!\\p{L})|^(?:copy|receipt|ro?sh?id|কপি|রসিদ|রিসিট) ?(?:ta |টা )?(?:path|di|de|ani|an|niye|পাঠ|দি|দে|আন|নিয়ে)|`,
  `^(?:a?ro?|আরও?|আরো) ${AMOUNT} ?${OF_TIME} (?:ni|lag|নি|লাগ)[\\p{L}\\p{M}]*${END}|`,
  // "how is Uttara Mart doing?", "tell Tasnim to send a sample", "ami o jabo"
  `^(?:(?:please|to) )*(?:send|give|offer|make|prepare|get|ask for) (?:an?|the|some|\\d+ ?%) (?:\\p{L}+ )?${OFFERS}${END}`,
  `|^(?:(?:ekta|[\\d০-৯]+ ?%|একটা) )?${OFFERS} ?(?:ta |টা )?(?:path|di|de|ban|পাঠ|দি|দে|বান)[\\p{L}\\p{M}]*${END}|`,
  `^(?:i(?:['’]ll| will) (?:come|go|join|be there) (?:too|as well|along)|(?:ami|আমি) ?(?:o|ও) (?:jabo?|ash?bo?|thakbo?|যাবো?|আসবো?|থাকবো?))${END}|`,
  // "how is Nur Jahan doing?", "fahim ke bolo onno number e try korte"
  `^(?:(?:please|to|onno|onyo|অন্য) )*(?:try )?(?:another |the other |a different )?(?:number|nambar|নম্বর|নাম্বার)(?: ?(?:e|te|এ|ে|তে))?(?: (?:try|call|phone|ট্রাই|কল|ফোন) [\\p{L}\\p{M}]+)?${END}|`,
  // "Babul is resigning", "tell Rubel to find a replacement"
  '^(?:(?:to|please) )*(?:find|look for|get|hire) (?:an? )?(?:replacement|substitute|somebody|someone)(?! (?:for|of) )(?!\\p{L})|',
  "^(?:that|this|it)(?:['’]s| is| was| will| can(?:['’]?t)?| has| looks| seems)(?! (?:all|rain|raining|hot|cold|dark|lunch|time|me|my|your)(?!\\p{L})| \\p{L}+day(?!\\p{L}))(?!\\p{L})",
  `|^(?:(?:please|to|you|s?he|they|can|may|should|must|just|now) )*(?:go ahead|proceed|carry on|continue|come with me|join me)(?: (?:now|today|please|with it))*${END}`,
  `|^(?:age bara(?:te|ben|n)|egiye j(?:ete|aben|an)|আগে বাড়(?:াতে|াবেন|ান)|এগিয়ে য(?:েতে|াবেন|ান))${END}`,
  `|^(?:well done|(?:good|great|nice) (?:job|work))${END}`,
  `|(?<!\\p{L})the (?:\\p{L}+est|first|second|third|last|next|other)(?: (?:one|two|three))?(?: (?:first|now|today|tomorrow|soon))*${END}`,
  `|(?<!\\p{L})(?:then|before|talk first)${END}`,
  `|^(?:for )?${AMOUNT} (?:more )?${OF_TIME}(?: (?:is|are|more|too))* ?(?:missing|short|less|few|kom|besh?i|কম|বেশি)?(?: (?:ase|ache|ach?he|hoise|hoyeche|আছে|হয়েছে))?${END}`,
  `|^(?:taka|টাকা)(?: ?(?:ta|টা))? (?:tul|an|চা|তুল|আন)[\\p{L}\\p{M}]+${END}`,
)

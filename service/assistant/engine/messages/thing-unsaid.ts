import { BEHIND_HER } from '../../../../model/chat/her-or-you'
import { comparable, denies, saysLittle, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { asEnding } from './those-told'

export interface Unsaid {
  /** such as “it” or “ogula”; Bangla may leave it out, and then it is all that is to be done */
  word: string
  isMany: boolean
  /** how it is asked for, where that word alone is no thing */
  question?: string
  /** the same text with the thing in its place */
  withThing(thing: string): string
}

/** How a thing is named in a text that lacks it: in the place of “it”, and else beside what is said of it. */
export const placeForThing = (text: string): Unsaid =>
  thingUnsaid(text) ?? { word: text, isMany: false, withThing: thing => besideThing(text, thing) }

/** "If she is done with that", "for an update on the order" and "when it ships (the order)" are still asked so. */
function besideThing(what: string, thing: string) {
  const said = what.replace(/[\s.?!]+$/, '')
  const { asks, isDone, rest } = ASKS_IF_DONE.exec(said)?.groups ?? {}
  if (asks) return `${asks}${isDone ? ' with' : ''} ${thing}${rest}`
  if (IF_IT_IS.test(said)) return said.replace(IF_IT_IS, (_, asks) => `${asks} ${thing} is`)
  if (ORDERS_TO_DECIDE.test(said)) return `${said} ${thing}`
  if (/^(?:if|whether|(?:when|where|why) the|which|what|who|how) /i.test(said)) return `${said} (${thing})`
  return /^for an? update$/i.test(said) ? `${said} on ${thing}` : `${thing}: ${what}`
}
const ORDERS_TO_DECIDE = /^(?:(?:to|please|pls|just) )*(?:approve|accept|sign|reject|decline)$/i
const IF_IT_IS = /^(if|whether) it(?:['’]s| is)(?!\p{L})/iu
/** "If she is done", "when she will finish": of what, is left out */
export const ASKS_IF_DONE =
  /^(?<asks>(?:if|whether|when|by when|how soon) s?he(?:['’]\p{L}+)?(?: (?:is|has|will|can|could|would|be|have|already))* (?:(?<isDone>done|finished)|finish|complete|send|submit|deliver))(?<rest>[^\p{L}]*| (?:by|before|today|tomorrow|on|this|next|now|yet|already) ?.*)$/isu

/** "It's at 4", "send them today", "eta 4 tay": a word for something that nothing before it in a message names. */
export function thingUnsaid(text: string): Unsaid | undefined {
  if (DECIDES_IN_BANGLA.test(text))
    return { word: text, isMany: false, withThing: thing => `${inBangla(thing, text)} ${text}` }
  const { come = '', too = '' } = COMES_TOO.exec(text)?.groups ?? {}
  if (come)
    return {
      ...{ word: come, isMany: false, question: 'To what should they come?' },
      withThing: thing => `${come} to ${thing.replace(/^to /i, '')} ${too}`,
    }
  if (ONLY_JOINS.test(text))
    return {
      ...{ word: 'join', isMany: false, question: 'What should they join?' },
      withThing: thing => `${text.replace(/[\s.!]+$/, '')} ${thing}`,
    }
  const { 0: all = '', index = 0, groups = {} } = POINTS_AT_IT.exec(text) ?? {}
  const { word = '', is = '', many, them, bangla = them, ending = '' } = groups
  const [before, rest] = [text.slice(0, index), text.slice(index + all.length)]
  const clauses = before.split(NEXT_CLAUSE)
  const isMany = Boolean(many ?? them) || /gul|গুল/i.test(bangla ?? '')
  // "call the customers about their bills" says whose
  const isTheirs = them || /^their$/i.test(word)
  const named = isTheirs
    ? clauses.with(-1, (clauses.at(-1) ?? '').replace(VERB_FIRST, ''))
    : clauses.slice(0, -1)
  if (!all || IS_NO_THING.test(all + rest) || MAKES_IT.test(before) || namesThing(named, isMany))
    return undefined
  const isFirst = !clauses.at(-1)?.trim()
  // nobody writes “PRO-5”’s late
  const behind = (thing: string) =>
    bangla
      ? (them && asEnding('', rest)) || asEnding(ending || (them ? 'r' : ''), rest)
      : /^their$/i.test(word) || (is && !isFirst && !thing.endsWith('”'))
        ? '’s'
        : is && (HAS.test(rest) ? ' has' : many ? ' are' : ' is')
  return {
    word: word || (bangla ?? ''),
    isMany,
    withThing: thing =>
      before +
      thing +
      behind(thing) +
      (ARE_SEVERAL.test(thing) ? rest.replace(/^ has(?= to )/i, ' have') : rest)
        .replace(/^ r(?= \p{L})/iu, ' are')
        .replace(/^['’]ll(?!\p{L})/iu, ' will'),
  }
}

/** “The salaries of January 2027” */
const ARE_SEVERAL = /^(?:the|our|my|your) \p{L}+(?<![su])s (?:of|for|in) /iu

/** "Remind me tomorrow to ask him", where nobody can tell who that was */
export function whomUnsaid(text: string): Unsaid | undefined {
  const { before = '', word = '' } = CALLS_THEM.exec(text)?.groups ?? {}
  const { them, calls } = CALLS_IN_BANGLA.exec(text)?.groups ?? {}
  const { whose } = WHOSE_IN_BANGLA.exec(text)?.groups ?? {}
  if (whose)
    return {
      ...{ word: whose, isMany: false },
      withThing: name => `${name}${/^[a-z]/i.test(text) ? ' er' : '-এর'}${text.slice(whose.length)}`,
    }
  if (them ?? calls)
    return {
      ...{ word: them ?? text, isMany: false, question: 'Who is to be called? The item has to name them.' },
      withThing: name =>
        `${name}${/^[a-z]/i.test(text) ? ' ke' : '-কে'} ${calls ? text : text.slice(them?.length).trim()}`,
    }
  return word
    ? { word, isMany: false, withThing: name => before + name + text.slice(before.length + word.length) }
    : undefined
}
/** Of “bring her card”, that is hers, and no thing for anybody else. */
const CALLS_THEM = new RegExp(
  `^(?<before>(?:to )?(?:call|phone|ring|ask|tell|text|message|write to|talk to|speak to|speak with|meet|pay|remind|thank|give|show|send|bring|welcome|invite|visit|help) |(?=(?:him|her) to ))(?<word>him(?!\\p{L})|her${BEHIND_HER})`,
  'iu',
)

/** "Add a task for Lipi to cover", "… to write the letter": for whom, only the talk before tells; whoever covers has to know the day as well. */
export function forWhomUnsaid(text: string): (Unsaid & { isOnDay: boolean }) | undefined {
  const { covers, does = '' } = FOR_SOMEBODY.exec(text)?.groups ?? {}
  const word = covers ?? does
  return word
    ? {
        ...{ word, isMany: false, isOnDay: covers !== undefined },
        question: covers
          ? 'For whom, and on which day?'
          : `Whom or what is that for? The item has to name it.`,
        withThing: thing =>
          word === text.trim()
            ? `${word} ${/^for /i.test(thing) ? '' : 'for '}${thing}`
            : `${thing}: ${text}`,
      }
    : undefined
}
const FOR_SOMEBODY = writtenSo(
  '^(?:to )?(?:(?<covers>cover|fill in|stand in|step in|take over)(?: (?:kor|কর)[\\p{L}\\p{M}]+)?',
  '|(?<does>(?:write|prepare|print|draft|sign|send|bring|make|give) the (?:letter|papers?|contract|form|certificate|agreement)))[\\s.!।]*$',
)

/** "Oke phone dite hobe", "call korar kotha": Bangla may leave out whom. */
const CALLS_IN_BANGLA = writtenSo(
  '^(?:(?<them>(?:oke|take|onake|unake|ওকে|তাকে|ওনাকে|উনাকে) )(?=(?:phone|call|ফোন|কল) |.*(?:te|hobe|তে|হবে)[\\s.!।]*$)',
  '|(?<calls>(?:phone|call|ফোন|কল) (?:kor|di|de|কর|দি|দে)[\\p{L}\\p{M}]*(?: (?:hobe|kotha(?: ta)?|হবে|কথা(?:টা)?))?[\\s.!।]*$))',
)

/** "Or ID card dite", "তার ফাইলটা দেখতে" */
const WHOSE_IN_BANGLA = writtenSo(
  '^(?<whose>or|tar|[uo]nar|ওর|তার|[উও]নার) (?!(?:ager|agh?e|por|pore|jonn?[eo]|আগের?|পরে?|জন্যে?) ).*(?:te|hobe|তে|হবে)[\\s.!।]*$',
)

/** "Manjur korte", "approve koren": Bangla needs no “it” there. */
export const DECIDES_IN_BANGLA = writtenSo(
  '^(?:(?:ektu|taratari|aj(?:ke)?|kal(?:ke)?|please|pls|একটু|তাড়াতাড়ি|আজ(?:কে)?|কাল(?:কে)?) )*',
  '(?:approve|accept|reject|cancel|sign|সাইন|pass?|m[ao]njur|onumodon|batil|অ্যাপ্রুভ|এপ্রুভ|মঞ্জুর|অনুমোদন|বাতিল|পাস|পাশ) ',
  '(?:kor(?:te|en|ben|e d\\S+)|কর(?:তে|েন|বেন|ে দ\\S+))[\\s.!।]*$',
)

/** "Tell Fahim to come too": to what? */
const COMES_TOO = /^(?:(?:to|please) )*(?<come>come)(?: along)? (?<too>too|also|as well)[^\p{L}]*$/iu

/** "Tell Mahmud too, he should join" */
const ONLY_JOINS =
  /^(?:(?:that|to|please|s?he|they|you|should|must|can|has to|have to|needs? to) )*joins?(?: (?:too|also|as well))?[^\p{L}]*$/iu

/** "My leave" as whoever reads Bangla has it */
const inBangla = (thing: string, text: string) =>
  /^[a-z]/i.test(text)
    ? thing.replace(/^my /i, 'amar ').replace(/^your /i, 'apnar ')
    : thing
        .replace(/^my /i, 'আমার ')
        .replace(/^your /i, 'আপনার ')
        .replace(/ leave$/, ' ছুটি')

/** "They" may as well be the buyers that were named before. */
const namesThing = (clauses: string[], isMany: boolean) =>
  wordsOf(comparable(clauses.join(' '))).some(
    word =>
      !saysLittle(word) &&
      !denies(word) &&
      !NO_THING.test(word.typed) &&
      (!WHO_ACTS.test(word.typed) || (isMany && !/[a-rt-z]$/i.test(word.typed))),
  )

/** What alone a message is about: "The meeting is at 3", "to clean the machine", "meeting 3 tay" */
export function thingToldOf(text: string, { isMany }: Pick<Unsaid, 'isMany'>) {
  const [, inBangla] = FIRST_IN_BANGLA.exec(text) ?? []
  if (inBangla) return inBangla
  const {
    thing,
    verb = '',
    rest = '',
    object,
  } = (STATES_OF_IT.exec(text) ?? DOES_TO_IT.exec(text))?.groups ?? {}
  const found = thing ?? object
  if (!found || ANOTHER_THING.test(rest) || OF_READER.test(found)) return undefined
  const areMany = ARE.test(verb) || (!IS.test(verb) && /(?<![su])s$/i.test(found))
  return areMany !== isMany || (!isMany && WHO_ACTS.test(found)) ? undefined : found
}

const POINTS_AT_IT = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:(?<word>it|(?<=\\b(?:take|have|get|bring|buy|send) )some(?=[^\\p{L}]*$)|(?<=(?:when|if|whether|why|how|where|until|before|after) )that(?=(?: (?:will|is|was|has|can|should)|['’](?:s|ll))(?!\\p{L}))|(?<=\\b(?:get|bring|put|keep) )that(?= (?:back|done|ready|going|moving|sorted|finished|fixed|aside|apart|separate)(?!\\p{L}))|(?<=\\b(?:for|of|about|with) )that(?: one)?(?=[^\\p{L}]*$|[,;.]| (?:first|today|tomorrow|now|by|before|too)(?!\\p{L}))|(?<=\\b(?:leave|drop|stop|skip|finish|pause|park|do|start) )that(?=[^\\p{L}]*$|[,;.]| (?:and|for now|first|alone|today|tomorrow|now|by|before|until|till|then)(?!\\p{L}))|(?<many>they|them|their|(?<=\\p{L} )(?:these|those)(?=[^\\p{L}]*$| (?:today|tomorrow|now|by|before|on|at)(?!\\p{L}))))(?<is>['’]?s|['’]re)?",
  '|(?<bangla>(?:[eo](?:i ?)?|sh?e(?:i ?)?)(?:ta|gul[ao])|(?:[এও](?:ই ?)?|সে(?:ই ?)?)(?:টা|গুল(?:া|ো)))(?<ending>r|ke|te|র|কে|তে)?',
  '|(?<them>[ot]a?der|ওদের|তাদের)(?: ?(?:ke|কে))?)(?![\\p{L}\\p{M}])',
)
const VERB_FIRST = /^(?:(?:to|please|pls|not) )*[a-z]+ /i
const NEXT_CLAUSE = writtenSo(
  '[,;.:!?।]\\s+|(?<![\\p{L}\\p{M}])(?:and|or|but|so|then|if|whether|when|while|until|till|before|after|once|because|that|as|ar|tai|karon|jodi|আর|তাই|কারণ|যদি)\\s',
)
const HAS = /^ (?:been|got|gone|come)(?!\p{L})/iu
/** "It's raining", "it is urgent", "it's Sunday", "it's your turn", but not “do it today” */
const IS_NO_THING = new RegExp(
  [
    "^it(?:['’]?s| is| was| will be| looks| seems| gets)?(?: (?:so|too|very|really|not|still|already|now|also))* ",
    '(?:rain\\p{L}*|hot|cold|dark|time|ok(?:ay)?|fine|possible|impossible|urgent|important|necessary|true|enough|up to|depends|matters',
    '|(?:good|bad|better|best|hard|easy|nice|safe|dangerous) (?:to|that|if|for|when|not)|an? (?:public )?(?:holiday|day off)|an? \\p{L}+ day|the (?:first|second|third|last) time|because|(?:won.?t|will not|can.?t|must not|never) happens?|(?<=s |be )(?!today)\\p{L}+day|my|your|me|us)(?!\\p{L})',
  ].join(''),
  'iu',
)
const MAKES_IT = /(?<!\p{L})(?:make|made|find|found|that['’]?s|worth|as) $/iu
/** "Come early and bring it" names nothing that could be brought. */
const NO_THING = writtenSo(
  '^(?:comes?|came|go|goes|went|stays?|waits?|calls?|phone|meet|hurry|leaves?|home|early|late|later|here|there|soon|today|tomorrow|tonight|morning|evening|noon|\\p{L}+day|\\d.*',
  '|(?:ash|jao|thak|kal|aj|taratari)[a-z]*|(?:আস|যাও|থাক|কাল|আজ|তাড়াতাড়ি)[\\p{L}\\p{M}]*)$',
)
const WHO_ACTS =
  /(?<!\p{L})(?:buyer|customer|client|visitor|guest|manager|owner|inspector|auditor|driver|operator|helper|supervisor|supplier|doctor|nurse|boss|man|woman|team)s?$/iu

const OF_IT = '(?:the|our|my|this|all|these|those)'
const WORD =
  '(?!(?:and|or|but|that|who|which|when|if|because|to|i|we|you|he|she|they|it|there|is|are)(?!\\p{L}))[\\p{L}\\d][\\p{L}\\d-]*'
const VERB =
  'is|are|was|were|will|has|have|had|can|must|starts?|begins?|ends?|comes?|came|leaves?|left|needs?|broke|stopped|goes|went|moved|arrives?|arrived|opens?|closes?'
const STATES_OF_IT = new RegExp(
  `^(?:that )?(?<thing>${OF_IT} (?:${WORD} ){0,4}?${WORD}|${WORD}(?: ${WORD})?) (?<verb>${VERB})(?!\\p{L})(?<rest>.*)$`,
  'isu',
)
const DOES_TO_IT = new RegExp(
  `^(?:(?:to|please) )*${WORD} (?:(?:up|off|on|out|down|in) )?(?<object>${OF_IT} (?:${WORD} ){0,2}?${WORD}|\\p{L}+ \\d+)(?=[^\\p{L}]*$|[,.;]| (?:in|on|at|by|before|after|today|tomorrow|from|for|with)(?!\\p{L}))(?<rest>.*)$`,
  'isu',
)
const [IS, ARE] = [
  /^(?:is|was|has|starts|begins|ends|comes|leaves|needs|goes|arrives|opens|closes)$/i,
  /^(?:are|were|have)$/i,
]
/** "The truck brings the fabric": either may be “it” then. */
const ANOTHER_THING = new RegExp(`(?<!\\p{L})(?:${OF_IT}|an?|your) \\p{L}`, 'iu')
const OF_READER = /(?<!\p{L})(?:your|his|her|their)(?!\p{L})/iu
/** "Meeting 3 tay", "machine ta nosto" */
const FIRST_IN_BANGLA = writtenSo(
  '^((?!(?:ami|amra|apni|tumi|kal|aj|আমি|আমরা|আপনি|তুমি|কাল|আজ)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]+(?: ?(?:ta|gul[ao]|টা|গুল(?:া|ো)))?)',
  '(?= (?:(?:kal|aj(?:ke)?|কাল|আজ(?:কে)?) )?[\\d০-৯]+ ?(?:ta|টা)|(?<=[\\p{L}\\p{M}] ?(?:ta|gul[ao]|টা|গুল(?:া|ো))) (?!(?:is|are)\\b)[\\p{L}\\p{M}]+)',
)

import { givenName } from '../../../../model/names'
import { lowerFirst } from '../../../../model/words'
import { LINK } from '../after-answer/points-told'
import { writtenSo } from '../reading/written-so'
import { OPEN_JOB } from './just-told-named'

/**
 * What a question and its answer are about, by a plain name: “your calls this week” of "how many calls did Fahim make this week?". Nobody
 * wants to read the question itself, which was for the assistant. Nothing where they don't tell it.
 */
export function topicNamed(asked: string, told: string, reader: string): string | undefined {
  const question = asked
    .replace(BESIDE, '')
    .replace(/[\s?.!।]+$/u, '')
    .trim()
  // a Bangla question has its name only in part: "nordhem er kaj ta ki shesh hoise?"
  const named = inEnglish(question) ?? (projectTold(told) || inBangla(question))
  const isReader = (text: string) => text.toLowerCase() === givenName(reader).toLowerCase()
  const [, invoice] = RANKS.test(question) ? (INVOICE_TOLD.exec(told) ?? []) : []
  const isNamed = named && !isReader(withoutWhen(named)) && !NO_NAME.test(named)
  const topic =
    invoice?.replaceAll(LINK, '$1') ??
    (isNamed ? named : (subjectTold(told, reader) ?? thingCounted(question)))
  // "Monir er NID ase?" is about his own
  const theirs = new RegExp(`^${nameTyped(reader)} ?e?r `, 'iu')
  if (!topic || OF_ANY.test(topic)) return undefined
  return asInAnswer(topic.replace(theirs, 'apnar '), told)
    .replace(ofReader(reader, "(?: \\p{L}+){0,2}['’]s"), 'your')
    .replace(ofReader(reader, "['’]?s"), 'your')
    .replace(ofReader(reader), 'you')
}

/** "Karo overtime baki ache?", "সবচেয়ে বেশি কোথায়?" name nothing. */
const OF_ANY = writtenSo('^(?:kar[ou]|kono|sh?obch[ea]y?e|কারো|কারও|কোনো|সবচেয়ে)(?![\\p{L}\\p{M}])')

/** "Which is the oldest unpaid invoice?": the one that it is, with whose it is */
const RANKS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:oldest|biggest|largest|latest|sh?obch[ea]y?e|সবচেয়ে)(?![\\p{L}\\p{M}])',
)
const INVOICE_TOLD = / is (\[[^\]]+\]\(money:\d+\), [^:\n]+):/
const BESIDE =
  /^(?:(?:and|so|but|ok|okay|hey|hi|please|pls)[\s,]+)+|(?:[\s,]+(?:please|pls|plz|now|again))+(?=[\s?.!]*$)/giu
const ofReader = (reader: string, ending = '') =>
  new RegExp(`(?<!\\p{L})${nameTyped(reader)}${ending}(?!\\p{L})`, 'giu')
/** “Al-Amin” is typed with any sign between. */
const nameTyped = (reader: string) => givenName(reader).replaceAll(/[^\p{L}\p{M}]/gu, '.')

function inEnglish(question: string) {
  for (const { form, name } of FORMS) {
    const { groups } = form.exec(question) ?? {}
    if (groups) return name(groups).replaceAll(/\s+/g, ' ').replace(DANGLES, '').trim()
  }
  return undefined
}

const ASKS = '(?:what|how|when|where|why|which day|until when|since when)'
const WORD = '[\\p{L}\\p{M}\\p{N}&-]+'
const OWNED = `(?:the|our|my|this|next|last|all|(?:${WORD} ){0,3}?${WORD}['’]s|\\p{L}+s['’])(?= )`
const THING = `${OWNED}(?: (?!(?:is|are|was|were|has|have|did|does|do|will)(?!\\p{L}))${WORD}){1,8}?`
/** What is said of a thing, and no part of its name */
const STATE =
  '(?: (?:end|start|begin|close|expire|arrive|come|still|already|really|so|too|not|yet|all|now|going|doing|like|due|late|ready|done|off|back|over|open|closed|short|enough|right|wrong|low|high|down|up|out|here|there|about|correct|ok|okay|fine|gone|missing|paid|sent|made|held|put|kept|lost|left|bought|sold|be|to be|been|being|getting|coming|expiring|running|waiting|happening|\\p{L}{2,}ed)(?!\\p{L}))'
/** "How much cash do we have?": what somebody only has, does or gets is theirs. */
const LIGHT = '(?:have|has|had|make|made|do|did|get|got|take|took|need|use|give|miss|work|see|count|pay)'
const DID = {
  owe: 'owed',
  spend: 'spent',
  pay: 'paid',
  earn: 'earned',
  lose: 'lost',
  sell: 'sold',
  buy: 'bought',
  charge: 'charged',
}
const FORMS: { form: RegExp; name(said: Record<string, string>): string }[] = [
  {
    // "travel cost last month?"
    form: writtenSo(
      `^(?<thing>(?:(?!(?:${ASKS}|which|who|is|are|do|does|did|was|were)(?!\\p{L}))${WORD} ){0,3}(?:costs?|sales|profit|expenses?|revenue|bills?|rent)(?: (?:in|of|for|on) .+)?)$`,
    ),
    name: ({ thing = '' }) => thing,
  },
  {
    // "when is the audit?", "why is the cash box off?", "what's Nakshi Bazar's balance?"
    form: writtenSo(`^${ASKS}(?:['’]?s| is| are| was| were| will) (?<thing>${THING})(?:${STATE}.*)?$`),
    name: ({ thing = '' }) => thing,
  },
  {
    // "did the size set go out?", "does the label fit?"
    form: writtenSo(
      `^(?:did|does|do|will) (?<thing>${OWNED}(?: (?!(?:already|ever|really|finally|also|still|all)(?!\\p{L}))${WORD}){1,4}?)(?: (?:already|ever|really|finally|also|still|all))* (?:(?:get|be) )?\\p{L}+(?: (?:out|in|up|back|through|off|away|there|here|yet|to|from|on|for|with|by|this|today|tomorrow|before|after|at|into|properly)(?!\\p{L}).*)?$`,
    ),
    name: ({ thing = '' }) => thing,
  },
  {
    // "is the payroll for January approved?"
    form: writtenSo(
      `^(?:(?:when|why) )?(?:is|are|was|were|has|have|will|did|does|do) (?<thing>${THING})${STATE}.*$`,
    ),
    name: ({ thing = '' }) => thing,
  },
  {
    // "what did we spend on food?", "how much do we owe suppliers?"
    form: writtenSo(
      `^(?:what|how much)(?: money)? (?<did>do|does|did) (?<who>we|i|\\p{L}+) (?<verb>${Object.keys(DID).join('|')})(?<rest>(?: .+)?)$`,
    ),
    name: ({ did, who, verb = '', rest }) =>
      `what ${who} ${did === 'did' ? DID[verb.toLowerCase() as keyof typeof DID] : verb}${rest}`,
  },
  {
    // "how many applied for sewing operator?"
    form: writtenSo(`^how many(?: people)?(?: have)? applied (?:for|as) (?<thing>${WORD}(?: ${WORD}){0,3})$`),
    name: ({ thing = '' }) => `the applicants for ${thing}`,
  },
  {
    // "how many people left this year?", but not “work here”, which is everybody
    form: writtenSo(
      `^how many (?<thing>people|workers|operators|employees|staff|women|men|girls) (?!(?:do|does|did|are|is|have|has|had|was|were|can|will|work|in|on|of|at)(?!\\p{L}))(?<did>\\p{L}+(?: .+)?)$`,
    ),
    name: ({ thing, did }) => `the ${thing} who ${did}`,
  },
  {
    // "is there a training this month?", "do we have a meeting on Sunday?"
    form: writtenSo(
      `^(?:(?:is|are) there|(?:do|did) (?:we|i) (?:have|make))(?: (?:any|an?|some|still))* (?<thing>(?!(?:any|some|every)(?:one|body|thing)(?!\\p{L}))${WORD}(?: ${WORD}){0,4}?)(?:${STATE}.*)?$`,
    ),
    name: ({ thing = '' }) => thing,
  },
  {
    // "what is left to do for the Nordhem order?"
    form: writtenSo(
      `^(?:what|how|why|which|when)(?!.*(?<!\\p{L})(?:i|he|she|they) ).* (?:for|about|of|with|on|in) (?<thing>(?:the|our|my) (?:${WORD} ){0,3}?${WORD})$`,
    ),
    name: ({ thing = '' }) => thing,
  },
  {
    // "how many calls did Fahim make this week?", "how much leave do I have?"
    form: writtenSo(
      `^(?:how (?:many|much)|which|what) (?:days? (?:of )?)?(?<thing>(?:(?!(?:do|does|did|have|has|will|is|are)(?!\\p{L}))${WORD} ){1,3}?)(?:do|does|did|will|have|has) (?<who>${WORD}(?: ${WORD})?) ${LIGHT}(?! to(?!\\p{L}))(?<rest>(?: .+)?)$`,
    ),
    name: ({ thing, who = '', rest }) => `${OWN[who.toLowerCase()] ?? `${who}'s`} ${thing}${rest}`,
  },
]
const OWN: Record<string, string> = { we: 'our', i: 'my', you: 'your', they: 'their' }
/** "What leave did Priya ask for" */
const DANGLES =
  /(?: (?:(?:the )?(?:most|least)|for|of|in|on|at|to|with|from|about|left|yet|already|so far|in all|in total))+$/iu

/** "Nakshi Bazar er kache koto pabo?", "cash box e koto kom?": what stands before the word that asks */
function inBangla(question: string) {
  const { thing = '' } = (ASKS_IF_DONE_IN_BANGLA.exec(question) ?? BEFORE_ASKING.exec(question))?.groups ?? {}
  const { month, what = thing } = MONTH_FIRST.exec(thing)?.groups ?? {}
  const topic = [TO_DO, WHERE_IN_BANGLA, IN_IT, ONLY_WHEN]
    .reduce((text, left) => text.replace(left, ''), what)
    .trim()
  return topic && month ? `${topic}, ${month}` : topic || undefined
}
/** "[Pass the social audit](projects:3): In progress", "**3 open items** in [Pass the social audit](projects:3):" */
const projectTold = (told: string) => {
  const [, name] = PROJECT_TOLD.exec(told) ?? []
  return name && `“${name}”`
}
const PROJECT_TOLD = /^(?:\*\*[\d,]+ open items?\*\* in )?\[([^\]]+)\]\(projects:\d+\)(?=[:,])/u
/** "ফাহিম কয়টা কল করেছে?": the calls */
export const thingCounted = (question: string) => BEHIND_ASKING.exec(question)?.groups?.thing
/** "Fahim ajke koyta call korse?" */
const withoutWhen = (text: string) => text.replace(WHEN_LAST, '')
const WHEN_LAST = writtenSo(
  ' (?:ajke?|kal(?:ke)?|আজ(?:কে)?|কাল(?:কে)?|(?:ei|goto|এই|গত) (?:sh?opt[ao]h?o?e?|mash?e?|সপ্তাহে?|মাসে?))$',
)
/** "Customs agent er bill ta dewa hoise?", where a statement would have the same words */
export const ASKS_IF_DONE_IN_BANGLA = writtenSo(
  '^(?<thing>(?:[\\p{L}\\p{M}\\p{N}&.-]+ ){1,6}?)(?:(?:ki|কি) )?(?:de?[wy]a|kora|pathano|sh?esh?|approve|confirm|joma|book|ready|ana|kena|দে(?:ও)?য়া|করা|পাঠানো|শেষ|অ্যাপ্রুভ|জমা|রেডি|আনা|কেনা) (?:ho(?:i|ye)?(?:s|ch?h?)e|হয়েছে|হইছে)(?: (?:ki|kina|naki|কি|কিনা|নাকি))?[^\\p{L}\\p{M}]*$',
)
/** "Aj ki overtime ache?", "notun ke ke join korse?" */
const ONLY_WHEN = writtenSo(
  '^(?:(?:aj(?:ke)?|kal(?:ke)?|ekhon|notun|amar|amader|আজ(?:কে)?|কাল(?:কে)?|এখন|নতুন|আমার|আমাদের) ?)+$',
)
const BEHIND_ASKING = writtenSo(
  '(?:^| )(?:ki|kon|koyta|koto|কি|কী|কোন|কয়টা|কত) (?<thing>[\\p{L}\\p{M}]{3,}|কল) (?:baki|late|deri|বাকি|লেট|দেরি|ach?h?e|ase|hobe|ho(?:i|ye)?(?:s|ch?h?)e|kor(?:s|ch?h?)e|lagbe|আছে|হবে|হয়েছে|করেছে|লাগবে)[^\\p{L}\\p{M}]*$',
)
const BEFORE_ASKING = writtenSo(
  '^(?<thing>(?:[\\p{L}\\p{M}\\p{N}&.-]+ ){1,6}?)(?:koto\\p{L}*|koy\\p{L}*|ki|ase|ache|achh?e|kobe|kokhon|keno|kothay|ke|kar|kon|kemon|কত[\\p{L}\\p{M}]*|কয়[\\p{L}\\p{M}]*|কি|কী|আছে|কবে|কখন|কেন|কোথায়|কে|কার|কোন|কেমন)(?![\\p{L}\\p{M}])',
)
/** "গত মাসে ওভারটাইমে কত খরচ?", with its month by now */
const MONTH_FIRST = /^in (?<month>\p{Lu}\p{L}+ \d{4}) (?<what>.+)$/u
/** "January close korte ki baki?" */
const TO_DO = writtenSo(' (?:kor|di|কর|দি)(?:te|তে) *$')
const WHERE_IN_BANGLA = writtenSo(
  '(?: (?:niye|নিয়ে)| ?(?:er|r|ের|র) (?:kachh?e|kas[ei]|sh?athe|sh?onge|সাথে|সঙ্গে|theke|pi?e?ch?h?one|jonn?[oe]|upor|modh?dh?e|কাছে|থেকে|পেছনে|পিছনে|জন্য|উপর|মধ্যে)| (?:e|te|er|ke|এ|তে|এর|কে|ta|টা))? *$',
)

/** "মরিয়মের কাগজপত্রে কী বাকি?", "বুকিংয়ের কী হলো?", but not “মেয়ে” */
const IN_IT = writtenSo(
  '(?<=[\\u0980-\\u09ff]{3}[ংইউ])য়ের?$|(?<=[\\u0980-\\u09ff]{4}[ক-হ])ে$|(?<=[\\u0980-\\u09ff]{3}[ক-হ])ের$',
)

/** "It", "they" or a verb alone name nothing. */
const NO_NAME = writtenSo(
  '^(?:(?:and|so|ar|the|our|my|your|আর)[\\s]*)?(?:team|line|section|department|company|factory|hat|hate|bank|হাত|হাতে|ব্যাংক|ব্যাংকে|it|this|that|they|them|these|those|there|he|she|we|i|you|who|what|one|ones|people|others?|rest|someone|anyone|everyone|e|o|se|ama|amade|apna|ki|koto|kon|ami|amra|apni|amar|amader|ke|kar|kader|(?:e|o|she|oi)(?:ta|gul[ao])|কে|কার|কাদের|কি|কী|কোন|কত|আমি|আমরা|আপনি|আমার|আমাদের|সে|(?:এ|ও|সে)টা)?$',
)

/** "The salaries of January 2027 aren’t approved yet", "Calls made this week:", or the one record that it names */
function subjectTold(told: string, reader: string) {
  const [, job] = OPEN_JOB.exec(told) ?? []
  if (job) return `the applicants for ${job}`
  const records = new Set(Array.from(told.matchAll(RECORD), ([, name]) => name))
  const [only, ...others] = records
  if (only && !others.length) return only
  const [first = ''] = told.replaceAll(LINK, '$1').replaceAll('**', '').split('\n')
  const [, heading = ''] = HEADING.exec(first.replace(', by the books', '')) ?? []
  const [, listed] = IN_ORDER.exec(heading) ?? []
  // “Open work, the most troubled first:” has a line for each, and so for whoever reads it
  if (listed) return told.includes(`\n- [${reader}](`) ? `your ${lowerFirst(listed)}` : undefined
  if (heading) return heading
  const { thing } = SUBJECT.exec(first)?.groups ?? {}
  return thing && `the ${thing}`
}
const RECORD =
  /(?<!\b(?:see|in|on|at|to|under) (?:the )?)\[([^\]]+)\]\((?:leads|projects|documents|docs|compliance|training|hiring|notices):\d+\)/gi
/** “Nusrat Jahan, on leave in the last twelve months:” says what a list holds, and is no name of a thing. */
const HEADING = /^(?!.*(?:, on leave |this year, |[Yy]ou|I(?!\p{L})|\d))([^:]{5,60}):$/u
const IN_ORDER = /^([^,]+), the [^,]+ first$/
const SUBJECT =
  /^The (?<thing>(?!company )(?:[\p{L}\d]+ ){1,5}?[\p{L}\d]+) (?:is|are|isn['’]t|aren['’]t|was|were|has|have)(?!\p{L})/u

/** Names are spelled as the answer has them: “nakshi bazar” is Nakshi Bazar. */
const asInAnswer = (topic: string, told: string) =>
  Array.from(told.matchAll(CALLED), ([name]) => name).reduce((text, name) => {
    const at = text.toLowerCase().indexOf(name.toLowerCase())
    return at < 0 ? text : text.slice(0, at) + name + text.slice(at + name.length)
  }, topic)
const CALLED = /\p{Lu}[\p{L}.]+(?: \p{Lu}[\p{L}.]+)+/gu

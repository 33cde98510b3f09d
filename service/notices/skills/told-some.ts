import { OUTSIDERS } from '../../../model/notices/outsiders'
import { departmentCalled, JOBS_CALLED, JOBS_IN_BANGLA, KINDS_OF_WORK } from '../../people'

/** What somebody wants told, and whom, where that isn't everybody: "send a msg to everybody in sewing that …" */
export function toldSome(typed: string): { text: string; whom?: string } | undefined {
  const text = typed.replace(ONLY_THOSE, '$1')
  const outside = OF_OUTSIDERS.exec(text)?.groups
  if (outside?.whom && outside.text) return { whom: outside.whom, text: outside.text }
  const known = [EVERYBODY_OF, SENT_TO_ALL_OF, DEPARTMENT, JOB].map(form => form.exec(text)?.groups)
  const places = PLACES.exec(text)?.groups
  const arePlaces = places?.whom?.split(/ and /i).every(one => KINDS_OF_WORK.has(departmentCalled(one)))
  const group = arePlaces ? places : known.find(said => isGroup(said?.whom))
  const said = group ?? [NOTICE_FOR, ...NAMED].map(form => form.exec(text)?.groups).find(Boolean)
  if (!said?.text || !said.whom) return undefined
  const whom = said.whom
    .trim()
    .replace(/ only$/i, '')
    .replace(OF_SEVERAL, ' and ')
  if (WHOLE.test(whom)) return { text: said.text }
  if (OWN.test(whom)) return { text: said.text, whom: OWN_TEAM }
  return { text: said.text, whom: ANYBODY.test(whom) ? `${whom} team` : whom }
}

/** "Tell only the managers that …": a notice is never for more than it names */
const ONLY_THOSE =
  /^((?:please |pls )?(?:tell|let|inform|notify|message|msg|text|remind) )(?:only|just) (?=(?:the|my|our) )/i

/** By themselves these name nobody, though a department may be called so. */
const ANYBODY = /^(?:people|it)$/i

export const OWN_TEAM = 'my team'

/** "Cutting team and the sewing" */
const OF_SEVERAL = / (?:department|dept|section|team|floor)? ?and (?:the )?/gi
const isGroup = (whom = '') =>
  whom.split(/ and (?:the )?/i).every(one => /s$/.test(one) || KINDS_OF_WORK.has(departmentCalled(one)))

const form = (...parts: string[]) => new RegExp(`^${parts.join('')}$`.normalize('NFKC'), 'isu')

const NOTE = '(?:msg|message|sms|text|notice|announcement|reminder|note)'
const TELL = `(?:(?:please|pls) )?(?:tell|let|inform|notify|(?:message|msg|text)(?: to)?|remind|write to|(?:send|give|post|put up|write|make|draft|publish)(?: out)?(?: an?| the)?(?: new)? ${NOTE} (?:to|for)) `
const SEND = '(?:(?:please|pls) )?(?:send|give) '
const ALL = '(?:every ?one|every ?body|all|(?:all (?:of )?)?(?:the )?(?:people|staff|workers)) '
const PLACE = '(?: (?:department|dept|section|team|floor))?'
const THAT = '(?: that |,? ?: ?| saying (?:that )?| about | to )'
const TEXT = '(?<text>\\S.+)'
/** "In case of fire", "in January", "on Friday" */
const NO_GROUP =
  '(?!(?:the )?(?:(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)\\p{L}*|(?:sun|mon|tues|wednes|thurs|fri|satur)days?|next|this|case|time|order|addition|general|short|behalf|account|immediate|effect|regards?|respect|reference) )'
const PLACED = '(?:(?:still|now|currently|working|sitting) )?(?:in|from|of|at|on|under|with|without)'
const IN = `${PLACED} ${NO_GROUP}(?:the )?`
const [ONE_WORD, SOME_WORDS] = [
  '(?<whom>[\\p{L}\\p{M}]+)',
  "(?<whom>\\p{L}[\\p{L}\\p{M}\\p{N}'&-]*(?: [\\p{L}\\p{M}\\p{N}&-]+){0,3}?)",
]

/** "All suppliers", "all my leads", "the merchandiser applicants" */
const OF_OUTSIDERS = form(
  ...[TELL, '(?:(?:all|every|each) )?(?:of )?(?:the |my |our )?(?<=all |the |my |our )'],
  `(?<whom>${OUTSIDERS})(?! (?:is|are|was|were|will|have|had|come)\\b)(?: know)?(?:\\s*: ?| that | about | to | )`,
  TEXT,
)

const EVERYBODY_OF = form(TELL, ALL, IN, ONE_WORD, PLACE, `(?: know)?(?:${THAT}| )`, TEXT)
const SENT_TO_ALL_OF = form(SEND, ALL, IN, ONE_WORD, PLACE, ` (?:an? |the )?${NOTE}`, THAT, TEXT)
/** "Inform the sewing department: …", "notify all production staff …" */
const DEPARTMENT = form(
  ...[TELL, '(?:(?:all|every(?:body|one)|of|the|our|whole|entire) )*'],
  `(?<whom>[\\p{L}\\p{M}]+(?:${PLACE} and (?:the )?[\\p{L}\\p{M}]+(?=${PLACE.replace('?', '')}))?)`,
  ' (?:department|dept|section|team|floor|people|staff|workers|employees|operators)(?: (?:guys|boys|girls|folks))?',
  ...[`(?: know)?(?:${THAT}| )`, TEXT],
)
/** "Tell cutting and sewing that the power goes" */
const PLACES = form(
  ...[TELL, '(?:the )?(?<whom>[\\p{L}\\p{M}]+ and [\\p{L}\\p{M}]+)'],
  ...[`(?: know)?(?:${THAT}| )`, TEXT],
)
const JOB_TITLE = `(?:manager|leader|seller|${JOBS_CALLED})`
const HOLDERS = `(?:[a-z]+ )?${JOB_TITLE}s`
/** "Tell all supervisors that …", "tell the supervisors and line leaders that …" */
const JOB = form(
  ...[TELL, '(?:all of the|all the|all|every|the|everybody|my|our) '],
  `(?<whom>${HOLDERS}(?:(?:, | and |, and | & )(?:(?:all|the) )*${HOLDERS}){0,3})`,
  ...[`(?: know)?(?:${THAT}| )`, TEXT],
)
/** "Post a notice for the sewing operators that …", "send a notice to production: …" */
const NOTICE_FOR = form(
  '(?:please |pls )?(?:(?:post|put up|send|write|make|give|draft|publish) )?(?:a |the )?(?:new )?notice (?:for|to) (?:(?:all|everyone|everybody|people|staff|in|of|the) )*',
  '(?!to(?:day|morrow)|tonight|next|this|\\w+day\\b|my\\b)(?<whom>\\p{L}+(?: \\p{L}+)?)',
  ...[PLACE, '(?: that |,? ?: ?| saying (?:that )?)', TEXT],
)

/** People who are no group of the company's own. */
const KIND =
  '(?:(?:new|pregnant|married|young|working) )?(?:wom[ae]n|men|ladies|girls|boys|mothers|fathers|parents|smokers|joiners|newcomers|trainees|apprentices|interns|freelancers)'
const WORD = '[\\p{L}\\p{M}\\p{N}]{1,20}?'
const OF = '(?: (?:er|r|এর|র)|(?:e?r|য়ের|ের|র))'
const ALL_IN_BANGLA =
  ' (?:sh?ob(?:ai|ay) ?ke|সবাই ?কে|lok(?:jon(?:der)?|der)(?: ?ke)?|লোক(?:জন(?:দের)?|দের)(?: ?কে)?) '
const TELL_IN_BANGLA = [
  '(?:(?:(?:ekta|akta|একটা) )?(?:notice|msg|message|sms|reminder|নোটিশ|মেসেজ|ম্যাসেজ) (?:d[aei]|patha|pathiy|kor|দ|পাঠ|কর)\\S*(?: (?:dao|daw|den|din|diyen|দাও|দেন|দিন))?',
  '|bol(?:o|en|un)|bole d\\S+|jana[on]|jan[aiy]+e? d\\S+|বলো|বলেন|বলুন|বলে দ\\S+|জানাও|জানান|জানিয়ে দ\\S+)',
].join('')
const THAT_IN_BANGLA = '(?: (?:je|যে))?[:,]? '
/** "Oderke" are those just spoken of. */
const NO_PLACE =
  '(?!(?:o|ta|e|ja|ama|toma|apna)der |(?:ও|তা|এ|যা|আমা|তোমা|আপনা)দের |(?:sh?ob|সব)|(?:kal|aj|কাল|আজ)(?:ke|কে)? )'

const WORKERS_IN_BANGLA =
  '(?:staff|worker|employee|kormi|kormochari|lok|manush|স্টাফ|কর্মী|কর্মচারী|শ্রমিক|লোক|মানুষ)'

const TEAM = '(?:team|department|dept|section|unit|division|crew|committee|shift)'
const TEAM_IN_BANGLA = `(?:${TEAM}|টিম|সেকশন|বিভাগ|ডিপার্টমেন্ট|কমিটি|শিফট)`
const THOSE = `(?:${TEAM}(?: (?:guys|boys|girls|folks)| (?:people|staff)(?= (?:that|to|know)(?!\\p{L})))?|guys|boys|girls|folks|people|staff|workers|employees)`
/** "The whole team", "the staff people like": no name of a team */
const NO_NAME = `(?!(?:whole|entire|complete|same|my|our|team|staff|workers|employees|everyone|everybody|company|factory|office|people(?! ${TEAM}))(?!\\p{L}))`
const NAME = "(?!(?:that|to|about|we|our|my|the|is|are|of|team|staff)(?!\\p{L}))[\\p{L}\\p{N}&'’-]+"

/** Groups of any name: whoever isn't known by it is chosen by hand, as it is never for everybody. */
const NAMED = [
  // "tell the IT team to change the passwords", "tell the store guys we count on Friday"
  form(
    ...[`(?:${TELL}|announce to )(?:all (?:of )?|every(?:one|body) (?:of|in|from|on) )?(?:the|our) `],
    ...[
      `(?<whom>board|management|committee|union|${NO_NAME}${NAME}(?: ${NAME}){0,2}? ${THOSE})(?: know)?(?:${THAT}| )`,
      TEXT,
    ],
  ),
  form(
    SEND,
    `(?:the|our) (?<whom>${NO_NAME}${NAME}(?: ${NAME}){0,2}? ${THOSE}) (?:an? |the )?${NOTE}`,
    THAT,
    TEXT,
  ),
  form(TELL, ALL, IN, SOME_WORDS, `(?:(?: know)?${THAT}| know )`, TEXT),
  form(SEND, ALL, IN, SOME_WORDS, ` (?:an? |the )?${NOTE}`, THAT, TEXT),
  // "tell all women that the creche opens"
  form(
    TELL,
    '(?:all of the|all the|all|every|the|everybody) ',
    `(?<whom>${KIND}(?: (?:in|from|on) (?:the )?(?!my|our|time)[\\p{L}]+)?)`,
    `(?: know)?(?:${THAT}| )(?!who(?:se)? )`,
    TEXT,
  ),
  // "tell my team that line 3 starts at 7", "tell everyone on my line to come at 7"
  form(
    ...[TELL, `(?:${ALL}(?:in|on|of|from|at) )?`],
    ...[
      '(?<whom>(?:my|our) (?:team|line(?! (?:leader|chief|supervisor|manager))|section|people|guys|operators|workers|staff))',
    ],
    ...['(?: know)?(?: that |,? ?: ?| about | to | )', TEXT],
  ),
  // "amar team ke bolo kal 7 tay ashte"
  form(
    ...['(?<whom>(?:amar|amader|আমার|আমাদের) (?:team|line|section|টিম|লাইন|সেকশন)) ?(?:ke|কে) '],
    ...[TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "tell Arif's team to join the call", "arif er team ke bolo …"
  form(
    ...[TELL, `(?:${ALL}(?:in|on|of|from) )?`],
    ...[
      "(?<whom>[\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+){0,2}['’]s (?:team|line|people|crew))",
      `(?: know)?(?:${THAT}| )`,
      TEXT,
    ],
  ),
  form(
    ...['(?!(?:amar|amader|tar|or|unar|আমার|আমাদের|তার|ওর|উনার) )', `(?<whom>${WORD}(?: ${WORD})?`, OF],
    ...[' (?:team|line|টিম|লাইন)) ?(?:ke|কে) ', TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "production er sobaike janao kal fire drill", "সেলাইয়ের সবাইকে বলো …"
  form(
    ...['(?:(?:amader|আমাদের) )?', NO_PLACE, `(?<whom>${WORD}(?: ${WORD}){0,2}?)`, OF],
    ...[ALL_IN_BANGLA, TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "sob operator ke bolo mask porte", "সব অপারেটরদের বলো …"
  form(
    ...['(?:sh?ob|sh?okol|সব|সকল) ', `(?<whom>(?!${WORKERS_IN_BANGLA})${WORD}(?: ${WORD})?)`],
    ...['(?:(?: ?der|দের)(?: ?ke| ?কে)?| ?ke| ?কে) ', TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "operator der bolo mask porte", "অপারেটরদের জানাও …"
  form(
    `(?<whom>(?:${WORD} )?(?:${JOB_TITLE}|${Object.keys(JOBS_IN_BANGLA).join('|')}))`,
    ...['(?: ?der|দের)(?: ?ke| ?কে)? ', TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "IT team ke bolo …", "আইটি টিমকে জানাও …"
  form(
    ...[
      `(?!(?:amar|amader|my|our|the|puro|whole|আমার|আমাদের|পুরো) )(?<whom>${WORD}(?: ${WORD})? ${TEAM_IN_BANGLA})`,
    ],
    ...[' ?(?:ke|কে) ', TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT],
  ),
  // "everybody in sewing ke bolo je …"
  form(ALL, IN, `(?<whom>${WORD}(?: ${WORD})?) ?(?:ke|কে) `, TELL_IN_BANGLA, THAT_IN_BANGLA, TEXT),
]

/**
 * "Inform IT team server is down", "tell both teams …": without “the” it may be somebody's name, so that this is only asked of what
 * is no message to one person. Then it has all words of “tell my team …”, and is for some all the same.
 */
export const teamTold = (text: string) => TEAM_TOLD.exec(text)?.groups?.whom
const TEAM_TOLD = new RegExp(
  `^(?:${TELL}|announce to )(?:the )?(?<whom>${NO_NAME}${NAME}(?: ${NAME})? ${TEAM}s?)(?!\\p{L})`,
  'iu',
)

const WHOLE =
  /^(?:(?:the|our|whole|entire|all) )*(?:company|factory|office|work|staff|employees|workers|কোম্পানি|ফ্যাক্টরি|কারখানা|অফিস|offic)$/iu
const OWN = new RegExp(
  '^(?:my|our|amar|amader|আমার|আমাদের) (?:team|line|section|people|guys|operators|workers|staff|টিম|লাইন|সেকশন)$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Tell everybody in washing lunch is at 1": where the name ends isn't known, but it is for some. */
export const isForSome = (text: string) => FOR_SOME.test(text)
const FOR_SOME = new RegExp(`^(?:${IN}(?!(?:our|company|factory|office) )\\p{L}|${KIND}(?!\\p{L}))`, 'iu')

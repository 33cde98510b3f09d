import { writtenSo } from '../reading/written-so'

/**
 * "If she can", "why so few", "I'm coming too", "eto deri keno": by their very form they go on with what was said before, which nobody
 * sees who reads only this.
 */
export const leansOnTalk = (said: string) => LEANS.some(one => one.test(said))

const END = '[^\\p{L}\\p{M}\\p{N}]*$'
const SOMEBODY = '(?:i|we|you|s?he|they)'
const CAN = '(?:can|could|will|would|does|do|did|should|must|has|have)'
const ALSO = '(?: (?:too|also|as well|then|now|instead|though|either))*'
const DEGREE = '(?:early|late|soon|fast|long|much|many|far|often)'
const SOME = '(?:an?|one|two|three|some|the|\\d+)'
const COUNTED = '(?:days?|hours?|minutes?|money|amount|pay|taka|leaves?)'
const SOME_IN_BANGLA = '(?:ek|dui|tin|kichu|[\\d০-৯]+|এক|দুই|তিন|কিছু)'
const COUNTED_IN_BANGLA = '(?:din|ghonta|taka|chh?uti|hajira|দিন|ঘণ্টা|ঘন্টা|টাকা|ছুটি|হাজিরা)'
const LEANS = [
  `^(?:(?:if|whether|why|when) )?${SOMEBODY} ${CAN}(?:n['’]?t| not)?${ALSO}${END}`,
  `^(?:if|whether|why) ${SOMEBODY} (?:is|are|was|were)(?:n['’]?t| not)?${ALSO}${END}`,
  `^(?:if|whether|when|how soon) (?:they|you)(?:['’]ll| will| can)? (?:be )?(?:done|ready|finished|finish)${END}`,
  `^why (?:(?:is|are|was|were) )?(?:so|that|only) [\\p{L}\\p{N}]+${END}`,
  `(?<!\\p{L})(?:not|never|cannot|(?:ca|wo|do|does|did)n['’]?t) (?:[\\p{L}]+ ){1,3}that ${DEGREE}${END}`,
  `^(?:(?:if|whether|that) )?${SOMEBODY} (?:\\p{L}+ )?(?:go|come|do|join|attend)(?: there)? (?:instead|in my place|for me)(?: of (?:me|us))?${END}`,
  `^(?:that )?(?:i['’]?m|i am|i['’]?ll|i will|we['’]?re|we are|we['’]?ll|we will) (?:be )?(?:coming|going|joining|come|go|join|there)(?: too| also| as well| with you)${END}`,
  `^(?:that )?(?:i['’]?m|i am|we['’]?re|we are) (?:(?:very|so|not|really|a bit|quite) )*(?:worried|happy|glad|proud|disappointed|angry|surprised|upset|pleased|impressed|behind|running out of time)${END}`,
  `^(?:that )?(?:(?:i|we) (?:want|wish|would like)|(?:i|we)['’]d like|i wanna) (?:to )?(?:come|go|join|attend|be there)(?: along| there| too| as well| with (?:you|him|her|them))*${END}`,
  `^(?:that )?(?:i|we) (?:(?:fully|totally|do(?: ?n['’]?t| not)?) )*(?:agree|disagree|accept|approve)${ALSO}${END}`,
  `^(?:(?:je|যে) )?(?:ami|amra|আমি|আমরা) (?:raji|ekmot|রাজি|রাজী|একমত)(?: (?:achh?i|asi|na|noi|আছি|না|নই))?${END}`,
  `^(?:if|whether) ${SOMEBODY} (?:can|could|will|would) (?:be (?:there|here)|attend|join|manage|make it)${ALSO}${END}`,
  `^(?:that )?(?:i|we|you|s?he|they) (?:needs?|wants?|have|has) to \\p{L}+ \\d+${END}`,
  `^(?:why|keno|কেন)${END}`,
  // "go there on Sunday", "ei bochor okhane notun lok na nite"
  `^(?:(?:to|please) )*(?:go|be|drive|travel) there(?: (?:on|at|by|before|today|tomorrow|this|next|now) ?.*)?${END}`,
  '^(?:[^\\s,]+ ){0,2}(?:okhane|sh?ekhane|ওখানে|সেখানে) ',
  // "ask Mahmud why those customers get credit", "ask him what to enter"
  '^(?:(?:that|if|why|when|whether) )?(?:these|those) (?:customers|clients|buyers|suppliers|people|items|orders|leads|invoices) ',
  `^(?:what|how|where|when) to \\p{L}+${END}`,
  // "check which ones we still need"
  '(?<!\\p{L})(?:which|what) ones?(?!\\p{L})(?! of )',
  // "I want to see the details before the board meeting"
  '(?<!\\p{L})(?:see|get|need|want|have|send|show|give|bring)(?: (?:me|us|him|her))? (?:the|more|all(?: the)?) (?:details?|breakdown|exact (?:figures?|amounts?))(?! (?:of|for|on|about|from)(?!\\p{L}))(?!\\p{L})',
  // "why we need that every month"
  `(?<!\\p{L})(?:need|want|buy|pay|use|spend|do|did|get) that(?=${END}| (?:every|each|so|again|now|any|much|this|for)(?!\\p{L}))`,
  // "ete beton hobe kina"
  '^(?:(?:ete|ote|tate|এতে|ওতে|তাতে) )',
  `^(?:(?:ar|aro|আর|আরও?) )?(?:ki|ki ki|কি|কী|কী কী) (?:baki|lagbe|nai|বাকি|লাগবে|নাই)(?: (?:ase|ache|ach?he|আছে))?${END}`,
  // "keno mele na"
  `^(?:keno|কেন) (?:m[ei]le|hoy|hocch?e|chole|lage|ম[েি]লে|মিলছে|হয়|হচ্ছে|চলে|লাগে)(?: (?:na|nai|ni|না|নাই|নি))?${END}`,
  // "eto taka kise", "keno eto kom"
  `^(?:(?:keno|কেন) )?(?:eto|এতো?) [\\p{L}\\p{M}]+(?: (?:keno|kise|kisher|kivabe|lag\\p{L}+|holo|hoise|কেন|কিসে|কিসের|কীভাবে|লাগ[\\p{L}\\p{M}]+|হলো|হইছে))*${END}`,
  `^(?:(?:sh?ob|সব) )?(?:thik|ঠিক) (?:ache|ase|আছে) (?:ki ?na|ki|কি ?না|কি)${END}`,
  // "17 january absent keno dekhay?", "ami to ashchilam"
  `^(?:(?:kintu|কিন্তু) )?(?:ami|amra|আমি|আমরা) (?:to|তো) [\\p{L}\\p{M}]+${END}`,
  `^(?:but )?(?:(?:on )?(?:\\d{1,2}(?:st|nd|rd|th)? \\p{L}{3,9}|\\p{L}+day)[, ]+)?(?:i|we) (?:did (?:come|work|check in|check out)|was (?:there|here|in|present|at work))${END}`,
  // "one day is missing", "there must be a mistake", "taka kom ashche", "একদিন ভুল আছে মনে হয়": in what was told
  `^(?:(?:that|i think|it seems)[\\s,]+)*(?:(?:${SOME}(?: ${COUNTED})?|${COUNTED}) (?:is|are|looks?|seems?) (?:missing|wrong|too (?:many|much|few|little|low|high)|less|more|short)|there(?:['’]s| is| are| must be| may be) (?:an? |some |one )?(?:mistakes?|errors?|something wrong))(?![\\p{L}\\p{M}])`,
  `^(?:that )?(?:i (?:do not|don['’]?t) think so|(?:not|isn['’]?t) (?:true|right|correct))(?!\\p{L})`,
  `^(?:(?:amar|mone hoy|আমার|মনে হয়) )*(?:${SOME_IN_BANGLA} ?)?(?:${COUNTED_IN_BANGLA} ?(?:ta |টা )?)?(?:bhul|vul|kom|besh?i|ভুল|কম|বেশি) (?:ach?h?e|ase|ho(?:i|ye)?(?:s|ch?h?)e|ash?(?:ch?h?)e|dekh\\p{L}+|di(?:ye)?(?:s|ch?h?)e|lekh\\p{L}+|mone|আছে|হ(?:য়ে|ই)ছে|আসছে|দেখা[\\p{L}\\p{M}]+|দি(?:য়ে)?ছে|লেখ[\\p{L}\\p{M}]+|মনে)(?![\\p{L}\\p{M}])`,
].map(form => writtenSo(form))

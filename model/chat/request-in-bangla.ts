import { SHORT_WEEKDAY } from '../weekdays-said'
import { isSomebody } from './others-named'

/**
 * "Tell Imran to keep it ready" ends in "রেডি রাখতে" in Bangla, which asks nobody for anything once it stands alone: he is to read
 * "রাখবেন", also where a reason, a time or something more to do follows. Where the ending may be anything else, or somebody else is
 * to do it, it stays as it was said. `names` are those whom it may name.
 */
export function asRequestInBangla(said: string, names: string[] = []) {
  const parts = said.normalize('NFC').split(BETWEEN)
  let isWished = false
  const read = parts.map((part, place) => {
    // "ashte, deri hobe": too late for what stands before the comma
    if (place % 2 || HINDERED.test(parts[place + 2] ?? '')) return part
    // "ami 4 tay ber hobo, doctor dekhate": what for, or what others are to do
    if (GOES_OUT.test(parts[place - 2] ?? '')) return part
    const asked = partAsRequest(part, names)
    const more = isWished && asked === part ? alsoWished(part, names) : asked
    isWished ||= WISHED.test(part) && asked !== part
    return more
  })
  return read.some((part, place) => part !== parts[place]) ? read.join('') : said
}

/** "Jeno Nusrat ke lot ta dey ar amake janay": both are wished. */
function alsoWished(part: string, names: string[]) {
  const [, and = '', rest = ''] = AND_MORE.exec(part) ?? []
  const wished = and && `${/[a-z]/i.test(and) ? 'jeno' : 'যেন'} ${rest}`
  const asked = wished && partAsRequest(wished, names)
  return asked && asked !== wished ? and + asked : part
}
const AND_MORE = /^((?:ar|ebong|আর|এবং) )(\S.*)$/isu
const WISHED = /(?<![\p{L}\p{M}])(?:jeno|jano|যেন)(?![\p{L}\p{M}])/iu
const GOES_OUT =
  /^(?:.* )?(?:ami|amra|আমি|আমরা) (?:\S+ ){0,5}?(?:ber ho(?:bo|chh?i|ye)|jabo|jachh?i|বের হ(?:ব|বো|চ্ছি)|যাব|যাবো|যাচ্ছি)[\s.!।]*$/iu

function partAsRequest(said: string, names: string[]) {
  const { may, rest: behindIt = '' } = MAY.exec(said)?.groups ?? {}
  if (may) return `${may}${/[a-z]$/i.test(may) ? 'n' : 'ন'}${behindIt}`
  const text = said.replace(HERSELF, '$1').replace(THEY_SO, '')
  const { before = '', not, verb = '', end = '' } = (TO_DO.exec(text) ?? TO_SAY.exec(text))?.groups ?? {}
  const isToTell = TELLS.test(verb) && ASKED_BEFORE.test(before)
  const isOfWriter =
    !isToTell && (OF_THE_WRITER.test(withoutTimes(before + (not ?? ''))) || GOES_TO_DO.test(before))
  const todo = isOfWriter ? undefined : ASKED_FOR.get(verb.toLowerCase())
  if (todo) return before + todo + behind(not) + end
  const { early = '', late = '', no, comes = '', stop = '' } = SO_THAT.exec(text)?.groups ?? {}
  const [asked, does] = [ASKED_FOR, DONE_TO].map(verbs => verbs.get(comes.toLowerCase()))
  const [first = '', then = ''] = [early, late].map(part => part.replace(WITH_SOMETHING, ''))
  const beside = `${first} ${then}`.split(' ').filter(Boolean)
  // "Nakshi Bazar jeno robibarer moddhe taka dey" begins with who pays
  const isTheirs = MONEY.test(then) && first.split(' ').some(word => word && !WHEN.test(word))
  // "সুমি যেন আসে" is about Sumi, and “machine 4 jeno na chalay” about nobody else
  const isReader =
    beside.every(word => WHEN.test(word)) || (does && !isTheirs && !beside.some(word => isDoer(word, names)))
  const order = isReader ? (asked ?? does) : undefined
  return order ? early + late + order + behind(no) + stop : said
}

/** "বাবুলের ছুটি যেন না দেয়": it is only his leave. */
const isDoer = (word: string, names: string[]) =>
  (!/[^\u09df\u09bc]ের$/u.test(word) && names.some(name => name.toLowerCase() === word.toLowerCase())) ||
  isSomebody(word) ||
  DOERS.test(word)

/** What follows may be more to do, or why: each is a sentence of its own. */
const BETWEEN =
  /(\s*[,;।]+\s*|\.\s+(?=\S)|\s+(?=(?:ar|ebong|tarpor|karon|kenona|nahole|na hole|noile|noyto|jate|joto(?:kh?)?khon|joto ?din|আর|এবং|তারপর|কারণ|কেননা|নাহলে|না হলে|নইলে|নয়তো|যাতে|যতক্ষণ|যত ?দিন)\s))/iu

/** "Kal deri hobe ashte", "parbo na kal ashte": what the writer can't do, or is late with, is no order to whoever reads it. */
const OF_THE_WRITER = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'ho(?:be|y|cch?he|sse|it[ae]se|yeche|ise)|par(?:[bv]o|ch?h?i|si|t[ae]s?ch?h?i|tesi|ini|lam)|lag(?:be|e|t[ae]se|che)|sh?omo?sh?sh?a|problem|jhamela|kosh?to',
    'হ(?:বে|য়|চ্ছে|ইতেছে|য়েছে|ইছে)|পার(?:বো?|ছি|তেছি|তেসি|িনি|লাম)|লাগ(?:বে|ে|তেছে|ছে)|সমস্যা|ঝামেলা|কষ্ট',
  ].join('|')})(?: (?:na|nai|না|নাই))?\\s*$`.normalize('NFC'),
  'iu',
)
/** "Kaj ta kobe shesh hobe janate" */
const TELLS = /^(?:janate|bolte|জানাতে|বলতে)$/iu
const ASKED_BEFORE =
  /(?<![\p{L}\p{M}])(?:kobe|kokhon|koto\S*|koy\S*|keno|kothay|ki ?na|ki|কবে|কখন|কত\S*|কেন|কোথায়|কি ?না|কি)(?![\p{L}\p{M}])/iu
const HINDERED =
  /^(?!(?:nahole|na hole|noile|noyto|নাহলে|না হলে|নইলে|নয়তো) )(?:\S+ ){0,3}?(?:deri|par(?:[bv]o|ch?h?i|si|tesi) na|sh?omo?sh?sh?a|kosh?to|দেরি|পার(?:বো?|ছি|তেছি) না|সমস্যা|কষ্ট)(?![\p{L}\p{M}])/iu
/** "Ami dhaka jacchi sample dite", "amar bhai ashbe nite" says what for. */
const GOES_TO_DO = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:ja(?:cc?hh?|ss|ites|b|tes)(?:i|e|o)|ge(?:(?:s|ch)[ei]|lo|lam)|a(?:sh|s)(?:b[eo]|ch?h?[ei]|te[sc]h?[ei])|আস(?:বে|বো?|ছে|ছি)|যা(?:চ্ছি|চ্ছে|ইতেছি|বো?|বে)|গে(?:ছি|ছে|ল|লাম))(?![\\p{L}\\p{M}])'.normalize(
    'NFC',
  ),
  'iu',
)

function withoutTimes(said: string) {
  const words = said.trimEnd().split(/\s+/)
  while (WHEN.test(words.at(-1) ?? '')) words.pop()
  return words.join(' ')
}

/** "দেরি না করতে" is "দেরি করবেন না". */
const behind = (not = '') => not && ` ${not.trim()}`

/** Says when or where somebody is to come, and not who. */
export const WHENS = `(?:\\d{1,2} (?:jan|feb|mar|apr|may|june?|july?|aug|sept?|oct|nov|dec)(?: \\d{4})?(?: (?:theke|থেকে))?|[\\d০-৯:.]+(?:টা(?:য়|র)?|ta[yr]?|am|pm)?|ta[yr]?|টা(?:য়|র)?|(?:আজ|কাল|aj|kal)(?:কে|ke)?(?:র|r)?|ajker|kalker|পরশু|porshu|(?:tarikh|তারিখ)(?:er|ে|ের)?|ei|এই|(?:sh?opt[ao]ho?|mash?|সপ্তাহ|মাস)(?:e|er|ে|ের)|(?:${SHORT_WEEKDAY})(?:bar(?:er?)?|বার(?:ে|ের)?)|(?:সকাল|দুপুর|বিকাল|বিকেল|রাত|sh?okal|dupur|bikal|bikel|rat)(?:ে|e|er|ের)?|আগে|পরে|মধ্যে|পর্যন্ত|ঠিক|একটু|তাড়াতাড়ি|সময়(?:মতো?|ে)?|মতো?|টাইম(?:মতো?|ে)?|প্রতিদিন|রোজ|অফিসে|কাজে|age|agei|pore|ekhon|akhon|এখন|moddhe|porjonto|thik|ektu|taratari|sh?omoy(?: ?moto|e)?|moto|time(?: ?moto|ly)?|pro?tidin|roj|office|offic?e|e|er|kaje|এখনই|এখনি|e?khoni|akhoni|please|pls|plz|প্লিজ)`
const WHEN = new RegExp(`^${WHENS}$`.normalize('NFC'), 'iu')

/** "Robibar chuti nite pare" */
const MAY = new RegExp(
  `^(?<may>(?:(?:${WHENS}|chh?uti|bash?ay?|bari|ছুটি|বাসায়|বাড়ি) )*(?:nite|jete|aa?sh?te|korte|নিতে|যেতে|আসতে|করতে) (?:pare|পারে))(?<rest>[\\s.!।]*)$`.normalize(
    'NFC',
  ),
  'iu',
)

/** "Uni jeno nijer leads dekhen" */
const HERSELF = new RegExp(
  `^((?:${WHENS} )*)(?:uni|tini|shey|se|উনি|তিনি|সে) (?=(?:jeno|jano|যেন) (?:nijer|নিজের)(?![\\p{L}\\p{M}]))`.normalize(
    'NFC',
  ),
  'iu',
)

/** "Payroll ta o jeno dekhe": whoever reads it */
const THEY_SO = new RegExp(
  '(?<=\\S ?(?:ta|gul[ao]|টা|গুলো) )(?:o|se|shey|uni|ও|সে|উনি) (?=(?:jeno|jano|যেন) )'.normalize('NFC'),
  'iu',
)

/** "Ekjon dite line 2 te" */
const PLACE =
  '(?:line|machine|table|gate|floor|লাইন|মেশিন|টেবিল|গেট)(?:(?: no\\.?| নম্বর)? ?[\\d০-৯]+)?(?: ?(?:te|e|তে|এ))?'
const TO_DO = new RegExp(
  `^(?<before>(?:.*?\\s)?)(?<not>(?:না|na)\\s+)?(?<verb>[\\p{L}\\p{M}]+(?:তে|te))(?<end>(?:\\s+(?:${WHENS}|${PLACE}|amake|আমাকে))*[\\s.!।]*)$`.normalize(
    'NFC',
  ),
  'isu',
)
/** "Sumaiya ke bolte interview 12 tay": what she is to be told follows; "bolte parbo na" says something else. */
const TO_SAY = new RegExp(
  `^(?<before>(?:.*?\\s)?)(?<not>(?:না|na)\\s+)?(?<verb>bolte|janate|বলতে|জানাতে|(?<=(?:jene|জেনে) )(?:nite|নিতে))(?<end>\\s+(?!(?:\\S+ )?(?:ho|par|lag|cha|ch[ae]y|bhul|vul|d[aei]|gi|ge|sh?uru|kosh?t|হ|পার|লাগ|চা|চে|ভুল|দ|গ|শুরু|কষ্ট))\\S+\\s.*)$`.normalize(
    'NFC',
  ),
  'isu',
)
const SO_THAT =
  /^(?<early>(?:.*\s)?)(?:যেন|jeno|jano)\s+(?<late>(?:.*?\s)??)(?<no>(?:না|na)\s+)?(?<comes>[\p{L}\p{M}]+)(?<stop>[\s.!।]*)$/isu

/** Few enough that no place, such as "বাড়িতে", and no English word is taken for one. */
const ASKED_FOR = new Map(
  [
    ...`
আস কর রাখ আন থাক দেখ পাঠা জানা বল লিখ লেখ খুল খোল পর ধর চালা বস শুন ছাড় কিন বুঝ শিখ উঠ নাম ফেল তুল কাট ডাক গুন মাপ বাঁধ লাগা বাড়া বসা দেখা বানা সরা মিলা বুঝা শিখা থামা নামা পিছা বদলা মেলা কমা উঠা ওঠা গোছা ঢুকা ঢোকা সারা সামলা চা
`
      .trim()
      .split(/\s+/)
      // “পাঠাইতে” as well as “পাঠাতে”
      .flatMap(stem => ['', ...(stem.endsWith('া') ? ['ই'] : [])].map(i => [`${stem}${i}তে`, `${stem}বেন`])),
    ...`
ash as kor rakh an thak dekh patha jana bol likh lekh khul khol por dhor chala bosh bos shun sun char chhar kin bujh shikh uth nam fel tul kat dak gun map
laga bara bosha dekha bana shora sora mila bujha shikha thama nama picha bodla mela koma utha otha gucha dhuka dhoka shara samla shamla cha
`
      .trim()
      .split(/\s+/)
      .flatMap(stem => ['', ...(stem.endsWith('a') ? ['i'] : [])].map(i => [`${stem}${i}te`, `${stem}ben`])),
    ...`
দিতে:দেবেন নিতে:নেবেন যেতে:যাবেন খেতে:খাবেন ধুতে:ধোবেন যাইতে:যাবেন খাইতে:খাবেন আনাতে:আনাবেন আনাইতে:আনাবেন হতে:হবেন হইতে:হবেন আসে:আসবেন আসেন:আসবেন যায়:যাবেন থাকে:থাকবেন
dite:diben nite:niben jete:jaben khete:khaben dhute:dhuben jaite:jaben khaite:khaben anate:anaben anaite:anaben hote:hoben hoite:hoben
ashe:ashben ase:asben ashen:ashben asen:asben jay:jaben thake:thakben
`
      .trim()
      .split(/\s+/)
      .map(pair => pair.split(':')),
  ].map(([said, asked]) => [said, asked].map(word => word?.normalize('NFC')) as [string, string]),
)

/** What stands after “jeno”, of what somebody does to something: a machine does none of it */
const DONE_TO = new Map(
  `
kore:korben rakhe:rakhben ane:anben pathay:pathaben janay:janaben bole:bolben likhe:likhben lekhe:likhben khole:khulben khule:khulben dhore:dhorben
chalay:chalaben chare:charben chhare:chharben kine:kinben kene:kinben dekhe:dekhben shone:shunben shune:shunben fele:felben tole:tulben tule:tulben
kate:katben dake:dakben gone:gunben gune:gunben mape:mapben lagay:lagaben boshay:boshaben dekhay:dekhaben banay:banaben shoray:shoraben soray:soraben
milay:milaben thamay:thamaben namay:namaben dey:diben dei:diben ney:niben nei:niben khay:khaben dhoy:dhuben den:diben nen:niben komay:komaben baray:baraben
bhule:bhulben bhole:bhulben vule:vulben ভোলে:ভুলবেন ভুলে:ভুলবেন
করে:করবেন রাখে:রাখবেন আনে:আনবেন পাঠায়:পাঠাবেন জানায়:জানাবেন বলে:বলবেন লিখে:লিখবেন লেখে:লিখবেন খোলে:খুলবেন খুলে:খুলবেন ধরে:ধরবেন চালায়:চালাবেন
ছাড়ে:ছাড়বেন কিনে:কিনবেন কেনে:কিনবেন দেখে:দেখবেন শোনে:শুনবেন শুনে:শুনবেন ফেলে:ফেলবেন তোলে:তুলবেন তুলে:তুলবেন কাটে:কাটবেন ডাকে:ডাকবেন গোনে:গুনবেন
মাপে:মাপবেন লাগায়:লাগাবেন বসায়:বসাবেন দেখায়:দেখাবেন বানায়:বানাবেন সরায়:সরাবেন মিলায়:মিলাবেন থামায়:থামাবেন নামায়:নামাবেন দেয়:দেবেন নেয়:নেবেন
খায়:খাবেন ধোয়:ধোবেন দেন:দেবেন নেন:নেবেন কমায়:কমাবেন বাড়ায়:বাড়াবেন
`
    .trim()
    .split(/\s+/)
    .flatMap(pair => {
      const [said = '', asked = ''] = pair.normalize('NFC').split(':')
      return [said, `${said}${/[a-z]$/.test(said) ? 'n' : 'ন'}`].map(one => [one, asked] as const)
    }),
)
/** "Hasina ke", "client er sathe", "sample niye": whom or what it is done to */
const WITH_SOMETHING =
  /(?<![\p{L}\p{M}\p{N}])[\p{L}\p{M}\p{N}]+(?: ?(?:ke|কে)(?: (?:niye|নিয়ে))?| (?:niye|নিয়ে)| ?(?:er|r|ের|র) (?:sh?athe|sh?onge|ka[cs]h?e|jonno|সাথে|সঙ্গে|কাছে|জন্য))(?![\p{L}\p{M}])/giu
const MONEY =
  /(?<![\p{L}\p{M}])(?:taka|tk|che(?:que|k)|payment|টাকা|চেক|পেমেন্ট)(?: ?(?:ta|টা))?(?![\p{L}\p{M}])/iu
/** "Keu jeno na chalay", and “kaj”, which a machine does as well */
const DOERS =
  /^(?:ami|amra|apni|apnara|tumi|se|shey|she|uni|o|ora|tara|keu|kew|sh?obai|lok|loke|malik|sir|boss|kaj|\p{L}{3,}ra|ra|আমি|আমরা|আপনি|আপনারা|সে|উনি|ও|ওরা|তারা|কেউ|সবাই|লোক|মালিক|স্যার|বস|কাজ|[\u0980-\u09ff]{2,}রা)$/iu

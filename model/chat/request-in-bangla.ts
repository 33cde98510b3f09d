import { SHORT_WEEKDAY } from '../weekdays-said'

/**
 * "Tell Imran to keep it ready" ends in "রেডি রাখতে" in Bangla, which asks nobody for anything once it stands alone: he is to read
 * "রাখবেন", also where a reason, a time or something more to do follows. Where the ending may be anything else, or somebody else is
 * to do it, it stays as it was said.
 */
export function asRequestInBangla(said: string) {
  const parts = said.normalize('NFC').split(BETWEEN)
  const read = parts.map((part, place) =>
    // "ashte, deri hobe": too late for what stands before the comma
    place % 2 || HINDERED.test(parts[place + 2] ?? '') ? part : partAsRequest(part),
  )
  return read.some((part, place) => part !== parts[place]) ? read.join('') : said
}

function partAsRequest(text: string) {
  const { before = '', not, verb = '', end = '' } = (TO_DO.exec(text) ?? TO_SAY.exec(text))?.groups ?? {}
  const isOfWriter = OF_THE_WRITER.test(withoutTimes(before + (not ?? ''))) || GOES_TO_DO.test(before)
  const todo = isOfWriter ? undefined : ASKED_FOR.get(verb.toLowerCase())
  if (todo) return before + todo + behind(not) + end
  const { early = '', late = '', no, comes = '', stop = '' } = SO_THAT.exec(text)?.groups ?? {}
  const asked = ASKED_FOR.get(comes.toLowerCase())
  // "সুমি যেন আসে" is about Sumi
  const isReader = [early, late].every(part => part.split(' ').every(word => !word || WHEN.test(word)))
  return asked && isReader ? early + late + asked + behind(no) + stop : text
}

/** What follows may be more to do, or why: each is a sentence of its own. */
const BETWEEN =
  /(\s*[,;।]+\s*|\s+(?=(?:ar|ebong|tarpor|karon|kenona|nahole|na hole|noile|noyto|jate|আর|এবং|তারপর|কারণ|কেননা|নাহলে|না হলে|নইলে|নয়তো|যাতে)\s))/iu

/** "Kal deri hobe ashte", "parbo na kal ashte": what the writer can't do, or is late with, is no order to whoever reads it. */
const OF_THE_WRITER = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'ho(?:be|y|cch?he|sse|it[ae]se|yeche|ise)|par(?:[bv]o|ch?h?i|si|t[ae]s?ch?h?i|tesi|ini|lam)|lag(?:be|e|t[ae]se|che)|sh?omo?sh?sh?a|problem|jhamela|kosh?to',
    'হ(?:বে|য়|চ্ছে|ইতেছে|য়েছে|ইছে)|পার(?:বো?|ছি|তেছি|তেসি|িনি|লাম)|লাগ(?:বে|ে|তেছে|ছে)|সমস্যা|ঝামেলা|কষ্ট',
  ].join('|')})(?: (?:na|nai|না|নাই))?\\s*$`.normalize('NFC'),
  'iu',
)
const HINDERED =
  /^(?:\S+ ){0,3}?(?:deri|par(?:[bv]o|ch?h?i|si|tesi) na|sh?omo?sh?sh?a|kosh?to|দেরি|পার(?:বো?|ছি|তেছি) না|সমস্যা|কষ্ট)(?![\p{L}\p{M}])/iu
/** "Ami dhaka jacchi sample dite" says what for. */
const GOES_TO_DO = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:ja(?:cc?hh?|ss|ites|b|tes)(?:i|e|o)|ge(?:(?:s|ch)[ei]|lo|lam)|যা(?:চ্ছি|চ্ছে|ইতেছি|বো?|বে)|গে(?:ছি|ছে|ল|লাম))(?![\\p{L}\\p{M}])'.normalize(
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
const WHENS = `(?:[\\d০-৯:.]+(?:টা(?:য়|র)?|ta[yr]?|am|pm)?|ta[yr]?|টা(?:য়|র)?|(?:আজ|কাল|aj|kal)(?:কে|ke)?|পরশু|porshu|(?:${SHORT_WEEKDAY})(?:bar(?:e)?|বার(?:ে|ের)?)|(?:সকাল|দুপুর|বিকাল|বিকেল|রাত|sh?okal|dupur|bikal|bikel|rat)(?:ে|e|er|ের)?|আগে|পরে|মধ্যে|পর্যন্ত|ঠিক|একটু|তাড়াতাড়ি|সময়মতো|সময়মত|অফিসে|কাজে|age|agei|pore|moddhe|porjonto|thik|ektu|taratari|sh?omoy ?moto|office|offic?e|e|er|kaje|এখনই|এখনি|e?khoni|akhoni|please|pls|plz|প্লিজ)`
const WHEN = new RegExp(`^${WHENS}$`.normalize('NFC'), 'iu')

const TO_DO = new RegExp(
  `^(?<before>(?:.*?\\s)?)(?<not>(?:না|na)\\s+)?(?<verb>[\\p{L}\\p{M}]+(?:তে|te))(?<end>(?:\\s+${WHENS})*[\\s.!।]*)$`.normalize(
    'NFC',
  ),
  'isu',
)
/** "Sumaiya ke bolte interview 12 tay": what she is to be told follows; "bolte parbo na" says something else. */
const TO_SAY = new RegExp(
  `^(?<before>(?:.*?\\s)?)(?<not>(?:না|na)\\s+)?(?<verb>bolte|janate|বলতে|জানাতে)(?<end>\\s+(?!(?:\\S+ )?(?:ho|par|lag|cha|ch[ae]y|bhul|vul|d[aei]|gi|ge|sh?uru|kosh?t|হ|পার|লাগ|চা|চে|ভুল|দ|গ|শুরু|কষ্ট))\\S+\\s.*)$`.normalize(
    'NFC',
  ),
  'isu',
)
const SO_THAT =
  /^(?<early>(?:.*\s)?)(?:যেন|jeno|jano)\s+(?<late>(?:.*?\s)?)(?<no>(?:না|na)\s+)?(?<comes>[\p{L}\p{M}]+)(?<stop>[\s.!।]*)$/isu

/** Few enough that no place, such as "বাড়িতে", and no English word is taken for one. */
const ASKED_FOR = new Map(
  [
    ...`
আস কর রাখ আন থাক দেখ পাঠা জানা বল লিখ লেখ খুল খোল পর ধর চালা বস শুন ছাড় কিন বুঝ শিখ উঠ নাম ফেল তুল কাট ডাক গুন মাপ বাঁধ লাগা বসা দেখা বানা সরা মিলা বুঝা শিখা থামা নামা
`
      .trim()
      .split(/\s+/)
      .map(stem => [`${stem}তে`, `${stem}বেন`]),
    ...`
ash as kor rakh an thak dekh patha jana bol likh lekh khul khol por dhor chala bosh bos shun sun char chhar kin bujh shikh uth nam fel tul kat dak gun map
laga bosha dekha bana shora sora mila bujha shikha thama nama
`
      .trim()
      .split(/\s+/)
      .map(stem => [`${stem}te`, `${stem}ben`]),
    ...`
দিতে:দেবেন নিতে:নেবেন যেতে:যাবেন খেতে:খাবেন ধুতে:ধোবেন আসে:আসবেন আসেন:আসবেন যায়:যাবেন থাকে:থাকবেন
dite:diben nite:niben jete:jaben khete:khaben dhute:dhuben
ashe:ashben ase:asben ashen:ashben asen:asben jay:jaben thake:thakben
`
      .trim()
      .split(/\s+/)
      .map(pair => pair.split(':')),
  ].map(([said, asked]) => [said, asked].map(word => word?.normalize('NFC')) as [string, string]),
)

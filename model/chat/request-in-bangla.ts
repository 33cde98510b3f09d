/**
 * "Tell Imran to keep it ready" ends in "রেডি রাখতে" in Bangla, which asks nobody for anything once it stands alone: he is to read
 * "রাখবেন". Where the ending may be anything else, or somebody else is to do it, it stays as it was said.
 */
export function asRequestInBangla(said: string) {
  const text = said.normalize('NFC')
  const { before = '', not, verb = '', end = '' } = TO_DO.exec(text)?.groups ?? {}
  const todo = OF_THE_WRITER.test(withoutTimes(before + (not ?? '')))
    ? undefined
    : ASKED_FOR.get(verb.toLowerCase())
  if (todo) return before + todo + behind(not) + end
  const { early = '', late = '', no, comes = '', stop = '' } = SO_THAT.exec(text)?.groups ?? {}
  const asked = ASKED_FOR.get(comes.toLowerCase())
  // "সুমি যেন আসে" is about Sumi
  const isReader = [early, late].every(part => part.split(' ').every(word => !word || WHEN.test(word)))
  return asked && isReader ? early + late + asked + behind(no) + stop : said
}

/** "Kal deri hobe ashte", "parbo na kal ashte": what the writer can't do, or is late with, is no order to whoever reads it. */
const OF_THE_WRITER = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'ho(?:be|y|cch?he|sse|it[ae]se|yeche|ise)|par(?:[bv]o|ch?h?i|si|t[ae]s?ch?h?i|tesi|ini|lam)|lag(?:be|e|t[ae]se|che)|sh?omo?sh?sh?a|problem|jhamela|kosh?to',
    'হ(?:বে|য়|চ্ছে|ইতেছে|য়েছে|ইছে)|পার(?:বো?|ছি|তেছি|তেসি|িনি|লাম)|লাগ(?:বে|ে|তেছে|ছে)|সমস্যা|ঝামেলা|কষ্ট',
  ].join('|')})(?: (?:na|nai|না|নাই))?\\s*$`.normalize('NFC'),
  'iu',
)

function withoutTimes(said: string) {
  const words = said.trimEnd().split(/\s+/)
  while (WHEN.test(words.at(-1) ?? '')) words.pop()
  return words.join(' ')
}

/** "দেরি না করতে" is "দেরি করবেন না". */
const behind = (not = '') => not && ` ${not.trim()}`

const TO_DO = /^(?<before>(?:.*?\s)?)(?<not>(?:না|na)\s+)?(?<verb>[\p{L}\p{M}]+(?:তে|te))(?<end>[\s.!।]*)$/isu
const SO_THAT =
  /^(?<early>(?:.*\s)?)(?:যেন|jeno|jano)\s+(?<late>(?:.*?\s)?)(?<no>(?:না|na)\s+)?(?<comes>[\p{L}\p{M}]+)(?<stop>[\s.!।]*)$/isu

/** Few enough that no place, such as "বাড়িতে", and no English word is taken for one. */
const ASKED_FOR = new Map(
  `
আসতে:আসবেন করতে:করবেন রাখতে:রাখবেন দিতে:দেবেন নিতে:নেবেন যেতে:যাবেন আনতে:আনবেন থাকতে:থাকবেন দেখতে:দেখবেন
পাঠাতে:পাঠাবেন জানাতে:জানাবেন বলতে:বলবেন লিখতে:লিখবেন খুলতে:খুলবেন পরতে:পরবেন ধরতে:ধরবেন চালাতে:চালাবেন বসতে:বসবেন শুনতে:শুনবেন আসে:আসবেন আসেন:আসবেন যায়:যাবেন থাকে:থাকবেন
ashte:ashben aste:asben korte:korben rakhte:rakhben dite:diben nite:niben jete:jaben ante:anben thakte:thakben
dekhte:dekhben pathate:pathaben janate:janaben bolte:bolben likhte:likhben khulte:khulben
porte:porben dhorte:dhorben chalate:chalaben boshte:boshben shunte:shunben
ashe:ashben ase:asben ashen:ashben asen:asben jay:jaben thake:thakben
`
    .normalize('NFC')
    .trim()
    .split(/\s+/)
    .map(pair => pair.split(':') as [string, string]),
)

/** Says when or where somebody is to come, and not who. */
const WHEN = new RegExp(
  `^(?:[\\d০-৯:.]+(?:টা(?:য়|র)?|ta[yr]?|am|pm)?|ta[yr]?|টা(?:য়|র)?|(?:আজ|কাল|aj|kal)(?:কে|ke)?|পরশু|porshu|(?:sh?oni|robi|sh?om|mongol|budh|brihosh?poti|sh?ukro|শনি|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র)(?:bar(?:e)?|বার(?:ে)?)|(?:সকাল|দুপুর|বিকাল|বিকেল|রাত|sh?okal|dupur|bikal|bikel|rat)(?:ে|e)?|আগে|পরে|মধ্যে|ঠিক|একটু|তাড়াতাড়ি|সময়মতো|সময়মত|অফিসে|কাজে|age|agei|pore|moddhe|thik|ektu|taratari|sh?omoy ?moto|office|offic?e|e|kaje)$`.normalize(
    'NFC',
  ),
  'iu',
)

import { withHisSpelled } from '../../../../model/chat/his-in-bangla'
import { normalForm } from '../../../../model/normal-form'
import { remembered } from '../../../../model/remembered'
import { soundsOf } from '../../../kernel/store/heard'
import { withDatesInFigures } from '../days/dates-in-words'

/** A word of a request, and what of it counts when it is compared. */
export interface Word {
  /** in lower case */
  typed: string
  at: number
  end: number
  /** without its ending, and the same for words that mean the same here */
  stem: string
  /** tells what was, as "approved" does */
  isPast: boolean
}

/**
 * No request is about more people, days or numbers. Each is held against every word of it: a list of the whole company
 * would hold its thread for seconds.
 */
export const MOST_NAMED = 20

/** কতজন and কত জন, "koydin" and "koy din" are the same. */
const COUNTED_TOGETHER =
  /(?<![\p{L}\p{M}])(কত|কয়|koto|koy)(জন|দিন(?:ের|ে)?|টা|টি|বার|দূর|jon|din(?:er|e)?|ta|ti|bar|dur)(?![\p{L}\p{M}])/giu

/** "মনে করায়ে দিও", "janaiya den": as many say করিয়ে and janiye */
const HAVE_DONE = new RegExp(
  '(?<![\\p{L}\\p{M}])(কর|জান|পাঠ|বান|দেখ|বুঝ)(?:ায়ে?|াইয়া|ায়া|াই) (?=দ)'.normalize('NFKC'),
  'gu',
)
const HAVE_DONE_IN_LATIN = /(?<![\p{L}\p{M}])(kor|jan|path|ban|dekh|bujh)a(?:ye?|e|i?ya|ia|i) (?=d[aei])/giu

/** The form that texts are compared in; places in it are those that words and days have. */
export const comparable = (text: string) =>
  withDatesInFigures(withHisSpelled(normalForm(text, 'NFKC')))
    .replaceAll(/[\u200c\u200d]/g, '')
    .replaceAll(COUNTED_TOGETHER, '$1 $2')
    .replaceAll(HAVE_DONE, '$1িয়ে '.normalize('NFKC'))
    .replaceAll(HAVE_DONE_IN_LATIN, '$1iye ')
    .replaceAll(/[‘’`]/g, "'")

export function wordsOf(text: string): Word[] {
  return Array.from(text.matchAll(WORD), ({ 0: word, index }) => ({
    ...readWord(word.toLowerCase()),
    at: index,
    end: index + word.length,
  })).filter(({ typed, at }) => !(ENDINGS.has(typed) && text[at - 1] === "'"))
}

/** The “se” of “lena@nordicwear.se” is nobody's “she”. */
const WORD = /@[\w-]+(?:\.[\w-]+)+|[\p{L}\p{M}\p{N}]+(?:'t(?!\p{L}))?/gu

/** "Contracts or documents", "late ba absent" */
export const joins = ({ typed }: Word) => JOINING.has(typed)
const JOINING = new Set('or and plus n ba othoba ar ebong বা অথবা আর এবং ও'.split(' '))

/** What Bangla words end in for number and case; stands here as the lists below are read with it. */
const CASE = new RegExp(
  '(?<=^[\\u0980-\\u09ff]{3,})(?:গুল[োাি](?:র|কে|তে|য়)?|দের|কের|কে|েরটা|ের|টার|টা|টি|তে|রা|(?<=[ইওউ])য়ের?|ে|র)$'.normalize(
    'NFKC',
  ),
)

/** What stands behind an apostrophe: "who's", "I'm", "we've". */
const ENDINGS = new Set(['s', 'm', 're', 've', 'll', 'd'])

const readWord = remembered((typed: string) => {
  const base = IRREGULAR.get(typed) ?? stemOf(typed.replace(NOT, "$1n't"))
  return { typed, stem: SAME.get(base) ?? base, isPast: /[a-z]{3}ed$/.test(typed) || PAST_FORMS.has(typed) }
})

/** "hasnt" */
const NOT = /^(has|have|is|are|was|were|did|does|would|could|should|ca|wo)nt$/

const IRREGULAR = new Map(
  Object.entries({
    paid: 'pay',
    sent: 'send',
    took: 'take',
    taken: 'take',
    made: 'mak',
    // without its last letter, it is “them”
    theme: 'theme',
    themes: 'theme',
    spent: 'spend',
    wrote: 'writ',
    written: 'writ',
    owed: 'ow',
    people: 'person',
    ppl: 'person',
    dept: 'department',
    mgr: 'manager',
    // who loses their job doesn't burn
    fired: 'fired',
    firing: 'fired',
    // what goes to the government, not into a folder
    filing: 'filing',
    filings: 'filing',
    filed: 'filing',
    acct: 'account',
    acc: 'account',
    acount: 'account',
    msg: 'messag',
    // somebody who leaves isn't on leave
    leaving: 'leaving',
    news: 'news',
    whos: 'who',
    whats: 'what',
    hows: 'how',
    whens: 'when',
    wheres: 'where',
    wats: 'what',
    wat: 'what',
    wht: 'what',
    hw: 'how',
    u: 'you',
    dont: "don't",
    // as it is typed on phones
    whn: 'when',
    wen: 'when',
    wich: 'which',
    hav: 'have',
    hv: 'have',
    shud: 'should',
    wud: 'would',
    agn: 'again',
    frm: 'from',
    wrk: 'work',
    hrs: 'hour',
    sal: 'salary',
    // what is ours isn't mine
    আমাদের: 'আমাদের',
  }),
)
const PAST_FORMS = new Set([
  'paid',
  'sent',
  'took',
  'taken',
  'made',
  'spent',
  'wrote',
  'written',
  'gave',
  'went',
])

/** English words, and what Bangla has for them. */
const BOTH_WAYS = [
  'apply application applied আবেদন দরখাস্ত',
  'applicant candidate ক্যান্ডিডেট প্রার্থী আবেদনকারী',
  'job position vacancy post পদ চাকরি পোস্ট',
  'sell sold sale sales বিক্রি',
  'buy bought কেনা কিনেছি কিনলাম',
  'sick ill unwell fever অসুস্থ অসুস্থতা অসুখ জ্বর সিক',
  'sign signature সই স্বাক্ষর সাইন',
  'bill বিল',
  'letter চিঠি পত্র',
  'message মেসেজ ম্যাসেজ',
  'certificate সার্টিফিকেট সনদ প্রত্যয়নপত্র',
  'factory কারখানা ফ্যাক্টরি',
  'government govt সরকার',
  'meeting সভা মিটিং',
  'rent ভাড়া',
  'interview সাক্ষাৎকার ইন্টারভিউ',
  'sewing সেলাই',
  'loan ঋণ লোন',
  'bonus বোনাস',
  'course কোর্স',
  'ship vessel জাহাজ jahaj',
  'book বুকিং',
  'needle সুই সুঁই সুচ সূচ shui sui',
  'water পানি pani',
  'safety নিরাপত্তা nirapotta',
  'photograph photo picture ছবি chobi chhobi',
  'door দরজা dorja',
  'project প্রকল্প প্রজেক্ট',
  'department বিভাগ সেকশন',
  'renew নবায়ন',
  'date তারিখ',
  'name নাম',
  'number নম্বর',
  'birthday জন্মদিন',
]

/** What people here say for the same thing. */
const SAME = new Map(
  [
    'leave off away vacation pto ছুটি লিভ',
    'salary wage বেতন',
    'person staff employee colleague teammate worker লোক জন jon কর্মী kormi শ্রমিক sromik',
    'approve approval accept মঞ্জুর অনুমোদন',
    'reject decline refuse',
    'delete remove erase',
    'left remaining remain বাকি',
    'document doc file paper কাগজ কাগজপত্র kagoj kagojpotro',
    'late দেরি deri লেট',
    'absent অনুপস্থিত onuposthit',
    'present উপস্থিত uposthit',
    'overtime ওভারটাইম ot ওটি',
    'phone mobile মোবাইল',
    'joined জয়েন',
    'team টিম',
    'everybody everyone everyones সবাই সবার সকল sobai shobai sobar shobar sobaike shobaike protijon protijoner প্রতিজন protyeker প্রত্যেকের',
    'notice নোটিশ',
    'change বদলাতে বদলাইতে bodlate bodlaite পাল্টাতে পাল্টাইতে paltate বদলাব bodlabo পরিবর্তন poriborton',
    'নিয়েছে niyeche niyechi nise nisi নিয়েছি',
    'attendance হাজিরা hajira উপস্থিতি',
    'ছেড়েছে chereche charse chhereche',
    'ঢুকেছি dhukechi dhuksi',
    'নারী মহিলা mohila মেয়ে meye',
    'দাও dao daw',
    'করো করে করুন করেন',
    'বলো বলুন বলেন bolo bolen bolun',
    'দিয়েছে diyeche diyechhe dise',
    'গেছি gechi gechhi gesi',
    'যে je',
    'create add',
    'remind nudge',
    'need want wanna চাই chai লাগবে lagbe দরকার dorkar',
    'manager boss supervisor ম্যানেজার বস বসকে বসের সুপারভাইজার',
    'cancel বাতিল',
    'new নতুন notun',
    'task কাজ',
    'customer client buyer কাস্টমার ক্রেতা',
    'supplier vendor সাপ্লায়ার সরবরাহকারী',
    'address ঠিকানা',
    'money টাকা',
    'cash ক্যাশ নগদ nogod',
    'spend খরচ',
    'profit লাভ',
    'expire মেয়াদ',
    'পাই pai',
    'check চেক',
    'in ইন',
    'ভুল bhul vul bhule vule ভুলে',
    'শেষ shesh sesh',
    'নেই নাই nei nai',
    'আসেনি asheni aseni',
    'হয়েছে হইছে হইসে hoise hoiche hoyeche hoyse',
    'পাশ পাস pass',
    'আছে ache achhe ase asey',
    'এসেছে আসছে asche asse esheche eseche eshece esechhe eshechhe aise aisa aisse',
    'licence license',
    'training প্রশিক্ষণ ট্রেনিং',
    'চুক্তি চুক্তিপত্র',
    'probation প্রবেশনকাল প্রবেশন শিক্ষানবিশকাল',
    'summary summarise summarize overview',
    'who কে ke কারা kara',
    'whose কার kar jader kader যাদের',
    'what কি ki কী which কোন kon konta konti kongula kongulo konguli',
    'when কবে kobe কখন kokhon কয়টায় koytay koitay',
    'where কোথায় kothay কই koi',
    'how কত koto কয় koy কয়টা koyta kotogulo কয়দিন koydin koidin কদিন kodin কতদিন kotodin কয়বার koybar কতবার kotobar কতটুকু kototuku কতখানি kotokhani',
    'কতজন kotojon কয়জন koyjon',
    'কিভাবে কীভাবে kivabe kibhabe',
    'কেমন kemon',
    'why কেন keno',
    ...BOTH_WAYS,
  ].flatMap(group => {
    const [first = '', ...others] = group.normalize('NFKC').split(' ').map(stemOf)
    return others.map(other => [other, first] as const)
  }),
)

/** What else people say for it: “vessel” for a ship. */
export const sameInMeaning = ({ stem }: Word) =>
  [...SAME].flatMap(([other, first]) => (first === stem ? other : []))

/** English words lose the endings of number and time, Bangla words those of their case. */
function stemOf(word: string): string {
  if (/^[\u0980-\u09ff]+$/.test(word)) return withoutCase(word)
  if (!/^[a-z]{4,}$/.test(word)) return word
  const single = word.replace(/ies$/, 'y').replace(/(?<![suie]|^..)s$|(?<=[a-z]{3}[ie])s$/, '')
  const plain = single.replace(/(?<=[a-z]{3})(?:ing|ed)$/, '')
  const undoubled = plain === single ? plain : plain.replace(/([bdgmnprt])\1$/, '$1')
  return undoubled.replace(/(?<=[a-z]{2})e$/, '')
}

/** স্লিপটা is what others write as "slip ta", and সেলাইয়ে is "in sewing". */
export function withoutCase(word: string) {
  return word.replace(CASE, '')
}

/** How a word sounds, for one that is written in the other script. */
export const soundOf = remembered((word: string) => {
  // "Farhana" is ফারহানা, with both of its consonants
  const heard = soundsOf(word.replace(/rh(?=[aeiou])/, 'rah'))
  return heard && heard.sounds.length > 1 ? heard : { script: '', sounds: '' }
})

/**
 * Whether words with the same consonants in two scripts may be one, as far as people agree on how vowels are spelled: "Karim"
 * is no কর্মী, and where two consonants are all there is, "hire" no হার.
 */
export function mayBeSame(word: string, other: string) {
  const [latin, bangla] = /^[a-z]/.test(word) ? [word, other] : [other, word]
  if (/[aiuy]$/.test(latin) ? /[ক-হ]়?$/.test(bangla) : /[^aeiouy]$/.test(latin) && /[ািীুূ]$/.test(bangla))
    return false
  if (soundOf(latin).sounds.length > 2) return true
  // "blue" is no বলো
  if (/u$/.test(latin) && /ো$/.test(bangla)) return false
  // "boss" is neither বয়স nor বাস
  if (/[^y]y[^y]/.test(latin) !== /.য\u09bc?[^\u09bc]/.test(bangla)) return false
  const [, vowel] = /^[^aeiouy]+([aeiouy])/.exec(latin) ?? []
  const [, , sign = ''] = /^([\u0995-\u09b9]\u09bc?)([\u09be-\u09cc][ইউ]?)?/.exec(bangla) ?? []
  if (vowel && UNLIKE[vowel]?.includes(sign)) return false
  // nor is Zara জরুরি
  return !UNLIKE[latin.at(-1) ?? '']?.includes(bangla.at(-1) ?? '')
}

const UNLIKE: Record<string, string[] | undefined> = {
  a: ['ি', 'ী', 'ু', 'ূ'],
  e: ['', 'া', 'ু', 'ূ', 'ো'],
  i: ['', 'া', 'ু', 'ূ', 'ো'],
  o: ['া', 'ি', 'ী', 'ে'],
  u: ['ি', 'ী', 'ে'],
}

const set = (words: string) => new Set(words.normalize('NFKC').split(/\s+/))

/** They say little about what is wanted. */
const LITTLE = set(
  `a an the of to for in on at by with from into as is are was were be been am do does did done have has had having got
  will would can could should my our your i we you me us it its that these those there here and or but so if whether then please
  pls plz kindly just now also any all some still yet already really quickly ok okay hey hi hello vexo than let show tell give get see
  look check list view know want wanna like about take up out right currently thing things make mak one more every each everything anything something today
  need total together altogether combined next exactly actually sorry btw abt asap e te r yes yeah yep sure ji haan হ্যাঁ জি
  আমি আমার আমাকে আমাদের আপনি তুমি তোমার এর এই একটা একটু করে করো করুন কর দাও দেন দিন আছে আছেন ছিল হবে জন্য চাই ও আর এবং
  বলো বলুন বলেন দেখাও দেখান নিতে ভাই আপা স্যার
  ami amar amake amader apni tumi er der ra ei ekta ektu kore koro korun dao den ase ache achhe achen asen hobe jonno chai ar
  ebong vai bhai apu apa sir bolo bolen dekhao dekhan lagbe
  nite pabo ta ti hoise hoyeche hoyse korte korse korche kora hoy gula gulo dey dite dibe debe shob sob chilo chilam korsi korchi korechi
  korechen koreche korar porjonto পর্যন্ত konodin kokhono কোনদিন কোনোদিন কখনো kache kono dewa niyechi nisi giyechi gesi gechi gese hocche hochche dise diyeche dao ekhon amra amader কোনো কাছে করার করেছি
  করেছে করেছেন হয়েছে হচ্ছে গেছি গেছে akhon এখন আমরা দেওয়া din diner ekhono naki দিনের je যে korbo korlo holo dibo emon kichu করব করল করলো হলো হল এমন কিছু ছিলাম ছিলেন hoisi hoyechi হয়েছি mot মোট সব গুলো করতে হয় দিতে kina hoilo হইলো tahole taile তাহলে
  এ nijer নিজের ja যা jeno যেন oi ওই ঐ oita ওইটা ওটা eita এইটা এটা seita সেটা keu কেউ tar to তো naki নাকি eto এত ektu kisu কিছু jodi again aro আরও আরো`,
)

const ASKING = set(
  `who whom whose what which when where why how কে কার কি কী কত কবে কখন কোথায় কই কেন কোন কয় কয়টা কতজন কিভাবে কীভাবে কেমন ki koto
  kobe kokhon kothay koi keno kon koyta koy kar ke kivabe kibhabe kemon`,
)

/** "Do", "show", "give" and "be" in whatever form: "korben", "dekhte", "dicchi", "thakbe" */
const helpsOut = remembered((typed: string) => HELPING.some(verbs => verbs.test(typed)))

const HELPING = [
  /^(?:kor|dekh|dekha|tha?k|ho(?!bo)|di|de|par)(?:i|o|en|un|bo|be|ben|bi|lam|len|lo|chh?i|chh?e|chh?en|si|se|sen|techi|teche|tesi|tese|te|ar|cchi|cche|cchen)$/,
  /^(?:কর|দেখ|দেখা|থাক|হ|দি|দে|পার)(?:[িো]|েন|ুন|বো?|বেন?|লাম|লেন|লো?|ে?ছি|ে?ছেন?|তে|ার|চ্ছি|চ্ছেন?)$/,
]

/** "Rakhsi", "pouchaite", "neoar", "তুলেছিল": whatever form such a verb has, it names nothing that narrows a question down. */
export const isMereVerb = remembered((typed: string) => MERE_VERBS.some(verbs => verbs.test(typed)))

const MERE_VERBS = [
  // in past and future, then as “to keep” and “keeping”; “tola” is a floor as well, and “tula” cotton
  '(?:rakh|dho?r|cha|pou?chh?a?|ne|an|tul|bol|jana?|gun|mila?|li?e?kh|patha?|khuj|bosh?|uth|lag|kor|ho|gi?ye?|ash?|di|dekh|thak)[aeiy]{0,2}(?:te?)?(?:c?chh?|s)(?:en?|i(?:l[aoe]?[mn]?)?)',
  '(?:rakh|dhor|cha|poucha|an|tul|bol|jana?|gun|mila?|likh|patha|khuj|bosh?|uth|lag)(?:lam|len|lo|bo|ben?|i?te)',
  '(?:(?:rakh|dhor|bol|jan|lekh|khuj|bosh?)a|(?:cha|ne)[eoy]?[owy]a|(?:poucha|jana|patha|mila)no)r?',
  '(?:রাখ|ধর|চা|চে|পৌঁছা?|নে|আন|তুল|বল|জানা?|গুন|মিলা?|লিখ|পাঠা?|খুঁজ|বস|উঠ|লাগ|কর|হই?(?!া)|গি|আস|দি|দেখ|থাক)(?:[ািে]|িয়ে|য়ে)?ই?(?:তে)?(?:চ্ছ|ছ|স)(?:ি|েন?|িলা?[মন]?|িলেন)',
  '(?:রাখ|ধর|চাই?|পৌঁছা|আন|তুল|বল|জানা?|গুন|মিলা?|লিখ|পাঠা|খুঁজ|বস|উঠ|লাগ)(?:লাম|লেন|লো|বো|বেন?|তে)',
  '(?:(?:রাখ|ধর|বল|জান|লেখ|খোঁজ|বস)া|(?:চা|নে)ওয়া|(?:পৌঁছা|জানা|পাঠা|মিলা)নো)র?',
].map(form => new RegExp(`^(?:${form})$`.normalize('NFKC'), 'u'))

const DENYING = set(
  "not no never don't doesn't didn't won't can't cannot isn't aren't wasn't weren't hasn't haven't hadn't না নয় নাই নেই নি na nai nei noy ni",
)

/** Somebody else, who was named before. */
const OTHERS = set(
  `he she him her his hers they them their se shey সে ore ওরে tar uni tini unar onar unake উনি তিনি তার তাঁর তাকে ওর ওকে উনার উনাকে
  tara ora tader oder taderke oderke oke তারা ওরা তাদের ওদের তাদেরকে ওদেরকে`,
)

/** What somebody asks for themselves isn't what all do. */
const OWN = set('i my mine me ami amar amr আমি আমার')

/** They count or compare: "how many", কয়টা and সর্বোচ্চ name nobody and nothing. */
const COUNTING = set(
  `many much most least fewest more less fewer highest lowest maximum minimum average biggest largest smallest longest shortest
  jon beshi kom sobcheye shobcheye sorboccho shorboccho sorbochcho sorbonimno জন টা টি মোট বেশি কম সবচেয়ে সর্বোচ্চ সর্বাধিক
  সর্বনিম্ন সর্বমোট গড়`,
)

type Told = Pick<Word, 'typed' | 'stem'>

export const saysLittle = ({ typed, stem }: Told) => LITTLE.has(typed) || LITTLE.has(stem) || helpsOut(typed)
export const asks = ({ typed, stem }: Told) => ASKING.has(typed) || ASKING.has(stem)
/** A note only has the stem of “not”. */
export const denies = ({ typed, stem }: Told) =>
  DENYING.has(typed) || (DENYING.has(stem) && !/^notes?$/.test(typed))
export const counts = ({ typed }: Pick<Word, 'typed'>) => COUNTING.has(typed)
/** Neither a question word nor one that turns it around or says little. */
export const saysMuch = (word: Told) => ![saysLittle, asks, denies].some(is => is(word))
/** The same, or a verb that denies by itself, as in বুঝিনি and হয়নি */
export const isNot = (word: Told) => denies(word) || /(?:[িে]|য়)নি$/.test(word.typed)
export const meansAll = ({ stem }: Told) => stem === 'everybody'
export const isOwn = ({ typed }: Pick<Word, 'typed'>) => OWN.has(typed)
export const meansOther = ({ typed }: Pick<Word, 'typed'>) => OTHERS.has(typed)

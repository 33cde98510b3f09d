import { secondThought } from './cards/second-thoughts'
import { OOPS } from './cards/what-is-right'
import { WITHOUT_YES } from './engine'
import { comparable, wordsOf } from './reading/read-words'
import { writtenSo } from './reading/written-so'

const SORRY = "I'm sorry. Say it again in a few words, such as “Who's off tomorrow?”, and I try once more."

/** “All right” would be taken for a yes. */
const JUDGES_NOTHING =
  'I can’t judge that: I only tell what is entered here. To compare it, ask for another time, such as “and last month?”.'

/** "Ar baki gula kal dekhbo" */
const LEFT_FOR_LATER = 'All right, the rest stays as it is.'

export const ALL_RIGHT = 'All right.'

const WELCOME = "You're welcome. I'm here when you need more."
const GOODBYE = 'Goodbye, and see you soon.'

/** What people say along the way, as long as a message holds nothing else. */
const TALK: [words: string, answer: string][] = [
  ['thanks thank thx ty tnx dhonnobad ধন্যবাদ thankyou appreciate great nice perfect awesome cool', WELCOME],
  [
    'hi hello hey hii salam slm assalamu assalamualaikum alaikum walaikum morning afternoon evening shuvo shuvoh sokal হ্যালো হাই সালাম আসসালামু আলাইকুম শুভ সকাল',
    'Hello! What can I do for you?',
  ],
  ['mubarak happy মোবারক', 'Thank you, and the same to you!'],
  ['bye goodbye night', GOODBYE],
  ['wrong useless stupid bhul ভুল nonsense', SORRY],
  ['sorry sry সরি', 'No problem. What can I do for you?'],
  [
    `mind nevermind forget cancel stop thak thaak থাক ok okay good fine alright thik accha achha acha hmm hm lol haha ঠিক
    আচ্ছা understood`,
    ALL_RIGHT,
  ],
]
const ALONG = new Set(
  `good you so much very a lot vexo there again all for that thats that's this the your help it is was are were bro bhai vai
  apa apu sir oh its new year eid ঈদ job answer well then just never no actually ase ache achhe আছে ভাই আপা স্যার অনেক আপনাকে onek apnake o`.split(
    /\s+/,
  ),
)
const MOST_WORDS = 8
const KNOWN = TALK.map(([list, answer]) => ({ list: new Set(list.normalize('NFKC').split(/\s+/)), answer }))

/** Whole sentences about the assistant itself. */
const ABOUT_IT: [sentence: RegExp, answer: string][] = [
  [
    /^[^\p{L}]*(?:(?:hi|hello|hey)[\s,.!]+)?(?:how (?:are|r) (?:you|u)|what'?s up(?! (?:today|now|at|in|on|with))|kemon ach\w+|কেমন আছ\p{L}*)/iu,
    'All is well here. What can I do for you?',
  ],
  [
    /^[^\p{L}]*(?:(?:bh?ai|vai|apa|ভাই|আপা)[\s,]+)?(?:(?:who|what) (?:are|r) (?:you|u)|what(?:'?s| is) your name|(?:are|r) (?:you|u) (?:an? )?(?:human|person|real|robot|bot|ai|chatgpt)|(?:tumi|apni) (?:ke|ki manush|ki robot)|(?:tomar|apnar) nam ki|(?:তুমি|আপনি) (?:কে|কি মানুষ)|(?:তোমার|আপনার) নাম ক[িী])[^\p{L}]*$/iu,
    "I'm Vexo, the assistant in VexoKX, and no person. I look things up and make changes for you.",
  ],
  [
    /^[^\p{L}]*(?:(?:(?:can|do) (?:you|u) )?(?:speak|talk|answer|understand|know)(?: in)? (?:bangla|bengali)|(?:(?:tumi|apni) )?(?:ki )?bangla(?:y|te|i)? (?:kotha )?(?:bolte |bujhte )?(?:paro|paren|bujho|bujhen|jano|janen)|(?:(?:তুমি|আপনি) )?(?:কি )?বাংলা(?:য়|তে)? (?:কথা )?(?:বলতে |বুঝতে )?(?:পারো|পারেন|বোঝো|বোঝেন|জানো|জানেন)|bangla(?:y|te)? (?:bolo|bolen|likho)|বাংলায় (?:বলো|বলুন|লেখো)|(?:(?:ami )?(?:english|ingreji|ingrezi) (?:bujhi|pari) na[\s,.]*)?bangla (?:kore|koro) ?(?:d[ae]o|den)?|(?:(?:আমি )?(?:ইংরেজি|ইংলিশ) (?:বুঝি|পারি) না[\s,।]*)?বাংলা (?:করে|করো) ?(?:দাও|দেন|দিন)?|change (?:the )?language(?: to (?:bangla|bengali))?)[^\p{L}]*$/iu,
    'I understand Bangla, in Bangla or Latin letters, but I answer in English.',
  ],
  [
    /^[^\p{L}]*(?:vexo[\s,]+)?(?:(?:can|do) (?:you|u) (?:see|read|know) (?:(?:my|our|all|the|everybody's|everyone's|people's) )*(?:salary|salaries|messages?|chats?|pay|data|everything)|(?:tumi|apni) ki (?:(?:amar|amader|sob|sobar) )*(?:salary|beton|message|chat|sob kichu|sob) (?:dekhte|porte) par[a-z]+|(?:তুমি|আপনি) কি (?:(?:আমার|আমাদের|সব|সবার) )*(?:বেতন|মেসেজ|চ্যাট|সব কিছু|সবকিছু|সব) (?:দেখতে|পড়তে) পার\S+)[^\p{L}]*$/iu,
    'I see exactly what you may see yourself in VexoKX, and nothing more.',
  ],
  [
    /^[^\p{L}]*(?:i (?:don'?t|do not) (?:understand|get it)|(?:ami )?(?:kichu )?bujh(?:i|lam) (?:nai|ni|na)|বুঝলাম না|বুঝি ?নি|বুঝিনি)[^\p{L}]*$/iu,
    SORRY,
  ],
  [
    /^[^\p{L}]*(?:(?:and|ok|then|so)[\s,]+)*(?:i(?:['’]ll| will| shall)|let me) \p{L}+(?: \p{L}+)? (?:the )?(?:rest|others?|remaining(?: ones)?) (?:tomorrow|later|tonight|soon|on \p{L}+day|next week|in the (?:morning|afternoon|evening))[^\p{L}]*$/iu,
    LEFT_FOR_LATER,
  ],
  [
    new RegExp(
      '^[^\\p{L}]*(?:(?:ar|r|ok|আর)[\\s,]+)*(?:ami |আমি )?(?:baki|onno|বাকি|অন্য) ?(?:ta|ti|gul[aoi]|sh?ob|kaj|টা|গুলা|গুলো|গুলি|সব|কাজ)* (?:ami |আমি )?(?:kal(?:ke)?|porshu|pore|bikale|rate|কাল(?:কে)?|পরশু|পরে|বিকালে|রাতে) (?:dekh|kor|dib|deb|bolb|দেখ|কর|দিব|দেব|বলব)(?:b?o|ব|বো|ো)?[^\\p{L}\\p{M}]*$'.normalize(
        'NFKC',
      ),
      'iu',
    ),
    LEFT_FOR_LATER,
  ],
  [
    writtenSo(
      '^[^\\p{L}]*(?:(?:and|but|so) )?(?:(?:is|are|was) (?:that|it|this|those|these|they) (?:very |too |so )?(?:good|bad|ok|okay|fine|normal|a lot|much|high|low)(?: or (?:bad|not|good|low))?',
      '|(?:eta|ota|eita|এটা|ওটা|এইটা) ?(?:ki|কি) (?:bh?alo|valo|kharap|thik|besh?i|kom|ভালো|খারাপ|ঠিক|বেশি|কম)(?: (?:na|naki|না|নাকি)(?: \\S+)?)?)[^\\p{L}\\p{M}]*$',
    ),
    JUDGES_NOTHING,
  ],
  [/^[^\p{L}]*(?:that'?s |this is )?not what i (?:asked|meant|wanted|said)[^\p{L}]*$/iu, SORRY],
]

export const LEAVES_IT = 'All right, I do nothing more.'

/** What to say to a greeting, thanks or the like, when there is nothing else in a message. */
export function smallTalk(text: string) {
  const said = comparable(text)
  const words = wordsOf(said).map(({ typed }) => typed)
  if (!words.length || words.length > MOST_WORDS) return undefined
  if (BACKS_OUT.test(said)) return LEAVES_IT
  const about = ABOUT_IT.find(([sentence]) => sentence.test(said))
  if (about && words.length < 8) return about[1]
  const found = KNOWN.find(({ list }) => words.some(word => list.has(word)))
  return words.every(word => ALONG.has(word) || KNOWN.some(({ list }) => list.has(word)))
    ? found?.answer
    : undefined
}

/** "Thank you, great year", "happy new year": what a colleague may read just so, but not “no thanks” or “thanks, that's all”. */
export function saysToOthers(text: string) {
  const talk = smallTalk(text)
  const words = wordsOf(comparable(text)).map(({ typed }) => typed)
  return (
    Boolean(talk) && talk !== LEAVES_IT && words.some(word => TO_OTHERS.has(word)) && !words.some(endsTalk)
  )
}
const TO_OTHERS = new Set(
  TALK.filter(([, answer]) => answer !== SORRY && answer !== ALL_RIGHT).flatMap(([list]) =>
    list.normalize('NFKC').split(/\s+/),
  ),
)
const endsTalk = (word: string) => OF_NO_MORE.has(word) || NO.has(word) || YES.has(word)
const OF_NO_MORE = new Set("vexo that that's thats alright fine then actually".split(' '))

/** All of a text is one of these, with whatever people say around it. */
const isOnly = (said: string[]) =>
  new RegExp(
    `^[^\\p{L}]*(?:(?:no+|nope|nah|na|না|wait|${OOPS}|please|pls|ok|okay|fine|thanks|thank you|dhonnobad|ধন্যবাদ|ac?cha|আচ্ছা|tha+k|থাক)[\\s,.!]+)*(?:${said.join('|')})(?:[\\s,.!]+(?:please|pls|thanks|sorry|then|for now|tah?ole|bhai|vai|apa|তাহলে|ভাই|আপা))*[\\s.!।]*$`.normalize(
      'NFKC',
    ),
    'iu',
  )

const TAKES_BACK = [
  '(?:stop|cancel|drop)(?: (?:it|this|that))?|withdraw (?:it|this|that)',
  "don'?t(?: (?:do|send|write|tell|say|ask)(?: (?:it|that|this|anything|him|her|them))?)?",
  "i(?:'ve| have)? changed my mind|(?:that|it|this) was a mistake",
  '(?:(?:e|o|oi|se)ta )?(?:baa?d (?:diye )?d(?:a[ow]|[ei]n)|(?:cancel|batil) kor(?:o|en|un|e d(?:a[ow]|[ei]n)))',
  '(?:(?:এ|ও|ওই|সে)টা )?(?:বাদ (?:দিয়ে )?দ(?:াও|েন|িন)|বাতিল কর(?:ো|েন|ুন|ে দ(?:াও|েন|িন)))',
]

/** Said once something was done, it is to be as it was before. */
export const takesBack = (text: string) => TAKEN_BACK.test(comparable(text))
const TAKEN_BACK = isOnly(TAKES_BACK)

/** "No, don't": of what was just said, and not of what was done before that. */
export const saysDont = (text: string) => takesBack(text) && /\bdon'?t\b/i.test(comparable(text))

/** Wants no more of what was begun: no answer to what was asked, which others would read as a reason or a message. */
const BACKS_OUT = isOnly([
  ...TAKES_BACK,
  'no+|nope|na|না|oops|wait(?: a (?:moment|minute|second|sec))?|hold on(?: a (?:moment|minute|second|sec))?|later|not (?:now|yet|today|(?:for )?(?:him|her|them|his|hers|theirs)|(?:this|that) (?:one|person))|some(?:one|body) else|another person|onno jon|অন্য জন|no (?:need|problems?|worr(?:y|ies)|issues?)|let (?:it|this|that) (?:go|be)|skip(?: (?:it|this|that))?',
  // by itself, “leave” is what they ask for
  '(?<=(?:ok|okay|fine|ac?cha)[\\s,.!]+)leave|leave (?:it|this|that)|never ?mind|forget (?:it|that|about it)|leave it as it is|quit|exit|nothing',
  "let me think(?: about it)?|i (?:don'?t|do not) know(?: yet)?|(?:i'?m |i am )?not sure(?: yet)?|no idea|you decide|just do it|(?:it )?does(?:n'?t| not) matter|none of your business",
  "i(?:'?ll| will) (?:tell|call|phone|write(?: to)?|talk to|speak to) (?:him|her|them) myself|(?:say|write) nothing",
  '(?:ami )?(?:jani na|nije(?:i)? (?:bolbo|janabo))|(?:আমি )?(?:জানি না|নিজেই? (?:বলব|বলবো|জানাব|জানাবো))|(?:bolte par(?:chi|tesi) na|বলতে পারছি না)',
  'thak|thaak|থাক|(?:r |ar )?(?:lagbe|dorkar|korbo) (?:na|nai)|(?:লাগবে|দরকার) (?:না|নেই|নাই)|ekhon na|এখন না',
  '(?:ami |ektu )?pore(?: (?:bol|jana|dekh)(?:bo|chi|tesi))?|(?:আমি |একটু )?পরে(?: (?:বল|জানা|দেখ)(?:ব|বো|ছি))?|ektu por|একটু পর',
  '(?:ektu |ek ?min(?:it|ute?)? )?(?:da[rn]r?a(?:o|n|w)|wait(?: kor(?:o|en|un))?|opekk?ha kor(?:o|en|un))|(?:একটু |এক মিনিট )?(?:দাঁড়া(?:ও|ন)|অপেক্ষা কর(?:ো|েন|ুন))',
  '(?:one|1|ek|a|এক) ?(?:sec|second|min|minute|minit|moment|মিনিট|সেকেন্ড)|brb|be right back',
  // what stands is right after all
  '[\\d০-৯]{1,2}[:.][\\d০-৯]{2} (?:is |ta |tai )?(?:thik(?: ac?h?h?e| ase)?|ok(?:ay)?|right|correct|fine|ঠিক(?: আছে)?)',
])

/** "Yes cancel", "ha batil koro", "cancel the leave": what the `card` does that takes something back, and nothing else. */
export function agreesToUndo(text: string, card: string) {
  const words = wordsOf(comparable(text)).map(({ typed }) => typed)
  const onCard = new Set(wordsOf(comparable(card)).map(({ typed }) => typed))
  const isAlong = (word: string) => YES.has(word) || ITS.has(word) || onCard.has(word)
  return (
    words.some(word => UNDO.has(word)) &&
    words.every(word => UNDO.has(word) || (isAlong(word) && !NO.has(word)))
  )
}
const [UNDO, ITS] = [
  'undo cancel withdraw delete remove revert batil বাতিল',
  `it this that the my is please pls then now eta ota seta amar ta kore dao daw den din de leave chuti request message msg task meeting
  এটা ওটা সেটা আমার টা করে দাও দেন দিন ছুটি ছুটিটা মেসেজ`,
].map(list => new Set(list.normalize('NFKC').split(/\s+/))) as [Set<string>, Set<string>]

/** "Yes" or "no", typed while something waits on a `card`: only its own buttons answer it. */
export function toCard(text: string, card = '') {
  const said = comparable(text)
  const words = wordsOf(said).map(({ typed }) => typed)
  const isTalk = words.every(word => YES.has(word) || NO.has(word) || ALONG.has(word))
  const thought = secondThought(said)
  const isDropped = thought === 'drops' || thought === 'mistaken' || BACKS_OUT.test(said)
  if (isDropped || /^undo\b/i.test(said) || (isTalk && words.some(word => NO.has(word)))) return WITHOUT_YES
  // "approve it" is no yes to what declines it
  if (DO_IT.test(said) && !(/^decline/i.test(card) && /approve/i.test(said)))
    return 'Press “Yes, do it” on the card: what stands on it is done, and no more.'
  if (SAYS_YES.test(said.trim()) || (isTalk && words.some(word => YES.has(word))))
    return 'Press “Yes, do it” on the card, and it is done.'
  return TAKES_AS_DONE.has(smallTalk(text)) ? NOT_DONE_YET : undefined
}

/** What is only a yes where something waits for one: "k", 👍, "pathao" */
const SAYS_YES = writtenSo(
  '^(?:(?:k+|ok+(?:ie|ey)?|y|ye+s+|go(?: (?:ahead|for it|on))?|send|dao|daw|den|path(?:ao|aw|an)|দাও|দেন|পাঠাও|পাঠান)(?:[\\s,.!]+|$)',
  '|[👍👌🆗✅✔\\ufe0f🏻🏼🏽🏾🏿][\\s,.!]*)+$',
)

/** Whoever thanks, leaves or finds it all right believes that it is done. */
const TAKES_AS_DONE = new Set([WELCOME, GOODBYE, ALL_RIGHT] as (string | undefined)[])
const NOT_DONE_YET = 'It isn’t done yet: press “Yes, do it” on the card, and it is.'

/** A text that begins with a yes: "ha" is no word to look for. */
export const YES_FIRST =
  /^\s*(?:yes|yeah|yep|yup|sure|right|correct|ji|haa?n?|হ্যাঁ|হ্যা|হা|জি|জ্বি)(?![\p{L}\p{M}])/iu
export const isOnlyYes = (text: string) =>
  YES_FIRST.test(text) &&
  /^(?:[^\p{L}\p{N}]|(?<!\p{L})(?:please|pls|yes|ha|sir|bhai|vai|apa|ভাই|আপা|স্যার)(?![\p{L}\p{M}]))*$/iu.test(
    text.replace(YES_FIRST, ''),
  )

/** "Post it" begins no job post while a notice waits. */
const DO_IT = isOnly([
  '(?:approve|confirm|post|send|publish|share|submit|save|add)(?: (?:it|this|that|them))(?: now)?',
  '(?:(?:e|o|oi|se)ta )?(?:post|send|publish|pathiye|approve) (?:koro|kore d\\w+|d[ae]o|den|din)|(?:(?:এ|ও|ওই|সে)টা )?(?:পোস্ট করো|পোস্ট করে দাও|পাঠিয়ে দাও|পাঠাও)',
])

/** "Send it": nothing but a yes to what waits */
export const doesIt = (text: string) => DO_IT.test(comparable(text))

const [YES, NO] = [
  'yes yeah yep yup sure ok okay confirm do ji haan ha korun koro হ্যাঁ জি করো',
  "no nope nah na not don't never mind nevermind forget cancel stop wait thak থাক না",
].map(list => new Set(list.normalize('NFKC').split(' '))) as [Set<string>, Set<string>]

/** Asks what the assistant is there for. */
export const asksForHelp = (text: string) => HELP.test(comparable(text).trim())

const HELP =
  /^(?:(?:hi|hello|hey|vexo|pls|please)[\s,]+)*(?:(?:i need )?help(?: me)?|what (?:can|do) (?:you|u) do(?: here| for me)?|what can i (?:ask|do)(?: you| u| here)?|how (?:can|do) (?:you|u) help(?: me)?|(?:tumi |apni )?(?:ki )+(?:korte )?par[a-z]+|(?:তুমি |আপনি )?(?:ক[িী] )+(?:করতে )?পার[\p{L}\p{M}]*)\s*[?.!]*$/iu

/** What people ask of assistants that know the world; this one knows the company. */
export const isOfTheWorld = (text: string) => {
  const asked = comparable(text)
  return WORLD.test(asked.replace(FARE_PAID, '').replace(MATCHED, ''))
}

/** "সিএনজি ভাড়া ৪৫০ টাকা খরচ হইছে": the fare that somebody had to pay is the company's business. */
const FARE_PAID = new RegExp(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:fare|[bv]h?ara|ভাড়া))(?=.*(?<![\\p{L}\\p{M}])(?:paid|spent|claim|reimburse|khoroch|dis?lam|diyechi|joma|ferot|খরচ|দিলাম|দিয়েছি|দিছি|জমা|ফেরত)).*$'.normalize(
    'NFKC',
  ),
  'isu',
)

/** "Bank er kon lenden match hoy nai": two figures do or don't, and nobody plays. */
const MATCHED = new RegExp(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:bank|statement|entr(?:y|ies)|lenden|transactions?|payments?|invoices?|bills?|vouchers?|books|hish?ab|salary|beton|stock|figures?|ব্যাংক|লেনদেন|হিসাব|বেতন|বিল|ইনভয়েস)).*(?<!\\p{L})match(?!\\p{L}).*$'.normalize(
    'NFKC',
  ),
  'isu',
)

const WORLD = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'capital of|rajdhani|রাজধানী|president of|prime minister|population of',
    'weather|temperature|will it rain|abohawa|brishti|আবহাওয়া|বৃষ্টি',
    'jokes?|koutuk|কৌতুক|poems?|kobita|কবিতা|songs?|gaan|lyrics|music|story|golpo|গল্প|movies?|recipes?|horoscope',
    'python|javascript|java|html|sql|code in|translate|homework|essay',
    'football|cricket|khela|খেলা|who won(?! (?:it|them|those|these|(?:the )?(?:most|fewest)|(?:the |our |these |those )?(?:leads?|customers?|deals?|orders?))(?!\\p{L}))|match|world cup|elections?|bitcoin|dollar rate|gold price|restaurants?|lose weight',
    '(?:bus|train|launch|rickshaw|taxi|uber|flight)(?: ticket)? (?:fare|vara|bhara|price)|(?:বাস|ট্রেন|লঞ্চ|রিকশা|সিএনজি)(?:ের|র)? (?:ভাড়া|টিকিট)',
    '(?:in|on) the (?:world )?market|market price|bazar ?dor|bajar ?dor|বাজার ?দর|বাজারে',
    'girlfriend|boyfriend|love me|love you|my (?:wife|husband)|meaning of life|elon musk|chatgpt|google|calculate|leap year',
  ].join(
    '|',
  )})(?![\\p{L}\\p{M}])|^(?:what(?:'?s| is) )?[\\d\\s.()]+[+*/×÷x%-][\\d\\s+*/×÷x%().=-]*\\??$|\\d ?% (?:\\p{L}+ )?(?:of|on) \\d|\\d (?:er|এর) \\d{1,2} ?%`.normalize(
    'NFKC',
  ),
  'iu',
)

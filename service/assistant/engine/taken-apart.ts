import { beginsWish } from './messages/end-of-message'
import { inFull } from './reading/in-full'
import { CALLED, KE_BOLO } from './reading/ke-bolo'
import { isQuestion } from './reading/read-request'
import { asks, comparable, saysMuch, type Word, wordsOf } from './reading/read-words'
import { tellsToChange } from './reading/wishes'
import { questionBeforeWhy } from './reading/without-why-asked'
import { writtenSo } from './reading/written-so'

/** Each thing that a message asks or wishes, with what belongs to it, in the words of the message */
export function thingsIn(text: string): string[] {
  if (text.length > LONGEST || HELPS_DRAFT.test(text) || questionBeforeWhy(text) !== text) return [text]
  const numbers = numbersIn(text)
  const [list = '', ...more] = numbers ? thingsIn(text.slice(0, text.lastIndexOf(numbers))) : []
  if (numbers && list && !more.length) return [list, numbers]
  const things: string[] = []
  const gaps = Array.from(text.matchAll(GAP), ({ 0: gap, index }) => ({ gap, end: index + gap.length }))
  // where what is looked at begins, where something may begin since the last thing, and the last sentence
  let [begin, before, last, next, sentence] = [0, 0, 0, 0, 0]
  let [isBegun, isSentence, isAsked, isBehindComma, isNextSure] = [false, true, false, false, false]
  for (const { gap, end } of [...gaps, { gap: '', end: text.length }]) {
    // “are Nusrat, Rubel and Mizan in?” asks once
    const said = text.slice(before, end)
    // "clean the filters, make it a task for Rubel" wishes once
    const isThing =
      !(isBegun && (KEEPS_IT.test(wordedAlone(said)) || ONLY_WRITES.test(text.slice(begin, before)))) &&
      ((!before && NEEDS.test(said)) ||
        asksOrWishes(isSentence || ASKS_AT_END.test(said) ? said : said.replace(/[?？]/gu, '')) ||
        (isAsked && ASKS_FOR.test(said)) ||
        // the “r” of “Sumi r chuti” joins nothing
        (!isBegun && asksOrWishes(text.slice(0, end))))
    // "I have a fever and can't come, how many sick days do I have?"
    const isAwayBefore = AWAY.test(text.slice(0, before)) && ASKS_OWN.test(wordedAlone(said))
    if (isThing && (isBegun || isAwayBefore)) {
      const isThere = BEGINS_THERE.test(wordedAlone(said))
      const isAfterMore = isBehindComma || wordsOf(text.slice(sentence, before)).length > 2
      const isJoined = (isAfterMore || isThere) && JOINED.test(comparable(said).trim())
      // why they want it may stand first, and in Bangla whom it is about: "…, Babul ar Shahin er overtime koto?"
      const from =
        sentence > last && !isJoined
          ? sentence
          : isThere || !isBegun || (isJoined && sentence > last)
            ? before
            : next
      things.push(text.slice(begin, from))
      begin = from
    }
    if (isThing) [last, next, isNextSure] = [before, end, MARKED.test(gap)]
    else if (isBegun && !isNextSure && MARKED.test(gap)) [next, isNextSure] = [end, true]
    isSentence = /[?？;।.\n]/u.test(gap)
    isAsked = /[?？]/u.test(gap)
    isBehindComma = gap.includes(',')
    if (isSentence) sentence = end
    isBegun ||= isThing
    before = end
  }
  const all = [...things, ...withMore(text.slice(begin))].map(thing => thing.replace(/[\s,;]+$/u, '').trim())
  return all.length === 2 && ASKS_ONLY.test(wordedAlone(all[1] ?? '')) ? [text] : all
}

/** "Who is absent today, with phone numbers", "ke ke ashe nai, number shoho dao": theirs are asked for once they are told. */
export const numbersIn = (text: string) => WITH_NUMBERS.exec(text)?.[0].replace(/^[\s,]+/, '')
const WITH_NUMBERS = writtenSo(
  '(?:,? *(?<![\\p{L}\\p{M}])(?:with|plus|incl(?:uding|\\.)?|and|n|r|ar)(?: (?:all|the|their|each))* (?:(?:phone|mobile|contact|cell) ?)(?:numbers?|nos?)?(?: (?:too|also|pls|please))*',
  '|,? *(?<![\\p{L}\\p{M}])(?:ar|r|আর) (?:tader|oder|তাদের|ওদের) (?:(?:phone|mobile|ফোন|মোবাইল) ?)?(?:number|নাম্বার|নম্বর)(?:gul[aoi]|ta|গুল[োা]|টা)? (?:dao|den|din|দাও|দেন|দিন)',
  '|,? *(?:(?:tader|oder) )?(?:(?:phone|mobile|contact|ফোন|মোবাইল) ?)?(?:number|no|নাম্বার|নম্বর)(?:gul[aoi]|s)? ?(?:sh?oho|sh?[ao](?:th|ng)e|সহ|সাথে)(?: (?:d[aei][oein]*|chai|lagbe|দ[\\p{L}\\p{M}]+))?)[\\s.!?।]*$',
)

/** "How many casual days do I have left, and sick?": the same of something else */
function withMore(thing: string) {
  const { asked = '', more = '' } = (AND_MORE.exec(thing) ?? ANY_OR_OTHER.exec(thing))?.groups ?? {}
  return more && asksOrWishes(asked) && !isOrder(wordedAlone(asked)) ? [asked, more] : [thing]
}
const AND_MORE = writtenSo(
  '^(?<asked>(?:[^\\s,?？]+\\s+){3,}[^\\s,?？]+[,?？])\\s+(?<more>(?:and|ar|r|ebong|আর|এবং)(?:\\s+[^\\s,?？]+){1,3}[\\s?？]*)$',
)
/** "Any applicants or interviews today?" */
export const ANY_OR_OTHER =
  /^(?<asked>any \p{L}+) (?<more>or \p{L}+(?: (?:today|yesterday|tomorrow|(?:this|last|next) \p{L}+))?[\s?]*)$/iu
/** "Is Habibur in today? Onar phone number ta den" */
const ASKS_FOR = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:d(?:ao|en|in|iyen)|cha(?:o|n)|দ(?:াও|েন|িন)|চা(?:ও|ন))[\\s.!।]*$',
)

const KEEPS_IT =
  /^(?:please |pls )*(?:make|put|add|note|write|save|log|keep|book) (?:it|that|this)(?: (?:down|in))?(?: (?:an?|as|on|in|to|into|under)(?!\p{L})|[^\p{L}]*$)/iu
/** "Message Shirin and ask her to come" */
const ONLY_WRITES = writtenSo(`^(?:(?:please|pls) )*(?:message|text|msg|write to|call) ${CALLED}\\s*$`)
const MARKED = /[?？;।.,\n]/u
/** "… আর কাজটা আশরাফ ভাই শেষ করেছে?": only the end tells that it is asked. */
const ASKS_AT_END = writtenSo('^(?:\\S+ ){6,}\\S*(?:[cs]h?h?e|be|lo|ছে|বে|লো?)[?？]\\s*$')
/** In English, what is asked or wished for begins with that; in Bangla, whom it is about mostly comes before. */
const BEGINS_THERE = writtenSo(
  '^(?:(?:please|pls) )*(?:who|whose|whom|what|which|when|where|why|how|is|are|am|was|were|do|does|did|has|have|had|can|could|will|would|should|any|remind|tell|ask|approve|decline|reject|move|give|add|make|send|book|put|mark|push|shift|log|note|comment|leave|write|let|need|i|likhe|লিখে)(?![\\p{L}\\p{M}])',
)
/** Nobody asks several things around a pasted list, and each part of it would be read with all before it. */
const LONGEST = 1000
/** What message boxes say around a draft says how to help with it, and the draft itself asks nothing here. */
const HELPS_DRAFT = /^Help me with this message for .+?\. My draft: "/s
export const AWAY = writtenSo(
  "(?<!\\p{L})(?:can['’]?t|cannot|won['’]?t|will not|not) (?:be )?(?:come|coming|in)(?!\\p{L})",
  '|(?:a(?:sh?|i)te par(?:bo|tesi|chi|tas?i)|ash?bo|আসতে পার(?:বো?|ছি)|আসবো?) (?:na|না)(?![\\p{L}\\p{M}])',
)

const GAP = new RegExp(
  writtenSo(
    '[?？;।\\n]+\\s*|,\\s+|(?<=[\\p{L}\\p{M}\\d]{2})\\.\\s+|\\s+(?<!(?<!\\p{L})and\\s+)(?=(?:and|also|then|n|ar|r|ebong|আর|এবং)\\s)',
  ),
  'giu',
)

function asksOrWishes(typed: string) {
  const text = wordedAlone(typed)
  const words = wordsOf(text)
  return (
    words.length > 0 &&
    !(TELLS.test(text) && !/[?？]/u.test(text)) &&
    (isQuestion(text, words) || words.some(asks) || ASKS_OTHERWISE.test(text) || wishes(text))
  )
}

/** "People keep asking me when the money comes" */
const TELLS =
  /^(?:(?:people|everybody|they|he|she|i) (?!(?:need|want|have to)(?!\p{L}))|start with |(?:just|only) the )\p{L}/iu
const ASKS_OTHERWISE = writtenSo(
  '^any(?:body|one|thing)? |(?<![\\p{L}\\p{M}])(?:kobekar|kiser|কবেকার|কিসের|কীসের)(?![\\p{L}\\p{M}])',
  // "beton dite parbo to?", "bank e oto taka ase to?", "beton katbe naki"
  '|\\S+(?:b[eo]n?|ব(?:ো|েন?)?) (?:to|তো|naki|নাকি)[\\s?]*$|\\S+ (?:a[cs]h?h?e|আছে) (?:to|তো|naki|নাকি)[\\s?]*$',
  '|(?<![\\p{L}\\p{M}])(?:kono|কোনো?) (?:\\S+ ){1,4}(?:a[cs]h?e|আছে)[\\s?]*$',
  '|^(?=(?:\\S+ ){5}).*(?<![\\p{L}\\p{M}])(?:naki|নাকি)(?![\\p{L}\\p{M}])|^(?:\\S+ ){6,}(?:besh?i na kom|kom na besh?i|বেশি না কম|কম না বেশি)[\\s?]*$|^(?=(?:\\S+ ){3}).*(?<![\\p{L}\\p{M}])(?:kake|kara|(?:koy|koto) ?(?:din|ta|jon)|কাকে|কারা|(?:কয়|কত) ?(?:দিন|টা|জন))(?![\\p{L}\\p{M}])',
)
/** "When does cutting begin? Ask Tanvir": he reads all before it. */
const ASKS_ONLY = writtenSo(
  `^(?:(?:please|pls) )*ask (?!(?:why|when|what|where|who|how|if)(?!\\p{L}))${CALLED}[\\s.!]*$|^${CALLED} ?(?:ke|কে) (?:ji[gj]+[ea]sh?|জিজ্ঞেস|জিজ্ঞাসা) (?:kor|কর)(?:o|en|un|ো|েন|ুন)[\\s.!।]*$`,
)
/** Behind a question, it only says why they ask. */
export const NEEDS = /^\s*(?:i )?need (?!to(?!\p{L}))/iu
/** "Bank loan er jonno lagbe" only says what for. */
export const WANTS = writtenSo(
  '^(?:i )?(?:need|want) (?!to)|^(?!.*(?:jonn?[oe]|জন্য)).*(?<![\\p{L}\\p{M}])(?:chai|lagbe|চাই|লাগবে)[\\s.!।]*$',
)

/** Without what joins it to the things around it */
export const wordedAlone = (typed: string) =>
  comparable(inFull(typed))
    .replace(/[\s,;]+$/u, '')
    .trim()
    .replace(JOINED, '')
    .replace(IF_NOT, '')
    .replace(CAN_YOU, '')
    .replace(/ (?:k|re) (?=bol|jana)/iu, ' ke ')

export const JOINED = writtenSo('^(?:(?:and|also|then|n|ar|r|ebong|আর|এবং) )+')
/** "… and can you remind them" */
const CAN_YOU =
  /^(?:can|could|will) (?:you|u) (?=(?:please )?(?:remind|tell|message|nudge|chase|ping) (?:them|him|her)(?!\p{L}))/iu
export const unjoined = (part: string) => part.trim().replace(JOINED, '')
/** "Is it sent? Na pathaile …", "if not, …": a wish that hangs on the answer */
export const IF_NOT = writtenSo('^(?:na [a-z]+(?:i?le)|না [\\p{L}\\p{M}]+লে|if not)[\\s,]+')

export function wishes(typed: string) {
  const text = wordedAlone(typed)
  return [WANTS, LEAVE_FOR_ME, TAKES_LEAVE].some(wish => wish.test(text)) || isOrder(text)
}

export const isOrder = (text: string) => beginsWish(text) || tellsToChange({ text }) || ORDERS.test(text)

const ORDERS = writtenSo(
  '^(?:(?:please|pls) )*(?:(?:mark|push|shift|log|book|put|hand|note|comment) |(?:leave|add|write) an? (?:comment|note) )',
  '|(?<![\\p{L}\\p{M}])(?:likhe|লিখে) (?:rakh|d|রাখ|দ)\\S* \\S',
  // "deadline 11 tarikh dao", "mongolbar porjonto pichay dao", "shokale mone koraye dio"
  '|^(?!.*(?:chh?uti|leave|ছুটি))(?:\\S+ ){5,}(?:d(?:ao|aw|eo|io|en|in|iyen|iben)|kor(?:o|en|un)|(?:path|pich|sh?or)a(?:o|n)|দ(?:াও|িও|েন|িন|িয়েন|িবেন)|কর(?:ো|েন|ুন)|(?:পাঠ|পিছ|সর)া(?:ও|ন))(?: (?:please|pls|bhai|apa|to|তো))?[\\s.!।]*$',
  '|(?:ka(?:chh?|s)e|কাছে) (?:cha(?:o|n)|চা(?:ও|ন))[\\s.!।]*$|(?:te|তে) (?:bol|বল)(?:o|en|un|ো|েন|ুন)[\\s.!।]*$|^(?:(?:oke|take|ওকে|তাকে) )?(?:ji[gj]+[ea]sh?|জিজ্ঞেস|জিজ্ঞাসা) (?:kor|কর)(?:o|en|un|ো|েন|ুন)(?![\\p{L}\\p{M}])',
  // "my phone number changed to 01711223344"
  '|^(?:my|amar|আমার) [^?]*[\\d০-৯]{9,}[\\s.!।]*$',
  `|^${CALLED} ?${KE_BOLO}|(?<![\\p{L}\\p{M}])d[iy](?:ye|ya|a|e) (?:dao|den|din)(?![\\p{L}\\p{M}])`,
)

export const ASKS_OWN = writtenSo(
  "^(?:how (?:much|many)|when|what(?:['’]?s)?|which) .*(?<!\\p{L})(?:i|my)(?!\\p{L})",
  '|^(?:amar|ami|আমার|আমি) .*(?<![\\p{L}\\p{M}])(?:koto?|koy ?ta|koy ?din|koto ?din|kobe|kokhon|কত|কয়টা|কয়দিন|কয় দিন|কবে|কখন)(?![\\p{L}\\p{M}])',
)
export const LEAVE_FOR_ME = writtenSo(
  '^(?:(?:amake|amar|ekta|আমাকে|আমার|একটা) )*(?<kind>(?:(?:sick|casual|earned) )?(?:leave|chh?uti|ছুটি)) ?(?:(?:ta|টা|o|ও) )?(?:(?:di[ya]?[ea]|ni[ya]?[ea]|দিয়ে|নিয়ে) )?(?:d(?:ao|aw|en|in|io)|n(?:ao|en|in)|দাও|দেন|দিন|নাও|নেন|নিন)[\\s.!।]*$',
)

/** "… tahole 14 theke 16 feb annual leave nibo", "… i want to take the 14th off" */
const TAKES_LEAVE = writtenSo(
  "^(?:(?:so|then) )?i(?:['’]?d| would)? (?:want|like) to take .*(?:off|leave)$",
  '|(?<![\\p{L}\\p{M}])(?:leave|chh?uti|(?:ek|dui|tin|\\d) ?din|ছুটি|(?:এক|দুই|তিন|\\d) ?দিন) (?:n[ie]bo?|নিবো?|নেবো?)[\\s.!।]*$',
)

/** "… and why mostly?", "… last date kobe?": about nothing but what was asked first */
export const isBare = (part: string) =>
  !wishes(part) &&
  wordsOf(wordedAlone(part).replace(HANGS, '')).every(word => !saysMuch(word) || ENDS.test(word.typed))

/** "… and when is it to be finished?" is told by its last day. */
export const ENDS = writtenSo(
  '^(?:finish(?:ed)?|done|due|ends?|last|final|date|deadline|ready|most(?:ly)?|mainly|usually|again|sh?esh?|tarikh|sh?omoy|porjonto|abar|kotha',
  '|rules?|niyom|নিয়ম|sitting|holding|atke|আটকে|age|jeigul[ao]|oigul[ao]|par|পার|kor(?:a|ar|te)|else|total|altogether|minutes?|sh?athe|hate|ka(?:chh?|s)e|moddhe|theke|mot|dibe|pabe|kake|শেষ|তারিখ|সময়|পর্যন্ত|আবার|করার?|করতে|কথা|সাথে|হাতে|কাছে|মধ্যে|থেকে|মোট|দিবে|দেবে|পাবে|কাকে)$',
)
/** "… if not, when is it due?", "… na hole last date kobe?" */
export const HANGS = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:if(?: not)?|(?:[\\p{L}\\p{M}]+ ){1,2}(?:ho(?:i|y)?le|হলে))(?![\\p{L}\\p{M}])',
)

/** "… and when is she back?", "… and ask Kamal to do it": only the rest of the message tells what that is about. */
export function leans(thing: string) {
  const text = wordedAlone(thing)
  const isBehind = (pattern: RegExp, least: number) => {
    const { index } = pattern.exec(text) ?? {}
    return index !== undefined && wordsOf(text.slice(0, index)).filter(isTelling).length < least
  }
  const words = wordsOf(text)
  return (
    isBare(thing) ||
    (words.length <= 3 && !words.some(asks)) ||
    [text, comparable(thing).trim().replace(JOINED, '')].some(said => GOES_ON.test(said)) ||
    isBehind(SHE, 1) ||
    isBehind(OF_BEFORE, 2)
  )
}

const isTelling = (word: Word) => saysMuch(word) && !/^(?:much|many)$/.test(word.typed)
const SHE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:they|their|he|she|him|her|his|oke|[ou]nar|ওনার|উনার|take|ওকে|তাকে|তার|ওর|সে)(?![\\p{L}\\p{M}])|^(?:tar|or|o|she) ',
)
const OF_BEFORE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that(?=[^\\p{L}]*$| (?:is|was|day|one|time|week|month)(?!\\p{L}))|(?:which|what) ones|those|these|them|(?<!(?:is|are|was|were) )there|then|same|each|[eo]i?ta(?:r|ke)?|sh?eta(?:r|ke)?|oigula|egula|ogula|tader|oder|tara|ora|(?:[oe]i|sh?ei) (?:sh?omoy|\\d? ?din)|pura(?:ta)?|puro(?:ta)?|পুর[োা](?:টা)?|[এওস]ে?টা(?:র|কে)?|তাদের|ওদের|তারা|ওরা)(?![\\p{L}\\p{M}])',
)
const GOES_ON = writtenSo(
  '^(?:likhe|লিখে|if|else|otherwise|or|but|na hole|না হলে|কিন্তু|kintu)(?![\\p{L}\\p{M}])',
  // "which papers expire and who do I remind?"
  '|^whom? (?:do|should|must|can) i (?:have to )?(?:remind|push|chase)(?=[^\\p{L}]*$)',
  // "who hasn't finished and is already late?", "which bills are due and which are overdue?"
  '|^(?:which )?(?:is|are|was|were|has|have) (?:still|also|already|now|not|late|over|due|overdue)(?!\\p{L})',
  // thanks, and what for
  '|(?<![\\p{L}\\p{M}])(?:good job|well done|thanks?|sorry|dhonn?obad|ধন্যবাদ)(?![\\p{L}\\p{M}])',
)

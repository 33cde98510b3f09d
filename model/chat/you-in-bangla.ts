import { isSomebody } from './others-named'
import { WHENS } from './request-in-bangla'

/**
 * "Kalke or chuti", "uni jeno thaken", "buyer onake khujchilo": how that reads to whoever it is about. Two ways where somebody else may be
 * meant, none where its verb can't be said to them, and nothing at all where no word in it means the reader. Several people are “tara”.
 * Whoever is named `earlier` may be meant as well.
 */
export function youInBangla(
  typed: string,
  names: string[],
  isToSeveral = false,
  earlier = '',
): string[] | undefined {
  const said = typed.normalize('NFC')
  const isNamed = (text: string) => namesOne(text, names, isToSeveral)
  const parts = said.split(BETWEEN)
  const read = parts.map((part, place): Read => {
    const before = `${earlier} ${parts.slice(0, place).join('')}`
    return place % 2
      ? { text: part }
      : asYours(part, {
          ...{ isToSeveral, isNamed, said },
          isNamedBefore: isNamed(before),
          isFamiliar: !isHonoured(before) && ENDS_FAMILIAR.test(before),
        })
  })
  const meant = read.flatMap(({ is }) => is ?? [])
  if (!meant.length) return undefined
  if (meant.includes('unsayable')) return []
  const yours = read.map(({ text }) => text).join('')
  return meant.includes('either') ? [yours, said] : [yours]
}

interface Read {
  text: string
  is?: 'reader' | 'either' | 'unsayable'
}

interface Around {
  isToSeveral: boolean
  isNamed(text: string): boolean
  isNamedBefore: boolean
  /** "Babul beshi kotha bole": nobody who is spoken of so becomes “uni” in the next breath */
  isFamiliar: boolean
  said: string
}

/** "Kal tar chuti lagbe" with the name of whom it is about */
export function namedInBangla(typed: string, name: string) {
  const said = typed.normalize('NFC')
  const parts = said.split(BETWEEN)
  for (const [place, part] of parts.entries()) {
    const [found] = place % 2 ? [] : theirsIn(part, said, false)
    if (!found) continue
    const { as, early, rest, isLatin } = found
    if (namesOne(parts.slice(0, place).join('') + early, [], false)) return undefined
    const [of, to] = isLatin ? [/[aeiou]$/i.test(name) ? ' r' : ' er', ' ke'] : ['-এর', '-কে']
    return parts.with(place, early + name + { who: '', whose: of, whom: to }[as] + rest).join('')
  }
  return undefined
}

function asYours(part: string, around: Around): Read {
  const { isToSeveral, isNamed, said } = around
  for (const { as, word, early, rest, isLatin } of theirsIn(part, said, isToSeveral)) {
    const isOther = !(around.isFamiliar && HONOURS.test(word))
    const isNamedBefore = around.isNamedBefore && isOther
    const isOrder = as === 'who' && (SO_THAT.test(rest) || SO_THAT_BEFORE.test(early) || SHALL_DO.test(rest))
    // "Hasina ke tar leads diben" are hers; of "Hasina or jaygay boshbe", it may be either's, and nobody asks for themselves
    const isOfOther = isNamed(early) ? WITH_ENDING.test(early) : isNamedBefore && !isOrder
    // "jahanara nai, or line 2 te jete hobe": whoever is told to may well be the one who has to
    const isTheirTask = hasToDo(as, early, rest)
    if (isOfOther && !isTheirTask) continue
    // “oke phone diben”: nobody is to ring themselves
    if (FIRST.test(early) && (as === 'whom' || WITH_THEM.test(rest)) && ORDERS.test(rest))
      return { text: part, is: 'unsayable' }
    const does = as === 'who' ? withVerb(rest, isLatin) : rest
    if (does === undefined) return { text: part, is: 'unsayable' }
    const isSure =
      as === 'who'
        ? !isNamedBefore &&
          (isTheirTask || (!isNamed(early) && (isOrder || !isOther || IF_DONE.test(rest) || ASKS.test(part))))
        : as === 'whom' ||
          (isTheirTask && OF_THING.test(early) ? !isNamedBefore : !isNamed(early) && !isOfOther)
    const text = early + YOU[as][isToSeveral ? 'several' : 'one'][isLatin ? 0 : 1] + does
    const next = asYours(text, around)
    return { text: next.text, is: isSure ? (next.is ?? 'reader') : 'either' }
  }
  return { text: part }
}

/** "Or line 2 te jete hobe", "Sumir machine ta or chalate hobe", "সুমির কাজটা ও করবে", but "Hasina ke tar taka dite hobe" */
const hasToDo = (as: keyof typeof YOU, early: string, rest: string) =>
  as === 'who'
    ? OF_THING.test(early) && WILL_DO.test(rest)
    : HAS_TO.test(rest) && !WITH_THEM.test(rest) && !TO_OTHER.test(early)

/** Each of the words in a part of a sentence that may mean the reader */
const theirsIn = (part: string, said: string, isToSeveral: boolean) =>
  (isToSeveral ? OF_SEVERAL : OF_ONE).flatMap(({ as, pattern }) =>
    [...part.matchAll(pattern)].flatMap(({ 0: word, index }) => {
      const [early, rest] = [part.slice(0, index), part.slice(index + word.length)]
      const isMeant =
        as !== 'who' ||
        FIRST.test(early) ||
        hasToDo(as, early, rest) ||
        (SO_THAT_BEFORE.test(early) && !THAT_ONE.test(rest)) ||
        (SURELY_WHO.test(word) && ASKS.test(part) && !THAT_ONE.test(rest))
      return isMeant && (isBangla(said) || !LIKE_ENGLISH.test(word)) && !isOtherWord(early, word, rest)
        ? { as, word, early, rest, isLatin: /^[a-z]/i.test(word) }
        : []
    }),
  )

const YOU = {
  who: { one: ['apni', 'আপনি'], several: ['apnara', 'আপনারা'] },
  whose: { one: ['apnar', 'আপনার'], several: ['apnader', 'আপনাদের'] },
  whom: { one: ['apnake', 'আপনাকে'], several: ['apnader', 'আপনাদের'] },
}
const patternsOf = (they: Record<keyof typeof YOU, string>) =>
  (['whom', 'whose', 'who'] as const).map(as => ({
    as,
    pattern: new RegExp(`(?<!\\S)(?:${they[as]})(?=\\s|$)`.normalize('NFC'), 'giu'),
  }))
const OF_ONE = patternsOf({
  who: 's(?:he|hey|ey|e)|uni|tini|o|সে|উনি|তিনি|ও',
  whose: 'tar|unar|onar|or|তার|তাঁর|উনার|ওনার|ওর',
  whom: 'take|oke|unake|onake|তাকে|তাঁকে|ওকে|উনাকে|ওনাকে',
})
const OF_SEVERAL = patternsOf({
  who: 'tara|ora|unara|onara|তারা|ওরা|উনারা|ওনারা',
  whose: 'tader|oder|unader|onader|তাদের|ওদের|উনাদের|ওনাদের',
  whom: '(?:tader|oder|unader|onader) ?ke|(?:তাদের|ওদের|উনাদের|ওনাদের) ?কে',
})

const LIKE_ENGLISH = /^(?:or|o|take|she)$/i
/** Words that no English sentence has; “golam” and “islam” are names */
const isBangla = (text: string) =>
  /[\u0980-\u09ff]|(?<!\p{L})(?:[ae]r|kal(?:ke)?|aj(?:ke)?|porshu|theke|jeno|kor(?:e|te)|(?:bosh?|aa?sh?|dekh|thak|di|ni|je|bol|rakh|chala|patha)te|hobe|lagbe|a[cs]h?e|nai|nei|kina|chh?uti|kaj|keno|koto|kobe|kokhon|diye|niye|sh?athe|moddhe|jonno|ekhon|ami|amar|amake|(?!(?:gol|isl|sal|kal|al)am(?!\p{L}))\p{L}{2,}(?:b(?:en?|o)|[cs]he|lam))(?!\p{L})/iu.test(
    text,
  )
/** "5 tar moddhe", "kal or porshu", "kal o porshu", "line 2 or 3" */
const isOtherWord = (early: string, word: string, rest: string) =>
  (/^tar$/i.test(word) && /[\d০-৯] ?$/u.test(early)) ||
  (/^or$/i.test(word) &&
    // "or 2 ta machine dekhte hobe"
    !(HAS_TO.test(rest) && !early.trim()) &&
    (/^ \d/.test(rest) || WHEN_NEXT.test(rest))) ||
  (/^(?:o|ও)$/iu.test(word) && WHEN_BEFORE.test(early) && WHEN_NEXT.test(rest))
const WHEN_BEFORE = new RegExp(`(?:^|\\s)${WHENS}\\s+$`.normalize('NFC'), 'iu')
const WHEN_NEXT = new RegExp(`^ ${WHENS}(?![\\p{L}\\p{M}])`.normalize('NFC'), 'iu')
/** "Sumi o ashbe" is about her as well. */
const FIRST = new RegExp(
  `^(?:(?:${WHENS}|je|jodi|keno|kokhon|kobe|যে|যদি|কেন|কখন|কবে)\\s+)*$`.normalize('NFC'),
  'iu',
)
const WITH_THEM = new RegExp(
  '^ (?:sh?ath?e|songe|kach?h?e?|theke|jonn?o|bash?ay|সাথে|সঙ্গে|কাছে?|থেকে|জন্য|বাসায়)(?![\\p{L}\\p{M}])'.normalize(
    'NFC',
  ),
  'iu',
)
const ORDERS = /(?:b(?:en|an)|te parb?e|বেন|তে পারবে)[^\p{L}\p{M}]*$/iu
/** "Kapor ta se dekheche kina", but "se din" is that day */
const SURELY_WHO = /^(?:se|uni|tini|সে|উনি|তিনি)$/iu
const THAT_ONE =
  /^ (?:din|rat|sh?omoy|bochh?or|mash|kotha|jonn?o|karone|khetre|rokom|moto|দিন|রাত|সময়|বছর|মাস|কথা|জন্য|কারণে|ক্ষেত্রে|রকম|মতো?)(?![\p{L}\p{M}])/iu
const HAS_TO = /(?:te (?:hobe|hoibo|lagbe)|তে (?:হবে|লাগবে))[^\p{L}\p{M}]*$/iu
const TO_OTHER = /(?:ke|কে)\s+(?:\S+\s+)*$/iu
/** "Sumir kaj ta", "জাহানারার মেশিনটা" */
const OF_THING = /(?:r|র)\s+\S+?\s?(?:ta|gul[ao]|টা|গুল[োা])\s+$/iu
const WILL_DO = new RegExp(
  '^ (?:kor|chala|dekh|sh?amla|ni|ne)be[^\\p{L}\\p{M}]*$|^ (?:কর|চালা|দেখ|সামলা|নি|নে)বে[^\\p{L}\\p{M}]*$'.normalize(
    'NFC',
  ),
  'iu',
)
const SO_THAT = /^ (?:jeno|jano|যেন) /iu
/** "Hajira ta jeno o dekhe" */
const SO_THAT_BEFORE = /(?<!\S)(?:jeno|jano|যেন) $/iu
const ASKS =
  /(?<![\p{L}\p{M}])(?:ki ?na|ki|keno|kokhon|kobe|koto|koyta|jodi|কি ?না|কি|কেন|কখন|কবে|কত|কয়টা|যদি)(?![\p{L}\p{M}])/iu

const JOINS = 'ar|kintu|tai|karon|tahole|taile|nahole|noile|naki|আর|কিন্তু|তাই|কারণ|তাহলে|নাহলে|নইলে|নাকি'
/** Of “apa ke ar call na dey”, “ar” is “any more”: nobody ends a clause with whom. */
const NOT_BEHIND_WHOM = '(?<!\\ske|(?<!থা|ডা)কে)'
const BETWEEN = new RegExp(
  `(\\s*[,;।.!?]+\\s+|${NOT_BEHIND_WHOM}\\s+(?=(?:${JOINS})\\s)|(?<=${NOT_BEHIND_WHOM}\\s(?:${JOINS})|\\s(?:je|যে))\\s+)`.normalize(
    'NFC',
  ),
  'iu',
)

const HONOURS = /^(?:uni|tini|[uo]na(?:r|ke)|উনি|তিনি|তাঁ(?:র|কে)|[উও]না(?:র|কে))$/iu
const isHonoured = (before: string) =>
  /(?<![\p{L}\p{M}])(?:apa|apu|sir|madam|bh?ai|vai|আপা|আপু|স্যার|ম্যাডাম|ভাই)(?![\p{L}\p{M}])/iu.test(before)
/** What is there or has happened says it of a thing as well. */
const ENDS_FAMILIAR =
  /(?<![\p{L}\p{M}])(?:bosh?e|dariye|বসে|দাঁড়িয়ে) (?:a[cs]h?h?e|আছে)[^\p{L}\p{M}]*$|(?<![\p{L}\p{M}])(?!(?:a[cs]h?h?e|hobe|lagbe|(?:ho|ge)\p{L}*e|আছে|হবে|লাগবে|হ(?:য়ে|ই)ছে|গেছে)[^\p{L}\p{M}])(?:\p{L}{2,}e|[\u0980-\u09ff]{2,}(?:ছে|বে|লে|রে))[^\p{L}\p{M}]*$/iu

/** "Uni approve korle pathabo", "uni ashle bhalo hoy": what they do is all said in the condition. */
const IF_DONE =
  /^(?:\s\S+){0,4}?\s(?:(?:kor|di|ni|ge|par|chai|bol|dekh|thak|patha|jana|ho|ash|ai|bujh|likh|dak|rakh|an)le|(?:কর|দি|নি|গে|পার|চাই|বল|দেখ|থাক|পাঠা|জানা|হ|আস|এ|বুঝ|লিখ|ডাক|রাখ|আন)লে)\s(?:.*\s)?(?:\p{L}*(?:bo|[cs]h?h?i)|hoy|hobe|lagbe|[\u0980-\u09ff]+(?:বো?|ছি)|হয়|হবে|লাগবে)(?:\s(?:na|না))?[\s.!।]*$/iu
/** "Se eka jak", "সে শুরু করুক" */
const SHALL_DO = /\s(?:ja|di|ni|kha|\p{L}{2,}u|যা|দি|নি|খা|[\u0980-\u09ff]+ু)(?:k|ক)[\s.!।]*$/iu

/** "Kal ashbe" is “kal ashben” to whoever reads it. */
function withVerb(rest: string, isLatin: boolean) {
  if (IF_DONE.test(rest)) return rest
  if (SHALL_DO.test(rest)) return rest.replace(/[kক](?=[^\p{L}\p{M}]*$)/iu, isLatin ? 'n' : 'ন')
  const { early = '', verb = '', late = '' } = VERB_LAST.exec(rest)?.groups ?? {}
  if (NO_ENDING.test(verb)) return rest
  // “day” is spelled as it sounds
  if (/^[dn]ay$/i.test(verb)) return `${early}${verb.slice(0, 1)}en${late}`
  const [, stem, end = ''] = (isLatin ? ENDS : ENDS_IN_BANGLA).exec(verb) ?? []
  if (!stem) return /(?:n|ন)$/i.test(verb) ? rest : undefined
  const asked = isLatin ? (POLITE[end.toLowerCase()] ?? 'n') : (POLITE[end] ?? 'ন')
  return early + stem + asked + late
}
/** "She is late", "she is in charge" */
const NO_ENDING = new RegExp(
  '^(?:late|free|online|fine|sure|te|da[yi]+tt?[eo]|দায়িত্বে)$'.normalize('NFC'),
  'iu',
)
const NO_VERB = `${WHENS}|na|nai|ni|ki ?na|ki|না|নাই|নি|কি ?না|কি`
const VERB_LAST = new RegExp(
  `^(?<early>.*\\s)(?!(?:${NO_VERB})(?![\\p{L}\\p{M}]))(?<verb>[\\p{L}\\p{M}]+)(?<late>(?:\\s+(?:${NO_VERB}))*[\\s.?!।]*)$`.normalize(
    'NFC',
  ),
  'isu',
)
/** What stands in the place of some endings */
const POLITE: Record<string, string> = { lo: 'len', ni: 'nni', ল: 'লেন', লো: 'লেন', নি: 'ননি' }
const ENDS = /^(\p{L}+?(?:e(?=$|ni$)|[aeo](?=y$)|(?=lo$)))(y|lo|ni)?$/iu
const ENDS_IN_BANGLA = new RegExp(
  '^([\\p{L}\\p{M}]+?(?:ে(?=$|নি$)|[াে](?=য়$)|(?=লো?$)))(য়|লো?|নি)?$'.normalize('NFC'),
  'u',
)

/** Whether somebody is named whom such a word may mean: one for “se”, more for “tara” */
function namesOne(text: string, names: string[], areMany: boolean) {
  return text.split(/[^\p{L}\p{M}]+/u).some(word => {
    const [, stem = '', many] = WORD.exec(word.toLowerCase()) ?? []
    // “Mahmuder” and “মাহমুদের” are one man, though “-der” mostly speaks of several
    const isCalled = (one: string) => names.some(name => name.toLowerCase() === one.toLowerCase())
    if (!areMany && many && (isCalled(word) || isCalled(word.replace(/e?r$/i, '')))) return true
    const isOne = [word, stem].some(one => isSomebody(one) || SOMEBODY.test(one) || isCalled(one))
    return isOne && areMany === Boolean(many)
  })
}
const WORD =
  /^([\p{L}\p{M}]{2,}?)(?:(e?der|e?ra|gul[ao]|s|দের|েদের|েরা|রা|গুলো|গুলা)(?:ke|কে)?|e?r|ke|e|ের|র|কে|ে)?$/iu
const SOMEBODY = new RegExp(
  [
    '^(?:m[ae]ye|chh?ele|ma|baba|abba|amma|bh?ai|vai|bon|jamai|bou|sh?ami|stri|chacha|mama|khala|lok|manush|bacha|bachcha|daktar|mistri|malik',
    '|মেয়ে|ছেলে|মা|বাবা|আব্বা|আম্মা|ভাই|বোন|জামাই|বউ|স্বামী|স্ত্রী|চাচা|মামা|খালা|লোক|মানুষ|বাচ্চা|ডাক্তার|মিস্ত্রি|মালিক',
    '|বায়ার|কাস্টমার|ক্লায়েন্ট|ড্রাইভার|অপারেটর|হেলপার|মেকানিক|সুপারভাইজার|ম্যানেজার|গার্ড|অডিটর|ইন্সপেক্টর|সাপ্লায়ার)$',
  ]
    .join('')
    .normalize('NFC'),
  'iu',
)
/** "Hasina ke", "Hasinar sathe" */
const WITH_ENDING = /(?:ke|(?:e?r|er) \S+|কে|(?:ের|র) \S+)\s+(?:\S+\s+)*$/iu

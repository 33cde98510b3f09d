import type { WorkItem } from '../../../../model/projects/work'
import { JOBS_CALLED, JOBS_IN_BANGLA } from '../../../people'
import type { Turn } from '../engine'
import { isKnownWord } from '../learned'
import { POLITE } from '../reading/ke-bolo'
import { asks, comparable, denies, saysMuch, type Word, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { keyToldIn } from './item-named'
import { isCalledOtherwise, isOneWord, isTelling, spellingsOf } from './work-asked'

/** What somebody said, with the key of the work that it may be about in the place of what they called it. */
interface ByKey {
  key: string
  title?: string
  text: string
  /** whether most of what was said stands in its title */
  isMost?: boolean
}

/**
 * "Hand the packing list to Sajid", "সুঁই অর্ডারের কাজটা শিরিনকে দাও": people call their work by a word or two of its title. All that may be meant, each
 * with its key, by which whatever can be told of an item or done with it is heard.
 */
export async function workByKey(thinking: Thinking): Promise<ByKey[]> {
  const { call, request } = thinking
  const { text, words } = request
  if (HAS_KEY.test(text) || words.length > MOST_READ) return []
  // what is written there names no work
  const end = WRITTEN.exec(text)?.[0].length ?? text.length
  const said = words
    .filter(word => word.at < end && isTelling(thinking, word) && !JOINS.test(word.typed))
    .slice(0, MOST_SAID)
  const spellings = [...new Set(said.flatMap(spellingsOf))].filter(one => one.length < LONGEST)
  if (!spellings.length) return []
  const items = (await call.ask('projects.issues', {
    // what is over is only asked after
    doneDays: request.isQuestion ? LATELY : 0,
    saying: [spellings.slice(0, MOST_SPELLINGS)],
  })) as WorkItem[]
  // "who is the slowest on the sixth floor?" is asked of that project, and not of the cable to it
  const { projects } = await call.ask('projects.boot')
  const places = projects.flatMap(({ name }) => wordsOf(comparable(name)))
  const isPlace = (word: Word) => places.some(one => isOneWord(word, one))
  const named = items.flatMap(item => {
    const held = heldIn(item.title, said, request)
    const [one, ...more] = held?.held ?? []
    if (
      one &&
      !more.length &&
      isCalledOtherwise(thinking, one, [...wordsOf(comparable(item.title)), ...places])
    )
      return []
    return held && !held.held.every(isPlace) ? { item, ...held } : []
  })
  const most = Math.max(0, ...named.map(({ held }) => held.length))
  const alike = named.filter(({ held }) => held.length === most)
  // of two that may be called so, people speak of their own
  const own = alike.filter(({ item }) => item.assigneeId === call.me.id)
  // "what does Rubel need before he can start cutting?" has a word of many titles
  // "the vessel booking er ki obostha, buyer kichu janaise?" names it in the first half alone
  const halfOf = ({ at }: Word) => text.slice(0, at).split(/[,;?।]/).length
  const [held] = alike[0]?.held ?? []
  const beside = held ? said.filter(word => halfOf(word) === halfOf(held)) : said
  const isMost = 2 * most > beside.length
  // "who replaced Jubayer?", "and cutting?": one word that much else is called by names no work
  const isItsOwn = ([word]: Word[]) =>
    word !== undefined && !word.isPast && !isKnownWord(thinking.index, word)
  const isTold = !request.isQuestion && !words.some(word => denies(word) || asks(word))
  return (own.length ? own : alike).slice(0, MOST_ALIKE).flatMap(({ item: { key, title }, held, isDone }) => {
    const [first, last] = [held[0], held.at(-1)]
    if (!first || !last || OF_PROJECT.test(text.slice(last.end)) || isJobOfStranger(thinking, last)) return []
    if (TITLE_BEFORE.test(text.slice(0, first.at))) return []
    const before = text.slice(0, first.at).replace(POLITELY_THEIRS, '').replace(ITS, '')
    const after = text.slice(last.end).replace(THE_WORK, '').replace(THEN_IT, key)
    const isNamed = isMost && (held.length > 1 || isItsOwn(held))
    return {
      key,
      title,
      isMost: isNamed,
      text:
        isDone && isTold
          ? `${key} is done`
          : // "the generator offers, push it to Thursday" names it once
            before || !/^\s*[,;:.]/.test(after) || !after.includes(key)
            ? `${before}${key}${after}`
            : after.replace(/^[\s,;:.]+/, ''),
    }
  })
}

/** "The new operator Rahima Begum starts on Sunday" speaks of her, and not of the training of new operators. */
function isJobOfStranger({ index, request: { words, days } }: Thinking, last: Word) {
  const next = words[words.indexOf(last) + 1]
  return (
    JOB.test(last.typed) && next?.at === last.end + 1 && !isKnownWord(index, next) && !isAmong(days, next)
  )
}
const JOB = writtenSo(`^(?:${[JOBS_CALLED, ...Object.keys(JOBS_IN_BANGLA)].join('|')})$`)

/** "When is the training to be done?", "2 din beshi dao", "ota robibar e korbo": the only item that was just told of. */
export function workToldByKey({ request }: Thinking, { messages }: Turn): ByKey[] {
  const key = keyToldIn(messages)
  if (!key || HAS_KEY.test(request.text)) return []
  const text = request.text.replace(OK_FIRST, '')
  return [{ key, text: IT.test(text) ? text.replace(IT, key) : `${key} ${text}` }]
}

/** Those words of a title that were said close together; what is to be done with it, such as “order”, names no work. */
function heldIn(title: string, said: Word[], { text, words }: Thinking['request']) {
  const own = wordsOf(comparable(title))
  const isIn = (word: Word, one: Word) =>
    isOneWord(word, one) || (word.stem.length > FEW_LETTERS && one.typed.startsWith(word.stem))
  const isNear = (one: Word, other?: Word) =>
    other !== undefined &&
    Math.abs(words.indexOf(one) - words.indexOf(other)) <= MOST_STEPS &&
    !/[,;:.!?]/.test(text.slice(Math.min(one.end, other.end), Math.max(one.at, other.at)))
  const [verb] = own
  const isVerb = (word: Word) => verb !== undefined && isIn(word, verb)
  // "send flowers to Sumi" begins with what is to be done
  const isOrder = (word: Word) => isVerb(word) && !words.slice(0, words.indexOf(word)).some(saysMuch)
  const isNamed = (word: Word) => !isOrder(word) && !DOES_IT.test(text.slice(word.end))
  const all = said.filter(word => (isVerb(word) || isNamed(word)) && own.some(one => isIn(word, one)))
  const held = all.filter(
    (word, place) => all.length === 1 || [all[place - 1], all[place + 1]].some(one => isNear(word, one)),
  )
  // "delete the spring shirt costing" is none for the spring polo
  const [from = 0, to = 0] = [held[0]?.at, held.at(-1)?.end]
  const isOther = said.some(word => word.at > from && word.end < to && !held.includes(word))
  return held.some(isNamed) && !isOther
    ? { held, isDone: held.length > 1 && held.some(word => word.isPast && isVerb(word)) }
    : undefined
}

const HAS_KEY = new RegExp(`(?<![\\p{L}\\p{N}-])${CODE}(?![\\p{N}-])`, 'iu')
const [MOST_READ, MOST_SAID, MOST_SPELLINGS, LONGEST, MOST_ALIKE] = [30, 8, 30, 24, 3]
const [MOST_STEPS, FEW_LETTERS, LATELY] = [3, 4, 30]

const JOINS = /^(?:before|after|until|while|during|without|between)$/

/** "Comment there: waiting for the carton sizes" */
const WRITTEN = writtenSo('^[^:?]*(?:comment|note|write|reply|likh|লিখ|লেখ|কমেন্ট|নোট)[^:?]*:')

/** "Set up …", "cut 800 …", "check the …": what somebody does there names nothing. */
const DOES_IT = /^ (?:the|an?|my|our|his|her|it|them|up|out|more|some|all|\d)(?!\p{L})/iu

/** "The", "his", "Babul's" */
const ITS = writtenSo(
  "(?:(?<![\\p{L}\\p{M}])(?:the|my|our|his|her|their|that|this|amar|amader|tar|[eo]r|আমার|আমাদের|তার|ওর|[\\p{L}]+['’]s|[\\p{L}\\p{M}]{3,}(?: er| এর|ের)) )+$",
)
/** "Nadia apu er collar er kaj" */
const POLITELY_THEIRS = writtenSo(`(?<![\\p{L}\\p{M}])[\\p{L}\\p{M}]{3,} ${POLITE} ?(?:er|r|এর|ের|র) $`)
/** "One", "er kaj ta", "boshanor kaj" */
const THE_WORK = writtenSo(
  '^(?: (?:one|task|item|job|thing|work|list|booking)s?(?!\\p{L}))+',
  '|^(?: ?(?:er|r|এর|ের|র))?(?: (?!ami|আমি)[\\p{L}\\p{M}]{2,12}(?:ar|or|ার|োর))? (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)?(?:y|য়)?(?![\\p{L}\\p{M}])',
  // "chobi tola shesh"
  '|^ [\\p{L}\\p{M}]{2,10}(?:a|no|া|ানো)(?= (?:sh?esh|done|শেষ|ডান)(?![\\p{L}\\p{M}]))',
  // "collar er ta hoye gese"
  '|^(?: ?(?:er|r|এর|ের|র))? ?(?:ta|gul[ao]|টা|গুলো|গুলা)(?:te|y|তে|য়)?(?![\\p{L}\\p{M}])',
)
/** "Close the repair the fans task" isn't about cleaning them. */
const TITLE_BEFORE = /(?<!\p{L})(?:the|my|our) \p{L}+ (?:the|my|our) $/iu

/** "Delete the sixth floor project" is about none of its items. */
const OF_PROJECT = writtenSo('^ ?(?:er |এর )?(?:project|প্রজেক্ট|প্রকল্প)(?![\\p{L}\\p{M}]*(?:er|ের) )')

/** "…, mark it as blocked" */
const THEN_IT =
  /(?<=[,;.] (?:(?:so|and|please|pls) )*(?:mark|set|move|push|give|close|put) )(?:it|that)(?!\p{L})/iu

const OK_FIRST = writtenSo(
  '^(?:(?:ok|oke|okay|accha|achha|thik ac?h?e|and|so|then|ar|আচ্ছা|ঠিক আছে|ওকে|আর)[\\s,]+)+',
)
const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:on there|there|it|that|[eo]i?ta|sh?eta|[এও]ই?টা|সেটা|(?:ok|sek|ek)hane|(?:ও|সে|এ)খানে)(?![\\p{L}\\p{M}])',
)

/*
 * Finds the purpose of a payment by cutting away what is recognised. Days and amounts are first
 * replaced by a mark; then the order to write it down goes, then payment verbs, marks, names and
 * places, and last the loose ends. The two order patterns also serve to tell whether a text asks
 * for an entry at all.
 */
import { numbersSaid } from '../../../model/numbers-said'
import { upperFirst } from '../../../model/words'
import { clockOn, daysIn, writtenSo } from '../../assistant'

/**
 * "Courier for the Shapla samples" of "paid 3200 cash to the courier today for the shapla samples, book it": what an entry was for, as
 * others read it in the books. How much, when, from where and with whom (`named`) have fields of their own.
 */
export function noteOf(said: string, { today, named }: { today: string; named: string[] }) {
  const text = said.normalize('NFKC')
  const days = daysIn(text, { ...clockOn(today), tense: 'past' }).filter(({ from, to }) => from === to)
  // Without taka beside it, a number below 50 stays: of “5 chairs …, 12,000 from the bank”, only
  // 12,000 is cut.
  const amounts = numbersSaid(text, days).filter(
    ({ isAmount, isTaka, value = 0 }) => isAmount && (isTaka || value >= FEW),
  )
  // Replaced from last to first, as each cut changes the length and would shift the positions of
  // those behind it.
  const marked = [...days, ...amounts]
    .sort((one, other) => other.at - one.at)
    .reduce((left, { at, end }) => `${left.slice(0, at)}${MARK}${left.slice(end)}`, text)
  // Signs become `.`, which matches any one character, so a bracket in a name can't break the
  // pattern.
  const names = named.map(name => name.normalize('NFKC').replace(/[^\p{L}\p{M}\p{N}\s]/gu, '.'))
  const told = writtenSo(`${APART}(?:${[PAID, fieldsWith(names)].join('|')})${ENDS}`)
  // “book ¤ for tea and snacks, paid ¤ from the cash box” becomes “for tea and snacks,” and then
  // “tea and snacks”. Trimming after each part lets the next `^` and `$` meet the text's real
  // ends.
  const rest = [ORDER_FIRST, ORDER_LAST, new RegExp(told, 'giu'), ...LOOSE].reduce(
    (left, part) => left.replace(part, ' ').replace(/\s+/g, ' ').trim(),
    marked,
  )
  return upperFirst(rest.replaceAll(/ (?=[,.;।])/g, '').slice(0, LONGEST))
}

/** "Add expense 450: printer paper", "…, hishabe tulo": the order alone says that it belongs into the books. */
export const ordersEntry = (text: string) =>
  [ORDER_FIRST, ORDER_LAST].some(order => OF_BOOKS.test(order.exec(text)?.[0] ?? ''))
const OF_BOOKS =
  /expen[cs]e|cost|payment|entry|book|account|ledger|kh?[ao]ro?[cs]|hish?ab|khata|খরচ|হিসাব|খাতা|এন্ট্রি/iu

const LONGEST = 300
/** Fewer are things: "5 chairs" */
const FEW = 50
/** Stands for a day or an amount. */
const MARK = '¤'
/**
 * `\b` knows no Bangla letters, so these are the word edges; vowel signs count through `\p{M}`.
 */
const [APART, ENDS] = ['(?<![\\p{L}\\p{M}\\p{N}])', '(?![\\p{L}\\p{M}\\p{N}])']

const fieldsWith = (names: string[]) =>
  [
    `(?:(?:on|of|৳|tk\\.?|taka|bdt) ?)*${MARK}(?: ?(?:/-|takar?|tk|bdt|টাকার?|morning|evening|sh?okale|bikale|সকালে|বিকালে))*`,
    'this morning|just now|ektu age|একটু আগে',
    `(?:(?:from|in|by|with|via|through|to|into|out of) )?(?:(?:the|our|office|factory) )*(?:${[...names, ...PLACES].join('|')})(?: (?:transfer|account|bh?ai|vai|apa|apu|sir|ভাই|আপা|স্যার))?(?: ?(?:er|ের))?(?: ?(?:theke|diye|ke|re|e|te|থেকে|দিয়ে|কে|রে|ে|তে))?`,
  ].join('|')
/** “Bank e jete” is what it was for. */
const PLACES = [
  '(?:petty )?cash(?: ?box)?',
  'bank(?! (?:charge|fee|loan|interest|e (?:ja|je)|ja|je)|-)(?<!(?:to|at) (?:the )?bank)(?: account)?',
  'bkash(?! charge)|nagad|rocket|nogod|cheque|check',
  'ক্যাশ(?: ?বা?ক্স)?|ব্যাংক(?!ে (?:যা|যে))|বিকাশ|নগদ|চেক',
]
const PAID = [
  "(?:(?:i|we|ami|amra|আমি|আমরা)(?:[’']ve| have| just)* )?(?:paid|spent|gave|bought|purchased|sent|deposited)(?: (?:for|to))?(?: the)?",
  '(?:i|we|ami|amra|আমি|আমরা)',
  '(?:khoroch |dite |খরচ |দিতে )?(?:di(?:lam|si|chh?i|y?e?chh?i)|kin(?:lam|si|e?chh?i)|kor(?:lam|si|e?chh?i)|ho(?:lo|ise|y?e?chh?e)|ge(?:lo|se|chh?e)|দি(?:লাম|ছি|য়েছি)|কিন(?:লাম|ছি|েছি)|কর(?:লাম|ছি|েছি)|হ(?:লো|য়েছে|ইছে)|গে(?:লো?|ছে))',
  '(?:dewa|deya|kena|দেওয়া|কেনা) (?:holo|hoi?se|hoye?chh?e|হলো|হয়েছে|হইছে)',
].join('|')

const ASK = '(?:(?:and|please|pls|plz|can you|could you) )*'
const WRITE = '(?:put|enter|write|note|book|record|add|log|post)'
const BOOKS = '(?:the )?(?:books?|accounts?|ledger|expenses?)'
/**
 * `in` is taken alone only before an amount. Otherwise it would be eaten out of “put in the
 * books”, and “books” would stay in the note.
 */
const ORDER_FIRST = writtenSo(
  `^${ASK}${WRITE}(?: (?:it|this|that|down|in(?= ${MARK})))*(?: (?:in|into|to) ${BOOKS})?(?: (?:an?|the|new))*(?: (?:cost|expen[cs]e|payment|entry))?(?: (?:of|for|that))?(?:\\s*[:,–-])?(?=\\s)`,
)
const KEEP = '(?:likhe|entry|note|tule|add|jog|লিখে|এন্ট্রি|নোট|তুলে|যোগ)'
/**
 * Bound to the end; “book it under delivery” goes together with its heading, if that has 3 to 40
 * characters.
 */
const ORDER_LAST = writtenSo(
  `[\\s,.;।–-]+(?:(?:please|pls|plz) ${WRITE}|${ASK}${WRITE} (?:it|this|that)(?: (?:down|in|up))?(?: (?:in|into|to|under|as) .{3,40}?)?|(?:make|do) (?:the|an) entry(?: for it)?`,
  '|(?:(?:ei|eta|এই|এটা) )?(?:(?:kh?[ao]r(?:o?ch|os)|hish?ab|khata|books?|খরচ|হিসাব|খাতা)(?: ?(?:ta|te|e|y|টা|তে|ে|য়))? )?',
  `(?:${KEEP}(?: ?(?:ta|টা))?(?: (?:rakh|d|kor|রাখ|দ|কর)[\\p{L}\\p{M}]*)*|(?:tul|likh|তুল|তোল|লিখ|লেখ)(?:o|en|un|ো|েন|ুন)))(?: (?:please|pls|plz))?[\\s.!?।]*$`,
)
const LOOSE = [
  /[,;](?=\s*(?:[,;]|$))/gu,
  writtenSo('^(?:[\\s,.;:।–-]+|(?:for|to|on|of|diye|ke|দিয়ে)(?: the)? )+'),
  writtenSo('(?:[\\s,.;:।–-]+|(?<=\\s)(?:for|to|on|of|from|and|ke|te|er jonn?[eo]|babod|বাবদ)$)+$'),
]

import { writtenSo } from '../../assistant'
import { wordOf } from '../../kernel/skill'

/**
 * "Bkash number is now 01712345678", "nagad e diyen 01812345678": where their pay goes from now on. Beside a second number, or
 * where it is the one they leave or miss money on, it may be the old one.
 */
export function newWalletIn(text: string) {
  const wallet = WALLET_AND_NUMBER.exec(text)
  if (!wallet || !SAYS_NEW.test(text) || NOT_COME.test(text) || TWO_NUMBERS.test(text)) return undefined
  const [before, behind] = [text.slice(0, wallet.index), text.slice(wallet.index + wallet[0].length)]
  return LEAVES_IT.test(before) || LEFT_FOR_OTHER.test(behind) ? undefined : wallet[0]
}

const WALLET = '(?:bkash|nagad|rocket)'
/** Of “from bKash to Nagad 018…”, the number is that of the last one. */
const WALLET_AND_NUMBER = writtenSo(
  `(?<!\\p{L})${WALLET}(?!\\p{L})(?:(?!${WALLET})[^?]){0,70}?(?<![\\d০-৯])[0০][1১][\\d০-৯]{9,10}(?![\\d০-৯])`,
)
const SAYS_NEW = writtenSo(
  wordOf(
    ...['new', 'now', 'from (?:today|tomorrow|next|this)', 'change[ds]?', 'switch(?:ed)?', 'move', 'instead'],
    ...['notun', 'ekhon', 'akhon', 'theke', 'bod[ao]?l\\p{L}*', 'di(?:yen|ben|en|yo|o)'],
    ...['নতুন', 'এখন', 'থেকে', 'বদল[\\p{L}\\p{M}]*', 'দিয়েন', 'দিবেন', 'দেবেন'],
  ),
)
const NOT_COME = writtenSo(
  wordOf(
    ...["(?:did|has)(?:n['’]?t| not)", 'not (?:come|received|there)', 'never came'],
    ...['(?:ashe|ase|pai|dhuke) ?(?:ni|nai|na)', '(?:আসে|পাই|ঢোকে|ঢুকে) ?(?:নি|নাই|না)'],
  ),
)
/** Also that of a bank account: nine digits, with or without spaces */
const TWO_NUMBERS = /[\d০-৯](?:[ -]?[\d০-৯]){8}.*[\d০-৯](?:[ -]?[\d০-৯]){8}/su
/** "From my bKash 017… to the bank" */
const LEAVES_IT = /(?<!\p{L})(?:from|not(?: to)?|stop)(?: (?:my|the|old))* $/iu
/** "Bkash 017… theke", "bKash 017… na, Nagad e", but “Nagad 018… instead of bKash” */
const LEFT_FOR_OTHER = writtenSo(
  `^ ?(?:theke|থেকে)(?![\\p{L}\\p{M}])|(?<!(?:instead of|not)(?: (?:my|the|to))? )(?<!\\p{L})(?:${WALLET}|bank|cash)`,
)

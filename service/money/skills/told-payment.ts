import { numbersSaid } from '../../../model/numbers-said'
import { writtenSo } from '../../assistant'
import { ordersEntry } from './entry-note'

/**
 * "Gave 4250 from the cash box to the courier", "bijli bill 64300 taka bank theke dilam": money that moved, told by whoever
 * keeps the books. What asks for something, or is about somebody's own pay, is none.
 */
export const tellsOfPayment = (text: string) =>
  text.length < LONGEST &&
  !OF_OWN_POCKET.test(text) &&
  (ordersEntry(text) ? !text.includes('?') : !ASKS.test(text)) &&
  (ordersEntry(text) || MOVED.test(text) || (TELLS_MOVED.test(text) && OF_MONEY.test(text))) &&
  numbersSaid(text).some(({ isAmount, isTaka, value = 0 }) => isAmount && (isTaka || value >= SMALLEST))

const LONGEST = 300
/** Less may be a day or a count. */
const SMALLEST = 50

const ASKS = writtenSo(
  '\\?|^(?:(?:please|pls|can|could|would) )*(?:tell|ask|message|msg|remind|write to|let|how|where|who|what|when|which|why|did|do|does|have we|has|is|was|were|are|if|should|may|add|make|show|find)(?!\\p{L})',
  '|[,;.] (?:and |but |so )?(?:why|how|when|is|did|who|what|can)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ki|kina|naki|kothay|kivabe|kibhabe|kemne|koto|kobe|keno|kon|kar|bolo|janao|janiye|কি|কিনা|নাকি|কোথায়|কীভাবে|কিভাবে|কত|কবে|কেন|কোন|কার|বলো|জানাও|জানিয়ে)(?![\\p{L}\\p{M}])',
)
const OF_OWN_POCKET = writtenSo(
  // what a month's salaries come to stands in their sheet
  '^(?!.*(?:advance|ogrim|tax|tds|অগ্রিম|ট্যাক্স)).*(?<![\\p{L}\\p{M}])(?:salar(?:y|ies)|wages|beton(?:er)?|overtime|বেতন(?:ের)?|ওভারটাইম)(?![\\p{L}\\p{M}])|',
  '(?<![\\p{L}\\p{M}])(?:my (?:own|pocket|salary|pay|wages?|bonus|account|money)|own (?:pocket|money)|reimburs\\p{L}*|(?:get|want) (?:it|that|this|the money) back|nijer|amar (?:beton|salary|pocket|taka)|beton (?:pai|pey|kom)\\p{L}*|নিজের|আমার (?:বেতন|পকেট|টাকা)|বেতন (?:পা|পে|কম)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])',
)
const WHEN =
  '(?:(?:today|yesterday|just(?: now)?|this morning|also|so|ok|hi|hello|(?:aa?j|kal)(?:ke)?)[, ]+)*'
const WE = "(?:(?:i|we)(?:['’]ve| have| just| also| already)* )?"
/** Nobody pays or spends anything but money. */
const MOVED = writtenSo(
  `^${WHEN}${WE}(?:just )?(?:paid|spent|deposited|withdrew)(?!\\p{L})(?! (?:leave|off))`,
)
/** What else is given or got may be goods. */
const TELLS_MOVED = writtenSo(
  `^${WHEN}${WE}(?:just )?(?:gave|took|drew|sent|moved|transferred|put|bought|got|received|collected|refunded|lent)(?!\\p{L})`,
  '|(?<![\\p{L}\\p{M}])(?:di(?:lam|si|chh?i|y?e?chh?i)|(?<=(?:bkash|bank|cash|nagad|বিকাশ|ব্যাংক|ক্যাশ|নগদ)(?: ?e|te|ে)? )(?:di(?:s|chh?|ye?chh?)e|dilo|দিয়েছে|দিছে|দিল)|kin(?:lam|si|e?chh?i)|ni(?:lam|si|y?e?chh?i)|tul(?:lam|si|e?chh?i)|pathai?(?:lam|si|chh?i)|pe(?:lam|yechh?i)|pai(?:lam|si|chh?i)|khoroch (?:kor(?:lam|si|e?chh?i)|ho(?:lo|ise|ye?chh?e))|(?:kena|dewa|deya) ho(?:lo|ise|ye?chh?e)|joma (?:kor(?:lam|si)|holo)',
  '|(?:দি|কিন|নি|তুল|পাঠা|পে|পা)(?:লাম|ছি|সি|য়েছি|েছি|ইছি|ইসি|ইলাম)|খরচ (?:করলাম|করছি|করেছি|হলো|হয়েছে|হইছে)|(?:কেনা|দেওয়া) (?:হলো|হয়েছে|হইছে))',
  // what follows is when, from where and what for, or the order to write it down
  `(?: (?:[^\\s,.?!]+ ){0,4}(?:[^\\s,.?!]+(?:te|তে|ে)|jonno|jonne|theke|diye|te|e|ke|জন্য|থেকে|দিয়ে|বাবদ))?`,
  '(?: (?:aa?j(?:ke)?|kal(?:ke)?|ekhon|ektu age|today|yesterday|আজ(?:কে)?|কাল(?:কে)?|গতকাল|এখন))?(?:[\\s.!।]*$|[,;.।]? (?:(?:eta|ota|hisab|khata|এটা|ওটা|হিসাবে?|খাতায়?)\\S* )?(?:likhe|entry|note|tule|book|record|pls|please|লিখে|এন্ট্রি|নোট|তুলে)(?![\\p{L}\\p{M}]))',
)
const OF_MONEY = writtenSo(
  '(?<![\\p{L}\\p{M}\\p{N}])(?:taka|tk|bdt|cash|bank|bkash|nagad|rocket|petty|cheque|box|bill|টাকা|ক্যাশ|ব্যাংক|বিকাশ|নগদ|রকেট|বক্স|চেক|বিল)(?:e|er|te|ে|ের)?(?![\\p{L}\\p{M}])|৳|(?<=[\\d০-৯] ?)(?:taka|tk|টাকা)',
)

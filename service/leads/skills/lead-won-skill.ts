/*
 * Tells people where a lead is marked as won, and changes nothing itself. It listens for a told
 * payment or a confirmed order, takes the lead's name out of those words and looks it up among the
 * leads. A payment by somebody who is no open lead is passed on to paymentSaid; otherwise the
 * answer explains the step and lists the open leads found. PAID does double work: it decides in
 * hears whether the message is a payment, and in run it finds the name again.
 */
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill, someForm, someName } from '../../kernel/skill'
import { paymentSaid } from '../../money'
import { withFirm } from './find-lead'

/**
 * The joined alternatives have no group around them, so a pattern that uses them must wrap them in
 * (?:…), as PAID does; otherwise the “|” would split the whole pattern.
 */
const DID = [
  '(?:pay|payment|পে|পেমেন্ট) (?:kor|কর)(?:e?(?:s|chh?)en?|েছেন?|ছেন?)',
  'di(?:y?e?(?:s|chh?)en?|lo|len)|দি(?:য়ে)?ছেন?|দিলো?|দিলেন',
  'kin(?:e?(?:s|chh?)en?|lo|len)|কিনে?ছেন?|কিনলো?|কিনলেন',
].join('|')
/**
 * Takes “50000 taka”, “tk 500” and “2 lakh taka”, in Latin or Bangla digits. A bare number passes
 * too, so PAID allows only an aside, a verb of paying or the end behind it: “bought 500 pcs” is no
 * payment.
 */
const AMOUNT =
  '(?:(?:tk\\.?|bdt|৳) ?)?[\\d০-৯][\\d০-৯,.]*(?: ?(?:k|lakh|lac|hajar|hazar|thousand|taka|tk|bdt|লাখ|হাজার|টাকা))*(?:r|র)?(?![\\p{L}\\p{M}])'

/** When and how it was paid: "today by bkash", "ajke bkash e", "আজ বিকাশে" */
const ASIDE = [
  '(?: (?:today|yesterday|just now|now|this morning|aj|ajke|ajk|ekhon|gotokal|g[ao]to ?kal|আজ|আজকে|এখন|গতকাল)',
  '| (?:by|via|through|in|on|from) (?:an? |the |our )?(?:bkash|bikash|nagad|rocket|bank(?: transfer)?|cash|che(?:que|ck)|card|transfer)',
  '| (?:bkash|bikash|nagad|rocket|bank|cash|cheque|check|nogod|বিকাশ|নগদ|রকেট|ব্যাংক|ক্যাশ|চেক)(?: ?(?:e|a|te|diye|theke|er maddhome|এ|ে|তে|দিয়ে|থেকে))?)',
].join('')

/** "Golam Mostafa bought, 50000 taka", "golam mostafa ajke 50000 taka dise bkash e": told, and never asked */
const PAID = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:ki|kina|naki|কি|কিনা|নাকি)(?![\\p{L}\\p{M}]))(?!(?:i|we|who|what|has|did|how|is|are|was|were|does|do|any|anyone|anybody|if|when|ami|amra|ke|আমি|আমরা|কে) )(?<lead>[\\p{L}\\p{M}.&’-]+(?: (?!(?:ke|কে) )[\\p{L}\\p{M}.&’-]+){0,3}?)',
  `(?: (?:has |have |just )*(?:bought|paid|transferred|deposited|sent(?= us))(?: us)?(?: \\p{L}+){0,2},? ${AMOUNT}`,
  `|${ASIDE}{0,2},? ${AMOUNT}${ASIDE}{0,2} (?:${DID})| (?:${DID}),? ${AMOUNT})${ASIDE}{0,3}[\\s.!।]*$`,
)

/** "নাসরিন ম্যাডাম রাজি হয়েছেন, অর্ডার কনফার্ম", "Nasrin Akter confirmed the order" */
const CONFIRMED = writtenSo(
  '^(?!(?:i|we|who|what|has|did|how|ami|amra|ke|আমি|আমরা|কে) )(?<lead>[\\p{L}\\p{M}.&’-]+(?: (?!(?:ke|কে) )[\\p{L}\\p{M}.&’-]+){0,3}?)',
  '(?: (?:has |have |just )*(?:(?:agreed|said yes|accepted),? (?:and )?(?:the )?)?(?:confirmed (?:the|an|her|his|their) order|order (?:is )?confirmed)',
  '|(?: (?:raji|রাজি) [\\p{L}\\p{M}]+,?)?,? (?:order|অর্ডার)(?: ?(?:ta|টা))? (?:confirm|final|কনফার্ম|ফাইনাল)(?: (?:kor|ho|di|কর|হ|দি)[\\p{L}\\p{M}]+)?)(?:[\\s.!।]*$|[!.,;।]+ )',
)

/** Which plan they bought and when they paid is asked for there. */
export const leadWon = skill({
  name: 'lead_won',
  title: 'Find where a lead is marked as won',
  module: 'leads',
  by: 'legacy:apiFunnel',
  guides: true,
  changes: false,
  asked: [
    'Mark the lead {lead} as won',
    'Move the lead {lead} to won',
    'Where do I mark a lead as won?',
    '{lead} লিডকে জেতা হিসেবে দেখাও',
  ],
  // A payment is tried first and handed on as the whole message, while a confirmed order gives
  // just the name: “Nasrin Akter confirmed the order” becomes { lead: 'Nasrin Akter' }. If neither
  // fits, the result is undefined.
  hears(text) {
    const { lead } = CONFIRMED.exec(text)?.groups ?? {}
    return PAID.test(text) ? { paid: text } : lead ? { lead } : undefined
  },
  takes: {
    lead: someName('name, business or phone number of a lead', ['leads']),
    paid: someForm('only where they say no more than that somebody paid, in their words', PAID),
  },
  // The default of lead reads paid, so paid must stand before it. A lead that is given wins over
  // the name in the payment; with neither, typed is undefined and the general explanation is
  // given.
  async run(work, { paid = '', lead: typed = PAID.exec(paid)?.groups?.lead }) {
    // Closed leads are dropped, as they have no first payment left to mark. Several open leads may
    // share a name, and all of them are listed.
    const found = typed ? (await work.ask('leads.find.list', typed)).filter(({ closed }) => !closed) : []
    // whoever else paid is no lead that could be won
    if (paid && !found.length) return paymentSaid(work, paid)
    const page = work.link('All leads', 'leads.list')
    return {
      text: [
        `A lead is won with the first payment. You mark that on the lead’s own page, with “Mark as paid”, which comes after the steps before it, such as the meeting${found.length ? ':' : `. Open the lead from ${page}.`}`,
        ...pointsOf(found, lead => withFirm(work, lead), page),
      ].join('\n'),
      isWritten: true,
    }
  },
})

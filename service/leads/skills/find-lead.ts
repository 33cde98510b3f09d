import type { Lead } from '../../../model/leads/lead'
import type { LeadsBoot } from '../../../model/leads/methods'
import { withoutEndings, writtenSo } from '../../assistant'
import { type Next, oneOf, someForm, Unclear, type Work } from '../../kernel/skill'

/** The open one that somebody means by its name, business or number; notes are also written on customers, and on who was lost. */
export async function oneLead(work: Work, typed: string, { orClosed = false } = {}) {
  const all = await leadsCalled(work, typed)
  const open = all.filter(({ closed }) => !closed)
  const found = open.length || !orClosed ? open : all
  const [only, ...others] = found
  if (only && !others.length) return only
  throw new Unclear('lead', {
    question: only
      ? 'Which of them do you mean?'
      : all[0] && !all[1]
        ? `${all[0].name}${all[0].biz && ` (${all[0].biz})`} ${whyNotOpen(all[0])} Which one is it?`
        : `I can't find “${typed}” among the open leads that you see. Which one is it?`,
    options: found.slice(0, 8).map(({ name, biz, phone }) => ({ label: name, hint: biz || phone })),
  })
}

function whyNotOpen({ name, paidOn, cancelledOn }: Lead) {
  if (cancelledOn) return 'was a customer and left. Add them as a new lead if they buy again.'
  return paidOn
    ? 'is a customer already, so no open lead.'
    : `is closed: say “reopen ${name}” first to go on with them.`
}

/** "The lady from Savar Ideal School", "Azad from Azad Textile", "bismillah store er lok", "uttara mart er Shahidul", "শহিদুল আলমের": by the business, and by the name where several are there */
export async function leadsCalled(work: Work, typed: string) {
  const found = await work.ask('leads.find.list', typed)
  const plain = withoutEndings(typed)
  if (!found.length && plain !== typed) return leadsCalled(work, plain)
  const of = OF_FIRM.exec(typed)?.groups ?? ONE_OF_FIRM.exec(typed)?.groups ?? {}
  const { who = '', one = who, at, firm = at } = of
  if (found.length || !firm) return found
  const there = await work.ask('leads.find.list', firm)
  const named = work.called(there, ({ name }) => name, one)
  return named.length || of.one ? named : there
}
const ONE_OF_FIRM = writtenSo('^(?<firm>.{3,80}?)(?: (?:er|r|এর|র)|ের) (?<one>\\S.{2,60})$')
const OF_FIRM = writtenSo(
  '^(?:(?<who>.{2,60}?) (?:from|of|at) (?:the )?(?<at>.{3,80})',
  '|(?<firm>.{3,80}?)(?: ?(?:er|r|এর|ের|র)) (?:lok|manush|bhai|apa|sir|malik|owner|manager|doctor|লোক|মানুষ|ভাই|আপা|স্যার|মালিক|ডাক্তার)(?: ?(?:ta|টা|ti|টি))?)$',
)

export const someHeat = oneOf('how close they are to buying', {
  Hot: [
    'hot',
    'hottest',
    'warmest',
    'promising',
    'interested',
    'about to buy',
    'probably buy',
    'likely to buy',
    'হট',
    'গরম',
    'gorom',
    'আগ্রহী',
  ],
  Warm: ['warm'],
  Cold: ['cold', 'coldest', 'ঠান্ডা'],
})

/** "Which leads are mine?", "how many do I have?", but "my team's" are of others */
export const someOwn = someForm(
  'only where they ask for their own, such as “my” or “do I have”',
  writtenSo(
    "(?<![\\p{L}\\p{M}])(?:mine|(?:my|amar|আমার)(?! (?:own )?(?:team|sales|sellers?|people|staff|guys|boys|girls|company|colleagues?|department|টিম|লোক|lok))|(?:do|did|have) i (?:have|got|get|own)|i (?:have|got|own)|i[’']ve)(?! to )(?![\\p{L}\\p{M}])",
  ),
)

export async function openLeads(work: Work): Promise<LeadsBoot> {
  const boot = await work.ask('legacy:apiBoot', { lean: true })
  if ('same' in boot) throw new Error('Leads were not read anew')
  return boot
}

export const linkTo = (work: Work, { id, name }: Lead) => work.link(name, 'leads.lead', { id })

/** "Rokhsana Parvin (Parvin Boutique)" */
export const withFirm = (work: Work, lead: Lead) => `${linkTo(work, lead)}${lead.biz && ` (${lead.biz})`}`

/** "Who do I call next?", "number dao": theirs, and nobody's who works here */
const PHONES = '(?:phone|mobile|contact|ফোন|মোবাইল) ?(?:(?:number|no|নম্বর|নাম্বার)s?)'
export const somePhones = someForm(
  'only where they want the phone numbers as well',
  new RegExp(
    `(?<![\\p{L}\\p{M}])(?:${PHONES}|with (?:the |their )?numbers?|numbers? of (?:the |my |all )*(?:leads?|customers?)|(?:number|nomb[ao]r|নম্বর|নাম্বার) ?(?:gul[ao]|গুলো|গুলা)? ?(?:sh?o?ho|sh?aho|sh?ath?e|সহ|সাথে)|(?<=(?:customer|lead|sob|kast[ao]mar|কাস্টমার|লিড)(?:der|s|দের|ের)? (?:er )?)(?:number|nomb[ao]r|নম্বর|নাম্বার)s?)(?![\\p{L}\\p{M}])`.normalize(
      'NFKC',
    ),
    'iu',
  ),
)
const phoneOf = ({ phone }: Lead) => phone && `, ${phone}`

/** With the phone number, where they asked for it */
export const toReach = (work: Work, lead: Lead, phones?: string) =>
  `${withFirm(work, lead)}${phones ? phoneOf(lead) : ''}`

/** "Which leads came from Facebook?", "who has them?", "numbers?": the same list, which has both */
export const listedAgain =
  (skill: string) =>
  (text: string, before: Record<string, unknown>): Next | undefined =>
    ONLY_PHONES.test(text)
      ? { skill, values: { ...before, phones: 'phone numbers' } }
      : WHO_HAS_THEM.test(text)
        ? { skill, values: before }
        : WHICH.test(text) && QUOTATION.test(text)
          ? { skill: 'leads_which', values: { who: before.who, offered: text } }
          : undefined

const ONLY_PHONES = new RegExp(
  `^(?:(?:and|ar|আর|what are|what['’]?s|give me|show|their|the|tader|oder|তাদের|ওদের) )*(?:${PHONES}|(?:number|নম্বর|নাম্বার)s?)(?: ?(?:gulo|gula|গুলো|গুলা))?(?: (?:please|pls|koto|ki|dao|den|din|bolo|কত|কী|দাও|দেন|দিন|বলো))*[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
const WHO_HAS_THEM = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:who(?:['’]?s| is| has| have|se)? (?:got |are |working on |handling |calling |on )?(?:them|these|those|they|it)|(?:(?:egulo|ogulo|egula|ogula|eta|ota|এগুলো|ওগুলো) )?(?:kar|ka[dt]er|কার|কাদের) (?:kar )?(?:ka[sc]h?h?e|hate|কাছে|হাতে)(?: (?:ach?h?e|ase|আছে))?)[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "এর মধ্যে কোনগুলোতে প্রপোজাল পাঠানো হয়েছে" */
export const QUOTATION = /(?<![\p{L}\p{M}])(?:proposal|quotation|quote|প্রপোজাল|কোটেশন)/iu
export const WHICH = /(?<![\p{L}\p{M}])(?:which|who|kon|kake|কোন|কাকে)/iu

/** Of the leads that were only counted for each seller */
export const WHICH_ONES =
  /^(?:(?:and|ar|আর) )?(?:which(?: ones| leads)?(?: are (?:they|those))?|kon ?(?:gul[ao]|kon ?(?:ta|lead|gul[ao]))|কোন ?(?:গুলো|গুলা|কোন ?(?:টা|লিড|গুলো)))[^\p{L}\p{N}]*$/iu

/** Who has it, in a list of leads. */
export const ownerOf = ({ team }: LeadsBoot['me'], { owner }: Lead) =>
  owner ? (team.find(({ id }) => id === owner)?.name ?? 'with somebody else') : 'nobody has it yet'

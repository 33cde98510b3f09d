/*
 * Answers questions on tax and VAT, on closing a month, on what is left to do, on recording money
 * and on opening a report. For each skill, `hears` catches wordings by pattern, `next` carries
 * values into a follow-up, and `run` asks the ledger and writes the text. Tax questions split
 * early between what is to be paid soon, what some days came to and what was paid in them, as
 * those amounts differ. Where a summary is closed to whoever asks, several answers fall back on
 * ledger lines or name who to ask. Recording writes nothing by itself here: it hands over to
 * `entrySaid` or `invoiceSaid`, or tells where to go.
 */
import {
  addDays,
  daysBetween,
  MONTH_ABBR,
  monthAbbr,
  monthEnd,
  monthYear,
  shortDate,
} from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { accountLabel } from '../../../model/money/chart'
import { DEPOSITS } from '../../../model/money/intents'
import { NO_PAYMENT } from '../../../model/money/overview'
import { REPORTS, type ReportKind } from '../../../model/money/reports'
import type { TaxSummary } from '../../../model/money/tax'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { poisha, totalOf } from '../../../model/poisha'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { linesOn, WAS_IT_FILED, withheldByLedger } from '../../compliance'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  type Found,
  needed,
  oneOf,
  skill,
  someDays,
  someForm,
  someMonth,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { ableNamed, bookkeepers, namesOfAble } from '../../people'
import { costsCalled } from './costs-called'
import { entrySaid, tellsAmount } from './entry-said'
import { invoiceSaid, ONLY_NUMBER } from './invoice-said'
import { howToGetItBack } from './own-expense-skill'
import { somePlace } from './payments'
import { lineText } from './payments-without-contact'
import {
  beforeBooks,
  during,
  monthMeant,
  notInBooks,
  ON_SOME_SALES,
  TO_TAX_OFFICE,
  taxAhead,
} from './result-skills'
import { salariesToCome } from './salaries-to-come'
import { ACCOUNT_AND_STATEMENT, DIFFERS, statementGaps } from './statement-gaps'
import { taka } from './taka'
import { tellsOfPayment } from './told-payment'

/**
 * NFKC brings Bengali letters that can be written as one sign or as two into one form. A text
 * tested against this pattern has to be in that form as well, or words such as “বিক্রয়” may not
 * match.
 */
const VAT_ON = new RegExp(
  '(?<!\\p{L})(?:on (?:the |our |all )?(?:purchases?|sales|what we (?:b[ou]|s[oe])[a-z]+)|(?:input|output|purchase|sales) vat|(?:kena(?:kata)?|bikri)r (?:upor|opor))(?!\\p{L})|(?:কেনা(?:কাটা)?|ক্রয়ে?|বিক্রি|বিক্রয়ে?)র (?:উপর|ওপর)'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * Serves as the form of `back`, which `run` uses for VAT alone; a question about another tax
 * coming back goes the usual way.
 */
const COMES_BACK = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:get|got|gets?|comes?|came|claim|paid|receive)(?: \\p{L}+)? back|refund(?:ed|s)?|reclaim(?:ed)?|rebate|ferot|ferat|ফেরত|রিফান্ড)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * Reads the words caught in `side`: “output vat” or “bikrir upor” means sales, and whatever
 * doesn't match is taken as purchases.
 */
const SOLD = /sales|sold|sell|output|bikri|বিক্র/i

/** "নভেম্বরের কত দিয়েছি" names a month alone: by itself, it would be all that was spent then. */
const PAID_THEN = new RegExp(
  '^(?:(?:ar|আর) )?(?:(?:e|er|এ|এর|ে|ের) )?(?:koto|কত)(?: (?:taka|tk|টাকা))? (?:di(?:s|ch|chh|yech|yechh|yes)i|dilam|দি(?:য়েছি|ছি|সি|লাম))[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Chooses among several answers by which values are filled: `back` and `side` for VAT, `tells` for
 * paid or due, and `when` for the days. Without days it lists the filings ahead; with days that
 * have begun it mostly tells what the books came to in them.
 */
const taxToPay = skill({
  name: 'money_tax_due',
  title: 'Look how much tax and VAT is due',
  module: 'money',
  by: 'acc.overview.get',
  asked: [
    'How much VAT do we have to pay?',
    'How much tax do we owe?',
    'How much do we owe the government?',
    'What do we owe the tax office?',
    'How much VAT do we have to pay for {when}?',
    'What was the VAT in {when}?',
    'How much tax did we withhold in {when}?',
    'How much TDS do we have to pay {when}?',
    'How much tax did we pay {when}?',
    'How much tax did the company pay {when}?',
    'How much VAT did we pay {when}?',
    'How much salary tax did we pay {when}?',
    'কত ভ্যাট দিতে হবে?',
    'ভ্যাট কত আসবে?',
    '{when} ভ্যাট কত দিতে হবে?',
    'ট্যাক্স বাবদ কত দিতে হবে {when}?',
    'How much VAT did we collect {when}?',
    'কত ট্যাক্স বাকি?',
    'VAT payable {when}',
    'How much do we have to pay with the next VAT return?',
    'How much VAT do we get back?',
    'How much advance income tax is due?',
    'How much advance tax do we have to pay?',
  ],
  // Both patterns give the tax as their first group, and `PAID_FOR` gives the time as its second.
  // “How much vat did we pay for November” becomes VAT and “for November” without `tells`, so
  // `run` tells what that month came to and not what was paid in it. A bare “tax” names no sort
  // and is left out, which later means any tax.
  hears(text) {
    const both = WHEN_AND_HOW_MUCH.exec(text)
    const [, tax = '', when] = both ?? PAID_FOR.exec(text) ?? []
    if (!tax) return undefined
    const isNamed = !/^(?:tax|ট্যাক্স)$/iu.test(tax)
    return { ...(isNamed && { tax }), ...(when && { when }), ...(both && { tells: 'due' }) }
  },
  // The tax and the time of the last question go along, so a short follow-up needn't repeat them.
  // Whether something was filed is tested first, then the challan; both go to `filing_done`, the
  // rest comes back to this skill.
  next(text, { tax, when }) {
    if (WAS_IT_FILED.test(text))
      return { skill: 'filing_done', values: { filing: tax ?? 'tax', ...(when ? { month: when } : {}) } }
    // `FILED_AS` turns the value into the name the other skill takes: `kept` becomes “TDS”. Income
    // tax, or no tax at all, has no entry there and goes on as plain “tax”.
    if (CHALLAN.test(text))
      return {
        skill: 'filing_done',
        values: { filing: FILED_AS[tax as keyof typeof FILED_AS] ?? 'tax', month: when },
      }
    if (TO_TAX_OFFICE.test(text)) return { skill: 'money_tax_due', values: { tax, when } }
    // “How much did we give” with a month names no tax. It counts as a tax question only because
    // it follows one.
    return PAID_THEN.test(text) ? { skill: 'money_tax_due', values: { tax, when } } : undefined
  },
  takes: {
    tax: oneOf('which one, if they name it', {
      VAT: ['vat', 'mushak', 'ভ্যাট'],
      income: ['corporate tax', 'company tax', 'income tax', 'advance tax'],
      kept: ['withhold', 'withheld', 'deduct', 'tds', 'টিডিএস'],
      salary: ['salary tax', 'tax on salaries', 'betoner tax', 'বেতনের ট্যাক্স'],
    }),
    when: someDays('the time it is for; without it, what is due next'),
    tells: oneOf('where they ask what was paid in that time, or what has to be', {
      payments:
        'did we pay,did the company pay,have we paid,was paid,deposit,deposited,joma disi,joma diyechi,joma dilam,joma dise,দিয়েছি,দিলাম,জমা'.split(
          ',',
        ),
      due: [
        'must',
        'will we pay',
        'have to',
        'to pay',
        'to deposit',
        'have to deposit',
        'need to pay',
        'owe',
        'dite hobe',
        'joma dite hobe',
        'ashbe',
        'jabe',
        'আসবে',
        'দিতে হবে',
        'জমা দিতে হবে',
        'যাবে',
      ],
    }),
    back: someForm('where they ask what comes back to the company', COMES_BACK),
    side: someForm('where they ask for the VAT on what was bought, or on what was sold', VAT_ON),
  },
  // The order of the cases matters. VAT that comes back and VAT on one side are settled first,
  // then what was paid in some days, then what those days came to; the list of filings ahead is
  // what remains.
  async run(work, { tax: about, when, tells, side, back }) {
    if (back && about === 'VAT') return vatBack(work, when)
    // `vatOn` knows sales as a whole. When `side` is the very text of `ON_SOME_SALES`, the same
    // sum is told, but reworded as “on all sales” after saying that some customers can't be told
    // apart.
    if (side && about === 'VAT') {
      const found = await vatOn(work, SOLD.test(side) ? 'sales' : 'purchases', when)
      return side === ON_SOME_SALES
        ? {
            ...found,
            text: `I can’t tell the VAT of some customers alone. ${found.text.replace('on sales', 'on all sales')}`,
          }
        : found
    }
    // Goes before the test for near days: “what did we pay this month” would pass that test too,
    // and be answered with what is still due.
    if (when && tells === 'payments') return taxPaid(work, when, about)
    // what is to be paid this month isn't what the books of these days come to: most of it is for the month before
    const isNear = when && when.to >= work.today && when.to <= addDays(work.today, KNOWN_AHEAD)
    // On 10 March, “this month” ends in 21 days and so is near. With “have to pay” it leads to the
    // filings; without such words the month is longer than a week, and the books of March are
    // told. A few days ahead lead to the filings either way.
    const isToPay = isNear && (tells || daysBetween(when.from, when.to) < WEEK)
    // Income tax stays out because `taxOf` has lines for VAT and for tax kept back, and none for
    // income tax. Days that haven't begun have nothing in the books to tell, so they go on to the
    // filings.
    if (when && when.from <= work.today && about !== 'income' && !isToPay) return taxOf(work, when, about)
    const { tax, called } = SORTS_OF_TAX[about ?? 'any']
    const { filings, books_due } = await taxAhead(work)
    // Filings are told apart by their titles alone. A title in new words has to fit the patterns
    // in `SORTS_OF_TAX`, or it drops out of the answer for its tax.
    const due = filings.filter(({ title }) => called.test(title))
    const toCome = await salaryTaxToCome(work, due)
    // A filing of zero or without an amount is left out, unless its salary tax is still to come:
    // that one has something to pay, though the books don't show it yet.
    const toPay = due.filter(({ id, amount_p }) => amount_p || toCome.has(id))
    const others = books_due.filter(({ label }) => called.test(label))
    // `others` are sums due in the books that stand in the list without a day. They count as
    // payments here just like the filings.
    const found = plural(toPay.length + others.length, 'payment')
    // most of it has an amount only once its salaries are approved
    const isKept = isKeptFromOthers(about)
    // `null` means that no amount is known yet, while zero means that nothing is to be paid. Only
    // the first counts here; it also keeps the answer from saying that no tax is to be paid.
    const unknown = due.filter(({ amount_p }) => amount_p === null).length
    return {
      text: [
        toPay.length || others.length || unknown
          ? 'By the books as they stand now:'
          : `By the books, no ${tax} is to be paid in the next six weeks: what comes later is in ${work.link('Compliance', 'compliance.tasks', { f: 'open' })}.`,
        // whoever also asked when learns the day, with nothing to pay as well
        ...(toPay.length && !isKept ? toPay : due).map(
          ({ id, title, due_on, amount_p, earlier_p, seen, done }) => {
            // The title becomes a link only for a filing marked `seen`; for the others the same
            // line is written with the plain title.
            const name = seen ? work.link(title, 'compliance.tasks', { task: id }) : title
            const unpaid = done ? `, ${NO_PAYMENT}` : ''
            const day = `${due_on < work.today ? 'was due' : 'due'} ${dueDateText(due_on, work.today)}${unpaid}`
            const later = toCome.get(id)
            // Both can hold at once: what the books owe already is told first, then what is added
            // when the salaries are approved. This goes before the check for no amount, which
            // would else write “no amount yet” for such a filing.
            if (later) return `- ${name}: ${amount_p ? `**${taka(amount_p)}**, and ` : ''}${later}, ${day}`
            if (!amount_p)
              return `- ${name}: ${amount_p === null ? 'no amount yet' : 'nothing to pay'}, ${day}`
            // If 30,000 is due and 30,000 of it is from earlier months, it reads “all of it from
            // earlier months”; if 10,000 is, that amount is written.
            const earlier = earlier_p
              ? ` (${earlier_p === amount_p ? 'all' : taka(earlier_p)} of it from earlier months)`
              : ''
            return `- ${name}: **${taka(amount_p)}**${earlier}, ${day}`
          },
        ),
        ...others.map(({ label, amount_p }) => `- ${label}: **${taka(amount_p)}**`),
        ...(unknown && toPay.length && !isKept
          ? [`The books know no amount yet for ${plural(unknown, 'more filing')} of these weeks.`]
          : []),
      ].join('\n'),
      found,
    }
  },
})

/** The books owe nothing for a month whose salaries wait for approval, though most of its tax is known by then. */
async function salaryTaxToCome(work: Work, filings: { id: string; title: string }[]) {
  // Without a salary filing in the list nothing is asked for, and the empty map makes `run` treat
  // each filing by its own amount.
  const ofSalaries = filings.filter(({ title }) => SORTS_OF_TAX.salary.called.test(title))
  if (!ofSalaries.length) return new Map<string, string>()
  const { without_salaries } = await work.ask('acc.ahead.get')
  // Months are written as year and month, such as 2025-11, so comparing them as text follows the
  // calendar. The running month is not below itself and stays out.
  const over = without_salaries.filter(month => month < work.today.slice(0, 7))
  const told = over.flatMap(month =>
    ofSalaries
      .filter(({ title }) => title.endsWith(`${monthAbbr(month)} ${month.slice(0, 4)}`))
      .map(async ({ id }) => {
        // When the salaries are closed to whoever asks, or hold no tax, the sentence goes on
        // without a sum: “its amount is known once the salaries are approved”.
        const tax = (await whereOpen(work.ask('legacy:apiPayLoad', month)))?.run?.totals.tax
        const amount = tax ? `**${formatTaka(tax)}**` : 'its amount is known'
        return [id, `${amount} once the salaries of ${monthYear(month)} are approved`] as const
      }),
  )
  // Keyed by the id of the filing, which is how `run` looks up each line.
  return new Map(await Promise.all(told))
}

/** "Did we deposit the tax of December? Need the challan number" */
const CHALLAN = writtenSo('(?<![\\p{L}\\p{M}])(?:challan|চালান)(?![\\p{L}\\p{M}])')
const FILED_AS = { VAT: 'VAT', kept: 'TDS', salary: 'salary tax' }

/**
 * Days between the first and the last day of a span: below this, even a question without “have to
 * pay” is taken to be about what falls due then.
 */
const WEEK = 7
/** Filings are known for six weeks; of a year, the books tell what it came to so far. */
const KNOWN_AHEAD = 42
/**
 * `tax` is the word used in the answer, and `called` picks titles and labels. The empty pattern of
 * `any` matches every title. `kept` takes in salary tax as well as that of suppliers, so a salary
 * filing fits both sorts.
 */
const SORTS_OF_TAX = {
  any: { tax: 'tax', called: /(?:)/ },
  VAT: { tax: 'VAT', called: /vat/i },
  income: { tax: 'income tax', called: /(?:income|advance) tax/i },
  salary: { tax: 'salary tax', called: /salary tax/i },
  kept: { tax: 'tax kept from others', called: /(?:salary|supplier) tax|tax (?:deducted|kept|from)/i },
}

/**
 * For these two the answer differs: all filings that fit are listed even without an amount, and
 * `taxOf` leaves the VAT line out.
 */
const isKeptFromOthers = (about?: string) => about === 'kept' || about === 'salary'

/** "When is the next VAT return and how much do we owe", "vat koto ar kobe dite hobe": a payment stands there with its day. */
const WHEN_AND_HOW_MUCH = new RegExp(
  [
    '^(?!.*(?<![\\p{L}\\p{M}])(?:my|amar|in (?:the|our) bank|did|have we|paid|salar|beton|di(?:s|chh?|lam|ye)|আমার|বেতন|দিয়ে|দিছ|দিলাম))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:how much|what (?:do|must|will) we|(?:koto|কত)(?! ?(?:tarikh|din|date|তারিখ|দিন))))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:when|last date|deadline|kobe|sh?esh (?:tarikh|din)|koto tarikh|কবে|শেষ (?:তারিখ|দিন)|কত তারিখ))',
    '.{0,60}?(?<![\\p{L}\\p{M}])(vat|tds|income tax|tax|ভ্যাট|টিডিএস|ট্যাক্স)(?:er|র|ের|এর)?(?![\\p{L}\\p{M}]).{0,60}$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** What was paid for November isn't what was paid in it. */
const PAID_FOR = new RegExp(
  `^how much (vat|tds|tax) (?:did|have) (?:we|the company) (?:pay|paid) (for (?:(?:this|last) month|(?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?))\\W*$`,
  'i',
)

/** What suppliers charged, or customers: neither is what the government got. */
async function vatOn(work: Work, side: 'purchases' | 'sales', named?: { from: string; to: string }) {
  // Without days, `monthMeant` chooses them. If `beforeBooks` has an answer for these days, it is
  // given as it is and no sum is looked for.
  const when = named ?? (await monthMeant(work))
  const before = await beforeBooks(work, when)
  if (before) return before
  const totals = (await whereOpen(work.ask('acc.tax.summary', when.from, when.to)))?.totals
  const see = totals ? `: see ${work.link('VAT and tax', 'money.tax')}` : ''
  // The summary is used where it is open, and the link to its page is added only then. Otherwise
  // both sums are made from ledger lines, with the same field names, so the rest needn't know
  // which it was.
  const { output_p, input_p } = totals ?? (await vatInLedger(work, when))
  const amount = taka(side === 'sales' ? output_p : input_p)
  return {
    text: `The VAT on ${side} was **${amount}** ${during(work, when)}, by the books${see}.`,
    found: amount,
  }
}

/** For whoever reads the ledger, and may not open “VAT and tax”. */
async function vatInLedger(work: Work, when: { from: string; to: string }) {
  // Lines of the two accounts have opposite signs: VAT on sales is positive on 2110, VAT on
  // purchases negative on 1310. Lines the other way round are left out and not set off, so with
  // −1,500 and +400 on 1310 the purchases come to 1,500.
  const [sold, bought] = await Promise.all([linesOn(work, ['2110'], when), linesOn(work, ['1310'], when)])
  const sumOf = (lines: typeof sold) => totalOf(lines, ({ value_p }) => poisha(Math.abs(value_p)))
  return {
    output_p: sumOf(sold.filter(({ value_p }) => value_p > 0)),
    input_p: sumOf(bought.filter(({ value_p }) => value_p < 0)),
  }
}

/** Where purchases bore more than sales, the rest is carried over; else nothing comes back. */
async function vatBack(work: Work, named?: { from: string; to: string }) {
  const when = named ?? (await monthMeant(work))
  const before = await beforeBooks(work, when)
  if (before) return before
  const totals = (await whereOpen(work.ask('acc.tax.summary', when.from, when.to)))?.totals
  // Without the summary there is no `net_p` to tell whether anything is left over, so the general
  // answer on VAT for those days is given instead.
  if (!totals) return taxOf(work, when, 'VAT')
  const { net_p, input_p } = totals
  const days = during(work, when)
  // The sign chooses the sentence and the amount is written without it: a `net_p` of −20,000 taka
  // reads as 20,000 left over and carried on, +20,000 as 20,000 to pay. Zero counts as nothing
  // coming back.
  const amount = taka(poisha(Math.abs(net_p)))
  const page = work.link('VAT and tax', 'money.tax')
  return {
    text:
      net_p < 0
        ? `By the books, **${amount}** of VAT is left over ${days} and carried over to the next return: see ${page}.`
        : `By the books, no VAT comes back ${days}: the ${taka(input_p)} on purchases is taken off that on sales, which leaves **${amount}** to pay. See ${page}.`,
    found: amount,
  }
}

/** What went to the government in some time: most of it is for the month before. */
async function taxPaid(
  work: Work,
  when: { from: string; to: string },
  about: keyof typeof SORTS_OF_TAX = 'any',
) {
  // Goes by the day of each ledger line and not by the month a tax is for, so a deposit made in
  // December for November is found under December.
  const before = await beforeBooks(work, when)
  if (before) return before
  // Deposits are matched by label with the same patterns as filings. One that doesn't fit gives an
  // empty list and costs no question to the ledger.
  const { tax, called } = SORTS_OF_TAX[about]
  const deposits = await Promise.all(
    Object.values(DEPOSITS).map(async ({ label, account }) =>
      called.test(label)
        ? (await linesOn(work, [account], when, 'tax')).flatMap(line =>
            line.value_p < 0 ? { ...line, label } : [],
          )
        : [],
    ),
  )
  // The lines come account by account, so they are put in order of their days again. The dates are
  // compared as text.
  const paid = deposits.flat().toSorted((one, other) => one.entry_date.localeCompare(other.entry_date))
  // Only lines below zero were kept, so turning the sign gives a positive sum: −12,000 and −3,000
  // taka become 15,000 paid.
  const total = taka(totalOf(paid, ({ value_p }) => poisha(-value_p)))
  if (!paid.length) return { text: `By the books, no ${tax} was paid ${during(work, when)}.` }
  return {
    text: [
      `The company paid **${total}** of ${tax} ${during(work, when)}:`,
      ...pointsOf(
        paid,
        ({ journal_id, entry_date, label, value_p }) =>
          `${shortDate(entry_date)}, ${work.link(label, 'money.entry', { id: journal_id })}: ${taka(poisha(-value_p))}`,
        work.link('the ledger', 'money.reports', { kind: 'gl' }),
      ),
    ].join('\n'),
    found: total,
  }
}

/** What the books of some time come to, whether it is paid by now or not. */
async function taxOf(work: Work, when: { from: string; to: string }, about?: string): Promise<Found> {
  const before = await beforeBooks(work, when)
  if (before) return before
  // None of these needs the result of another, so they are asked together. The summary may be
  // closed to whoever asks and is checked below.
  const [summary, { filings }, withheld] = await Promise.all([
    whereOpen(work.ask('acc.tax.summary', when.from, when.to)),
    taxAhead(work),
    Promise.all(
      (['supplier_tds', 'supplier_vds', 'salary_tds'] as const).map(async pays => ({
        ...(await withheldByLedger(work, pays, when)),
        label: accountLabel(DEPOSITS[pays].account),
      })),
    ),
  ])
  // `vatText` needs the net amount of the summary. Without it, the ledger gives the two sides and
  // the line names who can tell the rest.
  const vat = summary ? vatText(work, when, summary.totals, filings) : await vatAsInLedger(work, when)
  // Each sort of tax kept back gets a line if something was deducted, and a single sentence stands
  // in when none was. Salaries not yet in the books follow last, since they would add to these
  // sums.
  const kept = [
    ...withheld
      .filter(({ deducted_p }) => deducted_p)
      .map(({ label, deducted_p, to_deposit_p, rows }) => {
        // "which suppliers did we keep tax from?"
        const whom = [...new Set(rows.flatMap(({ party }) => party || []))].slice(0, MOST_NAMED)
        // Names are added for a question about tax kept from others, each once and ten at most.
        // What is left to deposit is written when it is above zero; at zero or below, the line
        // says that all of it is paid.
        return `- ${label}: **${taka(deducted_p)}**${about === 'kept' && whom.length ? ` from ${joinNames(whom)}` : ''}, ${to_deposit_p > 0 ? `${taka(to_deposit_p)} still to pay` : 'all of it paid'}`
      }),
    ...(withheld.some(({ deducted_p }) => deducted_p) ? [] : ['- No tax was kept back from others']),
    ...(await notInBooks(work, when, { accounts: [], toCome: await salariesToCome(work, when) })),
  ]
  // A question on VAT gets the VAT line alone, one on tax kept back gets the other lines, and any
  // other gets both.
  return {
    text: [
      `By the books, ${during(work, when)}:`,
      ...(isKeptFromOthers(about) ? [] : [vat]),
      ...(about === 'VAT' ? [] : kept),
      ...(summary ? [`All of it is in ${work.link('VAT and tax', 'money.tax')}.`] : []),
    ].join('\n'),
    ...(about === 'kept' && { isWritten: true as const }),
  }
}

const MOST_NAMED = 10

/**
 * Gives the two sides but no result: taking one from the other would miss the adjustments that
 * `vatText` shows apart.
 */
async function vatAsInLedger(work: Work, when: { from: string; to: string }) {
  const { output_p, input_p } = await vatInLedger(work, when)
  return `- VAT: **${taka(output_p)}** on sales, **${taka(input_p)}** on purchases. What the return came to isn’t open to you: ask ${await ableNamed(work, 'acc.tax.summary')}`
}

function vatText(
  work: Work,
  when: { from: string; to: string },
  { output_p, input_p, net_p, vat_deposited_p }: TaxSummary['totals'],
  filings: Awaited<ReturnType<typeof taxAhead>>['filings'],
) {
  // With 150,000 on sales, 60,000 on purchases and a net of 85,000, the two sides leave 90,000, so
  // `adjusted` is −5,000 and reads “5,000 off”. At zero the remark is left out.
  const adjusted = poisha(net_p - (output_p - input_p))
  const others = adjusted
    ? `, ${taka(poisha(Math.abs(adjusted)))} ${adjusted < 0 ? 'off' : 'more'} for what customers kept back and other adjustments`
    : ''
  // whoever also asked by when it is to be paid
  const isMonth = monthEnd(when.from) === when.to
  // A VAT filing is for one month, so its day is looked up only when the span ends on the last day
  // of the month it starts in. The id has to end with that month, such as 2025-11.
  const filing = isMonth
    ? filings.find(({ id, key }) => key === 'vat' && id.endsWith(when.to.slice(0, 7)))
    : undefined
  const due = filing ? `. The return is due ${dueDateText(filing.due_on, work.today)}` : ''
  // Below zero the line reads “to carry over”, else “to pay”, and the amount loses its sign.
  // Adjustments, what is paid so far and the due day are added only where there are any.
  return `- VAT ${net_p < 0 ? 'to carry over' : 'to pay'}: **${taka(poisha(Math.abs(net_p)))}** (${taka(output_p)} on sales, ${taka(input_p)} on purchases${others})${vat_deposited_p ? `, ${taka(vat_deposited_p)} paid so far` : ''}${due}`
}

/** "Who approves a change in a closed month?", "bondho mash er entry ke approve kore" */
const LATE_APPROVED_BY = writtenSo(
  '^who (?:all )?(?:approves?|(?:can|must|has to|may|will) approve|signs? off)(?!\\p{L}).*(?<!\\p{L})closed (?:month|books|period)',
  '|(?:bondho|closed|বন্ধ) (?:mash?|month|মাস).*(?:ke|কে) (?:approve|onumodon|অনুমোদন)',
)

/**
 * Tells whether one month is closed and what stands in the way. `run` also answers who approves
 * late entries, as that comes with the news that a month is closed.
 */
const monthEndStanding = skill({
  name: 'money_month',
  title: 'Look whether a month of the books is closed',
  module: 'money',
  by: 'acc.close.get',
  guides: true,
  asked: [
    'Are the books of {month} closed?',
    'Is {month} closed?',
    'Which months are not closed yet?',
    'What stops us from closing {month}?',
    'Can I close {month}?',
    'What keeps us from closing the month {month}?',
    'What is left to do before I can close {month}?',
    'Why can’t I close {month}?',
    'Which evidence is missing for {month}?',
    '{month} মাসের হিসাব বন্ধ হয়েছে?',
    'Is the month closed?',
    'When do we close the books of {month}?',
    '{month} ক্লোজ হয়েছে?',
    'কোন কোন মাসের হিসাব এখনও বন্ধ হয়নি?',
    'Where do I close the month?',
  ],
  // The question about approval is tested first and passes its whole text as `approver`. Otherwise
  // `CLOSE` gives the month as it was written, such as “November 2025”, and without one the skill
  // doesn't take the text.
  hears(text) {
    if (LATE_APPROVED_BY.test(text)) return { approver: text }
    const [, month] = CLOSE.exec(text) ?? []
    return month ? { month } : undefined
  },
  // “What is blocking it?” names no month, so the one asked about before is kept; if none was
  // named, `run` again takes the next to close.
  next: (text, { month }) =>
    WHAT_HOLDS_IT.test(text) ? { skill: 'money_month', values: { month } } : undefined,
  takes: {
    month: someMonth('the month; without it, the one to close next'),
    where: oneOf('where they ask on which page', { page: ['where', 'kothay', 'কোথায়', 'how do'] }),
    approver: someForm('only where they ask who approves what comes late', LATE_APPROVED_BY),
  },
  async run(work, { month, where, approver }) {
    // Without a month, the list of closings says which is next. If that is empty too, there is
    // nothing to look up, and the answer ends here.
    const asked = month ?? (await work.ask('acc.close.list')).next
    if (!asked) return { text: 'The books hold no month to close yet.' }
    const { readiness, period, items, more, earlier } = await work.ask('acc.close.get', asked)
    const name = monthYear(`${asked}-01`)
    const page = work.link('Month-end', 'money.close', { id: asked })
    if (readiness === 'closed' || approver) {
      // “you” is taken out of the names, because a late entry has to be approved by somebody other
      // than the one who enters it.
      const able = (await namesOfAble(work, 'acc.manual.approve')).filter(one => one !== 'you')
      const late = `What is still entered for a closed month counts in the next open one, once somebody else approves it: ${joinNames(able, 'or')}.`
      return { text: approver ? late : `${name} is closed: see ${page}. ${late}`, found: 'closed' }
    }
    const open = period.status === 'soft_closed' ? 'is locked for staff, but not closed yet' : 'is still open'
    // Open items are listed while the month isn't ready or still runs, and only those that block
    // closing. In the other states the list stays empty, as the sentence in `why` says enough.
    const todo = /not_ready|month_running/.test(readiness) ? items.filter(({ blocks }) => blocks) : []
    // Months are closed one after the other, so an earlier open one is named. For a month that
    // isn't ready it takes the place of “This comes first:”.
    const first = earlier && `${earlier.label} has to be closed first, and is still open.`
    // nobody has to enter them for that, but a month without them looks far better than it was
    const toCome = await salariesToCome(work, { from: `${asked}-01`, to: monthEnd(`${asked}-01`) })
    // The sentences are written for each state and the one for `readiness` is picked at the end.
    // `closed` has none here, because it was answered above.
    const why = {
      ready: `It can be closed now in ${page}.`,
      ready_in_setup: 'It can be closed once the setup of Money is finished.',
      month_running: `It can be closed once the month is over.${first ? ` ${first}` : ''}${todo.length ? ' This is to be done as well:' : ''}`,
      not_ready: first ?? 'This comes first:',
    }[readiness]
    // The answer runs from where, if asked, to the state, the items that block and the salaries to
    // come. `more` is added to the number of points only when some are shown, so that the rest is
    // told of and an empty list stays empty.
    return {
      text: [
        ...(where ? [`Months are closed in ${page}, one after the other.`] : []),
        `${name} ${open}. ${why}`,
        ...pointsOf(
          todo,
          ({ text, link }) => (link ? work.link(text, link.page, link.params) : text),
          page,
          todo.length + (todo.length ? more : 0),
        ),
        ...toCome.map(({ text }) => text),
      ].join('\n'),
      found: 'open',
    }
  },
})

/** "What is blocking it?", "ki atke rakhse?", "keno hoy nai?" */
const WHAT_HOLDS_IT = new RegExp(
  [
    "^(?:(?:and|so|but|ar|kintu|আর|কিন্তু) )?(?:what(?:['’]?s| is) (?:blocking|stopping|holding|keeping|delaying|missing|left)(?: (?:it|this|that|us))?(?: (?:up|open|back))?",
    '|why (?:is it |are they )?(?:not(?: closed)?|still open)',
    '|(?:ki(?: ki)?|kise|কী(?: কী)?|কি(?: কি)?|কিসে) (?:baki|atk\\p{L}+|বাকি|আট[\\p{L}\\p{M}]+)(?: (?:ache|ase|rakh\\p{L}+|আছে|রাখ[\\p{L}\\p{M}]+))?',
    '|(?:keno|কেন) (?:(?:bondho|close|বন্ধ|ক্লোজ) )?(?:hoy ?n[aio]+|হয় ?নি|হয় ?নাই))[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Close November" is no day for a piece of work. */
const CLOSE = new RegExp(
  // "what is left before I can close January?" is no list of tasks
  `^(?:please |.{5,60} before (?:i|we) (?:can )?)?(?:close|lock) (?:the )?(?:books |accounts |month )?(?:of |for )?((?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?)\\W*$`,
  'i',
)

/** "Are all bank lines sorted?", "how many are left?": nobody left */
const HOW_MANY_LEFT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how many(?: of (?:them|those))?(?: (?:are|is|still|yet))* (?:left|open|missing|remaining|to (?:do|sort|go))',
  '|(?:(?:ar|আর) )?(?:koy|koto|কয়|কত) ?(?:ta|ti|গুলো|টা|টি)? (?:baki|বাকি)(?: (?:ache|ase|আছে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Bank er kon line gulo", “ব্যাংকের লাইনগুলো”, "which lines of the bank" */
const BANK_LINES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:bank|statement|ব্যাংক(?:ের)?|স্টেটমেন্ট(?:ের)?)(?: (?:er|e|statement|স্টেটমেন্টের?))?(?: (?:kon|ki|koyta|koy ta|koto ?gul[ao]|কোন|কী|কি|কয়টা|কতগুল[োা]))*',
  ' ?(?:lines?|transactions?|entries|len ?den|লাইন|লেনদেন|ট্রানজেকশন)(?:গুল[োা]|টা|টি)?(?:র|ের)?',
  '|(?:lines|transactions|entries) (?:of|on|in|from) (?:the |our )?(?:bank|statement))(?![\\p{L}\\p{M}])',
)
/**
 * Such a short question says nothing of what it means. `next` accepts it only when the last one
 * was about bank lines.
 */
const WHAT_ARE_THEY = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:what|which)(?: ones)?(?: are)?(?: (?:they|those|these))?(?: for)?|(?:(?:[eo]|she)gul[ao]|(?:এ|ও|সে)গুল[োা]) (?:ki|ki ki|কি|কী|কী কী)|(?:kon|কোন) ?(?:gul[ao]|গুল[োা]))[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Answers three kinds of question: why an account and its statement differ, which bank lines are
 * to be sorted, and what is open in Money as a whole.
 */
const toDo = skill({
  name: 'money_needs',
  title: 'Look what has to be done in Money',
  module: 'money',
  by: 'acc.review.inbox',
  asked: [
    'What needs doing in Money?',
    'What do I have to do in Money?',
    'How many entries wait in Money?',
    'Which bank lines still have to be sorted?',
    'Are all bank lines in the books?',
    'How many bank lines are left?',
    'How many bank lines are not sorted?',
    'How many bank lines are waiting?',
    'Are the books up to date?',
    'Is the bank reconciled?',
    'ব্যাংকের কোন লেনদেন এখনও বাকি?',
    'Which bank transactions are not sorted yet?',
    'How many lines of the bank statement still have to be sorted?',
    'ব্যাংক স্টেটমেন্টের কয়টা লাইন বাকি?',
    'ব্যাংক স্টেটমেন্টের কয়টা লাইন এখনও সর্ট করা হয়নি?',
    'What is open in the books?',
    'হিসাবে কী কী বাকি?',
  ],
  // Both patterns have to fit: the text must speak of an account and its statement, and also of a
  // difference. The place is added if one is named, but is not enough alone.
  hears(text) {
    const [gap] = ACCOUNT_AND_STATEMENT.test(text) ? (DIFFERS.exec(text) ?? []) : []
    const [place] = somePlace.form?.exec(text) ?? []
    return gap ? { gap, ...(place && { place }) } : undefined
  },
  takes: {
    lines: someForm('where they ask for bank lines alone, in their words', BANK_LINES),
    gap: someForm('where they ask why an account and its statement differ, in their words', DIFFERS),
    place: somePlace,
  },
  // “How many are left?” may follow any answer of this skill, while “which ones?” needs bank lines
  // before it. `gap` and `place` are not carried on.
  next: (text, { lines }) =>
    HOW_MANY_LEFT.test(text) || (lines && WHAT_ARE_THEY.test(text))
      ? { skill: 'money_needs', values: { lines } }
      : undefined,
  async run(work, { lines: isOfLines, gap, place }) {
    // A difference between account and statement is another matter than the inbox, so it is
    // answered before anything is asked for here.
    if (gap) return statementGaps(work, place)
    const [{ needs }, { total_count, files, lines }] = await Promise.all([
      work.ask('acc.overview.get'),
      work.ask('acc.review.inbox', 'all'),
    ])
    const inbox = work.link('the inbox', 'money.review')
    // The lines are listed only if there are some; with none, the general answer below tells how
    // things stand. `total_count` goes to `pointsOf` because the inbox may hold more than the
    // lines at hand.
    if (isOfLines && lines.length)
      return {
        text: [
          `**${plural(total_count, 'bank line')}** to sort:`,
          ...pointsOf(lines, lineText, inbox, total_count),
        ].join('\n'),
        found: plural(total_count, 'bank line'),
        isWritten: true,
      }
    // Statements with a problem are named beside the number of lines, and each gets its own point
    // below. They also keep the answer from saying that all lines are in the books when the number
    // is zero.
    const aside = files.length ? `, and ${plural(files.length, 'statement')} to put right` : ''
    const problems = files.map(({ place_name, problem }) => `- ${place_name}: ${quote(problem, 200)}`)
    // Needs that lead to the inbox are left out of the list, as the first sentence already gives
    // its number and its link.
    return {
      text: [
        total_count || files.length
          ? `**${plural(total_count, 'bank line')}** to sort${aside}: see ${inbox}.`
          : 'All bank lines that came with a statement are in the books.',
        ...problems,
        ...needs
          .filter(({ go }) => go.page !== 'money.review')
          .map(({ text, go, why }) => `- ${work.link(text, go.page, go.params)}: ${why}`),
      ].join('\n'),
      found: plural(total_count, 'bank line'),
    }
  },
})

/** Filled in by what reads all that was said, or by an answer */
const NEVER = /(?!)/

/**
 * Takes what somebody tells of money and either prepares an entry or an invoice from it, or says
 * on which page it is done. `hears` chooses `about` from the wording, and `run` corrects that
 * choice where a payment is told together with an invoice.
 */
const howToRecord = skill({
  name: 'money_record',
  title: 'Show where money is recorded',
  module: 'money',
  by: 'boot',
  guides: true,
  asked: [
    'Record a payment',
    'Add an expense',
    'Record a bill',
    'Create an invoice',
    'Make an invoice',
    'Record an expense',
    'Upload a bank statement',
    'Move money between accounts',
    'একটা খরচ লিখতে চাই',
    'Write down a cost',
    'I bought something for the office',
    'খরচ লিখে রাখো',
    'একটা খরচ যোগ করো',
    'Note down that I spent money on something',
    'Put in an expense',
    'Add a receipt',
    'একটা খরচ হয়েছে, লিখে রাখো',
    'I paid for something in cash',
    'নগদে কিছু কিনেছি, হিসাবে তুলতে হবে',
    'Enter a payment',
  ],
  // The first pattern that fits decides, so the order counts: corrections go before anything that
  // would record something new.
  hears(text) {
    if (CANCELS.test(text)) return { about: 'cancel' }
    // `ENTERED_WRONG` is loose enough to fit other talk of doing something twice, so it counts
    // only when `costsCalled` finds a cost in the text. `CORRECTS` names an entry itself or says
    // that one was booked, and needs no such check.
    if (CORRECTS.test(text) || (ENTERED_WRONG.test(text) && costsCalled(text).length))
      return { about: 'wrong' }
    // “Make the invoice to Jamuna paid” fits both this and `INVOICES`. Tested the other way round,
    // it would be read as a wish for a new invoice.
    if (SETTLES.some(said => said.test(text))) return { about: 'received' }
    if (INVOICES.some(said => said.test(text))) return { about: 'invoice', said: text }
    // Nothing is chosen here but the text itself: `run` then takes `about` as `other` and tries to
    // prepare an entry from it.
    return tellsOfPayment(text) || [RECORDS, PAID, LENT_TO_US, ...MOVES].some(said => said.test(text))
      ? { said: text }
      : undefined
  },
  readsAll: text => ({ said: text }),
  takes: {
    said: someForm('all that they said of it, in their words', NEVER),
    place: someForm('the account or cash box, only as they answered when they were asked', NEVER),
    what: someForm('what it was paid for, only as they answered when they were asked', NEVER),
    rest: someForm(
      'what of the rest that a customer owes, only as they answered when they were asked',
      NEVER,
    ),
    number: someForm('the number of an invoice, only as they answered when they were asked', ONLY_NUMBER),
    about: oneOf('what is recorded', {
      invoice: ['invoice', 'ইনভয়েস'],
      received: ['invoice as paid', 'payment of an invoice', 'payment for an invoice'],
      statement: ['statement', 'bank statement', 'স্টেটমেন্ট'],
      cancel: ['cancel the invoice', 'void the invoice'],
      credit: ['credit note', 'ক্রেডিট নোট'],
      wrong: ['entered wrong', 'recorded wrong', 'recorded twice'],
      // what others want from us is a cost, and no invoice of ours
      other: ['supplier invoice', 'supplier bill', "supplier's invoice", 'invoice from', 'সাপ্লায়ারের ইনভয়েস'],
    }),
  },
  // A question that names an invoice can still be about money that came in, so `about` is settled
  // again before anything is prepared.
  async run(work, { about: named = 'other', said: text = '', place, what, rest, number }) {
    const isOnInvoice = named === 'invoice' && PAID_ON_INVOICE.test(text) && tellsAmount(text)
    // "how do I split a payment over two invoices?"
    const isOfPayment = named === 'invoice' && OF_PAYMENT.test(text)
    const about = isOnInvoice ? 'other' : isOfPayment ? 'received' : named
    // Only a payment and an invoice can be prepared from words. The other kinds leave this
    // undefined, and so does a helper that finds too little; then the place to do it is told.
    const ready =
      about === 'other'
        ? await entrySaid(work, { text, place, what, rest })
        : about === 'invoice'
          ? await invoiceSaid(work, text, number)
          : undefined
    return ready ?? whereRecorded(work, about, text)
  },
})

/** For what others hear of a payment that isn't theirs to handle: they can't ask for what the words leave open. */
export async function paymentSaid(work: Work, text: string) {
  // `Unclear` would ask a question back, which this person can't answer here, so it becomes a
  // sentence on how to say it in full. Any other error is thrown on.
  const ready = await entrySaid(work, { text }).catch((error: unknown) => {
    if (error instanceof Unclear) return { text: SAY_IT_SO }
    throw error
  })
  return ready ?? whereRecorded(work, 'income', text)
}

const SAY_IT_SO =
  'I wrote nothing yet. Say it as “Received 5,000 taka from Nakshi Bazar in cash”, and I ask for what is still open.'

/**
 * Gives directions alone and writes nothing to the books. `said` is used to fit the directions to
 * what was told.
 */
export async function whereRecorded(
  work: Work,
  what: 'invoice' | 'received' | 'statement' | 'income' | 'cancel' | 'credit' | 'wrong' | 'other' = 'other',
  said = '',
): Promise<Found> {
  // The options of the entry form tell whether the books are open to this person. If not, pages
  // and buttons would be of no use, so they hear who to tell, or how to get their own money back.
  if (!(await whereOpen(work.ask('acc.entry.options')))) {
    const how = what === 'income' ? `Tell ${await bookkeepers(work)}.` : await howToGetItBack(work)
    return { text: `The books aren't open to you, so others record it. ${how}` }
  }
  const money = work.link('Money', 'money.home')
  const invoices = work.link('Invoices', 'money.invoices')
  const form = `In ${money}, press “Ask Vexo to write it” and say there what you said here: I fill in the form, and you check and save it.`
  // The order matters. A foreign currency goes first, since “paid 500 dollars” holds an amount too
  // but has to be told in taka. An amount in taka that gets this far could not be prepared, so the
  // form is offered. Without an amount, the example fits money from a customer or a cost.
  const other = OTHER_MONEY.test(said)
    ? 'I wrote nothing yet, as the books are in taka: tell me the same with what it came to in taka, and I prepare the entry.'
    : tellsAmount(said)
      ? `I wrote nothing yet, as an entry like this one needs more than I can ask for here. ${form}`
      : COMES_IN.test(said)
        ? `What a customer pays for an invoice you record on it in ${invoices}, with “Record money received”. Or tell me, such as “Received 5,000 taka from Nakshi Bazar in cash”: I prepare the entry, and you say yes.`
        : `Tell me how much was paid, for what and from where, such as “We paid 500 taka for tea from the cash box”: I prepare the entry, and you say yes. Or open ${money}, and press “Ask Vexo to write it”.`
  // Every text is made first and the one for `what` is picked at the end. `income` and `other`
  // share the text chosen above, as they differ only in whom the answer without access names.
  const where = {
    invoice: `Tell me its number, the customer and its amount, such as “Invoice PG-12 to Nakshi Bazar for 50,000”: I prepare it, and you say yes. Or record it in ${invoices}.`,
    received: `I changed nothing: open the invoice in ${invoices}, and press “Record money received”.`,
    statement: ON_STATEMENT.test(said)
      ? `I changed nothing. What is on a statement that was imported waits in ${work.link('the inbox', 'money.review')}: say there what the line was for.`
      : `${work.link('Import a statement', 'money.import')}: choose the account and the file.`,
    cancel: `I changed nothing. One that was sent by mistake you open in ${invoices}, and press “Cancel this invoice”. What a customer will never pay is written off with a new journal in ${work.link('Month-end', 'money.close')}.`,
    credit: `I changed nothing: open the invoice in ${invoices}, and press “Record a credit note”.`,
    wrong: `I changed nothing: open the entry, which the search finds by its amount or what it was for, and press “Change” or “Delete”. Both stay in the history.`,
    income: other,
    other,
  }[what]
  return { text: where }
}

/** "Customer er kase theke taka paile kothay entry dibo", "where do I enter money from a customer?" */
const COMES_IN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:from (?:an?|the|our|my)? ?(?:customer|buyer|client)|(?:customer|buyer|client|কাস্টমার|বায়ার)(?:der|দের|ের)? ?(?:er |r )?(?:(?:ka(?:chh?|s)e|কাছে) )?(?:theke|থেকে))',
)
/** "Star Tech on the bank statement is a printer, book it right": no file to import */
const ON_STATEMENT = writtenSo('(?<!\\p{L})(?:on|in) (?:the |our )?(?:bank )?statement(?!\\p{L})')

/**
 * A currency sign counts wherever it stands, even close to a number as in “$500”. Words have to
 * stand alone, so “euro” isn't found in “European”.
 */
const OTHER_MONEY = writtenSo(
  '[$€£]|(?<![\\p{L}\\p{M}])(?:dollars?|usd|euros?|eur|pounds?|gbp|rupees?|inr|yuan|rmb|ডলার|ইউরো|রুপি)(?![\\p{L}\\p{M}])',
)

/** "Cancel the invoice PG-2701-2, it was a mistake", "PG-2701-2 batil koro" */
const CANCELS = writtenSo(
  // "how do i correct an invoice?": it is cancelled, and recorded anew
  '^how (?:do|can|should) (?:i|we) (?:correct|change|fix|edit|cancel|delete) (?:an?|the|my) invoice(?!\\p{L})|',
  '^(?:(?:please|pls|can you|could you) )*(?:cancel|void|delete|withdraw) (?:(?:the|that|this|our) )*(?:(?:[^,?]{2,40} )?invoice|[a-z]+-\\d{4}-\\d+)(?!\\p{L})[^?]*$',
  // "write off what Nakshi owes", "they will never pay it, write it off"
  '|^(?:[^?]{3,80}[,;.] )?(?:(?:please|pls|and|so|just) )*write (?:off|(?:it|that|this|them) off)(?!\\p{L})[^?]*$',
  '|^(?:invoice |ইনভয়েস )?[a-z]+-\\d{4}-\\d+(?: ?(?:ta|টা))? (?:cancel|batil|বাতিল|ক্যান্সেল) (?:kor|কর)[\\p{L}\\p{M}]*[^?]*$',
)

/**
 * A fragment for `CORRECTS`, where a word for the entry has to stand beside a word for changing it
 * or for a mistake.
 */
const ENTERED = '(?:bill|payment|entry|expense|cost|receipt|transaction|বিল|পেমেন্ট|এন্ট্রি|খরচ)'
/** "How do I correct a bill I entered wrong?", "bill ta vul likhsi, kivabe thik korbo" */
const CORRECTS = writtenSo(
  `^(?:how|where) (?:do|can|should) (?:i|we) (?:correct|change|fix|edit|delete|undo|take back|remove) (?:(?:an?|the|that|this|my|wrong) )*${ENTERED}(?!\\p{L})`,
  "|^(?:i|we)(?:[’']?ve| have| just)* (?:booked|entered|recorded|posted|put in) [^,?]{2,60} (?:twice|two times|double|wrong(?:ly)?|by mistake)(?!\\p{L})",
  `|^(?:(?:ami|আমি) )?(?:[^,?]{2,30} )?${ENTERED} ?(?:ta|টা)? (?:vul|bhul|wrong|ভুল) (?:likh|lekh|entry|dis|di[ly]|লিখ|লেখ|এন্ট্রি|দিছ|দিয়ে)`,
)

/** "The December rent was entered twice", "I typed 5400 instead of 4500 for the tea bill", "gas bill duibar entry hoise" */
const ENTERED_WRONG = writtenSo(
  '^(?!.*(?<!\\p{L})(?:was|were|is|are|did|has|have|any|which) (?:the|any|there|it|we|i|entr)\\S*(?!\\p{L}).*\\?)(?=.*(?<![\\p{L}\\p{M}])(?:entered|booked|recorded|posted|typed|wrote|entry|এন্ট্রি|likh|uth|উঠ|লিখ))',
  '.*(?<![\\p{L}\\p{M}])(?:twice|two times|double|wrong(?:ly)?|by mistake|instead of|dui ?bar|bhul|vul|দুই ?বার|দুবার|ভুল)(?![\\p{L}\\p{M}])',
)

/** "Jamuna just paid 150000 by bkash, put it against their invoice": what came in, and no new invoice */
const PAID_ON_INVOICE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:paid|sent|gave|transferred|deposited|received|got|d[ie](?:lo|s[ei]|yechh?[ei])|pa(?:i|y)?(?:lam|si|chh?i)|দিয়েছে|দিছে|দিল|পেয়েছি|পাইছি|পেলাম)(?![\\p{L}\\p{M}])',
)

/**
 * Needs a question about how or where, next to a payment. That sets it apart from
 * `PAID_ON_INVOICE`, which looks for something that has happened.
 */
const OF_PAYMENT = writtenSo(
  '^(?:how|where)(?!\\p{L}).*(?<!\\p{L})(?:payments?|money received|receipts?)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:payment|পেমেন্ট) .*(?:kothay|kivabe|kibhabe|kemne|কোথায়|কীভাবে|কিভাবে)',
)

/** "Add a cost of 3,500 for printer ink", "add expense 1850 tk taxi", "paid 300 taka for tea", "rent 45000 paid from bank" */
const RECORDS =
  /^(?:please )?(?:(?:add|record|enter|book|write down|note down) (?:(?:an?|the|this) )?(?:cost|expen[cs]e|payment|bill|receipt) (?:(?:of|for|to|from) |(?:tk\.?|bdt|৳)? ?\d)|(?:(?:i|we) )?(?:paid|spent|gave) (?:tk\.?|bdt|৳)? ?\d[\d,.]*k? ?(?:taka |tk\.? |bdt )?(?:for|on|to) [^?]*$|(?!(?:who|what|which|why|when|has|is|was|how)\b)[\p{L}\p{M} ]{2,30} (?:tk\.?|bdt|৳)? ?\d[\d,.]*k? ?(?:taka |tk\.? |bdt )?(?:paid|dilam|diyechi|disi)(?!\p{L}| (?:me|us|by)\b)[^?]*$)/iu

/** "Meghna Yarn er bill ta aj bank theke pay korlam", "we paid Meghna Yarn by cheque": told, and never asked */
const PAID = new RegExp(
  [
    "^(?=[^?]*$)(?:(?:i|we)(?:['’]ve| have| just)* paid (?!.*\\b(?:my|own|salar(?:y|ies))\\b).+ (?:from|by|through|via|in) (?:the |our )?(?:bank|cash|cheque|check|bkash|nagad)(?!\\p{L})",
    '|(?!.*(?<![\\p{L}\\p{M}])(?:ki|kina|kobe|koto|koyta|kon|kar|ke|keno|কি|কিনা|কবে|কত|কয়টা|কোন|কার|কে|কেন)(?![\\p{L}\\p{M}]))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:bill|বিল)).*(?<![\\p{L}\\p{M}])(?:pay|paid|payment|porishodh|shodh|পে|পেমেন্ট|পরিশোধ|শোধ) ',
    '(?:kore |করে )?(?:kor(?:lam|si|e?chh?i)|di(?:lam|si|chh?i|ye?chh?i)|কর(?:লাম|ছি|েছি)|দি(?:লাম|ছি|য়েছি))(?![\\p{L}\\p{M}]))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Make an invoice to Jamuna for 1200 shirts at 450 taka", "jamuna r name 200 piece er invoice banan": whatever stands on it */
const INVOICES = [
  '^(?:(?:record|add|enter) (?:the )?)?(?:new )?invoice (?:no\\.? ?)?(?:[a-z]{1,6}[-/])?\\d[\\d/-]* (?:to|for) [^?]*\\d[^?]*$',
  '^(?:(?:please|pls|can you|could you|i (?:want|need|have) to) )*(?:make|create|write|prepare|issue|raise|draw up) (?:(?:an?|the|new|draft) )*(?:invoice|bill) (?:to|for) [^?]*$',
  '^(?!.*(?<![\\p{L}\\p{M}])(?:ke|কে|task|টাস্ক) )[^?:]{3,100} (?:invoice|ইনভয়েস)(?: ?(?:ta|টা))? (?:(?:toiri |তৈরি )?(?:kor|কর)(?:o|en|un|ো|েন|ুন|(?:e|ে) (?:d(?:ao|en|in)|দ(?:াও|েন|িন)))|(?:ban|বান)(?:ao|an|াও|ান|(?:iye|িয়ে) (?:d(?:ao|en|in)|দ(?:াও|েন|িন))))(?![\\p{L}\\p{M}])[^?]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "Mark the invoice of Jamuna as paid", "PG-2611-1 paid kore dao": what came in for one of ours */
const SETTLES = [
  '^(?:(?:please|pls|can you|could you) )*(?:mark|set|make|put|tick|close) (?:.* )?(?:invoices?|[a-z]+-\\d{4}-\\d+)(?: .*)? (?:paid|received|settled)(?:[^\\p{L}\\p{N}?]*$|[,;.] [^?]*$)',
  '(?:invoices?|[a-z]+-\\d{4}-\\d+|ইনভয়েস)(?: ?(?:ta|টা|gul[ao]|গুলো))?(?: ke| কে)? (?:paid|পেইড|পরিশোধিত) (?:(?:mark|hisabe|হিসাবে|মার্ক) )?(?:kor[eo]?|করে?ো?)(?: ?(?:d(?:ao|en|in|iyen)|rakho|দাও|দেন|দিন|রাখো))?[^\\p{L}\\p{N}?]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/**
 * Both patterns in `MOVES` need a number and one of these. The English one asks for a place after
 * “from” or “to”; the one with “theke” asks for two, since a single place may just be where a cost
 * was paid from.
 */
const PLACE = '(?:bank|cash|petty cash|bkash|nagad|account|safe|ব্যাংক|ক্যাশ|বিকাশ|নগদ)'
/** "Transfer 50000 from bank to cash box", "bank theke 50000 cash e transfer koro" */
const MOVES = [
  `^(?:(?:please|pls|can you|could you) )*(?:transfer|move|shift|deposit|withdraw) (?:(?:tk\\.?|bdt|৳) ?)?\\d[^?]* (?:from|to|in|into) (?:the |our )?(?:\\p{L}+ )?${PLACE}[^?]*$`,
  `^(?=.*\\d)${PLACE} (?:theke|থেকে) [^?]*${PLACE}[^?]* (?:transfer|move|nao|nen|tolo|rakho|ট্রান্সফার|নাও|নেন|তোলো|রাখো)[^?]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "We got 5 lakh from Ayesha as a loan", "Ayesha company ke 5 lakh loan dilo": no advance on anybody's salary */
const LENT_TO_US = new RegExp(
  `^(?=.*(?<![\\p{L}\\p{M}])(?:loan|lent|loaned|borrowed|dhar|লোন|ঋণ|ধার)(?![\\p{L}\\p{M}]))(?:${[
    '(?:we|(?:the )?company) (?:(?:have|has|just) )*(?:got|received|took|taken|borrowed) .*from (?!the company)',
    "(?!did |has |have |who |what |how |when |we ).*(?:gave|given|lent|loaned) (?:.* )?(?:us|(?:to )?(?:the|our) company)(?![\\p{L}'’])",
    '(?=.*(?:company|কোম্পানি) ?(?:ke|re|কে|রে)(?![\\p{L}\\p{M}])).*(?<![\\p{L}\\p{M}])(?:di(?:lo|lam|len|y?e?(?:chh?|s|ss)[ei]n?)|দি(?:ল|লাম|লেন|য়েছ|ছ|স)[\\p{M}ন]*)(?![\\p{L}\\p{M}])',
  ].join('|')})[^?]*$`.normalize('NFKC'),
  'iu',
)

/**
 * A verb such as “show” or “open” has to come first. “Show me the balance sheet for last month”
 * gives “balance sheet” as the first group and “last month” as the second.
 */
const REPORT =
  /^(?:(?:can|could) (?:i|you) )?(?:please )?(?:show|open|see|give|send|get)(?: me)?(?: the| our)? (balance sheet|profit and loss|income statement|cash flow|trial balance|general ledger)(?: (?:for|of|in) ([\w ]+?))?[^\p{L}\p{N}]*$/iu

/**
 * Links to a report and tells what it is about, without reading any numbers.
 */
const openReport = skill({
  name: 'money_report',
  title: 'Open a report of the books',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Show the report {report}',
    'Where is the balance sheet?',
    'Cash flow',
    'Open the trial balance',
    'Send me the {report}',
    'Show me the {report}',
  ],
  // "Did we make a loss" asks for no report
  hears(text) {
    // Where the pattern doesn't fit, the empty list leaves `report` undefined and the skill
    // doesn't take the text. The time is passed on only if one was named.
    const [, report, when] = REPORT.exec(text) ?? []
    return report ? { report, ...(when && { when }) } : undefined
  },
  takes: {
    report: needed(
      oneOf('the report', {
        bs: ['balance sheet', 'ব্যালেন্স শিট'],
        pl: ['profit and loss', 'income statement', 'profit loss', 'p&l', 'p and l', 'pnl', 'লাভ ক্ষতি'],
        cash: ['cash flow', 'cash summary', 'ক্যাশ ফ্লো'],
        tb: ['trial balance', 'ট্রায়াল ব্যালেন্স'],
        gl: ['general ledger', 'ledger', 'লেজার'],
        fs: ['financial statements'],
        directors: ['director accounts', 'director loans'],
      } satisfies Partial<Record<ReportKind, string[]>>),
      'Which report?',
    ),
    when: someDays('the time it is for'),
  },
  // `report` is marked as needed, so it can be looked up in `REPORTS` with no check for a missing
  // one.
  async run(work, { report, when }) {
    const { label, about } = REPORTS[report]
    // The financial statements have a page of their own; the other kinds share one, which opens
    // the right report by `kind`. The time isn't part of the link, so the text says to choose it
    // on the page.
    const page = report === 'fs' ? 'money.fs' : 'money.reports'
    return {
      text: `Here it is: ${work.link(label, page, { kind: report })}. ${about}${when ? ` To see it ${when.label}, choose the time at its top.` : ''}`,
      found: label,
    }
  },
})

/**
 * The skills above are not exported one by one, so a new one has to be added to this list to be
 * offered at all.
 */
export const booksSkills = [taxToPay, monthEndStanding, toDo, howToRecord, openReport]

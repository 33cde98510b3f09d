/*
 * Tells how much tax was kept back from a kind of cost, or from suppliers, over some days. `hears`
 * picks the cost out of a first question and `next` out of a follow-up, while `run` turns the word
 * into ledger accounts. It then asks for the entries on those accounts and for the withheld tax
 * together, and keeps the tax rows whose journal is also among the entries. Their sum and a line
 * for each make the reply, unless an earlier step already has an answer of its own.
 */
import { shortDate } from '../../../model/dates'
import { isPay } from '../../../model/money/chart'
import { totalOf } from '../../../model/poisha'
import { writtenSo } from '../../assistant'
import { WAS_IT_FILED, WHEN_TO_PAY, withheldByLedger } from '../../compliance'
import { inPoisha } from '../../kernel/figure'
import { pointsOf } from '../../kernel/points'
import { daysOfMoney, needed, skill, Unclear } from '../../kernel/skill'
import { costsCalled, costsMeant, someCosts } from './costs-called'
import { BOUGHT, beforeBooks, costsOf, during, monthMeant } from './result-skills'
import { salariesToCome } from './salaries-to-come'
import { sideCalled } from './side-called'
import { taka } from './taka'

/**
 * The lookahead makes the word end here, so “taxi” is no tax. It names marks beside letters
 * because Bangla vowel signs are marks, not letters.
 */
const TAX = '(?:tax|tds|ট্যাক্স|টিডিএস)(?![\\p{L}\\p{M}])'
/**
 * Takes a single word, under the group name that `hears` reads. That is why the forms step over
 * “the”, “our” or “office” before it: “from the office rent” has to give “rent”.
 */
const KIND = '(?<what>[\\p{L}\\p{M}]+)'
/** "Tax on rent", "how much tax did we take off the rent?", "ভাড়ার উপর কত ট্যাক্স" */
const KEPT_ON = [
  `(?<!\\p{L})${TAX}(?: [\\p{L}\\p{M}]+){0,8}? (?:on|off|from) (?:(?:the|our|office|factory|shop) )*${KIND}`,
  `(?<![\\p{L}\\p{M}])${KIND}(?: ?(?:er|r|এর))? (?:(?:upor|opor|theke|উপরে?|ওপরে?|থেকে) (?:[\\p{L}\\p{M}]+ ){0,2}?)?(?:(?:koto|কত) )?${TAX}`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
/** "And from salaries?", "ar beton theke" */
const FROM_OTHERS = writtenSo(
  '^(?:(?:and|so|what about|how about) )*(?:from|on|off) (?:(?:the|our) )?([\\p{L}\\p{M} ]{3,30}?)[^\\p{L}\\p{M}\\p{N}]*$',
  '|^(?:(?:a?r|আর) )?([\\p{L}\\p{M}]{3,30}) ?(?:theke|থেকে)(?: (?:koto|কত))?[^\\p{L}\\p{M}\\p{N}]*$',
)
/**
 * Romanised words that `next` takes as a cost even where `costsCalled` finds no account for them.
 * The whole text must be the word.
 */
const IN_LATIN = /^(?:b[ei]ton|bh?ara|vara)$/i
/** "How much TDS do I cut from the rent?" asks for no amount that was cut, unless it names a month. */
const OF_RATES =
  /(?<![\p{L}\p{M}])(?:rates?|percent\p{L}*|%|শতাংশ|হার|(?:do|should|must|shall) (?:i|we)(?!.* (?:in|for) (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec))|katbo|katte ho(?:y|be)|কাটব|কাটতে হ[\p{L}\p{M}]+)(?![\p{L}\p{M}])/iu

/** What is kept back from salaries is told with those, and from suppliers altogether with what is due. */
const isKeptOn = (what: string) => {
  // "Income tax koto" is none of those, nor is “the tax office”
  if (/^(?:income|the|our)$/i.test(what)) return false
  // Whatever `sideCalled` knows gets no accounts here, so `hears` leaves that sentence to others.
  const accounts = sideCalled(what) ? [] : costsCalled(withoutEnding(what))
  // One pay account among several is enough to refuse the word, and so is finding no account.
  return accounts.length > 0 && !accounts.some(isPay)
}
/** "Bharar", ভাড়ার */
const withoutEnding = (what: string) => (costsCalled(what).length ? what : what.replace(/(?:r|র|ের)$/iu, ''))

export const taxOnCosts = skill({
  name: 'money_tax_on',
  title: 'Look how much tax was kept back from rent or other costs',
  module: 'money',
  by: 'acc.drill.page',
  asked: [
    'How much tax did we keep back from the {what} {when}?',
    'TDS on {what} {when}',
    '{what} এর উপর কত ট্যাক্স কাটা হয়েছে {when}?',
  ],
  hears(text) {
    if (OF_RATES.test(text)) return undefined
    // Both forms are tried, and a form that doesn't fit adds nothing. In “how much tax did we take
    // off the rent?” the first gives “rent” and the second “much”; the first word that passes
    // `isKeptOn` wins.
    const what = KEPT_ON.flatMap(form => form.exec(text)?.groups?.what ?? []).find(isKeptOn)
    return what ? { what: withoutEnding(what) } : undefined
  },
  next(text, { when }) {
    if (WAS_IT_FILED.test(text)) return { skill: 'filing_done', values: { filing: 'TDS', month: when } }
    if (WHEN_TO_PAY.test(text)) return { skill: 'filing_day', values: { filing: 'TDS', month: when } }
    // Only one of the two groups is filled, depending on the language: “And from salaries?” fills
    // the first, “ar beton theke” the second.
    const what = FROM_OTHERS.exec(text)?.slice(1).find(Boolean)
    return what && (sideCalled(what) === 'suppliers' || costsCalled(what).length || IN_LATIN.test(what))
      ? { skill: 'money_tax_on', values: { what, when } }
      : undefined
  },
  takes: {
    what: needed(someCosts('the kind of cost, such as “rent”'), 'From which costs?'),
    when: daysOfMoney('the days; without it, the last month that the books hold'),
  },
  async run(work, { what: said, when: named }) {
    // The value may hold the whole phrase: “TDS on the rent” becomes “rent” before accounts are
    // looked for.
    const what = said.replace(/^(?:the )?(?:tds|tax|vat) (?:of|on|from) (?:the )?/i, '')
    // “how much tax did we keep from Konabari?”: neither is a kind of cost
    if (IS_TAX.test(what)) throw new Unclear('what', { question: 'From which costs?', options: [] })
    const when = named ?? (await monthMeant(work))
    const before = await beforeBooks(work, when)
    if (before) return before
    const isOfSuppliers = sideCalled(what) === 'suppliers'
    const accounts = isOfSuppliers ? BOUGHT : costsMeant(work, what)
    if (!accounts.length) return costsOf(work, what, when)
    const { from, to } = when
    const spec = { accounts, from, to, sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER, label: '' }
    const [{ lines, next }, ofSuppliers, ofSalaries] = await Promise.all([
      work.ask('acc.drill.page', spec, null),
      withheldByLedger(work, 'supplier_tds', { from, to }),
      withheldByLedger(work, 'salary_tds', { from, to }),
    ])
    const page = work.link('the ledger', 'money.reports', { kind: 'gl' })
    // A further page means that `entries` would lack journals, and their tax would drop out of the
    // sum unnoticed. Suppliers' rows aren't matched with entries, so they need no such stop.
    if (next && !isOfSuppliers)
      return { text: `There are more entries than I can add up: ask for less time, or see ${page}.` }
    const entries = new Set(lines.map(({ journal_id }) => journal_id))
    // of a supplier's bill, or of a month's salaries
    const rows = isOfSuppliers ? ofSuppliers.rows : [...ofSuppliers.rows, ...ofSalaries.rows]
    // Tax belongs to a cost when both stand in the same journal. With rent in journals 7 and 9 and
    // tax in 7 and 8, only the tax of 7 counts.
    const kept = isOfSuppliers ? rows : rows.filter(({ journal_id }) => entries.has(journal_id))
    const days = during(work, when)
    const toCome = !isOfSuppliers && accounts.some(isPay) ? await salariesToCome(work, when) : []
    const lacks = toCome.map(({ text }) => text)
    const costs = accounts.every(isPay) ? 'salaries' : what
    // Where salaries are still to come, the figure is null instead of 0 and the sentence says
    // “yet”, as nothing kept so far isn't the final answer.
    if (!kept.length)
      return {
        text: [
          toCome.length
            ? `By the books, no tax is kept back from ${costs} ${days} yet: see ${page}.`
            : `By the books, no tax was kept back from ${costs} ${days}: see ${page}.`,
          ...lacks,
        ].join('\n'),
        figures: { main: toCome.length ? null : inPoisha(0) },
      }
    const sum = totalOf(kept, ({ value_p }) => value_p)
    const total = taka(sum)
    const { deducted_p, deposited_p } = ofSuppliers
    // Compares the suppliers' totals for all the days, not just the rows in `kept`. Without the
    // first condition, 0 deposited of 0 deducted would count as deposited. Pay accounts are left
    // out because their tax isn't in these two totals.
    const isDeposited = deducted_p > 0 && deposited_p >= deducted_p && !accounts.some(isPay)
    return {
      text: [
        `By the books, **${total}** of tax was kept back from ${costs} ${days}${isDeposited ? ', and is deposited' : ''}:`,
        ...pointsOf(
          kept,
          ({ journal_id, entry_date, party, value_p }) =>
            `${shortDate(entry_date)}, ${work.link(party || 'Entry', 'money.entry', { id: journal_id })}: ${taka(value_p)}`,
          page,
        ),
        ...lacks,
      ].join('\n'),
      found: total,
      figures: { main: inPoisha(sum) },
      isWritten: true,
    }
  },
})

/**
 * Fits only when tax is all that was said: “the tax” does, “tax on rent” doesn't.
 */
const IS_TAX = writtenSo('^(?:(?:the )?tax(?:es)?|tds|vat|ট্যাক্স|কর|ভ্যাট)$')

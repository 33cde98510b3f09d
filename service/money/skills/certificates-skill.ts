/*
 * Finds recorded invoices that are at least partly settled but for which VAT was kept back without
 * a certificate yet. A question gets here when it matches the certificate pattern and misses the
 * one about the company’s own papers and suppliers. The run then narrows step by step: one page of
 * invoices, those with something settled, those of the named customer, and last the full invoices,
 * from which the missing VAT is worked out. Both answers, the list and “nothing is missing”, warn
 * when there are invoices beyond that page.
 */
import { shortDate } from '../../../model/dates'
import { vatToCollect } from '../../../model/money/invoices'
import { LONGEST_PAGE } from '../../../model/page'
import { totalOf } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill, someName } from '../../kernel/skill'
import { taka } from './taka'

/** "Which invoices still lack the 6.6?", "jamuna r vat certificate paisi?" */
const OF_CERTIFICATE = writtenSo(
  '(?<![\\p{L}\\p{M}\\d])(?:6\\.6|৬\\.৬)(?!\\d)|(?<![\\p{L}\\p{M}])(?:(?:vat|vds|mushak) certificates?|certificates? (?:of|for|from) (?:the )?(?:vat|vds|customers?|buyers?)|(?:customers?|buyers?|কাস্টমার[\\p{M}\\p{L}]*|ক্রেতা[\\p{M}\\p{L}]*)(?![\\p{L}\\p{M}]).{1,40} (?:certificates?|সার্টিফিকেট)|(?:ভ্যাট|মূসক) সার্টিফিকেট)',
)

/**
 * OWN_PAPER is declared below this skill. That works because hears reads it when a question comes
 * in, after the module has loaded.
 */
export const vatCertificates = skill({
  name: 'money_certificates',
  title: 'Look which VAT certificates customers still owe',
  module: 'money',
  by: 'acc.invoices.list',
  asked: [
    'Which VAT certificates are still missing?',
    'Which invoices of {customer} still lack the VAT certificate?',
    'Which 6.6 certificates do customers still owe us?',
    'Did {customer} send the VAT certificate?',
    'কোন ইনভয়েসের ভ্যাট সার্টিফিকেট এখনও পাইনি?',
    '{customer} এর ৬.৬ সার্টিফিকেট কি এসেছে?',
  ],
  // the return itself is a filing, and has a day
  hears: text => (OF_CERTIFICATE.test(text) && !OWN_PAPER.test(text) ? {} : undefined),
  takes: { customer: someName('one customer, by name; without it, all', ['contacts']) },
  async run(work, { customer = '' }) {
    const { items, next } = await work.ask('acc.invoices.list', { filter: 'all', limit: LONGEST_PAGE })
    const page = work.link('Invoices', 'money.invoices')
    // Part payment is enough: an invoice of 1,000 with 400 still owed passes, one with the full
    // 1,000 owed doesn’t.
    const paid = items.filter(
      ({ kind, status, owed_p, total_p }) => kind === 'invoice' && status === 'recorded' && owed_p < total_p,
    )
    const named = customer ? work.called(paid, ({ party_name }) => party_name, customer) : paid
    // One request for each invoice, as vatToCollect works on the full invoice. Filtering by
    // payment and name has to come first, or a whole page of them would be fetched.
    const whole = await Promise.all(named.map(({ id }) => work.ask('acc.invoice.get', id)))
    const lacking = whole.filter(invoice => vatToCollect(invoice) > 0)
    // With no match there is no name from the books, so the answer repeats the one that was typed.
    const whose = customer ? ` of ${named[0]?.party_name ?? customer}` : ''
    const older = next ? ' Older ones aren’t looked through.' : ''
    if (!lacking.length)
      return {
        text: `No VAT certificate (6.6)${whose} is missing: no paid invoice has VAT that was kept back and isn’t certified.${older} See ${page}.`,
        isWritten: true,
      }
    return {
      text: [
        `${plural(lacking.length, 'invoice')}${whose} still ${pluralWord(lacking.length, 'lacks', 'lack')} the VAT certificate (6.6), for **${taka(totalOf(lacking, vatToCollect))}** that was kept back:${older}`,
        ...pointsOf(
          lacking,
          invoice =>
            `${work.link(invoice.mushak_no, 'money.invoices', { id: invoice.id })}, ${invoice.party_name}: ${taka(vatToCollect(invoice))}, of ${shortDate(invoice.issued_on)}`,
          page,
        ),
      ].join('\n'),
      found: plural(lacking.length, 'invoice'),
      parties: [...new Set(lacking.map(({ party_name }) => party_name))],
      isWritten: true,
    }
  },
})

/** That the company itself is registered, or gives to a supplier */
const OWN_PAPER = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:our vat certificate|registration|bin|suppliers?|expir|renew|নিবন্ধন|সাপ্লায়ার)',
)

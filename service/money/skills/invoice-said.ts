/*
 * Turns one sentence about an invoice that is already printed into a proposal to record it.
 * Number, customer, amount, day and VAT rate are picked out of the text by patterns, and the
 * customer and the account are looked up among the contacts and earlier invoices. Where customer,
 * amount or day can be read in more than one way it gives up with undefined, while a number that
 * was left out is asked for. A preview then works out the VAT and tells whether the number is
 * recorded already, before the proposal is built.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { shortDate } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import { type InvoiceInput, SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { percentText } from '../../../model/money/tax-rules'
import { plainName } from '../../../model/names'
import { numbersSaid } from '../../../model/numbers-said'
import { poisha } from '../../../model/poisha'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { act, type Found, type Proposal, Unclear, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { taka } from './taka'

/** "New invoice for Nakshi Bazar, 96,000 + 15% VAT, no PG-2702-2": as it was printed, for their yes; nothing where a part of it is missing. */
export async function invoiceSaid(
  work: Work,
  text: string,
  answered?: string,
): Promise<Found | Proposal | undefined> {
  const said = latinDigits(text)
  const [, printed, counted = answered?.trim()] = NUMBER.exec(said) ?? []
  const number = printed ?? counted ?? ''
  const options = await whereOpen(work.ask('acc.entry.options'))
  if (!options) return undefined
  // Number and VAT rate are cut out first, as their digits could otherwise be read as amounts: of
  // “96,000 + 15% VAT, no PG-2702-2” just the 96,000 is left.
  const rest = said.replace(number, ' ').replace(VAT_RATE, ' ')
  const [, newName = ''] = NEW_CUSTOMER.exec(rest) ?? []
  const known = options.parties.filter(
    ({ name, roles }) => roles.includes('customer') && isNamedIn(said, name),
  )
  // Contacts win over a name read from the text. A new name goes on with a null id; two contacts
  // that both fit leave one in `others`, which ends the attempt below.
  const [customer, ...others] = known.length || !newName ? known : [{ id: null, name: newName }]
  // a discount or an advance, of which nobody can tell whether the amount has it already
  if (PERCENT.test(rest)) return undefined
  const days = daysIn(rest, { ...clockOn(work.today), tense: 'past' })
  const [issued, ...otherDays] = days.filter(isItsDay(rest))
  const amounts = numbersSaid(rest, days).flatMap(({ isAmount, value }) => (isAmount && value ? value : []))
  // The set lets an amount that is said twice count once. Two different amounts leave something in
  // `more`, and then nobody can tell which is meant.
  const [amount, ...more] = new Set(amounts)
  if (!customer || others.length || !amount || more.length || otherDays.length) return undefined
  // Asked for after customer, amount and day are settled, so a sentence that fails on those leads
  // to no question.
  if (!number)
    throw new Unclear('number', {
      question: 'Which number does the invoice have, as it is printed?',
      options: [],
    })
  const { items } = await work.ask('acc.invoices.list', { filter: 'all', limit: 50 })
  // The account comes from an earlier invoice among these 50: one to the same customer, or else
  // the first row. With no invoice to go by, the result is undefined.
  const before = items.find(({ party_name }) => party_name === customer.name) ?? items[0]
  const account_id = SOLD_ACCOUNTS.find(code => accountLabel(code) === before?.account_label)
  if (!account_id) return undefined
  // VAT_RATE has one group for a rate before the word and one for a rate after it; the one that is
  // filled counts. A said “0%” gives the text “0”, which is truthy, so it stays a rate of 0 and
  // isn't taken for unsaid.
  const percent = VAT_RATE.exec(said)?.slice(1).find(Boolean)
  const input: InvoiceInput = {
    ...{ mushak_no: number.toUpperCase(), issued_on: issued?.from ?? work.today },
    ...{ party_id: customer.id, party_name: customer.name, account_id },
    ...{
      value_p: poisha(Math.round(amount * 100)),
      vat_bp: percent ? Math.round(Number(percent) * 100) : null,
    },
    ...{ service_from: null, service_to: null },
  }
  // The first preview tells which rate applies, also where none was said. A sum that includes VAT
  // is brought down by it: 115,000 at 1,500 bp gives 115,000 × 10,000 / 11,500 = 100,000.
  const usual = await work.ask('acc.invoice.preview', input)
  const value_p = WITH_VAT.test(said)
    ? poisha(Math.round((input.value_p * 10_000) / (10_000 + usual.vat_bp)))
    : input.value_p
  // Asked again with the value before VAT, so that the VAT, total and warnings shown belong to the
  // value that would be recorded.
  const { duplicate, vat_bp, vat_p, total_p, warnings } = await work.ask('acc.invoice.preview', {
    ...input,
    value_p,
  })
  if (duplicate)
    return {
      text: `${input.mushak_no} is recorded already: see ${work.link('Invoices', 'money.invoices')}.`,
      isWritten: true,
    }
  return {
    acts: [
      act('acc.invoice.record', [{ ...input, value_p }], {
        title: `Record invoice ${input.mushak_no} to ${customer.name}`,
        details: [
          { k: 'Number', v: input.mushak_no },
          { k: customer.id ? 'Customer' : 'New customer', v: customer.name },
          { k: 'Day', v: shortDate(input.issued_on) },
          { k: 'For', v: accountLabel(account_id) },
          { k: 'Before VAT', v: taka(value_p) },
          { k: `VAT (${percentText(vat_bp)})`, v: taka(vat_p) },
          { k: 'Total', v: taka(total_p) },
          ...warnings.map(v => ({ k: 'Mind', v })),
        ],
        show: { page: 'money.invoices', params: {} },
        weight: 'danger',
        next: 'Nothing is sent to the customer from here.',
      }),
    ],
    isWritten: true,
  }
}

/** "PG-2702-2", "no 118" */
const NUMBER =
  /(?<!\p{L})(?:(\p{L}{1,6}[-/]\d[\d/-]*)|(?:no|number|nr|nombor|invoice(?= \d{1,4} (?:to|for) .*\d))\.? ?#?(\d[\d/-]*))(?!\p{L})/iu
/**
 * Fits a text that is nothing but a number, “118” or “PG-2702-2”, where NUMBER finds one within a
 * sentence.
 */
export const ONLY_NUMBER = /^(?:\p{L}{1,6}[-/])?\d[\d/-]*$/iu
/** "… to Rupali Fashions for 50,000": whoever isn't among the contacts comes in with their invoice */
const NEW_CUSTOMER =
  /(?<!\p{L})(?:to|for) ((?!(?:an?|the|our|my|this|that|new|customers?|buyers?) )\p{L}[\p{L}\p{M}&.’'-]+(?: [\p{L}\p{M}&.’'-]+){0,4}?)(?=,| (?:for|of|at|worth|on) | ?(?:৳|tk)? ?\d)/iu
/**
 * VAT_RATE takes in this source twice, so the one group here becomes the two that invoiceSaid
 * looks through.
 */
const PERCENT = /(\d{1,2}(?:\.\d+)?) ?(?:%|per ?cent|শতাংশ)/iu
/** "15% VAT", "VAT at 7.5%" */
const VAT_RATE = writtenSo(
  `${PERCENT.source} ?(?:of |er )?(?:vat|ভ্যাট)(?![\\p{L}\\p{M}])|(?<!\\p{L})(?:vat|ভ্যাট) ?(?:at |of |is |[@:=(] ?)?${PERCENT.source}`,
)
const WITH_VAT = writtenSo(
  '(?<!\\p{L})(?:incl(?:uding|usive(?: of)?|\\.)?|total with) ?(?:\\d{1,2}(?:%| percent) )?vat(?!\\p{L})|(?<!\\p{L})vat (?:incl\\p{L}*|sh?oho)(?!\\p{L})|ভ্যাট ?সহ',
)

/** "Invoice for December, due on 15 January" names no day on which it was printed. */
const isItsDay =
  (said: string) =>
  ({ from, to, at, end }: ReturnType<typeof daysIn>[number]) =>
    from === to && !TO_PAY_BY.test(`${said.slice(0, at)}|${said.slice(at, end)}|${said.slice(end)}`)
/**
 * Expects the bars that isItsDay puts around a day: “due on |15 January|” matches and the day is
 * passed over, while “printed on |15 January|” doesn't and stays.
 */
const TO_PAY_BY = writtenSo(
  '(?<!\\p{L})(?:due|pay(?:able|ment)?|paid|deliver\\p{L}*|deadline)(?: \\p{L}+)?[\\s:]*\\|',
  '|\\|by |\\| ?(?:(?:er|r|ের|র) )?(?:due|moddhe|মধ্যে)(?![\\p{L}\\p{M}])',
)

/** By all of it, or by its first word: "Nakshi" */
const isNamedIn = (said: string, name: string) =>
  [plainName(name), plainName(name).split(' ')[0] ?? ''].some(
    called => called.length > 3 && ` ${plainName(said)} `.includes(` ${called} `),
  )

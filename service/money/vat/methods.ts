/*
 * Declares the calls for VAT registers and the VAT profile, each with the right it needs, the
 * arguments it takes and the function that does the work. The schemas tidy and limit what was
 * typed, while rules that need stored data are left to those functions. Printing is asynchronous,
 * so export and attach do it in `prepare`, and `run` picks up the result from the call.
 */
import { z } from 'zod'
import { FINANCE, RECORDS_MONEY } from '../../../model/money/rights'
import { VAT_KIND_LABELS, VAT_STATUS_LABELS, type VatProfile } from '../../../model/money/vat'
import type { VatMethods } from '../../../model/money/vat-methods'
import { attachVatRegisters } from '../../compliance'
import { as, DAY, id, MONTH, optional, reason } from '../../kernel/arguments'
import { receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { keysOf, SIGNED } from '../arguments'
import { printedPdf, printedWorkbook } from '../reports/printed-files'
import { addPurchase, saveDetails, saveProfile, voidPurchase } from './change-vat'
import { vatBook } from './vat-book'
import { printedRegisters } from './vat-files'

const short = z.string().trim().max(160)
/**
 * A quantity of spaces alone is trimmed to nothing and becomes null, so an unknown quantity has
 * one form. It stays text otherwise and isn't calculated with here.
 */
const LINE = z.object({
  ...{ description: z.string().trim().max(300), code: short, unit: short },
  qty: short.transform(typed => typed || null).nullable(),
  ...{ value_p: SIGNED, sd_p: SIGNED, vat_p: SIGNED },
})
/**
 * An emptied date becomes null. That is allowed for the details of an entry, but an added purchase
 * is refused later without one, since its month comes from it.
 */
const DETAILS = z.object({
  number: short,
  issued_on: z.preprocess(day => day || null, DAY.nullable()),
  ...{ cp_name: short, cp_address: z.string().trim().max(300), cp_bin: short, cp_nid: short },
  note: z.string().trim().max(1000),
  lines: z.array(LINE).min(1, 'Say what it was.').max(200),
})
/**
 * Only purchase invoices can be added by hand; sales and credit notes come from the books.
 */
const PURCHASE = DETAILS.extend({ side: z.literal('purchase'), kind: z.literal('invoice') })
/**
 * An exemption that is left out stays as it is, null ends it, and an object sets it. An empty `to`
 * means that it has no end yet.
 */
const PROFILE = z.object({
  status: keysOf<VatProfile['status']>(VAT_STATUS_LABELS),
  kind: keysOf<VatProfile['kind']>(VAT_KIND_LABELS),
  exemption: z
    .object({
      sro: short.min(1, 'Write the number of the SRO.'),
      registration: short,
      from: DAY,
      to: z.union([z.literal(''), DAY]),
    })
    .nullable()
    .optional(),
})
const month = as('month', MONTH)

export const vatMethods: MethodsOf<VatMethods> = {
  'acc.vat.book': read({
    title: 'See the VAT registers of a month',
    may: RECORDS_MONEY,
    takes: [month],
    run: vatBook,
  }),
  'acc.vat.doc.save': change({
    title: 'Fill in a record of the VAT registers',
    may: RECORDS_MONEY,
    takes: [id('record'), as('details', DETAILS), optional(as('revision seen', z.int()))],
    run: saveDetails,
  }),
  'acc.vat.doc.add': change({
    title: 'Add a purchase to the VAT registers that isn’t in the books',
    may: RECORDS_MONEY,
    takes: [as('purchase', PURCHASE)],
    run: addPurchase,
  }),
  'acc.vat.doc.void': change({
    title: 'Void a purchase that was added to the VAT registers',
    may: RECORDS_MONEY,
    takes: [id('record'), reason('reason')],
    run: voidPurchase,
  }),
  'acc.vat.profile': change({
    title: 'Change how the company stands with the VAT office',
    may: FINANCE,
    takes: [as('profile', PROFILE)],
    run: saveProfile,
  }),
  'acc.vat.export': read({
    title: 'Download the VAT registers of a month',
    may: RECORDS_MONEY,
    takes: [month, as('format', z.enum(['pdf', 'xlsx'])), as('form', z.string().max(10))],
    // The registers are gathered from the call's records first, then made into a file; both
    // formats start from the same registers.
    async prepare(call, [month, format, form]) {
      const registers = printedRegisters(call, month, form)
      return format === 'pdf' ? printedPdf(call, registers) : printedWorkbook(registers)
    },
    // The file is finished by now, so this only hands it over.
    run: ({ prepared }) => prepared,
  }),
  'acc.vat.attach': change({
    title: 'Attach the VAT registers to the month’s VAT return',
    may: RECORDS_MONEY,
    takes: [month],
    // The file has to be received before `run`, which attaches it and can't wait for the printing.
    // The empty form stands where an export names one.
    async prepare(call, [month]) {
      return receiveFile(call, await printedPdf(call, printedRegisters(call, month, '')))
    },
    run: (call, month) => attachVatRegisters(call, month, call.prepared),
  }),
}

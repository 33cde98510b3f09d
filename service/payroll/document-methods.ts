/*
 * Sets out the calls through which pay documents are looked at, issued, mailed and withdrawn,
 * along with those for everybody's slips, tax challans and the signatures on the papers. An entry
 * joins the right a caller needs and the checks on the arguments with a handler, mostly from the
 * documents folder. The schemas at the top are shared, so looking at, issuing and mailing one
 * document take the same order. Where an entry has a prepare step, what that returns reaches run
 * as call.prepared.
 */
import { z } from 'zod'
import type { PayrollMethods } from '../../model/payroll/methods'
import type { PayDocOrder, PayImage, SlipsOrder } from '../../model/payroll/pay-documents'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { as, DAY, id, listOf, reason, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { readPicture, SEAL, SIGNATURE } from '../letters'
import { payBrand, saveSigners, setImage } from './documents/brand'
import { saveChallans } from './documents/challans'
import { documentPdf, documentToSend, noteIssued, sendDocument } from './documents/issue-document'
import { ownSlip, ownSlipFigures } from './documents/own-slip'
import { payDocument } from './documents/pay-document'
import { sendSlips, slipsState } from './documents/send-slips'
import { withdrawPayDocument } from './documents/withdraw-document'
import { MONTH } from './salary-methods'

const month = as('month', MONTH)
/**
 * An empty string passes as well as a day, so a document can be ordered without saying when the
 * pay was paid out.
 */
const DAY_OR_NONE = z.union([z.literal(''), DAY])
/**
 * Plain fields rather than a schema, so that they can be spread into the order for one document
 * and also stand alone as the order for everybody's slips.
 */
const SLIPS = { per: MONTH, paid: DAY_OR_NONE, date: DAY, seal: z.boolean() }
/**
 * The spread has to come first: the later per replaces the required month with one that may be
 * empty, which only the order for a single document allows. The limits on to and pur count what is
 * left after trimming.
 */
const order = as(
  'order',
  z.object({
    ...SLIPS,
    per: z.union([z.literal(''), MONTH]),
    kind: z.enum(['slip', 'cert', 'emp']),
    id: z.string().min(1).max(80),
    to: z.string().trim().max(120),
    pur: z.string().trim().max(120),
  }) satisfies z.ZodType<PayDocOrder>,
)
/**
 * Both may be empty, which is how a typed challan is taken back. The date is only limited in
 * length here; saveChallans cleans and checks the values before it writes them.
 */
const CHALLAN = { no: z.string().max(400), date: z.string().max(10) }
/**
 * Trimming turns a name made of spaces into an empty one, which saveSigners then refuses for the
 * first signer.
 */
const SIGNER = z.object({ name: z.string().trim().max(80), role: z.string().trim().max(80) })
const image = as('image', z.enum(['sigA', 'sigB', 'seal']) satisfies z.ZodType<PayImage>)

/**
 * The templates spell out full method names, 'Doc' giving 'legacy:apiPayDoc'. Pick accepts only
 * names that PayrollMethods has, so a misspelt one fails to type-check.
 */
type DocumentMethod =
  | `legacy:apiPay${'Doc' | 'DocVoid' | 'Send' | 'ChallanSave' | 'Brand' | 'BrandSave' | 'BrandImage' | 'BrandImageRemove'}`
  | `payroll.${'doc.pdf' | 'slip.mine' | 'slips.figures' | 'slips.send' | 'slips.state'}`

export const documentMethods: MethodsOf<Pick<PayrollMethods, DocumentMethod>> = {
  'legacy:apiPayDoc': read({
    title: 'Look at a pay document',
    may: DOES_SALARIES,
    takes: [order],
    run: (call, asked) => payDocument(call, asked),
  }),
  'payroll.doc.pdf': change({
    title: 'Issue a pay document',
    may: DOES_SALARIES,
    takes: [order],
    // Here the arguments arrive as one list, while run gets them one by one.
    prepare: (call, [asked]) => documentPdf(call, asked),
    run(call, asked) {
      // Noted before the PDF is handed over: if noting fails, nobody gets a paper that isn't on
      // record.
      noteIssued(call, asked)
      return call.prepared
    },
  }),
  'legacy:apiPaySend': change({
    title: 'Mail somebody their pay document',
    may: DOES_SALARIES,
    takes: [order],
    prepare: (call, [asked]) => documentToSend(call, asked),
    run: (call, asked) => sendDocument(call, asked, call.prepared),
  }),
  'legacy:apiPayDocVoid': danger({
    title: 'Withdraw a pay document that was sent',
    may: DOES_SALARIES,
    takes: [id('document'), reason('reason')],
    run: withdrawPayDocument,
  }),
  'payroll.slip.mine': read({
    title: 'Find your newest pay slip',
    may: 'member',
    takes: [],
    run: ownSlip,
  }),
  'payroll.slips.figures': read({
    title: 'See what stands on your pay slips',
    may: 'member',
    takes: [],
    run: ownSlipFigures,
  }),
  'payroll.slips.send': change({
    title: 'Mail everybody their pay slip',
    may: DOES_SALARIES,
    takes: [as('order', z.object(SLIPS) satisfies z.ZodType<SlipsOrder>)],
    run: sendSlips,
  }),
  'payroll.slips.state': read({
    title: 'See who has their pay slip',
    may: DOES_SALARIES,
    takes: [month],
    run: slipsState,
  }),
  'legacy:apiPayChallanSave': change({
    title: 'Record where tax was deposited',
    may: DOES_SALARIES,
    takes: [listOf(as('changes', z.object({ m: MONTH, ...CHALLAN, was: z.object(CHALLAN).optional() })), 40)],
    run: saveChallans,
  }),

  'legacy:apiPayBrand': read({
    title: 'See who signs pay documents',
    may: DOES_SALARIES,
    takes: [],
    run: payBrand,
  }),
  'legacy:apiPayBrandSave': change({
    title: 'Say who signs pay documents',
    may: DOES_SALARIES,
    takes: [as('signers', z.object({ a: SIGNER, b: SIGNER }))],
    run: saveSigners,
  }),
  'legacy:apiPayBrandImage': change({
    title: 'Change a signature or the seal of pay documents',
    may: DOES_SALARIES,
    takes: [image, as('picture', z.string()), text('name', 300), text('type', 100)],
    // The seal is read by other rules than the two signatures, so the choice hangs on the first
    // argument.
    prepare: (call, [which, picture]) => readPicture(call, picture, which === 'seal' ? SEAL : SIGNATURE),
    run: (call, which) => setImage(call, which, call.prepared),
  }),
  'legacy:apiPayBrandImageRemove': change({
    title: 'Remove a signature or the seal of pay documents',
    may: DOES_SALARIES,
    takes: [image],
    // Leaving out the picture makes setImage fall back to an empty one, which clears the place.
    run: (call, which) => setImage(call, which),
  }),
}

import { formatMoney } from '../../../model/money-text'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Module } from '../../kernel/module'
import { refuse } from '../../kernel/refusal'
import { Journals } from '../ledger/ledger-records'
import { reverse } from '../ledger/post'
import { checkMoney, hasMoney } from '../rights'
import { Invoices, Releases } from './invoice-records'
import { keptVat } from './receive-payment'
import { creditsOf } from './record-invoice'

const can = (call: ReadCall) => (hasMoney(call, 'owner') ? ('now' as const) : ('ask' as const))

/** What belongs to an invoice is taken back by an owner: customers and the tax office have its papers. */
export const invoiceUndo = {
  'acc.journal': {
    plan(call, id) {
      checkMoney(call, 'lead')
      const { what, amount, shape, reversedBy } = call.records(Journals).need(id)
      if (shape !== 'invoice' || call.records(Invoices).first({ journal: id }))
        refuse('This entry is changed where it was recorded.')
      return {
        area: 'accounting',
        can: can(call),
        title: `${what} (${formatMoney(amount)})`,
        will: ['Reverse its entry in the books', 'Count it no more on the invoice'],
        stays: ['Both entries, in the history'],
        ...(reversedBy && { blocked: 'This was undone already.' }),
      }
    },
    run: (call, id, reason) => void reverse(call, call.records(Journals).need(id), reason),
  },
  'acc.invoice': {
    plan(call, id) {
      checkMoney(call, 'lead')
      const invoice = call.records(Invoices).need(id)
      const { kind, number, status } = invoice
      const isCredit = kind === 'credit_note'
      const blocked =
        status === 'cancelled' ? 'This was cancelled already.' : isCredit ? undefined : stillOnIt(call, id)
      return {
        area: 'accounting',
        can: can(call),
        title: `${isCredit ? 'credit note' : 'invoice'} ${number}`,
        will: ['Reverse its entry in the books', 'Free its number'],
        stays: ['The paper, and both entries in the history'],
        ...(blocked && { blocked }),
      }
    },
    run: cancelInvoice,
  },
} satisfies Module['undo']

function stillOnIt(call: ReadCall, id: string) {
  const { receipts, certificates } = keptVat(call, id)
  const credits = creditsOf(call, id).filter(({ status }) => status === 'recorded')
  return receipts.length || certificates.length || credits.length
    ? 'Payments, credit notes or certificates are recorded on it. Undo those first.'
    : undefined
}

function cancelInvoice(call: ChangeCall, id: string, reason: string) {
  const { journal } = call.records(Invoices).need(id)
  const released = call
    .records(Releases)
    .find({ invoice: id })
    .filter(release => release.journal && !release.undone)
  for (const entry of [...released.map(release => release.journal), journal])
    reverse(call, call.records(Journals).need(entry), reason)
}

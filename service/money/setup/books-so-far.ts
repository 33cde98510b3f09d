import { keptWhile } from '../../kernel/kept-while'
import { everyone, People } from '../../people'
import { Imports } from '../bank/bank-records'
import { BooksKind, booksOf } from '../books'
import { Invoices } from '../invoices/invoice-records'
import { Journals } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { storedProfile, VatProfiles } from '../vat/vat-records'
import { heldAnything, openingEntries } from './opening'

const READ = [BooksKind, VatProfiles, Journals, Places, Invoices, Imports, People]

/** How far a company is with its books, for the questions that lead there. */
export const booksSoFar = keptWhile(READ, call => {
  const { state, sells, start, books_from } = booksOf.get(call)
  const profile = storedProfile.get(call)
  return {
    isOn: state !== 'off',
    from: books_from,
    sells,
    start,
    /** how it supplies, where somebody said so */
    supplies: profile.rev ? profile.kind : undefined,
    hasOpening: openingEntries(call).length > 0,
    /** also after they were put right */
    startsWithMoney: heldAnything(call),
    // the cash box is there from the beginning
    hasPlaces: call.records(Places).find().length > 1,
    hasInvoices: Boolean(call.records(Invoices).first({})),
    hasStatements: Boolean(call.records(Imports).first({})),
    hasAccountant: everyone(call).list.some(
      ({ role, access }) => role !== 'owner' && access.areas.accounting === 'admin',
    ),
  }
})

import { z } from 'zod'
import type { MoneyMethods, NewProof } from '../../model/money/methods'
import { OWN_RATE_CURRENCIES } from '../../model/money/rates'
import { as, DAY, day, FILE, id, listOf, orNull, reason, text } from '../kernel/arguments'
import { MB, receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { approvedMonths } from '../payroll'
import {
  AMOUNT,
  CARD,
  DATES,
  DIR,
  DRILL,
  INTENT,
  PARTY_EDIT,
  PLACE,
  PLACE_EDIT,
  PROOF,
  RECEIPT,
  ROLE,
  SIGNED,
  SOURCE,
  SWITCH_ON,
  TERMS,
} from './arguments'
import { bankMethods } from './bank/methods'
import { booksOf } from './books'
import { keepMonths } from './close/keep-months'
import { closeMethods } from './close/methods'
import { addParty, mergeParties, removeParty, unmergeParty, updateParty } from './contacts/change-parties'
import { mergePreview } from './contacts/merge-preview'
import { allParties, mergedParty, seenParties } from './contacts/parties'
import { duplicates, partyDetail } from './contacts/party-detail'
import { entryDetail } from './entries/entry-detail'
import { entryOptions, suggestIntents } from './entries/entry-options'
import { previewEntry } from './entries/preview-entry'
import { attachProof } from './entries/proofs'
import { amendEntry, deleteEntry, recordEntry } from './entries/record-entry'
import { drillPage, drillSummary } from './figures/drill'
import { homeCard, overview } from './figures/overview'
import { invoiceMethods } from './invoices/methods'
import { bookSalaries } from './ledger/book-salaries'
import { assertDirector, directorAccounts, owedSummary } from './owners/directors'
import { answerTerms, founderMoney, receiveFounderMoney, removeInstrument } from './owners/founder-money'
import { convertToLoan, tranches } from './owners/paid-personally'
import { paperMethods } from './papers/methods'
import {
  addPlace,
  closePlace,
  confirmBalance,
  noteBalance,
  reopenPlace,
  updatePlace,
} from './places/change-places'
import { agreeToStatements } from './places/own-account'
import { heldAccounts, placeDetail } from './places/place-detail'
import { placesSummary } from './places/seen-places'
import { rates, useOwnRate } from './rates/rates'
import { readRateSheet } from './rates/read-sheet'
import { reportMethods } from './reports/methods'
import { checkMoney, inMoney, withMoney } from './rights'
import { enterOpening, openingState } from './setup/opening'
import { correctDates, finishSetup, setupState, switchOn } from './setup/setup'
import { taxMethods } from './tax/methods'
import { vatMethods } from './vat/methods'

const OPENING = z.object({
  ...{ place_id: z.string().max(80), amount_p: AMOUNT },
  rate: z.string().trim().max(20).optional(),
})
const NEW_PROOF = z.union([
  z.object({ kind: PROOF, doc_id: z.string().max(80) }),
  z.object({ kind: PROOF, ...FILE.shape }),
]) as z.ZodType<NewProof>

export const methods: MethodsOf<MoneyMethods> = {
  ...bankMethods,
  ...closeMethods,
  ...paperMethods,
  ...reportMethods,
  ...invoiceMethods,
  ...taxMethods,
  ...vatMethods,
  'acc.setup.get': read({
    title: 'See how the books are set up',
    ...inMoney,
    takes: [],
    run: withMoney('view', setupState),
  }),
  'acc.setup.switchOn': change({
    title: 'Switch Money on',
    ...inMoney,
    takes: [as('answers', SWITCH_ON)],
    run: withMoney('owner', (call, answers) => {
      switchOn(call, answers)
      call.later(readRateSheet, null, { key: 'daily' })
      call.later(keepMonths, null, { key: 'daily' })
      for (const month of approvedMonths(call)) call.later(bookSalaries, { month }, { key: month })
      return { books_from: booksOf.get(call).books_from }
    }),
  }),
  'acc.opening.get': read({
    title: 'See the opening balances',
    ...inMoney,
    takes: [],
    run: withMoney('admin', openingState),
  }),
  'acc.setup.opening': change({
    title: 'Enter opening balances',
    ...inMoney,
    takes: [listOf(as('lines', OPENING), 500), as('source', SOURCE), text('director', 80), text('why', 300)],
    run: withMoney('admin', (call, lines, source, director, why) => {
      const { no, posted } = enterOpening(call, lines, { source, director, why })
      return { no, waits: !posted }
    }),
  }),
  'acc.setup.finish': danger({
    title: 'Finish setting up Money',
    ...inMoney,
    takes: [as('firstYear', z.enum(['yes', 'no']))],
    run: withMoney('owner', finishSetup),
  }),
  'acc.setup.reason': change({
    title: 'Say why the setup of Money is still open',
    ...inMoney,
    takes: [reason('text', 500)],
    run: withMoney('admin', (call, whyOpen) => booksOf.save(call, { whyOpen })),
  }),
  'acc.setup.rebase': danger({
    title: 'Correct the dates of the books',
    ...inMoney,
    takes: [as('dates', DATES), reason('reason', 300)],
    run: withMoney('owner', correctDates),
  }),

  'acc.overview.get': read({
    title: 'See where money stands',
    ...inMoney,
    takes: [],
    run: withMoney('view', overview),
  }),
  'acc.homecard.get': read({
    title: 'See money on Home',
    ...inMoney,
    takes: [],
    run: withMoney('view', homeCard),
  }),

  'acc.places.summary': read({
    title: 'See cash and bank',
    ...inMoney,
    takes: [],
    run: withMoney('view', placesSummary),
  }),
  'acc.place.get': read({
    title: 'Open an account',
    ...inMoney,
    takes: [id('id'), orNull(text('next', 200)), as('show', z.object({ changes: z.boolean() }))],
    run: withMoney('view', placeDetail),
  }),
  'acc.place.add': change({
    title: 'Add an account',
    ...inMoney,
    takes: [as('place', PLACE)],
    run: withMoney('admin', (call, place) => ({ id: addPlace(call, place).id })),
  }),
  'acc.place.update': change({
    title: 'Change the details of an account',
    ...inMoney,
    takes: [id('id'), as('details', PLACE_EDIT)],
    run: withMoney('admin', updatePlace),
  }),
  'acc.place.close': change({
    title: 'Close an account',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', closePlace),
  }),
  'acc.place.reopen': change({
    title: 'Open an account again',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', reopenPlace),
  }),
  'acc.assertion.add': change({
    title: 'Give the balance of a statement',
    ...inMoney,
    takes: [as('check', z.object({ place_id: z.string().max(80), as_of: DAY, balance_p: SIGNED }))],
    run: withMoney('lead', noteBalance),
  }),
  'acc.place.confirm': change({
    title: 'Confirm the balance of your own account',
    may: 'guest',
    takes: [id('id'), day('day')],
    run: confirmBalance,
  }),
  'acc.place.consent': change({
    title: 'Let the company store the statements of your own account',
    may: 'guest',
    takes: [id('id'), as('agreed', z.object({ statements: z.boolean() }))],
    run: agreeToStatements,
  }),
  'acc.holder.mine': read({
    title: 'See your own account in the company’s books',
    may: 'guest',
    takes: [],
    run: call => ({ items: heldAccounts(call) }),
  }),

  'acc.entry.options': read({
    title: 'See what an entry can be',
    ...inMoney,
    takes: [],
    run: withMoney('lead', entryOptions),
  }),
  'acc.entry.suggest': read({
    title: 'See what money is usually for',
    ...inMoney,
    takes: [as('dir', DIR), as('known', z.object({ place_id: z.string().max(80).optional() }))],
    run: withMoney('lead', (call, dir, { place_id }) => ({ intents: suggestIntents(call, dir, place_id) })),
  }),
  'acc.quick.preview': read({
    title: 'See what an entry does to the books',
    ...inMoney,
    takes: [as('intent', INTENT), as('card', CARD), day('date')],
    run: withMoney('lead', previewEntry),
  }),
  'acc.quick.post': change({
    title: 'Record money',
    ...inMoney,
    takes: [
      as('intent', INTENT),
      as('card', CARD),
      day('date'),
      as('more', z.object({ ref: z.string().trim().max(80) })),
    ],
    run: withMoney('lead', (call, intent, card, date, { ref }) => {
      const { id, no, posted } = recordEntry(call, intent, card, date, ref)
      return { id, no, waits: !posted }
    }),
  }),
  'acc.entry.get': read({
    title: 'Open an entry',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('view', entryDetail),
  }),
  'acc.entry.amend': change({
    title: 'Correct an entry',
    ...inMoney,
    takes: [
      id('id'),
      as(
        'change',
        z.object({
          reason: z.string().trim().min(4, 'Say in a few words why.').max(300),
          ...{ intent: INTENT, card: CARD, date: DAY, ref: z.string().trim().max(80) },
        }),
      ),
    ],
    run: withMoney('lead', amendEntry),
  }),
  'acc.entry.delete': change({
    title: 'Delete an entry',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('lead', (call, entry, why) => {
      const { no, posted, reversedBy } = deleteEntry(call, entry, why)
      return { reversal_no: no, waits: !posted && !reversedBy }
    }),
  }),
  'acc.entry.attach': change({
    title: 'Add proof to an entry',
    ...inMoney,
    takes: [id('id'), as('proof', NEW_PROOF)],
    async prepare(call, [, proof]) {
      checkMoney(call, 'lead')
      return 'b64' in proof ? receiveFile(call, proof, { most: 25 * MB }) : undefined
    },
    run: withMoney('lead', (call, entry, proof) => attachProof(call, entry, proof, call.prepared)),
  }),

  'acc.drill.summary': read({
    title: 'See what a figure is made of',
    ...inMoney,
    takes: [as('spec', DRILL), as('by', z.enum(['account', 'party', 'month']))],
    run: withMoney('view', drillSummary),
  }),
  'acc.drill.page': read({
    title: 'See the entries behind a figure',
    ...inMoney,
    takes: [as('spec', DRILL), orNull(text('cursor', 200))],
    run: withMoney('view', drillPage),
  }),

  'acc.parties.list': read({
    title: 'See contacts',
    ...inMoney,
    takes: [],
    run: withMoney('view', call => ({
      items: seenParties(call),
      merged: [...allParties(call).values()].flatMap(party => mergedParty(call, party)),
      duplicates: duplicates(call),
    })),
  }),
  'acc.party.get': read({
    title: 'Open a contact',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('view', partyDetail),
  }),
  'acc.party.add': change({
    title: 'Add a contact',
    ...inMoney,
    takes: [as('party', z.object({ name: z.string().trim().max(160), role: ROLE }))],
    run: withMoney('lead', (call, party) => ({ id: addParty(call, party).id })),
  }),
  'acc.party.update': change({
    title: 'Change a contact',
    ...inMoney,
    takes: [id('id'), as('changes', PARTY_EDIT)],
    run: withMoney('lead', updateParty),
  }),
  'acc.party.remove': change({
    title: 'Remove a contact',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('lead', removeParty),
  }),
  'acc.party.mergePreview': read({
    title: 'See what two contacts come to together',
    ...inMoney,
    takes: [id('from'), id('into')],
    run: withMoney('admin', mergePreview),
  }),
  'acc.party.merge': change({
    title: 'Merge two contacts',
    ...inMoney,
    takes: [id('from'), id('into'), reason('reason', 300)],
    run: withMoney('admin', mergeParties),
  }),
  'acc.party.unmerge': change({
    title: 'Take two merged contacts apart',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', unmergeParty),
  }),

  'acc.owed.get': read({
    title: 'See what is owed both ways',
    ...inMoney,
    takes: [],
    run: withMoney('view', owedSummary),
  }),
  'acc.director.get': read({
    title: 'See the accounts of directors',
    ...inMoney,
    takes: [],
    run: withMoney('view', directorAccounts),
  }),
  'acc.director.assert': change({
    title: 'Add a director’s own figure',
    ...inMoney,
    takes: [
      as(
        'figure',
        z.object({
          ...{ party_id: z.string().max(80), as_of: DAY, amount_p: SIGNED },
          source: z.string().trim().min(1, 'Say where the figure comes from.').max(200),
        }),
      ),
    ],
    run: withMoney('admin', assertDirector),
  }),
  'acc.tranches.list': read({
    title: 'See what directors paid for the company themselves',
    ...inMoney,
    takes: [],
    run: withMoney('view', tranches),
  }),
  'acc.tranche.convert': change({
    title: 'Make what a director paid part of their loan',
    ...inMoney,
    takes: [id('party'), as('total', AMOUNT)],
    run: withMoney('admin', (call, party, total) => {
      const { id, no } = convertToLoan(call, party, total)
      return { id, no }
    }),
  }),
  'acc.founder.list': read({
    title: 'See founder money',
    ...inMoney,
    takes: [],
    run: withMoney('view', founderMoney),
  }),
  'acc.founder.capture': change({
    title: 'Record founder money',
    ...inMoney,
    takes: [as('receipt', RECEIPT)],
    run: withMoney('lead', (call, receipt) => {
      const { id, no, posted } = receiveFounderMoney(call, receipt)
      return { id, no, waits: !posted }
    }),
  }),
  'acc.instrument.answer': change({
    title: 'Answer the terms of founder money',
    ...inMoney,
    takes: [id('id'), as('terms', TERMS)],
    run: withMoney('admin', answerTerms),
  }),
  'acc.instrument.remove': change({
    title: 'Remove founder money on which nothing was received',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('lead', removeInstrument),
  }),

  'acc.fx.rates': read({
    title: 'See exchange rates',
    ...inMoney,
    takes: [],
    run: withMoney('view', rates),
  }),
  'acc.fx.override': change({
    title: 'Use an exchange rate of your own',
    ...inMoney,
    takes: [
      as(
        'own',
        z.object({
          ...{ cur: z.enum(OWN_RATE_CURRENCIES), on_date: DAY, rate: z.string().trim().max(20) },
          reason: z.string().trim().min(4, 'Say in a few words why.').max(300),
        }),
      ),
    ],
    run: withMoney('admin', useOwnRate),
  }),
}

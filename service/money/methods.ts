/*
 * Holds the table through which Money is called: each name, such as 'acc.quick.post', comes with
 * the right it needs, the arguments it takes and the function that answers. The entries check and
 * unpack, while the work is done in the imported functions. Arguments reach run after the call, in
 * the order in which takes names them, so the two have to be changed together. Where an entry in
 * the books may still have to wait, the answer turns posted round into waits. Work that can follow
 * a change is queued with call.later.
 */
import { z } from 'zod'
import type { MoneyMethods, NewProof } from '../../model/money/methods'
import { OWN_RATE_CURRENCIES } from '../../model/money/rates'
import { FINANCE, OWNS_MONEY, RECORDS_MONEY, SEES_MONEY } from '../../model/money/rights'
import { as, DAY, day, FILE, id, listOf, optional, orNull, reason, text } from '../kernel/arguments'
import { MB, receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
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
import { draftMoney } from './entries/draft-money'
import { entryDetail } from './entries/entry-detail'
import { entryOptions, suggestIntents } from './entries/entry-options'
import { previewEntry } from './entries/preview-entry'
import { attachProof } from './entries/proofs'
import { amendEntry, deleteEntry, recordEntry } from './entries/record-entry'
import { drillPage, drillSummary } from './figures/drill'
import { homeCard, overview, stillToCome } from './figures/overview'
import { invoiceMethods } from './invoices/methods'
import { assertDirector, directorAccounts, owedSummary } from './owners/directors'
import { answerTerms, founderList, receiveFounderMoney, removeInstrument } from './owners/founder-money'
import { convertToLoan, tranches } from './owners/paid-personally'
import { linkNumbered } from './papers/filed-papers'
import { paperMethods } from './papers/methods'
import {
  addPlace,
  closePlace,
  confirmBalance,
  noteBalance,
  reopenPlace,
  updatePlace,
} from './places/change-places'
import { agreeAsHolder } from './places/own-account'
import { heldAccounts, placeDetail } from './places/place-detail'
import { placesSummary } from './places/seen-places'
import { rates, useOwnRate } from './rates/rates'
import { readRateSheet } from './rates/read-sheet'
import { reportMethods } from './reports/methods'
import { enterOpening, openingState } from './setup/opening'
import { correctDates, finishSetup, payIncentivesFrom, setupState, switchOn } from './setup/setup'
import { sortMethods } from './sorting/methods'
import { taxMethods } from './tax/methods'
import { vatMethods } from './vat/methods'

/**
 * One opening balance as it is sent in. The rate stays text here, trimmed and at most 20
 * characters long, and may be left out, so it is up to enterOpening to make a number of it. The
 * inner spread only groups two fields on one line; all three end up side by side in the same
 * object.
 */
const OPENING = z.object({
  // an overdrawn account held less than nothing
  ...{ place_id: z.string().max(80), amount_p: SIGNED },
  rate: z.string().trim().max(20).optional(),
})
/**
 * Proof is either a paper that is already kept, named by doc_id, or a file sent along. The union
 * takes the first shape that fits, and z.object drops keys it doesn't know: something sent with
 * both a doc_id and a file passes as the first shape and loses its file. The cast makes the
 * compiler accept the result as NewProof without comparing the two, so a change to these shapes
 * has to be made in that type as well.
 */
const NEW_PROOF = z.union([
  z.object({ kind: PROOF, doc_id: z.string().max(80) }),
  z.object({ kind: PROOF, ...FILE.shape }),
]) as z.ZodType<NewProof>

/**
 * The tables of the sub-areas are spread in first, so an entry written out below would win over
 * one of the same name in them. The type ties the table to MoneyMethods, the model's list of names
 * with their arguments and answers. An entry made without a run of its own hands its arguments
 * straight to the function it names, whose parameters must therefore follow the order of takes.
 */
export const methods: MethodsOf<MoneyMethods> = {
  ...bankMethods,
  ...closeMethods,
  ...paperMethods,
  ...sortMethods,
  ...reportMethods,
  ...invoiceMethods,
  ...taxMethods,
  ...vatMethods,
  'acc.setup.get': read({
    title: 'See how the books are set up',
    may: SEES_MONEY,
    takes: [],
    run: setupState,
  }),
  'acc.setup.switchOn': change({
    title: 'Switch Money on',
    may: OWNS_MONEY,
    takes: [as('answers', SWITCH_ON)],
    run: (call, answers) => {
      // Has to come first: the answer below is read from the books this call sets up.
      switchOn(call, answers)
      // The first reading of the rates and the first look at the months are queued, not done here,
      // so switching on doesn't have to wait for either. Both jobs take no arguments, hence the
      // null.
      call.later(readRateSheet, null, { key: 'daily' })
      call.later(keepMonths, null, { key: 'daily' })
      // Read back from the stored books and not from the answers, so the caller learns the day
      // that was really kept.
      return { books_from: booksOf.get(call).books_from }
    },
  }),
  'acc.opening.get': read({
    title: 'See the opening balances',
    may: FINANCE,
    takes: [],
    run: openingState,
  }),
  'acc.setup.opening': change({
    title: 'Enter opening balances',
    may: FINANCE,
    takes: [listOf(as('lines', OPENING), 500), as('source', SOURCE), text('director', 80), text('why', 300)],
    // The last three arguments arrive one by one and are bundled into an object for enterOpening.
    // At most 500 lines are taken at a time.
    run: (call, lines, source, director, why) => {
      const { no, posted } = enterOpening(call, lines, { source, director, why })
      // Not posted means that the opening has its number but still waits: posted false gives waits
      // true. The other entries that answer with waits read the same way.
      return { no, waits: !posted }
    },
  }),
  'acc.setup.finish': danger({
    title: 'Finish setting up Money',
    may: OWNS_MONEY,
    takes: [as('firstYear', z.enum(['yes', 'no']))],
    run: finishSetup,
  }),
  'acc.setup.reason': change({
    title: 'Say why the setup of Money is still open',
    may: FINANCE,
    takes: [reason('text', 500)],
    // Writes the one field whyOpen into the record of the books and makes no entry. The argument
    // is called 'text' for the caller and whyOpen from here on.
    run: (call, whyOpen) => booksOf.save(call, { whyOpen }),
  }),
  'acc.settings.save': change({
    title: 'Choose the account from which incentives are paid',
    may: FINANCE,
    takes: [as('settings', z.object({ incentives_paid_from: z.string().min(1).max(40) }))],
    // The caller sends an object with one field, and the bare value is passed on. Only its length,
    // 1 to 40 characters, is checked before payIncentivesFrom gets it.
    run: (call, { incentives_paid_from }) => payIncentivesFrom(call, incentives_paid_from),
  }),
  'acc.setup.rebase': danger({
    title: 'Correct the dates of the books',
    may: OWNS_MONEY,
    takes: [as('dates', DATES), reason('reason', 300)],
    run: correctDates,
  }),

  'acc.overview.get': read({
    title: 'See where money stands',
    may: SEES_MONEY,
    takes: [],
    run: overview,
  }),
  'acc.ahead.get': read({
    title: 'See what the books still lack',
    may: SEES_MONEY,
    takes: [],
    run: stillToCome,
  }),
  'acc.homecard.get': read({
    title: 'See money on Home',
    may: SEES_MONEY,
    takes: [],
    run: homeCard,
  }),

  'acc.places.summary': read({
    title: 'See cash and bank',
    may: SEES_MONEY,
    takes: [],
    run: placesSummary,
  }),
  'acc.place.get': read({
    title: 'Open an account',
    may: SEES_MONEY,
    takes: [id('id'), orNull(text('next', 200)), as('show', z.object({ changes: z.boolean() }))],
    run: placeDetail,
  }),
  'acc.place.add': change({
    title: 'Add an account',
    may: FINANCE,
    takes: [as('place', PLACE)],
    // Only the id goes back, not the whole record that addPlace returns.
    run: (call, place) => ({ id: addPlace(call, place).id }),
  }),
  'acc.place.update': change({
    title: 'Change the details of an account',
    may: FINANCE,
    takes: [id('id'), as('details', PLACE_EDIT)],
    run: updatePlace,
  }),
  'acc.place.close': change({
    title: 'Close an account',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: closePlace,
  }),
  'acc.place.reopen': change({
    title: 'Open an account again',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: reopenPlace,
  }),
  'acc.assertion.add': change({
    title: 'Give the balance of a statement',
    may: RECORDS_MONEY,
    takes: [as('check', z.object({ place_id: z.string().max(80), as_of: DAY, balance_p: SIGNED }))],
    run: noteBalance,
  }),
  'acc.place.confirm': change({
    title: 'Confirm the balance of your own account',
    may: 'guest',
    takes: [id('id'), day('day')],
    run: confirmBalance,
  }),
  'acc.place.consent': change({
    title: 'Say what the company may do with your own account',
    may: 'guest',
    takes: [
      id('id'),
      as('agreed', z.object({ statements: z.boolean(), descriptions: z.boolean().default(false) })),
    ],
    run: agreeAsHolder,
  }),
  'acc.holder.mine': read({
    title: 'See your own account in the company’s books',
    may: 'guest',
    takes: [],
    // Open to guests, as somebody whose own account is in the books need not have a right in
    // Money. It takes no arguments, so nobody can ask for the accounts of another person by naming
    // them; heldAccounts has only the call to go by.
    run: call => ({ items: heldAccounts(call) }),
  }),

  'acc.entry.options': read({
    title: 'See what an entry can be',
    may: RECORDS_MONEY,
    takes: [],
    run: entryOptions,
  }),
  'acc.entry.suggest': read({
    title: 'See what money is usually for',
    may: RECORDS_MONEY,
    takes: [as('dir', DIR), as('known', z.object({ place_id: z.string().max(80).optional() }))],
    // The place may be left out, and suggestIntents then gets undefined for it and has to do with
    // the direction alone.
    run: (call, dir, { place_id }) => ({ intents: suggestIntents(call, dir, place_id) }),
  }),
  'acc.draft.money': read({
    title: 'Draft an entry from a sentence',
    may: RECORDS_MONEY,
    takes: [text('text', 500)],
    run: draftMoney,
  }),
  'acc.quick.preview': read({
    title: 'See what an entry does to the books',
    may: RECORDS_MONEY,
    takes: [as('intent', INTENT), as('card', CARD), day('date'), optional(id('replaces'))],
    run: previewEntry,
  }),
  'acc.quick.post': change({
    title: 'Record money',
    may: RECORDS_MONEY,
    takes: [
      as('intent', INTENT),
      as('card', CARD),
      day('date'),
      as('more', z.object({ ref: z.string().trim().max(80), isPart: z.boolean().optional() })),
    ],
    // The reference and isPart travel together in the last argument. The reference must be sent
    // but may be empty, while isPart may be missing and is then passed on as undefined.
    run: (call, intent, card, date, { ref, isPart }) => {
      const { id, no, posted } = recordEntry(call, intent, card, date, ref, isPart)
      // A reference of nothing but spaces was trimmed to an empty text and is skipped here, as
      // there is no number by which to find papers. Otherwise the reference is both what the job
      // looks for and its key: 'A-12' queues linkNumbered with { ref: 'A-12' } under the key
      // 'A-12', apart from the runs for other references. It is queued after recordEntry, so an
      // entry that is refused with an error queues nothing.
      if (ref) call.later(linkNumbered, { ref }, { key: ref })
      return { id, no, waits: !posted }
    },
  }),
  'acc.entry.get': read({
    title: 'Open an entry',
    may: SEES_MONEY,
    takes: [id('id')],
    run: entryDetail,
  }),
  'acc.entry.amend': change({
    title: 'Correct an entry',
    may: RECORDS_MONEY,
    takes: [
      id('id'),
      as(
        'change',
        z.object({
          reason: z.string().trim().min(4, 'Say in a few words why.').max(300),
          ...{ intent: INTENT, card: CARD, date: DAY, ref: z.string().trim().max(80) },
          isPart: z.boolean().optional(),
        }),
      ),
    ],
    run: amendEntry,
  }),
  'acc.entry.delete': change({
    title: 'Delete an entry',
    may: RECORDS_MONEY,
    takes: [id('id'), reason('reason', 300)],
    // The number that comes back belongs to the reversal, not to the entry that was to be deleted,
    // which is why it is renamed.
    run: (call, entry, why) => {
      const { no, posted, reversedBy } = deleteEntry(call, entry, why)
      // Something waits only if neither sign of completion is there. Posted true gives false;
      // posted false with reversedBy filled gives false too; only posted false without reversedBy
      // gives true.
      return { reversal_no: no, waits: !posted && !reversedBy }
    },
  }),
  'acc.entry.attach': change({
    title: 'Add proof to an entry',
    may: RECORDS_MONEY,
    takes: [id('id'), as('proof', NEW_PROOF)],
    // Receiving a file has to be awaited, and run is a plain function that awaits nothing, so it
    // is done here, ahead of it. The arguments come as one list, of which the id in front is
    // skipped.
    async prepare(call, [, proof]) {
      // The key 'b64' tells the two shapes of NEW_PROOF apart. With it there is a file to receive,
      // of 25 MB at most; without it the paper is named by its doc_id and there is nothing to
      // prepare.
      return 'b64' in proof ? receiveFile(call, proof, { most: 25 * MB }) : undefined
    },
    // What prepare returned arrives as call.prepared: the received file, or undefined for a paper
    // named by doc_id. So attachProof has to cope with both.
    run: (call, entry, proof) => attachProof(call, entry, proof, call.prepared),
  }),

  'acc.drill.summary': read({
    title: 'See what a figure is made of',
    may: SEES_MONEY,
    takes: [as('spec', DRILL), as('by', z.enum(['account', 'party', 'month']))],
    run: drillSummary,
  }),
  'acc.drill.page': read({
    title: 'See the entries behind a figure',
    may: SEES_MONEY,
    takes: [as('spec', DRILL), orNull(text('cursor', 200))],
    run: drillPage,
  }),

  'acc.parties.list': read({
    title: 'See contacts',
    may: SEES_MONEY,
    takes: [],
    // The contacts to show come from seenParties, but the merged ones are looked for among all
    // parties. Because of flatMap, mergedParty can leave a party out by returning an empty list.
    run: call => ({
      items: seenParties(call),
      merged: [...allParties(call).values()].flatMap(party => mergedParty(call, party)),
      duplicates: duplicates(call),
    }),
  }),
  'acc.party.get': read({
    title: 'Open a contact',
    may: SEES_MONEY,
    takes: [id('id')],
    run: partyDetail,
  }),
  'acc.party.add': change({
    title: 'Add a contact',
    may: RECORDS_MONEY,
    takes: [as('party', z.object({ name: z.string().trim().max(160), role: ROLE }))],
    // As with a new account, the caller gets the id alone and opens the contact with
    // 'acc.party.get' if it needs more.
    run: (call, party) => ({ id: addParty(call, party).id }),
  }),
  'acc.party.update': change({
    title: 'Change a contact',
    may: RECORDS_MONEY,
    takes: [id('id'), as('changes', PARTY_EDIT)],
    run: updateParty,
  }),
  'acc.party.remove': change({
    title: 'Remove a contact',
    may: RECORDS_MONEY,
    takes: [id('id'), reason('reason', 300)],
    run: removeParty,
  }),
  'acc.party.mergePreview': read({
    title: 'See what two contacts come to together',
    may: FINANCE,
    takes: [id('from'), id('into')],
    run: mergePreview,
  }),
  'acc.party.merge': change({
    title: 'Merge two contacts',
    may: FINANCE,
    takes: [id('from'), id('into'), reason('reason', 300)],
    run: mergeParties,
  }),
  'acc.party.unmerge': change({
    title: 'Take two merged contacts apart',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: unmergeParty,
  }),

  'acc.owed.get': read({
    title: 'See what is owed both ways',
    may: SEES_MONEY,
    takes: [],
    run: owedSummary,
  }),
  'acc.director.get': read({
    title: 'See the accounts of directors',
    may: SEES_MONEY,
    takes: [],
    run: directorAccounts,
  }),
  'acc.director.assert': change({
    title: 'Add a director’s own figure',
    may: FINANCE,
    takes: [
      as(
        'figure',
        z.object({
          ...{ party_id: z.string().max(80), as_of: DAY, amount_p: SIGNED },
          source: z.string().trim().min(1, 'Say where the figure comes from.').max(200),
        }),
      ),
    ],
    run: assertDirector,
  }),
  'acc.tranches.list': read({
    title: 'See what directors paid for the company themselves',
    may: SEES_MONEY,
    takes: [],
    run: tranches,
  }),
  'acc.tranche.convert': change({
    title: 'Make what a director paid part of their loan',
    may: FINANCE,
    takes: [id('party'), as('total', AMOUNT)],
    // Passes on the party and the total the caller named, and answers with the id and number
    // alone. Unlike recording money, it gives no waits, so a caller can't tell from this answer
    // whether anything is still to be approved.
    run: (call, party, total) => {
      const { id, no } = convertToLoan(call, party, total)
      return { id, no }
    },
  }),
  'acc.founder.list': read({
    title: 'See founder money',
    may: SEES_MONEY,
    takes: [],
    run: founderList,
  }),
  'acc.founder.capture': change({
    title: 'Record founder money',
    may: RECORDS_MONEY,
    takes: [as('receipt', RECEIPT)],
    run: (call, receipt) => {
      const { id, no, posted } = receiveFounderMoney(call, receipt)
      // The id is that of the entry, not of the founder money listed by 'acc.founder.list'. It can
      // be given to 'acc.entry.delete', for instance when a cheque bounces.
      return { id, no, waits: !posted }
    },
  }),
  'acc.instrument.answer': change({
    title: 'Answer the terms of founder money',
    may: FINANCE,
    takes: [id('id'), as('terms', TERMS)],
    run: answerTerms,
  }),
  'acc.instrument.remove': change({
    title: 'Remove founder money on which nothing was received',
    may: RECORDS_MONEY,
    takes: [id('id'), reason('reason', 300)],
    run: removeInstrument,
  }),

  'acc.fx.rates': read({
    title: 'See exchange rates',
    may: SEES_MONEY,
    takes: [],
    run: rates,
  }),
  'acc.fx.override': change({
    title: 'Use an exchange rate of your own',
    may: FINANCE,
    takes: [
      as(
        'own',
        z.object({
          ...{ cur: z.enum(OWN_RATE_CURRENCIES), on_date: DAY, rate: z.string().trim().max(20) },
          reason: z.string().trim().min(4, 'Say in a few words why.').max(300),
        }),
      ),
    ],
    run: useOwnRate,
  }),
}

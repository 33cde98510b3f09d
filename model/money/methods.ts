import type { Poisha } from '../poisha'
import type { Traits } from '../traits'
import { type BankMethods, bankTraits } from './bank-methods'
import { type CloseMethods, closeTraits } from './close-methods'
import type { MoneyDraft } from './draft'
import type { DrillBy, DrillPage, DrillSpec, DrillSummary } from './drill'
import type { EntryCard, EntryDetail, EntryOptions, EntryPreview } from './entry'
import type {
  DirectorAccounts,
  FounderMoney,
  FounderReceipt,
  FounderTerms,
  OwedSummary,
  Tranches,
} from './founder'
import type { EntryDir, IntentId } from './intents'
import { type InvoiceMethods, invoiceTraits } from './invoice-methods'
import type { HomeCardFigures, OverviewFigures, StillToCome } from './overview'
import { type PaperMethods, paperTraits } from './paper-methods'
import type { DuplicatePair, MergedParty, MergePreview, Party, PartyDetail, PartyRole } from './party'
import type { HeldAccount, HolderConsent, MoneyPlace, NewPlace, PlaceDetail, PlacesSummary } from './place'
import type { Paper, ProofKind } from './proof'
import type { FxRates, OwnRateCurrency } from './rates'
import { type ReportMethods, reportTraits } from './report-methods'
import type { BookDates, OpeningLine, OpeningSource, OpeningState, SetupState, SwitchOn } from './setup'
import type { SortMethods } from './sort-methods'
import { type TaxMethods, taxTraits } from './tax-methods'
import { type VatMethods, vatTraits } from './vat-methods'

/**
 * Amounts are in poisha. Nothing that is recorded is ever changed: a change or a delete records its reversal. What falls
 * in a closed month `waits` for approval.
 */
export interface MoneyMethods
  extends BankMethods,
    CloseMethods,
    InvoiceMethods,
    PaperMethods,
    ReportMethods,
    SortMethods,
    TaxMethods,
    VatMethods {
  'acc.setup.get'(): SetupState
  'acc.setup.switchOn'(answers: SwitchOn): { books_from: string }
  'acc.opening.get'(): OpeningState
  /** Puts right what was entered before for the same places; once setup is finished, somebody else approves it. */
  'acc.setup.opening'(
    lines: OpeningLine[],
    source: OpeningSource,
    director: string,
    why: string,
  ): { no: string; waits: boolean }
  'acc.setup.finish'(firstYear: 'yes' | 'no'): void
  /** why setup is still open */
  'acc.setup.reason'(text: string): void
  /** the account from which incentives that are marked paid were sent */
  'acc.settings.save'(settings: { incentives_paid_from: string }): void
  'acc.setup.rebase'(dates: BookDates, reason: string): void

  'acc.overview.get'(): OverviewFigures
  'acc.ahead.get'(): StillToCome
  'acc.homecard.get'(): HomeCardFigures

  'acc.places.summary'(): PlacesSummary
  'acc.place.get'(id: string, next: string | null, show: { changes: boolean }): PlaceDetail
  'acc.place.add'(place: NewPlace): { id: string }
  'acc.place.update'(id: string, details: PlaceEdit): void
  'acc.place.close'(id: string, reason: string): void
  'acc.place.reopen'(id: string, reason: string): void
  /** what a statement or a count says the place held at the end of a day, in its own currency */
  'acc.assertion.add'(check: { place_id: string; as_of: string; balance_p: number }): void
  /** the holder of a director's own account agrees to what the books hold for that day */
  'acc.place.confirm'(id: string, day: string): void
  /** for the holder alone to say */
  'acc.place.consent'(id: string, agreed: HolderConsent): void
  'acc.holder.mine'(): { items: HeldAccount[] }

  'acc.entry.options'(): EntryOptions
  /** best first */
  'acc.entry.suggest'(dir: EntryDir, known: { place_id?: string | undefined }): { intents: IntentId[] }
  'acc.draft.money'(text: string): MoneyDraft
  /** `replaces` is the entry that somebody corrects */
  'acc.quick.preview'(intent: IntentId, card: EntryCard, date: string, replaces?: string): EntryPreview
  'acc.quick.post'(
    intent: IntentId,
    card: EntryCard,
    date: string,
    /** `isPart`: the bill is there, and this paid another part of it */
    more: { ref: string; isPart?: boolean | undefined },
  ): { id: string; no: string; waits: boolean }
  'acc.entry.get'(id: string): EntryDetail
  'acc.entry.amend'(id: string, change: EntryAmendment): { no: string; carried: boolean; waits: boolean }
  'acc.entry.delete'(id: string, reason: string): { reversal_no: string; waits: boolean }
  /** `compliance`: how many tasks the caller can tick with this proof */
  'acc.entry.attach'(id: string, proof: NewProof): { already: boolean; compliance: number }

  'acc.drill.summary'(spec: DrillSpec, by: DrillBy): DrillSummary
  'acc.drill.page'(spec: DrillSpec, cursor: string | null): DrillPage

  'acc.parties.list'(): { items: Party[]; merged: MergedParty[]; duplicates: DuplicatePair[] }
  'acc.party.get'(id: string): PartyDetail
  'acc.party.add'(party: { name: string; role: PartyRole }): { id: string }
  'acc.party.update'(id: string, changes: PartyEdit): void
  'acc.party.remove'(id: string, reason: string): void
  'acc.party.mergePreview'(from: string, into: string): MergePreview
  'acc.party.merge'(from: string, into: string, reason: string): void
  'acc.party.unmerge'(id: string, reason: string): void

  'acc.owed.get'(): OwedSummary
  'acc.director.get'(): DirectorAccounts
  'acc.director.assert'(figure: {
    party_id: string
    as_of: string
    /** less than nothing when they owe the company */
    amount_p: Poisha
    source: string
  }): void
  'acc.tranches.list'(): Tranches
  /** makes what a director paid themselves part of their loan; `total` is what somebody saw */
  'acc.tranche.convert'(party: string, total: Poisha): { id: string; no: string }
  'acc.founder.list'(): FounderMoney
  'acc.founder.capture'(receipt: FounderReceipt): { id: string; no: string; waits: boolean }
  'acc.instrument.answer'(id: string, terms: FounderTerms): { account: string }
  'acc.instrument.remove'(id: string, reason: string): void

  'acc.fx.rates'(): FxRates
  'acc.fx.override'(own: { cur: OwnRateCurrency; on_date: string; rate: string; reason: string }): void
}

export const moneyTraits = {
  ...bankTraits,
  ...paperTraits,
  ...closeTraits,
  ...reportTraits,
  ...invoiceTraits,
  ...taxTraits,
  ...vatTraits,
  'acc.draft.money': 'read',
  'acc.entry.suggest': 'read',
  'acc.holder.mine': 'read',
  'acc.fx.rates': 'read',
  'acc.party.mergePreview': 'read',
} as const satisfies Traits<MoneyMethods>

export type PlaceEdit = Pick<MoneyPlace, 'name' | 'bank' | 'branch'> & { last4: string }

export interface EntryAmendment {
  reason: string
  intent: IntentId
  card: EntryCard
  date: string
  ref: string
  /** as in `acc.quick.post` */
  isPart?: boolean | undefined
}

export type NewProof = { kind: ProofKind } & Paper

export interface PartyEdit {
  name: string
  /** for Finance alone */
  roles?: PartyRole[] | undefined
  related?: boolean | undefined
  relation?: string | undefined
}

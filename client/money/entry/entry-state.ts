import { accountOf } from '../../../model/money/chart'
import type { MoneyDraft } from '../../../model/money/draft'
import type { EntryCard, EntryOptions } from '../../../model/money/entry'
import type { FounderKind } from '../../../model/money/founder'
import { type EntryDir, type IntentId, intentOf, placeFitsIntent } from '../../../model/money/intents'
import type { PartyRole } from '../../../model/money/party'
import { isExport, usualVatOn } from '../../../model/money/vat'
import type { MoneyEntryStart } from '../../core/app-events'

/** What somebody has said so far; `card` without an amount or a place can't be sent yet. */
export interface EntryState {
  dir: EntryDir
  intent: IntentId | ''
  card: Partial<EntryCard>
  /** what became of the amount or the account with the last choice */
  note?: string | undefined
  /** somebody said how much VAT is in it: until then it follows from the day, and from where the money arrived */
  saysVat?: boolean
  /** a contact who is added with the entry */
  newcomer?: { name: string; role: PartyRole } | undefined
  date: string
  ref: string
  /** of money that a founder put in */
  founder: { kind: FounderKind; relation: string }
}

export function firstState({
  mode,
  place_id,
  to_place_id,
  amount_p,
  date,
  party_id,
  vat_p,
  draft,
  amend,
}: MoneyEntryStart): EntryState {
  const dir = amend ? (intentOf(amend.intent)?.dir ?? 'out') : mode === 'move' ? 'move' : 'out'
  const intent = mode === 'move' ? 'move' : mode === 'founder' ? 'owner_put_in' : ''
  return {
    dir: mode === 'in' || mode === 'founder' ? 'in' : dir,
    intent: amend?.intent ?? draft?.intent ?? intent,
    saysVat: Boolean(amend),
    card: (amend && recordedCard(amend)) ?? {
      ...(draft && draftedCard(draft)),
      ...(place_id && { place_id }),
      ...(to_place_id && { to_place_id }),
      ...(amount_p && { amount_p }),
      ...(party_id && { party_id }),
      ...(vat_p && { vat_p }),
    },
    date: amend?.date ?? draft?.date ?? date ?? '',
    ref: amend?.ref ?? '',
    founder: { kind: 'director_loan', relation: '' },
  }
}

/** What nobody picked back then stays as it was booked. */
const recordedCard = ({ intent, card }: NonNullable<MoneyEntryStart['amend']>) => ({
  ...(isSale(intent) && { account_id: SERVICES }),
  ...{ vat_bp: 0, ...card },
})

function draftedCard({ dir, date, date_from, amount_why, intent, ...card }: MoneyDraft) {
  const said = Object.fromEntries(Object.entries(card).filter(([, value]) => value)) as Partial<EntryCard>
  // no usual place stands in for where money was moved from
  return dir === 'move' ? { place_id: '', ...said } : said
}

/** What is left open until the options are there: today, the place somebody used last, what is sold, and the VAT in it. */
export function withDefaults(
  state: EntryState,
  { today, last_place_id, places, usual_vat, sold_account }: EntryOptions,
): EntryState {
  const usual =
    places.find(({ id }) => id === last_place_id) ?? places.find(({ kind }) => kind !== 'personal')
  const place = state.card.place_id ?? usual?.id
  const next = {
    ...state,
    date: state.date || today,
    card: {
      ...(isSale(state.intent) && { account_id: sold_account }),
      ...state.card,
      ...(place && { place_id: place }),
    },
  }
  const fits = state.intent ? fitting(next, places) : next
  if (state.saysVat) return fits
  const currency = places.find(({ id }) => id === fits.card.place_id)?.currency ?? 'BDT'
  const vat_bp = isExport(currency) ? 0 : usualVatOn(usual_vat, fits.date)
  return { ...fits, card: { ...fits.card, vat_bp } }
}

const SERVICES = '4010'
const isSale = (intent: IntentId | '') => intentOf(intent)?.account === SERVICES

export function withDir(state: EntryState, dir: EntryDir, places: EntryOptions['places']): EntryState {
  const keeps = state.intent && intentOf(state.intent)?.dir === dir
  const intent = dir === 'move' ? 'move' : keeps ? state.intent : ''
  return fitting(inItsCurrency(state, { ...state, dir, intent, note: undefined }, places), places)
}

/** An account picked for one purpose is no answer to another; the default of the new one takes its place. */
export function withIntent(state: EntryState, intent: IntentId, places: EntryOptions['places']): EntryState {
  if (intent === state.intent) return state
  const { account_id: _former, cur_amount_p: _foreign, ...card } = state.card
  return fitting({ ...state, intent, card, newcomer: undefined, note: undefined }, places)
}

/** Another place where the amount isn't in sight. */
export const withPlace = (state: EntryState, place_id: string, places: EntryOptions['places']) =>
  inItsCurrency(state, { ...state, card: { ...state.card, place_id } }, places)

/** What leaves an account is typed in its currency, all else in taka. */
export const currencyOf = ({ dir, card }: Pick<EntryState, 'dir' | 'card'>, places: EntryOptions['places']) =>
  (dir === 'out' && places.find(({ id }) => id === card.place_id)?.currency) || 'BDT'

/** 100 dollars are no 100 taka: where the currency becomes another one, the amount is asked for once more. */
function inItsCurrency(
  before: EntryState,
  state: EntryState,
  places: EntryOptions['places'],
  why = '',
): EntryState {
  const currency = currencyOf(state, places)
  if (!state.card.amount_p || currency === currencyOf(before, places)) return state
  const { amount_p: _former, ...card } = state.card
  const note = `${why}${why ? 'For this, type' : 'Type'} the amount in ${currency === 'BDT' ? 'taka' : currency}.`
  return { ...state, card, note }
}

/** Takes the first place that can be used for it, where the chosen one can't. */
function fitting(state: EntryState, places: EntryOptions['places']): EntryState {
  const { intent, card } = state
  if (!intent || card.place_id === '') return state
  const fits = (kind: EntryOptions['places'][number]['kind']) => placeFitsIntent(intent, kind)
  const chosen = places.find(({ id }) => id === card.place_id)
  if (chosen && fits(chosen.kind)) return state
  const place = places.find(({ kind }) => fits(kind))
  const next = { ...state, card: { ...card, place_id: place?.id } }
  // a director's own account is nobody's default: somebody chose it
  if (!place || chosen?.kind !== 'personal') return inItsCurrency(state, next, places)
  const own = state.dir === 'move' ? undefined : intentOf(OWN_ACCOUNT[state.dir])
  const why = own ? `With ${chosen.name}, pick “${own.label}”. ` : `${chosen.name} can’t be used for this. `
  return inItsCurrency(state, { ...next, note: `${why}This is on ${place.name} now.` }, places, why)
}

/** What a director's own account is used for. */
const OWN_ACCOUNT = { out: 'personal_account', in: 'personal_account_in' } as const satisfies Partial<
  Record<EntryDir, IntentId>
>

/** As it can be sent; nothing while something is missing. */
export function cardToSend({ card }: EntryState): EntryCard | undefined {
  const { amount_p, place_id } = card
  return amount_p && place_id ? { ...card, amount_p, place_id } : undefined
}

export const accountsToPick = (intent: IntentId, accounts: { code: string; label: string }[]) => {
  const types = intentOf(intent)?.accounts
  return accounts.filter(({ code }) => {
    const account = accountOf(code)
    return account && !account.control && (!types || types.includes(account.type))
  })
}

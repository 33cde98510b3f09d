import { placeFitsIntent } from '../../../model/money/intents'
import { isCashBox, type PlaceKind } from '../../../model/money/place'
import { writtenSo } from '../../assistant'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { namedIn } from '../papers/paper-facts'
import { type Place, Places } from '../places/place-records'
import { nameIn, phrase, says } from './phrase'

export interface SaidPlace {
  /** nothing where there are several: "from the bank" */
  place: Rec<Place> | undefined
  kind: PlaceKind
  /** whether money left it or got there, where the words tell */
  side: 'from' | 'to' | undefined
}

/** Places by their names, else by their kind. */
export function placesIn(call: ReadCall, said: string): SaidPlace[] {
  const text = said.replace(VISITED, ' ')
  const open = call.records(Places).find({ closedOn: '' })
  const names = namedIn(text)
  const company = open.filter(({ kind }) => placeFitsIntent('cost', kind))
  const named = company.filter(({ name }) => names(name))
  const ofKind = (words: string, isIt: (place: Place) => boolean) => {
    const [place, ...others] = company.filter(isIt)
    const said = [...text.matchAll(new RegExp(phrase(words), 'giu'))]
    if (!said.length || !place || named.some(isIt)) return []
    // "the cheque into the bank"
    const side = said.map(one => sideOf(text, one)).find(Boolean)
    return [{ place: others.length ? undefined : place, kind: place.kind, side }]
  }
  const found = [
    ...named.map(place => ({ place, kind: place.kind, side: sideOf(text, nameIn(text, place.name)) })),
    ...ofKind('bank(?: account)?|cheque|ব্যাংক', ({ kind }) => kind === 'bank'),
    ...ofKind('(?:petty )?cash(?: box)?(?! memo| out charge)|ক্যাশ(?: বাক্স)?(?! মেমো)|নগদ|nogod', ({ kind }) =>
      isCashBox(kind),
    ),
    ...ofKind('bkash|বিকাশ', ({ kind }) => kind === 'bkash'),
  ]
  // "bank charge paid in cash"
  const isOnlyCharged = ({ kind, side }: SaidPlace) =>
    found.length > 1 && kind === 'bank' && !side && says(text, `${BANK_CHARGE}|bank (?:loan|interest)`)
  return found.filter(one => !isOnlyCharged(one))
}

/** "Cng bhara disi bank e jaite", "bus fare to the bank": nothing was paid from there. */
const VISITED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:bank ?e (?:ja|je|gi)|ব্যাংকে (?:যা|যে|গি))[\\p{L}\\p{M}]*|(?<!\\p{L})(?:fares?|rickshaw|cng|taxi|trip|ride|bus|went|going) to (?:the )?bank(?!\\p{L})',
)

/** "From the bank", "bank theke"; "to the cash box", "cash box e". Whoever pays "in cash" puts nothing into it. */
function sideOf(text: string, said: RegExpExecArray | undefined): SaidPlace['side'] {
  if (!said) return undefined
  const before = text.slice(0, said.index)
  const after = text.slice(said.index + said[0].length)
  if (LEAVES.test(before) || LEAVES_IN_BANGLA.test(after)) return 'from'
  return ARRIVES.test(before) || ARRIVES_IN_BANGLA.test(after) ? 'to' : undefined
}

const OURS = '(?:(?:the|our|my|office|factory|main|company) )*$'
const LEAVES = new RegExp(`\\b(?:from|out of) ${OURS}`, 'i')
const ARRIVES = new RegExp(`\\b(?:to|into|(?:in|at) (?:the|our)) ${OURS}`, 'i')
const LEAVES_IN_BANGLA = /^(?:(?: ?er|ের)? (?:theke|থেকে))(?![\p{L}\p{M}])/iu
const ARRIVES_IN_BANGLA = /^(?:[ -]?e|[ -]te|ে|তে)(?![\p{L}\p{M}])/iu

/** The two ends of money that was only moved; what the words leave open stays so. */
export function endsOf(text: string, places: SaidPlace[]) {
  const isFilled = says(text, PUT_IN)
  const isEmptied = says(text, TAKEN_OUT)
  // "Deposited the cash", "withdrew cash"
  const sides = places.map(({ place, kind, side }) => {
    const isSource = isCashBox(kind) ? isFilled : isEmptied
    return { id: place?.id, side: side ?? (isSource ? 'from' : isFilled || isEmptied ? 'to' : undefined) }
  })
  const end = (side: SaidPlace['side']) => sides.find(one => one.side === side)?.id
  const [from, to] = [end('from'), end('to')]
  const rest = sides.find(({ id }) => id !== from && id !== to)?.id
  const [place_id, to_place_id] = [from ?? (to && rest), to ?? (from && rest)]
  return { ...(place_id && { place_id }), ...(to_place_id && { to_place_id }) }
}

export const BANK_CHARGE = 'bank (?:charges?|fees?)|ব্যাংক চার্জ'
export const PUT_IN = 'deposited|joma|জমা'
export const TAKEN_OUT =
  'cash(?:ed)? out(?! (?:charges?|fees?))|ক্যাশ আউট|withdrew|withdrawn|tul(?:lam|e?(?:ch?h?|s)i)|তুলেছি|তুললাম'

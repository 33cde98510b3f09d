/*
 * Keeps what each place held on the day the books start, as journal entries marked with one
 * source. enterOpening compares the balances typed with those already entered and posts the
 * difference against an account that says where the money came from. With no balances but a named
 * source, confirmOpening moves what stood as unsure to that source instead. The other functions
 * read the same standing entries back, so a reversed opening drops out of all of them.
 */
import { groupBy } from '../../../model/group-by'
import { isRate } from '../../../model/money/rates'
import {
  OPENING_SOURCES,
  type OpeningLine,
  type OpeningSource,
  type OpeningState,
  type SetupState,
} from '../../../model/money/setup'
import { exchanged, poisha, totalOf } from '../../../model/poisha'
import { isReason } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needBooks } from '../books'
import { needParty } from '../contacts/parties'
import { openPlace } from '../entries/build-entry'
import { moneyLine } from '../entries/money-line'
import { balances, netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { post, postOnApproval } from '../ledger/post'
import { type Place, Places } from '../places/place-records'
import { rateOn } from '../rates/rates'

export const OPENING = 'opening'

/** Those that stand, also where they wait for approval. */
export const openingEntries = (call: ReadCall) =>
  call
    .records(Journals)
    .find({ source: OPENING }, { by: 'posted' })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)

export function lastOpening(call: ReadCall): SetupState['opening'] {
  const opening = openingEntries(call).findLast(({ posted }) => posted)
  if (!opening) return null
  // What still stands on the account for money of unsure origin. It falls to zero once
  // confirmOpening has moved it, and the sign is dropped for showing.
  const toConfirm = netOf(balances(call, { accounts: [OPENING_SOURCES.not_sure.account] }))
  return { id: opening.id, no: opening.no, to_confirm_p: poisha(Math.abs(toConfirm)) }
}

/** What each place held as the books began, so far. */
export function openingState(call: ReadCall): OpeningState {
  const lines = openingLines(call)
  // The side that names the origin has no place and is negative. The last such line wins, so after
  // a confirmation this finds the confirmed source and not the unsure one before it.
  const from = lines.findLast(({ place, net }) => !place && net < 0)
  const source = Object.entries(OPENING_SOURCES).find(([, { account }]) => account === from?.account)
  return {
    places: call
      .records(Places)
      .find()
      .filter(({ closedOn }) => !closedOn)
      .map(place => {
        const { taka, fc, rate } = openingOf(call, place, lines)
        const { id, name, kind, currency } = place
        return { id, name, kind, currency, amount: currency === 'BDT' ? taka : fc, rate }
      }),
    source: (source?.[0] as OpeningSource | undefined) ?? 'not_sure',
    director: from?.party ?? '',
    waits: openingEntries(call).some(({ posted }) => !posted),
  }
}

const openingLines = (call: ReadCall) =>
  openingEntries(call).flatMap(({ id }) => call.records(Lines).find({ journal: id }))

/** Whether any place held something that day; what was put back to nothing doesn't count. */
export const heldAnything = (call: ReadCall) =>
  [...groupBy(openingLines(call), ({ place }) => place)].some(([place, lines]) => place && netOf(lines))

/** A foreign balance keeps the rate it was entered at; before that it is the one of the day the books start. */
function openingOf(call: ReadCall, { id, currency }: Rec<Place>, lines: ReturnType<typeof openingLines>) {
  const own = lines.filter(({ place }) => place === id)
  const rate =
    currency === 'BDT' ? '' : (own.at(-1)?.rate ?? rateOn(call, currency, needBooks(call).books_from)?.rate)
  return { taka: netOf(own), fc: own.reduce((sum, { fc }) => sum + fc, 0), rate: rate ?? '' }
}

interface Origin {
  source: OpeningSource
  director: string
  /** once setup is finished, somebody else reads it and approves */
  why: string
}

/** What places held on the day the books start; what was entered before for them is put right. */
export function enterOpening(call: ChangeCall, held: OpeningLine[], { source, director, why }: Origin) {
  const { state, books_from: date } = needBooks(call)
  if (source === 'loan') checkLender(call, director)
  // Nothing typed but a source named means that the balances stay and just their origin is
  // settled.
  if (!held.length && source !== 'not_sure') return confirmOpening(call, source, director)
  // openingLines also holds lines that wait for approval. Measuring against those would build a
  // correction on one that may still be turned down.
  if (openingEntries(call).some(({ posted }) => !posted))
    refuse('A correction of the opening balances waits for approval. Decide that one first, in Approvals.')
  const before = openingLines(call)
  // Typed balances are whole ones, but the difference is posted: with 3,450,000 entered before and
  // 3,500,000 typed now, the line is 50,000. A balance typed again unchanged gives zero and is
  // filtered out, and a place that isn't in the list keeps what it had.
  const sides = held
    .map(line => {
      const place = openPlace(call, line.place_id)
      const entered = openingOf(call, place, before)
      const { taka, fc, rate } = heldIn(place, line, entered.rate)
      return moneyLine(place, { taka: poisha(taka - entered.taka), fc: fc - entered.fc, rate })
    })
    .filter(({ net, fc }) => net || fc)
  if (!sides.length) refuse('Type at least one balance.')
  const { account, label } = OPENING_SOURCES[source]
  // The last line takes the opposite of all the others, so the entry sums to zero.
  const lines = [
    ...sides,
    { account, party: source === 'loan' ? director : '', net: poisha(-totalOf(sides, ({ net }) => net)) },
  ]
  // The amount adds up the positive lines: with 50,000 more in the bank and 10,000 less in cash,
  // the origin gets -40,000 and the amount is 50,000.
  const entry = {
    ...({ date, shape: 'opening', dir: 'in', source: OPENING } as const),
    amount: poisha(lines.reduce((sum, { net }) => sum + Math.max(0, net), 0)),
    what: `Opening balances · ${label}`,
  }
  if (state === 'setup') return post(call, entry, lines)
  if (!isReason(why)) refuse('Say in a few words why.')
  const text = `A correction of the opening balances waits for your approval: ${why}`
  return postOnApproval(call, { ...entry, text: why }, lines, { reason: why, text })
}

/** The company owes it to them from then on. */
function checkLender(call: ReadCall, director: string) {
  const { roles, person } = needParty(call, director)
  if (!roles.includes('director')) refuse('Pick the director.')
  // An owner may enter a loan of their own; anybody else needs another person to do it.
  if (person === call.me.id && call.me.role !== 'owner')
    refuse(
      'This says that the company owes you. An owner or somebody else with Finance enters it.',
      'forbidden',
    )
}

function heldIn({ name, currency }: Place, { amount_p: amount, rate: typed }: OpeningLine, known: string) {
  if (currency === 'BDT') return { taka: amount, fc: 0, rate: '' }
  // A typed rate wins over the known one, which openingOf took from the last line of this place or
  // from the day the books start.
  const rate = typed?.trim() || known
  if (!isRate(rate)) return refuse(`${name}: type what one ${currency} was worth in taka that day.`)
  return { taka: exchanged(amount, rate), fc: amount, rate }
}

/** Says afterwards where the money came from, also once setup is finished. */
function confirmOpening(call: ChangeCall, source: Exclude<OpeningSource, 'not_sure'>, director: string) {
  const { account: unsure } = OPENING_SOURCES.not_sure
  const { account, label } = OPENING_SOURCES[source]
  // If 3,492,000 came from an unsure source, this is -3,492,000. The lines below put +3,492,000 on
  // the unsure account and -3,492,000 on the chosen one, and no place changes.
  const open = netOf(balances(call, { accounts: [unsure] }))
  if (!open) refuse('Type at least one balance.')
  return post(
    call,
    {
      ...{ date: needBooks(call).books_from, shape: 'opening', dir: 'move', source: OPENING },
      amount: poisha(Math.abs(open)),
      what: `Opening balances confirmed · ${label}`,
    },
    [
      { account: unsure, net: poisha(-open) },
      { account, party: source === 'loan' ? director : '', net: open },
    ],
  )
}

/*
 * Records shares the company issued and turns them into a journal entry by way of a later job. A
 * holding is stored first, and the job then books it only if the books cover its date and no
 * standing entry exists. The entry carries the holding in its source, and that is how it is found
 * again to be reversed, or compared with entries written by hand. Credits are negative here, so
 * capital reads as a negative net until its sign is turned.
 */
import { todayBd } from '../../../model/dates'
import type { ReviewInbox } from '../../../model/money/bank-review'
import { type Poisha, poisha } from '../../../model/poisha'
import type { IssuedShares } from '../../../model/secretarial/events'
import { groupIN } from '../../../model/secretarial/phrases'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { booksOf } from '../books'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { post, reverse } from '../ledger/post'
import { partyNamed } from './founder-money'
import { Issued, SHARES } from './issued-shares'

const CAPITAL = '3010'

export function noteShares(call: ChangeCall, { holding, ...issued }: IssuedShares) {
  call.records(Issued).put({ id: holding, ...issued })
  call.later(bookShares, { holding }, { key: holding })
}

/** The first day of the books says which shares they cover. */
export function bookKnownShares(call: ChangeCall) {
  for (const { id: holding } of call.records(Issued).find())
    call.later(bookShares, { holding }, { key: holding })
}

/**
 * Shares that the company issued become its capital. What was received for them, or is still due, is the holder's share
 * money: that account comes to nothing once both are there.
 */
export const bookShares = job<{ holding: string }>('money.shares', {
  run(call, { holding }) {
    const issued = call.records(Issued).get(holding)
    // Checked when the job runs, not when it was asked for: by then the record may be gone or the
    // shares booked, and a second run posts nothing.
    if (issued && lacksShares(call)(issued)) bookIssue(call, issued)
  },
})

/**
 * Does not look for an earlier entry itself, so a caller has to ask lacksShares first. With
 * capital 1000 and premium 500, 3020 gets +1500, 3010 gets -1000 and 3030 gets -500, which add up
 * to zero.
 */
export function bookIssue(
  call: ChangeCall,
  { id: holding, holder, shares, date, capital, premium }: Rec<Issued>,
) {
  // A date still to come is booked as today.
  const today = todayBd(call.now)
  const party = partyNamed(call, holder)
  const amount = poisha(capital + premium)
  post(
    call,
    {
      ...{ date: date < today ? date : today, shape: 'shares', dir: 'move', source: SHARES + holding },
      ...{
        party,
        amount,
        what: `${groupIN(shares)} ${shares === 1 ? 'share' : 'shares'} issued to ${holder}`,
      },
    },
    [
      { account: '3020', party, net: amount },
      { account: CAPITAL, party, net: poisha(-capital) },
      { account: '3030', party, net: poisha(-premium) },
    ],
  )
}

/** Shares that the books should hold, and don't. */
export const unbookedShares = (call: ReadCall) => call.records(Issued).find().filter(lacksShares(call))

/**
 * Reads the books once and returns the test, so a whole list can be filtered without reading them
 * again. Shares dated on the first day of the books count as theirs; with no capital there is
 * nothing to book.
 */
function lacksShares(call: ReadCall) {
  const { state, books_from } = booksOf.get(call)
  // older ones are among the opening balances
  return ({ id, date, capital }: Rec<Issued>) =>
    state !== 'off' && date >= books_from && capital > 0 && !bookedFor(call, id)
}

/** They never were: neither is what was booked for them. */
export function unbookShares(call: ChangeCall, { holding, reason }: { holding: string; reason: string }) {
  // The record goes first, so a job still waiting finds nothing to book.
  if (call.records(Issued).get(holding)) call.records(Issued).remove(holding)
  const booked = bookedFor(call, holding)
  if (booked) reverse(call, booked, reason || 'The shares were voided')
}

/**
 * Leaves out both halves of an undone pair: the entry that was reversed and the one that reversed
 * it.
 */
const stands = ({ reversedBy, reverses }: Journal) => !reversedBy && !reverses

const bookedFor = (call: ReadCall, holding: string) =>
  call
    .records(Journals)
    .find({ source: SHARES + holding })
    .find(stands)

/**
 * A search by prefix: "~" sorts after letters, digits and hyphens, so the range holds the sources
 * that begin with SHARES.
 */
const issueEntries = (call: ReadCall) =>
  call
    .records(Journals)
    .find({ source: { from: SHARES, to: `${SHARES}~` } })
    .filter(stands)

/** Journals that somebody wrote for shares which are booked by themselves as well. */
export function sharesTwice(call: ReadCall): ReviewInbox['twins'] {
  const issued = issueEntries(call).filter(({ posted }) => posted)
  if (!issued.length) return []
  const credits = call.records(Lines).find({ account: CAPITAL })
  const capitalOf = new Map<string, Poisha>(credits.map(({ journal, net }) => [journal, net]))
  const written = call
    .records(Journals)
    .find({ id: { in: [...capitalOf.keys()] } })
    .filter(entry => entry.shape === 'manual' && stands(entry))
  return issued.flatMap(({ id, what }) => {
    const at = written.findIndex(entry => capitalOf.get(entry.id) === capitalOf.get(id))
    // A match is taken out of the list, so one written entry answers for one issue. Two issues of
    // 1000 and one manual entry of 1000 give one twin, not two.
    const [twin] = at < 0 ? [] : written.splice(at, 1)
    const amount_p = poisha(-(capitalOf.get(id) ?? 0))
    return twin ? [{ journal_id: twin.id, no: twin.no, amount_p, matches: `“${what}”` }] : []
  })
}

export function undoTwin(call: ChangeCall, id: string, reason: string) {
  // Worked out anew, so a list that somebody left open can't undo an entry that has no twin by
  // now.
  if (!sharesTwice(call).some(({ journal_id }) => journal_id === id))
    refuse('These shares aren’t counted twice any more.', 'stale')
  reverse(call, call.records(Journals).need(id), reason)
}

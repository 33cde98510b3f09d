import { shortDate } from '../../../model/dates'
import type { BankSuggestion, SortProposal } from '../../../model/money/bank-review'
import { accountLabel } from '../../../model/money/chart'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { likeEntries, otherSides } from './bank-links'
import { type BankLine, BankLines } from './bank-records'
import { expectedPayments, seenItem } from './open-items'
import { senderOf } from './party-keys'

type Found = Pick<BankSuggestion, 'confidence' | 'reason' | 'proposal'>

const MOST = 4

/** What a line most likely is, judged by what is in the books; the surest first. */
export function suggester(call: ReadCall) {
  const items = expectedPayments(call)
  return (line: Rec<BankLine>): BankSuggestion | undefined => {
    const alike = likeEntries(call, line).map(
      (entry, _at, { length }): Found => ({
        confidence: length === 1 ? 'sure' : 'likely',
        reason: `${entry.no} of ${shortDate(entry.date)} has the same amount.`,
        proposal: { label: `In the books: ${entry.what}`, decision: { kind: 'link', journal_id: entry.id } },
      }),
    )
    // what is in the books already isn't booked once more
    const found = alike.length
      ? alike
      : [
          ...expectedFor(line, items),
          ...movedBetween(call, line),
          ...fromSender(call, line),
          ...asBefore(call, line),
        ]
    const [first, ...others] = withoutTwins(found)
    return first && { ...first, alternatives: others.slice(0, MOST).map(({ proposal }) => proposal) }
  }
}

const withoutTwins = (found: Found[]) =>
  found.filter(({ proposal }, at) => found.findIndex(one => one.proposal.label === proposal.label) === at)

function expectedFor(line: BankLine, items: ReturnType<typeof expectedPayments>): Found[] {
  const dir = line.amount > 0 ? 'in' : 'out'
  const fitting = items.filter(item => item.dir === dir && item.amount === Math.abs(line.amount))
  const text = plain(`${line.description} ${line.ref}`)
  return fitting
    .map(item => {
      const isNamed = item.ref.length > 2 && text.includes(plain(item.ref))
      const { key, label } = seenItem(item)
      return {
        confidence: isNamed
          ? ('sure' as const)
          : fitting.length === 1
            ? ('likely' as const)
            : ('guess' as const),
        reason: isNamed
          ? `It names ${item.ref}, and the amount fits.`
          : 'A payment of this amount is expected.',
        proposal: { label: `Pays ${label}`, decision: { kind: 'match' as const, keys: [key] } },
      }
    })
    .sort((one, other) => Number(other.confidence === 'sure') - Number(one.confidence === 'sure'))
}

const plain = (text: string) => text.toUpperCase().replaceAll(/[^\p{L}\p{M}\p{N}]/gu, '')

function movedBetween(call: ReadCall, line: Rec<BankLine>): Found[] {
  const sides = otherSides(call, line)
  return sides.map(({ place, date }) => {
    const { name } = call.records(Places).need(place)
    return {
      confidence: sides.length === 1 ? 'sure' : 'likely',
      reason: `${name} has the other side of it on ${shortDate(date)}.`,
      proposal: {
        label: line.amount > 0 ? `Moved from ${name}` : `Moved to ${name}`,
        decision: { kind: 'transfer', place_id: place },
      },
    }
  })
}

const LOOKED_BACK = 8

/** Money of somebody whose account is known goes where their money went lately. */
function fromSender(call: ReadCall, line: BankLine): Found[] {
  const party = senderOf(call, `${line.description} ${line.ref}`)
  if (!party) return []
  const dir = line.amount > 0 ? 'in' : 'out'
  const before = call
    .records(Journals)
    .find({ party }, { by: 'posted', down: true, limit: LOOKED_BACK })
    .filter(entry => entry.dir === dir && !entry.reversedBy && entry.card?.account_id)
  const accounts = [...new Set(before.map(({ card }) => card?.account_id ?? ''))]
  const name = partyNames(call)(party)
  return accounts.map(account => ({
    confidence: accounts.length === 1 ? 'sure' : 'likely',
    reason: `It came through ${name}’s account, and went there before.`,
    proposal: categoryProposal(account, party, name),
  }))
}

export const categoryProposal = (account_id: string, party_id = '', name = ''): SortProposal => ({
  label: [accountLabel(account_id), name].filter(Boolean).join(' · '),
  decision: { kind: 'category', account_id, ...(party_id && { party_id }) },
})

/** What reads alike was sorted so before. */
function asBefore(call: ReadCall, { like }: BankLine): Found[] {
  if (!like) return []
  const earlier = call
    .records(BankLines)
    .find({ like, state: 'sorted' }, { by: 'date', down: true, limit: LOOKED_BACK })
  const entries = new Map(
    call
      .records(Journals)
      .find({ id: { in: earlier.map(({ journal }) => journal) } })
      .map(entry => [entry.id, entry]),
  )
  const nameOf = partyNames(call)
  return earlier.flatMap(({ journal, date }) => {
    const entry = entries.get(journal)
    const account = entry?.card?.account_id
    if (!account) return []
    return [
      {
        confidence: earlier.length > 1 ? ('likely' as const) : ('guess' as const),
        reason: `A line like this one was sorted so on ${shortDate(date)}.`,
        proposal: categoryProposal(account, entry.party, nameOf(entry.party)),
      },
    ]
  })
}

/*
 * Builds what is shown of one contact, and finds contacts that may be the same one twice. The
 * detail joins the contact's balances and merges with a history, for which each stored change is
 * put into a few words. Duplicates are found apart from that, by reducing names to a sorted key of
 * words.
 */
import type { DuplicatePair, PartyDetail } from '../../../model/money/party'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { isUsed } from './change-parties'
import { mergedInto, partyBalances } from './merge-preview'
import { allParties, mergedParty, needParty, seenParties, seenParty } from './parties'
import { Parties } from './party-records'

export function partyDetail(call: ReadCall, id: string): PartyDetail {
  const party = needParty(call, id)
  return {
    party: mergedParty(call, party)[0] ?? seenParty(party),
    removable: !isUsed(call, id),
    balances: partyBalances(call, [id]),
    merged: mergedInto(call, id).map(({ id, name, merged }) => ({ id, name, merged_at: merged?.at ?? '' })),
    history: partyHistory(call, id),
  }
}

function partyHistory(call: ReadCall, id: string) {
  const { nameOf } = everyone(call)
  return call
    .records(Parties)
    .past(id)
    .map(({ at, by, why, changes }) => ({ at, by: nameOf(by ?? ''), what: whatHappened(changes, why) }))
    .reverse()
}

/**
 * A change is a pair of before and after, and the order of the tests decides the wording. A name
 * that was null before means a new record, so that is tested first. Merging comes before the bare
 * reason, which would otherwise hide that it was a merge.
 */
function whatHappened(changes: Record<string, [unknown, unknown]>, why: string | null) {
  const { name, merged, roles, related } = changes
  if (name && name[0] === null) return 'Added'
  if (merged) return merged[1] ? `Merged into another contact: ${why}` : `Unmerged: ${why}`
  if (why) return why
  if (name) return `Renamed from ${name[0]}`
  if (roles || related) return 'Roles changed'
  return 'Changed'
}

/** Pairs that look like one: the same words in another order, or with one more or less. */
export function duplicates(call: ReadCall): DuplicatePair[] {
  const byWords = new Map<string, string>()
  const names = allParties(call)
  return seenParties(call).flatMap(({ id, name }) => {
    const words = wordsOf(name)
    // The first contact with a key stays the target, so three alike give two pairs, both into the
    // first. "Rahman Traders Ltd." and "Traders, Rahman" both become "rahman traders". A name of
    // fillers alone has an empty key and is not paired.
    const known = byWords.get(words)
    if (!words || !known) {
      byWords.set(words, id)
      return []
    }
    return [
      {
        from: { id, name },
        into: { id: known, name: names.get(known)?.name ?? '' },
        reason: 'Their names are the same but for how they are written.',
        likely: true,
      },
    ]
  })
}

const FILLERS = new Set([
  'ltd',
  'limited',
  'pvt',
  'private',
  'co',
  'company',
  'md',
  'mr',
  'mrs',
  'ms',
  'the',
  'and',
])

const wordsOf = (name: string) =>
  name
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(word => word && !FILLERS.has(word))
    .sort()
    .join(' ')

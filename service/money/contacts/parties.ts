/*
 * Reads contacts and settles which one an id means. Merged contacts stay in the map because
 * entries still carry their ids, while removed ones are left out. Balances and names follow the
 * chain of merges to the contact that stands now. Contacts for colleagues are found by their
 * person or made when first needed, so the books don't get a second one each time.
 */
import type { MergedParty, Party, PartyRole } from '../../../model/money/party'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Parties, type StoredParty } from './party-records'

/** Everybody by id, merged ones too: entries go on naming them. */
export const allParties = keptWhile(
  [Parties],
  call =>
    new Map(
      call
        .records(Parties)
        .find()
        .filter(({ removed }) => !removed)
        .map(party => [party.id, party]),
    ),
)

/** Customers, suppliers and lenders, and no colleagues */
export const firmNames = keptWhile([Parties], call =>
  [...allParties(call).values()].flatMap(({ name, person }) => (person ? [] : name)),
)

/** The contact that somebody counts under by now. */
export function standingFor(call: ReadCall) {
  const parties = allParties(call)
  return (id: string): string => {
    // Merges can form a chain, as a contact that took in others may be merged itself: with A into
    // B and B into C, A gives C. An id that isn't in the map comes back as it is.
    const into = parties.get(id)?.merged?.into
    return into ? standingFor(call)(into) : id
  }
}

/** A contact, and those that were merged into it: entries go on naming them. */
export function namesOf(call: ReadCall, party: string) {
  const standing = standingFor(call)
  // The contact itself comes first, then whoever ends up under it, also over several merges. For a
  // merged contact the list holds just its own id.
  return [party, ...[...allParties(call).keys()].filter(id => id !== party && standing(id) === party)]
}

/**
 * An empty id gives an empty name, since a line may name nobody. An id that the map doesn't have
 * is taken for a removed contact.
 */
export function partyNames(call: ReadCall) {
  const parties = allParties(call)
  return (id: string) => (id ? (parties.get(id)?.name ?? 'A removed contact') : '')
}

export const seenParty = ({ id, name, roles, related, relation, person }: Rec<StoredParty>): Party => ({
  ...{ id, name, roles, related, relation, person_id: person },
})

export const seenParties = (call: ReadCall) =>
  [...allParties(call).values()]
    .filter(({ merged }) => !merged)
    .map(seenParty)
    .sort((one, other) => one.name.localeCompare(other.name))

/**
 * Gives a list of one or none.
 */
export function mergedParty(call: ReadCall, party: Rec<StoredParty>): MergedParty[] {
  const { merged } = party
  if (!merged) return []
  return [
    {
      ...seenParty(party),
      merged_into: merged.into,
      merged_into_name: partyNames(call)(merged.into),
      merged_at: merged.at,
      merged_by: everyone(call).nameOf(merged.by),
      merge_reason: merged.why,
    },
  ]
}

export const newParty = (name: string, role: PartyRole): StoredParty => ({
  ...{ name, roles: [role], related: false, relation: '', person: '', merged: null, removed: false },
})

export function needParty(call: ReadCall, id: string) {
  // Reads the record and not the map, so a removed contact gets its own message. Merged ones pass:
  // a caller that can't work with them has to look at `merged` itself.
  const party = call.records(Parties).need(id)
  return party.removed ? refuse('This contact was removed.', 'notfound') : party
}

/** A colleague as a director of the books; the same contact each time. */
export function directorParty(call: ChangeCall, person: string) {
  return partyOfPerson(call, person, 'director', true)
}

export function partyOfPerson(call: ChangeCall, person: string, role: PartyRole, related = false) {
  const parties = call.records(Parties)
  // Skips a merged contact, but the one it went into is found instead: `mergeObstacle` lets a
  // colleague's contact go only into another of the same person.
  const known = parties.find({ person }).find(({ removed, merged }) => !removed && !merged)
  if (!known)
    return parties.add({
      ...newParty(everyone(call).nameOf(person), role),
      person,
      related,
      relation: related ? 'Director' : '',
    })
  // Nothing is written when the role is there already, so calling this again is harmless. A new
  // role is added to the others, and `related` can be switched on here but not off.
  return known.roles.includes(role)
    ? known
    : parties.change(known.id, { roles: [...known.roles, role], ...(related && { related }) })
}

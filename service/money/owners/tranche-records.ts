import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import { namesOf, standingFor } from '../contacts/parties'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { Places } from '../places/place-records'

/** What a director paid for the company and is part of their loan since `entry`; it ends where that one is undone. */
export const Tranches = kind<{ party: string; entry: string; day: string; costs: string[] }>('acc_tranche', {
  area: 'money',
  columns: ['party', 'day'],
  indexes: [['party', 'day'], ['day']],
})

const standingWith = (call: ReadCall, party: string, to?: string) =>
  call
    .records(Tranches)
    .find({ party: { in: namesOf(call, standingFor(call)(party)) }, ...(to && { day: { to } }) })
    .filter(({ entry }) => !call.records(Journals).need(entry).reversedBy)

/** Why a cost can't be undone that is part of a loan by now. */
export function loanObstacle(call: ReadCall, { id, no, place }: Pick<Rec<Journal>, 'id' | 'no' | 'place'>) {
  const party = place && call.records(Places).get(place)?.party
  const tranche = party && standingWith(call, party).find(({ costs }) => costs.includes(id))
  if (!tranche) return undefined
  const { no: loan } = call.records(Journals).need(tranche.entry)
  return `${no} is part of a director’s loan. Delete ${loan} first, which made it one.`
}

/** What of an own account became a loan by the end of a day: its statements know nothing of that. */
export function convertedOn(call: ReadCall, place: string, day: string) {
  const party = call.records(Places).get(place)?.party
  const entries = party ? standingWith(call, party, day).map(({ entry }) => entry) : []
  const lines = entries.length ? call.records(Lines).find({ journal: { in: entries } }) : []
  const own = lines.filter(line => line.place === place)
  return {
    net: poisha(own.reduce((sum, { net }) => sum + net, 0)),
    fc: own.reduce((sum, { fc }) => sum + fc, 0),
  }
}

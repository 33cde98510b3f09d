import { printedName } from '../letters/letter'
import { sumOf } from '../numbers'
import {
  type BookHolding,
  type BookPerson,
  type CompanyBook,
  OFFICE_ROLE_LABELS,
  type OfficeRole,
} from './book'

export type BookView = ReturnType<typeof bookView>

/** The book as it reads on a day. */
export function bookView(b: CompanyBook, today: string) {
  const byId = new Map(b.people.map(person => [person.id, person]))
  const current = b.offices.filter(({ from, to }) => from <= today && (!to || to > today))
  const officesOf = (id: string) => current.filter(office => office.holderId === id)
  const inOffice = (role: OfficeRole) =>
    current.filter(office => office.role === role).flatMap(office => byId.get(office.holderId) ?? [])
  const directors = [
    ...new Set([...inOffice('director'), ...inOffice('managing_director'), ...inOffice('chairman')]),
  ]
  const md = inOffice('managing_director')[0]
  const chair = inOffice('chairman')[0]

  const shares = b.shares.map(line => ({ ...line, paid: paidOn(line, today) }))
  const standing = shares.filter(line => stoodOn(line, today))
  const held = new Map<string, number>()
  for (const { holderId, shares } of standing) held.set(holderId, (held.get(holderId) ?? 0) + shares)
  const holding = (id: string) => held.get(id) ?? 0
  const holders = [...held.keys()].flatMap(id => byId.get(id) ?? [])
  const members = holders.sort((one, other) => holding(other.id) - holding(one.id))

  const designation = (id: string) => {
    const roles = officesOf(id).map(office => office.role)
    if (roles.includes('managing_director') && roles.includes('chairman'))
      return 'Chairman and Managing Director'
    const role = DESIGNATIONS.find(one => roles.includes(one))
    if (role) return OFFICE_ROLE_LABELS[role]
    return holding(id) > 0 ? 'Shareholder' : ''
  }

  return {
    b: { ...b, shares },
    today,
    co: b.company,
    s: b.settings,
    byId,
    name: (id: string) => byId.get(id)?.name ?? '',
    officesOf,
    directors,
    md,
    chair,
    secretary: inOffice('secretary')[0],
    standing,
    holding,
    issued: sumOf(standing, line => line.shares),
    members,
    designation,
    /** who signs unless somebody else is chosen */
    signer: (md ?? chair ?? directors[0]) as BookPerson | undefined,
    legal: printedName(b.company),
    quorum: b.settings.boardQuorum || Math.max(2, Math.ceil(directors.length / 3)),
    /** directors who have to sign for a circulated resolution to pass */
    signatureQuorum: b.settings.sigQuorum || Math.max(2, Math.floor(directors.length / 2) + 1),
    gmQuorum: members.length > 6 ? 3 : 2,
  }
}

/** From then on only decisions move shares; what was undone or voided moved none. */
export const haveSharesMoved = (lines: Pick<BookHolding, 'kind' | 'voided'>[]) =>
  lines.some(({ kind, voided }) => kind !== 'opening' && !voided)

/** Whether its shares were held under this certificate on a day; what was voided never counted. */
export const stoodOn = ({ kind, voided, date, certStatus, until = '' }: BookHolding, day: string) =>
  kind !== 'transfer_out' && !voided && date <= day && (certStatus === 'valid' || until > day)

/** Up to a day, on each share; shares can be issued before their money is there. */
const paidOn = ({ paid, paidLater = [] }: BookHolding, day: string) =>
  paidLater.findLast(({ date }) => date <= day)?.paid ?? paid

const DESIGNATIONS: OfficeRole[] = ['managing_director', 'chairman', 'director', 'secretary']

/*
 * Shows who owns a company and makes another person its founder when the present one can't do
 * that. Both rest on heirsOf, so whoever is offered as an heir is also accepted as one. The
 * change, the event and the mails happen inside the company; the history of the operators is noted
 * after it.
 */
import { dayOfMoment, shortDate } from '../../model/dates'
import type { CompanyOwners } from '../../model/operator/methods'
import { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { mailFromUs } from '../kernel/mail-from-us'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'
import { supportContact } from '../kernel/support-contact'
import { everyone, People } from '../people'
import { companyNumber } from './companies'
import { noteDone } from './history'

export function ownersOf({ office, now }: OuterCall, id: string): CompanyOwners {
  const call = new ReadCall(office.companies.need(companyNumber(office, id)), office, now)
  const owners = everyone(call).list.filter(({ role }) => role === 'owner')
  // Owners who can't sign in are listed too, as not active. Heirs join them only when no owner can
  // sign in, so nobody appears twice.
  return {
    owners: [...owners, ...heirsOf(call)].map(({ id, name, email, signIn, role }) => ({
      ...{ id, name, email },
      active: signIn,
      joined: role === 'owner' ? shortDate(ownerSince(call, id)) : '',
    })),
    founderId: owners.find(({ founder }) => founder)?.id ?? '',
  }
}

/** Who can take over a company whose last owner is gone: its People admins, or everybody where it has none. */
function heirsOf(call: ReadCall) {
  const staff = everyone(call).list.filter(({ signIn, role }) => signIn && role !== 'guest')
  // One owner who can sign in is enough to leave no heirs. With none, two admins among twenty
  // staff are the only heirs; without admins, all twenty are.
  if (staff.some(({ role }) => role === 'owner')) return []
  const admins = staff.filter(({ role }) => role === 'admin')
  return admins.length ? admins : staff
}

/** The day on which somebody was last made an owner. */
function ownerSince({ company }: ReadCall, person: string) {
  // Somebody may have become an owner more than once, so the highest seq counts.
  const row = company.db.get<{ at: string }>(
    `SELECT at FROM history WHERE kind = 'person' AND id = ? AND change ->> '$.role[1]' = 'owner'
     ORDER BY seq DESC LIMIT 1`,
    person,
  )
  return dayOfMoment(row?.at ?? '')
}

/** For a company whose founder can't hand that over any more. */
export function replaceFounder(call: OuterCall, id: string, owner: string, reason: string) {
  const company = companyNumber(call.office, id)
  const { founder, name } = call.enter(company, inside => {
    const people = inside.records(People)
    const next = people.get(owner)
    // Must be worked out before the change: once the heir is an owner, heirsOf returns an empty
    // list and the event below would not be told.
    const isHeir = heirsOf(inside).some(({ id }) => id === owner)
    if (!next?.signIn || next.founder || (next.role !== 'owner' && !isHeir))
      return refuse('Choose another owner who can sign in.')
    const before = everyone(inside).list.find(({ founder }) => founder)
    // The former founder loses the mark first, so two people don't hold it at once. There may be
    // none.
    if (before) people.change(before.id, { founder: false })
    people.change(owner, { founder: true, role: 'owner' })
    if (isHeir) inside.tell('person.ranked', { person: owner })
    const { name } = companyDetails(inside)
    // The former founder hears of it as well, with the reason as it was typed.
    for (const told of before ? [before, next] : [next])
      mailFromUs(inside, told.email, {
        subject: `${next.name} is now the founder of ${name}`,
        lines: [
          `The founder is the one owner whom nobody can demote or switch off. That is now ${next.name}.`,
          `We changed it for this reason: ${reason}`,
        ],
        foot: `If that isn’t right, write to ${supportContact(call.office.settings)}.`,
      })
    return { founder: next.name, name }
  })
  noteDone(call, { action: 'founder', company, name, note: reason })
  return { founder }
}

/*
 * Turns the people somebody wants to ask into the entries that a request keeps. Rights and
 * reachability are checked first, then addresses are matched to colleagues and repeats dropped, so
 * a refusal comes before any entry is made.
 */
import type { Asked } from '../../../model/compliance/request'
import { isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { checkMay } from '../rights'
import { privateAddress } from './request-links'
import type { AskedPerson } from './request-records'

/** In one request. */
export const MOST_ASKED = 50

/** Whoever is asked, each of them once. */
export function newRecipients(call: ChangeCall, people: Asked[]): AskedPerson[] {
  // Counted as sent, before repeats are dropped: 51 entries are refused even if two are the same
  // person.
  if (people.length > MOST_ASKED)
    refuse(`That's more than ${MOST_ASKED} people. Ask them in several requests.`)
  // Checked on what was sent, so an address needs this right even if it turns out to be a
  // colleague's.
  if (people.some(one => 'email' in one)) checkMay(call, 'outside')
  const { list, byId } = everyone(call)
  for (const one of people) if ('person' in one) checkCanBeAsked(call, byId.get(one.person))
  // an address of a colleague is that colleague
  const known = people.map(one => {
    // Only colleagues who can sign in are matched; for others the address stays an address.
    const colleague =
      'email' in one ? list.find(({ email, signIn }) => signIn && email === one.email) : undefined
    return colleague ? { person: colleague.id } : one
  })
  const keys = new Set<string>()
  const asked = known.filter(one => {
    const key = 'person' in one ? one.person : one.email
    // `add` returns the Set, which is truthy, so the first of each key stays and later ones go. A
    // colleague given by id and again by address is kept once.
    return !keys.has(key) && keys.add(key)
  })
  return asked.map(one => ({ ...one, s: 'Open', rs: 0, at: '', msg: '', files: [], mailed: '' }))
}

/**
 * A colleague must be reachable in at least one way: by signing in, or through a private address.
 */
function checkCanBeAsked(call: ReadCall, person?: Readonly<Rec<Person>>) {
  if (!person || !isOnStaff(person)) return refuse('One of them no longer works here.')
  if (!person.signIn && !privateAddress(call, { person: person.id }))
    refuse(`${person.name} can neither sign in nor be mailed, so they can't be asked here.`)
}

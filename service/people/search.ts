/*
 * Offers people to the search, with the fields that may be matched cut to what the caller sees.
 * `findable` gives the conditions, `among` leaves out removed people from each, and `hit` turns a
 * person into a result that leads to their profile.
 */
import { isOnStaff, type Person } from '../../model/people/person'
import { isSeen, type Scope } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import type { SearchSource } from '../kernel/module'
import type { Findable } from '../kernel/store/records'
import { everyone } from './everyone'
import { People } from './people'
import { isPeopleAdmin, reachOf } from './scope'

/** People by name, job title, address or number, as far as the caller sees these. */
export const search: SearchSource<Person> = {
  key: 'people',
  label: 'People',
  listedBy: 'people.dir',
  kind: People,
  among: call => findable(call).map(({ fields, where }) => ({ fields, where: { ...where, removed: null } })),
  last: { status: 'Left' },
  hit: (call, person) => ({
    id: person.id,
    title: everyone(call).nameOf(person.id),
    sub: [person.jobTitle, !isOnStaff(person) && 'Left'].filter(Boolean).join(' · '),
    page: 'people.profile',
    params: { id: person.id },
  }),
}

function findable(call: ReadCall): Findable<Person>[] {
  if (isPeopleAdmin(call)) return [{}]
  // The fewer the people, the more fields: a few for everybody, more for those the caller reaches,
  // no limit for themselves. `reachOf` gives a list here, as admins have returned above.
  return [
    { fields: fieldsSeen('directory') },
    { fields: fieldsSeen('manager'), where: { id: reachOf(call) } },
    { where: { id: call.me.id } },
  ]
}

const fieldsSeen = (scope: Scope): Findable<Person>['fields'] => [
  'name',
  ...(['preferredName', 'nameBangla', 'jobTitle', 'email', 'phone', 'whatsapp'] as const).filter(key =>
    isSeen(key, scope),
  ),
]

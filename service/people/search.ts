import { isOnStaff, type Person } from '../../model/people/person'
import { isSeen } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import type { Findable, SearchSource } from '../kernel/module'
import type { Rec } from '../kernel/store/kind'
import { everyone } from './everyone'
import { scopes } from './scope'

/** People by name, job title, address or number, as far as the caller sees these. */
export const search: SearchSource = {
  key: 'people',
  label: 'People',
  listedBy: 'people.dir',
  records(call) {
    const { list } = everyone(call)
    return [...list.filter(isOnStaff), ...list.filter(person => !isOnStaff(person))].map(findable(call))
  },
}

type FoundBy = 'preferredName' | 'nameBangla' | 'jobTitle' | 'email' | 'phone' | 'whatsapp'

function findable(call: ReadCall) {
  const scopeOf = scopes(call)
  const { nameOf } = everyone(call)
  return (person: Readonly<Rec<Person>>): Findable => {
    const { id, jobTitle } = person
    const scope = scopeOf(id)
    const seen = (...keys: FoundBy[]) => keys.filter(key => isSeen(key, scope)).map(key => person[key])
    return {
      hit: {
        id,
        title: nameOf(id),
        sub: [jobTitle, !isOnStaff(person) && 'Left'].filter(Boolean).join(' · '),
        page: 'people.profile',
        params: { id },
      },
      texts: seen('preferredName', 'nameBangla', 'jobTitle', 'email'),
      phones: seen('phone', 'whatsapp'),
    }
  }
}

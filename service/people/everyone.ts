import { distinctNames } from '../../model/people/distinct-names'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { People } from './people'

export interface Everyone {
  /** by name; those taken off every list aren't among them */
  list: readonly Readonly<Rec<Person>>[]
  byId: ReadonlyMap<string, Readonly<Rec<Person>>>
  /** a name that also tells people of one name apart; empty for nobody */
  nameOf(id?: string): string
}

/**
 * All people of the company. Read once after each change, as thousands of records take longer to read than to use.
 */
export const everyone = keptWhile([People.area as string], readEveryone)

function readEveryone(call: ReadCall): Everyone {
  const all = call.records(People).find({}, { by: 'name' })
  const list = all.filter(person => !person.removed)
  const byId = new Map(all.map(person => [person.id, person]))
  const names = distinctNames(list)
  return { list, byId, nameOf: (id = '') => names.get(id) ?? byId.get(id)?.name ?? '' }
}

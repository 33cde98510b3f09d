import { setImmediate } from 'node:timers/promises'
import { distinctNames } from '../../model/people/distinct-names'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import type { Company } from '../kernel/company'
import { type Earlier, keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { People } from './people'

export interface Everyone {
  /** by name; those taken off every list aren't among them */
  list: readonly Readonly<Rec<Person>>[]
  /** the same with them: what they did is still paid and looked up */
  ever: readonly Readonly<Rec<Person>>[]
  byId: ReadonlyMap<string, Readonly<Rec<Person>>>
  /** ids of who reports to each manager, not through others */
  reports: ReadonlyMap<string, readonly string[]>
  /** a name that also tells people of one name apart; empty for nobody */
  nameOf(id?: string): string
}

/** All people of the company. Read once, and then only who changed: thousands take longer to read than to use. */
export const everyone = keptWhile([People], readEveryone)

/** Where others save meanwhile: after it, `everyone` reads only who changed since it began. */
export async function readEveryoneAhead(call: ReadCall) {
  const { company } = call
  const seq = company.lastWrite(People)
  const byId: Known['byId'] = new Map()
  let after: string | undefined
  do {
    const page = call.records(People).page({ by: 'name', limit: AT_ONCE, ...(after && { after }) })
    for (const person of page.items) byId.set(person.id, person)
    after = page.next
    await setImmediate()
  } while (after)
  readAhead.set(company, { byId, seq })
}

interface Known {
  byId: Map<string, Readonly<Rec<Person>>>
  seq: number
}

/** Takes ten milliseconds. */
const AT_ONCE = 200
const readAhead = new WeakMap<Company, Known>()

function readEveryone(call: ReadCall, earlier?: Earlier<Everyone>): Everyone {
  const known = earlier ? { byId: earlier.found.byId, seq: earlier.seq } : readAhead.get(call.company)
  readAhead.delete(call.company)
  const byId = new Map(known?.byId)
  const { written, removed } = call.records(People).since(known?.seq ?? 0)
  const keepsPlaces =
    earlier && !removed.length && written.every(person => isInPlace(byId.get(person.id), person))
  for (const id of removed) byId.delete(id)
  for (const person of written) byId.set(person.id, person)
  if (keepsPlaces) {
    const { list, ever } = earlier.found
    const asNow = (people: Everyone['list']) => people.map(person => byId.get(person.id) ?? person)
    return { ...earlier.found, byId, list: asNow(list), ever: asNow(ever) }
  }
  const ever = [...byId.values()].sort((one, other) =>
    one.name < other.name ? -1 : one.name > other.name ? 1 : 0,
  )
  const list = ever.filter(person => !person.removed)
  const names = distinctNames(list)
  const reports = new Map<string, string[]>()
  for (const person of ever)
    for (const manager of managersOf(person)) {
      const others = reports.get(manager)
      if (others) others.push(person.id)
      else reports.set(manager, [person.id])
    }
  return { list, ever, byId, reports, nameOf: (id = '') => names.get(id) ?? byId.get(id)?.name ?? '' }
}

/** Nobody's place or name in any list changes with it: to sort and name thousands anew takes longer than a save. */
const isInPlace = (before: Person | undefined, now: Person) =>
  before !== undefined &&
  before.name === now.name &&
  before.jobTitle === now.jobTitle &&
  before.removed === now.removed &&
  managersOf(before).join() === managersOf(now).join()

export function managersOf(person?: { managerId: string; otherManagerIds: string[] }) {
  return person ? [person.managerId, ...person.otherManagerIds].filter(Boolean) : []
}

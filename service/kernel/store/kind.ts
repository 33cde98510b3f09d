import type { ReadCall } from '../call'
import type { Where } from './where'

/** A kind of record. Declared once beside the rules of its module and listed in the module's `kinds`. */
export interface Kind<T = any> extends KindOptions<T> {
  name: string
  table: string
}

/** One that says who sees what of it, for `call.seen`. */
export type SeenKind<T = any> = Kind<T> & SeenOptions<T>

export const isSeenKind = <T>(kind: Kind<T>): kind is SeenKind<T> => Boolean(kind.seenBy)

type SeenOptions<T> = KindOptions<T> & Required<Pick<KindOptions<T>, 'seenBy'>>

interface KindOptions<T> {
  /** the live area that is announced when a record changes; null for what no page of others shows */
  area: string | null
  /** fields that records can be filtered, ordered, summed and grouped by */
  columns?: Column<T>[]
  /** how records are looked up among many: the columns of each index, what is equal first, then what is ordered */
  indexes?: Column<T>[][]
  /** only the person it is about and who answers for them see it: nobody else's pages hear of a change */
  scoped?: true
  /** lists of ids by which records are looked up, such as who follows them: `{ followers: { has: id } }` */
  lists?: Field<T>[]
  /** which of them a caller may see: lists, searches, links and whatever else reads them through `call.seen` find no others */
  seenBy?(call: ReadCall): Where<T>
  /** fields in which no two records may hold the same value */
  unique?: Field<T>[]
  /** what people find records by when they type */
  foundBy?: FoundBy<T>
  /** the field that says whom a record is about, or `id`: it goes when that person is erased */
  about?: Field<T> | 'id'
  /** the law or the owners need it also then: it stays, without its personal fields */
  outlives?: true
  /** fields that tell about a person */
  personal?: Field<T>[]
  /** false for keys, and for what only the person themselves reads: not in the data an owner downloads */
  download?: false
  /** fields that decide what the app shows people: apps that are open read their boot record again when one changes */
  opens?: Field<T>[]
  /** what a record notes of itself whenever it changes, in whatever way that happens */
  onChange?(before: T, after: T, now: Date): T
  /** keeps who changed what, when and why */
  history?: boolean
  /** fields that it leaves out, such as what was read of a file */
  unnoted?: Field<T>[]
  /** `upgrades[n]` turns a record of version n into one of version n + 1 */
  upgrades?: ((old: any) => unknown)[]
}

export interface FoundBy<T> {
  /** the first is the title; sealed texts are never among them */
  texts: TextField<T>[]
  /** Bangla words are also found as people spell them in Latin letters, and the other way round */
  asHeard?: true
  /** found by their digits, with the country's code and without it */
  phones?: TextField<T>[]
  /** fields to whose values searches are narrowed, such as the conversation of a message: nothing else is read then */
  within?: (Field<T> | 'id')[]
  /** nobody finds a record in which this is set */
  unless?: Field<T>
}

export type Field<T> = keyof T & string

/** A field, or what lies within one: `in.where.at`. */
export type Column<T> = Field<T> | `${Field<T>}.${string}`

export type TextField<T> = {
  [Name in Field<T>]-?: T[Name] extends string | string[] | null | undefined ? Name : never
}[Field<T>]

/** What the store adds to each record. */
export interface Stored {
  id: string
  /** counts the record's own changes: a save from a stale copy is refused */
  rev: number
  /** the company's change number of its last change */
  seq: number
}

export type Rec<T> = T & Stored

/** What a module wrote, with its id: what only the store counts stays behind. */
export function ownPart<T>({ rev: _rev, seq: _seq, ...record }: Rec<T>) {
  return record
}

export function kind<T>(name: string, options: SeenOptions<T>): SeenKind<T>
export function kind<T>(name: string, options: KindOptions<T>): Kind<T>
export function kind<T>(name: string, options: KindOptions<T>): Kind<T> {
  const { about, columns = [] } = options
  if (options.scoped && !about) throw new Error(`${name} says nobody whom it is about`)
  if (about && about !== 'id' && !columns.includes(about)) throw new Error(`${name} needs a column ${about}`)
  return { ...options, name, table: `rec_${name.replaceAll(/\W/g, '_')}` }
}

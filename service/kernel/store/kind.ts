import type { Sealed } from './seal'

/** A kind of record. Declared once beside the rules of its module and listed in the module's `kinds`. */
export interface Kind<T = any> extends KindOptions<T> {
  name: string
  table: string
}

interface KindOptions<T> {
  /** the live area that is announced when a record changes; null for what no page of others shows */
  area: string | null
  /** fields with an indexed column: what `find` can filter, order and sum by */
  fields?: Field<T>[]
  /** fields that are looked up together, such as a person and a time, in the order of an index */
  together?: Field<T>[][]
  /** fields in which no two records may hold the same value */
  unique?: Field<T>[]
  /** fields that tell about a person: kept out of logs, part of that person's export, gone when they are erased */
  personal?: Field<T>[]
  /** false for keys, and for what only the person themselves reads: not in the data an owner downloads */
  download?: false
  /** keeps who changed what, when and why */
  history?: boolean
  /** `upgrades[n]` turns a record of version n into one of version n + 1 */
  upgrades?: ((old: any) => unknown)[]
}

export type Field<T> = keyof T & string

/** What the store adds to each record. */
export interface Stored {
  id: string
  /** counts the record's own changes: a save from a stale copy is refused */
  rev: number
  /** the company's change number of its last change */
  seq: number
}

export type Rec<T> = T & Stored

/** What a record may hold: plain data, and sealed texts. */
export type Plain = string | number | boolean | null | undefined | Sealed | Plain[] | { [key: string]: Plain }

export function kind<T>(name: string, options: KindOptions<T>): Kind<T> {
  return { ...options, name, table: `rec_${name.replaceAll(/\W/g, '_')}` }
}

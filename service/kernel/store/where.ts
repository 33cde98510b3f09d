import type { Column, Field, Kind } from './kind'
import { listOf, NAMING } from './lists'
import { wordIndexOf } from './word-index'
import { everyWord } from './word-match'

export type Value = string | number | boolean | null
export type Condition =
  | Value
  | { in: readonly Value[] }
  | { not: Value | readonly NonNullable<Value>[] }
  | { from?: string | number; to?: string | number }
  /** for a list that the kind names in `lists` */
  | { has: string }
/** All of its conditions and of those under `all`, one of those under `any`, and every word of what was `typed`. */
export type Where<T> = { [Name in Column<T> | 'id' | 'seq']?: Condition | undefined } & {
  all?: Where<T>[]
  any?: Where<T>[]
  typed?: string
}

/** What must hold together, each without further ones under `all`. */
export const partsOf = <T>({ all = [], ...where }: Where<T>): Where<T>[] => [
  ...all.flatMap(partsOf<T>),
  where as Where<T>,
]

export function filterOf<T>(kind: Kind<T>, where: Where<T>) {
  const conditions: string[] = []
  const values: unknown[] = []
  const add = (sql: string, ...more: unknown[]) => {
    conditions.push(sql)
    values.push(...more)
  }
  const addField = (column: string, condition: Exclude<Condition, { has: string }>) => {
    if (condition === null) add(`${column} IS NULL`)
    else if (typeof condition !== 'object') add(`${column} = ?`, columnValue(condition))
    else if ('in' in condition) {
      // in a list of one, SQLite wouldn't read an index in its order
      if (condition.in.length === 1) add(`${column} = ?`, columnValue(condition.in[0] as Value))
      else add(`${column} IN ${LISTED}`, listed(condition.in))
    } else if ('not' in condition) {
      const { not } = condition
      if (Array.isArray(not)) add(`(${column} IS NULL OR ${column} NOT IN ${LISTED})`, listed(not))
      else add(`${column} IS NOT ?`, columnValue(not as Value))
    } else {
      if (condition.from !== undefined) add(`${column} >= ?`, condition.from)
      if (condition.to !== undefined) add(`${column} <= ?`, condition.to)
    }
  }
  const parts = partsOf(where)
  // SQLite would rather read all that have the same status than what an id or each way finds: the plus keeps it from that
  const isNamed = parts.some(({ id }) => isGiven(id))
  // those about one person are few, whatever else the ways would find
  const isOfOne = parts.some(part => kind.about && isOne(part[kind.about]))
  const areWaysFound = parts.some(({ any }) => any?.length && any.every(way => isFound(kind, way)))
  const plus = isNamed || (areWaysFound && !isOfOne) ? '+' : ''
  for (const { any, typed, ...fields } of parts) {
    if (typed) {
      const index = wordIndexOf(kind)
      // half of all may hold a common word: the plus has SQLite look among them while it reads a page in its order
      add(
        `+rowid IN (SELECT rowid FROM ${index} WHERE ${index} MATCH ?)`,
        everyWord(kind.foundBy ?? { texts: [] }, typed),
      )
    }
    if (any) {
      const ways = any.map(way => filterOf(kind, way))
      const sql = ways.map(way => `(${way.conditions.join(' AND ') || 'TRUE'})`)
      add(`${isNamed || isOfOne ? '+' : ''}(${sql.join(' OR ') || NONE})`, ...ways.flatMap(way => way.values))
    }
    for (const [name, condition] of Object.entries(fields) as [Field<T> | 'id', Condition | undefined][]) {
      if (condition === undefined) continue
      if (condition instanceof Object && 'has' in condition)
        add(`id IN (${NAMING})`, ...listOf(kind, name), condition.has)
      else addField(name === 'id' ? name : plus + columnOf(kind, name), condition)
    }
  }
  return { conditions, sql: whereSql(conditions), values }
}

/** Holds for no record, which an index tells at once. */
const NONE = 'id = NULL'

/** One value, however many there are: SQLite takes no condition of thousands. */
const LISTED = '(SELECT value FROM json_each(?))'
const listed = (values: readonly Value[]) => JSON.stringify(values.map(columnValue))

/** Whether an index leads to the few that fit. */
const isFound = <T>({ indexes = [] }: Kind<T>, where: Where<T>) =>
  partsOf(where).some(part =>
    indexes.some(([first]) => first && isGiven((part as Record<string, Condition | undefined>)[first])),
  )

const isOne = (condition: Condition | undefined) => typeof condition === 'string' && condition !== ''

/** An empty text may stand in half of them. */
const isGiven = (condition: Condition | undefined) =>
  (typeof condition === 'string' && condition !== '') || (condition instanceof Object && 'in' in condition)

export function columnOf<T>({ name, columns = [], unique = [] }: Kind<T>, field: Column<T> | 'seq' | 'id') {
  if (field === 'seq' || field === 'id') return field
  if (!columns.includes(field as Column<T>) && !unique.includes(field as Field<T>))
    throw new Error(`${name} declares no column ${field}`)
  return `"${field}"`
}

export const whereSql = (conditions: string[]) =>
  conditions.length ? `WHERE ${conditions.join(' AND ')}` : ''

const columnValue = (value: Value) => (typeof value === 'boolean' ? Number(value) : value)

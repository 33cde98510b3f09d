import type { Field, Kind } from './kind'

type Value = string | number | boolean | null
type Condition =
  Value | { in: readonly Value[] } | { not: Value } | { from?: string | number; to?: string | number }
export type Where<T> = { [Name in Field<T> | 'id']?: Condition }

export function filterOf<T>(kind: Kind<T>, where: Where<T>) {
  const conditions: string[] = []
  const values: unknown[] = []
  const add = (sql: string, ...more: unknown[]) => {
    conditions.push(sql)
    values.push(...more)
  }
  for (const [name, condition] of Object.entries(where) as [Field<T> | 'id', Condition | undefined][]) {
    if (condition === undefined) continue
    const column = columnOf(kind, name)
    if (condition === null) add(`${column} IS NULL`)
    else if (typeof condition !== 'object') add(`${column} = ?`, columnValue(condition))
    else if ('not' in condition) add(`${column} IS NOT ?`, columnValue(condition.not))
    else if ('in' in condition)
      add(`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(condition.in.map(columnValue)))
    else {
      if (condition.from !== undefined) add(`${column} >= ?`, condition.from)
      if (condition.to !== undefined) add(`${column} <= ?`, condition.to)
    }
  }
  return { conditions, sql: whereSql(conditions), values }
}

export function columnOf<T>({ name, columns = [], unique = [] }: Kind<T>, field: Field<T> | 'seq' | 'id') {
  if (field === 'seq' || field === 'id') return field
  if (!columns.includes(field as Field<T>) && !unique.includes(field as Field<T>))
    throw new Error(`${name} declares no column ${field}`)
  return `"${field}"`
}

export const whereSql = (conditions: string[]) =>
  conditions.length ? `WHERE ${conditions.join(' AND ')}` : ''

const columnValue = (value: Value) => (typeof value === 'boolean' ? Number(value) : value)

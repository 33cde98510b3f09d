/*
 * Compiles a filter once into a function that tells whether a record in memory meets it. Each part
 * of the filter gives a list of tests, one for its alternatives under `any` and one for each named
 * field, and a record has to pass them all. A filter that looks for typed words throws as soon as
 * it is compiled.
 */
import type { Stored } from './kind'
import { type Condition, partsOf, type Value, type Where } from './where'

/** The same that the store answers, for records at hand: thousands needn't be looked up again. */
export function fits<T>(where: Where<T>): (record: T & Partial<Stored>) => boolean {
  const tests = partsOf(where).flatMap(({ any, typed, ...fields }) => {
    if (typed) throw new Error('Only the store finds words')
    const ways = any?.map(way => fits(way))
    return [
      ...(ways ? [(record: T & Partial<Stored>) => ways.some(way => way(record))] : []),
      ...Object.entries(fields).map(([name, condition]) => {
        const holds = testOf(condition as Condition | undefined)
        const path = name.split('.')
        return (record: T & Partial<Stored>) =>
          holds(path.reduce<any>((within, key) => within?.[key], record))
      }),
    ]
  })
  return record => tests.every(test => test(record))
}

function testOf(condition?: Condition): (value: any) => boolean {
  if (condition === undefined) return () => true
  if (condition === null) return value => value == null
  if (typeof condition !== 'object') return value => value === condition
  if ('has' in condition) return (list?: string[]) => Boolean(list?.includes(condition.has))
  if ('in' in condition) {
    const values = new Set<Value>(condition.in)
    return value => value != null && values.has(value)
  }
  if ('not' in condition) {
    const values = new Set([condition.not].flat() as Value[])
    // A field that is missing counts as null: `{ not: 'a' }` keeps such a record, `{ not: null }`
    // leaves it out.
    return (value = null) => !values.has(value)
  }
  const { from, to } = condition
  return value => value != null && (from === undefined || value >= from) && (to === undefined || value <= to)
}

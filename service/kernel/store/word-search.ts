import type { Database } from './database'
import type { Field, FoundBy, Kind, TextField } from './kind'
import { phraseOf } from './letters'
import { filterOf, partsOf, type Where } from './where'
import { wordIndexOf } from './word-index'
import { everyWord, NOTHING } from './word-match'

/** Records that the caller may find, by these of their texts; by all when none are named. */
export interface Findable<T> {
  where?: Where<T> | undefined
  fields?: TextField<T>[] | undefined
}

/** The rowids of what holds every typed word, newest first. */
export function newestHolding<T>(
  db: Database,
  kind: Kind<T>,
  typed: string,
  { before = Number.MAX_SAFE_INTEGER, limit, ...among }: Findable<T> & { before?: number; limit: number },
) {
  const { sql, values } = holding(kind, typed, among)
  return db
    .all<{ place: number }>(
      `SELECT place FROM (${sql}) WHERE place < ? ORDER BY place DESC LIMIT ?`,
      ...values,
      before,
      limit,
    )
    .map(({ place }) => place)
}

export interface Best<T> {
  among: Findable<T>[]
  /** what stands behind others that fit as well, by fields that the index knows */
  last?: Where<T> | undefined
  /** among equals, what lies nearest to a day comes first, by a column that holds days; otherwise the newest */
  near?: { by: Field<T>; day: string } | undefined
  limit: number
  /** so many are counted; without it, none but the best */
  counted?: number
}

/** The rowids of the few that fit best, and how many hold every typed word. */
export function bestHolding<T>(
  db: Database,
  kind: Kind<T>,
  typed: string,
  { among, last, near, limit, counted = limit }: Best<T>,
) {
  if (!among.length) return { places: [], total: 0 }
  const all = holdingAny(kind, typed, among, { most: counted })
  const held = db.get<{ n: number }>(`SELECT COUNT(*) AS n FROM (${all.sql})`, ...all.values)?.n ?? 0
  const distance =
    near && `(SELECT ABS(JULIANDAY("${near.by}") - JULIANDAY(?)) FROM ${kind.table} WHERE rowid = place)`
  const order = distance ? `${distance} NULLS LAST, place DESC` : 'place DESC'
  const best = new Set<number>()
  for (const rank of ranks(kind, typed, last)) {
    // of what nothing or one record is called, all is known before most ranks were looked through
    if (best.size >= Math.min(limit, held)) break
    const { sql, values } = holdingAny(kind, typed, among, { rank })
    const rows = db.all<{ place: number }>(
      // only what is compared with a day is looked up before it is ordered
      `${near ? `SELECT place FROM (${sql})` : sql} ORDER BY ${order} LIMIT ?`,
      ...values,
      ...(near ? [near.day] : []),
      limit,
    )
    for (const { place } of rows) best.add(place)
  }
  return { places: [...best].slice(0, limit), total: Math.min(held, counted) }
}

/** What is found in several ways is put together first: `most` of each has the index stop there. */
function holdingAny<T>(
  kind: Kind<T>,
  typed: string,
  among: Findable<T>[],
  { rank, most }: { rank?: Rank; most?: number },
) {
  const queries = among.map(findable => holding(kind, typed, findable, rank))
  return {
    sql: queries.map(({ sql }) => (most ? `SELECT place FROM (${sql} LIMIT ${most})` : sql)).join(' UNION '),
    values: queries.flatMap(({ values }) => values),
  }
}

/** Asks the index first, whatever else is known: the other way round it would be asked once for each record. */
function holding<T>(kind: Kind<T>, typed: string, { where = {}, fields }: Findable<T>, rank?: Rank) {
  const { foundBy, name, table } = kind
  if (!foundBy) throw new Error(`${name} doesn't say what it is found by`)
  const index = wordIndexOf(kind)
  const found = `SELECT rowid AS place FROM ${index} WHERE ${index} MATCH ?`
  const narrower = partsOf(where).flatMap(part => narrowed(foundBy, part))
  // a title that holds the whole text has every word of it: common ones would take longer to look for once more
  const isTold = rank?.title && (!fields || fields.includes(foundBy.texts[0] as TextField<T>))
  const held = [rank?.title ?? [], isTold ? [] : everyWord(foundBy, typed, fields)].flat()
  const match = [...held, ...narrower].join(' AND ') + (rank?.not ?? '')
  const { sql, values } = filterOf(kind, where)
  return {
    // records may have a place of their own
    sql: sql
      ? `SELECT found.place AS place FROM (${found}) AS found CROSS JOIN ${table} ON ${table}.rowid = found.place ${sql}`
      : found,
    values: [match, ...values],
  }
}

interface Rank {
  title?: string
  not?: string
}

/** The title begins as typed, a word of it does, or neither; in each, what stands last comes last. */
function ranks<T>({ foundBy }: Kind<T>, typed: string, last: Where<T> = {}): Rank[] {
  const title = `"${foundBy?.texts[0]}"`
  const phrase = phraseOf(typed, { beginsWord: true }) || NOTHING
  const behind = foundBy ? narrowed(foundBy, last).map(condition => ` NOT ${condition}`) : []
  return [{ title: `${title} : ^ ${phrase}` }, { title: `${title} : ${phrase}` }, {}].flatMap(rank => [
    ...behind.map(not => ({ ...rank, not })),
    rank,
  ])
}

/** More ids than that are looked up sooner in the records found. */
const MOST_IDS = 500

/** Conditions that the index knows too: a word that all use would else be looked up in everybody's records. */
function narrowed({ within = [] }: FoundBy<any>, where: Record<string, unknown>) {
  return within.flatMap(field => {
    const ids = idsIn(where[field])
    if (!ids || ids.length > MOST_IDS) return []
    return `"${field}" : (${ids.map(id => `"${id.replaceAll('"', '""')}"`).join(' OR ') || NOTHING})`
  })
}

function idsIn(condition: unknown) {
  if (typeof condition === 'string' || typeof condition === 'boolean') return [String(condition)]
  return condition && typeof condition === 'object' && 'in' in condition
    ? (condition.in as string[])
    : undefined
}

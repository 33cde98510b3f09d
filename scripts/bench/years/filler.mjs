// Writes records straight into a closed company's file, a million in the time in which the service would take a thousand.
import { readFileSync, rmSync } from 'node:fs'
import Sqlite from 'better-sqlite3'

const DAY = 86_400_000
const TODAY = new Date(Date.now() + 6 * 3_600_000).toISOString().slice(0, 10)
/** Ten years, the running one among them. */
const FIRST = `${Number(TODAY.slice(0, 4)) - 9}-01`
const START = Date.parse(`${FIRST}-01`)
export const DAYS = (Date.parse(TODAY) - START) / DAY

export const MONTHS = Array.from({ length: 9 * 12 + Number(TODAY.slice(5, 7)) }, (_, place) =>
  new Date(Date.UTC(Number(FIRST.slice(0, 4)), place, 1)).toISOString().slice(0, 7),
)
/** Its sheet is a draft and its books are open; those of the running month aren't begun. */
export const LAST_MONTH = MONTHS.at(-2)

/** A day so far through the ten years, from 0 to 1. */
export const dayAt = share => new Date(START + Math.floor(share * DAYS) * DAY).toISOString().slice(0, 10)
export const momentOf = day => `${day}T05:00:00.000Z`
export const monthEnd = month =>
  new Date(Date.UTC(Number(month.slice(0, 4)), Number(month.slice(5)), 0)).toISOString().slice(0, 10)

export function openFiller(data) {
  const folder = `${data}/companies/1`
  const db = new Sqlite(`${folder}/company.db`)
  db.pragma('synchronous = OFF')
  const inserts = new Map()
  const insertOf = kind => {
    const known = inserts.get(kind)
    if (known) return known
    // made anew when the service opens the company
    const indexes = db
      .prepare("SELECT name FROM sqlite_master WHERE type = 'index' AND tbl_name = ? AND sql > ''")
      .all(`rec_${kind}`)
    for (const { name } of indexes) db.exec(`DROP INDEX "${name}"`)
    const insert = db.prepare(`INSERT INTO rec_${kind} (id, rev, seq, doc) VALUES (?, 1, 1, ?)`)
    inserts.set(kind, insert)
    return insert
  }
  const like = (kind, where = 'TRUE') => {
    const { id, doc } = db.prepare(`SELECT id, doc FROM rec_${kind} WHERE ${where} LIMIT 1`).get()
    return [JSON.parse(doc), id]
  }
  return {
    db,
    key: readFileSync(`${folder}/key`),
    add: (kind, id, record) => insertOf(kind).run(id, JSON.stringify(record)),
    /** One that the sample company has, and its id. */
    like,
    personId: name => like('person', `email LIKE '${name}@%'`)[1],
    count: (name, value) =>
      db.prepare('INSERT OR REPLACE INTO counter (name, value) VALUES (?, ?)').run(name, value),
    close() {
      // as a company that a newer build opens: it makes the indexes
      db.pragma('user_version = 0')
      db.close()
      // it is written anew with everybody's addresses
      for (const end of ['', '-shm', '-wal']) rmSync(`${data}/accounts.db${end}`, { force: true })
    },
  }
}

/** The same company each time. */
let seed = 1
export function random(below) {
  seed = (seed * 48_271) % 2_147_483_647
  return seed % below
}

export const oneOf = list => list[random(list.length)]

const VOCABULARY =
  'cotton yarn dye chemicals sewing thread zipper button carton poly bag needle diesel boiler spare parts electricity gas water rent security transport port customs clearing courier printing stationery canteen rice oil repair generator compressor audit fire drill training medical internet software insurance freight shipment buyer sample fabric knitting washing finishing packing inspection'.split(
    ' ',
  )
export const words = count =>
  Array.from({ length: count }, () => `${oneOf(VOCABULARY)}${random(6) ? '' : random(1000)}`).join(' ')

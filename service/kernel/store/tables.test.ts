/*
 * Checks that an interrupted upgrade resumes where its last finished batch ended. The records are
 * inserted by plain SQL into an in-memory database whose kind is still at version 0.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Database } from './database'
import { kind } from './kind'
import { prepareTables, upgradeRecords } from './tables'

const Notes = kind<{ steps: string[] }>('note', { area: null })
/** More than one batch. */
const MANY = 6_000

let db: Database
beforeEach(() => {
  db = new Database(':memory:')
  prepareTables(db, [Notes])
  db.transaction(() => {
    for (let place = 0; place < MANY; place++)
      db.run(`INSERT INTO ${Notes.table} (id, rev, seq, doc) VALUES (?, 1, 1, '{"steps":[]}')`, `${place}`)
  })
})
afterEach(() => db.close())

test('an upgrade that was killed goes on, also when a still newer build takes over', () => {
  let upgraded = 0
  const first = ({ steps }: { steps: string[] }) => ({ steps: [...steps, 'first'] })
  const second = ({ steps }: { steps: string[] }) => ({ steps: [...steps, 'second'] })
  const killed = (note: { steps: string[] }) => {
    // Fails on the very last record: the first 5,000 are already committed, while the 1,000 of the
    // second batch are rolled back.
    if (++upgraded === MANY) throw new Error('killed')
    return first(note)
  }
  expect(() => upgradeRecords(db, [{ ...Notes, upgrades: [killed] }])).toThrow('killed')
  // A record upgraded twice would show first two times, so the single group proves that each step
  // ran once on each record.
  upgradeRecords(db, [{ ...Notes, upgrades: [first, second] }])
  expect(db.all(`SELECT doc, COUNT(*) AS count FROM ${Notes.table} GROUP BY doc`)).toEqual([
    { doc: '{"steps":["first","second"]}', count: MANY },
  ])
})

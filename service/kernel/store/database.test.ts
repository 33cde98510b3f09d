/*
 * Tries `Database` on a real file in a new folder for each test, so that a worker thread can open
 * it too and hold SQLite's write lock. The worker posts a message once it has the lock, and the
 * tests wait for that before they write. The last test needs no second writer: it looks at what a
 * broken-off transaction leaves behind.
 */
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { Worker } from 'node:worker_threads'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Database } from './database'

let folder: string
let db: Database
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'vkx-'))
  db = new Database(join(folder, 'company.db'))
  db.script('CREATE TABLE note (text TEXT)')
})
afterEach(() => {
  db.close()
  rmSync(folder, { recursive: true })
})

test('a change waits until another process has written, and is made once', async () => {
  const other = new Worker(OTHER, { eval: true, workerData: join(folder, 'company.db') })
  await once(other, 'message')
  let times = 0
  const found = db.transaction(() => {
    times++
    db.run("INSERT INTO note VALUES ('mine')")
    return db.all('SELECT text FROM note')
  })
  // A callback that was begun, refused and run again would count 2. 'theirs' comes first because
  // the worker had committed before the insert.
  expect({ times, found }).toEqual({ times: 1, found: [{ text: 'theirs' }, { text: 'mine' }] })
  await once(other, 'exit')
})

/** Goes on writing after it has said so. */
const OTHER = `
  const { parentPort, workerData } = require('node:worker_threads')
  const db = require('better-sqlite3')(workerData)
  db.exec("BEGIN IMMEDIATE; INSERT INTO note VALUES ('theirs')")
  parentPort.postMessage('writes')
  setTimeout(() => {
    db.exec('COMMIT')
    db.close()
  }, 50)
`

test('a single statement finds the next pause of long work, however short that is', async () => {
  const other = new Worker(LONG_WORK, { eval: true, workerData: join(folder, 'company.db') })
  await once(other, 'message')
  db.run("INSERT INTO note VALUES ('mine')")
  // A part holds the lock for 110 ms and frees it for 10; fewer than four rows means the write got
  // in by the third pause.
  expect(db.all("SELECT text FROM note WHERE text = 'theirs'").length).toBeLessThan(4)
  await other.terminate()
})

/** Writes a part, leaves others a moment, and goes on. */
const LONG_WORK = `
  const { parentPort, workerData } = require('node:worker_threads')
  const db = require('better-sqlite3')(workerData)
  const pass = time => Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, time)
  for (let part = 0; part < 30; part++) {
    db.exec("BEGIN IMMEDIATE; INSERT INTO note VALUES ('theirs')")
    if (!part) parentPort.postMessage('writes')
    pass(110)
    db.exec('COMMIT')
    pass(10)
  }
`

test('what is written ahead of a change is part of a longer one while that lasts, and every other is on disk', async () => {
  const ahead = () => db.transactionAhead(() => db.run("INSERT INTO note VALUES ('ahead')"))
  const broken = db.longTransaction(async () => {
    ahead()
    throw new Error('It broke off')
  })
  await expect(broken).rejects.toThrow('broke off')
  ahead()
  // The first row was rolled back with the long transaction it had joined.
  expect(db.all('SELECT text FROM note')).toHaveLength(1)
  // In SQLite 2 is FULL: commits are synced to disk.
  expect(db.get('PRAGMA synchronous')).toEqual({ synchronous: 2 })
})
